using R3;

namespace Engine;

/// <summary>
/// A part of an object: something that it does or shows. A class derives from it and overrides the hooks that it needs; fields marked
/// <see cref="AuthoredAttribute"/> are filled from markup before the first hook.
/// </summary>
public abstract class Component : IPlaced
{
    private bool enabled = true;
    private CancellationTokenSource? life;
    private List<IDisposable>? owned;

    public SceneObject Object { get; internal set; } = null!;
    public Placement Place => Object.Place;

    [Authored]
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            Object?.Settle(this);
        }
    }

    /// <summary>Enabled, and active with all parents.</summary>
    public bool IsActive => IsLive && !IsGone;

    internal bool IsGone { get; private set; }
    internal bool IsCreated { get; set; }
    internal bool IsLive { get; set; }
    internal bool HasStarted { get; set; }

    // The engine's way in to the hooks below.
    internal static readonly Action<Component> CallCreated = static c => c.Created();
    internal static readonly Action<Component> CallActivated = static c => c.Activated();
    internal static readonly Action<Component> CallStarted = static c => c.Started();
    internal static readonly Action<Component> CallUpdated = static c => c.Updated();
    internal static readonly Action<Component> CallLateUpdated = static c => c.LateUpdated();
    internal static readonly Action<Component> CallFixedStep = static c => c.FixedStep();
    internal static readonly Action<Component> CallDeactivated = static c => c.Deactivated();
    internal static readonly Action<Component> CallDestroyed = static c => c.Destroyed();

    /// <summary>Once, inside the call that makes the object, or at its first activation.</summary>
    protected virtual void Created() { }

    /// <summary>Right after <see cref="Created"/>, and whenever the component becomes active again.</summary>
    protected virtual void Activated() { }

    /// <summary>Once, in the first frame that finds the component active.</summary>
    protected virtual void Started() { }

    protected virtual void Updated() { }
    protected virtual void LateUpdated() { }

    /// <summary>Zero or more times before a frame's updates, each for the same length of time.</summary>
    protected virtual void FixedStep() { }

    protected virtual void Deactivated() { }

    /// <summary>Once, when a component that was created leaves.</summary>
    protected virtual void Destroyed() { }

    /// <summary>Cancelled when the component is destroyed.</summary>
    public CancellationToken Life
    {
        get
        {
            life ??= new CancellationTokenSource();
            if (IsGone && !life.IsCancellationRequested)
                life.Cancel();
            return life.Token;
        }
    }

    /// <summary>Ends the subscription, load or tween with this component.</summary>
    public void Own(IDisposable disposable)
    {
        if (IsGone)
        {
            disposable.Dispose();
            return;
        }
        owned ??= new List<IDisposable>(4);
        // Owned things that ended by themselves are forgotten when the list would grow.
        if (owned.Count == owned.Capacity)
            owned.RemoveAll(static item => item is Subscription { Ended: true });
        owned.Add(disposable);
    }

    internal IReadOnlyList<IDisposable> Owned => owned ?? [];

    /// <summary>Destroys only this component, at the end of the frame.</summary>
    public void Remove() => Object.Remove(this);

    public T? Get<T>() where T : class => Object.Get<T>();
    public T GetOrAdd<T>() where T : Component, new() => Object.GetOrAdd<T>();

    internal void Vanish()
    {
        IsGone = true;
    }

    /// <summary>Ends all that belongs to this component; its own hooks have run.</summary>
    internal void EndLife()
    {
        End(life, static life => life.Cancel());
        foreach (var item in owned ?? [])
            End(item, static item => item.Dispose());
        owned = null;

        // A component or owned thing that fails at its end leaves none of the others behind.
        static void End<T>(T? item, Action<T> end) where T : class
        {
            try
            {
                if (item is not null)
                    end(item);
            }
            catch (Exception e)
            {
                Run.Log.Exception(e);
            }
        }
    }

    public override string ToString() => $"{Object?.Name} ({GetType().FullName})";
}
