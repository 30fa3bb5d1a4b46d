/*
 * Builds the entrance screen of the event mini-game and the card that players post from it.
 * Prepare waits for the event's index and the sounds, fills the labels and hangs up the watches
 * and taps; OnStart may show the manual and drives the start animation. Both take their state from
 * the shared CyclingModel. A tap on start goes through RequestStart to the game's screen, while a
 * tap on tweet has CyclingScreenShotController copy scores into its own labels, take a picture of
 * them and post it.
 */
using BRIO.AprilFool;
using BRIO.Menu.Event;
using BRIO.Menu.Lesson.LessonAction;
using BRIO.Sound;

namespace BRIO.Menu.Cycling;

/// <summary>The entrance of the mini-game: until when, how high so far, and off we go.</summary>
public sealed class CyclingTop : Screen<CyclingTop.To>
{
    /// <summary>
    /// The id serves the request and the logo; the ranking and the manual's mark go by
    /// Model.EventId instead.
    /// </summary>
    public sealed record To(int EventId = CyclingModel.DefaultEventId) : Destination(SceneType.CyclingTop);

    [Authored] private Image logoImage;
    [Authored] private SceneObject eventHeldPeriodObj;
    [Authored] private SceneObject eventDisplayPeriodObj;
    [Authored] private Label eventPeriodText;
    [Authored] private SceneObject eventEndObj;
    [Authored] private Label highScoreText;
    [Authored] private Label rankText;
    [Authored] private Label heightText;
    [Authored] private Label heightDescriptionText;
    [Authored] private Button rankingButton;
    [Authored] private Button tweetButton;
    [Authored] private Button disconnectTwitterButton;
    [Authored] private Button gameStartButton;
    [Authored] private Animator startAnimator;
    [Authored] private RankingPopup rankingPopup;
    [Authored] private CyclingScreenShotController screenShot;

    /// <summary>
    /// Static, so that the static lambdas below reach the model without capturing the screen.
    /// </summary>
    private static CyclingModel Model => CyclingModel.Instance;

    protected override async Task Prepare(To to)
    {
        // Must be waited for first: score, height and rank are copied into their labels once below
        // and are not watched.
        await Model.RequestIndex(to.EventId);
        logoImage.Show(new ResourceCommand<Sprite>(ResourceType.EventLogo, to.EventId));
        var sound = CriSoundManager.Instance.CreateSceneSoundManager<CyclingGameSceneSoundManager>(this);
        await ScreenStep.Await(this, sound.Load);
        sound.PlayBgm(LessonBgm.Special, 0.25f);
        (highScoreText.Text, heightText.Text) = ($"{Model.BestScore:#,0}", $"{Model.BestHeight:#,0}<size=24> m</size>");
        heightDescriptionText.Text = Model.BestHeight > 0 ? Model.BestHeightDescription : "まだ、とんでいません";
        // A rank below 1 is no place in the list and shows as "--"; 1 is the first that shows as a
        // number.
        rankText.Text = Model.ScoreRank < 1 ? "--" : $"{Model.ScoreRank:#,0}";
        // A missing EventInfo fails the pattern and counts as not held, so the start button stays
        // locked.
        this.Watch(static () => Model.EventInfo is { IsEventHeld: true }, isHeld =>
        {
            (eventHeldPeriodObj.Active, eventDisplayPeriodObj.Active, eventEndObj.Active, gameStartButton.Interactable) = (isHeld, !isHeld, !isHeld, isHeld);
            eventPeriodText.Text = Model.EventInfo?.EndText ?? "";
        });
        this.Watch(static () => TwitterManager.Instance.IsLogined, isIn => disconnectTwitterButton.Object.Active = isIn);
        this.OnTap(rankingButton, () =>
            RankingPopup.Show(rankingPopup, new CyclingRankingModel(Model.EventId), null, null, EventEnd.TellAtDoor), EventEnd.TellAtDoor);
        this.OnTap(tweetButton, () => screenShot.Tweet(Model.DefaultTweetMessageTop, isResult: false));
        this.OnTap(disconnectTwitterButton, static () => PopupManager.Instance.OpenYesNo("確認", "Twitter連携を解除しますか？", static () =>
        {
            // The button that led here needs no hiding: the watch on IsLogined does that.
            TwitterManager.Instance.Logout();
            PopupManager.Instance.OpenOKSS("Twitter連携を解除しました", null);
        }, null, true));
        this.OnTap(gameStartButton, async () =>
        {
            CyclingGameSceneSoundManager.Instance.PlayVoice(CyclingVoice.April2020_2);
            // Go.To stands after this wait, so a start that fails with an exception does not open
            // the game.
            await EventEnd.AtDoor(Model.RequestStart());
            Go.To(new CyclingGame.To());
        });
    }

    protected override void OnStart()
    {
        var settings = GameManager.Instance.SaveData;
        // The mark is set only when there is a manual to show; an event without one stays
        // unmarked.
        if (Model.Manual is { } manual && !settings.IsEventTutorial(Model.EventId))
        {
            settings.SetIsEventTutorial(Model.EventId);
            ManualPopup.Show(manual, null);
        }
        this.Watch(static () => Model.EventInfo is { IsEventHeld: true }, isHeld => startAnimator.Play(isHeld ? "Glow" : "Expired"));
        EventEnd.Guard(this, static () => Model.EventInfo);
    }

    protected override void Destroyed()
    {
        Model.Manual?.Release();
        base.Destroyed();
    }
}

/// <summary>The card that players share: how many points, how high, and what is said of it.</summary>
public sealed class CyclingScreenShotController : ScreenShotController
{
    private static readonly System.Numerics.Vector2 Size = new(1012, 506);

    [Authored] private Label captionText;
    [Authored] private Label scoreText;
    [Authored] private Label heightText;
    [Authored] private Label heightDescriptionText;

    /// <param name="message">What is posted with it.</param>
    /// <param name="isResult">Tells of the last run, not of the best one.</param>
    public void Tweet(string message, bool isResult)
    {
        var model = CyclingModel.Instance;
        // Without a Result the best values are taken, even when isResult is true.
        var (score, height, description) = isResult && model.Result is { } run
            ? (run.Score, run.Height, run.HeightDescription)
            : (model.BestScore, model.BestHeight, model.BestHeightDescription);
        (captionText.Text, scoreText.Text, heightText.Text) = (isResult ? "スコア" : "ベストスコア", $"{score:#,0}", $"{height:#,0}");
        heightDescriptionText.Text = $"{(isResult ? "今回" : "今まで")}の最高高度は・・・{description}";
        // The labels are filled before this point because the picture is taken of what they show.
        Init(Size, isBackgroundAdjust: false);
        var picture = DoScreenShot();
        Own(picture);
        TwitterManager.Instance.TweetWithPostPopup(message, picture, static () =>
        {
            PopupManager.Instance.OpenOKSS("投稿しました", null);
            // Reported only from the success callback, so a failed post is not counted.
            SnsModel.Instance.RequestTwitterPost((int)SnsModel.PostType.AprilFool2020);
        }, static error => PopupManager.Instance.OpenOK("エラー", error, null));
    }
}
