/*
 * Lists the guests on offer and stores the tapped one in RecordingModel before it calls back. Init
 * ranks the guests that it is handed and gives UpdateList to the sort controller; the refresh
 * button requests new guests, ranks them and draws with the controller's present data. Rank has to
 * run before UpdateList, which reads the order, the points and the follow flags that Rank sets.
 * The guest who was chosen when the popup opened stays in current, so a refresh doesn't move them
 * from the head of the ranking.
 */
using BRIO.Menu.Edit;

namespace BRIO.Menu.Recording;

/// <summary>The managers who could come as a guest: the one who is chosen, then the others, the best for the stage first.</summary>
public sealed class RecordingGuestListPopup : BasePopup
{
    private const float UpdateInterval = 3;

    [Authored] private ScrollView scrollRect;
    [Authored] private RecordingGuestListItem listItem;
    [Authored] private Button updateButton;
    [Authored] private CardListSortController sort;
    [Authored] private SceneObject noneObject;

    private readonly ScrollAssistant<RecordingGuestListItem> scroll = new();
    private RecordingPreparationSceneModel model = null!;
    private RecordingGuestModel? current;
    private RecordingGuestModel[] guestList = [];
    private Action onSelect = null!;

    public void Init(RecordingGuestModel[] guests, RecordingPreparationSceneModel model, Action onSelect)
    {
        (this.model, this.onSelect, current) = (model, onSelect, RecordingModel.Instance.SelectGuest);
        // UpdateList draws from guestList, so the list has to be filled before the sort controller
        // gets that callback.
        Rank(guests);
        sort.Init(SortControllerType.RecordingGuest, UpdateList, isFirstUpdate: true, $"{model.Stage.Master.RecordingId}");
        this.OnTap(updateButton, Refresh, error => Event.EventEnd.Tell(error, model.EventModel?.Info));
    }

    private async Task Refresh()
    {
        // The timer starts before the request, so the button comes back after the interval even
        // when the request fails.
        updateButton.Interactable = false;
        this.After(UpdateInterval, () => updateButton.Interactable = true);
        var guests = await RecordingModel.Instance.RequestGuestList();
        // The popup may be gone by the time the answer comes, and its rows with it.
        if (!this.Exists())
            return;
        Rank(guests);
        UpdateList(sort.Data);
    }

    private void Rank(RecordingGuestModel[] guests)
    {
        foreach (var guest in guests)
        {
            // CardSort.Do is given the cards alone, so the follow flag has to be on the card. The
            // points depend on the stage and are needed for the order below.
            guest.SetRecordingTotalPoint(model.Stage.Master);
            guest.GuestCard.SetFollowFlg(guest.IsFollow);
        }
        // The chosen guest is taken out here and put in front below, so they appear once even when
        // the new list holds them too. With B chosen at 900 points, A at 1000 and C at 1200, the
        // result is B, C, A. Equal points keep the order in which the guests came.
        var others = guests.Where(guest => guest.UserCode != current?.UserCode).OrderByDescending(static guest => guest.RecordingTotalPoint);
        guestList = current is null ? [.. others] : [current, .. others];
    }

    /// <summary>Lists the guests. Those whose heroine has a role already come last.</summary>
    private void UpdateList(CardListSortData data)
    {
        // Only membership counts here: guests whose card isn't in the result drop out, and the
        // order stays that of guestList. OrderBy puts false before true and is stable, so B, C, A
        // with C's heroine in the cast becomes B, A, C. The chosen guest goes to the end as well
        // if their heroine is in the cast.
        var shown = CardSort.Do([.. guestList.Select(static guest => guest.GuestCard)], data);
        var list = guestList.Where(guest => shown.Contains(guest.GuestCard)).OrderBy(IsInCast).ToArray();
        noneObject.Active = list.Length == 0;
        scroll.Init(scrollRect, listItem);
        scroll.Load(list.Length, (row, i) =>
        {
            row.Init(model.Stage.Master, list[i], list[i].UserCode == current?.UserCode, IsInCast(list[i]));
            row.OnSelectAsObservable.Subscribe(_ => Close(_ =>
            {
                // Stored before the callback, so that the redraw which it starts can find the new
                // guest.
                RecordingModel.Instance.SetGuest(list[i]);
                onSelect();
            })).AddTo(row);
        });
    }

    /// <summary>
    /// Compares heroines, not cards, so a different card of the same heroine counts as well.
    /// </summary>
    private bool IsInCast(RecordingGuestModel guest) => model.HasSameHeroineInCurrentMainDeck(guest.GuestCard.HeroineMaster.Id);
}

/// <summary>A manager and the card that they lend.</summary>
public sealed class RecordingGuestListItem : Component
{
    [Authored] private Button selectButton;
    [Authored] private CardIcon cardIcon;
    [Authored] private Label playerName;
    [Authored] private Label message;
    [Authored] private SkillIcon mainSkill;
    [Authored] private Label mainSkillName;
    [Authored] private Label mainSkillDescription;
    [Authored] private Label level;
    [Authored] private Label totalPoint;
    [Authored] private AttributeIcon attributeIcon;
    [Authored] private Label attributePoint;
    [Authored] private Label friendPoint;
    [Authored] private DegreeIcon titleIcon;
    [Authored] private SceneObject followMark;
    [Authored] private SceneObject followerMark;
    [Authored] private SceneObject organizationObj;
    [Authored] private GuestHeroineSameMark sameMark;

    public Observable<Unit> OnSelectAsObservable => selectButton.OnClickAsObservableWithTime(0.5f);

    /// <summary>
    /// Reads RecordingTotalPoint, so the guest must have been given points for this stage
    /// beforehand.
    /// </summary>
    public void Init(RecordingStageMasterModel stage, RecordingGuestModel guest, bool isChosen, bool isInCast)
    {
        var (card, skill) = (guest.GuestCard, guest.GuestCard.MainSkill);
        cardIcon.Init(card, ShowDetailType.LongPress, isNeedFade: true);
        (playerName.Text, message.Text, level.Text) = (guest.Name, guest.Message, $"LV.{card.Level}");
        mainSkill.Init(skill, isShowDetail: true, isShowLevel: false, forceUnlock: false, SkillIcon.LevelColor.Default);
        (mainSkillName.Text, mainSkillDescription.Text) = ($"{skill.Name} Lv.{skill.Level}", skill.Description);
        (totalPoint.Text, friendPoint.Text) = ($"{guest.RecordingTotalPoint:#,0}", $"+{guest.FriendPoint}");
        attributeIcon.Init(stage.AttributeType);
        // The card's value in the attribute of the stage, whatever the card's other values are.
        attributePoint.Text = $"{card.Parameter.GetAttributeParam(stage.AttributeType):#,0}";
        titleIcon.Object.Active = guest.MainDegree is not null;
        titleIcon.Init(guest.MainDegree, isNeedFade: true, DegreeEmptyType.Hide);
        (followMark.Active, followerMark.Active, organizationObj.Active) = (guest.IsFollow, guest.IsFollower, isChosen);
        sameMark.SetActive(isInCast);
        sameMark.SetMessage(GuestHeroineSameMark.SameType.GuestIsSameAsMain);
    }
}
