/*
 * Shows what the server answered to the last run, then its rewards, and only then lets the player
 * go on. Init fills the display from CyclingModel's Result, which must be set by then. The timer
 * and both buttons meet in TellRewards, where two flags see to it that the rewards are told once
 * and that one button at most takes effect. A single title gets CyclingGetDegreePopup; other
 * rewards go to the general item popup.
 */
using BRIO.AprilFool;

namespace BRIO.Menu.Cycling;

/// <summary>The result of a run, and the button for another one.</summary>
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
    private bool isLeaving, areRewardsTold;

    public void Init(CyclingScreenShotController screenShot, Action onProceed, Action onReplay)
    {
        var run = CyclingModel.Instance.Result!;
        (scoreText.Text, heightText.Text) = ($"{run.Score}<size=26> Pt</size>", $"{run.Height}<size=26> m</size>");
        (scoreNewRecordImage.Active, heightNewRecordImage.Active) = (run.IsScoreNewRecord, run.IsHeightNewRecord);
        (beforeRankingText.Text, afterRankingText.Text) = (Place(run.BeforeRanking), Place(run.AfterRanking));
        heightDescriptionText.Text = run.HeightDescription;
        // Picks one of two calls with even odds, from a different pair for a new record than for
        // none.
        var isFirstVoice = Run.Random.Value() < 0.5f;
        CyclingGameSceneSoundManager.Instance.PlayVoice((run.IsScoreNewRecord, isFirstVoice) switch
        {
            (true, true) => CyclingVoice.April2020_1,
            (true, false) => CyclingVoice.April2020_7,
            (false, true) => CyclingVoice.April2020_4,
            (false, false) => CyclingVoice.April2020_5,
        });
        this.OnTap(twitterButton, () => screenShot.Tweet(CyclingModel.Instance.DefaultTweetMessageResult, isResult: true));
        this.OnTap(proceedButton, () => Leave(onProceed));
        this.OnTap(replayButton, () => Leave(onReplay));
        // Opens the rewards without going anywhere afterwards. If a button was quicker, they have
        // been told already and this does nothing.
        this.After(OpeningTime, () => TellRewards(null));

        // Anything below 1 means no place: 0 gives "--", while 3 gives the number with its suffix.
        static string Place(int ranking) => ranking < 1 ? "--" : $"{ranking}<size=22> 位</size>";
    }

    /// <summary>Only once, and not before the player has heard of the rewards.</summary>
    private void Leave(Action go)
    {
        if (isLeaving)
            return;
        // Set before the popup opens, so that a second tap meanwhile cannot run an action twice.
        // It is not reset.
        isLeaving = true;
        TellRewards(go);
    }

    private void TellRewards(Action? onClose)
    {
        var rewards = CyclingModel.Instance.Result!.RewardItems;
        // With the rewards already told, the action runs at once; otherwise it waits for the popup
        // to close. The title popup needs exactly one reward, of type Degree: a title beside
        // another item goes to the item popup.
        if (areRewardsTold)
            onClose?.Invoke();
        else if (rewards is [{ Type: ItemType.Degree } degree])
            PopupManager.Instance.Open(degreePopup).Init(degree, onClose);
        else
            itemGetPopupController.Open(rewards, "達成報酬をプレゼントボックスに送りました。", onClose);
        areRewardsTold = true;
    }
}

/// <summary>A title for a score.</summary>
public sealed class CyclingGetDegreePopup : BasePopup
{
    [Authored] private Label messageText;
    [Authored] private Label degreeNameText;
    [Authored] private Image degreeImage;

    public void Init(CyclingRewardModel reward, Action? onClose)
    {
        // The way onward hangs on closing, so the player sees the title first. After the timer
        // there is no action, and closing just returns to the result.
        AddCloseEvent(_ => onClose?.Invoke());
        messageText.Text = $"スコア <color=#13A0A1>{reward.ScoreThreshold:#,0}</color> Pt達成です！\nおめでとうございます！";
        degreeNameText.Text = $"達成報酬：{reward.Name}";
        degreeImage.Show(new ResourceCommand<Sprite>(ResourceType.Degree, reward.Id));
    }
}
