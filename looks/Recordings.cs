/*
 * Plays the way of a recording from choosing the work to its result, and stops where a look wants
 * its picture. The helpers build on one another: Open reaches the selection, Cast goes on to the
 * preparation with a guest, Record starts the recording, and Finish skips to the result. The ones
 * that return a Hand do so to let a look tap on from there. Looks of the recording itself stop
 * either after a number of seconds or when the model reaches a phase.
 */
using BRIO;
using BRIO.Menu.Recording;
using Engine;
using LocalServer;
using Quill.AssetBundle;

namespace Looks;

/// <summary>The way into a recording, the recording itself, and what it came to.</summary>
public static class Recordings
{
    [Look("RecordingSelect")] public static void Select(Run run) => Open(run);
    [Look("RecordingSelect/New")] public static void New(Run run) => Open(run, SampleAccount.New);
    [Look("RecordingSelect/Orders")] public static void Orders(Run run) => Open(run).Tap(run, "くわしく");

    [Look("RecordingPreparation")] public static void Prepare(Run run) => Cast(run);
    /// <summary>
    /// Goes on without asking a guest, unlike Cast.
    /// </summary>
    [Look("RecordingPreparation/Alone")] public static void Alone(Run run) => Open(run).Tap(run, "キャスティングへ");
    [Look("RecordingPreparation/Skills")] public static void Skills(Run run) => Cast(run).Tap(run, "表示を切りかえ");
    [Look("RecordingPreparation/Guests")] public static void Guests(Run run) => Open(run).Tap(run, "キャスティングへ", "guestIcon");
    [Look("RecordingPreparation/SkillInfo")] public static void SkillInfo(Run run) => Cast(run).Tap(run, "スキル");
    [Look("RecordingPreparation/Successes")] public static void Successes(Run run) => Cast(run).Tap(run, "みんなの収録");
    [Look("RecordingPreparation/Success")] public static void Success(Run run) => Cast(run).Tap(run, "みんなの収録", "くわしく");

    /// <summary>
    /// The number is seconds after the scene has come up, so 2 means 60 frames.
    /// </summary>
    [Look("RecordingAction")] public static void Opening(Run run) => Record(run, 2);
    [Look("RecordingAction/Label")] public static void Label(Run run) => Record(run, 3.5f);
    [Look("RecordingAction/Cut")] public static void Cut(Run run) => Record(run, 9);
    /// <summary>The film on the wall belongs to the first work.</summary>
    [Look("RecordingAction/Film")]
    public static void Film(Run run)
    {
        // Cast would go straight on to the preparation, so this look takes the steps itself to
        // choose the work in between.
        var hand = Open(run);
        hand.Tap(Look.Root("RecordingSelect").GetAllBelow<RecordingSelectProductButton>()[0]);
        run.Frames(30);
        hand.Tap(run, "キャスティングへ", "guestIcon", "呼ぶ");
        hand.Tap("収録スタート");
        Playing.Await(run, SceneType.RecordingAction);
        AwaitCut(run);
        run.Frames(300);
    }

    /// <summary>Waits until the cast stands before the microphone.</summary>
    private static void AwaitCut(Run run) => Await(run, Phase.TurnMain);

    /// <summary>
    /// Polls the model of the running recording, so the action scene must have come up first. The
    /// limit is long because the phases before it play out in full.
    /// </summary>
    private static void Await(Run run, Phase phase) =>
        run.Until(() => RecordingModel.Instance.Result!.ActionSceneModel.State.CurrentPhase == phase, seconds: 200);

    [Look("RecordingAction/Greeting")]
    public static void Greeting(Run run)
    {
        // No seconds of its own, as the phase decides when to stop and not the time.
        Record(run, 0);
        AwaitCut(run);
        run.Frames(60);
    }

    [Look("RecordingAction/Skill")]
    public static void Skill(Run run)
    {
        Record(run, 0);
        // The skill's object is expected to exist before it shows, so its being found is not
        // enough and the wait is for it to become active.
        run.Until(static () => Look.Root("RecordingAction").GetBelow<PhaseTurnMainHeroineSkill>(true)!.IsActive, seconds: 200);
        run.Frames(25);
    }

    [Look("RecordingAction/CutEnd")]
    public static void CutEnd(Run run)
    {
        Record(run, 0);
        Await(run, Phase.TurnEnd);
        run.Frames(25);
    }

    [Look("RecordingAction/Result")] public static void Result(Run run) => Finish(run, 7);

    /// <summary>Asks whether to follow the manager who lent a card.</summary>
    [Look("RecordingAction/Friend")]
    public static void Friend(Run run)
    {
        var hand = Open(run);
        hand.Tap(run, "キャスティングへ", "guestIcon");
        var guests = PopupManager.Instance.Object.GetAllBelow<RecordingGuestListItem>();
        // A guest counts as a stranger when no label in the list item has this text. At least one
        // such guest must be in the list, as the item is used at once.
        var stranger = guests.Find(static guest => !guest.Object.GetAllBelow<Label>().Exists(static label => label.Text == "フォロー中"))!;
        // Searched for within this item, since the name alone would not tell whose button is
        // meant.
        hand.Tap(stranger.Object.GetAllBelow<Button>().Find(static button => button.Object.Name == "selectButton")!);
        run.Frames(30);
        hand.Tap("収録スタート");
        Playing.Await(run, SceneType.RecordingAction);
        hand.Tap("結果へ");
        // Gives the result 8 seconds to play before the button that leads on is tapped.
        run.Frames(240);
        hand.Tap(run, "proceedButton");
    }

    /// <summary>Records, and watches it for some seconds.</summary>
    internal static Hand Record(Run run, float seconds, SampleAccount account = SampleAccount.Weeks)
    {
        var hand = Cast(run, account);
        hand.Tap("収録スタート");
        Playing.Await(run, SceneType.RecordingAction);
        // Fractions of a frame are cut off: 3.5 seconds are 105 frames.
        run.Frames((int)(seconds * 30));
        return hand;
    }

    private static Hand Finish(Run run, float seconds)
    {
        // Lets the recording run for a second before skipping it. The seconds given to Finish
        // count from the skip, so 7 means 210 frames of the result.
        var hand = Record(run, 1);
        hand.Tap("結果へ");
        run.Frames((int)(seconds * 30));
        return hand;
    }

    /// <summary>Goes on to the preparation, and asks the best guest who is of no heroine in the deck.</summary>
    internal static Hand Cast(Run run, SampleAccount account = SampleAccount.Weeks)
    {
        var hand = Open(run, account);
        // The second button opens the list of guests and the third asks one of them, so the order
        // matters.
        hand.Tap(run, "キャスティングへ", "guestIcon", "呼ぶ");
        return hand;
    }

    internal static Hand Open(Run run, SampleAccount account = SampleAccount.Weeks)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        SequenceManager.Instance.ChangeScene(SceneType.RecordingSelect, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(run, SceneType.RecordingSelect);
        // The scene has arrived but gets 20 more frames before a caller may tap.
        run.Frames(20);
        return new Hand(run);
    }
}
