namespace Engine;

/// <summary>Objects that are loaded and unloaded together.</summary>
public sealed class Scene(string name)
{
    public string Name { get; } = name;
    public bool IsLoaded { get; internal set; } = true;
    public ChildList Roots => new(RootList);

    internal List<SceneObject> RootList { get; } = [];

    internal void Add(SceneObject root) => RootList.Add(root);
    internal void Remove(SceneObject root) => RootList.Remove(root);
}

/// <summary>All scenes of a run, and the end of everything in them.</summary>
public sealed partial class Scenes
{
    private readonly List<Scene> all = [];
    private readonly List<object> condemned = [];
    private readonly Scene lasting = new("Lasting");

    public Scenes()
    {
        all.Add(lasting);
        Active = lasting;
    }

    /// <summary>The scene that new objects join: the last one loaded alone, or what is left.</summary>
    public Scene Active { get; private set; }

    /// <summary>Lets an object live on when scenes change.</summary>
    public void Keep(SceneObject root)
    {
        root.Scene?.Remove(root);
        lasting.Add(root);
        root.Join(lasting);
    }

    /// <summary>Destroys whatever does not last. The scenes stay, and stay empty.</summary>
    public void Clear()
    {
        foreach (var scene in all)
            if (scene != lasting)
                foreach (var root in scene.RootList.ToArray())
                    root.Destroy();
    }

    public Scene? Find(string name) => all.Find(scene => scene.Name == name && scene.IsLoaded && scene != lasting);

    /// <summary>An active object anywhere: by name, or by path where the text holds a slash.</summary>
    public SceneObject? FindObject(string path) => FindObjects(path).FirstOrDefault();

    /// <summary>All of that name, in the order of the tree.</summary>
    public IEnumerable<SceneObject> FindObjects(string path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        var roots = all.SelectMany(static scene => scene.RootList).Where(static root => root.Exists());
        var found = roots.SelectMany(root => Search(root, name, rootsOnly: slash >= 0));
        return slash < 0 ? found : found.Select(at => at.Child(path[(slash + 1)..])).OfType<SceneObject>().Where(static child => child.ActiveInScene);
    }

    private static IEnumerable<SceneObject> Search(SceneObject at, string name, bool rootsOnly)
    {
        if (!at.ActiveInScene)
            yield break;
        if (at.Name == name)
            yield return at;
        if (rootsOnly)
            yield break;
        foreach (var child in at.Children)
            foreach (var found in Search(child, name, rootsOnly))
                yield return found;
    }

    internal IReadOnlyList<Scene> All => all;

    internal void Condemn(SceneObject item) => condemned.Add(item);
    internal void Condemn(Component item) => condemned.Add(item);

    /// <summary>Runs the last hooks of all that was destroyed in this frame.</summary>
    internal void Bury()
    {
        for (var i = 0; i < condemned.Count; i++)
        {
            if (condemned[i] is SceneObject item)
                item.Bury();
            else if (condemned[i] is Component component)
                component.Object.Bury(component);
        }
        condemned.Clear();
    }

    internal void End()
    {
        foreach (var scene in all.ToArray())
            Empty(scene);
        Bury();
    }

    private static void Empty(Scene scene)
    {
        scene.IsLoaded = false;
        var roots = scene.RootList.ToArray();
        // All of it counts as absent before the first of its last hooks runs.
        foreach (var root in roots)
            root.Destroy();
        foreach (var root in roots)
            root.DestroyNow();
    }
}
