namespace BRIO.Menu;

/// <summary>Players by their points: the first ones, or those around the player.</summary>
public class RankingPopup : BasePopup
{
    private const int PageSize = 8, TopTab = 1;

    private readonly ScrollAssistant<RankingUserListItem> scroll = new();
    [Authored] private TabManager tab;
    [Authored] private Image bannerImage;

    /// <summary>In the place of the banner where grades are ranked.</summary>
    [Authored] private SceneObject gradeParent;
    [Authored] private Image gradeImage;
    [Authored] private RankingUserListItem player;
    [Authored] private ScrollView scrollRect;
    [Authored] private SceneObject nothingRankingObj;
    [Authored] private Button rewardListButton;
    [Authored] private RankingUserListItem listItem;
    [Authored] private FriendDetailPopup detailPopup;
    private RankingModel model = null!;
    private Action<int>? onPlayerRankingUpdate;
    private Action<Api.NetworkException>? tell;

    /// <summary>The name of the points in this ranking; without it, nothing stands over them.</summary>
    public virtual string? ListItemPointTitle { get; set; }

    /// <summary>Opens the popup once the top of the ranking is there.</summary>
    /// <param name="template">The popup.</param>
    /// <param name="model">The ranking.</param>
    /// <param name="onShowRewardPopup">Without it there are no rewards to look at.</param>
    /// <param name="onPlayerRankingUpdate">Hears the player's place whenever it comes.</param>
    /// <param name="tell">Tells in its own way what the server refuses while the popup is open.</param>
    public static async Task Show(
        RankingPopup template, RankingModel model, Action? onShowRewardPopup, Action<int>? onPlayerRankingUpdate, Action<Api.NetworkException>? tell)
    {
        await model.RequestRanking(RankingRequestType.Top);
        PopupManager.Instance.Open(template).Init(model, onShowRewardPopup, onPlayerRankingUpdate, tell);
    }

    /// <param name="model">Has its top.</param>
    /// <inheritdoc cref="Show"/>
    public void Init(RankingModel model, Action? onShowRewardPopup, Action<int>? onPlayerRankingUpdate, Action<Api.NetworkException>? tell)
    {
        (this.model, this.onPlayerRankingUpdate, this.tell) = (model, onPlayerRankingUpdate, tell);
        ShowPicture();
        rewardListButton.Object.Active = onShowRewardPopup is not null;
        this.OnTap(rewardListButton, () => onShowRewardPopup?.Invoke());
        SetList();
        tab.OnStart<Component>(TopTab, (index, _, change) => RequestList(index == TopTab ? RankingRequestType.Top : RankingRequestType.Player, change));
    }

    protected void ShowPicture()
    {
        var isGrade = model.Type == RankingType.GradeFes;
        (bannerImage.Object.Active, gradeParent.Active) = (!isGrade, isGrade);
        if (isGrade)
            gradeImage.Sprite = model.LogoSprite;
        else if (model.LogoCmd is { } command)
            bannerImage.Show(command);
        else
            bannerImage.Sprite = model.LogoSprite;
    }

    /// <summary>Lists what the model answers now for the part that is shown.</summary>
    public void RefreshList(Action? onCompleted) => RequestList(model.LoadedType, onCompleted);

    private void RequestList(RankingRequestType type, Action? onCompleted) => this.Perform(async () =>
    {
        await model.RequestRanking(type);
        if (!this.Exists())
            return;
        SetList();
        onCompleted?.Invoke();
    }, tell: tell);

    public void ClearScroll() => scroll.Clear();

    private void SetList()
    {
        player.Object.Active = model.HasPlayerRanking;
        if (model.HasPlayerRanking)
        {
            Fill(player, model.PlayerRanking);
            onPlayerRankingUpdate?.Invoke(model.PlayerRanking.Ranking);
        }
        nothingRankingObj.Active = !model.HasRanking;
        scroll.Init(scrollRect, listItem);
        var (users, isAroundPlayer) = (model.UserList, model.LoadedType == RankingRequestType.Player);
        var (first, more) = isAroundPlayer ? (users.Length, users.Length) : (PageSize, ScrollAssistant<RankingUserListItem>.DefaultMultiCount);
        scroll.Load(users.Length, first, more, (row, i) =>
        {
            Fill(row, users[i]);
            row.DetailAsObservable.Subscribe(_ => FriendDetailPopup.Show(detailPopup, users[i], null, null)).AddTo(row);
        });
        if (isAroundPlayer)
            ScrollTo(model.GetPlayerIndex());
    }

    private void Fill(RankingUserListItem row, RankingUserModel user)
    {
        row.Init(user);
        row.ChangeTotalPointTitleText(ListItemPointTitle);
    }

    /// <summary>Brings a row to the top, as far as the list goes.</summary>
    private void ScrollTo(int index) => Observable.TimerFrame(2).Subscribe(_ =>
    {
        var (height, seen) = (scrollRect.Content.Place.Height, scrollRect.Place.Height);
        if (index > 0 && height > seen)
            scrollRect.VerticalPosition = 1 - Math.Clamp(height * index / model.UserList.Length / (height - seen), 0, 1);
    }).AddTo(this);
}

/// <summary>A player with their place.</summary>
public sealed class RankingUserListItem : Component
{
    private const int Medals = 3;

    [Authored] private Image rankImage;
    [Authored] private SpriteList rankColorList;
    [Authored] private Label rankText;
    [Authored] private CardIcon cardIcon;
    [Authored] private Label userName;
    [Authored] private Label level;
    [Authored] private Label pointTitleText;
    [Authored] private Label point;
    [Authored] private DegreeIcon degreeIcon;
    [Authored] private Button detailButton;

    public Observable<Unit> DetailAsObservable => detailButton.OnClickAsObservableWithTime(0.5f);

    public void Init(RankingUserModel model)
    {
        rankImage.Color = rankColorList.GetColor(model.Ranking);
        (userName.Text, level.Text, point.Text) = (model.Name, $"{model.Rank}", $"{model.Point:#,0}");
        rankText.Text = model.Ranking <= Medals ? $"{model.Ranking}" : $"{model.Ranking}位";
        cardIcon.Init(model.Card, ShowDetailType.None, isNeedFade: true);
        degreeIcon.Init(model.MainDegree, true, DegreeEmptyType.Hide);
    }

    /// <summary>Without a title the row keeps its own.</summary>
    public void ChangeTotalPointTitleText(string? title) => pointTitleText.Text = title ?? pointTitleText.Text;
}
