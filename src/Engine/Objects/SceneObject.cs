namespace Engine;

/// <summary>
/// A thing in a scene: a name, a place in the tree, and the components that make it do something. The order of siblings
/// is the order of drawing and of layout.
/// </summary>
public sealed partial class SceneObject : IPlaced
{
    private readonly List<SceneObject> children = [];
    private readonly List<Component> components = [];
    private SceneObject? parent;
    private bool active = true;
    private int layer;

    public SceneObject(string name = "Object") : this(name, Run.Scenes.Active)
    {
        scene!.Add(this);
        ActiveInScene = true;
    }

    /// <summary>An object that belongs to no scene yet: a template's, or one that gets its parent next.</summary>
    internal SceneObject(string name, Scene? scene)
    {
        Name = name;
        this.scene = scene;
        Place = new Placement(this);
    }

    public string Name { get; set; }
    public Placement Place { get; }

    internal bool IsGone { get; private set; }

    /// <summary>The object's own switch; it is active in the scene only if all its parents are too.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || Refuses("switched"))
                return;
            active = value;
            Touch();
            LayoutQueue.Changed(this);
            Reach();
        }
    }

    public bool ActiveInScene { get; private set; }

    /// <summary>One of <see cref="Layers"/>: cameras choose by it what they see.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            if (layer == value)
                return;
            layer = value;
            Touch();
        }
    }

    /// <summary>Sets the layer of the object and of everything below it.</summary>
    public void SetLayer(int value)
    {
        Layer = value;
        foreach (var child in children)
            child.SetLayer(value);
    }

    // Tree

    /// <summary>Keeps the local placement; see <see cref="SetParent"/> to keep the place on screen.</summary>
    public SceneObject? Parent
    {
        get => parent;
        set => SetParent(value, keepOnScreen: false);
    }

    public void SetParent(SceneObject? value, bool keepOnScreen)
    {
        if (value == parent || Refuses("moved"))
            return;
        for (var above = value; above is not null; above = above.parent)
            if (above == this)
                throw new InvalidOperationException($"{Name} can't stand below itself");
        var world = keepOnScreen ? Place.World : default;
        Touch();
        Leave();
        parent = value;
        if (value is not null)
        {
            value.children.Add(this);
            Join(value.scene);
        }
        else if (Run.IsHere)
        {
            Join(Run.Scenes.Active);
            scene!.Add(this);
        }
        Place.Change();
        if (keepOnScreen)
            Place.World = world;
        Touch();
        Run.Drawing.Restructure();
        LayoutQueue.Resized(this);
        Reach();
    }

    private void Leave()
    {
        if (parent is not null)
            parent.children.Remove(this);
        else
            scene?.Remove(this);
    }

    /// <summary>Place among the siblings: the last one is drawn on top.</summary>
    public int SiblingIndex
    {
        get => Siblings.TakeWhile(other => other != this).Count(static other => !other.IsGone);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            var at = 0;
            for (; at < siblings.Count && value > 0; at++)
                value -= siblings[at].IsGone ? 0 : 1;
            siblings.Insert(at, this);
            Touch();
            Run.Drawing.Restructure();
            LayoutQueue.Changed(this);
        }
    }

    /// <summary>The object itself or one below it.</summary>
    public bool IsWithin(SceneObject other)
    {
        for (var at = this; at is not null; at = at.parent)
            if (at == other)
                return true;
        return false;
    }

    public void MoveFirst() => SiblingIndex = 0;
    public void MoveLast() => SiblingIndex = int.MaxValue;

    private List<SceneObject> Siblings => parent?.children ?? scene?.RootList ?? [this];

    public ChildList Children => new(children);

    internal List<SceneObject> ChildList => children;
    internal List<Component> ComponentList => components;

    /// <summary>The canvas that starts at this object, if one does.</summary>
    internal Canvas? Canvas { get; set; }

    /// <summary>Direct child by name; with slashes, a path.</summary>
    public SceneObject? Child(string path)
    {
        var found = this;
        foreach (var name in path.Split('/'))
        {
            found = found.children.Find(child => !child.IsGone && child.Name == name);
            if (found is null)
                return null;
        }
        return found;
    }

    // Components

    public T Add<T>() where T : Component, new()
    {
        var component = new T();
        Attach(component);
        return component;
    }

    public Component Add(Type type)
    {
        var component = (Component)Activator.CreateInstance(type)!;
        Attach(component);
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.IsGone)
                return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new()
    {
        foreach (var component in components)
            if (component is T found && !component.IsGone)
                return found;
        return Add<T>();
    }

    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at is not null; at = at.parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The first such component on the object or below it, in drawing order.</summary>
    public T? GetBelow<T>(bool inactiveToo = false) where T : class
    {
        if (!inactiveToo && !active)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in Children)
            if (child.GetBelow<T>(inactiveToo) is { } found)
                return found;
        return null;
    }

    public List<T> GetAllBelow<T>(bool inactiveToo = false) where T : class
    {
        var found = new List<T>();
        Collect(found, inactiveToo);
        return found;
    }

    private void Collect<T>(List<T> found, bool inactiveToo) where T : class
    {
        if (IsGone || (!inactiveToo && !active))
            return;
        foreach (var component in components)
            if (component is T match && !component.IsGone)
                found.Add(match);
        foreach (var child in children)
            child.Collect(found, inactiveToo);
    }

    private void Attach(Component component)
    {
        foreach (var needed in ComponentType.Of(component).Needs)
            if (!components.Exists(needed.IsInstanceOfType))
                Add(needed);
        component.Object = this;
        components.Add(component);
        Touch();
        Settle(component);
    }

    // Objects that are still being built, as templates and copies, have no hooks running.

    internal void AttachSilently(Component component)
    {
        component.Object = this;
        components.Add(component);
    }

    internal void AdoptSilently(SceneObject child)
    {
        child.parent = this;
        children.Add(child);
    }

    internal void TakeFrom(SceneObject original)
    {
        active = original.active;
        layer = original.layer;
        Place.CopyFrom(original.Place);
    }

    /// <summary>Joins the living: under a parent, or at the top of the active scene.</summary>
    internal void Enter(SceneObject? above, Scene? into = null)
    {
        if (above is not null)
        {
            above.children.Add(this);
            parent = above;
            Join(above.scene);
        }
        else
        {
            into ??= Run.Scenes.Active;
            into.Add(this);
            Join(into);
        }
        Place.Change();
        Touch();
        LayoutQueue.Changed(this);
        Reach();
    }

    /// <summary>The picture has changed here: whoever keeps a recording of this object makes it anew.</summary>
    public void Touch() => Canvas.Above(this)?.Change();

    /// <summary>
    /// Nothing but its blur was seen in the last frame, or a camera keeps it still. What moves without end rests there, so that
    /// nothing is drawn anew, and goes on later from where it stood.
    /// </summary>
    public bool Rests => Canvas.Above(this) is { Rests: true };

    private bool Refuses(string what)
    {
        if (IsGone)
            Run.Log.Warning($"{Name} is destroyed and can't be {what}");
        return IsGone;
    }

    public override string ToString() => $"{Name} (Engine.SceneObject)";
}
