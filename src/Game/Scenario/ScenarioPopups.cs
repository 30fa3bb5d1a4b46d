namespace BRIO.Menu.Scenario;

/// <summary>Asks whether to skip the rest of the story, which stands still meanwhile.</summary>
public sealed class ScenarioSkipPopup : BasePopup
{
    [Authored] private Button okButton;

    public void Init(Action skipEvent)
    {
        ScenarioManager.Instance.HoldBehind(this);
        this.OnTap(okButton, () =>
        {
            Close();
            skipEvent();
        });
    }
}

/// <summary>Lets the player choose one of up to three answers. The chosen one stays for a moment.</summary>
public sealed class ScenarioSelectPopup : BasePopup
{
    private const float RestTime = 2;

    [Authored] private Grid answers;
    [Authored] private Button[] selectButtons = [];
    [Authored] private Label[] selectText = [];

    private Action<int>? onSelectEvent;

    public void Init(string[] texts, Action<int> onSelect)
    {
        onSelectEvent = onSelect;
        for (var i = 0; i < selectButtons.Length; i++)
        {
            var choice = i;
            selectButtons[i].Object.Active = i < texts.Length;
            selectText[i].Text = texts.ElementAtOrDefault(i) ?? "";
            this.OnTap(selectButtons[i], () => SelectButton(choice));
        }
    }

    public void SelectButton(int selectIndex)
    {
        // The others leave their places free.
        answers.Enabled = false;
        for (var i = 0; i < selectButtons.Length; i++)
        {
            selectButtons[i].Interactable = false;
            if (i != selectIndex)
                selectButtons[i].Object.Active = false;
        }
        this.After(RestTime, () => Close(_ => onSelectEvent?.Invoke(selectIndex)));
    }
}
