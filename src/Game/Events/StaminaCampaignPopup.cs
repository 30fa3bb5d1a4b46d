/*
 * Shows players how far they are in a campaign that rewards stamina spent on lessons or on
 * recordings. Show requests the model by event id, then opens the popup and hands the model to
 * Init, which fills the labels and wires the buttons. The reward button opens a second popup on
 * the same model, with one row for each entry of RewardList. The main popup and the rows both
 * measure rewards against TotalPoint, and a reward counts as reached once the total equals its
 * points.
 */
using BRIO.Menu.Lesson;

namespace BRIO.Menu.Event;

/// <summary>Rewards for all the stamina that is spent while it runs.</summary>
public sealed class StaminaCampaignModel(Api.EventCampaignTop.Answer data)
{
    public BannerModel Banner { get; } = new(data.banner);

    /// <summary>The stamina that counts, of lessons or of recordings.</summary>
    public StaminaType StaminaType => (StaminaType)data.stamina_type;

    /// <summary>The stamina that the player has spent so far.</summary>
    public int TotalPoint => data.total_point;
    /// <summary>
    /// Keeps the order of the answer, on which GetNextReward relies: it takes the first entry above
    /// the total, which is the nearest one only if points ascend. With 500 spent and rewards at
    /// 100, 500 and 1,000, it gives 1,000.
    /// </summary>
    public StaminaCampaignRewardModel[] RewardList { get; } =
        Array.ConvertAll(data.reward_list, static reward => new StaminaCampaignRewardModel(reward.point, new(reward.reward)));

    /// <summary>In Unix seconds.</summary>
    public long EndAt => data.end_at;
    public string StaminaLabel => StaminaType == StaminaType.Lesson ? "LP" : "RP";

    /// <summary>None when all have been reached.</summary>
    public StaminaCampaignRewardModel? GetNextReward() => Array.Find(RewardList, reward => reward.Point > TotalPoint);
}

/// <summary>The reward for so much stamina spent.</summary>
public sealed record StaminaCampaignRewardModel(int Point, ItemModel Item);

/// <summary>How much the player has spent, what comes next, and the way to go on.</summary>
public sealed class StaminaCampaignPopup : BasePopup
{
    private const string TemplateName = "Event/StaminaCampaignPopup";

    [Authored] private Image banner;
    [Authored] private Label totalPoint;
    [Authored] private SceneObject nextObject;
    [Authored] private SceneObject completeObject;
    [Authored] private Label nextPoint;
    [Authored] private ItemIcon nextRewardIcon;
    [Authored] private Label nextRewardName;
    [Authored] private Label nextRewardQuantity;
    [Authored] private Button rewardListButton;
    [Authored] private Button linkButon;
    [Authored] private StaminaCampaignRewardPopup rewardPopup;

    /// <summary>Opens once its data is there.</summary>
    public static void Show(int eventId) => UIManager.Instance.Perform(async () =>
    {
        // The popup opens only after this await, so Init gets a complete model; if the request
        // throws, nothing opens.
        var model = await EventEnd.AtDoor(EventModel.RequestCampaignTop(eventId));
        OpenFromAssetBundle<StaminaCampaignPopup>(TemplateName, popup => popup.Init(model));
    });

    public void Init(StaminaCampaignModel model)
    {
        model.Banner.LoadBanner(sprite => banner.Sprite = sprite).AddTo(this);
        totalPoint.Text = $"{model.TotalPoint:#,0}{model.StaminaLabel}";
        this.OnTap(rewardListButton, () => PopupManager.Instance.Open(rewardPopup).Init(model));
        var next = model.GetNextReward();
        (nextObject.Active, completeObject.Active) = (next is not null, next is null);
        if (next is not null)
        {
            // GetNextReward returns only points above the total, so this is at least 1. With 1,200
            // spent and the next reward at 2,000, a lesson campaign shows 800LP.
            nextPoint.Text = $"{next.Point - model.TotalPoint:#,0}{model.StaminaLabel}";
            // The icon hides its quantity because a label of its own shows it.
            nextRewardIcon.Init(next.Item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
            (nextRewardName.Text, nextRewardQuantity.Text) = (next.Item.Name, $"×{next.Item.Quantity}");
        }
        var isRecording = model.StaminaType == StaminaType.Recoding;
        linkButon.Text = isRecording ? "収録" : "レッスン";
        // The link to lessons can always be tapped; the one to recordings only while that scene is
        // open.
        linkButon.Interactable = !isRecording || SceneInfo.Of(SceneType.RecordingSelect).IsOpen;
        // The move to the other scene is handed to Close as a callback instead of being started
        // beside it.
        this.OnTap(linkButon, () => Close(_ =>
        {
            if (isRecording)
                Go.To(SceneType.RecordingSelect);
            else
                LessonSelect.Open(LessonType.Main);
        }));
    }
}

/// <summary>All that there is to reach.</summary>
public sealed class StaminaCampaignRewardPopup : BasePopup
{
    private readonly ScrollAssistant<StaminaCampaignRewardListItem> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private StaminaCampaignRewardListItem listItem;

    public void Init(StaminaCampaignModel model)
    {
        scroll.Init(scrollRect, listItem);
        // The callback fills a row from the reward at its index; the campaign goes along because
        // the row needs its total and its unit.
        scroll.Load(model.RewardList.Length, (row, i) => row.Init(model.RewardList[i], model));
    }
}

public sealed class StaminaCampaignRewardListItem : Component
{
    [Authored] private ItemIcon icon;
    [Authored] private Label point;
    [Authored] private Label itemName;
    [Authored] private SceneObject completeObj;

    public void Init(StaminaCampaignRewardModel reward, StaminaCampaignModel campaign)
    {
        icon.Init(reward.Item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        (point.Text, itemName.Text) = ($"累計消費 {reward.Point:#,0}{campaign.StaminaLabel} 達成報酬", $"{reward.Item.Name}×{reward.Item.Quantity}");
        // The exact opposite of the test in GetNextReward, so the reward announced as next is
        // never marked complete here.
        completeObj.Active = reward.Point <= campaign.TotalPoint;
    }
}
