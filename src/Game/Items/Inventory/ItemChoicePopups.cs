/*
 * Takes the player from the items a choice box offers to the exchange itself. Show and
 * ShowAsReadOnly request the same list and open the same popup, but only with the first does a tap
 * on an item open the count popup. There the slider sets useBoxCount, and OK sends it. Once items
 * and gifts have been shown, the count popup closes, then the selection popup, and that runs the
 * caller's onClose.
 */
namespace BRIO.Menu.Item;

/// <summary>The items for which a choice box can be exchanged; in the inventory, the player chooses.</summary>
public sealed class ItemChoiceSelectItemPopup : BasePopup
{
    private const string AssetBundleName = "ItemBox/ItemChoiceSelectItemPopup";

    [Authored] private Label titleText;
    [Authored] private Label descriptionText;
    [Authored] private SceneObject ownedBoxItemObj;
    [Authored] private ItemIcon boxItemIcon;
    [Authored] private Label boxItemQuantityText;
    [Authored] private ItemIcon itemIcon;
    [Authored] private SceneObject itemIconHolderTr;
    [Authored] private ItemChoiceCountSelectPopup countSelectPopup;

    public static void Show(ItemSceneModel model, ItemModel boxItemModel, Action onClose) =>
        Open(boxItemModel, (popup, items) => popup.Init(model, boxItemModel, items, onClose));

    /// <summary>
    /// Takes neither model nor close callback, because nothing can be exchanged from here and the
    /// caller has nothing to update.
    /// </summary>
    public static void ShowAsReadOnly(ItemModel boxItemModel) => Open(boxItemModel, (popup, items) => popup.InitAsReadOnly(boxItemModel, items));

    /// <summary>
    /// Requests the list before opening; init decides whether the popup is for choosing or for
    /// reading.
    /// </summary>
    private static void Open(ItemModel boxItemModel, Action<ItemChoiceSelectItemPopup, ItemModel[]> init) => PopupManager.Instance.Perform(async () =>
    {
        var items = await ItemSceneModel.RequestChoiceBoxList(boxItemModel.Id);
        OpenFromAssetBundle<ItemChoiceSelectItemPopup>(AssetBundleName, popup => init(popup, items));
    });

    private void Init(ItemSceneModel model, ItemModel boxItemModel, ItemModel[] items, Action onClose)
    {
        AddCloseEvent(_ => onClose());
        (titleText.Text, descriptionText.Text) = ("アイテム選択", "入手するアイテムを選択してください。");
        boxItemIcon.Init(boxItemModel, ShowDetailType.None, showFrame: false, showQuantity: false);
        // Watched and not set once, because the player's number of boxes can change while this
        // popup is open.
        this.Watch(() => boxItemModel.Quantity, quantity => boxItemQuantityText.Text = $"{quantity:#,0}");
        // Zip pairs each copy with its item by position, so the copies must come in the order of
        // items. The subscription ends with its icon.
        foreach (var (icon, item) in itemIcon.CopyFor(items, itemIconHolderTr).Zip(items))
            icon.ClickAsObservableWithTime.Subscribe(_ => Choose(item)).AddTo(icon);

        // The callback closes this popup too after an exchange. If the player leaves the count
        // popup without one, this popup stays open for another choice.
        void Choose(ItemModel item) => PopupManager.Instance.Open(countSelectPopup).Init(model, boxItemModel, item, () => Close());
    }

    private void InitAsReadOnly(ItemModel boxItemModel, ItemModel[] items)
    {
        (titleText.Text, descriptionText.Text) = ("入手可能アイテム一覧", $"{boxItemModel.Name} で交換可能なアイテム一覧です。");
        ownedBoxItemObj.Active = false;
        itemIcon.CopyFor(items, itemIconHolderTr);
    }
}

/// <summary>Asks how many boxes to exchange for the chosen item.</summary>
public sealed class ItemChoiceCountSelectPopup : BasePopup
{
    /// <summary>
    /// Caps one exchange even if the player has more boxes: with 12,000 the slider ends at 9,999.
    /// </summary>
    private const int MaxCount = 9999;

    [Authored] private Button okButton;
    [Authored] private ItemIcon choiceBoxItemIcon;
    [Authored] private ItemIcon getItemIcon;
    [Authored] private Label getItemNameText;
    [Authored] private Label useBoxQuantityText;
    [Authored] private Label maxBoxQuantityText;
    [Authored] private Slider boxQuantitySlider;
    [Authored] private Button plusButton;
    [Authored] private Button minusButton;
    [Authored] private SceneObject getItemResultGroupObj;
    [Authored] private ItemIcon getItemMiniIcon;
    [Authored] private Label getItemBeforeQuantityText;
    [Authored] private Label getItemAfterQuantityText;
    [Authored] private ItemGetPopupController itemGetPopupController;
    [Authored] private ItemDetailButton itemDetailButton;

    /// <summary>
    /// How many boxes OK will send. It is written only by the slider's subscription, which also
    /// refreshes the texts and buttons.
    /// </summary>
    private int useBoxCount = 1;

    public void Init(ItemSceneModel model, ItemModel boxItemModel, ItemModel getItemModel, Action onItemBoxUsed)
    {
        choiceBoxItemIcon.Init(boxItemModel, ShowDetailType.None, showFrame: false, showQuantity: false);
        getItemIcon.Init(getItemModel, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        // The quantity here is what one box gives, not what the player has. With 3 the name is
        // followed by ×3, with 1 it stands alone.
        getItemNameText.Text = getItemModel.Quantity > 1 ? $"{getItemModel.Name}×{getItemModel.Quantity}" : getItemModel.Name;
        // The numbers before and after are shown only for kinds that are counted; the small icon
        // beside them is set up only then.
        getItemResultGroupObj.Active = IsShowingResultGroupType(getItemModel.Type);
        if (getItemResultGroupObj.Active)
            getItemMiniIcon.Init(getItemModel, ShowDetailType.None, showFrame: false, showQuantity: false);
        itemDetailButton.Init(getItemModel);

        (boxQuantitySlider.WholeNumbers, boxQuantitySlider.Minimum, boxQuantitySlider.Maximum) = (true, 0, Math.Clamp(boxItemModel.Quantity, 0, MaxCount));
        boxQuantitySlider.Values.Subscribe(value =>
        {
            useBoxCount = (int)value;
            UpdateUseCount(boxItemModel, getItemModel);
        }).AddTo(this);
        // The buttons move the slider and nothing else, so a tap and a drag take the same path
        // through the subscription above.
        plusButton.Clicks.Subscribe(_ => boxQuantitySlider.Value++).AddTo(this);
        minusButton.Clicks.Subscribe(_ => boxQuantitySlider.Value--).AddTo(this);
        this.OnTap(okButton, async () =>
        {
            // Sends the count as it is at the tap. The answer holds the item and, apart from it,
            // whatever went to the present box.
            var (item, gifts) = await model.RequestChoiceBoxSelect(boxItemModel.Id, getItemModel, useBoxCount);
            // An item that there was no room for is told only as one that waits in the present box.
            itemGetPopupController.Open(gifts.Length > 0 ? [] : [item], "以下のアイテムを受け取りました",
                () => itemGetPopupController.OpenGift(gifts, () => Close(_ => onItemBoxUsed())));
        });
    }

    /// <summary>
    /// Refreshes all that depends on the count, reading useBoxCount, which must therefore be set
    /// first.
    /// </summary>
    private void UpdateUseCount(ItemModel boxItemModel, ItemModel getItemModel)
    {
        (useBoxQuantityText.Text, maxBoxQuantityText.Text) = ($"{useBoxCount}", $"{boxItemModel.Quantity}");
        // Looked up by type, since getItemModel only says what one box gives. With 20 owned, 3 a
        // box and 4 boxes, the text goes from 20 to 20 + 3 × 4 = 32. The product is taken as long
        // because 300,000 × 9,999 would not fit an int.
        var owned = UserModelManager.Instance.GetItem(getItemModel.TypeId).Quantity;
        (getItemBeforeQuantityText.Text, getItemAfterQuantityText.Text) = ($"{owned:#,0}", $"{owned + (long)getItemModel.Quantity * useBoxCount:#,0}");
        // At 0 there is nothing to exchange or take away. With no boxes at all the maximum is 0
        // too, so plus is off as well.
        okButton.Interactable = minusButton.Interactable = useBoxCount > 0;
        plusButton.Interactable = useBoxCount < boxQuantitySlider.Maximum;
    }

    /// <summary>Whether it is a kind that players count.</summary>
    private static bool IsShowingResultGroupType(ItemType type) => ItemKind.Of(type).IsCounted;
}
