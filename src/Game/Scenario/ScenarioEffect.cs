/*
 * Covers, tints and wipes the screen for a story, and calls back when each effect is through.
 * Fades of every kind end up in one method that drives the alpha of a group, while wipes go
 * through another that drives the range of a masked material. Both set the first value at once,
 * put their running count into the holder of their family, and set the exact last value before
 * they call back. Coming and going are separate calls, and what lies over the screen between them
 * stays there until the second call.
 */
namespace BRIO.Menu.Scenario;

/// <summary>Screen effects that last until a command ends them.</summary>
public enum ViewEffectLoopType { None, BlackOut, WhiteOut, BlackFilter, Sepia, Recollection, ColorFilter }

public enum ViewEffectType { None, CameraFlash }

/// <summary>
/// The effects on the whole screen. Of each kind of effect the latest one counts: it cancels the one before, which then never calls
/// back. Layers stay as their last effect has left them. Fades go on while a popup holds the time; masks wait.
/// </summary>
public sealed class ScenarioEffect : Component
{
    /// <summary>
    /// The rest comes before the mask begins to go, so a dissolve calls back 0.5 + 0.7 = 1.2
    /// seconds after its way out was asked for.
    /// </summary>
    private const float DissolveInTime = 1, DissolveRestTime = 0.5f, DissolveOutTime = 0.7f;
    private const float SwitchTime = 0.3f;

    private static readonly Color PanelColor = new(0, 0, 0, 128 / 255f);
    private static readonly Color FilterColor = new(0, 1, 0);
    private static readonly Color BlockerColor = new(0, 0, 0, 0.7f);

    /// <summary>Plays the flash of a camera.</summary>
    [Authored] private Animator performanceAnimator;
    [Authored] private Group sepiaCanvasGroup;
    [Authored] private Group monochromeCanvasGroup;
    [Authored] private Image fadeImage;
    /// <summary>
    /// A cover apart from the other one, with its own colour and alpha, though both take turns in
    /// the same holder.
    /// </summary>
    [Authored] private Image fadeSceneImage;
    [Authored] private Group blackPanelCanvasGroup;

    // Masks, whose dark parts are covered first
    [Authored] private Texture switchTexture;
    [Authored] private Texture elapseInTexture;
    [Authored] private Texture elapseOutTexture;

    /// <summary>Is drawn through a mask, by a material that cuts it out.</summary>
    [Authored] private Image dissolveImage;

    /// <summary>Darkens the scene below the mask.</summary>
    [Authored] private Image dissolveBlocker;
    /// <summary>
    /// Shapes the fades alone; masks run evenly. A curve that does not end exactly at 0 or 1 does
    /// no harm, because the last value is set without it.
    /// </summary>
    [Authored] private Curve fadeCurve = Curve.Linear;
    [Authored] private SceneObject overlayEffectParent;
    [Authored] private Template[] overlayEffectList = [];

    /// <summary>
    /// Putting a new subscription into such a holder disposes the one before, which is how an
    /// effect replaces its forerunner.
    /// </summary>
    private readonly SerialDisposable flashDisposable = new();
    /// <summary>
    /// Shared by both covers: a fade of one also stops a running fade of the other, whose alpha
    /// then stays where it was.
    /// </summary>
    private readonly SerialDisposable fadeDisposable = new();
    private readonly SerialDisposable dissolveDisposable = new();
    private readonly SerialDisposable sepiaDisposable = new();
    private readonly SerialDisposable blackDisposable = new();
    private readonly SerialDisposable monochromeDisposable = new();
    private SceneObject? overlayEffectObj;

    /// <summary>Something lies over the whole screen, like the finder of a camera.</summary>
    public bool IsOverlayEffect => overlayEffectObj.Exists();

    public void PlayFlash(Action? completedEvent)
    {
        performanceAnimator.Trigger("Flash");
        // Only the first end that the animator reports counts, so the callback comes once for a
        // flash.
        flashDisposable.Disposable = performanceAnimator.EndAsObservable().Take(1).Subscribe(_ => completedEvent?.Invoke()).AddTo(this);
    }

    /// <summary>
    /// Every path has to reach the callback, since a command may wait for it. Kinds without an
    /// effect therefore call back at once, as does the colour filter, which takes no heed of the
    /// time.
    /// </summary>
    public void PlayEffect(ViewEffectLoopType type, bool isFadeIn, float time, Action completedEvent)
    {
        switch (type)
        {
            case ViewEffectLoopType.BlackOut: Fade(isFadeIn, Color.Black, time, completedEvent); break;
            case ViewEffectLoopType.WhiteOut: Fade(isFadeIn, Color.White, time, completedEvent); break;
            case ViewEffectLoopType.BlackFilter when isFadeIn: PlayBackPanelFadeIn(time, completedEvent); break;
            case ViewEffectLoopType.BlackFilter: PlayBackPanelFadeOut(time, completedEvent); break;
            case ViewEffectLoopType.Sepia when isFadeIn: PlayBackgroundSepiaFadeIn(time, completedEvent); break;
            case ViewEffectLoopType.Sepia: PlayBackgroundSepiaFadeOut(time, completedEvent); break;
            case ViewEffectLoopType.Recollection when isFadeIn: PlayBackgroundMonochromeFadeIn(time, completedEvent); break;
            case ViewEffectLoopType.Recollection: PlayBackgroundMonochromeFadeOut(time, completedEvent); break;
            case ViewEffectLoopType.ColorFilter:
                SetBackPanelColor(isFadeIn ? 1 : 0, FilterColor);
                completedEvent();
                break;
            default: completedEvent(); break;
        }
    }

    // Fades. "In" covers the screen.

    private void Fade(bool isFadeIn, Color color, float time, Action completedEvent)
    {
        if (isFadeIn)
            PlayFadeIn(color, time, completedEvent);
        else
            PlayFadeOut(color, time, completedEvent);
    }

    public void PlayFadeIn(Color color, float time, Action? completedEvent) => Fade(fadeImage, color, 0, 1, time, completedEvent);
    public void PlayFadeOut(Color color, float time, Action? completedEvent) => Fade(fadeImage, color, 1, 0, time, completedEvent);

    /// <summary>Behind this cover the place changes.</summary>
    public void PlayFadeSceneIn(Color color, float time, Action completedEvent) => Fade(fadeSceneImage, color, 0, 1, time, completedEvent);
    public void PlayFadeSceneOut(Color color, float time, Action completedEvent) => Fade(fadeSceneImage, color, 1, 0, time, completedEvent);

    public void PlayBackPanelFadeIn(float time, Action completedEvent)
    {
        // The colour is set anew each time because the colour filter uses the same panel and may
        // have left it green.
        SetBackPanelColor(0, PanelColor);
        Fade(blackDisposable, blackPanelCanvasGroup, 0, 1, time, completedEvent);
    }

    public void PlayBackPanelFadeOut(float time, Action completedEvent)
    {
        SetBackPanelColor(1, PanelColor);
        Fade(blackDisposable, blackPanelCanvasGroup, 1, 0, time, completedEvent);
    }

    public void PlayBackgroundSepiaFadeIn(float time, Action completedEvent) => FadeSepia(0, 1, time, completedEvent);
    public void PlayBackgroundSepiaFadeOut(float time, Action completedEvent) => FadeSepia(1, 0, time, completedEvent);
    public void PlayBackgroundMonochromeFadeIn(float time, Action completedEvent) => FadeMonochrome(0, 1, time, completedEvent);
    public void PlayBackgroundMonochromeFadeOut(float time, Action completedEvent) => FadeMonochrome(1, 0, time, completedEvent);

    private void FadeSepia(float from, float to, float time, Action completedEvent) => Fade(sepiaDisposable, sepiaCanvasGroup, from, to, time, completedEvent);
    private void FadeMonochrome(float from, float to, float time, Action completedEvent) =>
        Fade(monochromeDisposable, monochromeCanvasGroup, from, to, time, completedEvent);

    /// <summary>
    /// The group must have an image beside it, or this fails.
    /// </summary>
    public void SetBackPanelColor(float alpha, Color color) => (blackPanelCanvasGroup.Alpha, blackPanelCanvasGroup.Get<Image>()!.Color) = (alpha, color);

    private void Fade(Image cover, Color color, float from, float to, float time, Action? completedEvent)
    {
        cover.Color = color;
        // Each cover image needs a group on its own object, since the fade changes the group's
        // alpha and leaves the image's colour alone.
        Fade(fadeDisposable, cover.Get<Group>()!, from, to, time, completedEvent);
    }

    private void Fade(SerialDisposable family, Group group, float from, float to, float time, Action? completedEvent)
    {
        // Starts from the given value, whatever the group shows now: a fade-out on a clear screen
        // first covers it fully.
        group.Alpha = from;
        // The curve is read at the counted value and not at the time passed, so a fade-out runs
        // back along the fade-in. If the curve gives 0.2 at 0.5, the alpha is 0.2 when the count
        // is halfway, in both directions.
        family.Disposable = this.NumberCountAsObservable(from, to, time, isRealtime: true).Subscribe(value => group.Alpha = fadeCurve.At(value), _ =>
        {
            group.Alpha = to;
            completedEvent?.Invoke();
        }).AddTo(this);
    }

    // Masks

    public void PlayDissolveIn(Action completedEvent)
    {
        dissolveBlocker.Color = BlockerColor;
        SetMask(elapseInTexture, Color.White);
        Uncover(0, 1, DissolveInTime, completedEvent);
    }

    public void PlayDissolveOut(Action completedEvent) => this.After(DissolveRestTime, () =>
    {
        SetMask(elapseOutTexture, Color.White);
        Uncover(1, 0, DissolveOutTime, completedEvent);
        // The mask has just been set to its full range, so the shade below can go at once.
        dissolveBlocker.Color = Color.Clear;
    });

    /// <summary>Wipes a black cover over the screen.</summary>
    public void PlaySwitchIn(Action completedEvent)
    {
        SetMask(switchTexture, Color.Black);
        Uncover(0, 1, SwitchTime, completedEvent);
    }

    /// <summary>Wipes it on, the way that it came.</summary>
    public void PlaySwitchOut(Action completedEvent)
    {
        // Keeps the mask and colour that the wipe in has set, so it must come after that. A
        // falling range frees last what was covered first; the half turn swaps the sides, so a
        // cover that came from the left also clears from the left.
        dissolveImage.Place.Angle = 180;
        Uncover(1, 0, SwitchTime, completedEvent);
    }

    private void SetMask(Texture mask, Color color)
    {
        // Setting the angle to 0 also undoes the half turn that an earlier wipe out has left.
        dissolveImage.OwnMaterial!.Set("mask", mask);
        (dissolveImage.Color, dissolveImage.Place.Angle) = (color, 0);
    }

    private void Uncover(float from, float to, float time, Action completedEvent)
    {
        SetRange(from);
        // The count passes from 0 to 1. On the way out, from 1 to 0, half the time gives 1 + (0 -
        // 1) * 0.5 = 0.5.
        dissolveDisposable.Disposable = this.CountupAsObservable(time).Subscribe(passed => SetRange(from + (to - from) * passed), _ =>
        {
            SetRange(to);
            completedEvent();
        }).AddTo(this);
    }

    private void SetRange(float range)
    {
        // At 0 the mask covers nothing, so the image is switched off until the range rises again.
        dissolveImage.Enabled = range > 0;
        dissolveImage.OwnMaterial!.Set("range", range);
    }

    /// <summary>Nothing shakes in these stories.</summary>
    public void PlayShake(bool isActive, float time, bool isLoop, Action? completedEvent) => completedEvent?.Invoke();

    // Overlays

    /// <param name="isActive">Whether one is shown; what was shown before goes in any case.</param>
    /// <param name="id">Counted from 1. Any other number is the first.</param>
    public void SetOverlayEffect(bool isActive, int id)
    {
        if (overlayEffectObj.Exists())
            overlayEffectObj.Destroy();
        // Forgets the old overlay even when no new one follows.
        overlayEffectObj = null;
        // With three overlays, 3 gives the last one, while 0 and 4 both give the first. With an
        // empty list nothing is shown.
        if (isActive && overlayEffectList.Length > 0)
            overlayEffectObj = overlayEffectList[id >= 1 && id <= overlayEffectList.Length ? id - 1 : 0].Make(overlayEffectParent);
    }

    /// <summary>Stops whatever is on its way, and leaves it as it is.</summary>
    public void AllDisposable()
    {
        // A new family of effects has to be added here too, or it would run on. The stopped ones
        // do not call back, and an overlay stays.
        SerialDisposable[] families = [flashDisposable, fadeDisposable, dissolveDisposable, sepiaDisposable, blackDisposable, monochromeDisposable];
        foreach (var family in families)
            family.Disposable = null;
    }
}
