namespace Engine;

/// <summary>Activation and destruction: when which hook runs.</summary>
public sealed partial class SceneObject
{
    private Scene? scene;
    private bool buried;

    public Scene? Scene => scene;

    internal void Join(Scene? value)
    {
        if (scene == value)
            return;
        scene = value;
        foreach (var child in children)
            child.Join(value);
    }

    /// <summary>
    /// Brings activity in line after a switch or a move: whatever becomes active is first created as a whole, parents
    /// first, and then activated.
    /// </summary>
    internal void Reach()
    {
        var reached = active && !IsGone && scene is not null && (parent?.ActiveInScene ?? true);
        if (reached == ActiveInScene)
            return;
        var changed = new List<Component>();
        Spread(reached, changed);
        if (reached)
            foreach (var component in changed)
                Create(component);
        foreach (var component in changed)
            component.Object.Settle(component);
    }

    private void Spread(bool reached, List<Component> changed)
    {
        ActiveInScene = reached;
        changed.AddRange(components);
        foreach (var child in children)
            if (child.active && !child.IsGone)
                child.Spread(reached, changed);
    }

    private static void Create(Component component)
    {
        if (component.IsCreated || component.IsGone || !component.Object.ActiveInScene)
            return;
        component.IsCreated = true;
        Guard(component, Component.CallCreated);
    }

    /// <summary>Calls what is due when a component is added, switched, reached or left.</summary>
    internal void Settle(Component component)
    {
        var live = ActiveInScene && component.Enabled && !component.IsGone;
        if (ActiveInScene)
            Create(component);
        if (live == component.IsLive)
            return;
        component.IsLive = live;
        Touch();
        if (live)
        {
            Run.Current.Components.Join(component);
            Guard(component, Component.CallActivated);
        }
        else
        {
            Guard(component, Component.CallDeactivated);
        }
    }

    internal static void Guard(Component component, Action<Component> hook)
    {
        try
        {
            hook(component);
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
        }
    }

    // Destruction

    /// <summary>The object and all below it count as absent from now on and leave at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsGone)
            return;
        Touch();
        LayoutQueue.Changed(this);
        Vanish();
        Run.Scenes.Condemn(this);
    }

    public void DestroyNow()
    {
        if (!IsGone)
        {
            Touch();
            LayoutQueue.Changed(this);
            Vanish();
        }
        Bury();
    }

    /// <summary>After some seconds of game time.</summary>
    public void Destroy(float seconds) =>
        Run.Current.ScaledTime.CreateTimer(_ => Destroy(), null, TimeSpan.FromSeconds(Math.Max(0, seconds)), Timeout.InfiniteTimeSpan);

    private void Vanish()
    {
        IsGone = true;
        foreach (var component in components)
            component.Vanish();
        foreach (var child in children)
            child.Vanish();
    }

    /// <summary>Runs the last hooks, children last, and takes the object out of the tree.</summary>
    internal void Bury()
    {
        if (buried)
            return;
        Leave();
        Unwind();
    }

    private void Unwind()
    {
        buried = true;
        ActiveInScene = false;
        foreach (var component in components.ToArray())
            End(component);
        foreach (var child in children)
            child.Unwind();
    }

    internal void Remove(Component component)
    {
        if (component.IsGone)
            return;
        Touch();
        component.Vanish();
        Run.Scenes.Condemn(component);
    }

    internal void Bury(Component component)
    {
        if (!buried && components.Remove(component))
            End(component);
    }

    private static void End(Component component)
    {
        if (component.IsLive)
        {
            component.IsLive = false;
            Guard(component, Component.CallDeactivated);
        }
        if (component.IsCreated)
            Guard(component, Component.CallDestroyed);
        component.EndLife();
    }
}
