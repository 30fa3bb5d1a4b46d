namespace BRIO.Menu.Portal;

/// <summary>A screen of the heroines' rooms.</summary>
public abstract class PortalPresenterBase : PresenterBase
{
    public enum BgChangeType
    {
        /// <summary>The background that is set for the screen.</summary>
        Default = 1,

        /// <summary>The room in which the heroine receives the player.</summary>
        ByHeroine,
        DontChange,
    }

    /// <summary>The heroine's place and direction beside the screen.</summary>
    public sealed class Live2DSettings
    {
        public DirectionType Direction;

        /// <summary>The object that marks how far right she stands.</summary>
        public SceneObject? PositionTr;
    }

    [Authored] private BgChangeType bgChangeType = BgChangeType.ByHeroine;
    [Authored] private bool isShowLive2D = true;
    [Authored] private Live2DSettings live2DSettings = new();

    public bool IsShowLive2D => isShowLive2D;
    public Live2DSettings Live2dSettings => live2DSettings;

    // Shared by all screens of the scene
    protected PortalSceneModel Model { get; private set; } = null!;
    protected PortalHeroineController Heroine { get; private set; } = null!;
    protected ScreenShotController ScreenShot { get; private set; } = null!;

    /// <summary>The heroine whose room this is.</summary>
    protected PortalHeroineModel Current => Model.CurrentHeroine!;

    public void SetData(PortalSceneModel model, PortalHeroineController heroine, ScreenShotController screenShot) =>
        (Model, Heroine, ScreenShot) = (model, heroine, screenShot);

    protected override void OnLoadBackground(Action<ResourceCommand<BG.Background>?> completedEvent, Action<Exception> errorEvent)
    {
        if (bgChangeType == BgChangeType.DontChange)
            completedEvent(null);
        else if (bgChangeType == BgChangeType.ByHeroine && Model.CurrentHeroine is { BackgroundDetail: { IsValid: true } room })
            BackgroundManager.Instance.Load(room.BackgroundId, room.NowSubTypeId, completedEvent, errorEvent);
        else
            base.OnLoadBackground(completedEvent, errorEvent);
    }

    /// <summary>The player has received something, and what the screen shows is up to date again.</summary>
    public virtual void OnItemUpdated(ItemType[] added, ItemType[] updated) { }
}
