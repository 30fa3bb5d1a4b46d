namespace BRIO;

/// <summary>
/// A cover that blurs what lies behind it. The main one sits on the blur camera; the other one, on a camera of its own, fades
/// out what the main one showed before.
/// </summary>
public sealed class BlurController : Component
{
    private const float HiddenDepth = -1;
    private const float ClickInterval = 0.5f;

    [Authored] private Canvas canvas;
    [Authored] private Camera ownCamera;
    [Authored] private BlurObject blurObject;
    [Authored] private BlurObject fallbackBlurObject;
    [Authored] private Curve fadeCurve = Curve.Smooth;

    private readonly SerialDisposable touches = new();
    private BlurObject? activeBlurObject;
    private BlurParam? param;
    private bool isMain;
    private Tween? sequence;

    public BlurObject MainBlurObject => blurObject;

    private Camera Eye => isMain ? CameraManager.Instance.BlurCamera : ownCamera;

    /// <summary>One way to look, and what catches touches there.</summary>
    public sealed class BlurObject
    {
        public Image BlurImage { get; set; } = null!;
        public TouchArea GraphicCast { get; set; } = null!;
        public float MaxAlpha { get; set; } = 1;

        public void Init(bool isBlockRaycasts, float maxAlpha)
        {
            BlurImage.Object.Active = true;
            GraphicCast.Object.Active = isBlockRaycasts;
            MaxAlpha = maxAlpha;
        }

        public void Hide()
        {
            BlurImage.Alpha = 0;
            BlurImage.Object.Active = false;
            GraphicCast.Object.Active = false;
        }
    }

    protected override void Created()
    {
        blurObject.Hide();
        fallbackBlurObject.Hide();
        Object.Active = false;
        Own(touches);
    }

    public void SetMainState(bool isMain)
    {
        this.isMain = isMain;
        ownCamera.Object.Active = !isMain;
    }

    /// <summary>Takes on a setting. What shows stays as faint as it is until the next fade.</summary>
    public void Init(BlurParam param)
    {
        Object.Active = true;
        this.param = param;
        canvas.Camera = Eye;
        // Behind a blur all rests anyway.
        Eye.KeepsStill = param.IsFallback;
        activeBlurObject = param.IsFallback ? fallbackBlurObject : blurObject;
        activeBlurObject.Init(param.IsBlockRaycasts, param.IsFallback ? param.FallbackMaxAlpha : 1);
        (param.IsFallback ? blurObject : fallbackBlurObject).Hide();
        touches.Disposable = activeBlurObject.GraphicCast.GetOrAdd<PointerTarget>().Clicks
            .ThrottleFirstFrame(Clock.Frames(ClickInterval))
            .Subscribe(_ => param.ClickEvent?.Invoke());
    }

    /// <summary>Looks like the other one, which vanishes at once.</summary>
    public void TakeOver(BlurController other)
    {
        if (other.param is not { } shown || other.activeBlurObject is not { } veil)
            return;
        Init(shown);
        Eye.Depth = other.Eye.Depth;
        activeBlurObject!.BlurImage.Alpha = veil.BlurImage.Alpha;
        other.sequence?.Stop();
        veil.BlurImage.Alpha = 0;
    }

    public void FadeIn(float duration, Action? completed)
    {
        if (activeBlurObject is null)
            return;
        Eye.Depth = param!.Depth;
        Fade(activeBlurObject.MaxAlpha, duration, completed);
    }

    /// <summary>Lets touches through from now on.</summary>
    public void FadeOut(float duration, Action? completed)
    {
        if (activeBlurObject is null)
        {
            completed?.Invoke();
            return;
        }
        activeBlurObject.GraphicCast.Object.Active = false;
        Fade(0, duration, () =>
        {
            Eye.Depth = HiddenDepth;
            completed?.Invoke();
        });
    }

    private void Fade(float alpha, float duration, Action? completed)
    {
        sequence?.Stop();
        sequence = activeBlurObject!.BlurImage.FadeTo(alpha, duration).Ease(fadeCurve).InRealTime();
        if (completed is not null)
            sequence.Then(completed);
    }
}
