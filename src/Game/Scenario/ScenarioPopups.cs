namespace BRIO.Menu.Scenario;

/// <summary>Asks whether to skip the rest.</summary>
public sealed class ScenarioSkipPopup : BasePopup
{
    [Authored] private Button okButton;

    public void Init(Action skipEvent) => this.OnTap(okButton, () =>
    {
        skipEvent();
        Close();
    });
}

/// <summary>Lets the player choose one of up to three answers.</summary>
public sealed class ScenarioSelectPopup : BasePopup
{
    [Authored] private Button[] selectButtons = [];
    [Authored] private Label[] selectText = [];

    public void Init(string[] texts, Action<int> onSelect)
    {
        for (var i = 0; i < selectButtons.Length; i++)
        {
            var choice = i;
            selectButtons[i].Object.Active = i < texts.Length;
            selectText[i].Text = texts.ElementAtOrDefault(i) ?? "";
            this.OnTap(selectButtons[i], () => Close(_ => onSelect(choice)));
        }
    }
}
