namespace BRIO.Menu.Scenario;

public enum ViewEffectLoopType { None, BlackOut, WhiteOut, BlackFilter, Sepia, Recollection, ColorFilter }

public enum ViewEffectType { None, CameraFlash }

/// <summary>What happens to the whole screen.</summary>
public sealed class ScenarioEffect : Component
{
    [Authored] private Image fadeSceneImage;

    public bool IsOverlayEffect => false;

    public void PlayFlash(Action? completedEvent) => completedEvent?.Invoke();
    public void PlayEffect(ViewEffectLoopType type, bool isFadeIn, float time, Action completedEvent) => completedEvent();

    /// <summary>Covers the scene, to change it unseen.</summary>
    public void PlayFadeSceneIn(Color color, float time, Action completedEvent) => Fade(color, 0, 1, time, completedEvent);
    public void PlayFadeSceneOut(Color color, float time, Action completedEvent) => Fade(color, 1, 0, time, completedEvent);

    public void PlayDissolveIn(Action completedEvent) => PlayFadeSceneIn(Color.White, 1, completedEvent);
    public void PlayDissolveOut(Action completedEvent) => PlayFadeSceneOut(Color.White, 0.7f, completedEvent);
    public void SetOverlayEffect(bool isActive, int id) { }
    public void AllDisposable() { }

    private void Fade(Color color, float from, float to, float time, Action completedEvent)
    {
        var group = fadeSceneImage.Get<Group>()!;
        fadeSceneImage.Color = color;
        this.Tween(from, to, time, alpha => group.Alpha = alpha).Ease(Curve.Linear).InRealTime().Then(completedEvent);
    }
}
