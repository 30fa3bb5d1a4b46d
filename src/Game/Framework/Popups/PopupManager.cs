using BRIO.Load;

namespace BRIO;

/// <summary>
/// The stack of open popups. The topmost one that wants a blur, and all above it, stand before the blur; the others behind it.
/// </summary>
public sealed class PopupManager : SingletonComponent<PopupManager>
{
    private readonly List<BasePopup> popupList = [];
    private readonly List<BasePopup> removingList = [];
    private TemplatePopupList? templatePopupList;
    private float popupRotateAngle;

    public bool IsOpenPopup => popupList.Count > 0;

    /// <summary>The player reads that something can't be done.</summary>
    public bool IsRefusing => popupList.Exists(static popup => popup is ErrorPopup);

    /// <summary>Everything waits until the player has read what went wrong.</summary>
    public bool IsTellingError => popupList.Exists(static popup => popup is ErrorPopup or YesNoErrorPopup);

    public bool IsLoadedTemplatePopup
    {
        get
        {
            if (!templatePopupList.Exists())
                Run.Log.Warning("TemplatePopupListがロードされていません");
            return templatePopupList.Exists();
        }
    }

    /// <summary>The dialogs are needed before anything is downloaded, to tell why it can't be.</summary>
    public void Initialize() => templatePopupList = Run.Assets.BuiltIn<TemplatePopupList>(TemplatePopupList.Path);

    public T Open<T>(T template) where T : BasePopup => OpenFromInstance(Whole(template).Copy(Object));

    /// <summary>
    /// A popup's template. Screens open without the popups whose files are damaged: only now the player reads so, and whoever wanted
    /// the popup is given up.
    /// </summary>
    public T Whole<T>(T? template) where T : BasePopup
    {
        if (template.Exists())
            return template;
        this.Error(LoadException.DamagedText);
        throw new OperationCanceledException($"{typeof(T).Name} is damaged");
    }

    public T OpenFromInstance<T>(T popupObject) where T : BasePopup
    {
        popupObject.OnInitialize(
            popup =>
            {
                removingList.Remove(popup);
                popup.Object.Destroy();
            },
            popup =>
            {
                Remove(popup);
                UpdateSortingOrder();
            });
        popupObject.Canvas.SortingLayer = SortingLayers.Front;
        popupObject.GetOrAdd<CanvasAspectRevision>();
        Add(popupObject);
        popupObject.Open();
        return popupObject;
    }

    /// <param name="closedEvent">Called when it has faded away.</param>
    /// <param name="fromBackButton">Some popups don't close by the back key, but decide themselves what it does.</param>
    public void CloseTop(Action? closedEvent, bool fromBackButton)
    {
        if (popupList is not [.., var top])
            return;
        if (fromBackButton && !top.IsBackButtonClose)
            top.OnBackButton();
        else
            top.Close(_ => closedEvent?.Invoke());
    }

    /// <summary>Closes one after another. With none open, nothing happens.</summary>
    public void CloseAll(Action? allClosedEvent)
    {
        CloseTop(Step, fromBackButton: false);

        void Step()
        {
            if (IsOpenPopup)
                CloseTop(Step, fromBackButton: false);
            else
                allClosedEvent?.Invoke();
        }
    }

    /// <summary>Drops all popups as they are.</summary>
    public void Release()
    {
        foreach (var popup in Enumerable.Reverse(popupList).Concat(removingList))
            if (popup.Exists())
                popup.Object.Destroy();
        popupList.Clear();
        removingList.Clear();
        templatePopupList = null;
        popupRotateAngle = 0;
    }

    /// <summary>Turns the popups that open from now on.</summary>
    public void SetPopupRotateAngle(float angle) => popupRotateAngle = angle;

    // The stack

    public void Add(BasePopup basePopup)
    {
        basePopup.Object.Parent = Object;
        // An error has to be answered first: only that can be touched while everything else waits.
        var error = popupList.FindIndex(static popup => popup.Canvas.SortingLayer == SortingLayers.Error);
        popupList.Insert(error < 0 ? popupList.Count : error, basePopup);
        UpdateSortingOrder();
        if (popupList.Exists(static popup => popup.BlurFlag))
            UIManager.Instance.EnableBlurObject(BlurParam.CreatePopupParam(GameManager.Instance.SaveData.PowerSaving, PushOutside));
        basePopup.Rotate(popupRotateAngle);
    }

    public void Remove(BasePopup basePopup)
    {
        if (popupList.Remove(basePopup))
            removingList.Add(basePopup);
        UIManager.Instance.DisableCurrentBlurObject();
    }

    public void UpdateSortingOrder()
    {
        var front = Math.Max(0, popupList.FindLastIndex(static popup => popup.BlurFlag));
        for (var i = 0; i < popupList.Count; i++)
        {
            var (layer, camera) = i < front ? (Layers.UI, CameraType.UI) : (Layers.Overlay, CameraType.Overlay);
            popupList[i].Object.SetLayer(layer);
            popupList[i].Canvas.Camera = CameraManager.Instance.GetCamera(camera);
            popupList[i].Canvas.Order = i + 1;
        }
    }

    private void PushOutside()
    {
        if (popupList is [.., var top])
            top.OnPushOutside();
    }

    // The dialogs of every screen. Closing them in any way is an OK; a yes/no that is closed otherwise answers nobody.

    public void OpenOK(string? title, string? message, Action? okEvent)
    {
        if (IsLoadedTemplatePopup)
            Open(templatePopupList!.OkPopup).Init(title, message, okEvent);
    }

    public void OpenOKSS(string? message, Action? okEvent)
    {
        if (IsLoadedTemplatePopup)
            Open(templatePopupList!.OkPopupSS).Init(message, okEvent);
    }

    public void OpenOKSSNotAllowToCloseOutsidePush(string? message, Action? okEvent)
    {
        if (!IsLoadedTemplatePopup)
            return;
        var popup = Open(templatePopupList!.OkPopupSS);
        popup.Init(message, okEvent);
        popup.SetClosePushOutSide(false);
    }

    public YesNoPopup? OpenYesNo(string? title, string? message, Action? yesEvent, Action? noEvent, bool isClosePushOutSide)
    {
        if (!IsLoadedTemplatePopup)
            return null;
        var popup = Open(templatePopupList!.YesNoPopup);
        popup.Init(title, message, yesEvent, noEvent);
        popup.SetClosePushOutSide(isClosePushOutSide);
        return popup;
    }

    public void OpenDownloadConfirm(DownloadModel model, Action? downloadEvent, Action? cancelEvent)
    {
        if (IsLoadedTemplatePopup)
            Open(templatePopupList!.DownloadConfirmPopup).Init(model, downloadEvent, cancelEvent);
    }
}
