namespace BRIO.Menu.Scenario;

/// <summary>A popup in front of which the story stands still.</summary>
public abstract class ScenarioPausePopup : BasePopup
{
    /// <summary>Until it begins to close, in whatever way.</summary>
    protected void HoldStory()
    {
        Set(true);
        AddCloseEvent(static _ => Set(false));
    }

    private static void Set(bool isHeld)
    {
        Run.Clock.Scale = isHeld ? 0 : 1;
        // The game may restart meanwhile.
        if (ScenarioManager.IsValid)
            ScenarioManager.Instance.Movie.Pause(isHeld);
    }
}

/// <summary>Asks whether to skip the rest of the story.</summary>
public sealed class ScenarioSkipPopup : ScenarioPausePopup
{
    [Authored] private Button okButton;

    public void Init(Action skipEvent)
    {
        HoldStory();
        this.OnTap(okButton, () =>
        {
            Run.Clock.Scale = 1;
            skipEvent();
            Close();
            if (ScenarioManager.IsValid)
                ScenarioManager.Instance.Movie.Pause(true);
        });
    }
}

/// <summary>Lets the player choose one of up to three answers. The chosen one stays for a moment.</summary>
public sealed class ScenarioSelectPopup : BasePopup
{
    private const float RestTime = 2;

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
        for (var i = 0; i < selectButtons.Length; i++)
        {
            selectButtons[i].Interactable = false;
            if (i != selectIndex)
                selectButtons[i].Object.Active = false;
        }
        this.After(RestTime, () => Close(_ => onSelectEvent?.Invoke(selectIndex)));
    }
}
