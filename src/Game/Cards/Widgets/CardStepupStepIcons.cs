namespace BRIO;

/// <summary>The row of steps above a card's board. While one is completed, two marks play it in the place of the icons.</summary>
public sealed class CardStepupStepIcons : Component
{
    private static readonly Color Quiet = "#A6A6A6".ToColor();

    [Authored] private Label step;
    [Authored] private Image[] icons = [];
    [Authored] private SceneObject animeIconBefore;
    [Authored] private SceneObject animeIconAfter;
    [Authored] private Label animeBeforeStep;
    [Authored] private Label animeAfterStep;

    public void Init(CardModel model, int currentStep)
    {
        step.Text = $"{currentStep + 1}";
        for (var i = 0; i < icons.Length; i++)
            icons[i].Color = i == currentStep ? Color.White : Quiet;
        EndAnime();
    }

    /// <summary>Lets the step that was just done take the place of the one before it.</summary>
    public void SetAnime(int step, bool isCompleted)
    {
        if (isCompleted)
            return;
        EndAnime();
        Show(animeIconBefore, animeBeforeStep, step - 1);
        Show(animeIconAfter, animeAfterStep, step);
        foreach (var hidden in (int[])[step - 1, step - 2])
            if (hidden >= 0 && hidden < icons.Length)
                icons[hidden].Object.Active = false;
    }

    private static void Show(SceneObject icon, Label text, int step)
    {
        icon.Active = true;
        icon.SiblingIndex = Math.Max(0, step);
        text.Text = $"{step}";
    }

    public void EndAnime()
    {
        animeIconBefore.Active = animeIconAfter.Active = false;
        for (var i = 0; i < icons.Length; i++)
        {
            icons[i].Object.SiblingIndex = i;
            icons[i].Object.Active = true;
        }
    }
}
