namespace BRIO.Menu.Edit;

/// <summary>Asks around whom a lesson deck should be built.</summary>
public sealed class EditLessonRecommendPopup : BasePopup
{
    [Authored] private Unit[] buttonList = [];
    [Authored] private EditRecommendLinkBonusArea linkBonus;
    [Authored] private Button okButton;
    [Authored] private EditRecommendLinkBonusPopup linkBonusPopup;
    private LessonDeckRecommendType recommendType = LessonDeckRecommendType.ALL;
    private int recommendUnitId;
    private LinkBonusModel[] selectedLinkBonusList = [];

    /// <summary>A choice: everybody, a unit, or link bonuses.</summary>
    public sealed class Unit
    {
        public LessonDeckRecommendType Type;
        public int UnitId;
        public Button Button = null!;
        public SceneObject OnObject = null!;
    }

    /// <param name="heroineLimit">How many heroines have room in the deck.</param>
    /// <param name="onSelect">Gets the kind of choice, the unit and the link bonuses.</param>
    /// <param name="unlockableLinkBonusId">The bonus that the coming lesson can unlock, or 0.</param>
    /// <param name="lessonUnitId">The unit of the coming lesson, which counts second to link bonuses, or 0.</param>
    public void Init(int heroineLimit, Action<LessonDeckRecommendType, int, LinkBonusModel[]> onSelect, int unlockableLinkBonusId, int lessonUnitId)
    {
        this.OnTap(okButton, () => Close(_ => onSelect(recommendType, recommendUnitId, selectedLinkBonusList)));
        for (var i = 0; i < buttonList.Length; i++)
        {
            var (index, choice) = (i, buttonList[i]);
            choice.Button.Clicks.Subscribe(_ =>
            {
                if (choice.Type != LessonDeckRecommendType.LinkBonus)
                    Choose(index, choice.UnitId, []);
                else
                    ShowLinkBonusSelectPopup(unlockableLinkBonusId, heroineLimit, list => Choose(index, lessonUnitId, list));
            }).AddTo(this);
        }
        linkBonus.Init([]);
        UpdateDisp(Array.FindIndex(buttonList, choice => choice.Type == recommendType));
    }

    private void Choose(int index, int unitId, LinkBonusModel[] list)
    {
        (recommendType, recommendUnitId, selectedLinkBonusList) = (buttonList[index].Type, unitId, list);
        linkBonus.Init(list);
        UpdateDisp(index);
    }

    public void UpdateDisp(int select)
    {
        for (var i = 0; i < buttonList.Length; i++)
            buttonList[i].OnObject.Active = i == select;
    }

    public void ShowLinkBonusSelectPopup(int unlockableLinkBonusId, int heroineLimit, Action<LinkBonusModel[]> onCompleted)
    {
        var usable = Array.FindAll(UserModelManager.Instance.LinkBonusList, bonus => bonus.IsUnlock || bonus.Id == unlockableLinkBonusId);
        PopupManager.Instance.Open(linkBonusPopup).Init(
            [.. usable.OrderBy(static bonus => bonus.Level)], unlockableLinkBonusId, heroineLimit, onCompleted);
    }
}
