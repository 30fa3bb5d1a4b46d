namespace BRIO.Menu;

/// <summary>Which part of a ranking: its top, or the places around the player.</summary>
public enum RankingRequestType { Invalid, Top, Player }

/// <summary>Asks for a part of a ranking.</summary>
public delegate void RankingRequest(RankingRequestType type, Action<RankingModel> onCompleted, Api.ErrorDelegate onError);

/// <summary>Players by their points: the first ones, or those around the player.</summary>
public sealed class RankingPopup : BasePopup
{
    private const int PageSize = 8, TopTab = 1;

    private readonly ScrollAssistant<RankingUserListItem> scroll = new();
    private readonly EventLogo logo = new();
    [Authored] private TabManager tab;
    [Authored] private Image bannerImage;
    [Authored] private RankingUserListItem player;
    [Authored] private ScrollView scrollRect;
    [Authored] private SceneObject nothingRankingObj;
    [Authored] private Button rewardListButton;
    [Authored] private RankingUserListItem listItem;
    [Authored] private FriendDetailPopup detailPopup;

    /// <summary>Opens once the top is there.</summary>
    /// <param name="template">The popup.</param>
    /// <param name="picture">What is ranked.</param>
    /// <param name="request">Gets its parts.</param>
    /// <param name="onShowRewardPopup">Without it there are no rewards to look at.</param>
    /// <param name="onError">Nothing changes then.</param>
    public static void Show(RankingPopup template, ResourceCommand<Sprite> picture, RankingRequest request, Action? onShowRewardPopup, Api.ErrorDelegate onError) =>
        request(RankingRequestType.Top, ranking => PopupManager.Instance.Open(template).Init(picture, ranking, request, onShowRewardPopup, onError), onError);

    private void Init(ResourceCommand<Sprite> picture, RankingModel top, RankingRequest request, Action? onShowRewardPopup, Api.ErrorDelegate onError)
    {
        logo.Show(bannerImage, picture);
        rewardListButton.Object.Active = onShowRewardPopup is not null;
        this.OnTap(rewardListButton, () => onShowRewardPopup?.Invoke());
        SetList(top, 0);
        tab.OnStart<Component>(TopTab, (index, _, change) => request(index == TopTab ? RankingRequestType.Top : RankingRequestType.Player, ranking =>
        {
            if (!this.Exists())
                return;
            SetList(ranking, index == TopTab ? 0 : Math.Max(0, Array.FindIndex(ranking.UserList, user => user.UserCode == ranking.PlayerRanking?.UserCode)));
            change();
        }, onError));
    }

    /// <param name="ranking">The players to list.</param>
    /// <param name="first">Who stands at the top, as far as the list goes.</param>
    private void SetList(RankingModel ranking, int first)
    {
        player.Object.Active = ranking.PlayerRanking is not null;
        if (ranking.PlayerRanking is { } own)
            player.Init(own);
        nothingRankingObj.Active = ranking.UserList.Length == 0;
        scroll.Init(scrollRect, listItem, bIsCheck: true, isStopTutorial: true, needPositionResetWhenClear: true);
        var length = ranking.UserList.Length;
        scroll.Load(length, first > 0 ? length : PageSize, first > 0 ? length : ScrollAssistant<RankingUserListItem>.DefaultMultiCount, (row, i) =>
        {
            var user = ranking.UserList[i];
            row.Init(user);
            row.DetailAsObservable.Subscribe(_ => FriendDetailPopup.Show(detailPopup, user, null, null)).AddTo(row);
        });
        if (first > 0)
            Observable.TimerFrame(2).Subscribe(_ =>
            {
                var height = scrollRect.Content.Place.Height;
                scrollRect.VerticalPosition = 1 - Math.Clamp(height * first / length / (height - scrollRect.Place.Height), 0, 1);
            }).AddTo(this);
    }

    protected override void Destroyed()
    {
        logo.Release();
        base.Destroyed();
    }
}

/// <summary>A player with their place.</summary>
public sealed class RankingUserListItem : Component
{
    [Authored] private Image rankImage;
    [Authored] private SpriteList rankColorList;
    [Authored] private Label rankText;
    [Authored] private CardIcon cardIcon;
    [Authored] private Label userName;
    [Authored] private Label level;
    [Authored] private Label point;
    [Authored] private DegreeIcon degreeIcon;
    [Authored] private Button detailButton;

    public Observable<Unit> DetailAsObservable => detailButton.OnClickAsObservableWithTime(0.5f);

    public void Init(RankingUserModel model)
    {
        rankImage.Color = rankColorList.GetColor(model.Ranking);
        (rankText.Text, userName.Text, level.Text, point.Text) = ($"{model.Ranking}", model.Name, $"{model.Rank}", $"{model.Point:#,0}");
        cardIcon.Init(model.Card, ShowDetailType.None, isNeedFade: true);
        degreeIcon.Init(model.MainDegree, true, DegreeEmptyType.Hide);
    }
}
