/*
 * Copies object trees in two passes. MakeTree builds the objects with bare components and notes
 * each pair in twins; CopyMembers then fills the components, so a reference to any object or
 * component in the tree finds its twin, even one further down. The copy has no scene and runs no
 * hooks until Enter, which therefore comes after both passes.
 */
using System.Collections;
using System.Numerics;
using System.Reflection;

namespace Engine;

public static class Copying
{
    /// <summary>
    /// A copy of a template or of a living object, under a parent or at top level, with the local placement kept.
    /// References inside the original point into the copy; an inactive object's copy stays inactive.
    /// </summary>
    public static SceneObject Copy(this SceneObject original, SceneObject? parent = null)
    {
        var copy = new Copier().Copy(original);
        copy.Enter(parent);
        return copy;
    }

    internal static SceneObject CopyInto(this SceneObject original, Scene scene)
    {
        var copy = new Copier().Copy(original);
        copy.Enter(null, scene);
        return copy;
    }

    /// <summary>Copies the component's object and hands out the same component of the copy.</summary>
    public static T Copy<T>(this T original, SceneObject? parent = null) where T : Component
    {
        var copier = new Copier();
        var copy = copier.Copy(original.Object);
        copy.Enter(parent);
        // The original must not be gone: such a component gets no twin, and the lookup would
        // throw.
        return copier.Twin(original);
    }

    private sealed class Copier
    {
        /// <summary>
        /// Compared by reference, so two distinct objects that count as equal keep separate twins.
        /// </summary>
        private readonly Dictionary<object, object> twins = new(ReferenceEqualityComparer.Instance);

        public T Twin<T>(T original) where T : class => (T)twins[original];

        public SceneObject Copy(SceneObject original)
        {
            var copy = MakeTree(original);
            // Works on a snapshot, because CopyValue adds further twins while the members are
            // being copied.
            foreach (var (old, twin) in twins.ToArray())
                if (old is Component)
                    CopyMembers(old, twin);
            return copy;
        }

        private SceneObject MakeTree(SceneObject original)
        {
            var copy = new SceneObject(original.Name, null);
            copy.TakeFrom(original);
            (twins[original], twins[original.Place]) = (copy, copy.Place);
            foreach (var component in original.ComponentList)
            {
                if (component.IsGone)
                    continue;
                var twin = (Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!;
                // Needed components are not added here, as they come along from the original's own
                // list; adding them on attaching could double them.
                copy.AttachSilently(twin);
                twins[component] = twin;
            }
            foreach (var child in original.Children)
                copy.AdoptSilently(MakeTree(child));
            return copy;
        }

        private void CopyMembers(object from, object to)
        {
            foreach (var member in Members.Of(from.GetType()).All)
                if (member.IsCopied)
                    member.Set(to, CopyValue(member.Get(from)));
        }

        private object? CopyValue(object? value)
        {
            // These are shared with the original. A struct is taken as it stands, so references
            // inside it are not turned to twins.
            if (value is null or string or Asset or Curve or Delegate || value.GetType().IsValueType)
                return value;
            // Asked before the switch, so that only objects and components outside the copied tree
            // reach its first two cases. Those stay the same reference, or become null once
            // destroyed.
            if (twins.TryGetValue(value, out var twin))
                return twin;
            switch (value)
            {
                case SceneObject item: return item.Exists() ? item : null;
                case Component component: return component.Exists() ? component : null;
                case Array array:
                    // The clone has the right type and length but still the old elements, which
                    // are then replaced one by one.
                    var copy = (Array)array.Clone();
                    for (var i = 0; i < copy.Length; i++)
                        copy.SetValue(CopyValue(copy.GetValue(i)), i);
                    return copy;
                case IList list:
                    var items = (IList)Activator.CreateInstance(value.GetType())!;
                    foreach (var item in list)
                        items.Add(CopyValue(item));
                    return items;
            }
            // Nothing but a constructor with values: such an object never changes and can be shared.
            if (value.GetType().GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) is null)
                return value;
            var record = Activator.CreateInstance(value.GetType(), nonPublic: true)!;
            // Noted before its members are copied: a record that leads back to itself ends here
            // instead of recursing forever, and two holders of one record share one copy.
            twins[value] = record;
            CopyMembers(value, record);
            return record;
        }
    }
}
