namespace BRIO;

/// <summary>The cards that other players can ask as guests. One card can stand in several places.</summary>
public sealed class GuestDeckModel : DeckModelBase
{
    public GuestDeckModel(long[] cardIds) : base(DeckType.Guest, 1) => SetCardList(cardIds);

    public override bool IsSameCardLimit => false;

    protected override async Task Update(CardModel?[] cardList) => SetCardList((await new Api.DeckGuestUpdate(IdsOf(cardList)).Send()).card_ids);
}
