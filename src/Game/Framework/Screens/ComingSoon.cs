using Quill.AssetBundle;

namespace BRIO;

/// <summary>Stands in for every part of the game that is still being built.</summary>
public static class ComingSoon
{
    /// <summary>Whether this game has the scene at all.</summary>
    public static bool IsBuilt(SceneType scene) => AssetManager.Instance.IsListed(Scenes.PathOf(scene.ToString()));

    public static void Show() => PopupManager.Instance.OpenOK("準備中", "ここはいま、準備をしているところです。\nもうすこしだけお待ちください！", null);
}
