namespace BRIO.Menu.Scenario;

/// <summary>A line that is heard, written below the stage.</summary>
public sealed class LiveScenarioSubTitle : Component
{
    private static readonly Color StrangerColor = new(180 / 255f, 180 / 255f, 180 / 255f);

    [Authored] private Label nameText;
    [Authored] private Image nameBGImage;
    [Authored] private float nameBgAlpha = 0.6f;
    [Authored] private Label messageText;
    [Authored] private Animator animator;

    /// <summary>The plate, which grows with the longest line.</summary>
    [Authored] private SceneObject messageTextTr;
    [Authored] private int widthPerLetter = 30;

    /// <param name="master">None for somebody who is no heroine.</param>
    /// <param name="name">May be empty.</param>
    /// <param name="message">The words that are heard.</param>
    public void Show(HeroineMasterModel? master, string name, string message)
    {
        messageTextTr.Place.Width = message.Split('\n').Max(static line => line.Length) * widthPerLetter;
        messageText.Text = message;
        var plate = master?.ImageColor ?? StrangerColor;
        ScenarioNamePlate.Show(nameText, nameBGImage, name, master?.FontColor ?? Color.White, plate.WithAlpha(plate.A * nameBgAlpha));
        animator.Play("Show");
    }

    public void Hide() => animator.Play("Hide");
}
