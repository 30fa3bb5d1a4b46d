namespace BRIO;

/// <summary>The settings of a blur that covers the screen.</summary>
/// <param name="depth">Cameras below it are blurred.</param>
/// <param name="isBlockRaycasts">Whether it catches touches.</param>
/// <param name="isFallback">Saves power: a plain dark cover stands in for the blur.</param>
/// <param name="fallbackMaxAlpha">How dark that one is.</param>
/// <param name="clickEvent">Called when it is tapped.</param>
public sealed class BlurParam(float depth, bool isBlockRaycasts, bool isFallback, float fallbackMaxAlpha, Action? clickEvent)
{
    public const float DefaultBlurCameraDepth = 5;
    public const float PopupFallbackBlurAlpha = 98 / 255f;

    public float Depth { get; set; } = depth;
    public bool IsBlockRaycasts { get; set; } = isBlockRaycasts;
    public bool IsFallback { get; set; } = isFallback;
    public float FallbackMaxAlpha { get; set; } = fallbackMaxAlpha;
    public Action? ClickEvent { get; set; } = clickEvent;

    /// <summary>Over all screens, under the popups in front.</summary>
    public static BlurParam CreatePopupParam(bool isFallback, Action? clickEvent) =>
        new(CameraManager.Instance.UICamera.Depth + 1, true, isFallback, PopupFallbackBlurAlpha, clickEvent);

    /// <summary>Over the background alone. Saving power, the background stays as it is.</summary>
    public static BlurParam CreateBackgroundParam(bool isFallback) => new(DefaultBlurCameraDepth, false, isFallback, 0, null);
}
