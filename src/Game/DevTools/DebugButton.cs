using Quill;

namespace BRIO;

/// <summary>A button that only a debug game has, over a screen or a popup.</summary>
public sealed class DebugButton : Component
{
    [Authored] private Button button;

    public static void Add(SceneObject place, string text, Action tapped) => Lay<DebugButton>("Debug/DebugButton", place, added =>
    {
        added.button.Text = text;
        added.OnTap(added.button, tapped);
    });

    /// <summary>Loads something for developers and lays it over a screen. In a player's game, and where it can't be had, nothing happens.</summary>
    internal static void Lay<T>(string path, SceneObject place, Action<T> init) where T : Component
    {
        if (!BasicConfig.Instance.IsDebugMode)
            return;
        var template = new PrefabRequestCommand<T>(path);
        template.RequestAsObservable().Subscribe(found => init(found.Copy(place)), static _ => { }).AddTo(place);
        Disposable.Create(() => template.Release(false)).AddTo(place);
    }
}
