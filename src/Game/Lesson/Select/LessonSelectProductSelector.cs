using BRIO.Menu.Event;

namespace BRIO.Menu.Lesson;

/// <summary>The works in a strip, which keeps the chosen one in sight.</summary>
public sealed class LessonSelectProductSelector : Component
{
    [Authored] private HighlightScroll scroll;
    [Authored] private ScrollView scrollRect;
    [Authored] private LessonSelectProductButton productButton;
    private LessonSelectProductButton[] buttons = [];

    public void Init(LessonProductModel[] productList, CampaignModel campaign, Action<int> onSelect)
    {
        scroll.Init(null);
        buttons = Array.ConvertAll(productList, product =>
        {
            var button = productButton.Copy(scrollRect.Content);
            button.Object.Active = true;
            button.Init(product, campaign);
            scroll.Add(button);
            return button;
        });
        for (var i = 0; i < buttons.Length; i++)
        {
            var index = i;
            buttons[i].ClickAsObservable.Subscribe(_ => onSelect(index)).AddTo(buttons[i]);
        }
    }

    public void Select(int index, bool isAtOnce)
    {
        for (var i = 0; i < buttons.Length; i++)
            buttons[i].Select(i == index);
        if (isAtOnce)
            scroll.SelectIndexImmediate(index);
        else
            scroll.SelectIndex(index);
    }
}

/// <summary>A work by its logo, and what is special about it today.</summary>
public sealed class LessonSelectProductButton : Component
{
    [Authored] private Image productImage;
    [Authored] private SceneObject lockedObject;
    [Authored] private SceneObject completeIcon;
    [Authored] private SceneObject campaignIcon;
    [Authored] private SceneObject eventDropIcon;
    [Authored] private SceneObject badgeIcon;
    [Authored] private SceneObject onObject;
    private CardPicture? logo;

    public Observable<Unit> ClickAsObservable => Get<Button>()!.OnClickAsObservableWithTime(0.5f);

    public void Init(LessonProductModel model, CampaignModel campaign)
    {
        (logo ??= new(productImage)).Show(model.LogoResourceCmd, isFadeIn: true);
        lockedObject.Active = !model.IsOpen;
        badgeIcon.Active = model.IsOpen && model.HasUntouchedChapter;
        completeIcon.Active = model.IsComplete;
        campaignIcon.Active = campaign.FindStaminaReduce(model) is not null;
        eventDropIcon.Active = LessonModel.Instance.DropsEventItems(model);
    }

    public void Select(bool isSelect) => onObject.Active = isSelect;

    protected override void Destroyed() => logo?.Clear();
}
