/*
 * Adds a filter and a direction to a list of stories. A tap on the order button, or a choice in
 * the filter popup, changes one of two fields, renews both captions and calls CreateList; Arrange
 * reads the same fields to decide which stories appear and in which order. The subclasses for
 * cards and links give the filter number its meaning through Fits and NameOf: a rarity for cards,
 * a heroine's id for links. The list item classes draw what is particular to a row of their kind.
 */
using RefineType = BRIO.UserSaveData.StoryRefineType;

namespace BRIO.Menu.Story;

/// <summary>A list that the player can also narrow down and turn round, until they leave the menu.</summary>
public abstract class StorySortedListPresenter<TStory> : StoryListPresenter<TStory> where TStory : StoryScenarioModel
{
    [Authored] private Button sortTypeButton;
    [Authored] private Button sortOrderButton;
    [Authored] private StoryRefineTypeSelectPopup refineTypePopup;
    /// <summary>
    /// Zero stands for no filter. Fits and NameOf are not asked about it here, so they can take
    /// their argument for a real rarity or heroine id.
    /// </summary>
    private int selectRefineType;
    private bool isOrder;

    protected abstract bool Fits(TStory story, int refineType);
    protected abstract string NameOf(int refineType);

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        // The popup is given the current choice and hands the new one back through the callback;
        // until then the list keeps its old filter.
        this.OnTap(sortTypeButton, () => PopupManager.Instance.Open(refineTypePopup).Init(selectRefineType, type =>
        {
            selectRefineType = type;
            ShowChoice();
        }));
        this.OnTap(sortOrderButton, () =>
        {
            isOrder = !isOrder;
            ShowChoice();
        });
        ShowButtons();
        base.OnAwake(completedEvent, errorEvent);
    }

    private void ShowChoice()
    {
        ShowButtons();
        CreateList();
    }

    private void ShowButtons()
    {
        sortTypeButton.Text = selectRefineType == 0 ? "すべて" : NameOf(selectRefineType);
        sortOrderButton.Text = isOrder ? "後ろから" : "前から";
    }

    // The server tells them in their order.
    protected override IEnumerable<TStory> Arrange(IEnumerable<TStory> stories)
    {
        // Filters first, then turns round what is left: rarities 3, 4, 3 under filter 3 in reverse
        // give the third story, then the first. The query is lazy, so the filter number is read
        // while the result is enumerated, but the direction is settled at the call.
        var shown = stories.Where(story => selectRefineType == 0 || Fits(story, selectRefineType));
        return isOrder ? shown.Reverse() : shown;
    }
}

/// <summary>The stories of a heroine's cards.</summary>
public sealed class StoryCardScenarioPresenter : StorySortedListPresenter<StoryCardScenarioModel>
{
    protected override Story.Scene Screen => Story.Scene.CardScenario;
    protected override RefineType Refine => RefineType.Card;
    protected override StoryCardScenarioModel[] Stories => Model.StoryCardScenarioList;
    protected override StoryChapterModel? Chapter => Model.SelectCardModel;

    protected override Task Request() => Model.RequestCardList();
    /// <summary>
    /// A card must have been selected before a story is loaded, since its model goes along to the
    /// session.
    /// </summary>
    protected override void Load(StoryCardScenarioModel story, int listIndex, Action onCompleted) =>
        Session.LoadModel(story, Model.SelectCardModel!, listIndex, onCompleted);
    protected override void Explain(StoryReleaseInfoPopup popup, StoryCardScenarioModel story) => popup.InitFriendShip(story.Master);

    protected override bool Fits(StoryCardScenarioModel story, int refineType) => story.CardMaster.Rarity == refineType;
    /// <summary>
    /// Repeats the star once per rarity: 3 gives "★★★".
    /// </summary>
    protected override string NameOf(int refineType) => new('★', refineType);
}

public sealed class StoryCardScenarioListItem : StoryListItem
{
    [Authored] private RarityIcons rarity;
    [Authored] private SceneObject rewardCostumeObj;

    protected override void Show(StoryScenarioModel model)
    {
        var story = (StoryCardScenarioModel)model;
        rarity.Init(story.CardMaster, IsBlooming: false);
        // The costume is announced only while the story is unread, and an id of 0 means that there
        // is none.
        rewardCostumeObj.Active = story.IsUnread && story.Master.RewardCostumeId != 0;
    }
}

/// <summary>The stories of all links.</summary>
public sealed class StoryLinkScenarioPresenter : StorySortedListPresenter<StoryLinkScenarioModel>
{
    protected override Story.Scene Screen => Story.Scene.LinkScenario;
    protected override RefineType Refine => RefineType.Link;
    protected override StoryLinkScenarioModel[] Stories => Model.StoryLinkScenarioList;

    protected override Task Request() => Model.RequestLinkList();
    protected override void Load(StoryLinkScenarioModel story, int listIndex, Action onCompleted) =>
        Session.LoadModel(story, Model.StoryLinkSkill, listIndex, onCompleted);
    protected override void Explain(StoryReleaseInfoPopup popup, StoryLinkScenarioModel story) => popup.InitLinkBonus(story.LinkSkillMaster);

    /// <summary>
    /// A link belongs to several heroines, so its story turns up under each of them: with ids 1 and
    /// 4 it fits filter 1 as well as filter 4.
    /// </summary>
    protected override bool Fits(StoryLinkScenarioModel story, int refineType) => story.LinkSkillMaster.HeroineIds.Contains(refineType);
    protected override string NameOf(int refineType) => MasterModelManager.Instance.GetHeroine(refineType)!.FullName;
}

public sealed class StoryLinkScenarioListItem : StoryListItem
{
    [Authored] private Image[] faceIconList = [];
    [Authored] private SpriteList heroineFaceIconSpriteList;

    protected override void Show(StoryScenarioModel story) =>
        heroineFaceIconSpriteList.Show(faceIconList, ((StoryLinkScenarioModel)story).LinkSkillMaster.HeroineIds);
}
