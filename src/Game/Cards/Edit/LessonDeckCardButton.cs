namespace BRIO;

/// <summary>A place of a lesson deck: the card, how far it has come, and what it can do in lessons.</summary>
public sealed class LessonDeckCardButton : Component
{
    [Authored] private Button button;
    [Authored] private CardIconD icon;
    [Authored] private SceneObject statusObject;
    [Authored] private Label nowLevel;
    [Authored] private Label maxLevel;
    [Authored] private Label skillText;
    [Authored] private Label skillLevel;
    [Authored] private IntimacyIcons intimacyIcons;

    public Observable<Unit> ClickAsObservable => icon.ClickAsObservableWithTime.Merge(button.OnClickAsObservableWithTime(0.5f));

    public void Init(CardModel? model)
    {
        icon.Init(model, ShowDetailType.LongPress);
        statusObject.Active = model is not null;
        if (model is null)
            return;
        nowLevel.Text = $"{model.Level}";
        maxLevel.Text = $"/{model.LimitLevel}";
        skillText.Text = model.LessonSkill.Name;
        skillLevel.Text = $"LV.{model.LessonSkill.Level}";
        intimacyIcons.Init(model);
    }
}

/// <summary>The tab of a lesson deck. Those that are off are smaller.</summary>
public sealed class LessonDeckTabButton : OnOffTabButton
{
    private const float OffScale = 0.8f;

    [Authored] private SceneObject isMainObject;

    protected override void Created() => SetMain(false);

    public void SetMain(bool isMain) => isMainObject.Active = isMain;

    public override void SetOn(bool isOn)
    {
        base.SetOn(isOn);
        Place.Scale = new(isOn ? 1 : OffScale);
    }
}
