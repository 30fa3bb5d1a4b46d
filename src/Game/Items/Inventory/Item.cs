/*
 * Runs the inventory screen, whose pages share one ItemSceneModel. Prepare waits for the item
 * index before it starts the tabs; a page gets the model as it is initialized, and its index then
 * chooses title and tab. When items change elsewhere, the index is requested again and the current
 * page is listed anew, while another page compares list versions when it is initialized.
 */
namespace BRIO.Menu.Item;

/// <summary>The inventory: a page for each way in which items are used.</summary>
public sealed class Item : Screen<Destination>
{
    /// <summary>
    /// Read with the same index as presenterList, so both must keep the same order.
    /// </summary>
    private static readonly string[] Titles = ["消費パラメータ", "消費アイテム", "強化アイテム", "その他"];

    private readonly ItemSceneModel model = new();
    [Authored] private TabManager tab;
    [Authored] private Label title;
    [Authored] private ItemPagePresenterBase[] presenterList = [];
    [Authored] private ItemCompositeUsePopup itemComositeUsePopup;
    [Authored] private ItemUseResultPopup itemUseResultPopup;

    protected override async Task Prepare(Destination to)
    {
        UserModelManager.Instance.FollowItems(this, OnItemUpdated);
        await model.RequestIndex();
        tab.OnStart<Component>(Array.IndexOf(presenterList, CurrentPresenter), static (index, _, _) => SequenceManager.Instance.ChangePresenter(index));
    }

    protected override void OnInitializePresenter(int presenterIndex, Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        // The page reads the model in its own OnInitialize, so it must be set before the base
        // method goes on.
        presenterList[presenterIndex].SetData(model);
        base.OnInitializePresenter(presenterIndex, completedEvent, errorEvent);
    }

    protected override void OnPlayPresenterAnime(int presenterIndex)
    {
        title.Text = Titles[presenterIndex];
        tab.ChangePage(presenterIndex);
    }

    protected override void OnStart()
    {
        if (!model.HasCoinGetItem)
            return;
        var items = model.CoinGetItemList;
        PopupManager.Instance.Open(itemComositeUsePopup).Init(items, () => this.Perform(() => itemUseResultPopup.Use(items)));
    }

    /// <summary>The player got something elsewhere, for example out of the present box.</summary>
    private void OnItemUpdated(ItemType[] added, ItemType[] updated) => this.Perform(async () =>
    {
        await model.RequestIndex();
        // UpdateList and not UpdateIfChanged: the new index has just raised the version anyway.
        if (CurrentPresenter is ItemPagePresenterBase page && page.Exists())
            page.UpdateList();
    });
}
