namespace BRIO.Menu.Item;

/// <summary>Leads to what an item's own page can't tell: what is in a box, or what a ticket is good for. It hides for all others.</summary>
public sealed class ItemDetailButton : Component
{
    [Authored] private Button detailButton;
    [Authored] private WebViewPopup webViewPopup;
    private IDisposable? click;

    public void Init(ItemModel itemModel)
    {
        click?.Dispose();
        detailButton.Object.Active = itemModel.IsItemDetailURLValid || itemModel.IsSpecialDetailValid;
        click = detailButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ => Open(itemModel)).AddTo(this);
    }

    private void Open(ItemModel item)
    {
        if (item.Kind.ShowContents is { } show)
            show(item);
        else if (item.IsGachaDetailURLValid)
            WebViewPopup.Show(webViewPopup, item.GachaDetailURL, "スカウトチケット詳細", null);
        else
            WebViewPopup.Show(webViewPopup, item.ItemBoxDetailURL, $"{item.Name}詳細", null);
    }
}
