using System.Collections;

namespace BRIO;

/// <summary>Actions that wait, for <see cref="Routine.Start"/>.</summary>
public static class ComponentExtension
{
    /// <summary>After some seconds of game time.</summary>
    public static IEnumerator DelayAction(this Component obj, float waitTime, Action action)
    {
        yield return waitTime;
        action();
    }

    public static IEnumerator DelayAction<T>(this Component obj, float waitTime, Action<T> action, T t) =>
        obj.DelayAction(waitTime, () => action(t));

    public static IEnumerator DelayAction<T>(this Component obj, float waitTime, Action<T, T> action, T t1, T t2) =>
        obj.DelayAction(waitTime, () => action(t1, t2));

    /// <summary>At the end of the frame that is so many from now, this one counted; with 0 at once.</summary>
    public static IEnumerator DelayActionF(this Component obj, int waitFrame, Action action)
    {
        for (; waitFrame >= 1; waitFrame--)
            yield return Routine.EndOfFrame;
        action();
    }

    public static IEnumerator DelayActionF<T>(this Component obj, int waitFrame, Action<T> action, T t) =>
        obj.DelayActionF(waitFrame, () => action(t));

    public static IEnumerator DelayActionF<T>(this Component obj, int waitFrame, Action<T, T> action, T t1, T t2) =>
        obj.DelayActionF(waitFrame, () => action(t1, t2));

    public static string GetClassName(this Component obj) => obj.GetType().FullName!;
}
