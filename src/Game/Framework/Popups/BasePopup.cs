namespace BRIO;

/// <summary>
/// A dialog on a canvas of its own, opened through the <see cref="PopupManager"/>. A derived popup fills its widgets in an
/// <c>Init</c> that its caller calls on what <c>Open</c> answered.
/// </summary>
[Needs(typeof(Canvas))]
[Needs(typeof(PopupController))]
public class BasePopup : Component
{
    private const float ClickInterval = 0.5f;

    [Authored] private bool blurFlag = true;
    [Authored] private bool isClosePushOutSide;
    [Authored] private bool isPlayOpenSe = true;
    [Authored] private bool isBackButtonClose = true;
    [Authored] private Button[] closeButtonList = [];

    private PopupController popupController = null!;
    private IDisposable? opening;
    private bool isClosing;

    /// <summary>Whether the screen behind it is blurred.</summary>
    public bool BlurFlag => blurFlag;
    public bool IsBackButtonClose => isBackButtonClose;
    public Canvas Canvas { get; set; } = null!;

    /// <summary>For derived popups.</summary>
    public bool IsInitialized { get; set; }

    /// <summary>Closing begins.</summary>
    public event Action? CloseEvent;

    /// <summary>The popup has faded away.</summary>
    public event Action? ReleasedEvent;

    public virtual void OnInitialize(Action<BasePopup>? releasedEvent, Action<BasePopup>? closeEvent)
    {
        AddReleasedEvent(releasedEvent);
        AddCloseEvent(closeEvent);
        (Canvas, popupController) = (Get<Canvas>()!, Get<PopupController>()!);
        Get<Group>()!.Alpha = 0;
        foreach (var button in closeButtonList)
            button.OnClickAsObservableWithTime(ClickInterval).Subscribe(_ => Close()).AddTo(this);
    }

    public void Open()
    {
        if (isPlayOpenSe)
            Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Popup);
        opening = UIManager.Instance.Block(this);
        popupController.Open();
        this.Once(() => popupController.IsOpenAnimEnd, opening.Dispose);
    }

    /// <summary>Fades it out, whatever it is doing. Both actions are called once, also if it is closing already.</summary>
    public void Close(Action<BasePopup>? releasedEvent = null, Action<BasePopup>? closeEvent = null)
    {
        AddReleasedEvent(releasedEvent);
        if (isClosing)
        {
            closeEvent?.Invoke(this);
            return;
        }
        isClosing = true;
        AddCloseEvent(closeEvent);
        // An error form can be closed while it still opens.
        opening?.Dispose();
        var closing = UIManager.Instance.Block(this);
        popupController.Close();
        this.Once(() => popupController.IsCloseAnimEnd, () =>
        {
            closing.Dispose();
            ReleasedEvent?.Invoke();
        });
        CloseEvent?.Invoke();
    }

    /// <summary>Calls the action once, when closing begins.</summary>
    public void AddCloseEvent(Action<BasePopup>? closeEvent)
    {
        if (closeEvent is null)
            return;
        CloseEvent += CallOnce;

        void CallOnce()
        {
            CloseEvent -= CallOnce;
            closeEvent(this);
        }
    }

    /// <summary>Calls the action once, when it has faded away.</summary>
    public void AddReleasedEvent(Action<BasePopup>? releasedEvent)
    {
        if (releasedEvent is null)
            return;
        ReleasedEvent += CallOnce;

        void CallOnce()
        {
            ReleasedEvent -= CallOnce;
            releasedEvent(this);
        }
    }

    /// <summary>The blur around it was tapped.</summary>
    public virtual void OnPushOutside()
    {
        if (isClosePushOutSide && !GameModel.IsInTutorial)
            Close();
    }

    /// <summary>The back key was pressed, and does not simply close this popup.</summary>
    public virtual void OnBackButton()
    {
    }

    public void SetClosePushOutSide(bool isClose) => isClosePushOutSide = isClose;

    public void Rotate(float angle)
    {
        foreach (var child in Object.Children)
            child.Place.Angle = angle;
    }

    /// <summary>Loads a popup and opens it. If it can't be loaded, none opens.</summary>
    public static void OpenFromAssetBundle<T>(string assetBundleName, Action<T>? onOpen) where T : BasePopup
    {
        var loading = UIManager.Instance.Block(PopupManager.Instance);
        var command = new PrefabRequestCommand<T>(assetBundleName);
        command.RequestAsObservable().Subscribe(template =>
        {
            loading.Dispose();
            var popup = PopupManager.Instance.Open(template);
            popup.AddReleasedEvent(_ => command.Release(false));
            onOpen?.Invoke(popup);
        }, _ => loading.Dispose());
    }
}
