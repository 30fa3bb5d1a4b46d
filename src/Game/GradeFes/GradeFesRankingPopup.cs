namespace BRIO.Menu.GradeFes;

/// <summary>The first of a grade in a season.</summary>
public sealed class GradeFesRankingModel : RankingModel
{
    private readonly SpriteList gradeIcons;
    private (GradeFesSeasonModel? Season, int Grade) asked;

    public GradeFesRankingModel(GradeFesModel festival, SpriteList gradeIcons)
    {
        this.gradeIcons = gradeIcons;
        SeasonList = festival.PrevSeason is null ? [festival.Season] : [festival.PrevSeason, festival.Season];
        int[] grades = [festival.Player.Grade, .. festival.SeasonRewardList.Select(static reward => reward.Grade)];
        (MinGrade, MaxGrade) = (grades.Min(), grades.Max());
    }

    public override RankingType Type => RankingType.GradeFes;
    public override Sprite? LogoSprite => gradeIcons.Get(LoadedGrade);

    /// <summary>The season before, if there was any, and the one that runs.</summary>
    public GradeFesSeasonModel[] SeasonList { get; }
    public int MinGrade { get; }
    public int MaxGrade { get; }
    public GradeFesSeasonModel CurrentSeason => SeasonList[^1];

    // The page that is listed; none at first
    public GradeFesSeasonModel? LoadedSeason { get; private set; }
    public int LoadedGrade { get; private set; }
    public bool IsLoadedCurrentSeason => LoadedSeason == CurrentSeason;

    public int GetSeasonIndex(GradeFesSeasonModel? season) => Array.IndexOf(SeasonList, season);

    /// <summary>Gets the page of a grade in a season. If it can't be had, the one that is listed stays.</summary>
    public Task RequestRanking(GradeFesSeasonModel season, int grade)
    {
        asked = (season, grade);
        return RequestRanking(RankingRequestType.Top);
    }

    public override async Task RequestRanking(RankingRequestType type)
    {
        var page = asked;
        if (page == (LoadedSeason, LoadedGrade))
            return;
        await RequestAnew(type);
        (LoadedSeason, LoadedGrade) = page;
    }

    protected override async Task<Api.Common.RankingData> OnRequestRanking(RankingRequestType type) =>
        (await new Api.GradefesRanking(asked.Season!.Id, asked.Grade, (int)type).Send()).ranking;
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

    /// <summary>Begins with the player's grade in the season that runs.</summary>
    /// <param name="template">The popup.</param>
    /// <param name="model">The rankings to leaf through.</param>
    /// <param name="grade">The player's.</param>
    /// <param name="onPlayerRankingUpdate">Hears the player's place in the season that runs.</param>
    public static async Task Show(GradeFesRankingPopup template, GradeFesRankingModel model, int grade, Action<int> onPlayerRankingUpdate)
    {
        await model.RequestRanking(model.CurrentSeason, grade);
        PopupManager.Instance.Open(template).Init(model, onPlayerRankingUpdate);
    }

    private void Init(GradeFesRankingModel model, Action<int> onPlayerRankingUpdate)
    {
        this.model = model;
        tabObj.Active = false;
        Init(model, null, place =>
        {
            if (model.IsLoadedCurrentSeason)
                onPlayerRankingUpdate(place);
        }, GradeFesTop.ShowError);
        Wire(season, by => Turn(OffsetSeason(by), model.LoadedGrade));
        Wire(grade, by => Turn(model.LoadedSeason!, OffsetGrade(by)));
        ShowPage();

        async Task Turn(GradeFesSeasonModel season, int grade)
        {
            await model.RequestRanking(season, grade);
            RefreshList(ShowPage);
        }
    }

    private void Wire(Leaf leaf, Func<int, Task> turn)
    {
        this.OnTap(leaf.prevButton, () => turn(-1), GradeFesTop.ShowError);
        this.OnTap(leaf.nextButton, () => turn(1), GradeFesTop.ShowError);
    }

    private int OffsetGrade(int offset) => Math.Clamp(model.LoadedGrade + offset, model.MinGrade, model.MaxGrade);

    private GradeFesSeasonModel OffsetSeason(int offset) =>
        model.SeasonList[Math.Clamp(model.GetSeasonIndex(model.LoadedSeason) + offset, 0, model.SeasonList.Length - 1)];

    private void ShowPage()
    {
        ShowPicture();
        var (time, shown, place) = (TimeManager.Instance, model.LoadedSeason!, model.GetSeasonIndex(model.LoadedSeason));
        (seasonText.Text, seasonTermText.Text) = ($"{shown.Id}", $"{time.GetLongTimeString(shown.StartAt)}～\n{time.GetLongTimeString(shown.EndAt)}");
        grade.UpdateButton(model.MinGrade < model.LoadedGrade, model.LoadedGrade < model.MaxGrade);
        season.UpdateButton(place > 0, place < model.SeasonList.Length - 1);
    }
}
