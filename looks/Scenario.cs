/*
 * Opens stories by their address and reads them as a player would, up to the moment that a look
 * wants. The private Open starts the game, hands the address to ScenarioModel through Read and
 * waits until the story takes touches. TapUntil then moves it on by answering choices and tapping
 * past lines, until a condition on ScenarioManager holds: a number of logged lines, a kind of
 * command, or an open popup. Watch uses the same loop to go through a whole story, and calls back
 * at each thing worth seeing.
 */
using BRIO;
using BRIO.Menu.Scenario;
using BRIO.Menu.Story;
using Engine;
using LocalServer;
using Quill.AssetBundle;

namespace Looks;

/// <summary>Stories as they are read.</summary>
public static class Scenario
{
    /// <summary>All that there is to read: ./brio play --look Stories. After each story, the title leads to the next.</summary>
    [Look("Stories")] public static void Shelf(Run run) => Looks.Title.OpenDebug(run).Tap("シナリオ");

    [Look("Stories/Numbers")]
    public static void Numbers(Run run)
    {
        Shelf(run);
        new Hand(run).Tap("番号");
    }

    // From their beginnings

    [Look("Story/Lamp")] public static void Lamp(Run run) => Open(run, new(ScenarioType.Main, 1, 0, 1));
    [Look("Story/Wall")] public static void Wall(Run run) => Open(run, new(ScenarioType.Main, 1, 1, 1));
    [Look("Story/ThreeMinutes")] public static void ThreeMinutes(Run run) => Open(run, new(ScenarioType.Card, 0, 3, 1, 301, 2));
    [Look("Story/FiveMinutes")] public static void FiveMinutes(Run run) => Open(run, new(ScenarioType.Card, 0, 14, 1, 1401, 2));
    [Look("Story/Tongues")] public static void Tongues(Run run) => Open(run, new(ScenarioType.Event, 0, 2, 2));
    [Look("Story/Bread")] public static void Bread(Run run) => Open(run, new(ScenarioType.LinkSkill, 0, 207, 1));
    [Look("Story/Catch")] public static void Catch(Run run) => Open(run, new(ScenarioType.LessonTalk, 0, 6, 10601));
    /// <summary>
    /// Stories of this type are given the live scene in place of the usual one.
    /// </summary>
    [Look("Story/Recording")] public static void Recording(Run run) => Open(run, new(ScenarioType.RealEvent, 0, 1, 1), scene: SceneType.LiveScenario);

    // Moments

    [Look("Scenario")] public static void Line(Run run) => Read(run, new(ScenarioType.Main, 1, 1, 1), line: 8);
    [Look("Scenario/Several")] public static void Several(Run run) => Read(run, new(ScenarioType.Event, 0, 2, 2), line: 6);
    [Look("Scenario/Together")] public static void Together(Run run) => Read(run, new(ScenarioType.LinkSkill, 0, 207, 1), line: 14);
    [Look("Scenario/Night")] public static void Night(Run run) => Read(run, new(ScenarioType.Card, 0, 14, 1, 1401, 2), line: 4);
    /// <summary>
    /// Nothing is tapped: 1.6 seconds after the story takes touches are 48 frames into its
    /// beginning.
    /// </summary>
    [Look("Scenario/Title")] public static void Title(Run run) => Open(run, new(ScenarioType.Main, 1, 0, 1), 1.6f);
    [Look("Scenario/End")] public static void End(Run run) => GoTo(run, new(ScenarioType.LessonTalk, 0, 6, 10601), CommandType.End, 1.2f);
    [Look("Scenario/ToBeContinued")] public static void ToBeContinued(Run run) => GoTo(run, new(ScenarioType.Main, 1, 1, 1), CommandType.End, 1.2f);
    [Look("Scenario/Telop")] public static void Telop(Run run) => GoTo(run, new(ScenarioType.Event, 0, 2, 2), CommandType.SetTelop, 0.8f);

    [Look("Scenario/Still")] public static void Still(Run run) => GoTo(run, new(ScenarioType.Card, 0, 14, 1, 1401, 2), CommandType.Still, 2);

    [Look("Scenario/Film")] public static void Film(Run run) => GoTo(run, new(ScenarioType.Main, 1, 2, 5), CommandType.SetMovie, 4);

    [Look("Scenario/Log")] public static void Log(Run run) => ReadAndTap(run, new(ScenarioType.LinkSkill, 0, 207, 1), 14, "logButton");
    [Look("Scenario/Skip")] public static void Skip(Run run) => ReadAndTap(run, new(ScenarioType.Main, 1, 1, 1), 3, "skipButton");
    [Look("Scenario/Memory")] public static void Memory(Run run) => Show(run, static (effect, done) => effect.PlayBackgroundSepiaFadeIn(0, done));
    [Look("Scenario/Finder")] public static void Finder(Run run) => Show(run, static (effect, _) => effect.SetOverlayEffect(true, 1));
    [Look("Scenario/Cinema")] public static void Cinema(Run run) => Show(run, static (effect, _) => effect.SetOverlayEffect(true, 2));
    [Look("Scenario/Flowers")] public static void Flowers(Run run) => Show(run, static (effect, _) => effect.SetOverlayEffect(true, 3));

    /// <summary>The mask stands still half-way.</summary>
    [Look("Scenario/Dissolve")]
    public static void Dissolve(Run run)
    {
        Show(run, static (effect, done) => effect.PlayDissolveIn(done), frames: 14);
        // Stops the clock only after the effect has had its 14 frames, as it could not move on
        // with a scale of 0.
        Run.Clock.Scale = 0;
    }

    [Look("Scenario/Menu")]
    public static void Menu(Run run)
    {
        Read(run, new(ScenarioType.LessonTalk, 0, 6, 10601), line: 4);
        new Hand(run).Tap("menuButton");
    }

    [Look("Scenario/VoiceQuestion", Downloads = true)]
    public static void VoiceQuestion(Run run)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        // Story and chapter are made here with just these fields, the story as unread. They go to
        // LoadModel and not through Read, and the look ends as soon as a popup opens, with nothing
        // tapped.
        var story = new StoryMainScenarioModel(1, 1, new() { id = 1, is_unread = true });
        ScenarioModel.Instance.LoadModel(story, new StoryMainChapterModel(1, new() { id = 1 }), 0, 0, null);
        run.Until(static () => PopupManager.Instance.IsOpenPopup);
    }

    [Look("Scenario/Tools")]
    public static void Tools(Run run)
    {
        Open(run, new(ScenarioType.Main, 1, 1, 1), isDebug: true);
        TapUntil(run, static () => ScenarioManager.Instance.Model.LogList.Count >= 2);
        run.Frames(45);
    }

    [Look("Scenario/Choice")]
    public static void Choice(Run run)
    {
        Open(run, new(ScenarioType.Main, 1, 0, 1));
        // TapUntil checks its condition before it answers anything, so the choice is still open
        // when this returns.
        TapUntil(run, static () => PopupManager.Instance.IsOpenPopup);
        run.Frames(20);
    }

    [Look("LiveScenario")]
    public static void Live(Run run)
    {
        Open(run, new(ScenarioType.RealEvent, 0, 1, 1), scene: SceneType.LiveScenario);
        // Only waits, without a tap, as the live story is expected to bring its lines by itself.
        run.Until(static () => ScenarioManager.Instance.Model.LogList.Count >= 3, seconds: 60);
        run.Frames(30);
    }

    [Look("EndRoll")]
    public static void Credits(Run run)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        SequenceManager.Instance.ChangeScene(SceneType.EndRoll, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(run, SceneType.EndRoll);
        // 720 frames, which are 24 seconds of the roll.
        run.Frames(30 * 24);
    }

    /// <summary>All stories that the menus have a title for.</summary>
    public static IEnumerable<IStoryMaster> All
    {
        get
        {
            // The order of the lists counts for Watch, which takes the first story whose file name
            // fits.
            var master = MasterModelManager.Instance;
            return
            [
                .. master.StoryMainMasterList, .. master.StoryCardMasterList, .. master.StoryLinkMasterList, .. master.StoryLessonMasterList,
                .. master.StoryEventMasterList,
            ];
        }
    }

    /// <summary>Opens a story, from which the player returns to the home screen.</summary>
    public static void Read(ScenarioAddress story, SceneType scene = SceneType.Scenario, bool isDebug = false)
    {
        var model = ScenarioModel.Instance;
        // Set before the story is loaded, so that its end already has a scene to lead to.
        model.ReturnTo = new(SceneType.Home);
        // The scene changes in the callback and this method does not wait for it. Callers wait
        // until ScenarioManager is valid before they use it.
        model.SetDebug(story, isVoice: true, isDebug, () => SequenceManager.Instance.ChangeScene(scene, SceneLoadMode.Additive, LoadType.Auto, null));
    }

    private static void ReadAndTap(Run run, ScenarioAddress story, int line, string button)
    {
        Read(run, story, line);
        var hand = new Hand(run);
        // The button wanted lies in the menu, which gets 15 frames to open before the next tap.
        hand.Tap("menuButton");
        run.Frames(15);
        hand.Tap(button);
        run.Frames(30);
    }

    private static void Show(Run run, Action<ScenarioEffect, Action> play, int frames = 10)
    {
        // Reads up to the ninth line first, so that the effect has a scene to lie over.
        Read(run, new(ScenarioType.LinkSkill, 0, 207, 1), line: 9);
        // The effect may report its end to the empty callback. What is seen depends on the frames
        // alone, so an effect can be caught in its middle, as Dissolve does.
        play(ScenarioManager.Instance.Effect, static () => { });
        run.Frames(frames);
    }

    /// <summary>Reads a story up to one of its lines, taking the first answer of each choice.</summary>
    public static void Read(Run run, ScenarioAddress story, int line)
    {
        Open(run, story);
        TapUntil(run, () => ScenarioManager.Instance.Model.LogList.Count >= line);
        run.Frames(45);
    }

    /// <summary>Reads a story up to the first command of a kind, and some seconds of that.</summary>
    private static void GoTo(Run run, ScenarioAddress story, CommandType command, float seconds)
    {
        Open(run, story);
        // With no current command the comparison is false and the reading goes on.
        TapUntil(run, () => ScenarioManager.Instance.CurrentCommandModel?.CommandType == command);
        run.Frames((int)(seconds * 30));
    }

    /// <summary>
    /// Reads a story of the menus to its end, always with the first answer or the last one. Stops to look at each line, at the answers to
    /// choose from, and at silences.
    /// </summary>
    public static void Watch(Run run, string name, bool givesLastAnswers, Action look)
    {
        if (name.StartsWith("Broadcast_", StringComparison.Ordinal))
        {
            Broadcasts.Watch(run, name, look);
            return;
        }
        // Comes before the game starts, so that the whole run uses this setting.
        ResourcesConfig.UseOwnContent();
        Playing.Start(run, SceneType.Title, SampleAccount.Everything);
        Playing.Enter(run);
        // Needs the save data of the game that was entered, and comes before the story opens so
        // that it holds from the first line.
        GameManager.Instance.SaveData.SetTextSpeed((int)UserSaveData.TextSpeedState.Bulk);
        // Compares the bare file name, exactly and without its folder. When nothing fits, the next
        // statement throws before any story is opened.
        var chosen = All.FirstOrDefault(story => Path.GetFileName(story.Address.AssetPath) == name);
        Read(chosen?.Address ?? throw new ArgumentException($"no menu has a story '{name}'"));
        // Without this wait the loop below could end at its first check, as it takes an invalid
        // ScenarioManager for the end of the story.
        run.Until(static () => ScenarioManager.IsValid && UIManager.Instance.IsTouchEnabled, seconds: 30);
        ScenarioCommandModel? seen = null;
        TapUntil(run, () =>
        {
            // The manager goes away with the story's scene, which is how the end is noticed.
            if (!ScenarioManager.IsValid)
                return true;
            var command = ScenarioManager.Instance.CurrentCommandModel;
            // The or joins patterns, so the test against seen holds for all three kinds and a
            // command is looked at once, however many checks it lasts. A silence of 2 seconds is
            // looked at, one of 1.5 is passed over, and so is a command with an empty message.
            if (command != seen && command is { Message.Length: > 0 } or { CommandType: CommandType.Select }
                or { CommandType: CommandType.Wait, Time: >= 2 })
            {
                // TapUntil taps only after this function has returned, so the line or the answers
                // are still there for look when the 27 frames are over.
                seen = command;
                run.Frames(27);
                look();
            }
            return false;
        }, seconds: 900, givesLastAnswers);
    }

    /// <summary>
    /// Each check does one thing at most: it stops, answers a popup or taps on. Commands without a
    /// message get no tap, so the loop just waits for the story to pass them.
    /// </summary>
    private static void TapUntil(Run run, Func<bool> isThere, float seconds = 120, bool givesLastAnswers = false)
    {
        var hand = new Hand(run);
        run.Until(() =>
        {
            if (isThere())
                return true;
            if (PopupManager.Instance.IsOpenPopup)
            {
                // Buttons that can't be pressed are left out, so first and last mean the answers
                // that can be chosen. Of three, the last is index 2. While the popup has none yet
                // or touches are off, nothing is tapped and the next check tries again.
                var answers = PopupManager.Instance.Object.GetAllBelow<Button>().FindAll(static answer => answer.Interactable);
                if (UIManager.Instance.IsTouchEnabled && answers.Count > 0)
                    hand.Tap(answers[givesLastAnswers ? ^1 : 0]);
            }
            else if (ScenarioManager.Instance.CurrentCommandModel is { Message.Length: > 0 })
            {
                hand.Tap("nextButton");
            }
            // The condition is tested again at the next check, after the tap has had its effect.
            return false;
        }, seconds);
    }

    /// <summary>Opens a story from the home screen, as if the player had chosen it there.</summary>
    private static void Open(Run run, ScenarioAddress story, float seconds = 0, SceneType scene = SceneType.Scenario, bool isDebug = false)
    {
        // Who owns everything may read everything.
        Playing.Start(run, SceneType.Title, SampleAccount.Everything);
        Playing.Enter(run);
        Read(story, scene, isDebug);
        // The scene change began in a callback, so the manager may not be there yet. Touches come
        // on later than that, and both are needed before TapUntil can work.
        run.Until(static () => ScenarioManager.IsValid && UIManager.Instance.IsTouchEnabled, seconds: 30);
        run.Frames((int)(seconds * 30));
    }
}
