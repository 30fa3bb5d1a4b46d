namespace BRIO;

/// <summary>The icon of any item, with its frame and how many there are.</summary>
public sealed class BasicItemIcon : Component
{
    private const float ClickTime = 0.5f;
    private const float LongPressTime = 0.6f;

    /// <summary>The icon itself, unless given.</summary>
    [Authored] private Button? button;
    [Authored] private Image icon = null!;
    [Authored] private Label quantity = null!;
    [Authored] private Image? frame;
    [Authored] private SceneObject quantityRoot = null!;
    [Authored] private Asset[] assets = [];
    [Authored] private ItemDetailPopup? itemDetailPopup;
    private IDisposable? detailDisposable;
    private IDisposable? quantityUpdateDisposable;

    /// <summary>The picture of a frame that the tables know by its number.</summary>
    public sealed class Asset
    {
        public int Id;
        public Sprite? Background;
    }

    private Button Button => button.Exists() ? button : Get<Button>()!;

    public Observable<Unit> ClickAsObservable => Button.Clicks.AsUnitObservable();
    public Observable<Unit> ClickAsObservableWithTime => Button.OnClickAsObservableWithTime(ClickTime);
    public Observable<float> LongPressAsObservable => Button.OnLongPressAsObservable(LongPressTime);

    /// <summary>Shows an item; without one the icon is hidden.</summary>
    /// <param name="model">The item.</param>
    /// <param name="detailType">The touch that opens the page about the item.</param>
    /// <param name="showFrame">Whether it lies on a frame.</param>
    /// <param name="showQuantity">Whether it says how many there are.</param>
    /// <param name="observeQuantity">Whether that number follows the item.</param>
    public void Init(ItemModel? model, ShowDetailType detailType, bool showFrame, bool showQuantity, bool observeQuantity)
    {
        if (model?.Master is not { } master)
        {
            Object.Active = false;
            return;
        }
        icon.Show(model.IconResourceCmd);
        if (frame.Exists())
        {
            frame.Color = showFrame ? Color.White : Color.White.WithAlpha(0);
            frame.Sprite = Array.Find(assets, asset => asset.Id == master.AssetBg)?.Background;
        }
        quantityRoot.Active = showQuantity;
        quantityUpdateDisposable?.Dispose();
        if (showQuantity && observeQuantity)
            quantityUpdateDisposable = this.Watch(() => model.Quantity, ShowQuantity);
        else if (showQuantity)
            ShowQuantity(model.Quantity);
        SetDetail(model, detailType);
    }

    private void ShowQuantity(int number) => quantity.Text = number.ToString();

    public void SetDetail(ItemModel model, ShowDetailType detailType)
    {
        detailDisposable?.Dispose();
        detailDisposable = detailType switch
        {
            ShowDetailType.Click => ClickAsObservableWithTime.Subscribe(_ => OpenDetail(model)),
            ShowDetailType.LongPress => LongPressAsObservable.Subscribe(_ => OpenDetail(model)),
            _ => null,
        };
    }

    private void OpenDetail(ItemModel model)
    {
        if (itemDetailPopup.Exists())
            PopupManager.Instance.Open(itemDetailPopup).Init(model, false);
    }

    protected override void Destroyed() => detailDisposable?.Dispose();
}
