/*
 * Loads and unloads one scene by name from two buttons; loading is skipped while Run.Scenes finds
 * the scene, so a tap after it has opened adds no second one.
 */
namespace Quill.AssetBundle.Demo;

/// <summary>Opens a scene beside this one, and closes it.</summary>
public sealed class ExampleDemo : Component
{
    private const string SceneName = "Mvrp";

    [Authored] private Button loadButton;
    [Authored] private Button unloadButton;

    protected override void Started()
    {
        loadButton.Clicks.Subscribe(_ =>
        {
            if (Run.Scenes.Find(SceneName) is null)
                AssetLoader.LoadScene(SceneName);
        }).AddTo(this);
        unloadButton.Clicks.Subscribe(static _ => AssetLoader.UnloadScene(SceneName)).AddTo(this);
    }
}
