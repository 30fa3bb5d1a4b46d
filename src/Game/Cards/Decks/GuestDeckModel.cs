namespace BRIO;

/// <summary>The cards that other players can ask as guests. One card can stand in several places.</summary>
public sealed class GuestDeckModel : DeckModelBase
{
    public GuestDeckModel(long[] cardIds) : base(DeckType.Guest, 1) => SetCardList(cardIds);

    public override bool IsSameCardLimit => false;

    public override void RequestUpdate(CardModel?[] cardList, Action? onCompleted, Api.ErrorDelegate? onError)
    {
        if (IsSameCardList(cardList))
            onCompleted?.Invoke();
        else
            Send(new Api.DeckGuestUpdate(IdsOf(cardList)), command => SetCardList(command.Request.card_ids), onCompleted, onError);
    }
}
