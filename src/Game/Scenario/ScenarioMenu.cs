namespace BRIO.Menu.Scenario;

/// <summary>The buttons beside the text: go on by itself, log, skip, hide.</summary>
public sealed class ScenarioMenu : Component
{
    [Authored] private SceneObject menuObject;
    [Authored] private Button skipButton;
    [Authored] private Button autoButton;
    [Authored] private Button hideButton;

    public SceneObject MenuObject => menuObject;
    public Observable<Unit> OnSkipAsObservable => skipButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> OnHideAsObservable => hideButton.Clicks.AsUnitObservable();

    /// <summary>Whether stories go on by themselves. The player's device remembers it.</summary>
    public bool IsAutoMode { get => GameManager.Instance.SaveData.IsAutoMode; set => GameManager.Instance.SaveData.IsAutoMode = value; }

    public void Initialize(ScenarioSceneModel model, Action<bool> autoEvent) => this.OnTap(autoButton, () =>
    {
        IsAutoMode = !IsAutoMode;
        if (IsAutoMode)
            ScenarioModel.Instance.KpiModel.AutoParam = 1;
        autoEvent(IsAutoMode);
    });

    /// <summary>Which of its two faces the button for going on by itself shows.</summary>
    public void SetAutoView(bool isAuto)
    {
        foreach (var face in autoButton.Object.Children)
            if (face.Name is "AutoON" or "AutoOFF")
                face.Active = face.Name == "AutoON" == isAuto;
    }
}
