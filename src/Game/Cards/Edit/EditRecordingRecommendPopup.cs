/*
 * Collects three independent choices, the part of the deck, the attribute and the link bonuses,
 * and hands them over together when OK closes the popup. A tap on a part or an attribute stores it
 * and redraws the marks. The bonus button switches: it drops the bonuses if some are held and
 * otherwise opens the popup to choose them. The held bonuses change only through SetLinkBonus,
 * which keeps the field, the icons and the button's mark in step.
 */
namespace BRIO.Menu.Edit;

/// <summary>Asks which part of a recording deck should be built, and for what.</summary>
public sealed class EditRecordingRecommendPopup : BasePopup
{
    [Authored] private EditType[] editTypeList = [];
    [Authored] private Attr[] attrList = [];
    [Authored] private EditRecommendLinkBonusArea linkBonus;
    [Authored] private Button linkBonusButton;
    [Authored] private SceneObject onButtonObject;
    [Authored] private Button okButton;
    [Authored] private EditRecommendLinkBonusPopup linkBonusPopup;
    private RecordingDeckRecommendEditType editType = RecordingDeckRecommendEditType.All;
    private RecordingDeckRecommendAttrType attrType;
    /// <summary>
    /// Null while no bonuses are chosen, and passed on as null. A list from the popup has at least
    /// one, since its button is disabled without a choice.
    /// </summary>
    private LinkBonusModel[]? selectedLinkBonusList;

    public sealed class EditType
    {
        public RecordingDeckRecommendEditType Type;
        public Button Button = null!;
        public SceneObject OnObject = null!;
    }

    public sealed class Attr
    {
        public RecordingDeckRecommendAttrType Type;
        public Button Button = null!;
        public SceneObject OnObject = null!;
    }

    /// <param name="mainDeckLimit">How many heroines have room in the main cast.</param>
    /// <param name="deckType">The attribute that the deck is for.</param>
    /// <param name="stageType">The attribute that the coming recording asks for.</param>
    /// <param name="onSelect">Gets the part, the attribute, and the link bonuses if any were chosen.</param>
    public void Init(int mainDeckLimit, AttributeType deckType, AttributeType stageType,
        Action<RecordingDeckRecommendEditType, RecordingDeckRecommendAttrType, LinkBonusModel[]?> onSelect)
    {
        // The cast keeps the number, so both enums must number Voice to Charisma alike. A type
        // outside that range begins with Total.
        attrType = deckType is >= AttributeType.Voice and <= AttributeType.Charisma
            ? (RecordingDeckRecommendAttrType)deckType : RecordingDeckRecommendAttrType.Total;
        // The fields are read when the callback runs, so the last choices count, not those at the
        // time of Init.
        this.OnTap(okButton, () => Close(_ => onSelect(editType, attrType, selectedLinkBonusList)));
        foreach (var choice in editTypeList)
            OnChoice(choice.Button, () => editType = choice.Type);
        foreach (var choice in attrList)
            OnChoice(choice.Button, () => attrType = choice.Type);
        // Only unlocked bonuses are offered, the highest rate for the coming recording first and
        // equal rates by id. The attribute chosen in this popup does not affect that order.
        this.OnTap(linkBonusButton, () =>
        {
            if (selectedLinkBonusList is not null)
                SetLinkBonus(null);
            else
                PopupManager.Instance.Open(linkBonusPopup).Init(
                    [.. UserModelManager.Instance.LinkBonusList.Where(static bonus => bonus.IsUnlock)
                        .OrderByDescending(bonus => bonus.GetEffectRate(stageType)).ThenBy(static bonus => bonus.Id)],
                    stageType, mainDeckLimit, SetLinkBonus);
        });
        SetLinkBonus(null);
        UpdateDisp();
    }

    private void OnChoice(Button button, Action choose) => button.Clicks.Subscribe(_ =>
    {
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Select);
        // Has to run before UpdateDisp, which finds the marked buttons by comparing them with the
        // stored choices.
        choose();
        UpdateDisp();
    }).AddTo(this);

    private void UpdateDisp()
    {
        foreach (var choice in editTypeList)
            choice.OnObject.Active = choice.Type == editType;
        foreach (var choice in attrList)
            choice.OnObject.Active = choice.Type == attrType;
    }

    private void SetLinkBonus(LinkBonusModel[]? list)
    {
        selectedLinkBonusList = list;
        linkBonus.Init(list ?? []);
        onButtonObject.Active = list is not null;
    }
}
