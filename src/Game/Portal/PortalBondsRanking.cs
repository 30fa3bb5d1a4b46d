/*
 * Shows how players rank by their bonds with one heroine, for a month or in total. Show requests
 * the latest month before the popup opens; Init then keeps the range of months in date, fills the
 * display and wires the tabs and arrows. Every later choice awaits its ranking and passes it to
 * UpdateRanking, which redraws from that ranking and from date. The total leaves date alone, so
 * the monthly tab returns to the month last shown.
 */
namespace BRIO.Menu.Portal;

/// <summary>The bonds of all players with a heroine, in a month like 202604 or, with 0, since the beginning.</summary>
public sealed class PortalBondsRankingModel(int heroineId, int yearMonth) : RankingModel
{
    public override RankingType Type => RankingType.Bonds;
    public int YearMonth => yearMonth;
    public bool IsTotal => yearMonth == 0;

    /// <summary>
    /// The heroine and the month alone decide what is requested; type has no influence on it.
    /// </summary>
    protected override async Task<Api.Common.RankingData> OnRequestRanking(RankingRequestType type) =>
        (await new Api.PortalRanking(heroineId, yearMonth).Send()).ranking;
}

/// <summary>The months that have a ranking, and the one that is shown.</summary>
public sealed record PortalBondsRankingDateModel(int BeginAt, int EndAt, int CurrentAt)
{
    /// <summary>
    /// Both properties test for equality only, so CurrentAt has to start between BeginAt and EndAt
    /// and move a month at a time. A value past EndAt would still report a next month.
    /// </summary>
    public bool HasNext => CurrentAt != EndAt;
    public bool HasPrev => CurrentAt != BeginAt;

    /// <summary>
    /// A month is stored as year × 100 + month, so the step from December to January is 89: 202612
    /// + 89 = 202701.
    /// </summary>
    public PortalBondsRankingDateModel Next() => this with { CurrentAt = CurrentAt % 100 == 12 ? CurrentAt + 89 : CurrentAt + 1 };
    /// <summary>
    /// The way back over the new year: 202701 - 89 = 202612. The bounds are not checked here;
    /// HasPrev and HasNext hide the arrows at the ends.
    /// </summary>
    public PortalBondsRankingDateModel Prev() => this with { CurrentAt = CurrentAt % 100 == 1 ? CurrentAt - 89 : CurrentAt - 1 };
}

/// <summary>The ranking of managers by their bonds with a heroine.</summary>
public sealed class PortalBondsRankingPopup : BasePopup
{
    private const int PageSize = 8, Monthly = 1;

    private readonly ScrollAssistant<RankingUserListItem> scroll = new();
    [Authored] private Label heroineName;
    [Authored] private Image namePlate;
    [Authored] private TabManager tab;
    [Authored] private SceneObject monthArea;
    [Authored] private Label year;
    [Authored] private Label month;
    [Authored] private Button prevButton;
    [Authored] private Button nextButton;
    [Authored] private RankingUserListItem player;
    [Authored] private SceneObject noneObject;
    [Authored] private ScrollView scrollRect;
    [Authored] private RankingUserListItem listItem;
    [Authored] private FriendDetailPopup detailPopup;
    private PortalBondsRankingDateModel date = null!;

    /// <summary>Opens once this month's ranking is there.</summary>
    public static async Task Show(PortalBondsRankingPopup template, PortalHeroineModel model)
    {
        // Awaited before opening, so the popup has its data from the start, and a request that
        // throws opens no popup at all.
        var ranking = await model.Bonds!.RequestRanking(model.Bonds.RankingDate.EndAt);
        PopupManager.Instance.Open(template).Init(model, ranking);
    }

    public void Init(PortalHeroineModel model, PortalBondsRankingModel ranking)
    {
        var bonds = model.Bonds!;
        date = bonds.RankingDate;
        (heroineName.Text, heroineName.Color, namePlate.Color) = (model.Master.FullName, model.Master.FontColor, model.Master.ImageColor);
        UpdateRanking(ranking);
        tab.OnStart<Component>(Monthly, (index, _, change) => this.Perform(async () =>
        {
            // The tab changes only after the ranking has arrived and been drawn, so a request that
            // throws leaves both tab and list as they were. An index other than Monthly asks for
            // the total, which is month 0.
            UpdateRanking(await bonds.RequestRanking(index == Monthly ? date.CurrentAt : 0));
            change();
        }));
        this.OnTap(prevButton, () => Turn(date.Prev()));
        this.OnTap(nextButton, () => Turn(date.Next()));

        async Task Turn(PortalBondsRankingDateModel to)
        {
            var other = await bonds.RequestRanking(to.CurrentAt);
            // date moves only once the ranking is there, and before UpdateRanking, which reads it
            // for the arrows. If the request throws, the month and the arrows still belong
            // together.
            date = to;
            UpdateRanking(other);
        }
    }

    private void UpdateRanking(PortalBondsRankingModel ranking)
    {
        // The ranking comes after an await, during which the popup may have been closed; nothing
        // is written to one that is gone.
        if (!this.Exists())
            return;
        monthArea.Active = !ranking.IsTotal;
        (prevButton.Object.Active, nextButton.Object.Active) = (date.HasPrev, date.HasNext);
        (year.Text, month.Text) = ($"{ranking.YearMonth / 100}年", $"{ranking.YearMonth % 100}");
        player.Object.Active = ranking.PlayerRanking is not null;
        // A player without a rank has no data to fill the row with, so it is only hidden.
        if (ranking.PlayerRanking is { } own)
            player.Init(own);
        noneObject.Active = !ranking.HasRanking;
        scroll.Init(scrollRect, listItem);
        scroll.Load(ranking.UserList.Length, PageSize, (row, i) =>
        {
            var user = ranking.UserList[i];
            row.Init(user);
            // The tap opens the details of the user captured for this row, and the subscription is
            // tied to the life of the row.
            row.DetailAsObservable.Subscribe(_ => FriendDetailPopup.Show(detailPopup, user, null, null)).AddTo(row);
        });
    }
}
