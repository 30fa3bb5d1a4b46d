namespace Engine;

/// <summary>Scenes come out of markup like every template, and go as a whole.</summary>
public sealed partial class Scenes
{
    /// <summary>Where a scene's template and bundle lie, wherever its source stands.</summary>
    public static string PathOf(string name) => $"Scenes/{name}";

    /// <summary>
    /// Opens the scene's bundle for good, unless it is held open already, then the scene; what goes wrong is told once.
    /// </summary>
    public void Load(string name, bool alone, Action<Scene> done, Action<Exception> failed)
    {
        if (Run.Bundles.IsWhole(PathOf(name)))
            Build();
        else
            Run.Bundles.Open(PathOf(name), Build, failed);

        void Build()
        {
            Scene scene;
            try
            {
                var template = Run.Assets.Find<Template>(PathOf(name)) ?? throw new InvalidOperationException($"The bundle of '{name}' holds no scene");
                scene = Open(name, template, alone);
            }
            catch (Exception e)
            {
                failed(e);
                return;
            }
            done(scene);
        }
    }

    /// <summary>
    /// Builds a scene from its template. Alone, it takes the place of all others, which are gone before its own first
    /// hook; otherwise it joins them.
    /// </summary>
    internal Scene Open(string name, Template template, bool alone)
    {
        if (alone)
            foreach (var old in all.ToArray())
                if (old != lasting)
                    Close(old);
        var scene = new Scene(name);
        all.Add(scene);
        if (alone || Active == lasting)
            Active = scene;
        template.Root.CopyInto(scene);
        return scene;
    }

    /// <summary>Destroys everything in the scene at once.</summary>
    public void Close(Scene scene)
    {
        if (!all.Remove(scene))
            return;
        if (Active == scene)
            Active = all[^1];
        Empty(scene);
    }
}
