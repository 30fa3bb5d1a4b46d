namespace BRIO.Menu.Profile;

/// <summary>The player's own page.</summary>
public sealed class Profile : SceneBase
{
    private readonly ProfileSceneModel model = new();
    [Authored] private ProfilePresenter presenter;

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        UserModelManager.Instance.OnItemUpdated += OnItemUpdated;
        model.RequestIndex(() =>
        {
            presenter.Init(model);
            completedEvent();
        }, error => errorEvent(new SequenceException(error)));
    }

    /// <summary>A new card or title counts here too.</summary>
    private void OnItemUpdated(ItemType[] added, ItemType[] updated)
    {
        if (Array.Exists(added, static type => type is ItemType.Card or ItemType.Degree))
            model.RequestIndex(() => presenter.UpdateView(model), static error => PopupManager.Instance.Error(error));
    }

    protected override void OnRelease() => UserModelManager.Instance.OnItemUpdated -= OnItemUpdated;

    // A scene may go without being closed.
    protected override void Destroyed()
    {
        OnRelease();
        base.Destroyed();
    }
}
