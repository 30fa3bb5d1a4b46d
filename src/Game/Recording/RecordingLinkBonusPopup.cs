namespace BRIO;

/// <summary>The link bonuses of a recording: those that a cast completes first, then those that it has a part of.</summary>
public sealed class RecordingLinkBonusPopup : BasePopup
{
    private const int FirstRows = 12;

    [Authored] private ScrollView scrollRect;
    [Authored] private LinkBonusListItem listItem;
    [Authored] private SceneObject noneObject;

    private readonly ScrollAssistant<LinkBonusListItem> scroll = new();

    /// <summary>All that the player has unlocked, for a deck.</summary>
    public void Init(RecordingDeckModel model, CardModel? guestCard, AttributeType recordingAttr)
    {
        var heroines = model.MainDeck.GetHeroineIdList(guestCard?.HeroineMaster.Id ?? 0);
        Show([.. UserModelManager.Instance.LinkBonusList.Where(static bonus => bonus.IsUnlock)
            .OrderBy(bonus => GetOrder(bonus, heroines)).ThenByDescending(bonus => bonus.GetEffectRate(recordingAttr)).ThenBy(static bonus => bonus.Id)],
            recordingAttr, _ => heroines);
    }

    /// <summary>Shows the link bonuses that took effect.</summary>
    public void Init(LinkBonusModel[] linkSkillList, AttributeType recordingAttr) =>
        Show(linkSkillList, recordingAttr, static bonus => bonus.Master.HeroineIds);

    public static int GetOrder(LinkBonusModel model, int[] heroineIds) =>
        RecordingDeckModel.IsLinkBonusActive(model, heroineIds) ? 1 : !model.IsUnlock ? 4 : model.Master.HeroineIds.Any(heroineIds.Contains) ? 2 : 3;

    private void Show(LinkBonusModel[] list, AttributeType recordingAttr, Func<LinkBonusModel, int[]> heroinesFor)
    {
        scroll.Init(scrollRect, listItem);
        scroll.Load(list.Length, FirstRows, (item, i) =>
        {
            var heroines = heroinesFor(list[i]);
            item.Init(list[i], heroines, LinkBonusListItem.CheckRecording(i, list[i], heroines, recordingAttr), recordingAttr);
        });
        noneObject.Active = list.Length == 0;
    }
}
