using System.Collections.Concurrent;
using System.Reflection;
using R3;

namespace Engine;

/// <summary>Named like the hooks that receive them.</summary>
internal enum PointerAction { PointerDown, PointerUp, PointerClicked, PointerEntered, PointerLeft, DragBegan, Dragged, DragEnded, WheelTurned }

/// <summary>
/// Receives what fingers do to its object and to all below it. Each event goes to the nearest object that takes its kind
/// (presses, drags or the wheel), as a hook for derived classes and as a stream for everybody else;
/// <c>item.GetOrAdd&lt;PointerTarget&gt;().Downs</c> works on any object that a touch can hit.
/// </summary>
public class PointerTarget : Component
{
    private static readonly ConcurrentDictionary<Type, int> Hooks = new();

    private Subject<PointerEvent>?[]? streams;

    public Observable<PointerEvent> Downs => Stream(PointerAction.PointerDown);

    /// <summary>The end of each press, also after a drag and outside the object.</summary>
    public Observable<PointerEvent> Ups => Stream(PointerAction.PointerUp);

    /// <summary>Pressed and released on the object, without a drag in between.</summary>
    public Observable<PointerEvent> Clicks => Stream(PointerAction.PointerClicked);

    public Observable<PointerEvent> Enters => Stream(PointerAction.PointerEntered);
    public Observable<PointerEvent> Leaves => Stream(PointerAction.PointerLeft);
    public Observable<PointerEvent> DragBegins => Stream(PointerAction.DragBegan);
    public Observable<PointerEvent> Drags => Stream(PointerAction.Dragged);
    public Observable<PointerEvent> DragEnds => Stream(PointerAction.DragEnded);
    public Observable<PointerEvent> WheelTurns => Stream(PointerAction.WheelTurned);

    protected virtual void PointerDown(PointerEvent e) { }
    protected virtual void PointerUp(PointerEvent e) { }
    protected virtual void PointerClicked(PointerEvent e) { }
    protected virtual void PointerEntered(PointerEvent e) { }
    protected virtual void PointerLeft(PointerEvent e) { }

    /// <summary>The finger has moved past the threshold; the event tells where it was just before.</summary>
    protected virtual void DragBegan(PointerEvent e) { }

    protected virtual void Dragged(PointerEvent e) { }
    protected virtual void DragEnded(PointerEvent e) { }
    protected virtual void WheelTurned(PointerEvent e) { }

    /// <summary>A finger has come down where a drag would be this object's.</summary>
    internal virtual void DragAwaited() { }

    /// <summary>Whether the object has a use for the event now; otherwise the next one above is asked.</summary>
    internal virtual bool Takes(PointerAction action) => true;

    /// <summary>Whether the class overrides one of these hooks, or somebody has asked for their streams.</summary>
    internal bool Wants(ReadOnlySpan<PointerAction> actions)
    {
        var hooks = Hooks.GetOrAdd(GetType(), static type => FindHooks(type));
        foreach (var action in actions)
            if ((hooks & 1 << (int)action) != 0 || streams?[(int)action] is not null)
                return Takes(action);
        return false;
    }

    internal virtual void Receive(PointerAction action, in PointerEvent e)
    {
        try
        {
            CallHook(action, e);
        }
        catch (Exception exception)
        {
            Run.Log.Exception(exception);
        }
        streams?[(int)action]?.OnNext(e);
    }

    private void CallHook(PointerAction action, in PointerEvent e)
    {
        switch (action)
        {
            case PointerAction.PointerDown: PointerDown(e); break;
            case PointerAction.PointerUp: PointerUp(e); break;
            case PointerAction.PointerClicked: PointerClicked(e); break;
            case PointerAction.PointerEntered: PointerEntered(e); break;
            case PointerAction.PointerLeft: PointerLeft(e); break;
            case PointerAction.DragBegan: DragBegan(e); break;
            case PointerAction.Dragged: Dragged(e); break;
            case PointerAction.DragEnded: DragEnded(e); break;
            case PointerAction.WheelTurned: WheelTurned(e); break;
        }
    }

    private static int FindHooks(Type type)
    {
        const BindingFlags any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        var found = 0;
        foreach (var action in Enum.GetValues<PointerAction>())
            if (type.GetMethod(action.ToString(), any, [typeof(PointerEvent)])!.DeclaringType != typeof(PointerTarget))
                found |= 1 << (int)action;
        return found;
    }

    private Subject<PointerEvent> Stream(PointerAction action)
    {
        streams ??= new Subject<PointerEvent>?[(int)PointerAction.WheelTurned + 1];
        return streams[(int)action] ??= NewStream<PointerEvent>();
    }

    /// <summary>A stream that completes with this component.</summary>
    private protected Subject<T> NewStream<T>()
    {
        var stream = new Subject<T>();
        Own(Disposable.Create(stream, static ended => ended.OnCompleted()));
        return stream;
    }
}
