namespace BRIO.Menu.Portal;

/// <summary>What the screens of the heroines' rooms share, and the choice of backgrounds for home.</summary>
public sealed class PortalSceneModel
{
    private const int DefaultBackgroundId = 4;

    /// <summary>What a background is chosen for.</summary>
    public enum BackgroundType { Home = 1, Portal }

    /// <summary>As the server last told it.</summary>
    public PortalBackgroundModel[] BackgroundList { get; private set; } = [];
    public PortalBackgroundModel[] UnlockedBackgroundList => Array.FindAll(BackgroundList, static background => background.IsUnlocked);
    public PortalBackgroundModel? DefaultBackground => Array.Find(BackgroundList, static background => background.BackgroundId == DefaultBackgroundId);

    public void RequestBackgroundList(BackgroundType backgroundType, Action? onCompleted)
    {
        var command = new Api.PortalBackgroundList((int)backgroundType);
        command.Play(() =>
        {
            BackgroundList = Array.ConvertAll(command.ResponseData.background_list, static background => new PortalBackgroundModel(background));
            onCompleted?.Invoke();
        }, static error => PopupManager.Instance.Error(error));
    }

    public void RequestBackgroundUnlock(int managerId, Action? onCompleted)
    {
        var command = new Api.PortalBackgroundUnlock(managerId);
        command.Play(() =>
        {
            UserModelManager.Instance.SetItemData(command.ResponseData.unlock_item);
            onCompleted?.Invoke();
        }, static error => PopupManager.Instance.Error(error));
    }
}
