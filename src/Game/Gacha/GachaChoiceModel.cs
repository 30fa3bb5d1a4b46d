/*
 * Brings together what choosing a card for a ticket needs: the gacha and package, the player's
 * stock of the ticket, and the cards on offer.
 */
namespace BRIO.Menu.Gacha;

/// <summary>The cards among which a ticket lets the player choose.</summary>
public sealed class GachaChoiceModel(GachaDataModel gacha, GachaPackageModel package, int[] cardMasterIdList)
{
    /// <summary>
    /// What the player holds of the ticket, whereas CostItem is the price; both have the same
    /// TypeId.
    /// </summary>
    public ItemModel PlayerItem { get; } = UserModelManager.Instance.GetItem(package.CostItem.TypeId);
    public ItemModel CostItem => package.CostItem;
    public CardModel[] CardList { get; } = Array.ConvertAll(cardMasterIdList, static id => new CardModel(id, 0, isMax: true, isReserve: false));
    public GachaDataModel Gacha => gacha;
    public GachaPackageModel Package => package;

    public void RequestChoiceSelect(int selectCardMasterId, Action onCompleted, Api.ErrorDelegate onError) =>
        GachaModel.Instance.RequestChoiceSelect(gacha, package, selectCardMasterId, onCompleted, onError);
}
