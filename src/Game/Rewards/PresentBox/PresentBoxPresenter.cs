/*
 * Runs the list of waiting presents: it turns the buttons of its view into requests to the model
 * and draws the answer as rows. Init comes first, since the requests and the drawing read the
 * model it stores; the popup then calls UpdateList with the first page already there. A new page,
 * a new filter and a change of tab go through OnChangeTab, which requests and then redraws. Taking
 * presents goes from RequestGet to ShowReceiveResult, whose popups lead to RequestRest and last to
 * the caller's redraw.
 */
using BRIO.Sound;

namespace BRIO.Menu.PresentBox;

/// <summary>The presents that wait: taken one by one, or a page at a time.</summary>
public sealed class PresentBoxPresenter : Component
{
    private readonly ScrollAssistant<PresentBoxPresentItem> list = new();

    [Authored] private PresentBoxView view;
    [Authored] private PresentBoxPresentItem item;
    [Authored] private ItemGetPopupController itemGetPopupController;
    [Authored] private PresentFilterPopup filterPopup;
    private PresentBoxModel model = null!;

    public void Init(PresentBoxModel model)
    {
        this.model = model;
        view.Init(model);
        this.Watch(() => (model.CurrentPage, model.PageCount), _ => view.UpdatePage(model));
        view.OnAllGetAsObservable.Subscribe(_ => ReceivePage()).AddTo(this);
        // The popup writes the choice into this same filter object before it calls Reload, so
        // Reload needs no argument.
        view.OnFilterAsObservable.Subscribe(_ => ShowFilterPopup(model.PresentFilter, Reload)).AddTo(this);
        view.OnNextPageAsObservable.Subscribe(_ => Turn(1)).AddTo(this);
        view.OnPrevPageAsObservable.Subscribe(_ => Turn(-1)).AddTo(this);
    }

    public async Task OnChangeTab()
    {
        // If the request throws, UpdateList is not reached and the rows stay as they were.
        await model.RequestIndex();
        UpdateList();
    }

    private void Reload() => this.Perform(OnChangeTab);

    private void Turn(int pages)
    {
        model.MovePage(pages, isPresent: true);
        Reload();
    }

    public void UpdateList()
    {
        list.Init(view.ScrollRect, item);
        list.Load(model.PresentList.Length, (row, i) => row.Init(i, model.PresentList[i], OnRecievePresent));
        ShowWhetherAny(model.PresentList.Length > 0);
    }

    private void ShowWhetherAny(bool isAny)
    {
        view.UpdateButton(isAny);
        view.ShowEmpty(!isAny, model.PresentFilter.IsOn);
        view.UpdateSort(model.PresentFilter);
    }

    /// <summary>Fills the rows anew from the page. A row beyond its end goes.</summary>
    public void UpdateScrollDisp() => list.ForLoop((row, i) =>
    {
        // With 20 rows and 18 presents left, rows 18 and 19 are switched off through their
        // parents.
        var isUsed = i < model.PresentList.Length;
        row.Object.Parent!.Active = isUsed;
        if (isUsed)
            row.Init(i, model.PresentList[i], OnRecievePresent);
    });

    public void OnRecievePresent(int index, PresentModel present) => this.Perform(async () =>
    {
        // Both are read before the request, because the callback compares them with the page as it
        // stands afterwards. On an only page of 5, a new length of 4 removes the one row, while 5
        // again means a present came in and the list is loaded anew.
        var (isOnlyPage, count) = (model.PageCount == 1, model.PresentList.Length);
        ShowReceiveResult(await model.RequestGet([present]), () =>
        {
            if (!isOnlyPage)
                UpdateScrollDisp();
            else if (model.PresentList.Length < count)
            {
                list.RemoveAt(index);
                ShowWhetherAny(model.TotalCount > 0);
            }
            else // Taking it has brought another one.
                UpdateList();
        });
    });

    private void ReceivePage() => this.Perform(async () =>
    {
        if (model.PresentList.Length == 0)
            PopupManager.Instance.OpenOK("", "受け取ることが出来るプレゼントがありません。", null);
        else
            ShowReceiveResult(await model.RequestGet(model.PresentList), UpdateList);
    });

    /// <summary>Tells what came out, or why nothing did.</summary>
    /// <param name="result">The result of taking presents.</param>
    /// <param name="onCompleted">The player has seen it, and the page is fresh. Not called if there was nothing.</param>
    public void ShowReceiveResult(PresentGetResultModel result, Action onCompleted)
    {
        if (!result.IsGet)
        {
            // The limit goes before expiry: if both are set, only the limit is told.
            PopupManager.Instance.OpenOK("", result.HasLimitOver ? "所持上限に達するため\n受け取ることができませんでした。"
                : result.HasExpired ? "期限切れのアイテムのため\n受け取ることができませんでした。\n" : "", null);
            return;
        }
        CriSoundManager.CommonSeManager?.Play(CommonSeType.ItemGet);
        var warning = result.HasLimitOver ? "所持上限に達するため、一部のプレゼントが受け取れませんでした。"
            : result.HasExpired ? "期限切れのため、一部のプレゼントが受け取れませんでした。" : "";
        // The gifts open from the callback of the item popup, and GoOn is reached only through the
        // callback of the gifts.
        itemGetPopupController.OpenPresent(result.GetStatckedItemList, warning, () => itemGetPopupController.OpenGift(result.ItemGetResult?.GiftList, GoOn));

        void GoOn() => this.Perform(async () =>
        {
            // The rest must be there before onCompleted, whose redraw reads PresentList from the
            // model.
            await model.RequestRest();
            onCompleted();
        });
    }

    public void ShowFilterPopup(PresentFilterModel filter, Action? onCompleted) => PresentFilterPopup.Show(filterPopup, filter, onCompleted);
}

/// <summary>A present in the list.</summary>
public sealed class PresentBoxPresentItem : Component
{
    /// <summary>
    /// Holds the row's one tap subscription. Init runs again when a row gets another present, and
    /// setting a new subscription disposes the former, so a tap does not also take the earlier
    /// present.
    /// </summary>
    private readonly SerialDisposable receiving = new();

    [Authored] private ItemIcon itemIcon;
    [Authored] private Label nameText;
    [Authored] private Label descriptionText;
    [Authored] private Label limitText;
    [Authored] private Label dateText;
    [Authored] private Button receiveButton;

    public void Init(int index, PresentModel model, Action<int, PresentModel> onRecieve)
    {
        itemIcon.Init(model.Item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        nameText.Text = $"{model.Item.Name}×{model.Item.Quantity:#,0}";
        descriptionText.Text = model.Description;
        dateText.Text = $"獲得日時 {TimeManager.GetDateTimeFromUnixTime(model.GetAt):M/dd HH:mm}";
        // A LimitAt of 0 stands for no limit and leaves the text empty.
        limitText.Text = model.LimitAt == 0 ? ""
            : $"あと{TimeManager.Instance.GetTimeToTargetTimeString(model.LimitAt, TimeStringType.Days, TimeStringType.Minutes, "{0}{1}")}";
        receiving.AddTo(this);
        receiving.Disposable = receiveButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ => onRecieve(index, model));
    }
}
