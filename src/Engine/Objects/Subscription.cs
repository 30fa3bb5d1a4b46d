using R3;

namespace Engine;

/// <summary>A registration that ends by itself or by being disposed.</summary>
public abstract class Subscription : IDisposable
{
    public bool Ended { get; protected set; }
    public virtual void Dispose() => Ended = true;
}

public static class Ownership
{
    /// <summary>Ends the subscription, tween or load together with its owner.</summary>
    public static T AddTo<T>(this T disposable, Component owner) where T : IDisposable
    {
        owner.Own(disposable);
        return disposable;
    }

    /// <inheritdoc cref="AddTo{T}(T, Component)"/>
    public static T AddTo<T>(this T disposable, SceneObject owner) where T : IDisposable
    {
        owner.GetOrAdd<Owner>().Own(disposable);
        return disposable;
    }
}

/// <summary>Holds what belongs to an object rather than to one of its components.</summary>
internal sealed class Owner : Component;
