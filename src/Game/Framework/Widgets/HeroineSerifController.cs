namespace BRIO.Menu;

/// <summary>A heroine's speech bubble, with her name in her colours.</summary>
public sealed class HeroineSerifController : Component
{
    private const float FadeTime = 0.3f;
    /// <summary>How far the tail stays from the round corners.</summary>
    private const float CornerWidth = 44;

    [Authored] private Group canvasGroup = null!;
    [Authored] private Label text = null!;
    [Authored] private Label heroineName = null!;
    [Authored] private Image namePlate = null!;
    [Authored] private SceneObject tail = null!;
    private Tween? serifFadeTweener;

    public void Init(int heroineId)
    {
        if (MasterModelManager.Instance.GetHeroine(heroineId) is { } master)
            Init(master);
    }

    /// <summary>Makes the bubble hers, and hides it.</summary>
    public void Init(HeroineMasterModel master)
    {
        heroineName.Text = master.FullName;
        heroineName.Color = master.FontColor;
        namePlate.Color = master.ImageColor;
        Show(false, animation: false);
    }

    /// <summary>Turns the tail to her, who stands so far right of the bubble's middle.</summary>
    public void PointTo(float distance)
    {
        var reach = Math.Max(0, Place.Size.X / 2 - CornerWidth);
        tail.Place.Offset = tail.Place.Offset with { X = Math.Clamp(distance, -reach, reach) };
    }

    public void SetText(string message) => text.Text = message;

    public void Show(bool show, bool animation)
    {
        serifFadeTweener?.Dispose();
        serifFadeTweener = canvasGroup.FadeTo(show ? 1 : 0, animation ? FadeTime : 0);
    }
}
