namespace BRIO.Menu.Lesson;

/// <summary>
/// The page of a work: its poster, its heroines, and the chapters of the one who is chosen. It tells what was tapped; whoever
/// shows it makes the choice.
/// </summary>
public sealed class LessonSelectContents : Component
{
    [Authored] private Animator anime;
    [Authored] private Image jacketImage;
    [Authored] private LessonSelectHeroineButton[] heroineButtonList = [];
    [Authored] private LessonSelectChapterButton[] chapterButtonList = [];
    [Authored] private LessonSelectProgress[] progressList = [];
    [Authored] private Image selectHeroineIcon;
    [Authored] private Image selectHeroineFrame;
    [Authored] private Label selectHeroineName;

    /// <summary>Lies over a work that is closed, and says when it opens.</summary>
    [Authored] private SceneObject lockCover;
    [Authored] private Label lockText;

    private LessonStageModel[] chapters = [];

    public LessonSelectHeroineButton[] HeroineButtonList => heroineButtonList;
    public LessonSelectChapterButton[] ChapterButtonList => chapterButtonList;

    /// <summary>Gets the heroine who was tapped, and this page.</summary>
    public Action<int, LessonSelectContents>? OnSelectHeroine { get; set; }

    /// <summary>Gets the number of the open chapter that was tapped.</summary>
    public Action<int>? OnSelectChapter { get; set; }

    protected override void Created()
    {
        foreach (var button in heroineButtonList)
            button.ClickAsObservable.Subscribe(_ => OnSelectHeroine?.Invoke(button.HeroineId, this)).AddTo(this);
        for (var i = 0; i < chapterButtonList.Length; i++)
        {
            var index = i;
            chapterButtonList[i].ClickAsObservable.Subscribe(_ => SelectChapter(chapters[index])).AddTo(this);
        }
    }

    private void SelectChapter(LessonStageModel chapter)
    {
        if (chapter.IsUnlock)
            OnSelectChapter?.Invoke(chapter.ChapterNo);
        else
            PopupManager.Instance.OpenOKSS("直前のChapterの習熟度100％で解放", null);
    }

    public void SelectProduct(LessonProductModel model, int heroineId)
    {
        ShowLock(model);
        for (var i = 0; i < heroineButtonList.Length; i++)
            heroineButtonList[i].Init(model.LessonHeroineGroupList.ElementAtOrDefault(i));
        jacketImage.Show(model.PosterResourceCmd);
        SelectHeroine(model, heroineId, isInit: true);
    }

    private void ShowLock(LessonProductModel model)
    {
        lockCover.Active = !model.IsOpen;
        lockText.Text = model.IsUnlock
            ? $"{string.Join('・', model.StartDayOfWeekList.Select(LessonProductModel.GetDayOfWeekString))}曜日に開講"
            : $"RANK{Array.Find(MasterModelManager.Instance.LessonMasterList, lesson => lesson.Id == model.LessonId)?.UnlockRank}で解放";
    }

    /// <param name="model">The work that the page shows.</param>
    /// <param name="heroineId">One of its heroines; for anybody else its first.</param>
    /// <param name="isInit">Whether her button lights up at once.</param>
    public void SelectHeroine(LessonProductModel model, int heroineId, bool isInit)
    {
        var group = Array.Find(model.LessonHeroineGroupList, group => group.HeroineId == heroineId) ?? model.LessonHeroineGroupList[0];
        foreach (var button in heroineButtonList)
            button.Select(button.HeroineId == group.HeroineId, isInit);
        selectHeroineIcon.Show(group.IconResourceCommand);
        selectHeroineFrame.Color = group.HeroineMaster?.ImageColor ?? Color.White;
        selectHeroineName.Text = group.HeroineMaster?.FullName ?? "";

        chapters = group.ChapterList;
        for (var i = 0; i < chapterButtonList.Length; i++)
        {
            var chapter = chapters.ElementAtOrDefault(i);
            chapterButtonList[i].Init(chapter);
            progressList[i].Init(chapter, model.LessonType);
        }
    }

    /// <summary>The page goes, shows what the action puts on it, and comes back.</summary>
    public void PlayChangeProductAnime(Action onChangeProduct) => PlayChange("Product", onChangeProduct);

    public void PlayChangeHeroineAnime(LessonProductModel product, int heroineId) =>
        PlayChange("Heroine", () => SelectHeroine(product, heroineId, isInit: false));

    /// <summary>The page's animation has two states for each part that comes and goes.</summary>
    private void PlayChange(string part, Action change)
    {
        var touches = UIManager.Instance.Block(this);
        PlayAnime($"{part}Out", () =>
        {
            change();
            PlayAnime($"{part}In", touches.Dispose);
        });
    }

    /// <summary>An animator that can't play keeps nobody waiting.</summary>
    private void PlayAnime(string state, Action completed) =>
        anime.PlayAsObservable(state).Subscribe(static _ => { }, _ => completed()).AddTo(this);
}
