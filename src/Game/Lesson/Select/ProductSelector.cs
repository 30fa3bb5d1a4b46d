/*
 * Base classes for a strip of works, from which a kind of work derives its own selector and
 * button. Init copies one button per product and reports taps by index through onSelect. The strip
 * doesn't mark a tapped button itself: the owner decides, then calls Select, which sets the marks
 * and moves the scroll.
 */
using BRIO.Menu.Event;

namespace BRIO.Menu;

/// <summary>Works in a strip, which keeps the chosen one in sight.</summary>
public abstract class ProductSelector<TButton, TProduct> : Component where TButton : ProductButton<TProduct> where TProduct : ProductModel
{
    [Authored] private HighlightScroll scroll;
    [Authored] private ScrollView scrollRect;
    [Authored] private TButton productButton;
    private TButton[] buttons = [];

    /// <summary>
    /// The scroll gets the same callback as the buttons, so onSelect has to cope with an index that
    /// is already chosen.
    /// </summary>
    public void Init(TProduct[] productList, CampaignModel campaign, Action<int> onSelect)
    {
        scroll.Init(onSelect);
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
            // A copy for each lambda, since they would all share i. With three buttons, i ends at
            // 3, and every tap would report 3.
            var index = i;
            buttons[i].ClickAsObservable.Subscribe(_ => onSelect(index)).AddTo(buttons[i]);
        }
    }

    public void Select(int index, bool isAtOnce)
    {
        // Goes through all the buttons, so the one chosen before loses its mark.
        for (var i = 0; i < buttons.Length; i++)
            buttons[i].Select(i == index);
        if (isAtOnce)
            scroll.SelectIndexImmediate(index);
        else
            scroll.SelectIndex(index);
    }
}

/// <summary>A work by its logo, and what is special about it today.</summary>
public abstract class ProductButton<TProduct> : Component where TProduct : ProductModel
{
    [Authored] private Image productImage;
    [Authored] private SceneObject lockedObject;
    [Authored] private SceneObject completeIcon;
    [Authored] private SceneObject campaignIcon;
    [Authored] private SceneObject onObject;

    public Observable<Unit> ClickAsObservable => Get<Button>()!.OnClickAsObservableWithTime(0.5f);

    public abstract void Init(TProduct model, CampaignModel campaign);

    public void Select(bool isSelect) => onObject.Active = isSelect;

    protected void Show(TProduct model, bool isOpen, bool isComplete, bool isCampaign)
    {
        productImage.Show(model.LogoResourceCmd);
        (lockedObject.Active, completeIcon.Active, campaignIcon.Active) = (!isOpen, isComplete, isCampaign);
    }
}
