using BRIO.AprilFool;

namespace BRIO.Menu.Cycling;

/// <summary>What a run was worth, and once more.</summary>
public sealed class CyclingResultUi : Component
{
    private const float OpeningTime = 0.8f;

    [Authored] private SceneObject scoreNewRecordImage;
    [Authored] private SceneObject heightNewRecordImage;
    [Authored] private Label scoreText;
    [Authored] private Label heightText;
    [Authored] private Label beforeRankingText;
    [Authored] private Label afterRankingText;
    [Authored] private Label heightDescriptionText;
    [Authored] private Button twitterButton;
    [Authored] private Button proceedButton;
    [Authored] private Button replayButton;
    [Authored] private CyclingGetDegreePopup degreePopup;
    [Authored] private ItemGetPopupController itemGetPopupController;
    private bool isLeaving;

    public void Init(CyclingScreenShotController screenShot, Action onProceed, Action onReplay)
    {
        var run = CyclingModel.Instance.Result!;
        (scoreText.Text, heightText.Text) = ($"{run.Score}<size=26> Pt</size>", $"{run.Height}<size=26> m</size>");
        (scoreNewRecordImage.Active, heightNewRecordImage.Active) = (run.IsScoreNewRecord, run.IsHeightNewRecord);
        (beforeRankingText.Text, afterRankingText.Text) = (Place(run.BeforeRanking), Place(run.AfterRanking));
        heightDescriptionText.Text = run.HeightDescription;
        var isFirstVoice = Run.Random.Value() < 0.5f;
        CyclingGameSceneSoundManager.Instance.PlayVoice(run.IsScoreNewRecord ? isFirstVoice ? CyclingVoice.April2020_1 : CyclingVoice.April2020_7 : isFirstVoice ? CyclingVoice.April2020_4 : CyclingVoice.April2020_5);
        this.OnTap(twitterButton, () => screenShot.Tweet(CyclingModel.Instance.DefaultTweetMessageResult, isResult: true));
        this.OnTap(proceedButton, () => Leave(onProceed));
        this.OnTap(replayButton, () => Leave(onReplay));
        this.After(OpeningTime, () => ShowRewards(run));

        static string Place(int ranking) => ranking < 1 ? "--" : $"{ranking}<size=22> 位</size>";
    }

    /// <summary>Only once.</summary>
    private void Leave(Action go)
    {
        if (isLeaving)
            return;
        isLeaving = true;
        go();
    }

    private void ShowRewards(CyclingRunResult run)
    {
        if (isLeaving)
            return;
        if (run.IsRewardDegree)
            PopupManager.Instance.Open(degreePopup).Init(run.RewardItems[0]);
        else
            itemGetPopupController.Open(run.RewardItems, "達成報酬をプレゼントボックスに送りました。", null);
    }
}

/// <summary>A title for a score.</summary>
public sealed class CyclingGetDegreePopup : BasePopup
{
    [Authored] private Label messageText;
    [Authored] private Label degreeNameText;
    [Authored] private Image degreeImage;

    public void Init(CyclingRewardModel reward)
    {
        messageText.Text = $"スコア <color=#13A0A1>{reward.ScoreThreshold:#,0}</color> Pt達成です！\nおめでとうございます！";
        degreeNameText.Text = $"達成報酬：{reward.Name}";
        degreeImage.Show(new ResourceCommand<Sprite>(ResourceType.Degree, reward.Id));
    }
}
