namespace BRIO;

/// <summary>What the screen is covered with. The latest setting shows; when it goes, the one before comes back.</summary>
partial class UIManager
{
    private const float BlurFadeTime = 0.3f;

    private readonly Stack<BlurParam> blurStack = [];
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

    public void EnableBlurObject(BlurParam param)
    {
        var before = blurStack.TryPeek(out var top) ? top : null;
        blurStack.Push(param);
        Show(param, before);
    }

    public void DisableCurrentBlurObject()
    {
        var before = blurStack.TryPop(out var top) ? top : null;
        if (blurStack.TryPeek(out var next))
        {
            Show(next, before);
            return;
        }
        FadeOut(CurrentBlur);
        FadeOut(prevBlur);
    }

    /// <summary>Forgets all settings. What shows stays until the next one comes or goes.</summary>
    public void ReleaseBlurStack() => blurStack.Clear();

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
