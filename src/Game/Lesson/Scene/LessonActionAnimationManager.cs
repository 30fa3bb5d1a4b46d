using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>
/// Turns what was computed of a turn into what the player sees and hears. It draws from the lesson's own random numbers, turn by
/// turn in the same order as ever, so that a lesson that is taken up again looks as it did.
/// </summary>
public sealed partial class LessonActionAnimationManager : Component
{
    private const float FirstTurnChangeTime = 3;
    private const float TurnChangeTime = 2;
    private const float PanelDelay = 1;
    private const float PanelTime = 0.3f;
    private const float TurnResultTime = 2;

    [Authored] private LessonActionTurnAnimation turnAnimation;
    [Authored] private LessonActionTurnChangeAnimation turnChangeAnimation;
    [Authored] private SceneObject charaControllerDefaultPosition;
    [Authored] private LessonActionHUDPresenter hudPresenter;

    /// <summary>The students on the stage: one for each card of the deck.</summary>
    [Authored] private LessonActionStudentCharaController[] charaControllerList = [];
    [Authored] private LessonActionTeacherCharaController teacherCharaController;
    [Authored] private LessonActionLogView lessonActionLogView;

    /// <summary>Tells that a fever may begin or go on, in its states start, roop and end.</summary>
    [Authored] private Animator feverChanceAnim;

    /// <summary>Keeps touches away while something fills the screen.</summary>
    [Authored] private SceneObject buttonPushCut;

    private ResourceCommand<LessonActionTurnAnimationAsset>? turnAssetCommand;
    private LessonActionSceneModel model = null!;
    private LessonActionPlayModel initLessonPlayModel = null!;
    private List<LessonActionPlayModel> lessonPlayModelList = [];
    private int turnIndex;
    private bool isFeverChance;

    private static LessonModel Session => LessonModel.Instance;
    private static LessonActionSceneSoundManager Sound => LessonActionSceneSoundManager.Instance;

    private LessonActionPlayModel Now => lessonPlayModelList[turnIndex];
    private int Teacher => GetNpcId(Now, isNext: false);

    // The lesson

    /// <summary>Sets the stage for a lesson of which only the beginning is known.</summary>
    /// <param name="model">The lesson.</param>
    /// <param name="initPlayModel">The state before the first turn.</param>
    /// <param name="playModelList">To be filled with its turns.</param>
    /// <param name="completedEvent">Called when the stage stands.</param>
    public void Init(LessonActionSceneModel model, LessonActionPlayModel initPlayModel, List<LessonActionPlayModel> playModelList, Action completedEvent)
    {
        (this.model, initLessonPlayModel, lessonPlayModelList, turnIndex) = (model, initPlayModel, playModelList, 0);
        var place = charaControllerDefaultPosition.Place.WorldPosition;
        for (var i = 0; i < charaControllerList.Length; i++)
            charaControllerList[i].Init(model.CardModelList[i], place, Session.SpineList.ElementAtOrDefault(i), hudPresenter.GaugePosition);
        teacherCharaController.Init(place, Session.SpineNpcDict);
        teacherCharaController.SetNpcId(GetNpcId(initPlayModel, isNext: false));
        teacherCharaController.SetNpcActive();
        hudPresenter.Init(model);
        Array.ForEach(hudPresenter.Panels, static panel => panel.Hide());
        lessonActionLogView.Init();
        buttonPushCut.Active = false;
        LoadStage(completedEvent);
    }

    /// <summary>Where no staging can be had, the lesson is played on an empty stage.</summary>
    private void LoadStage(Action completedEvent)
    {
        var before = turnAssetCommand;
        turnAssetCommand = new(ResourceType.LessonTurnAsset, MasterModelManager.Instance.GetLessonBackgroundId(Session.LessonData!.IsEvent));
        turnAssetCommand.Load(Object, SetStage, error =>
        {
            Run.Log.Exception(error);
            SetStage(new LessonActionTurnAnimationAsset());
        });

        void SetStage(LessonActionTurnAnimationAsset asset)
        {
            turnAnimation.Init(model, asset);
            turnChangeAnimation.Init(model, asset);
            before?.Release();
            completedEvent();
        }
    }

    /// <summary>After the last turn: the panels leave.</summary>
    public async Task LessonEnd()
    {
        model.CanPause = false;
        hudPresenter.TrainingModeViewActive(false);
        var panels = new Pending(this);
        foreach (var panel in hudPresenter.Panels)
            panel.PlayOut(PanelTime, panels.Add());
        await Awaited(panels.Then);
    }

    protected override void Destroyed() => turnAssetCommand?.Release();

    // A turn

    /// <summary>Brings everything to where the turn ends, without showing it.</summary>
    public void ExecuteOneTurnNotAnimation(int index)
    {
        turnIndex = index;
        hudPresenter.LessonUpdate(Now);
        hudPresenter.PlayTurnChange();
        hudPresenter.SetTension();
        hudPresenter.SetProgress();
        hudPresenter.SetTurnResult();
    }

    /// <summary>Plays a turn. It ends early if the player leaves the lesson.</summary>
    /// <param name="index">The index of the turn.</param>
    /// <param name="isFirstTurn">The turn is the first that is seen.</param>
    public async Task ExecuteOneTurnAnimation(int index, bool isFirstTurn)
    {
        turnIndex = index;
        for (var i = 0; i < charaControllerList.Length; i++)
            charaControllerList[i].SetModel(Now.LessonActionCardModelList[i]);
        await ChangeTurn(isFirstTurn);
        if (Session.IsLessonCancel)
            return;
        await PlayTurnAnimation();
        await PlayTurnResult();
    }

    /// <summary>The students and the teacher walk to their places, and what the turn announces fills the screen.</summary>
    private async Task ChangeTurn(bool isFirstTurn)
    {
        teacherCharaController.SetNpcId(Teacher);
        hudPresenter.LessonUpdate(Now);
        hudPresenter.PlayTurnChange();
        turnChangeAnimation.ChangeAnimation(charaControllerList, teacherCharaController, Now);
        var opening = isFirstTurn ? Begin() : Task.CompletedTask;
        if (!isFirstTurn)
            Sound.PlaySe(LessonSe.lesson_007);
        if (Now.BgmType != LessonBgm.None)
            Sound.PlayBgm(Now.BgmType);
        buttonPushCut.Active = isFirstTurn;
        await this.Seconds(isFirstTurn ? FirstTurnChangeTime : TurnChangeTime);
        await opening;
        buttonPushCut.Active = true;
        await PlayAnnouncements();
        buttonPushCut.Active = false;
        turnChangeAnimation.PlayBgEffect();
    }

    /// <summary>From here on the player has the buttons, and the lesson its speed.</summary>
    private async Task Begin()
    {
        await this.Seconds(PanelDelay);
        foreach (var panel in hudPresenter.Panels)
            panel.PlayIn(PanelTime);
        this.After(PanelTime, () => hudPresenter.TrainingModeViewActive(true));
        Sound.PlaySe(LessonSe.lesson_001);
        await Play(startCutIn);
        model.InitSpeed();
        model.CanPause = true;
    }

    private async Task PlayTurnAnimation()
    {
        turnAnimation.SetTimelineAnimation(Now);
        turnAnimation.BindingBackground(turnChangeAnimation.CurrentAnimator);
        teacherCharaController.BindingTimeline(turnAnimation.Director);
        var hasTeacherSpoken = LessonTalkNpcLogic(LessonNpcTalkTriggerType.None);
        foreach (var student in charaControllerList)
        {
            student.BindingTimeline(turnAnimation.Director);
            student.SuccessEffectPlay(Now);
        }
        if (!hasTeacherSpoken)
            LessonTalkLogic(GetTriggerType(Now.StageModel.NowTurnModel.Category), BalloonDelay);
        foreach (var student in charaControllerList)
            student.ShowTurnStart(Now);
        hudPresenter.PlayLinkBonus(Now);
        lessonActionLogView.View(Now.StartLessonLogStrList);
        hudPresenter.PlayProgress();
        this.After(charaControllerList[0].SuccessEffectAnimationSecond, () =>
        {
            if (!Session.IsLessonCancel)
                hudPresenter.PlayTurnGaugeAnimation(Now);
        });
        await turnAnimation.Play();
    }

    private async Task PlayTurnResult()
    {
        hudPresenter.PlayTurnResult();
        if (!LessonTalkNpcLogic(LessonNpcTalkTriggerType.LessonEnd))
            LessonTalkLogic(LessonTalkTriggerType.LessonEnd, 0);
        lessonActionLogView.View(Now.EndLessonLogStrList);
        await this.Seconds(TurnResultTime);
        if (isFeverChance)
            feverChanceAnim.Play("end");
        isFeverChance = false;
        buttonPushCut.Active = true;
        await PlayModeChange();
        buttonPushCut.Active = false;
    }

    private Task Awaited(Action<Action> step)
    {
        var end = new TaskCompletionSource();
        step(() => end.TrySetResult());
        return end.Task;
    }
}
