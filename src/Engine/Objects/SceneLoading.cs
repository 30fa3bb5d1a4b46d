namespace Engine;

/// <summary>Scenes come out of markup like every template, and go as a whole.</summary>
public sealed partial class Scenes
{
    /// <summary>
    /// Builds a scene from its loaded template. Alone, it takes the place of all others, which are gone before its own
    /// first hook; otherwise it joins them.
    /// </summary>
    public Scene Open(string name, bool alone = true) => Open(name, Run.Assets.Find<Template>($"Scenes/{name}")
        ?? throw new InvalidOperationException($"No scene '{name}' is loaded"), alone);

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
