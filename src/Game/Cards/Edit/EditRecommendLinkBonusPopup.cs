/*
 * Lets bonuses be chosen as long as all their heroines together fit under a limit. A tap on a row
 * goes to UpdateSelect, which adds or removes the bonus and gathers the heroines anew, and then to
 * UpdateDisp, which draws the rows again, because each choice can change what else still fits.
 * That order matters: SetListItem judges a row by the gathered heroines. The rows only show the
 * state they are given, and EditRecommendLinkBonusArea shows a finished choice in the popup that
 * asked for it.
 */
using DispFlag = BRIO.LinkBonusListItem.DispFlag;

namespace BRIO.Menu.Edit;

/// <summary>Lets the player choose link bonuses, as many as there is room for their heroines.</summary>
public sealed class EditRecommendLinkBonusPopup : BasePopup
{
    private const int FirstRows = 12;

    [Authored] private ScrollView scrollRect;
    [Authored] private EditRecommendLinkBonusListItem listItem;
    [Authored] private SceneObject noneObject;
    [Authored] private Button button;
    private readonly ScrollAssistant<EditRecommendLinkBonusListItem> scroll = new();
    private readonly List<LinkBonusModel> selectedLinkBonusList = [];
    /// <summary>
    /// The heroines of the chosen bonuses, each once. Derived from selectedLinkBonusList in
    /// UpdateSelect, so the two must change together.
    /// </summary>
    private int[] heroineIdList = [];
    private int heroineLimit;

    public void Init(LinkBonusModel[] linkBonusList, int unlockableLinkBonusId, int heroineLimit, Action<LinkBonusModel[]> onCompleted) =>
        Init(linkBonusList, unlockableLinkBonusId, AttributeType.Unknown, heroineLimit, onCompleted);

    public void Init(LinkBonusModel[] linkBonusList, AttributeType type, int heroineLimit, Action<LinkBonusModel[]> onCompleted) =>
        Init(linkBonusList, 0, type, heroineLimit, onCompleted);

    /// <param name="linkBonusList">The link bonuses to choose from.</param>
    /// <param name="unlockableLinkBonusId">The one that can be chosen although it is locked.</param>
    /// <param name="type">The attribute that the rates are for.</param>
    /// <param name="heroineLimit">How many heroines have room.</param>
    /// <param name="onCompleted">Gets what was chosen, in the order of choosing.</param>
    public void Init(LinkBonusModel[] linkBonusList, int unlockableLinkBonusId, AttributeType type, int heroineLimit, Action<LinkBonusModel[]> onCompleted)
    {
        this.heroineLimit = heroineLimit;
        noneObject.Active = linkBonusList.Length == 0;
        button.Interactable = false;
        // Hands over a copy, so the receiver does not hold the popup's own list. A bonus that was
        // taken back and chosen again stands last.
        this.OnTap(button, () => Close(_ => onCompleted([.. selectedLinkBonusList])));
        scroll.Init(scrollRect, listItem, isStopTutorial: false);
        scroll.Load(linkBonusList.Length, FirstRows, (item, i) =>
        {
            SetListItem(linkBonusList[i], item, unlockableLinkBonusId, type);
            item.OnClickAsObservable.Subscribe(_ =>
            {
                UpdateSelect(linkBonusList[i]);
                UpdateDisp(linkBonusList, unlockableLinkBonusId, type);
            }).AddTo(item);
        });
    }

    public void UpdateSelect(LinkBonusModel bonus)
    {
        // Remove returns false if the bonus was not chosen yet, so one call both tests and takes
        // back.
        if (!selectedLinkBonusList.Remove(bonus))
            selectedLinkBonusList.Add(bonus);
        // Gathered from scratch, because a heroine can belong to several chosen bonuses: with {1,
        // 2} and {2, 3} chosen, taking back the first must leave 2 in the list.
        heroineIdList = [.. selectedLinkBonusList.SelectMany(static chosen => chosen.Master.HeroineIds).Distinct()];
        button.Interactable = selectedLinkBonusList.Count > 0;
    }

    public void UpdateDisp(LinkBonusModel[] list, int unlockableLinkBonusId, AttributeType type) =>
        scroll.ForLoop((item, i) => SetListItem(list[i], item, unlockableLinkBonusId, type));

    public void SetListItem(LinkBonusModel bonus, EditRecommendLinkBonusListItem item, int unlockableLinkBonusId, AttributeType type)
    {
        // CheckLesson disables a bonus whose heroines are not all gathered yet, which would put a
        // cover over rows that can still be chosen. The flag is removed, and SetState shows what
        // cannot be chosen.
        var flag = LinkBonusListItem.CheckLesson(0, bonus, heroineIdList, unlockableLinkBonusId) & ~DispFlag.Disable;
        item.Init(bonus, heroineIdList, flag, type);
        // Heroines shared with earlier choices count once. With a limit of 5 and {1, 2, 3}
        // gathered, {3, 4, 5} makes 5 and fits, while {4, 5, 6} makes 6 and does not. A chosen
        // bonus adds nobody, so it stays possible and can be tapped again to take it back.
        var isPossible = (bonus.IsUnlock || bonus.Id == unlockableLinkBonusId) && heroineIdList.Union(bonus.Master.HeroineIds).Count() <= heroineLimit;
        item.SetState(!isPossible ? EditRecommendLinkBonusListItem.State.CantSelect
            : selectedLinkBonusList.Contains(bonus) ? EditRecommendLinkBonusListItem.State.Selected : EditRecommendLinkBonusListItem.State.NotSelected);
    }
}

/// <summary>A link bonus to choose.</summary>
public sealed class EditRecommendLinkBonusListItem : Component
{
    public enum State { NotSelected, Selected, CantSelect }

    [Authored] private LinkBonusListItem linkBonus;
    [Authored] private Button button;
    [Authored] private SceneObject selectedObject;
    [Authored] private SceneObject cantSelectObject;

    public Observable<Unit> OnClickAsObservable => button.Clicks.AsUnitObservable();

    public void Init(LinkBonusModel model, int[] deckHeroineList, DispFlag flag, AttributeType type) => linkBonus.Init(model, deckHeroineList, flag, type);

    public void SetState(State state)
    {
        selectedObject.Active = state == State.Selected;
        cantSelectObject.Active = state == State.CantSelect;
        button.Interactable = state != State.CantSelect;
    }
}

/// <summary>A link bonus that was chosen, by its heroines and its name.</summary>
public sealed class EditRecommendSelectedLinkBonus : Component
{
    [Authored] private Image[] heroineIconList = [];
    [Authored] private SpriteList iconSpriteList;
    [Authored] private Label linkBonusName;

    public void Init(LinkBonusModel model)
    {
        for (var i = 0; i < heroineIconList.Length; i++)
        {
            // Past the last heroine the id is 0; the icon gets whatever sprite the list has for
            // that and is hidden by the next line.
            heroineIconList[i].Sprite = iconSpriteList.Get(model.Master.HeroineIds.ElementAtOrDefault(i));
            heroineIconList[i].Object.Active = i < model.Master.HeroineIds.Length;
        }
        linkBonusName.Text = model.Name;
    }
}

/// <summary>Room for the bonuses that were chosen.</summary>
public sealed class EditRecommendLinkBonusArea : Component
{
    [Authored] private SceneObject[] areaList = [];
    [Authored] private EditRecommendSelectedLinkBonus selectedLinkBonus;
    private EditRecommendSelectedLinkBonus[] iconList = [];

    /// <summary>Without any, it takes no room.</summary>
    public void Init(LinkBonusModel[] list)
    {
        Object.Active = list.Length > 0;
        for (var i = 0; i < areaList.Length; i++)
            areaList[i].Active = i < list.Length;
        // The icons are copies owned by this area, so the old ones have to go before new ones are
        // made, or they would pile up in the same places.
        foreach (var icon in iconList)
            icon.Object.Destroy();
        // Zip ends with the shorter side: with 3 areas, a fourth bonus gets no icon, though it
        // remains part of the choice.
        iconList = [.. list.Zip(areaList, (bonus, area) =>
        {
            var icon = selectedLinkBonus.Copy(area);
            icon.Init(bonus);
            return icon;
        })];
    }
}
