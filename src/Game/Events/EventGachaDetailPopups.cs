/*
 * Shows what the event's boxes contain, in two popups that fill the same kind of row through a
 * ScrollAssistant. EventGachaDetailPopup counts what is left in the current box and can go on to
 * the next, while EventGachaDetailAllPopup has a tab for each box and shows full amounts.
 * ConfirmReset is static because the draw screen asks the same question when a box is empty.
 */
namespace BRIO.Menu.Event;

/// <summary>Lists what is left in the event's current box.</summary>
public sealed class EventGachaDetailPopup : BasePopup
{
    private readonly ScrollAssistant<EventGachaDetailListItem> scroll = new();
    [Authored] private Label currentBoxText;
    [Authored] private Label boxQuantitryText;
    [Authored] private Button resetButton;
    [Authored] private ScrollView scrollRect;
    [Authored] private EventGachaDetailListItem listItem;

    private static EventModel Model => EventModel.Instance;

    public void Init()
    {
        // UpdateList is passed on so that the open list changes to the new box after the reset.
        this.OnTap(resetButton, () => ConfirmReset(UpdateList));
        UpdateList();
    }

    /// <summary>Goes on to the next box, if the player wants to.</summary>
    public static void ConfirmReset(Action? onReset)
    {
        var popup = PopupManager.Instance.OpenYesNo("つぎの箱", "つぎの箱をあけますか？", () => UIManager.Instance.Perform(async () =>
        {
            await EventEnd.AtDoor(Model.RequestGachaReset());
            // Comes after the request, so the caller's refresh finds the new box in the model. A
            // failed request leaves the list as it was.
            onReset?.Invoke();
            PopupManager.Instance.OpenOKSS("つぎの箱を、あけました", null);
        }), null, false);
        // OpenYesNo can come back without a popup, and then there are no buttons to name.
        if (!popup.Exists())
            return;
        popup.SetOkButtonText("あける");
        popup.SetNoButtonText("やめる");
    }

    private void UpdateList()
    {
        // This also runs as a callback after a request, when the popup may already be gone.
        if (!this.Exists() || Model.CurrentGachaInfo is not { } box)
            return;
        currentBoxText.Text = $"{box.BoxId}箱目";
        boxQuantitryText.Text = $"{box.CurrentTotalItemQuantity}/{box.TotalMaxItemQuantity}";
        resetButton.Interactable = box.IsReset;
        scroll.Init(scrollRect, listItem);
        scroll.Load(box.GachaItemList.Length, (row, i) => row.Init(box.GachaItemList[i], isCurrentShow: true));
    }
}

/// <summary>The content of each box when it is full.</summary>
public sealed class EventGachaDetailAllPopup : BasePopup
{
    private readonly ScrollAssistant<EventGachaDetailListItem> scroll = new();
    [Authored] private TabManager tabManager;
    [Authored] private OnOffTabButton[] tabButtonList = [];
    [Authored] private ScrollView scrollRect;
    [Authored] private EventGachaDetailListItem listItem;

    public void Init()
    {
        // There must be at least one box, since the first is shown at once.
        var boxes = EventModel.Instance.GachaList;
        for (var i = 0; i < tabButtonList.Length; i++)
        {
            // The tabs are a fixed set. With 3 boxes and 5 tabs the last two are hidden, and the
            // third reads 3箱目～.
            tabButtonList[i].Object.Active = i < boxes.Length;
            // The last one comes again and again.
            tabButtonList[i].SetTextAll($"{i + 1}箱目{(i == boxes.Length - 1 ? "～" : "")}");
        }
        tabManager.OnStart<Component>(0, (index, _, change) =>
        {
            // Tab and box share the same index, so both must keep the same order.
            Show(boxes[index]);
            change();
        });
        Show(boxes[0]);
    }

    private void Show(EventGachaInfoModel box)
    {
        scroll.Init(scrollRect, listItem);
        scroll.Load(box.GachaItemList.Length, (row, i) => row.Init(box.GachaItemList[i], isCurrentShow: false));
    }
}

/// <summary>
/// One row of either popup. For the current box it shows amounts such as 3/10, and marks an item
/// that has run out; for the overview it shows just the 10 and no mark.
/// </summary>
public sealed class EventGachaDetailListItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private SceneObject iconPanelObj;
    [Authored] private Label itemNameText;
    [Authored] private Label itemQuantityText;
    [Authored] private Label gachaQuantityText;
    [Authored] private SceneObject featuredObj;

    public void Init(EventGachaItemModel model, bool isCurrentShow)
    {
        itemIcon.Init(model.Item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        iconPanelObj.Active = isCurrentShow && model.CurrentMaxQuantity == 0;
        (itemNameText.Text, itemQuantityText.Text) = (model.Item.Name, $"×{model.Item.Quantity:#,0}");
        gachaQuantityText.Text = isCurrentShow ? $"{model.CurrentMaxQuantity}/{model.MaxQuantity}" : $"{model.MaxQuantity}";
        featuredObj.Active = model.IsFeatured;
    }
}
