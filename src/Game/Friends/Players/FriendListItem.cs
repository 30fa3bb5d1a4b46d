/*
 * Shows one player in a row that can be filled again for another. The longer Init writes the texts
 * once and watches the follow states, so a change made on the detail popup shows here too. The
 * Init with a FriendSceneModel builds on it and adds the buttons that send requests and adjust
 * that model's counts. Subscriptions go into shown, which ties them to the player on display.
 */
using BRIO.Menu.Friend;

namespace BRIO;

/// <summary>Another player in a list. It fades in once all its pictures are there.</summary>
public sealed class FriendListItem : Component
{
    private const float FadeTime = 0.4f;

    private readonly CompositeDisposable shown = [];
    private int loading;

    [Authored] private Group canvasGroup;
    [Authored] private Image cardIcon;
    [Authored] private Label rank;
    [Authored] private Label playerName;
    [Authored] private Label message;
    [Authored] private Label lastLogin;
    [Authored] private Button detailButton;
    [Authored] private Button followButton;
    [Authored] private Button followCancelButton;
    [Authored] private Button followerRemoveButton;
    [Authored] private SceneObject followObj;
    [Authored] private SceneObject unFollowObj;
    [Authored] private SceneObject followerObj;
    [Authored] private SceneObject unFollowerObj;
    [Authored] private DegreeIcon[] degreeList = [];
    [Authored] private FriendDetailPopup detailPopup;

    /// <summary>Shows a player. What their page changes comes back through the callbacks.</summary>
    public void Init(FriendModel friend, Action<bool>? onFollowChange, Action? onFollowerRemove)
    {
        // Ends the watches and taps of the player shown before; without this, one tap would act
        // for both. Clear leaves the collection usable, whereas Dispose would end whatever is
        // added later.
        shown.Clear();
        (rank.Text, playerName.Text, message.Text) = ($"{friend.Rank}", friend.Name, friend.Message);
        lastLogin.Text = $"最終ログイン\n{friend.GetLastLoingText()}";
        LoadPictures(friend);
        shown.Add(this.Watch(() => friend.IsFollow, isFollow =>
        {
            followObj.Active = followCancelButton.Object.Active = isFollow;
            unFollowObj.Active = followButton.Object.Active = !isFollow;
        }));
        shown.Add(this.Watch(() => friend.IsFollower, isFollower => (followerObj.Active, unFollowerObj.Active) = (isFollower, !isFollower)));
        followerRemoveButton.Object.Active = false;
        OnTap(detailButton, () => FriendDetailPopup.Show(detailPopup, friend, onFollowChange, onFollowerRemove));
    }

    /// <summary>The same with buttons that work, and keep the numbers of the lists right.</summary>
    public void Init(FriendSceneModel model, FriendModel friend)
    {
        void OnFollowChange(bool isFollow) => (isFollow ? (Action<FriendModel>)model.AddFollow : model.RemoveFollow)(friend);
        void OnFollowerRemove() => model.RemoveFollower(friend);

        // Must come first, because it clears shown and would take the subscriptions below with it.
        // It also hides the remove button, which the last watch may show again.
        Init(friend, OnFollowChange, OnFollowerRemove);
        OnTap(followButton, () => friend.Follow(() => OnFollowChange(true)));
        OnTap(followCancelButton, () => friend.Unfollow(() => OnFollowChange(false)));
        OnTap(followerRemoveButton, () => friend.AskToRemoveFollower(OnFollowerRemove));
        shown.Add(this.Watch(() => friend.IsFollowerRemovable, isRemovable => followerRemoveButton.Object.Active = isRemovable));
    }

    private void OnTap(Button button, Action action) => shown.Add(button.OnClickAsObservableWithTime(0.5f).Subscribe(_ => action()));

    private void LoadPictures(FriendModel friend)
    {
        // One for the card and one for each title place, so 4 with three places. It is set before
        // the loads start, so that a callback that comes at once is counted.
        loading = 1 + degreeList.Length;
        canvasGroup.Alpha = 0;
        cardIcon.Show(friend.Card.CardEResourceCmd, isFadeIn: false, () => loading--);
        for (var i = 0; i < degreeList.Length; i++)
            degreeList[i].Init(friend.GetDegree(i), isNeedFade: false, DegreeEmptyType.Hide, () => loading--);
        // The fade goes into shown as well, so filling the row again or destroying it ends the
        // fade.
        shown.Add(this.Once(() => loading <= 0, () => shown.Add(canvasGroup.FadeTo(1, FadeTime))));
    }

    protected override void Destroyed() => shown.Dispose();
}
