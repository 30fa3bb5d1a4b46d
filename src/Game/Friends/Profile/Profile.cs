/*
 * Loads the profile before its presenter is set up. It loads again when a card or title is added.
 * UpdateView then fills in the counts and dates, while greeting, titles and badge follow through
 * the presenter's watches.
 */
namespace BRIO.Menu.Profile;

/// <summary>The player's own page.</summary>
public sealed class Profile : Screen<Destination>
{
    private readonly ProfileSceneModel model = new();
    [Authored] private ProfilePresenter presenter;

    protected override async Task Prepare(Destination to)
    {
        UserModelManager.Instance.FollowItems(this, OnItemUpdated);
        await model.RequestIndex();
        presenter.Init(model);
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
}
