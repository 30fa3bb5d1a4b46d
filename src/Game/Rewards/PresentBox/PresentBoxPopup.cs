namespace BRIO.Menu.PresentBox;

/// <summary>The present box: what waits, and what was taken of late.</summary>
public sealed class PresentBoxPopup : BasePopup
{
    private const int HistoryTab = 1;

    [Authored] private TabManager tabManager;
    [Authored] private PresentBoxPresenter presentPresenter;
    [Authored] private PresentBoxHistoryPresenter historyPresenter;

    /// <summary>Opens it once its first page is there.</summary>
    /// <param name="template">The popup.</param>
    /// <param name="isLimitFilterd">Whether it begins with those that run out.</param>
    /// <param name="onClose">Called when the player has closed the box.</param>
    public static void Show(PresentBoxPopup template, bool isLimitFilterd, Action? onClose) => PopupManager.Instance.Perform(async () =>
    {
        var model = new PresentBoxModel(isLimitFilterd ? PresentTimeFilter.HasLimit : PresentTimeFilter.All);
        try
        {
            await model.RequestIndex();
        }
        catch (Api.NetworkException)
        {
            // Code that waits for the player goes on without the box.
            onClose?.Invoke();
            throw;
        }
        var popup = PopupManager.Instance.Open(template);
        popup.Init(model);
        popup.AddCloseEvent(_ => onClose?.Invoke());
    });

    public void Init(PresentBoxModel model)
    {
        presentPresenter.Init(model);
        presentPresenter.UpdateList();
        tabManager.OnStart<Component>(0, (tab, _, change) => this.Perform(async () =>
        {
            model.ShowFirstPage();
            if (tab == HistoryTab && !historyPresenter.IsInit)
                historyPresenter.Init(model);
            await (tab == HistoryTab ? model.RequestHistory() : presentPresenter.OnChangeTab());
            change();
        }));
        AddCloseEvent(_ =>
        {
            if (model.AddedItemTypeList.Length + model.UpdatedItemTypeList.Length > 0)
                UserModelManager.Instance.OnItemUpdated?.Invoke(model.AddedItemTypeList, model.UpdatedItemTypeList);
        });
    }
}

/// <summary>Some of the presents run out; it leads to them.</summary>
public sealed class PresentTimeLimitAlertPopup : BasePopup
{
    [Authored] private PresentBoxPopup presentBoxPopup;
    [Authored] private Button mainButton;
    [Authored] private Button closeButton;

    /// <param name="onCompleted">The player has seen them, or did not want to.</param>
    public void Init(Action? onCompleted)
    {
        var isLeading = false;
        this.OnTap(mainButton, () =>
        {
            isLeading = true;
            Close();
            PresentBoxPopup.Show(presentBoxPopup, true, onCompleted);
        });
        this.OnTap(closeButton, () => Close());
        AddReleasedEvent(_ =>
        {
            if (!isLeading)
                onCompleted?.Invoke();
        });
    }
}
