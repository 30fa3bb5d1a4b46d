namespace BRIO;

public enum TransitionType { Normal, White }

/// <summary>The black or white cover over everything, behind which screens change. It swallows touches.</summary>
public sealed class TransitionManager : SingletonComponent<TransitionManager>
{
    [Authored] private Group canvasGroup;
    [Authored] private Image image;
    [Authored] private Curve fadeCurve = Curve.Linear;
    [Authored] private Canvas canvas;

    private bool isFading;
    private object? lastFade;
    private Silence silence = new();

    protected override void Created()
    {
        base.Created();
        Run.Scenes.Keep(Object);
    }

    public void SetCamera(Camera? camera) => canvas.Camera = camera;

    /// <summary>Covers the screen, and calls back when it is covered; at once if that has begun already.</summary>
    public void FadeIn(TransitionType type, float time, Action? completedEvent = null)
    {
        if (isFading)
        {
            completedEvent?.Invoke();
            return;
        }
        isFading = true;
        silence = new Silence();
        canvasGroup.Interactable = canvasGroup.CatchesTouches = true;
        image.Color = type == TransitionType.White ? Color.White : Color.Black;
        FadeNormal(1, time, completedEvent);
    }

    /// <summary>Takes the cover away, whatever colour it has, and calls back when it is gone; at once if there is none.</summary>
    public void FadeOut(TransitionType type, float time, Action? completedEvent = null)
    {
        if (!isFading)
        {
            completedEvent?.Invoke();
            return;
        }
        isFading = false;
        FadeNormal(0, time, () =>
        {
            if (!isFading)
                canvasGroup.Interactable = canvasGroup.CatchesTouches = false;
            completedEvent?.Invoke();
        });
    }

    /// <summary>Uncovers the screen when the code that covered it has failed on the way.</summary>
    protected override void Updated()
    {
        if (!isFading)
            return;
        silence.Listen();
        if (!silence.IsTooLong)
            return;
        Run.Log.Error("Nobody takes the cover away");
        FadeOut(TransitionType.Normal, 0.3f);
    }

    /// <summary>
    /// Fades from what shows now. Only the latest fade writes; one that it overtook still calls back when its own time is up.
    /// </summary>
    public void FadeNormal(float toAlpha, float time, Action? completedEvent)
    {
        var fade = lastFade = new object();
        this.Tween(canvasGroup.Alpha, toAlpha, time, value =>
        {
            if (fade == lastFade)
                canvasGroup.Alpha = value == toAlpha ? value : fadeCurve.At(value);
        }).Ease(Curve.Linear).InRealTime().Then(() => completedEvent?.Invoke());
    }
}
