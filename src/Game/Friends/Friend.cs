/*
 * Runs the tabs of the friend screen, whose presenters share one FriendSceneModel, so that counts
 * and follow states agree between the lists. A tap on a tab asks SequenceManager for the presenter
 * of the same index, so tabs and presenterList must be in the same order.
 */
namespace BRIO.Menu.Friend;

/// <summary>Whom the player follows, who follows them, and whom else there is.</summary>
public sealed class Friend : Screen<Destination>
{
    private readonly FriendSceneModel model = new();
    [Authored] private TabManager tab;
    [Authored] private Label headerText;
    [Authored] private BadgeIcon followerBadge;
    [Authored] private FriendPresenterBase[] presenterList = [];

    protected override Task Prepare(Destination to)
    {
        tab.OnStart<Component>(Array.IndexOf(presenterList, CurrentPresenter), static (index, _, _) => SequenceManager.Instance.ChangePresenter(index));
        this.Watch(static () => NoticeModel.Instance.HasNotice(NoticeId.NewFollower), followerBadge.SetBadge);
        return Task.CompletedTask;
    }

    protected override void OnInitializePresenter(int presenterIndex, Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        // Comes before the base call because Model is null until then, and presenters read it when
        // they initialize.
        presenterList[presenterIndex].SetData(model);
        base.OnInitializePresenter(presenterIndex, completedEvent, errorEvent);
    }

    protected override void OnPlayPresenterAnime(int presenterIndex)
    {
        headerText.Text = presenterList[presenterIndex].HeaderText;
        tab.ChangePage(presenterIndex);
    }
}
