namespace BRIO;

/// <summary>The blur that covers the screen. The latest setting shows; when it goes, the one before comes back.</summary>
partial class UIManager
{
    private const float BlurFadeTime = 0.3f;

    private readonly Stack<BlurParam> blurStack = [];
    private BlurParam? backgroundBlur;
    private BlurController? prevBlur;

    [Authored] private BlurController? blurTemplate;

    public BlurController? CurrentBlur { get; set; }

    public BlurController? CreateBlurController(bool isMain)
    {
        if (!blurTemplate.Exists())
            return null;
        var blur = blurTemplate.Copy(Object);
        blur.SetMainState(isMain);
        blur.Object.Name = isMain ? "MainBlur" : "SubBlur";
        return blur;
    }

    /// <summary>The blur that covers the background alone. It lies below all other settings and shows when none of them is left.</summary>
    public BlurParam? BackgroundBlur
    {
        get => backgroundBlur;
        set
        {
            var before = Top;
            backgroundBlur = value;
            if (blurStack.Count == 0)
                Follow(before);
        }
    }

    private BlurParam? Top => blurStack.TryPeek(out var top) ? top : backgroundBlur;

    public void EnableBlurObject(BlurParam param)
    {
        var before = Top;
        blurStack.Push(param);
        Show(param, before);
    }

    public void DisableCurrentBlurObject()
    {
        var before = Top;
        blurStack.TryPop(out _);
        Follow(before);
    }

    private void Follow(BlurParam? before)
    {
        if (Top is { } next)
        {
            Show(next, before);
            return;
        }
        FadeOut(CurrentBlur);
        FadeOut(prevBlur);
    }

    /// <summary>Forgets all settings. What shows stays until the next one comes or goes.</summary>
    public void ReleaseBlurStack()
    {
        blurStack.Clear();
        backgroundBlur = null;
    }

    /// <summary>Takes the effect from both covers, to see what lies behind.</summary>
    public void DebugDeleteBlurObject()
    {
        foreach (var blur in new[] { CurrentBlur, prevBlur })
            if (blur.Exists())
                blur.MainBlurObject.BlurImage.Material = null;
    }

    private void Show(BlurParam param, BlurParam? before)
    {
        if (!CurrentBlur.Exists() || !prevBlur.Exists())
            return;
        // A cover that stays where it is just goes on.
        if (before is not null && (before.Depth != param.Depth || before.IsFallback != param.IsFallback))
        {
            prevBlur.TakeOver(CurrentBlur);
            FadeOut(prevBlur);
        }
        CurrentBlur.Init(param);
        CurrentBlur.FadeIn(BlurFadeTime, null);
    }

    private static void FadeOut(BlurController? blur)
    {
        if (blur.Exists())
            blur.FadeOut(BlurFadeTime, () => blur.Object.Active = false);
    }
}
