namespace BRIO;

/// <summary>Told the new aspect: width divided by height.</summary>
public delegate void ChangeAspectDelegate(float aspect);

/// <summary>Limits how many pixels are drawn, and tells when the window gets another shape.</summary>
public sealed class ScreenManager : SingletonClass<ScreenManager>
{
    private static readonly RunLocal<ChangeAspectDelegate?> Listeners = new();

    public static event ChangeAspectDelegate ChangeAspectEvent
    {
        add => Listeners.Value += value;
        remove => Listeners.Value -= value;
    }

    public void Initialize()
    {
        Run.Screen.Limit = GameModel.MaxResolutionSize;
        Watches.Watch(static () => Run.Screen.Aspect).Subscribe(static aspect => Listeners.Value?.Invoke(aspect));
    }
}
