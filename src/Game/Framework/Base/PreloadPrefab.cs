/*
 * Pools copies of a template so that they can be reused instead of made anew. GetPrefab hands out
 * a free copy or makes one, and Release switches it off and puts it under parentObj to wait. The
 * template's list tracks free and used copies alike, and each copy points back to the template
 * through origin, so a release called on a copy reaches the right list.
 */
using System.Numerics;

namespace Quill;

/// <summary>A template that keeps its copies: it hands out free ones, makes more when there are none, and takes them back.</summary>
public abstract class PreloadPrefab<T> : Component where T : PreloadPrefab<T>
{
    private readonly List<PrefabStatus> loadedLists = [];
    private SceneObject? parentObj;

    /// <summary>On a copy, the template that it belongs to.</summary>
    private T? origin;

    public sealed class PrefabStatus
    {
        public PrefabStatus(T prefab, bool isUsing)
        {
            (Prefab, IsUsing) = (prefab, isUsing);
            // Keeps the object's active state in step with the flag from the start; GetPrefab and
            // Release change both together.
            prefab.Object.Active = isUsing;
        }

        public T Prefab { get; }
        public bool IsUsing { get; internal set; }
    }

    /// <summary>Makes copies in advance.</summary>
    public void Load(SceneObject? trans, int num, bool isUsing)
    {
        for (var i = 0; i < num; i++)
            Add(trans, isUsing);
        // Released copies will wait here too, so a Load without a parent also resets the waiting
        // place to none.
        SetParentObj(trans);
    }

    public void Load(int num, bool isUsing) => Load(null, num, isUsing);

    /// <summary>Sets the object under which free copies wait.</summary>
    public void SetParentObj(SceneObject? trans) => parentObj = trans;

    public T GetPrefab()
    {
        // Free copies may have been destroyed from outside, and must go before the search or one
        // of them could be handed out. Used entries stay until they are released.
        loadedLists.RemoveAll(static status => !status.IsUsing && !status.Prefab.Exists());
        if (loadedLists.Find(static status => !status.IsUsing) is { } free)
        {
            free.IsUsing = true;
            free.Prefab.Object.Active = true;
            return free.Prefab;
        }
        // Counted before the new copy is added: with three entries in the list, the name ends in
        // (3).
        var number = loadedLists.Count;
        var made = Add(null, isUsing: true);
        made.Object.Name = $"{GetType().FullName}({number})";
        return made;
    }

    public T GetPrefab(Vector3 pos, Vector3 rot)
    {
        var prefab = GetPrefab();
        prefab.Place.WorldPosition = pos;
        prefab.Place.Rotation = rot;
        return prefab;
    }

    public T GetPrefab(SceneObject trans, bool worldPositionStay)
    {
        var prefab = GetPrefab();
        // A reused copy still hangs under its waiting place, so it is moved only after it has been
        // handed out.
        prefab.Object.SetParent(trans, worldPositionStay);
        return prefab;
    }

    /// <summary>Gives this copy back.</summary>
    public virtual void Release()
    {
        if (origin.Exists())
            origin.Release((T)this);
    }

    public void Release(T target)
    {
        // On a copy, the call is passed on to the template, whose list has the entry.
        if (origin.Exists())
        {
            origin.Release(target);
            return;
        }
        // A target that this template did not make is ignored.
        if (loadedLists.Find(status => ReferenceEquals(status.Prefab, target)) is not { } status)
            return;
        // Cleared even if the target is destroyed, so that the next GetPrefab can drop its entry.
        status.IsUsing = false;
        if (!target.Exists())
            return;
        target.Object.Parent = parentObj;
        target.Object.Active = false;
    }

    /// <summary>
    /// Destroys copies still in use as well as free ones.
    /// </summary>
    public void UnloadAll()
    {
        foreach (var status in loadedLists)
            if (status.Prefab.Exists())
                status.Prefab.Object.Destroy();
        loadedLists.Clear();
    }

    private T Add(SceneObject? parent, bool isUsing)
    {
        var copy = ((T)this).Copy(parent);
        // Without this link, the copy's own Release would do nothing and it would count as used
        // for good.
        copy.origin = (T)this;
        loadedLists.Add(new PrefabStatus(copy, isUsing));
        return copy;
    }
}
