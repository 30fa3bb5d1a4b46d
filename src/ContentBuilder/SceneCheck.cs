/*
 * Finds scene entries whose IsComing flag contradicts the markup files, matching each file's last
 * path segment with the scene's name, case included.
 */
using BRIO;
using Engine;

namespace ContentBuilder;

/// <summary>Compares the scenes that there are with those that the game knows of.</summary>
internal static class SceneCheck
{
    public static IEnumerable<Mistake> Run(Dictionary<string, Markup> files)
    {
        var built = files.Where(static file => file.Value.Tag == "scene").Select(static file => file.Key[(file.Key.LastIndexOf('/') + 1)..]).ToHashSet();
        // Equality catches both mistakes: true with true is built yet still coming, false with
        // false is neither built nor coming.
        return from scene in SceneInfo.Everywhere
               where scene.Scene != SceneType.None && built.Contains(scene.Scene.ToString()) == scene.IsComing
               select new Mistake("src/Game/Framework/Screens/SceneInfo.cs", scene.Line,
                   scene.IsComing ? $"{scene.Scene} is built, and players read that it is still coming" : $"{scene.Scene} has no markup below content/");
    }
}
