using BRIO.Sound;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>
/// The last screen of a lesson: what it has brought to the player, one part after another, and then what it has unlocked. It ends
/// with a retry or with the end of the lesson.
/// </summary>
[Needs(typeof(Group))]
public sealed partial class LessonActionResult : Component
{
    [Authored] private float fadeSecond = 0.1f;
    [Authored] private Label partnerNameText;

    /// <summary>Her face beside her name: somebody else may stand behind it.</summary>
    [Authored] private Image partnerImage;
    [Authored] private SpriteList partnerFaces;

    [Authored] private Label chapterText;
    [Authored] private LessonResultChara live2DImage;
    [Authored] private Animator panels;

    [Authored] private Label rankText;
    [Authored] private Image userExpBar;
    [Authored] private Label userExpText;
    [Authored] private Label obtainExpText;
    [Authored] private SceneObject bonusView;

    [Authored] private Image progress;
    [Authored] private Label progressText;
    [Authored] private Label plusProgressText;
    [Authored] private Color progressGaugeNormalColor = Color.White;
    [Authored] private Color progressGaugeCompletedColor = Color.White;

    /// <summary>The player's pieces of each kind, in the order of their ids.</summary>
    [Authored] private Label[] hasPieceText = [];
    [Authored] private Label[] obtainPieceText = [];

    [Authored] private SceneObject tensionObject;
    [Authored] private Image tensionBar;
    [Authored] private Label tensionText;
    [Authored] private SceneObject trainingObject;
    [Authored] private Label restTrainingCountText;
    [Authored] private SceneObject feverObject;
    [Authored] private Label restfeverCountText;

    [Authored] private LessonActionResultMission[] missionObjectList = [];
    [Authored] private LessonActionResultObtainItem obtainItem;
    [Authored] private LessonActionRankUpView rankUpView;

    /// <summary>Comes when there is nothing more to see.</summary>
    [Authored] private Mover endView;
    [Authored] private Button retryButton;
    [Authored] private Button returnButton;
    [Authored] private Button skipButton;
    [Authored] private Button repeatChangeButton;
    [Authored] private Image repeatImage;
    [Authored] private Button totalDataButton;

    /// <summary>The button's pictures, by <see cref="LessonModel.RepeatType"/>.</summary>
    [Authored] private Sprite[] repeatButtonSprites = [];
    [Authored] private SceneObject lpView;
    [Authored] private Label nowLpText;
    [Authored] private Label needLpText;

    private LessonActionSceneModel sceneModel = null!;
    private LessonActionResultModel resultModel = null!;
    private int live2dHeroineId;
    private Action retryEvent = null!;
    private Action endEvent = null!;
    private IDisposable? autoRetryDisposable;
    private int tempExpRate;
    private int tempRank;
    private bool isSkipped;

    /// <summary>The result screen is on its way out.</summary>
    private bool isRedone;

    private static LessonModel Session => LessonModel.Instance;
    private static int NowLp => UserModelManager.Instance.GetStamina(StaminaType.Lesson)?.Current ?? 0;

    // Before and after, as parts of a rank or of the chapter

    private float BeforeProgressRate => Part(resultModel.BeforeTurnTotal, sceneModel.StageModel.ClearTurn);
    private float ProgressRate => Part(resultModel.TurnTotal, sceneModel.StageModel.ClearTurn);
    private int[] Pieces => [.. resultModel.BeforePieceList.OrderBy(static piece => piece.Id).Select(static piece => piece.Quantity)];
    private int[] PieceGains => [.. resultModel.DropPieceList.OrderBy(static piece => piece.Id).Select(static piece => piece.Quantity)];

    /// <param name="sceneModel">The lesson.</param>
    /// <param name="resultModel">The result of the lesson.</param>
    /// <param name="live2dChara">The heroine or teacher who has the last word.</param>
    /// <param name="heroineId">Her number.</param>
    /// <param name="retryEvent">Plays the chapter again.</param>
    /// <param name="endEvent">Ends the lesson. One of the two is called, once.</param>
    public void Init(
        LessonActionSceneModel sceneModel, LessonActionResultModel resultModel, Live2DCharaController? live2dChara, int heroineId,
        Action retryEvent, Action endEvent)
    {
        (this.sceneModel, this.resultModel, live2dHeroineId) = (sceneModel, resultModel, heroineId);
        (this.retryEvent, this.endEvent) = (retryEvent, endEvent);
        Get<Group>()!.Alpha = 0;
        endView.Hide();
        rankUpView.Object.Active = false;
        (partnerNameText.Text, chapterText.Text) = (sceneModel.HeroineMaster.FullName, $"Chapter{sceneModel.Lesson.ChapterId}");
        partnerImage.Sprite = partnerFaces.Get(sceneModel.HeroineMaster.Id);
        live2DImage.Init(live2dChara, DirectionType.Center);

        UpdateRank(resultModel.BeforeUserRank);
        UpdateExpBar(resultModel.BeforeExpRate);
        obtainExpText.Text = $"(+{Tenths((resultModel.ExpRate - resultModel.BeforeExpRate) * 100):0.0}%)";
        bonusView.Active = resultModel.IsBonus;
        UpdateProgress(BeforeProgressRate);
        plusProgressText.Text = $"(+{(int)(Part(resultModel.TurnTotal - resultModel.BeforeTurnTotal, sceneModel.StageModel.ClearTurn) * 100)}%)";
        UpdateObtainPieceCount(Pieces);
        foreach (var (text, gain) in obtainPieceText.Zip(PieceGains))
            text.Text = $"(+{gain})";
        SetLessonModeInfo();
        InitMission(resultModel.MissionList);
        obtainItem.Init([.. resultModel.NormalObtainItemList.OrderBy(static item => item.DropRank)]);

        this.Watch(static () => NowLp, lp => nowLpText.Text = $"所持LP {lp}");
        // A campaign may end while the player looks.
        this.Watch(sceneModel.LessonStageModel.GetStamina, cost => needLpText.Text = $"消費LP {cost}");
        InitButtons();
    }

    /// <summary>Shows it behind the cards, which are about to go.</summary>
    public void ViewActive()
    {
        live2DImage.Show();
        Get<Group>()!.Alpha = 1;
        panels.Play("In");
    }

    /// <summary>The cards are gone: tells what the lesson has brought.</summary>
    public void View()
    {
        if (Array.Find(MasterModelManager.Instance.GetLessonTalk(live2dHeroineId), static line => line.TriggerType == LessonTalkTriggerType.AllEnd) is { } line)
            LessonActionSceneSoundManager.Instance.PlayPartVoice(live2dHeroineId, line.FailureVoice1);
        live2DImage.PlayMotion(4, 2);
        PlayAnimation(ResultState.Upper);
    }

    // Bars and counts

    /// <summary>From the rank that the lesson began with; each whole rank on the way is counted up.</summary>
    public void UpdateExpBar(float expRate)
    {
        while (expRate - tempExpRate >= 1)
        {
            LessonActionSceneSoundManager.Instance.PlaySe(LessonSe.lesson_015);
            tempExpRate++;
            UpdateRank(tempRank + 1);
        }
        userExpBar.FillAmount = expRate % 1;
        userExpText.Text = $"{Tenths(expRate % 1 * 100):0.0}%";
    }

    public void UpdateRank(int rank)
    {
        tempRank = rank;
        rankText.Text = $"{rank}";
    }

    public void UpdateProgress(float progressRate)
    {
        var percent = (int)(progressRate * 100);
        (progress.FillAmount, progressText.Text) = (progressRate, $"{percent}%");
        progress.Color = percent == 100 ? progressGaugeCompletedColor : progressGaugeNormalColor;
    }

    public void UpdateObtainPieceCount(int[] hasPieceCount)
    {
        foreach (var (text, count) in hasPieceText.Zip(hasPieceCount))
            text.Text = $"{count:#,0}";
    }

    /// <summary>Shows the mode in which the next lesson would begin.</summary>
    public void SetLessonModeInfo()
    {
        tensionObject.Active = sceneModel.LessonMode == LessonMode.Normal;
        trainingObject.Active = sceneModel.LessonMode == LessonMode.Training;
        feverObject.Active = sceneModel.LessonMode == LessonMode.Fever;
        (tensionBar.FillAmount, tensionText.Text) = ((float)sceneModel.Tension / TensionMax, $"{sceneModel.Tension / 10}%");
        (restTrainingCountText.Text, restfeverCountText.Text) = ($"{sceneModel.TrainingPoint}", $"{sceneModel.FeverGamePoint}");
    }

    public void InitMission(LessonActionMissionModel[] missionList)
    {
        for (var i = 0; i < missionObjectList.Length; i++)
        {
            missionObjectList[i].Object.Active = i < missionList.Length;
            if (i < missionList.Length)
                missionObjectList[i].Init(missionList[i]);
        }
    }

    private static float Part(int some, int all) => all == 0 ? 0 : (float)some / all;
    private static float Tenths(float number) => MathF.Floor(number * 10) / 10;

    // The way out

    /// <summary>Leaves once, whoever asks for it first.</summary>
    private void Leave(Action completeEvent)
    {
        if (isRedone)
            return;
        isRedone = true;
        autoRetryDisposable?.Dispose();
        Close(completeEvent);
    }

    public void Close(Action completeEvent)
    {
        Get<Group>()!.CatchesTouches = false;
        Get<Group>()!.FadeTo(0, fadeSecond).Then(() =>
        {
            live2DImage.Hide();
            completeEvent();
            Object.Destroy();
        });
    }
}
