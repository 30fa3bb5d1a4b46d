using BRIO.Menu.Edit;
using Quill.AssetBundle;
using Quill.Network;

namespace BRIO.Menu.Lesson.LessonPreparation;

/// <summary>The lesson decks with a chapter in mind, how often it is played, and the way into its lesson.</summary>
public sealed class LessonPreparationPresenter : EditLessonPresenter
{
    [Authored] private LessonPreparationView stageView;
    [Authored] private LessonPreparationOrderPopup orderPopup;
    [Authored] private LessonLPShortagePopup shortagePopup;
    [Authored] private LessonOutOfPeriodPopup outOfPeriodPopup;
    [Authored] private StaminaRecoveryListPopup recoveryListPopup;
    private LessonPreparationSceneModel model = null!;

    /// <summary>The lesson is paid, and only its scene has not come yet.</summary>
    private bool hasBegun;

    private static LessonModel Session => LessonModel.Instance;

    protected override LessonStageModel? Stage => model.SelectStageData;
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
        model.SetRepeatMode();
        stageView.Init(model, Session);
        stageView.StartAsObservable.Where(_ => !IsDeckMoving).Subscribe(_ => StartLesson()).AddTo(this);
        stageView.MissionAsObservable.Subscribe(_ => Open(orderPopup).Init(stage.MissionList)).AddTo(this);
        stageView.RepeatAsObservable.Subscribe(_ =>
        {
            Session.SwitchingRepeatType();
            stageView.UpdateRepeatButton(Session.RepeatMode);
        }).AddTo(this);
        base.OnAwake(completedEvent, errorEvent);
    }

    public override void UpdateDisp()
    {
        base.UpdateDisp();
        model.SetLessonableLinkBonusList(Deck);
        view.SetLinkBonusCount(model.LessonableLinkBonusList.Length);
        stageView.UpdateUnlockableLinkBonus(model.UnlockableLinkBonusModel, Deck);
    }

    public void StartLesson()
    {
        var cost = model.SelectStageData.GetStamina();
        if (hasBegun)
            GoToLesson();
        else if (!Deck.IsPossible)
            PopupManager.Instance.OpenOKSS("4人編成されていないユニットでは\nレッスンを開始できません！", null);
        else if (UserModelManager.Instance.GetStamina(StaminaType.Lesson) is { } stamina && stamina.Current < cost)
            AskForRecovery(stamina.Current, cost);
        else
        {
            model.SetDeck(Deck);
            Session.RequestLessonStart(() =>
            {
                hasBegun = true;
                GoToLesson();
            }, OnStartError);
        }
    }

    private void AskForRecovery(int stamina, int cost)
    {
        var popup = Open(shortagePopup);
        popup.Init("LPが不足しているため、開始できません。\nLPを回復しますか？", stamina, cost, () => popup.Close(_ => recoveryListPopup.Request(StaminaType.Lesson)));
    }

    private static void GoToLesson() => SequenceManager.Instance.ChangeScene(SceneType.LessonAction, SceneLoadMode.Additive, LoadType.Auto, null);

    private void OnStartError(NetworkException error)
    {
        if (error.ErrorId != (int)NetworkResultCode.LessonNotSchedule)
        {
            PopupManager.Instance.Error(error);
            return;
        }
        LessonSaveData.Delete(0);
        Open(outOfPeriodPopup).Init(static () => SequenceManager.Instance.ChangeScene(SceneType.LessonSelect, SceneLoadMode.Additive, LoadType.Auto, null));
    }
}
