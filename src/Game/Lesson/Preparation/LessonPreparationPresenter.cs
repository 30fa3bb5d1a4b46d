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
    protected override int FirstDeck => Math.Max(0, Array.FindLastIndex(UserModelManager.Instance.LessonDeckList, static deck => deck.IsMain));

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        if (Session.LessonData?.FindStage(Session.HeroineId, Session.ChapterId) is not { } stage)
        {
            errorEvent(new InvalidOperationException("レッスンがえらばれていません。"));
            return;
        }
        Session.SelectStageData = stage;
        model = new LessonPreparationSceneModel(stage);
        Session.RepeatMode = LessonModel.RepeatType.None;
        stageView.Init(model, Session);
        stageView.StartAsObservable.Where(_ => !IsDeckMoving).Subscribe(_ => StartLesson()).AddTo(this);
        stageView.MissionAsObservable.Subscribe(_ => Open(orderPopup).Init(stage.MissionList)).AddTo(this);
        stageView.RepeatAsObservable.Subscribe(_ =>
        {
            Session.SwitchingRepeatType();
            stageView.UpdateRepeatButton(Session.RepeatMode);
        }).AddTo(this);
        (Session.DebugLessonCategory, Session.DebugLessonProductionType, Session.DebugLessonProductionNumber, Session.DebugLessonCutInType) =
            (TurnCategory.None, LessonProductionType.ProductionNone, -1, DebugLessonCutInType.None);
        debugButton.Object.Active = Quill.BasicConfig.Instance is { IsDebugMode: true };
        this.OnTap(debugButton, () =>
        {
            model.SetDeck(Deck);
            Open(debugPanel).Init(Session, StartLesson, StartAprilLesson);
        });
        base.OnAwake(completedEvent, errorEvent);
    }

    public override void UpdateDisp()
    {
        model.SetLessonableLinkBonusList(Deck);
        base.UpdateDisp();
        stageView.UpdateUnlockableLinkBonus(model.UnlockableLinkBonusModel, Deck);
    }

    public void StartLesson()
    {
        var cost = model.SelectStageData.GetStamina();
        if (!Deck.IsPossible)
            TellIncomplete();
        else if (UserModelManager.Instance.GetStamina(StaminaType.Lesson) is { } stamina && stamina.Current < cost)
            AskForRecovery(stamina.Current, cost);
        else
        {
            model.SetDeck(Deck);
            Session.RequestLessonStart(EnterLesson, OnStartError);
        }
    }

    private static void TellIncomplete() => PopupManager.Instance.OpenOKSS("4人編成されていないユニットでは\nレッスンを開始できません！", null);
    private static void EnterLesson() => SequenceManager.Instance.ChangeScene(SceneType.LessonAction, SceneLoadMode.Additive, LoadType.Auto, null);

    /// <summary>The lesson of the first of April: it begins as a run of the mini-game does, and without link bonuses.</summary>
    public async void StartAprilLesson()
    {
        if (!Session.IsPlayWeekLesson)
            TellOutOfPeriod();
        else if (!Deck.IsPossible)
            TellIncomplete();
        else
        {
            (Session.DeckId, Session.LinkBonusList) = (Deck.Id, []);
            try
            {
                await Cycling.CyclingModel.Instance.RequestStart();
                // The mini-game knows nothing of turns.
                Session.RequestLessonStart(EnterLesson, OnStartError);
            }
            catch (NetworkException error)
            {
                Event.EventEnd.Tell(error);
            }
        }
    }

    private void AskForRecovery(int stamina, int cost)
    {
        var popup = Open(shortagePopup);
        popup.Init("LPが不足しているため、開始できません。\nLPを回復しますか？", stamina, cost, () => popup.Close(_ => recoveryListPopup.Request(StaminaType.Lesson)));
    }

    private void OnStartError(NetworkException error)
    {
        if (error.ErrorId != (int)NetworkResultCode.LessonNotSchedule)
        {
            Event.EventEnd.Tell(error);
            return;
        }
        LessonSaveData.Delete(0);
        TellOutOfPeriod();
    }

    private void TellOutOfPeriod() =>
        Open(outOfPeriodPopup).Init(static () => SequenceManager.Instance.ChangeScene(SceneType.LessonSelect, SceneLoadMode.Additive, LoadType.Auto, null));
}
