using BRIO.Menu.Event;

namespace BRIO.Menu.Recording;

/// <summary>The works in a strip, which keeps the chosen one in sight.</summary>
public sealed class RecordingSelectProductSelector : Component
{
    [Authored] private HighlightScroll scroll;
    [Authored] private ScrollView scrollRect;
    [Authored] private RecordingSelectProductButton productButton;
    private RecordingSelectProductButton[] buttons = [];

    public void Init(RecordingProductModel[] productList, CampaignModel campaign, Action<int> onSelect)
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

/// <summary>A work by its logo.</summary>
public sealed class RecordingSelectProductButton : Component
{
    [Authored] private Image productImage;
    [Authored] private SceneObject lockedObject;
    [Authored] private SceneObject completeIcon;
    [Authored] private SceneObject campaignIcon;
    [Authored] private SceneObject onObject;
    private CardPicture? logo;

    public Observable<Unit> ClickAsObservable => Get<Button>()!.OnClickAsObservableWithTime(0.5f);

    public void Init(RecordingProductModel model, CampaignModel campaign)
    {
        (logo ??= new(productImage)).Show(model.LogoResourceCmd, isFadeIn: true);
        (lockedObject.Active, completeIcon.Active) = (!model.IsUnlock, model.IsCompleted);
        campaignIcon.Active = campaign.FindStaminaReduce(model) is not null;
    }

    public void Select(bool isSelect) => onObject.Active = isSelect;

    protected override void Destroyed() => logo?.Clear();
}
