/*
 * Requests the festival's index and shows what it says: the stage of the season, the player's
 * standing and, when there is one, the outcome of the last season. Prepare sets the shared model,
 * fills the labels from it and wires the buttons; OnStart relies on that model to count up the
 * score, watch for the end of the season and tell the result. Recording and ranking can be reached
 * only while no aggregation is under way. Network errors of both go through ShowError, which may
 * reopen this screen or go home.
 */
using BRIO.Menu.Event;
using BRIO.Menu.Recording;
using BRIO.Sound;

namespace BRIO.Menu.GradeFes;

/// <summary>The season: who the player is among the others, where the way leads, and what there is to record.</summary>
public sealed class GradeFesTop : Screen<Destination>
{
    /// <summary>
    /// Seconds that the score counts up; the border gets the same time, so that both move together.
    /// </summary>
    private const float CountTime = 0.8f;
    private const int Cheer = 4, Smile = 1;

    /// <summary>The text behind rewards of the festival: they wait in the present box.</summary>
    public const string InPresentBox = "<size=22>プレゼントボックスに届いています。</size>";

    /// <summary>
    /// Looked up by grade. The border and the ranking and reward popups get the same list, so a
    /// grade has one icon throughout.
    /// </summary>
    [Authored] private SpriteList gradeIcons;

    /// <summary>A face for whoever goes up, stays, or goes down.</summary>
    [Authored] private SpriteList seasonResultIcons;
    [Authored] private TalkingHeroine star;

    // The stage of the season
    [Authored] private Image jacketImage;
    [Authored] private Label seasonText;
    [Authored] private Label productNameText;
    [Authored] private AttributeIcon attributeIcon;
    [Authored] private ItemIcon srankRewardIcon;
    [Authored] private SceneObject srankClearedObj;
    [Authored] private ItemIcon currencyIcon;
    [Authored] private Label currencyText;

    /// <summary>The colours of coins as usual, and of more than usual.</summary>
    [Authored] private Color[] currencyColors = [];
    [Authored] private Label endDateText;

    // The player
    [Authored] private Image gradeIcon;
    [Authored] private Label scoreText;
    [Authored] private Label rankText;
    [Authored] private Image seasonResultIcon;
    [Authored] private SceneObject aggregatingObj;
    [Authored] private GradeFesBorder border;
    [Authored] private ItemIcon fesPointIcon;
    [Authored] private Label fesPointText;

    // Ways on
    [Authored] private Button rankingButton;
    [Authored] private Button gradeRewardButton;
    [Authored] private Button exchangeButton;
    [Authored] private Button nextGradeFesButton;
    [Authored] private Button recordingButton;
    [Authored] private CampaignButton campaignButton;
    [Authored] private GradeFesRankingPopup rankingPopup;
    [Authored] private GradeFesRewardPopup rewardPopup;
    [Authored] private GradeFesNextPopup nextPopup;
    [Authored] private GradeFesRankUpdateView rankUpdate;
    [Authored] private ItemGetPopupController itemGetPopup;

    /// <summary>
    /// Null until Prepare has its answer. A method that reads it must not run before that.
    /// </summary>
    private GradeFesModel model = null!;

    protected override async Task Prepare(Destination to)
    {
        model = await GradeFesModel.RequestIndex();
        // The effects are loaded only when there is a result to tell. Without this manager
        // GradeFesTopSceneSoundManager.Play finds nothing and stays silent.
        if (model.Result is not null)
        {
            var sound = CriSoundManager.Instance.CreateSceneSoundManager<GradeFesTopSceneSoundManager>(this);
            await ScreenStep.AwaitAnimation(this, sound.Load);
        }
        // All three come after the request: the first two read the model, and ShowPlayer also
        // hands it to the border.
        ShowStage(model.Product, model.Stage);
        ShowPlayer(model.Player);
        ShowStar();
        this.OnTap(rankingButton, OpenRanking, ShowError);
        this.OnTap(gradeRewardButton, () => PopupManager.Instance.Open(rewardPopup).Init(model.SeasonRewardList, model.SeasonGradeUpRewardList, gradeIcons));
        this.OnTap(exchangeButton, () => Go.To(new Exchange.Exchange.To(LinkType.Exchange, model.ExchangeId)));
        this.OnTap(nextGradeFesButton, () => PopupManager.Instance.Open(nextPopup).Init(model.NextSeason!));
        this.OnTap(recordingButton, GoToPreparation, ShowError);
        // The tap handler above passes NextSeason on without asking whether it is null, so the
        // button has to be locked when there is none.
        nextGradeFesButton.Interactable = model.NextSeason is not null;
        campaignButton.Init(model.Campaign, CampaignContentsType.GradefesRecording);
    }

    /// <summary>
    /// ShowRank goes along as a callback: a rank it is called with is written to the label and to
    /// the player's model alike.
    /// </summary>
    private Task OpenRanking() => GradeFesRankingPopup.Show(rankingPopup, new(model, gradeIcons), model.Player.Grade, ShowRank);

    private void ShowStage(RecordingProductModel product, GradeFesStageModel stage)
    {
        var master = stage.Master;
        jacketImage.Show(product.PosterResourceCmd);
        (seasonText.Text, productNameText.Text) = ($"{stage.Heading}・{master.SubName}", product.Master?.Name ?? "");
        attributeIcon.Init(master.AttributeType);
        // Without a reward both the icon and the cleared mark are hidden. With one the icon shows,
        // and the mark joins it only when ClearRank is S.
        var reward = stage.RankRewardItem;
        (srankRewardIcon.Object.Active, srankClearedObj.Active) = (reward is not null, reward is not null && stage.ClearRank == RecordingClearRank.S);
        if (reward is not null)
            srankRewardIcon.Init(reward, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        // The item serves for its picture only, so its quantity of 0 is not shown; the text beside
        // it gives the range. 1000 and 25000 become 1,000～25,000, in the colour at index 1 during
        // a campaign and at index 0 otherwise, so two colours must be set.
        currencyIcon.Init(new ItemModel(ItemType.Currency, 1, 0), ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        (currencyText.Text, currencyText.Color) = ($"{stage.MinCurrency:#,0}～{stage.MaxCurrency:#,0}", currencyColors[stage.IsCampaign ? 1 : 0]);
        // Any status but Open is labelled as the counting period. The time below comes from the
        // stage's EndAt in both cases.
        var period = model.OpenStatus == GradeFesModel.OpenStatusType.Open ? "シーズン期間" : "集計期間";
        endDateText.Text = $"{period}\n{TimeManager.Instance.GetLongEndTimeString(stage.EndAt)}";
    }

    private void ShowPlayer(GradeFesPlayerModel player)
    {
        // During aggregation the result is not settled: a sign takes the place of the result icon,
        // the rank becomes dashes, and ranking and recording are locked.
        var isAggregating = model.OpenStatus == GradeFesModel.OpenStatusType.Aggregating;
        gradeIcon.Sprite = gradeIcons.Get(player.Grade);
        seasonResultIcon.Sprite = seasonResultIcons.Get(player.SeasonResultType);
        (seasonResultIcon.Object.Active, aggregatingObj.Active) = (!isAggregating, isAggregating);
        rankingButton.Interactable = recordingButton.Interactable = !isAggregating;
        ShowScore(player.Score);
        ShowRank(player.Ranking);
        border.Init(model, gradeIcons, seasonResultIcons);
        // Without festival points the icon and its label are left as the template has them.
        if (player.FesPoint is not { } medals)
            return;
        fesPointIcon.Init(medals, ShowDetailType.None, showFrame: false, showQuantity: false);
        // Watched rather than written once, so the label follows when the quantity of this item
        // changes while the screen is open.
        this.Watch(() => medals.Quantity, quantity => fesPointText.Text = $"{quantity}");
    }

    /// <summary>
    /// Used for the final score and for each step of the count: 12345 is shown as 12,345 with a
    /// smaller Pt.
    /// </summary>
    private void ShowScore(int score) => scoreText.Text = $"{score:#,0}<size=32>Pt</size>";

    private void ShowRank(int ranking)
    {
        // The model is updated even when the label shows only dashes.
        model.Player.SetRanking(ranking);
        // A place counts only outside aggregation and with a score above zero. Rank 1234 is shown
        // as 1,234 with a score of 10, but as -- with a score of 0.
        var hasPlace = model is { OpenStatus: not GradeFesModel.OpenStatusType.Aggregating, Player.Score: > 0 };
        rankText.Text = $"{(hasPlace ? $"{ranking:#,0}" : "--")}<size=32>位</size>";
    }

    /// <summary>Shows the heroine who leads the player's own cast.</summary>
    private void ShowStar()
    {
        var decks = UserModelManager.Instance.GradeFesDeckList;
        // True sorts after false, so descending order puts main decks first; the others keep their
        // order behind them as a fallback. OfType drops empty slots, so the result is the first
        // real card, or null if no deck has one.
        var first = decks.OrderByDescending(static deck => deck.IsMain).SelectMany(static deck => deck.MainDeck.CardList).OfType<CardModel>().FirstOrDefault();
        // The motion is played from the callback of Load, because Chara is needed for it. Without
        // a card nobody is loaded.
        if (first is not null)
            star.Load(first.HeroineMaster.Id, first.CostumeId, static () => 0, () => star.Chara!.PlayMotion(DirectionType.Center, Cheer, Smile));
    }

    protected override void OnStart()
    {
        RecordingModel.Instance.ClearResult();
        // Steps of the count are cut to whole numbers, so the end handler writes the exact score
        // once more.
        this.NumberCountAsObservable(0, model.Player.Score, CountTime)
            .Subscribe(value => ShowScore((int)value), _ => ShowScore(model.Player.Score)).AddTo(this);
        border.Play(CountTime);
        LeaveWithTheSeason();
        // Most of the screen works without a result; only then are the rank change and the reward
        // popups performed.
        if (model.Result is { } result)
            this.Perform(() => TellResult(result), isWithPlayer: true);
    }

    /// <summary>Opens the screen anew when the season ends, once the player has heard of the last one.</summary>
    private void LeaveWithTheSeason()
    {
        // Seconds added to EndAt. A season that ends at 12:00:00 is left at 12:00:02 at the
        // earliest.
        const int serverNeeds = 2;
        var end = model.Stage.EndAt.AddSeconds(serverNeeds);
        // If the end has already passed on opening, nothing is watched. Otherwise the screen would
        // reopen itself again and again for as long as the answer holds the same past EndAt.
        if (!IsOver())
            this.Once(() => IsOver() && IsIdle(), static () => EventEnd.Go(SceneType.GradeFesTop, isAnew: true));

        bool IsOver() => TimeManager.Instance.GetCurrentDateTime() >= end;
        // The change waits for open popups and the rank update, so the story of the last season is
        // not cut off halfway.
        bool IsIdle() => UIManager.Instance.IsTouchEnabled && !PopupManager.Instance.IsOpenPopup && !rankUpdate.IsActive;
    }

    /// <summary>Tells the player's outcome of the last season, and its rewards.</summary>
    private async Task TellResult(GradeFesResultModel result)
    {
        // Each step is awaited: first the change of grade, then the rewards for rising, then those
        // for belonging to the grade.
        await rankUpdate.Play(result.Type, result.Ranking, gradeIcons.Get(result.BeforeGrade), gradeIcons.Get(result.AfterGrade));
        await Tell(result.GradeUpRewardList, "昇格達成報酬");
        await Tell(result.GradeRewardList, "所属報酬");

        // The task ends when the popup calls done, which keeps the second list from opening over
        // the first.
        Task Tell(ItemModel[] rewards, string reason) => ScreenStep.AwaitAnimation(this, done =>
            itemGetPopup.Open(rewards, $"演技祭の{result.GetAfterGradeString()}{reason}です。\n{InPresentBox}", done));
    }

    private async Task GoToPreparation()
    {
        // The session is shared with the recording screens, so offer, stage and guest are all set
        // here; null clears a guest left from before. This has to precede RequestDetail, and the
        // scene changes only once that has succeeded.
        var session = RecordingModel.Instance;
        session.SetOffer(model.Campaign, null);
        session.SetStage(model.Product, null, model.Stage);
        session.SetGuest(null);
        await session.RequestDetail();
        Go.To(SceneType.GradeFesPreparation);
    }

    /// <summary>Tells why something can't be had. Who is too late for a season sees how it stands now.</summary>
    public static void ShowError(Api.NetworkException error) => PopupManager.Instance.Error(error, error.ResultCode switch
    {
        Api.NetworkResultCode.EventNotOpen => static () => Leave(SceneType.Home),
        Api.NetworkResultCode.GradefesClose or Api.NetworkResultCode.GradefesAggregating => static () => Leave(SceneType.GradeFesTop),
        _ => null,
    });

    /// <summary>
    /// Reopening the festival runs Prepare again, which replaces a model whose status is out of
    /// date.
    /// </summary>
    private static void Leave(SceneType scene) => EventEnd.CloseAndGo(() => EventEnd.Go(scene, isAnew: true));
}
