namespace BRIO.Menu.Recording;

// For developers, who want a recording and not the way to it
partial class RecordingModel
{
    /// <summary>The hardest level that is open in a work's first chapter.</summary>
    public void SetDebugData(RecordingProductModel product) => SetStage(product, product.DefaultChapter, product.DefaultChapter.GetUnLockMaxLevel());

    /// <summary>Records a work with the player's first deck.</summary>
    /// <param name="productIndex">Its place in the list; beyond the end the last one.</param>
    public async Task RequestActionDebug(int productIndex)
    {
        var products = await RequestRecordingIndex();
        SetDebugData(products[Math.Clamp(productIndex, 0, products.Length - 1)]);
        var (guests, deck) = (await RequestGuestList(), UserModelManager.Instance.RecordingDeckList[0]);
        var cast = deck.MainDeck.GetHeroineIdList(0);
        SetGuest(guests.FirstOrDefault(guest => !cast.Contains(guest.GuestCard.HeroineMaster.Id), guests[0]));
        await RequestDetail();
        await RequestStart(deck);
    }
}
