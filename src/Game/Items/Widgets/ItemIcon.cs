namespace BRIO;

/// <summary>How an icon opens the page about what it shows.</summary>
public enum ShowDetailType { None, Click, LongPress }

/// <summary>Shows whatever a player can get: an item with its frame, or a card.</summary>
public sealed class ItemIcon : Component
{
    [Authored] private BasicItemIcon basicItemIcon;
    [Authored] private CardIcon cardIcon;
    [Authored] private SceneObject expiredObj;

    public CardIcon CardIcon => cardIcon;

    // Taps on the item or the card, whichever is shown, now or later
    public Observable<Unit> ClickAsObservable => basicItemIcon.ClickAsObservable.Merge(cardIcon.ClickAsObservable);
    public Observable<Unit> ClickAsObservableWithTime => basicItemIcon.ClickAsObservableWithTime.Merge(cardIcon.ClickAsObservableWithTime);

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

    private void Show(Component shown)
    {
        expiredObj.Active = false;
        basicItemIcon.Object.Active = shown == (Component)basicItemIcon;
        cardIcon.Object.Active = shown == (Component)cardIcon;
    }
}
