namespace Engine;

/// <summary>
/// An object, with all below it, from which copies are made. What code writes onto it shows in every later copy.
/// </summary>
public sealed class Template : Asset
{
    public required SceneObject Root { get; init; }

    public SceneObject Make(SceneObject? parent = null) => Root.Copy(parent);

    /// <summary>Makes a copy and hands out the asked component of its outermost object.</summary>
    public T Make<T>(SceneObject? parent = null) where T : class =>
        Make(parent).Get<T>() ?? throw new InvalidOperationException($"{Name} carries no {typeof(T).Name}");
}
