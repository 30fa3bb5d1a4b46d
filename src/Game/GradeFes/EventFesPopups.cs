/*
 * Popups that tell the player about the requests and point borders of an event. Each is opened by
 * a static Create, which loads it from its asset bundle and runs the private Init in the callback,
 * so the labels are filled after the popup exists. Init copies a row or holder for each entry into
 * a scroll view, or fills fixed labels and icons. The popup of applied requests can open the list
 * of all requests on top, with the same event's models.
 */
namespace BRIO.Menu.GradeFes;

/// <summary>The requests of the audience that the chosen deck fulfils, and the next border.</summary>
public sealed class EventFesAppliedRequestListPopup : BasePopup
{
    private const string AssetBundleName = "GradeFes/EventFesAppliedRequestListPopup";

    [Authored] private Label currentBorderText;
    [Authored] private Label currentRequestBonusText;
    [Authored] private ScrollView scrollRect;
    [Authored] private EventFesRequestListItem listItem;
    [Authored] private Button showRequestListButton;
    [Authored] private SceneObject noDataObj;

    /// <param name="info">The event's requests.</param>
    /// <param name="applied">The requests that the deck fulfils.</param>
    public static void Create(EventFesInfoModel info, EventFesRequestModel[] applied) =>
        OpenFromAssetBundle<EventFesAppliedRequestListPopup>(AssetBundleName, popup => popup.Init(info, applied));

    /// <summary>
    /// The bonus is the plain sum of the applied requests' percentages: 5 and 10 give "+15%", and
    /// an empty list gives "+0%".
    /// </summary>
    private void Init(EventFesInfoModel info, EventFesRequestModel[] applied)
    {
        (currentBorderText.Text, currentRequestBonusText.Text) = (info.GetCurrentBorderText(30), $"+{applied.Sum(static request => request.EffectValue)}%");
        // Requests that the player has but this deck doesn't fulfil. Contains goes by the model's
        // equality: unless that is defined otherwise, applied must hold the same objects as the
        // event's list, or a request would show twice.
        EventFesRequestModel[] others = [.. info.EventFesRequestModelList.Where(request => request.IsObtained && !applied.Contains(request))];
        // Rows appear in the order of copying, so the applied requests stand above the others,
        // each group sorted for itself.
        foreach (var request in Sort(applied))
            listItem.Copy(scrollRect.Content).Init(request, isApplied: true);
        foreach (var request in Sort(others))
            listItem.Copy(scrollRect.Content).Init(request);
        // Shown when both groups are empty, that is, when there is no row at all.
        noDataObj.Active = applied.Length + others.Length == 0;
        this.OnTap(showRequestListButton, () => EventFesRequestListPopup.Create(info.EventFesRequestModelList));

        // The strongest effect first, and the lower id first among equals: effects of 5 (id 2), 10
        // (id 7) and 5 (id 1) come out as ids 7, 1, 2.
        static IEnumerable<EventFesRequestModel> Sort(EventFesRequestModel[] requests) =>
            requests.OrderByDescending(static request => request.EffectValue).ThenBy(static request => request.Id);
    }
}

/// <summary>All requests of the event: those of its days, and those that come at any time.</summary>
public sealed class EventFesRequestListPopup : BasePopup
{
    private const string AssetBundleName = "GradeFes/EventFesRequestListPopup";

    [Authored] private TabManager tabManager;
    [Authored] private ScrollView dailyScrollRect;
    [Authored] private EventFesDailyRequestHolder dayHolder;
    [Authored] private ScrollView freeScrollRect;
    [Authored] private EventFesRequestListItem listItem;
    [Authored] private Label countText;

    public static void Create(EventFesRequestModel[] models) => OpenFromAssetBundle<EventFesRequestListPopup>(AssetBundleName, popup => popup.Init(models));

    /// <summary>
    /// Splits the requests over two scroll views: those of a day go into a holder for that day, the
    /// free ones straight into the list.
    /// </summary>
    private void Init(EventFesRequestModel[] models)
    {
        // GroupBy keeps the order in which days first appear, so the groups still have to be
        // sorted by their number. A day without requests gets no holder.
        foreach (var day in models.Where(static request => request.IsDailyRequest).GroupBy(static request => request.DayCount).OrderBy(static day => day.Key))
            dayHolder.Copy(dailyScrollRect.Content).Init(day, day.Key);
        var free = Array.FindAll(models, static request => request.IsFreeRequest);
        foreach (var request in free)
            listItem.Copy(freeScrollRect.Content).Init(request);
        // Counts the free requests alone: with 3 obtained out of 8 it reads 3/8, however many
        // daily ones there are.
        countText.Text = $"{free.Count(static request => request.IsObtained)}<size=22>/{free.Length}</size>";
        // Comes last, when both lists have their rows.
        tabManager.OnStart<Component>(0);
    }
}

/// <summary>The requests of one day.</summary>
public sealed class EventFesDailyRequestHolder : Component
{
    [Authored] private Label dayCountText;
    [Authored] private EventFesRequestListItem listItem;

    /// <summary>
    /// The day is passed beside the requests and isn't checked against them; the list popup gives
    /// the key by which it grouped them.
    /// </summary>
    public void Init(IEnumerable<EventFesRequestModel> requestModels, int dayCount)
    {
        dayCountText.Text = $"{dayCount}日目";
        foreach (var request in requestModels)
            listItem.Copy(Object).Init(request);
    }
}

/// <summary>The conditions of a request, in plain words: their names like to play.</summary>
public sealed class EventFesRequestDetailPopup : BasePopup
{
    private const string AssetBundleName = "GradeFes/EventFesRequestDetailPopup";

    [Authored] private Label nameText;
    [Authored] private Label descriptionText;
    [Authored] private Label effectValueText;
    [Authored] private SceneObject rewardObj;
    [Authored] private ItemIcon rewardItemIcon;
    [Authored] private SceneObject rewardItemGetImage;

    public static void Create(EventFesRequestModel model) => OpenFromAssetBundle<EventFesRequestDetailPopup>(AssetBundleName, popup => popup.Init(model));

    /// <summary>
    /// Shows one request with its effect and, if it has one, its reward. The mark for a received
    /// reward follows IsAchieved alone.
    /// </summary>
    private void Init(EventFesRequestModel model)
    {
        (nameText.Text, descriptionText.Text, effectValueText.Text) = (model.Name, model.Description, $"+{model.EffectValue}%");
        (rewardObj.Active, rewardItemGetImage.Active) = (model.Reward is not null, model.IsAchieved);
        // Without a reward the whole area is hidden above, and the icon has nothing to show.
        if (model.Reward is not null)
            rewardItemIcon.Init(model.Reward, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
    }
}

/// <summary>The points to reach, and what they bring. What comes after the next border is a secret.</summary>
public sealed class EventFesBorderListPopup : BasePopup
{
    private const string AssetBundleName = "GradeFes/EventFesBorderListPopup";

    [Authored] private Label currentBorderText;
    [Authored] private ScrollView scrollRect;
    [Authored] private EventFesBorderListItem listItem;

    public static void Create(EventFesInfoModel info) => OpenFromAssetBundle<EventFesBorderListPopup>(AssetBundleName, popup => popup.Init(info));

    private void Init(EventFesInfoModel info)
    {
        currentBorderText.Text = info.GetCurrentBorderText(30);
        for (var i = 0; i < info.EventFesBorderModelList.Length; i++)
        {
            // The number on the row is the place in the list, from 1, and not the border's id; the
            // id serves to find the current border.
            var border = info.EventFesBorderModelList[i];
            // Points show for cleared borders and for the current one. If the first of four is
            // cleared and the second is current, the third and fourth hide theirs. Their rewards
            // are shown all the same.
            listItem.Copy(scrollRect.Content).Init(border, i + 1, isPointHidden: !border.IsCleared && border.Id != info.EventFesCurrentBorderId);
        }
    }
}

/// <summary>
/// A row for one border. Whether its points are hidden is decided by the popup, which knows the
/// current border.
/// </summary>
public sealed class EventFesBorderListItem : Component
{
    [Authored] private Label titleLabelText;
    [Authored] private Label borderPointText;
    [Authored] private ItemIcon[] rewardItemIconList = [];
    [Authored] private SceneObject clearedObj;

    public void Init(EventFesBorderModel model, int number, bool isPointHidden)
    {
        titleLabelText.Text = $"ボーダー<size=36>{number}</size>";
        borderPointText.Text = isPointHidden ? "？？？？<size=18>Pt</size>" : $"{model.BorderValue:#,0}<size=18>Pt</size>";
        // The number of icons is fixed by the layout: with three icons and two rewards the third
        // is hidden, and rewards beyond the last icon don't appear. The second check keeps the
        // index inside RewardList.
        for (var i = 0; i < rewardItemIconList.Length; i++)
        {
            rewardItemIconList[i].Object.Active = i < model.RewardList.Length;
            if (i < model.RewardList.Length)
                rewardItemIconList[i].Init(model.RewardList[i], ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        }
        clearedObj.Active = model.IsCleared;
    }
}
