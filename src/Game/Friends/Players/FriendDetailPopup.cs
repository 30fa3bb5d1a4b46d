namespace BRIO;

/// <summary>Everything about another player, on pages that are made when they are first looked at.</summary>
public sealed class FriendDetailPopup : BasePopup
{
    public sealed class PageInfo
    {
        public SceneObject Root = null!;
        public FriendDetailPageBase Page = null!;
    }

    [Authored] private Button closeButton;
    [Authored] private TabManager tab;
    [Authored] private Button followButton;
    [Authored] private Button followCancelButton;
    [Authored] private SceneObject followInfoRoot;
    [Authored] private SceneObject followObj;
    [Authored] private SceneObject unFollowObj;
    [Authored] private SceneObject followerObj;
    [Authored] private SceneObject unFollowerObj;
    [Authored] private PageInfo[] PageInfoList = [];

    /// <summary>Opens it once the player's detail is there.</summary>
    /// <param name="template">The popup.</param>
    /// <param name="model">The manager on the page.</param>
    /// <param name="onFollowChange">The player has followed them, or no longer does.</param>
    /// <param name="onRemoveFollower">The player has taken them out of the followers.</param>
    public static void Show(FriendDetailPopup template, FriendModel model, Action<bool>? onFollowChange, Action? onRemoveFollower) =>
        PopupManager.Instance.Perform(async () =>
        {
            await model.RequestDetail();
            PopupManager.Instance.Open(template).Init(model, onFollowChange, onRemoveFollower);
        });

    public void Init(FriendModel model, Action<bool>? onFollowChange, Action? onRemoveFollower)
    {
        this.OnTap(closeButton, () => Close());
        tab.OnStart<FriendDetailPageBase>(0, (index, _, change) =>
        {
            if (!tab.HasPage(index))
            {
                var page = PageInfoList[index].Page.Copy(PageInfoList[index].Root);
                page.Init(model);
                page.OnRemoveFollower = onRemoveFollower;
                tab.AddPage(index, page.Object);
            }
            change();
        }, isCallFirstSelect: true);

        followInfoRoot.Active = !model.IsPlayer;
        if (model.IsPlayer)
            return;
        this.OnTap(followButton, () => model.Follow(() => onFollowChange?.Invoke(true)));
        this.OnTap(followCancelButton, () => model.Unfollow(() => onFollowChange?.Invoke(false)));
        this.Watch(() => model.IsFollow, UpdateFollow);
        this.Watch(() => model.IsFollower, SetFollower);
    }

    public void UpdateFollow(bool isFollow)
    {
        followObj.Active = followCancelButton.Object.Active = isFollow;
        unFollowObj.Active = followButton.Object.Active = !isFollow;
    }

    public void SetFollower(bool isFollower) => (followerObj.Active, unFollowerObj.Active) = (isFollower, !isFollower);
}

public abstract class FriendDetailPageBase : Component
{
    /// <summary>The player has taken them out of the followers.</summary>
    public Action? OnRemoveFollower { get; set; }

    public abstract void Init(FriendModel model);
}
