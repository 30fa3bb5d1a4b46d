namespace BRIO;

/// <summary>This version of the game is too old for the server. There is no way past it.</summary>
public sealed class AppUpdatePopup : BasePopup
{
    private const string Path = "Maintenance/AppUpdatePopup";

    [Authored] private Button supportButton;
    [Authored] private Button updateButton;

    public static void Show()
    {
        var popup = PopupManager.Instance.OpenPopupFromResources<AppUpdatePopup>(Path);
        UIManager.Instance.Apply(popup);
        popup.Init();
    }

    public void Init()
    {
        this.OnTap(updateButton, static () => ServiceConfig.Browse(ServiceConfig.Instance.StoreSite));
        this.OnTap(supportButton, SupportMailPopup.Show);
    }
}
