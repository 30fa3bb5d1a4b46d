namespace BRIO.Maintenance;

public sealed class MaintenancePresenter : Component
{
    private const float ClickInterval = 0.5f;

    [Authored] private MaintenanceView view;

    public void Init()
    {
        // It may have come in the middle of a command, which still blocks touches.
        UIManager.Instance.Apply(this);
        view.Init(MaintenanceModel.Instance, TimeManager.Instance.GetCurrentDateTime().Month);
        Bind(view.NewsButton, static () => ServiceConfig.Browse(ServiceConfig.Instance.NewsSite));
        Bind(view.WebButton, static () => ServiceConfig.Browse(ServiceConfig.Instance.OfficialSite));
        Bind(view.TitleButton, static () => GameManager.Instance.Restart());
    }

    private void Bind(Button button, Action clicked) =>
        button.OnClickAsObservableWithTime(ClickInterval).Subscribe(_ => clicked()).AddTo(this);
}
