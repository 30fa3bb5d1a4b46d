/*
 * Takes a player who owns everything through the theatre: choosing a work, casting, fetching and
 * watching films, and returning to the foyer. Visit leads to the foyer; from there a test either
 * taps its way into a film or uses Play, which goes straight in and returns while the film is
 * running. Sound is judged in two ways: Listen collects the voice sheets until the film ends, and
 * a SoundListener records each cue with its start time. What the server has kept is read through
 * Player.
 */
using System.Globalization;
using BRIO;
using BRIO.Menu.Showing;
using BRIO.Sound;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Showing;

/// <summary>Somebody who has recorded everything goes to the theatre.</summary>
public sealed class TheatreTests() : ScreenTest(SampleAccount.Everything)
{
    /// <summary>
    /// A work, a role and a heroine. The last two share the number 12 but are ids of different
    /// things.
    /// </summary>
    private const int Wall = 1, Plasterer = 12, Chinami = 12;

    private Account Player => World.Accounts.Find(long.Parse(UserModelManager.Instance.UserCode))!;
    private static ShowingDataModel Work => ShowingModel.Instance.ShowingDataList[0];

    /// <summary>
    /// Belongs to the film's scene, so it is to be asked for while a film runs.
    /// </summary>
    private static ShowingActionSceneSoundManager Sound => CriSoundManager.Instance.GetSceneSoundManager<ShowingActionSceneSoundManager>()!;

    private void Visit()
    {
        Playing.Enter(Run);
        Showings.Enter(Run);
    }

    /// <summary>The lines of the voices in the present film.</summary>
    private List<string> Listen()
    {
        var said = new HashSet<string>();
        // Fetched once, while the film is on, so Listen must be called during the film. The scene
        // ends before the waiting does, hence the check that the manager still exists.
        var sound = Sound;
        // The condition also does the collecting: it notes the sheet at each look and ends the
        // wait when the foyer is back. The set keeps a sheet once, however many lines it speaks.
        Run.Until(() =>
        {
            if (sound.Exists() && sound.IsVoicePlaying)
                said.Add(sound.CurrentVoiveSource.Player.Sheet);
            return SequenceManager.Instance.IsScene(SceneType.ShowingPreparation);
        }, seconds: 240);
        return [.. said.Distinct().Order()];
    }

    [Fact]
    public void A_chapter_speaks_with_its_first_cast_and_rewards_once()
    {
        Visit();
        Hand.Tap("配役とあらすじ");
        Hand.Tap("2");
        Hand.Tap("okButton"); // the film is to be fetched
        Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.ShowingAction), seconds: 60);
        // Each sheet names the heroine first and her role second, so 001/Showing_001_0012 is
        // heroine 1 as role 12. They stand in sorted order, as Listen returns them.
        string[] cast = ["001/Showing_001_0012", "003/Showing_003_0014", "006/Showing_006_0011", "007/Showing_007_0013"];
        Assert.Equal(cast.Select(static sheet => "voice/showing/" + sheet), Listen());
        Hand.See("初回視聴報酬が\nプレゼントボックスに送られました。");
        Assert.Contains(Player.Get<PresentBox>().waiting, static present => present.item is { type: (int)ItemType.ShowingTicket, id: Wall });
        Assert.True(Player.Get<Theatre>().HasWatched(Wall, 2));
        Assert.Empty(Complaints);

        var waiting = Player.Get<PresentBox>().waiting.Count;
        // The same chapter again: the number of presents must not grow, and the client must have
        // no reward to show.
        Await(ShowingModel.Instance.RequestStart(Work, ShowingChapterState.Chapter02));
        Assert.Equal((waiting, null), (Player.Get<PresentBox>().waiting.Count, ShowingModel.Instance.GetReward));
    }

    [Fact]
    public void Whoever_is_cast_speaks_and_is_named_and_stays_cast()
    {
        Visit();
        var role = Array.Find(Work.CharacterList, static role => role.Id == Plasterer)!;
        var heroine = Array.Find(role.HeroineList, static heroine => heroine.Id == Chinami)!;
        // Noted before the unlocking, which costs one ticket.
        var sheets = Work.TicketItem.Quantity;
        Await(role.RequestHeroineUnlock(heroine, Work.TicketItem));
        Assert.Equal((true, sheets - 1), (heroine.IsUnlock, Work.TicketItem.Quantity));
        ShowingModel.Instance.Cast(role, heroine);
        // After the restart the foyer is entered anew, so the casting must have been kept
        // somewhere other than in the screens that were open.
        GameManager.Instance.Restart();
        Playing.Await(Run, SceneType.Title);
        Visit();
        Assert.Equal(Chinami, Array.Find(Work.CharacterList, static role => role.Id == Plasterer)!.Heroine.Id);

        Hand.Tap("全編を上映");
        Hand.Tap("okButton"); // the film is to be fetched
        Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.ShowingAction), seconds: 60);
        // The pause should fall into a film that is already speaking.
        Run.Until(static () => Sound.IsVoicePlaying, seconds: 60);
        Hand.Tap("screenButton");
        Hand.Tap("pauseButton");
        Run.Frames(600);
        // The pause button sits among controls that a tap on the screen brings up. After 600
        // frames they have to be called up again; the test that pauses for only 100 frames taps
        // the button directly.
        Hand.Tap("screenButton");
        Hand.Tap("pauseButton");
        Assert.Contains($"voice/showing/{Chinami:000}/Showing_{Chinami:000}_{Plasterer:0000}", Listen());
        Assert.Equal(Chinami, Player.Get<Theatre>().SpeakerOf(role.Master!));
        Assert.Equal(Chinami, Array.Find(Work.CharacterList, static role => role.Id == Plasterer)!.Heroine.Id);
    }

    [Fact]
    public void Voices_come_with_their_mouths_also_on_a_slow_machine_and_after_a_pause()
    {
        // Seconds for each step and seconds until the pause, which makes about 225 steps.
        const double Slow = 0.12, Rest = 27;
        Visit();
        // Has to be in place before the film starts, or its own start, from which all delays are
        // measured, would be missed.
        Run.Sound.Listener = new SoundListener();
        Play(Work, ShowingChapterState.Chapter01);
        for (var i = 0; i < Rest / Slow; i++)
            Run.Current.Step(Slow);
        Hand.Tap("screenButton");
        Hand.Tap("pauseButton");
        Run.Frames(100);
        Hand.Tap("pauseButton");
        // Stepped by hand to the end, so that the machine stays slow after the pause as well.
        while (!SequenceManager.Instance.IsScene(SceneType.ShowingPreparation))
            Run.Current.Step(Slow);

        var film = Run.Sound.Listener.Heard.First(static heard => heard.Cue.Sheet == "movie");
        var voices = Run.Sound.Listener.Heard.Where(static heard => heard.Cue.Sheet.StartsWith("voice/showing/", StringComparison.Ordinal)).ToArray();
        // The film's file begins with lines of text that end at the first empty one. In a point
        // line the second word is the time in seconds and the fourth is the number that ends the
        // voice's cue name.
        var points = File.ReadLines(film.Cue.File)
            .TakeWhile(static line => line.Length > 0).Select(static line => line.Split(' ')).Where(static words => words[0] == "point").ToArray();
        // Every line must be spoken, once and in order. This also makes sure that the pairs below
        // belong together, since Zip would silently drop a surplus.
        Assert.Equal(points.Select(static words => words[3]), voices.Select(static heard => heard.Cue.Name.Split('_')[^1]));
        // How much later than planned each voice began, counted from the start of the film.
        var late = voices.Zip(points, (heard, words) => heard.Start - film.Start - double.Parse(words[1], CultureInfo.InvariantCulture)).ToArray();
        // Voices after the pause are late by its whole length, which is over a second, so the one
        // second limit separates the two groups.
        var (before, after) = (late.Where(static seconds => seconds < 1).ToArray(), late.Where(static seconds => seconds >= 1).ToArray());
        Assert.True(before.Length > 2 && after.Length > 2);
        // A voice can start only on a step, so up to one step of 0.12 seconds is allowed.
        Assert.All(before, static seconds => Assert.InRange(seconds, -0.01, Slow + 0.01));
        // The length of the pause is not measured, so only the spread counts. Delays from 3.40 to
        // 3.50 would pass with 0.10, while 0.13 is the most allowed.
        Assert.InRange(after.Max() - after.Min(), 0, Slow + 0.01);
    }

    /// <summary>The last work comes in parts; the others are one piece.</summary>
    [Fact]
    public void Parts_of_a_film_follow_each_other()
    {
        Visit();
        Run.Sound.Listener = new SoundListener();
        var work = ShowingModel.Instance.ShowingDataList[^1];
        Assert.Equal(3, work.MoviesFor(ShowingChapterState.AllPlay).Length);
        Play(work, ShowingChapterState.AllPlay);
        Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.ShowingPreparation), seconds: 240);
        var heard = Run.Sound.Listener.Heard.Where(static heard => heard.Cue.Sheet == "movie").ToArray();
        Assert.Equal(["showing_004_01", "showing_004_02", "showing_004_03"], heard.Select(static heard => heard.Cue.Name));
        // Frames divided by the mixer's rate give a part's length in seconds, and the next part
        // must start that long after it, within 0.2. Each is measured from the one before, so
        // small delays don't add up.
        for (var i = 1; i < heard.Length; i++)
            Assert.Equal(heard[i - 1].Cue.Frames / (double)Mixer.Rate, heard[i].Start - heard[i - 1].Start, 0.2);
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// Returns as soon as the film's scene is there, with the film still running.
    /// </summary>
    private void Play(ShowingDataModel work, ShowingChapterState play)
    {
        Go.To(new ShowingAction.To(work, play));
        Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.ShowingAction), seconds: 60);
    }

    [Fact]
    public void Posters_and_signs_lead_from_work_to_work()
    {
        Visit();
        Run.Frames(30);
        // A flick to the left moves on by one work, and the frames after it let the movement come
        // to rest.
        Hand.Flick("ハルコ", new(-260, 0), frames: 8);
        Run.Frames(60);
        Hand.See("宇宙のはてで、大盛り無料。");
        Hand.Tap("タマコ");
        Hand.See("おかわり号の船長兼料理長");
        Hand.Tap("やめる");
        Run.Frames(60);
        // The last sign jumps straight to the last work, and the music must have changed with it.
        Hand.Tap(Run.Scenes.Find(nameof(SceneType.ShowingPreparation))!.RootList.SelectMany(static root => root.GetAllBelow<ShowingProductListItem>()).Last());
        Run.Frames(60);
        Hand.See("竜つき物件、日当たり良好。");
        Assert.Equal("bgm/BGM_204", CriSoundManager.BgmManager.GetPlayingCueSheetName());
    }

    [Fact]
    public void Whoever_wants_no_download_stays_at_home()
    {
        Playing.Enter(Run);
        Go.To(new ShowingPreparation.To(Wall));
        Hand.Tap("あとで");
        Hand.See("画面表示に必要なリソースのダウンロードを\nキャンセルしました。");
        Run.Frames(60);
        Hand.Tap("okButton");
        Run.Frames(60);
        // Both counters must be back at 0, for one that stayed up would leave the home screen
        // loading or blocked. The second attempt goes through and has to balance them as well.
        Assert.Equal((true, 0, 0), (SequenceManager.Instance.IsScene(SceneType.Home), LoadingManager.Instance.LoadingCount, UIManager.Instance.BlockCount));
        Showings.Enter(Run);
        Run.Frames(60);
        Assert.Equal((0, 0), (LoadingManager.Instance.LoadingCount, UIManager.Instance.BlockCount));
    }

    [Fact]
    public void A_film_that_cannot_be_read_leads_back_to_the_foyer()
    {
        Visit();
        // Queued before the film is asked for, so that the request for it meets the refusal. The
        // server's own text is what the player reads.
        World.Refusals.Enqueue(new Refusal(NetworkResultCode.ShowingNotReleased, "満席です"));
        Go.To(new ShowingAction.To(Work, ShowingChapterState.Chapter01));
        Hand.See("満席です");
        Hand.Tap("okButton");
        Playing.Await(Run, SceneType.ShowingPreparation);
    }

    [Fact]
    public void A_damaged_film_is_told_and_fetched_again()
    {
        Visit();
        Run.Sound.Listener = new SoundListener();
        Play(Work, ShowingChapterState.Chapter01);
        Run.Frames(60);
        // The listener knows which file was played, and that is the one to damage.
        var film = Run.Sound.Listener.Heard.First(static heard => heard.Cue.Sheet == "movie").Cue.File;
        Leave();
        // Checked before writing, since the next line would otherwise destroy the built content
        // that other tests use.
        Assert.DoesNotContain("build/content", film); // it is the player's own copy
        // The length stays the same, so the damage shows only to whoever reads the content.
        File.WriteAllBytes(film, new byte[new FileInfo(film).Length]);
        // Not through Play, which would wait for a film that never begins. Only after the message
        // does Play have to succeed, with a fresh copy.
        Go.To(new ShowingAction.To(Work, ShowingChapterState.Chapter01));
        Hand.See("フィルムが読み込めませんでした。\nもう一度お試しください。");
        Hand.Tap("okButton");
        Playing.Await(Run, SceneType.ShowingPreparation);
        Play(Work, ShowingChapterState.Chapter01);
    }

    /// <summary>
    /// Fits a first viewing only, because it expects the reward popup that a repeated film doesn't
    /// bring.
    /// </summary>
    private void Leave()
    {
        Hand.Press(Key.Back);
        Hand.Tap("スキップ");
        Playing.Await(Run, SceneType.ShowingPreparation);
        Hand.Tap("closeButtonList"); // the reward
        Run.Frames(30);
    }

    /// <summary>
    /// None stands for bad input here, a refusal that has no result code of its own.
    /// </summary>
    [Theory]
    [InlineData(Wall, 4, new int[0], NetworkResultCode.None)] // no such chapter
    [InlineData(9, 1, new int[0], NetworkResultCode.ShowingNotReleased)]
    [InlineData(Wall, 0, new[] { 6, 2, 7, 3 }, NetworkResultCode.ShowingNotCastingReleased)]
    [InlineData(Wall, 0, new[] { 6, 1 }, NetworkResultCode.ShowingNotCastingReleased)]
    public void The_server_shows_only_what_is_open(int work, int play, int[] heroines, NetworkResultCode refusal)
    {
        Visit();
        NetworkException? error = null;
        // Sent past the screens, which would not offer such a choice. Success is ignored, so a
        // start that was wrongly allowed leaves error empty and the wait below runs out.
        new Quill.Network.ShowingStart(work, play, heroines).Play(static () => { }, refused => error = refused);
        Run.Until(() => error is not null);
        Assert.Equal(refusal == NetworkResultCode.None ? Refusal.BadInput : (int)refusal, error!.ErrorId);
        // A refused start must not count as watched.
        Assert.Empty(Player.Get<Theatre>().watched);
    }
}
