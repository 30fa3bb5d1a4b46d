namespace BRIO.Menu.Profile;

/// <summary>The player's own page.</summary>
public sealed class Profile : SceneBase
{
    private readonly ProfileSceneModel model = new();
    [Authored] private ProfilePresenter presenter;

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        UserModelManager.Instance.OnItemUpdated += OnItemUpdated;
        ScreenStep.Follow(model.RequestIndex, () =>
        {
            presenter.Init(model);
            completedEvent();
        }, error => errorEvent(error is OperationCanceledException ? null : new SequenceException(error)));
    }

    /// <summary>A new card or title counts here too.</summary>
    private void OnItemUpdated(ItemType[] added, ItemType[] updated)
    {
        if (Array.Exists(added, static type => type is ItemType.Card or ItemType.Degree))
            this.Perform(async () =>
            {
                await model.RequestIndex();
                presenter.UpdateView(model);
            });
    }

    protected override void OnRelease() => UserModelManager.Instance.OnItemUpdated -= OnItemUpdated;

    // A scene may go without being closed.
    protected override void Destroyed()
    {
        OnRelease();
        base.Destroyed();
    }
}
