/*
 * Walks through the story menus as a player would, by the texts and names of buttons, and checks
 * which presenter is shown and what the account holds afterwards. Go is the way through the menus,
 * and Screen and Titles read what stands there at that moment. Some tests first change the
 * account, the server's next answer or the lesson model, so that the situation they need arises.
 * Playing.Await marks the places where a tap leads to another scene.
 */
using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Scenario;
using BRIO.Menu.Story;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;
using Menu = BRIO.Menu.Story.Story;

namespace Game.Tests.Scenario;

/// <summary>A player some weeks in who looks for something to read.</summary>
public sealed class StoryMenuTests : ScreenTest
{
    private const string Chapter = "かべ町三丁目のオーディション";

    public StoryMenuTests() : base(SampleAccount.Weeks) => Playing.Enter(Run);


    /// <summary>
    /// Taps the buttons one after another and lets the screen settle after each. The first three
    /// frames give a tap time to take effect; without them the wait could end before touch was even
    /// blocked, and the next tap would come too early.
    /// </summary>
    private void Go(params ReadOnlySpan<string> buttons)
    {
        foreach (var button in buttons)
        {
            Hand.Tap(button);
            Run.Frames(3);
            Run.Until(static () => UI.IsTouchEnabled, seconds: 30);
            Run.Frames(15);
        }
    }

    /// <summary>
    /// Looked up anew on each use, because the presenter changes with the menu. The story scene has
    /// to be loaded by then.
    /// </summary>
    private static PresenterBase? Screen => Run.Scenes.Find("Story")!.Roots[0].Get<Menu>()!.CurrentPresenter;
    private static string[] Titles =>
    [
        .. from item in Screen!.Object.GetAllBelow<StoryListItem>()
           select item.Object.GetAllBelow<Label>().First(static label => label.Object.Name == "title").Text,
    ];

    [Fact]
    public void After_a_story_its_reward_is_told_and_the_list_stands_where_it_stood()
    {
        Go("storyButton", Chapter, "つばさ、壁になる", "声なしで読む");
        Playing.Await(Run, SceneType.Scenario);
        Run.Frames(60);
        // Skipping counts as reading here: the reward is still told afterwards.
        Go("menuButton", "skipButton", "okButton");
        Playing.Await(Run, SceneType.Story);
        Run.Frames(30);
        Hand.See("ストーリー読了報酬が\nプレゼントボックスに送られました。");
        Hand.Press(Key.Back);
        Run.Frames(30);
        // The list is null once the reward has been told, so it can't be told a second time.
        Assert.Null(ScenarioModel.Instance.GetRewardItemList);
        Assert.IsType<StoryMainScenarioPresenter>(Screen);

        // What was read is no news; it hides with the others that were.
        Assert.Equal(5, Titles.Length);
        Go("refineButton");
        Assert.Equal(4, Titles.Length);
        Assert.DoesNotContain("つばさ、壁になる", Titles);

        Hand.Press(Key.Back);
        Run.Frames(40);
        Assert.IsType<StoryMainChapterPresenter>(Screen);
        Hand.Press(Key.Back);
        Playing.Await(Run, SceneType.Home);
        // A block left over from any of the changes of scene would keep the player from touching
        // anything.
        Assert.Equal(0, UI.BlockCount);
    }

    [Fact]
    public void A_key_opens_a_story_of_an_event_and_without_one_the_player_hears_what_does()
    {
        // Exactly one key, so that opening the story leaves none.
        Account.Get<Purse>().items.Find(static item => item is { type: (int)ItemType.Usable, id: 1 })!.quantity = 1;
        Go("storyButton", "イベント", "早口ことば選手権", "ScrollItem0", "okButton");
        Hand.See("解放しました");
        Assert.Equal(0, Account.Get<Purse>().Find(ItemType.Usable, 1).quantity);
        Assert.Equal("Scenario/Event/Event_002/Event_002_01", Account.Get<StoryBook>().opened[^1]);
        Assert.DoesNotContain(Screen!.Object.GetAllBelow<Label>(), static label => label.Text == "鍵で開く");
        // The same item now asks about the voices instead of asking for a key.
        Go("okButton", "ScrollItem0");
        Hand.See("声もダウンロードしますか？");
        Go("声なしで読む");
        Playing.Await(Run, SceneType.Scenario);
    }

    /// <summary>The tab that is on leads back to the chapters, and one whose list can't be had leaves the player where they are.</summary>
    [Fact]
    public void Tabs_lead_from_kind_to_kind_even_when_the_server_refuses()
    {
        Go("storyButton", "キャラ", "heroineStands/button", "キャラ");
        Assert.IsType<StoryCardHeroineSelectPresenter>(Screen);
        // The refusal is used up by the next request. The first tap on the tab therefore fails and
        // the second one brings the list.
        World.Refusals.Enqueue(new Refusal(Refusal.BadInput, "いまは、だめです"));
        Go("リンク");
        Hand.See("いまは、だめです");
        Go("okButton");
        Assert.IsType<StoryCardHeroineSelectPresenter>(Screen);
        Go("リンク");
        Assert.Equal("陽だまり組、遠足に行く", Titles[0]);
        Assert.Equal(0, UI.BlockCount);
    }

    [Fact]
    public void News_of_the_main_story_lead_to_it_from_the_list_of_another_kind()
    {
        // With nothing marked as announced, the news are told again when the menu opens.
        Account.Get<StoryBook>().announced.Clear();
        SequenceManager.Instance.ChangeScene(new Destination(SceneType.Story, (int)Menu.Scene.LinkScenario));
        Playing.Await(Run, SceneType.Story);
        Go("読みにいく");
        Assert.IsType<StoryMainScenarioPresenter>(Screen);
        // Back leads to the chapters of the main story and not to the links, where the menu was
        // opened.
        Hand.Press(Key.Back);
        Run.Frames(40);
        Assert.IsType<StoryMainChapterPresenter>(Screen);
    }

    [Fact]
    public void What_lessons_have_opened_is_told_at_the_lessons_and_leads_here()
    {
        var opened = new Quill.Network.Story.Answer { unlock_main_story_list = [new() { story_id = 1, chapter_no = 1, story_no = 2 }] };
        // Put in by hand as a lesson's answer, which saves playing one. Telling the news has to
        // empty this list again.
        LessonModel.Instance.Lesson.Stories.Add(opened);
        Go("lessonButton");
        Hand.See("「つばさ、壁になる」");
        Go("読みにいく");
        Playing.Await(Run, SceneType.Story);
        Assert.False(LessonModel.Instance.Lesson.Stories.HasAny);
        Assert.IsType<StoryMainChapterPresenter>(Screen);
    }
}
