using BRIO.Menu.Recording;

namespace BRIO.Menu.Edit;

/// <summary>A card to choose for a deck: it says whether it is chosen, and why it can't be.</summary>
public sealed class EditCardIcon : Component
{
    public enum SelectState { NotSelect, Select, CannotSelect }

    /// <summary>Why the card can't be chosen.</summary>
    [Flags] public enum MessageFlag { None = 0, SameHeroine = 1, MainBelong = 2, SubBelong = 4 }

    [Flags] public enum CanSelectMessageFlag { None = 0, Selected = 1 }

    private static readonly (MessageFlag Flag, string Text)[] Messages =
        [(MessageFlag.SameHeroine, "同声優\n編成中"), (MessageFlag.MainBelong, "メイン\n編成中"), (MessageFlag.SubBelong, "サブ\n編成中")];

    [Authored] private CardIcon icon;
    [Authored] private SceneObject selectedObject;
    [Authored] private SceneObject belongObject;
    [Authored] private SceneObject cannotSelectedObject;
    [Authored] private BlinkMessageSwitcher cannotSelectMessage;
    [Authored] private BlinkMessageSwitcher canSelectMessage;
    [Authored] private EditCardIconProper proper;
    [Authored] private SceneObject? skillRoot;
    [Authored] private SkillIcon[] skillIconList = [];
    [Authored] private GuestHeroineSameMark guestHeroineSameMark;
    private MessageFlag cannotMessageFlag;
    private CanSelectMessageFlag canMessageFlag;
    private bool isFullSelected;
    private SkillModelBase[] skillList = [];
    private IDisposable? watch;

    public CardIcon Icon => icon;
    public Observable<Unit> ClickAsObservableWithTime => icon.ClickAsObservable;
    public bool IsButtonEnable { set => icon.IsButtonEnable = value; }

    /// <summary>Differs whenever the marks have to.</summary>
    public int ForFilterValue => (int)cannotMessageFlag * 10000 + (int)canMessageFlag * 100 + (isFullSelected ? 1 : 0);

    /// <param name="model">The card.</param>
    /// <param name="data">How the list is sorted; the card's value stands below it.</param>
    public void Init(CardModel model, CardListSortData? data)
    {
        icon.Init(model, ShowDetailType.LongPress, isNeedFade: true);
        if (data is not null)
            icon.SetSortParam(data, model);
        SetBelong(false);
        cannotMessageFlag = MessageFlag.None;
        proper.Object.Active = false;
        ShowSkill(false);
        HideGuestBelong();
        SetFilterObservation();
    }

    /// <summary>Shows a place without a card.</summary>
    public void SetBlank(Sprite? sprite)
    {
        icon.SetBlank(sprite);
        proper.Object.Active = false;
        ShowSkill(false);
        SetBelong(false);
        SetOtherDeckBelong(false, isMain: false);
        SetState(SelectState.NotSelect);
        HideGuestBelong();
        SetFilterObservation();
    }

    /// <summary>Keeps the marks as what was said of the card wants them.</summary>
    public void SetFilterObservation()
    {
        watch?.Dispose();
        watch = this.Watch(() => ForFilterValue, _ =>
        {
            var isSelected = CheckCanSelectMessage(CanSelectMessageFlag.Selected);
            UpdateMesage();
            UpdateCanSelectMesage();
            cannotSelectedObject.Active = !isSelected && (cannotMessageFlag != MessageFlag.None || isFullSelected);
            selectedObject.Active = isSelected;
        });
    }

    public void SetState(SelectState state)
    {
        if (state == SelectState.Select)
            AddCanSelectMessage(CanSelectMessageFlag.Selected);
        else
            RemoveCanSelectMessage(CanSelectMessageFlag.Selected);
    }

    /// <param name="isSelected">The card is chosen.</param>
    /// <param name="isSameHeroine">Another card of its heroine is chosen.</param>
    /// <param name="isFullSelect">The deck has no place left.</param>
    public void SetSelectState(bool isSelected, bool isSameHeroine, bool isFullSelect)
    {
        SetState(isSelected ? SelectState.Select : isSameHeroine || isFullSelect ? SelectState.CannotSelect : SelectState.NotSelect);
        isFullSelected = isFullSelect;
        Set(MessageFlag.SameHeroine, isSameHeroine);
    }

    /// <summary>Says whether it stands in the deck that is edited.</summary>
    public void SetBelong(bool isBelong) => belongObject.Active = isBelong;

    /// <summary>Says whether it stands in the other half of the deck, and in which.</summary>
    public void SetOtherDeckBelong(bool isOtherDeckBelong, bool isMain)
    {
        if (isOtherDeckBelong)
            SetState(SelectState.CannotSelect);
        Set(MessageFlag.MainBelong, isOtherDeckBelong && isMain);
        Set(MessageFlag.SubBelong, isOtherDeckBelong && !isMain);
    }

    public void AddMessage(MessageFlag flag) => cannotMessageFlag |= flag;
    public void SubMessage(MessageFlag flag) => cannotMessageFlag &= ~flag;
    public bool CheckMessage(MessageFlag flag) => (cannotMessageFlag & flag) != 0;

    public void AddCanSelectMessage(CanSelectMessageFlag flag) => canMessageFlag |= flag;
    public void RemoveCanSelectMessage(CanSelectMessageFlag flag) => canMessageFlag &= ~flag;
    public bool CheckCanSelectMessage(CanSelectMessageFlag flag) => (canMessageFlag & flag) != 0;

    public void UpdateMesage() =>
        cannotSelectMessage.SetData([.. Messages.Where(message => CheckMessage(message.Flag)).Select(static message => message.Text)]);

    public void UpdateCanSelectMesage() => canSelectMessage.SetData(CheckCanSelectMessage(CanSelectMessageFlag.Selected) ? ["選択中"] : []);

    /// <summary>Says that the guest is the same heroine.</summary>
    public void SetGuestBelong()
    {
        guestHeroineSameMark.SetActive(true);
        guestHeroineSameMark.SetMessage(GuestHeroineSameMark.SameType.MainIsSameAsGuest);
    }

    public void HideGuestBelong() => guestHeroineSameMark.SetActive(false);

    /// <summary>Shows the card's aptitudes if it has one that the role asks for.</summary>
    public void SetProper(CardModel cardModel, RecordingCastModel castModel, RecordingEventModel? eventModel) => proper.Init(cardModel, castModel, eventModel);

    public void SetSkill(SkillModelBase model) => SetSkill([model]);

    public void SetSkill(SkillModelBase[] modelList)
    {
        ShowSkill(true);
        if (skillList.SequenceEqual(modelList))
            return;
        skillList = modelList;
        for (var i = 0; i < skillIconList.Length; i++)
        {
            skillIconList[i].Object.Active = i < modelList.Length;
            if (i < modelList.Length)
                skillIconList[i].Init(modelList[i], isShowDetail: true, isShowLevel: false, forceUnlock: false, SkillIcon.LevelColor.Default);
        }
    }

    public void ShowSkill(bool isShow)
    {
        if (skillRoot.Exists())
            skillRoot.Active = isShow;
    }

    private void Set(MessageFlag flag, bool isSet)
    {
        if (isSet)
            AddMessage(flag);
        else
            SubMessage(flag);
    }
}

/// <summary>Marks a card whose heroine is also the guest.</summary>
public sealed class GuestHeroineSameMark : Component
{
    public enum SameType { GuestIsSameAsMain = 1, MainIsSameAsGuest }

    [Authored] private string GuestIsSameAsMainMessage = "メイン編成中";
    [Authored] private string MainIsSameAsGuestMessage = "ゲスト編成中";
    [Authored] private Label messageText;

    public void SetActive(bool isActive) => Object.Active = isActive;

    public void SetMessage(SameType type) => messageText.Text = type switch
    {
        SameType.GuestIsSameAsMain => GuestIsSameAsMainMessage,
        SameType.MainIsSameAsGuest => MainIsSameAsGuestMessage,
        _ => messageText.Text,
    };
}
