namespace BRIO.Menu.Scenario;

/// <summary>A small panel beside the text: go on by itself, log, skip, hide.</summary>
public sealed class ScenarioMenu : Component
{
    private const float SkipInterval = 0.5f;

    [Authored] private SceneObject menuObject;
    [Authored] private Button skipButton;

    /// <summary>Has two faces, of which it shows one.</summary>
    [Authored] private Button autoButton;
    [Authored] private Button logButton;
    [Authored] private Button hideButton;
    [Authored] private Button menuButton;
    [Authored] private Animator menuAnimator;
    [Authored] private ScenarioLogPopup logPopup;

    private bool isMenuOpen;
    private bool? performanceGoesOn;

    public SceneObject MenuObject => menuObject;
    public Observable<Unit> OnSkipAsObservable => skipButton.OnClickAsObservableWithTime(SkipInterval);
    public Observable<Unit> OnHideAsObservable => hideButton.Clicks.AsUnitObservable();

    /// <summary>Whether the story goes on by itself. This device remembers it for all stories, except of a performance.</summary>
    public bool IsAutoMode
    {
        get => performanceGoesOn ?? GameManager.Instance.SaveData.IsAutoMode;
        set
        {
            if (performanceGoesOn is null)
                GameManager.Instance.SaveData.IsAutoMode = value;
            else
                performanceGoesOn = value;
        }
    }

    public void Initialize(ScenarioSceneModel model, Action<bool> autoEvent)
    {
        var reading = ScenarioModel.Instance.KpiModel;
        this.OnTap(menuButton, () => SetMenuWindow(!isMenuOpen));
        this.OnTap(autoButton, () =>
        {
            IsAutoMode = !IsAutoMode;
            if (IsAutoMode)
                reading.AutoParam = 1;
            autoEvent(IsAutoMode);
        });
        this.OnTap(logButton, () =>
        {
            PopupManager.Instance.Open(logPopup).Init(model);
            reading.LogParam++;
        });
        UIManager.Instance.SetBackButtonEvent(OnBackButtonEvent);
    }

    public void SetAuto(bool isAuto) => IsAutoMode = isAuto;

    /// <summary>A performance goes on by itself, whatever the player has set for stories.</summary>
    public void BeginPerformance() => performanceGoesOn = true;

    public void SetAutoView(bool isAuto)
    {
        foreach (var face in autoButton.Object.Children)
            if (face.Name is "AutoON" or "AutoOFF")
                face.Active = face.Name == "AutoON" == isAuto;
    }

    public void SetMenuWindow(bool isOpen)
    {
        isMenuOpen = isOpen;
        menuAnimator.Trigger(isOpen ? "Open" : "Close");
    }

    /// <summary>The back key closes the panel.</summary>
    public bool OnBackButtonEvent()
    {
        if (!isMenuOpen)
            return false;
        SetMenuWindow(false);
        return true;
    }

    protected override void Destroyed()
    {
        if (UIManager.IsValid)
            UIManager.Instance.SetBackButtonEvent(null);
    }
}
