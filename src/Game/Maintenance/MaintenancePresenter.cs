namespace BRIO.Maintenance;

public sealed class MaintenancePresenter : Component
{
    [Authored] private MaintenanceView view;

    public void Init()
    {
        // The maintenance may have begun in the middle of a command, which still blocks touches.
        UIManager.Instance.Apply(this);
        view.Init(MaintenanceModel.Instance, TimeManager.Instance.GetCurrentDateTime().Month);
        this.OnTap(view.NewsButton, static () => ServiceConfig.Browse(ServiceConfig.Instance.NewsSite));
        this.OnTap(view.WebButton, static () => ServiceConfig.Browse(ServiceConfig.Instance.OfficialSite));
        this.OnTap(view.TitleButton, static () => GameManager.Instance.Restart());
    }
}
