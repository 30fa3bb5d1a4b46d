/// <summary>
/// A component that a run has once: the first that is created registers itself. A class that overrides
/// <see cref="Created"/> or <see cref="Destroyed"/> calls the base.
/// </summary>
public abstract class SingletonComponent<T> : Component where T : SingletonComponent<T>, new()
{
    private static readonly RunLocal<T?> Slot = new();

    /// <summary>None while <see cref="IsValid"/> is false.</summary>
    public static T Instance => Slot.Value!;

    public static bool IsValid => Slot.Value.Exists();

    /// <summary>Makes the instance on an object of its own that outlasts all scenes, unless there is one.</summary>
    public static void CreateInstance() => CreateInstance(typeof(T).FullName!);

    public static void CreateInstance(string objectName)
    {
        if (IsValid)
            return;
        var item = new SceneObject(objectName);
        Run.Scenes.Keep(item);
        Slot.Value = item.Add<T>();
    }

    protected override void Created()
    {
        if (!IsValid)
            Slot.Value = (T)this;
    }

    protected override void Destroyed()
    {
        if (ReferenceEquals(Slot.Value, this))
            Slot.Value = null;
    }
}
