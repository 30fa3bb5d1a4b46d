/*
 * Shows the player's cards on two tabs: all of them, and those that hold copies. A page is set up
 * when its tab is first selected, the front one on opening. The main page's sort controller then
 * calls UpdateList, which sorts the cards and fills the icons by index.
 */
using BRIO.Sound;

namespace BRIO.Menu;

/// <summary>All cards of the player, and the copies that some of them hold.</summary>
public sealed class CardListPopup : BasePopup
{
    /// <summary>
    /// Both lists pass this to their loads, so a change here reaches the page of copies too.
    /// </summary>
    internal const int FirstIcons = 30;

    [Authored] private TabManager tab;
    [Authored] private CardListMainPage main;
    [Authored] private CardListReservePage reserve;

    public void Init() => tab.OnStart<Component>(0, (index, _, open) =>
    {
        if (index == 0)
            main.Init();
        else
            reserve.Init();
        open();
    }, isCallFirstSelect: true);
}

/// <summary>The page with all of the player's cards.</summary>
public sealed class CardListMainPage : Component
{
    private readonly ScrollAssistant<CardIcon> scroll = new();

    [Authored] private CardListSortController cardListSortController;
    [Authored] private ScrollView scrollRect;
    [Authored] private CardIcon cardIcon;
    [Authored] private SceneObject noneObject;
    private bool isInitialized;

    public void Init()
    {
        // A second visit must not register the sort callback again.
        if (isInitialized)
            return;
        isInitialized = true;
        cardListSortController.Init(SortControllerType.CardList, UpdateList, isFirstUpdate: true, "CardList");
    }

    private void UpdateList(CardListSortData data)
    {
        // The icons' callback captures this array, so an index keeps to the sorting that it was
        // loaded with.
        var cards = CardSort.Do(UserModelManager.Instance.CardList, data);
        noneObject.Active = cards.Length == 0;
        scroll.Init(scrollRect, cardIcon);
        scroll.Load(cards.Length, CardListPopup.FirstIcons, (icon, i) =>
        {
            icon.Init(cards[i], ShowDetailType.Click, isNeedFade: true);
            icon.SetSortParam(data, cards[i]);
            icon.ClickAsObservableWithTime.Subscribe(static _ => CriSoundManager.CommonSeManager?.Play(CommonSeType.Decide)).AddTo(icon);
        });
    }
}
