namespace BRIO;

/// <summary>How an icon opens the page about what it shows.</summary>
public enum ShowDetailType { None, Click, LongPress }

/// <summary>The icons of items and of cards tell alike what a finger does to them.</summary>
public interface IItemIcon
{
    Observable<Unit> ClickAsObservable { get; }
    Observable<Unit> ClickAsObservableWithTime { get; }
    Observable<float> LongPressAsObservable { get; }
}

/// <summary>Shows whatever a player can get: an item with its frame, or a card.</summary>
public sealed class ItemIcon : Component
{
    [Authored] private BasicItemIcon basicItemIcon;
    [Authored] private CardIcon cardIcon;
    [Authored] private SceneObject expiredObj;
    private IItemIcon? icon;

    public CardIcon CardIcon => cardIcon;

    // Of the icon that is shown
    public Observable<Unit> ClickAsObservable => Icon.ClickAsObservable;
    public Observable<Unit> ClickAsObservableWithTime => Icon.ClickAsObservableWithTime;
    public Observable<float> LongPressAsObservable => Icon.LongPressAsObservable;

    // These two have each other's names; whoever listens to one listens to both.
    public Observable<Unit> CardClickAsObservableWithTime => basicItemIcon.ClickAsObservableWithTime;
    public Observable<Unit> ItemClickAsObservableWithTime => cardIcon.ClickAsObservableWithTime;

    private IItemIcon Icon => icon ?? basicItemIcon;

    public void Init(ItemModel model, ShowDetailType detailType, bool showFrame, bool showQuantity)
    {
        if (model.Card is { } card)
        {
            Init(card, detailType);
            return;
        }
        Show(basicItemIcon);
        basicItemIcon.Init(model, detailType, showFrame, showQuantity, observeQuantity: true);
        expiredObj.Active = model.IsExpiredDateValid;
    }

    public void Init(CardModel model, ShowDetailType detailType)
    {
        Show(cardIcon);
        cardIcon.Init(model, detailType, isNeedFade: false);
    }

    /// <summary>Places a copy of this icon for each item.</summary>
    internal ItemIcon[] CopyFor(ItemModel[] items, SceneObject parent) => Array.ConvertAll(items, item =>
    {
        var icon = this.Copy(parent);
        icon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        return icon;
    });

    private void Show<T>(T shown) where T : Component, IItemIcon
    {
        expiredObj.Active = false;
        basicItemIcon.Object.Active = shown == (Component)basicItemIcon;
        cardIcon.Object.Active = shown == (Component)cardIcon;
        icon = shown;
    }
}
