namespace BRIO;

public sealed class NativeCommonManager : SingletonClass<NativeCommonManager>
{
    /// <summary>Minimises the game, which goes on when the player is back. Answers whether the system did it.</summary>
    public bool SuspendApplication() => Run.Application.SendToBackground();
}
