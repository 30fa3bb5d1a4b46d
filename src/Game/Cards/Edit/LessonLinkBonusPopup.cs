namespace BRIO;

/// <summary>The player's link bonuses, those first that a lesson deck makes the most of.</summary>
public sealed class LessonLinkBonusPopup : BasePopup
{
    private const int FirstRows = 12;

    [Authored] private ScrollView scrollRect;
    [Authored] private LinkBonusListItem listItem;
    [Authored] private SceneObject noneObject;
    private readonly ScrollAssistant<LinkBonusListItem> scroll = new();

    /// <param name="linkBonusList">The link bonuses that are listed.</param>
    /// <param name="deckModel">The deck that goes to the lesson.</param>
    /// <param name="unlockableLinkBonusId">The bonus that the lesson can unlock, or 0.</param>
    public void Init(LinkBonusModel[] linkBonusList, LessonDeckModel deckModel, int unlockableLinkBonusId)
    {
        var heroines = deckModel.GetHeroineIdList(0);
        LinkBonusModel[] list = [.. linkBonusList.OrderBy(bonus => GetOrder(bonus, deckModel, unlockableLinkBonusId)).ThenBy(static bonus => bonus.Id)];
        noneObject.Active = list.Length == 0;
        scroll.Init(scrollRect, listItem, isStopTutorial: false);
        scroll.Load(list.Length, FirstRows, (item, i) =>
            item.Init(list[i], heroines, LinkBonusListItem.CheckLesson(i, list[i], heroines, unlockableLinkBonusId), AttributeType.Unknown));
    }

    /// <summary>1 if it works, 2 if somebody is missing, 3 if everybody is, 4 while it is locked.</summary>
    public static int GetOrder(LinkBonusModel model, LessonDeckModel deck, int unlockableLinkBonusId) =>
        deck.IsLinkBonusActive(model) && (model.IsUnlock || model.Id == unlockableLinkBonusId) ? 1
        : !model.IsUnlock ? 4 : deck.GetLinkBonusMatchCount(model) > 0 ? 2 : 3;
}
