/*
 * Plays through the story menu's broadcast list on an account that has everything, with the
 * downloads switched off. Each test enters the game, opens the story scene, taps its way to an
 * entry by the texts and object names on the screen, and waits for the scene or the broadcast that
 * must follow. Each wait has to come before the next tap or check, because the screens change only
 * while Run advances.
 */
using BRIO;
using BRIO.Menu.Broadcast.Scenario;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Broadcast;

/// <summary>Live shows are found among the stories when they are over.</summary>
public sealed class ReplayTests() : ScreenTest(SampleAccount.Everything, downloads: false)
{
    [Fact]
    public void A_key_opens_a_missed_evening_and_whoever_hears_it_again_comes_back()
    {
        const string missed = "ScrollItem1/button";
        Playing.Enter(Run);
        BRIO.Menu.Story.Story.Open();
        Playing.Await(Run, SceneType.Story);
        Tap("放送", "くつ下ラジオ、生でどうぞ", missed);
        var book = Account.Get<StoryBook>();
        // Taken before the key is used, since the account may already have opened and read
        // stories; only the growth by one counts.
        var (opened, read) = (book.opened.Count, book.read.Count);
        Tap("okButton", "OK", missed);
        Assert.Equal(opened + 1, book.opened.Count);

        Broadcasts.AwaitAir(Run);
        // See throws when nothing turns up within its patience, so a tenth of a second is enough
        // to show that the button is absent.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0.1f }.See("goodButton"));
        Tap("menuButton", "skipButton", "はい");
        Playing.Await(Run, SceneType.Story);
        Assert.Equal(read + 1, book.read.Count);
        Hand.See("音が、ひとつずれる夜");
    }

    [Fact]
    public void Developers_hide_what_lies_over_the_next_broadcast_only()
    {
        const string evening = "ScrollItem0/button";
        Quill.BasicConfig.Instance.ForceDebugOn();
        Playing.Enter(Run);
        BRIO.Menu.Story.Story.Open();
        Playing.Await(Run, SceneType.Story);
        Tap("放送", "くつ下ラジオ、生でどうぞ", "デバッグ", "画面のボタンをかくす", "OK", "みんなのいいねの数", "OK", "とじる", evening);
        Broadcasts.AwaitAir(Run);
        Tap("顔ゆらぎOFF");
        Hand.See("顔ゆらぎON");
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0.1f }.See("menuButton"));
        Assert.Equal(100, BroadcastDebug.Instance.OthersLogCount);
        // Nobody skips here: the broadcast has to end by itself, as the menu button is hidden.
        Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.Story), seconds: 600);

        // The hundred likes and the hidden buttons held for one broadcast, so the next one can be
        // left through its menu again.
        Assert.Null(BroadcastDebug.Instance.OthersLogCount);
        Tap("OK", evening);
        Broadcasts.AwaitAir(Run);
        Tap("menuButton", "skipButton", "はい");
        Playing.Await(Run, SceneType.Story);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_performance_is_there_all_year_round()
    {
        Playing.Enter(Run);
        BRIO.Menu.Story.Story.Open();
        Playing.Await(Run, SceneType.Story);
        Tap("放送", "公開録音「雨の、おりた駅」");
        Playing.Await(Run, SceneType.LiveScenario);
        Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.Story), seconds: 120);
        Hand.See("放送アーカイブ");
    }
}
