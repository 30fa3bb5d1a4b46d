using Quill.AssetBundle;

// Scenes of other areas, so that there is somewhere to go. Whoever builds one deletes it here and in content/Framework/Scenes.

namespace BRIO
{
    /// <summary>A scene that can be left again.</summary>
    public abstract class PlaceholderScene : SceneBase
    {
        public void Go(SceneType scene) => SequenceManager.Instance.ChangeScene(scene, SceneLoadMode.Additive, LoadType.Auto, null);
        public void Ask() => PopupManager.Instance.OpenYesNo("おしらせ", "もう一枚、ひらきますか？", Ask, null, true);
        public void Tell() => AppNotificationModel.CreateDebugNotification();
        public void Back() => SequenceManager.Instance.Back();
        public void Restart() => GameManager.Instance.Restart();
    }
}

namespace BRIO.Menu
{
    public sealed class Main : PlaceholderScene
    {
        protected override void OnStart()
        {
            SequenceManager.Instance.ReleaseAll();
            SequenceManager.Instance.ChangeScene(SceneConfig.DefaultSubSceneType, SceneConfig.DefaultSubScenePresenterIndex, false, SceneLoadMode.Additive, LoadType.Auto, null);
        }
    }
}

namespace BRIO.Menu.Home
{
    public sealed class Home : PlaceholderScene;
}

namespace BRIO.Menu.Friend
{
    public sealed class Friend : PlaceholderScene;
}
