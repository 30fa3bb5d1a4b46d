/*
 * Lists the player's cards so that one can be chosen, and passes the tapped card to the caller's
 * callback. The sort controller drives it: whenever it hands over sort data, the cards are sorted
 * anew and loaded into the scroll list. Each row draws a card and marks it when it stands at its
 * level limit and the player holds enough copies to break it.
 */
using BRIO.Sound;

namespace BRIO.Menu;

/// <summary>The purpose for which a card is chosen.</summary>
public enum CardSelectPopupType { Enhance }

/// <summary>Lets the player choose one of their cards. It stays until whoever asked has done something with it.</summary>
public sealed class CardSelectPopup : BasePopup
{
    private readonly ScrollAssistant<CardSelectListItem> scroll = new();

    [Authored] private CardListSortController cardListSortController;
    [Authored] private ScrollView scrollRect;
    [Authored] private CardSelectListItem listItem;
    [Authored] private Label title;
    [Authored] private Label description;
    [Authored] private SceneObject noneObject;

    public void Init(CardSelectPopupType type, Action<CardModel>? onSelect)
    {
        (title.Text, description.Text) = ("強化声優選択", "強化する声優を選択して下さい。");
        // The sort key is the full name of CardEnhance, so renaming or moving that type changes
        // the key.
        Init(type, onSelect, typeof(Card.CardEnhance).FullName!, SortControllerType.Enhance, ShowDetailType.LongPress);
    }

    public void Init(CardSelectPopupType type, Action<CardModel>? onSelect, string sortKey, SortControllerType controllerType, ShowDetailType detailType) =>
        cardListSortController.Init(controllerType, data =>
        {
            var cards = CardSort.Do(UserModelManager.Instance.CardList, data);
            // False sorts before true, so the tutorial's card comes first. OrderBy is stable and
            // keeps the others in their sorted order: 5, 8, 3 with target 3 becomes 3, 5, 8.
            if (!GameModel.IsTutorialEnd)
                cards = [.. cards.OrderBy(static card => card.Id != TutorialModel.Instance.TargetCardId)];
            noneObject.Active = cards.Length == 0;
            scroll.Init(scrollRect, listItem);
            scroll.Load(cards.Length, CardListPopup.FirstIcons, (item, i) =>
            {
                item.Init(type, cards[i], data, detailType);
                item.Icon.ClickAsObservableWithTime.Subscribe(_ =>
                {
                    CriSoundManager.CommonSeManager?.Play(CommonSeType.Decide);
                    onSelect?.Invoke(cards[i]);
                }).AddTo(item);
            });
        }, isFirstUpdate: true, sortKey);
}

/// <summary>A card to choose, with a mark if it can grow no further until its limit is broken, and that can be done.</summary>
public sealed class CardSelectListItem : Component
{
    [Authored] private CardIcon icon;
    [Authored] private SceneObject overlimitObject;

    public CardIcon Icon => icon;

    public void Init(CardSelectPopupType type, CardModel card, CardListSortData sortData, ShowDetailType detailType)
    {
        icon.Init(card, detailType, isNeedFade: true);
        icon.SetSortParam(sortData, card);
        overlimitObject.Active = type == CardSelectPopupType.Enhance && card.Level >= card.LimitLevel && IsHasOverlimitMaterialCard(card);
    }

    /// <summary>
    /// Counts copies alone, not bells or coins: if the row asks for 2, a ReserveCount of 2 passes
    /// and 1 does not. The test for the last limit must come first, because a card below it needs a
    /// row for its Overlimit, or reading NeedCount throws.
    /// </summary>
    public static bool IsHasOverlimitMaterialCard(CardModel card) => !card.IsOverlimitMax
        && card.ReserveCount >= Array.Find(card.RarityMaster.OverlimitMasterList, row => row.OverlimitCount == card.Overlimit)!.NeedCount;
}
