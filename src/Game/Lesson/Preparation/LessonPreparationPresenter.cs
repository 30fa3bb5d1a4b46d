/*
 * Connects the deck editor to the start of a lesson. OnAwake checks that a chapter was chosen,
 * builds the scene model and wires the buttons; UpdateDisp then recalculates what depends on the
 * deck. A start passes its checks first, hands deck and link bonuses to the session, waits for the
 * session to start and only then loads the action scene. Refusals by the network end in
 * TellRefusal, whichever button began the lesson.
 */
using BRIO.Menu.Edit;
using BRIO.Menu.Lesson.LessonAction;
using Quill.AssetBundle;
using Quill.Network;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonPreparation;

/// <summary>The lesson decks with a chapter in mind, how often it is played, and the way into its lesson.</summary>
public sealed class LessonPreparationPresenter : EditLessonPresenter
{
    [Authored] private LessonPreparationView stageView;
    [Authored] private LessonPreparationOrderPopup orderPopup;
    [Authored] private LessonLPShortagePopup shortagePopup;
    [Authored] private LessonOutOfPeriodPopup outOfPeriodPopup;
    [Authored] private StaminaRecoveryListPopup recoveryListPopup;
    [Authored] private Button debugButton;
    [Authored] private LessonPreparationDebugPanel debugPanel;
    private LessonPreparationSceneModel model = null!;

    private static LessonModel Session => LessonModel.Instance;

    protected override LessonStageModel? Stage => model.SelectStageData;
    protected override int LinkBonusCount => model.LessonableLinkBonusList.Length;
    /// <summary>
    /// FindLastIndex gives -1 when no deck is marked as main, and Max turns that into the first
    /// deck.
    /// </summary>
    protected override int FirstDeck => Math.Max(0, Array.FindLastIndex(UserModelManager.Instance.LessonDeckList, static deck => deck.IsMain));

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        var (lesson, stage) = (Session.Lesson, Session.Lesson.LessonStageModel);
        // Without a chapter there is nothing to build the model from, so the error is reported and
        // neither the buttons nor the base class are set up.
        if (Session.LessonData?.FindStage(lesson.HeroineId, lesson.ChapterId) is null)
        {
            errorEvent(new InvalidOperationException("レッスンがえらばれていません。"));
            return;
        }
        // Stage and LinkBonusCount read this model, so it has to exist before base.OnAwake runs.
        model = new LessonPreparationSceneModel(stage);
        // Reset before the view's Init, which draws the repeat button from this mode.
        lesson.RepeatMode = LessonModel.RepeatType.None;
        stageView.Init(model, Session);
        this.OnTap(stageView.StartLessonButton, StartLesson, TellRefusal);
        this.OnTap(stageView.MissionButton, () => Open(orderPopup).Init(stage.MissionList));
        // Each tap counts.
        stageView.RepeatButton.Clicks.Subscribe(_ =>
        {
            Session.SwitchingRepeatType(stage.Progress);
            stageView.UpdateRepeatButton(lesson.RepeatMode);
        }).AddTo(this);
        (Session.DebugLessonCategory, Session.DebugLessonProductionType, Session.DebugLessonProductionNumber, Session.DebugLessonCutInType) =
            (TurnCategory.None, LessonProductionType.ProductionNone, -1, DebugLessonCutInType.None);
        // The pattern also fails when there is no config instance, so the button is then hidden.
        debugButton.Object.Active = Quill.BasicConfig.Instance is { IsDebugMode: true };
        this.OnTap(debugButton, () =>
        {
            // The panel's debugApiButton does not pass through StartLesson, so the deck is handed
            // over before the panel opens.
            model.SetDeck(Deck);
            Open(debugPanel).Init(Session, () => this.Perform(StartLesson, tell: TellRefusal), StartAprilLesson);
        });
        base.OnAwake(completedEvent, errorEvent);
    }

    public override void UpdateDisp()
    {
        // The list comes first because LinkBonusCount is its length; refreshed later, the count
        // would still belong to the previous deck.
        model.SetLessonableLinkBonusList(Deck);
        base.UpdateDisp();
        stageView.UpdateUnlockableLinkBonus(model.UnlockableLinkBonusModel, Deck);
    }

    private async Task StartLesson()
    {
        // A tap while the decks are moving is dropped, as the deck could be changing under it.
        if (IsDeckMoving)
            return;
        var cost = model.SelectStageData.GetStamina();
        // An incomplete deck is reported before a lack of LP. LP equal to the cost is enough: with
        // a cost of 30, 29 asks for recovery and 30 starts. If no stamina entry is found, the
        // comparison is skipped and the start goes ahead.
        if (!Deck.IsPossible)
            TellIncomplete();
        else if (UserModelManager.Instance.GetStamina(StaminaType.Lesson) is { } stamina && stamina.Current < cost)
            AskForRecovery(stamina.Current, cost);
        else
        {
            model.SetDeck(Deck);
            await Start(Session.Kind);
        }
    }

    /// <summary>The lesson of the first of April, which has no link bonuses.</summary>
    public void StartAprilLesson() => this.Perform(async () =>
    {
        if (!Session.IsPlayWeekLesson)
            TellOutOfPeriod();
        else if (!Deck.IsPossible)
            TellIncomplete();
        else
        {
            // The empty list goes straight to the session, past the scene model, which would add
            // the chapter's own bonus.
            Session.SetDeck(Deck, []);
            await Start(new AprilLessons());
        }
    }, tell: TellRefusal);

    private static async Task Start(LessonKind kind)
    {
        // The scene changes only after the session has started. If that throws, the player stays
        // here and the caller's handler tells why.
        await Session.Start(kind);
        SequenceManager.Instance.ChangeScene(SceneType.LessonAction, SceneLoadMode.Additive, LoadType.Auto, null);
    }

    private void TellRefusal(NetworkException error)
    {
        if (error.ResultCode != NetworkResultCode.LessonNotSchedule)
        {
            Event.EventEnd.Tell(error);
            return;
        }
        // The lesson is no longer on the schedule, so its save data is deleted before the popup
        // sends the player back to the lesson selection.
        LessonSaveData.Delete(0);
        TellOutOfPeriod();
    }

    private static void TellIncomplete() => PopupManager.Instance.OpenOKSS("4人編成されていないユニットでは\nレッスンを開始できません！", null);

    private void AskForRecovery(int stamina, int cost)
    {
        var popup = Open(shortagePopup);
        // The recovery list is requested from the close callback, so it follows the shortage popup
        // instead of lying over it.
        popup.Init("LPが不足しているため、開始できません。\nLPを回復しますか？", stamina, cost, () => popup.Close(_ => recoveryListPopup.Request(StaminaType.Lesson)));
    }

    private void TellOutOfPeriod() =>
        Open(outOfPeriodPopup).Init(static () => SequenceManager.Instance.ChangeScene(SceneType.LessonSelect, SceneLoadMode.Additive, LoadType.Auto, null));
}
