/*
 * Shows the event list, the pages of events and the lessons, recordings, boxes and campaigns they
 * lead to. A look starts the game with a sample account, moves the server's clock if it needs
 * another date, enters the home screen and taps its way on, waiting for each new scene. Many looks
 * call an earlier one and add a few taps, so a change to Top, Choose, Box or InLessons reaches all
 * that build on it. Where the walk would take too long, Playing.Change edits the account instead.
 */
using BRIO;
using BRIO.Menu.Recording;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The events that run, and what there is to do in them.</summary>
public static class Events
{
    /// <summary>
    /// Without further buttons Go stops at the list.
    /// </summary>
    [Look("Events")] public static void List(Run run) => Go(run, SampleAccount.Weeks);

    /// <summary>The rewards are all that is left of one of the events.</summary>
    [Look("Events/Receive")]
    public static void Receive(Run run)
    {
        // Two weeks, or 1,209,600 seconds, pass on the server before the player enters, so the
        // list is first asked for at the later date.
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks).TimeOffset += 14 * 24 * 3600;
        Playing.Enter(run);
        Playing.Tap(run, "メニュー", "イベント");
        run.Frames(120);
    }

    [Look("Events/Top")]
    public static void Top(Run run)
    {
        // Go only taps the event; the scene changes over some frames and must be awaited before
        // its buttons are used.
        Go(run, SampleAccount.Weeks, "scrollRect/button");
        Playing.Await(run, SceneType.EventTop);
        // Goes through the popup that meets the player and closes it, which leaves the page free
        // for the looks that go on from here.
        Playing.Tap(run, "nextButton", "closeButton");
    }

    /// <summary>An event that is over. All its rewards are earned, and it still owes them.</summary>
    [Look("Events/Top/Over")]
    public static void Over(Run run)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Everything);
        world.TimeOffset += 14 * 24 * 3600;
        Playing.Enter(run);
        // Gives the player 50,000 points at once instead of playing for them, before the event's
        // page is opened.
        Playing.Change(static account => account.Get<Purse>().Find(ItemType.EventPoint, 1).quantity = 50_000);
        // Follows a link to the event instead of walking through the menu and the list.
        BRIO.LinkModel.DoLink(LinkType.Event, "1", null);
        Playing.Await(run, SceneType.EventTop);
        Playing.Tap(run, "nextButton", "closeButton");
        run.Frames(120);
    }

    [Look("Events/Rewards")]
    public static void Rewards(Run run)
    {
        Top(run);
        Playing.Tap(run, "報酬");
    }

    [Look("EventGacha")]
    public static void Box(Run run)
    {
        Top(run);
        Playing.Tap(run, "ボックスくじ");
        // The box is a scene of its own, so InBox can tap its buttons as soon as this returns.
        Playing.Await(run, SceneType.EventGacha);
    }

    [Look("Events/Lessons")]
    public static void Lessons(Run run)
    {
        Top(run);
        Playing.Tap(run, "lessonButton");
        Playing.Await(run, SceneType.EventLessonSelect);
    }

    /// <summary>The first lesson opens it.</summary>
    [Look("Events/Recordings")] public static void Recordings(Run run) => Choose(run, SampleAccount.Weeks, 0);

    /// <summary>
    /// The added recording stays for another 5,000 seconds, a little over 83 minutes.
    /// </summary>
    [Look("Events/Recordings/Added")] public static void Added(Run run) => Choose(run, SampleAccount.Weeks, 5000);

    /// <summary>
    /// Opens the recordings of the first event in the list. The account is changed while the list
    /// is open and before the event is tapped, so the event's page comes after the change.
    /// </summary>
    private static void Choose(Run run, SampleAccount account, int secondsOfAdded)
    {
        var world = Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        Playing.Tap(run, "メニュー", "イベント");
        // Here account is the lambda's own parameter, the player's data on the server, and not the
        // SampleAccount of the method.
        Playing.Change(account =>
        {
            // Opens the recordings without the lesson that would do so. With secondsOfAdded at 0
            // the added one ends at this very moment; with 5,000 it is still there.
            var part = account.Get<EventBook>().parts[0];
            (part.is_recording_open, part.added_until) = (true, world.Time + secondsOfAdded);
        });
        Playing.Tap(run, "scrollRect/button");
        Playing.Await(run, SceneType.EventTop);
        Playing.Tap(run, "nextButton", "closeButton", "recordingButton");
        Playing.Await(run, SceneType.EventRecordingSelect);
    }

    /// <summary>
    /// Stops as soon as the popup with the event's points is there, before Record would close it.
    /// </summary>
    [Look("Events/Recordings/Points")]
    public static void Points(Run run) =>
        Record(run, SampleAccount.Weeks, static () => PopupManager.Instance.Object.GetBelow<RecordingEventResultPopup>().Exists());

    /// <summary>The best one opens one more, and leads there.</summary>
    [Look("Events/Recordings/Opened")]
    public static void Opened(Run run) => Record(run, SampleAccount.Everything, static () =>
    {
        // The animator may not be there yet, so its existence is checked before its state is read.
        // The look is taken while the state "In" plays.
        var motion = Look.Root("RecordingAction").GetAllBelow<Animator>().Find(static motion => motion.Object.Name == "eventAddRecordingAnime");
        return motion.Exists() && motion.State().Name == "In";
    });

    /// <summary>Records, and closes what comes after it up to a certain moment.</summary>
    private static void Record(Run run, SampleAccount account, Func<bool> isThere)
    {
        // Zero leaves no added recording at the start, so one that appears later comes from this
        // recording.
        Choose(run, account, 0);
        var hand = new Hand(run);
        hand.Tap(run, "キャスティングへ", "guestIcon", "呼ぶ");
        // Tapped apart from the three before it, because it leads to another scene, which is then
        // awaited.
        hand.Tap("収録スタート");
        Playing.Await(run, SceneType.RecordingAction);
        run.Frames(30);
        hand.Tap("結果へ");
        run.Frames(240);
        hand.Tap("proceedButton");
        run.Frames(20);
        // Asks isThere before each tap, so a popup that is being waited for is not closed. Nothing
        // else ends the loop, so the moment must lie on the way that closing popups takes.
        while (!isThere())
        {
            // Between two popups there may be none, and then only time passes.
            if (PopupManager.Instance.IsOpenPopup)
                hand.Tap("closeButtonList");
            run.Frames(20);
        }
        run.Frames(30);
    }

    [Look("Events/Recordings/Prepare")]
    public static void Cast(Run run)
    {
        // Recordings has already awaited the scene with the button tapped here.
        Recordings(run);
        Playing.Tap(run, "キャスティングへ");
        Playing.Await(run, SceneType.RecordingPreparation);
        run.Frames(30);
    }

    [Look("Events/Recordings/Prepare/Bonus")]
    public static void Aptitudes(Run run)
    {
        Cast(run);
        Playing.Tap(run, "イベント適性ボーナス");
    }

    /// <summary>On a Friday.</summary>
    [Look("Events/Campaign")]
    public static void Campaign(Run run)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        // A remainder of 4 is Friday, so 0 is Monday. Day 1 gives 4 and stays; day 2 gives 5, and
        // six days pass until day 8 gives 4 again. The clock moves before Enter, so the game opens
        // on that day.
        while ((world.Day + 3) % 7 != 4)
            world.TimeOffset += 24 * 3600;
        Playing.Enter(run);
        Playing.Tap(run, "メニュー", "イベント", "scrollRect/button");
        Playing.Await(run, SceneType.EventTop);
        Playing.Tap(run, "nextButton", "closeButton", "lessonButton");
        Playing.Await(run, SceneType.EventLessonSelect);
        Playing.Tap(run, "キャンペーン中");
    }

    /// <summary>Holidays, on which all lessons are cheap and teach more.</summary>
    [Look("Events/Campaign/Lessons")]
    public static void CheapLessons(Run run)
    {
        // GoTo moves the server's clock to the campaign before the player enters.
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks).GoTo(22);
        Playing.Enter(run);
        Playing.Tap(run, "レッスン");
        Playing.Await(run, SceneType.LessonSelect);
        run.Frames(30);
    }

    [Look("Events/Campaign/Lessons/Details")]
    public static void WhatIsCheap(Run run)
    {
        CheapLessons(run);
        Playing.Tap(run, "キャンペーン中");
    }

    [Look("Events/Campaign/Recordings")]
    public static void CheapRecordings(Run run)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks).GoTo(23);
        Playing.Enter(run);
        // The namespace is written out because Go alone would mean this class's own method.
        BRIO.Go.To(SceneType.RecordingSelect);
        Playing.Await(run, SceneType.RecordingSelect);
        run.Frames(30);
    }

    [Look("Events/Lessons/Prepare")]
    public static void Prepare(Run run)
    {
        // Lessons has opened the event's lesson select, where the chapter is tapped.
        Lessons(run);
        Playing.Tap(run, "Chapter 1");
    }

    [Look("Events/Ranking")]
    public static void Ranking(Run run)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        world.GoTo(2);
        // Five more days, or 432,000 seconds, so that the event has been running for a while.
        world.TimeOffset += 5 * 24 * 3600;
        Playing.Enter(run);
        Playing.Tap(run, "メニュー", "イベント", "scrollRect/button");
        Playing.Await(run, SceneType.EventTop);
        Playing.Tap(run, "nextButton", "closeButton");
    }

    // An event whose points fall in the usual lessons. The year has several of these.
    [Look("Events/InLessons")] public static void InLessons(Run run) => InLessons(run, 7);
    [Look("Events/InLessons/Halloween")] public static void Halloween(Run run) => InLessons(run, 8);
    [Look("Events/InLessons/Christmas")] public static void Christmas(Run run) => InLessons(run, 9);
    [Look("Events/InLessons/NewYear")] public static void NewYear(Run run) => InLessons(run, 10);
    [Look("Events/InLessons/Valentine")] public static void Valentine(Run run) => InLessons(run, 11);
    [Look("Events/InLessons/August")] public static void August(Run run) => InLessons(run, 12);

    /// <summary>
    /// Takes the number of the event to move the clock to. These events close with a single button,
    /// while Top has to tap nextButton first.
    /// </summary>
    private static void InLessons(Run run, int held)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks).GoTo(held);
        Playing.Enter(run);
        Playing.Tap(run, "メニュー", "イベント", "scrollRect/button");
        Playing.Await(run, SceneType.EventTop);
        Playing.Tap(run, "closeButton");
    }

    [Look("Events/InLessons/Drops")]
    public static void AddedDrops(Run run)
    {
        // The overload without a number, which opens event 7. Its lesson button leads to the usual
        // LessonSelect, not to the event's own selection.
        InLessons(run);
        Playing.Tap(run, "lessonButton");
        Playing.Await(run, SceneType.LessonSelect);
        Playing.Tap(run, "ドロップ");
    }

    /// <summary>A single recording, on one page.</summary>
    [Look("Events/Extra")]
    public static void Extra(Run run)
    {
        // This event opens a scene of its own, so EventExtraRecordingTop is awaited in place of
        // EventTop.
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks).GoTo(5);
        Playing.Enter(run);
        Playing.Tap(run, "メニュー", "イベント", "scrollRect/button");
        Playing.Await(run, SceneType.EventExtraRecordingTop);
        Playing.Tap(run, "closeButton");
    }

    [Look("Events/Extra/Prepare")]
    public static void ExtraCast(Run run)
    {
        Extra(run);
        Playing.Tap(run, "キャスティングへ");
        // The same casting scene as in Cast, reached without a recording select in between.
        Playing.Await(run, SceneType.RecordingPreparation);
        run.Frames(30);
    }

    [Look("Events/Stamina")]
    public static void Stamina(Run run)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks).GoTo(31);
        Playing.Enter(run);
        Playing.Tap(run, "メニュー", "イベント");
        // Shown directly over the event list, with the same number that GoTo was given.
        BRIO.Menu.Event.StaminaCampaignPopup.Show(31);
        // Waits for the popup itself, as no scene changes here, so that StaminaRewards can tap its
        // button.
        run.Until(static () => PopupManager.Instance.Object.GetAllBelow<BRIO.Menu.Event.StaminaCampaignPopup>().Count > 0);
        run.Frames(30);
    }

    [Look("Events/Stamina/Rewards")]
    public static void StaminaRewards(Run run)
    {
        Stamina(run);
        Playing.Tap(run, "ごほうび一覧");
    }

    [Look("Events/Ranking/Top")]
    public static void Ranked(Run run)
    {
        // Ranking leaves the event's page free of popups, and the button is tapped there.
        Ranking(run);
        Playing.Tap(run, "rankingButton");
    }

    [Look("Events/Box/Contents")] public static void Contents(Run run) => InBox(run, "箱のなかみ");
    [Look("Events/Box/All")] public static void All(Run run) => InBox(run, "ぜんぶの箱");
    [Look("Events/Box/Draw")] public static void Draw(Run run) => InBox(run, "gachaPlayNButton");
    [Look("Events/Box/Drawn")] public static void Drawn(Run run) => InBox(run, "gachaPlayNButton", "okButton");
    /// <summary>
    /// One tap more than Drawn: a choice of up to 50 draws comes before the confirmation.
    /// </summary>
    [Look("Events/Box/ManyDrawn")] public static void ManyDrawn(Run run) => InBox(run, "gachaPlayNButton", "50回まで", "okButton");

    /// <summary>
    /// Each look starts a game of its own through Box, so what one draws is not missing in the
    /// next.
    /// </summary>
    private static void InBox(Run run, params ReadOnlySpan<string> buttons)
    {
        Box(run);
        Playing.Tap(run, buttons);
    }

    /// <summary>
    /// Starts the game and walks to the event list, then taps whatever buttons follow. It does not
    /// wait for a scene after the last tap; callers that leave the list do that themselves.
    /// </summary>
    private static void Go(Run run, SampleAccount account, params ReadOnlySpan<string> buttons)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        Playing.Tap(run, ["メニュー", "イベント", .. buttons]);
    }
}
