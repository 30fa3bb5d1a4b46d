namespace BRIO;

/// <summary>The cards that the home screen shows, one at a time.</summary>
public sealed class HomeDeckModel : DeckModelBase
{
    private Dictionary<int, Api.Common.HomeDeckData.HeroineData> heroineDictionary = [];

    public HomeDeckModel(Api.Common.HomeDeckData data) : base(DeckType.Home, 1) => SetData(data);

    public override bool IsSameHeroineLimit => true;

    /// <summary>Counts on beyond the first and the last card.</summary>
    public int CurrentCardIndex { get; set; }

    public CardModel? CurrentCard => CardList.Length > 0 ? CardList[GetCurrentIndex()] : null;

    public void SetData(Api.Common.HomeDeckData data)
    {
        SetCardList(data.card_ids);
        heroineDictionary = data.heroine_list.ToDictionary(static heroine => heroine.id);
    }

    public void ChangeCurrent(int offset) => CurrentCardIndex += offset;

    /// <summary>The place that is shown.</summary>
    public int GetCurrentIndex()
    {
        var count = CardList.Length;
        return count == 0 ? 0 : (CurrentCardIndex % count + count) % count;
    }

    /// <summary>The heroine of the card that is shown, with what she says there.</summary>
    public Api.Common.HomeDeckData.HeroineData? GetCurrentHeroine() =>
        CurrentCard is { } card ? heroineDictionary.GetValueOrDefault(card.HeroineMaster.Id) : null;

    protected override async Task Update(CardModel?[] cardList) => SetData((await new Api.DeckHomeUpdate(IdsOf(cardList)).Send()).home_deck);
}
