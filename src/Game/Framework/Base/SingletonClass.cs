/// <summary>A model or service that a run has once. It is made when it is first asked for.</summary>
public abstract class SingletonClass<T> where T : SingletonClass<T>, new()
{
    private static readonly RunLocal<T?> Slot = new(static () => new T());

    public static T Instance => Slot.Value!;

    /// <summary>Drops the instance with all that it holds; whoever asks next gets a new one.</summary>
    public virtual void Release() => Slot.Value = null;
}
