/*
 * Small parts of a work's page, which LessonSelectContents fills by position. It passes null where
 * a work has fewer heroines or chapters than the page has places, and the part then hides itself.
 * Heroine and chapter buttons only report taps through ClickAsObservable. LessonSelectProgress
 * does more: it keeps its chapter, watches the price, and fetches the drop list when its button is
 * tapped.
 */
namespace BRIO.Menu.Lesson;

/// <summary>A heroine of a work. The chosen one stands out.</summary>
public sealed class LessonSelectHeroineButton : Component
{
    private const float ClickInterval = 0.5f;

    [Authored] private Image heroineIcon;
    [Authored] private SpriteList heroineIconSpriteList;
    [Authored] private SceneObject completeIcon;
    [Authored] private SceneObject badgeIcon;
    [Authored] private Image frame;
    [Authored] private Color defaultColor = Color.White;
    [Authored] private float highLightScale = 1;
    [Authored] private float highLightAnimeTime = 0.2f;
    private Color highLightColor;

    /// <summary>0 while it shows nobody.</summary>
    public int HeroineId { get; private set; }

    public Observable<Unit> ClickAsObservable => Get<Button>()!.OnClickAsObservableWithTime(ClickInterval);

    public void Init(LessonHeroineGroupModel? group)
    {
        Object.Active = group is not null;
        HeroineId = group?.HeroineId ?? 0;
        if (group is null)
            return;
        heroineIcon.Sprite = heroineIconSpriteList.Get(HeroineId);
        // Kept for Select, which therefore has to come after Init; otherwise the frame would take
        // the colour of the heroine shown before.
        highLightColor = group.HeroineMaster?.ImageColor ?? Color.White;
        completeIcon.Active = group.IsComplete;
        badgeIcon.Active = group.HasUntouchedChapter;
    }

    public void Select(bool isSelect, bool isAtOnce)
    {
        // At once means a tween of 0 seconds. One that isn't chosen goes back to the default
        // colour and to scale 1.
        var (color, scale, time) = (isSelect ? highLightColor : defaultColor, isSelect ? highLightScale : 1, isAtOnce ? 0 : highLightAnimeTime);
        // Frame and button have tweens of their own. Both are stopped first, or a quick second
        // choice would leave old and new ones pulling against each other.
        frame.StopTweens();
        this.StopTweens();
        frame.ColorTo(color, time);
        this.ScaleTo(scale, time);
    }
}

/// <summary>A chapter to play, or one that is still closed.</summary>
public sealed class LessonSelectChapterButton : Component
{
    private const float ClickInterval = 0.5f;

    [Authored] private SceneObject badgeIcon;
    [Authored] private SceneObject lockObject;
    [Authored] private SceneObject unlockObject;
    [Authored] private SceneObject clearImageObj;

    public Observable<Unit> ClickAsObservable => Get<Button>()!.OnClickAsObservableWithTime(ClickInterval);

    public void Init(LessonStageModel? chapter)
    {
        Object.Active = chapter is not null;
        if (chapter is null)
            return;
        (lockObject.Active, unlockObject.Active) = (!chapter.IsUnlock, chapter.IsUnlock);
        (badgeIcon.Active, clearImageObj.Active) = (chapter.IsUntouched, chapter.IsClear);
    }
}

/// <summary>How well a chapter has been learned, what a lesson costs, and the way to the list of what it can drop.</summary>
public sealed class LessonSelectProgress : Component
{
    [Authored] private Label progress;
    [Authored] private SceneObject progressGaugeObj;
    [Authored] private Image progressGaugeFGImage;
    [Authored] private Color progressGaugeNormalColor = Color.White;
    [Authored] private Color progressGaugeCompletedColor = Color.White;
    [Authored] private Color unlockedColor = Color.White;
    [Authored] private Color lockedColor = Color.Black;
    [Authored] private Label stamina;
    [Authored] private Button dropListButton;
    [Authored] private LessonSelectDropListPopup dropListPopup;
    /// <summary>
    /// Holds the watch on the price. Assigning a new one disposes the old, so the former chapter's
    /// cost no longer writes to the label.
    /// </summary>
    private readonly SerialDisposable price = new();
    private LessonStageModel? stage;
    private LessonType lessonType;

    protected override void Created() => this.OnTap(dropListButton, OpenDropList);

    /// <summary>
    /// Called again whenever the page shows another heroine or work, so what depends on the lock is
    /// set both ways and not just switched on.
    /// </summary>
    public void Init(LessonStageModel? stage, LessonType lessonType)
    {
        (this.stage, this.lessonType) = (stage, lessonType);
        Object.Active = stage is not null;
        if (stage is null)
            return;
        var isUnlock = stage.IsUnlock;
        (progressGaugeObj.Active, dropListButton.Object.Active, stamina.Object.Active) = (isUnlock, isUnlock, isUnlock);
        progress.Color = isUnlock ? unlockedColor : lockedColor;
        // A closed chapter keeps only this label. Gauge, price and drop button are hidden above,
        // so their values needn't be set.
        if (!isUnlock)
        {
            progress.Text = "未解放";
            return;
        }
        progress.Text = $"習熟度 {stage.Mastery}%";
        progressGaugeFGImage.FillAmount = stage.Mastery01;
        // Only exactly 100 counts as completed; at 99 the gauge still has its normal colour.
        progressGaugeFGImage.Color = stage.Mastery == 100 ? progressGaugeCompletedColor : progressGaugeNormalColor;
        // A campaign may end while the player looks.
        price.Disposable = this.Watch(stage.GetStamina, cost => stamina.Text = $"LP {cost}");
    }

    private async Task OpenDropList()
    {
        // The local keeps the chapter that was asked for. If Init sets another one during the
        // request, the popup still gets the attribute group that belongs to the drops.
        if (stage is not { } chapter)
            return;
        // Main and Week lessons both send 1 as the kind, Event lessons send 2.
        var drops = await new Api.LessonDropList(lessonType == LessonType.Event ? 2 : 1, chapter.Id, chapter.HeroineId, chapter.ChapterNo).Send();
        PopupManager.Instance.Open(dropListPopup).Init(drops, chapter.AttributeGroupId);
    }
}
