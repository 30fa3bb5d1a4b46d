/*
 * Draws the beginners' missions: the teacher with the tabs, the card of each mission and the popup
 * with its details. BeginnerMissionPresenter calls in with models and listens to the clicks. The
 * texts, gauges and marks are set when SetPage or Init is called and do not follow the models, so
 * a change in a mission needs another call. PlayClearAnime completes a card that Init has left
 * without its stamp.
 */
using BRIO.Sound;

namespace BRIO.Menu.Mission;

/// <summary>The teacher, and a tab for each part.</summary>
public sealed class BeginnerMissionView : Component
{
    [Authored] private TextureImage live2DImage;
    [Authored] private Button heroineButton;
    [Authored] private Image pageReward;
    [Authored] private Sprite[] pageRewardSprites = [];
    [Authored] private BeginnerMissionTab[] tabList = [];

    public BeginnerMissionTab[] TabButtons => tabList;
    public Observable<Unit> HeroineAsObservable => heroineButton.OnClickAsObservableWithTime(0.5f);

    public void SetLive2DTexture(Texture? texture) => live2DImage.Texture = texture;
    public void SetLive2DMaterial(Material? material) => live2DImage.Material = material;

    public void SetPage(int index, BeginnerMissionSceneModel model)
    {
        // Needs a sprite for each group index; a missing one throws before the tabs are set.
        pageReward.Sprite = pageRewardSprites[index];
        // Zip stops at the shorter list, so tabs beyond the number of groups are left as they are.
        foreach (var (tab, group) in tabList.Zip(model.GroupList))
        {
            tab.SetOn(group == model.GroupList[index]);
            // A finished group with rewards yet to be seen gets no mark. The presenter calls
            // SetPage again after showing them, so that it can appear.
            tab.SetComplete(group is { IsCompleted: true, IsGetReward: false, IsLocked: false });
        }
    }
}

/// <summary>A tab that is marked once all is done on it.</summary>
public sealed class BeginnerMissionTab : OnOffTabButton
{
    [Authored] private SceneObject completeObject;

    public void SetComplete(bool isComplete) => completeObject.Active = isComplete;
}

/// <summary>A mission on its card, which is stamped when it is done.</summary>
public sealed class BeginnerMissionIcon : Component
{
    [Authored] private Label missionName;
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label rewardCount;
    [Authored] private Button button;
    [Authored] private Label progressText;
    [Authored] private Image gauge;
    [Authored] private SceneObject clearObject;
    [Authored] private SceneObject disableObject;
    [Authored] private SceneObject stampImage;
    [Authored] private Animator stampAnime;
    [Authored] private SceneObject balloonObject;
    [Authored] private SceneObject lockObject;

    // The reward lies on the card
    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f).Merge(itemIcon.ClickAsObservableWithTime);

    public void Init(MissionModel model, bool isLocked)
    {
        missionName.Text = model.Name;
        // The quantity is off here because rewardCount shows it in a label of its own.
        itemIcon.Init(model.RewardItem, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
        rewardCount.Text = $"×{model.RewardItem.Quantity}";
        // Counts what is left, not what is done: 3 out of 10 reads 7回.
        progressText.Text = $"{model.ProgressMax - model.Progress}回";
        gauge.FillAmount = isLocked ? 0 : model.ProgressRate;
        // A reward yet to be seen counts as done too, but a locked group shows none of its
        // missions as done, whatever their progress.
        var isDone = (model.IsClear || model.IsGetReward) && !isLocked;
        clearObject.Active = isDone;
        // The stamp of a reward that is yet to be seen comes with its animation.
        stampAnime.Enabled = false;
        // A done mission whose reward is unseen has clearObject on but these two off;
        // PlayClearAnime switches them on later.
        disableObject.Active = stampImage.Active = isDone && !model.IsGetReward;
        balloonObject.Active = !isLocked && !model.IsClear;
        lockObject.Active = isLocked;
    }

    /// <summary>
    /// The animator is enabled first, as Init has switched it off. disableObject and the callback
    /// wait for the end of the animation, whose steps themselves need no handling.
    /// </summary>
    public void PlayClearAnime(float delay, Action onCompleted) => this.After(delay, () =>
    {
        stampAnime.Enabled = true;
        CriSoundManager.CommonSeManager?.Play(CommonSeType.Stamp);
        stampImage.Active = true;
        stampAnime.PlayAsObservable("Play").Subscribe(static _ => { }, _ =>
        {
            disableObject.Active = true;
            onCompleted();
        }).AddTo(this);
    });
}

/// <summary>The description of a mission, and the way to where it can be done.</summary>
public sealed class BeginnerMissionDetailPopup : BasePopup
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label title;
    [Authored] private Label description;
    [Authored] private Label rewardName;
    [Authored] private Button tryButton;
    [Authored] private Label progressText;
    [Authored] private Image gauge;
    [Authored] private SceneObject linkLockObject;

    public void Init(MissionModel model)
    {
        (title.Text, description.Text) = (model.Name, model.Description);
        (gauge.FillAmount, progressText.Text) = (model.ProgressRate, model.ProgressText);
        itemIcon.Init(model.RewardItem, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        rewardName.Text = $"{model.RewardItem.Name}\n×{model.RewardItem.Quantity}";
        // Offered only while the mission is open and has somewhere to lead. The lock below depends
        // on the link alone, not on whether the mission is clear.
        tryButton.Object.Active = model.Link.HasLink && !model.IsClear;
        linkLockObject.Active = !model.Link.IsUnlock;
        // Closing is handed to DoLink as a callback, so the link decides when the popup goes.
        this.OnTap(tryButton, () => model.Link.DoLink(() => Close()));
    }
}
