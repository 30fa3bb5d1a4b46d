namespace BRIO.Menu.GradeFes;

/// <summary>The first of a grade in a season.</summary>
public sealed class GradeFesRankingModel : RankingModel
{
    private readonly SpriteList gradeIcons;
    private (GradeFesSeasonModel Season, int Grade)? loaded;

    public GradeFesRankingModel(GradeFesModel festival, SpriteList gradeIcons)
    {
        this.gradeIcons = gradeIcons;
        SeasonList = festival.PrevSeason is null ? [festival.Season] : [festival.PrevSeason, festival.Season];
        (Season, Grade) = (festival.Season, festival.Player.Grade);
        int[] grades = [Grade, .. festival.SeasonRewardList.Select(static reward => reward.Grade)];
        (MinGrade, MaxGrade) = (grades.Min(), grades.Max());
    }

    public override RankingType Type => RankingType.GradeFes;
    public override Sprite? LogoSprite => gradeIcons.Get(Grade);

    /// <summary>The one before, if there was any, and the one that runs.</summary>
    public GradeFesSeasonModel[] SeasonList { get; }
    public int MinGrade { get; }
    public int MaxGrade { get; }

    // The page that is shown, or on its way
    public GradeFesSeasonModel Season { get; private set; }
    public int Grade { get; private set; }

    public bool IsLoadedCurrentSeason => loaded?.Season == SeasonList[^1];
    public int SeasonIndex => Array.IndexOf(SeasonList, Season);

    public void OffsetGrade(int offset) => Grade = Math.Clamp(Grade + offset, MinGrade, MaxGrade);
    public void OffsetSeason(int offset) => Season = SeasonList[Math.Clamp(SeasonIndex + offset, 0, SeasonList.Length - 1)];

    /// <summary>A page that can't be had leaves the one that is there.</summary>
    protected override async Task Request(RankingRequestType type)
    {
        if (loaded == (Season, Grade))
            return;
        try
        {
            await RequestAnew(type);
            loaded = (Season, Grade);
        }
        catch (Exception) when (loaded is not null)
        {
            (Season, Grade) = loaded.Value;
            throw;
        }
    }

    protected override async Task<Api.Common.RankingData> OnRequestRanking(RankingRequestType type) =>
        (await new Api.GradefesRanking(Season.Id, Grade, (int)type).Send()).ranking;
}

/// <summary>Leafs through the grades, and back to the season before.</summary>
public sealed class GradeFesRankingPopup : RankingPopup
{
    /// <summary>Arrows to both sides of what they change. One that leads nowhere is hidden.</summary>
    public sealed class Leaf
    {
        public Button prevButton = null!, nextButton = null!;

        public void UpdateButton(bool hasPrev, bool hasNext) => (prevButton.Object.Active, nextButton.Object.Active) = (hasPrev, hasNext);
    }

    [Authored] private SceneObject tabObj;
    [Authored] private Leaf season = new();
    [Authored] private Label seasonText;
    [Authored] private Label seasonTermText;
    [Authored] private Leaf grade = new();
    private GradeFesRankingModel model = null!;

    /// <param name="template">The popup.</param>
    /// <param name="model">Begins with the player's grade.</param>
    /// <param name="onPlayerRankingUpdate">Hears the player's place in the season that runs.</param>
    /// <param name="onError">Nothing changes then.</param>
    public static void Show(GradeFesRankingPopup template, GradeFesRankingModel model, Action<int> onPlayerRankingUpdate, Api.ErrorDelegate onError) =>
        model.RequestRanking(RankingRequestType.Top, () => PopupManager.Instance.Open(template).Init(model, onPlayerRankingUpdate, onError), onError);

    private void Init(GradeFesRankingModel model, Action<int> onPlayerRankingUpdate, Api.ErrorDelegate onError)
    {
        this.model = model;
        tabObj.Active = false;
        Init(model, null, place =>
        {
            if (model.IsLoadedCurrentSeason)
                onPlayerRankingUpdate(place);
        }, onError);
        Wire(season, model.OffsetSeason);
        Wire(grade, model.OffsetGrade);
        ShowPage();
    }

    private void Wire(Leaf leaf, Action<int> offset)
    {
        this.OnTap(leaf.prevButton, () => Turn(-1));
        this.OnTap(leaf.nextButton, () => Turn(1));

        void Turn(int by)
        {
            offset(by);
            RefreshList(ShowPage);
        }
    }

    private void ShowPage()
    {
        ShowPicture();
        var (time, shown) = (TimeManager.Instance, model.Season);
        (seasonText.Text, seasonTermText.Text) = ($"{shown.Id}", $"{time.GetLongTimeString(shown.StartAt)}～\n{time.GetLongTimeString(shown.EndAt)}");
        grade.UpdateButton(model.MinGrade < model.Grade, model.Grade < model.MaxGrade);
        season.UpdateButton(model.SeasonIndex > 0, model.SeasonIndex < model.SeasonList.Length - 1);
    }
}
