using Quill.Network;

namespace BRIO.Menu.Recording;

// For developers, who want a recording and not the way to it
partial class RecordingModel
{
    /// <summary>The hardest level that is open in a work's first chapter.</summary>
    public void SetDebugData(RecordingProductModel product) => SetStage(product, product.DefaultChapter, product.DefaultChapter.GetUnLockMaxLevel());

    /// <summary>Gets the first work ready to be prepared.</summary>
    public void RequestPreparationDebug(Action onCompleted, ErrorDelegate onError) => RequestPreparationDebug(0, onCompleted, onError);

    /// <summary>Records a work with the player's first deck.</summary>
    /// <param name="productIndex">Its place in the list; beyond the end the last one.</param>
    /// <param name="onCompleted">There is a result.</param>
    /// <param name="onError">Hears what went wrong on the way.</param>
    public void RequestActionDebug(int productIndex, Action onCompleted, ErrorDelegate onError) =>
        RequestPreparationDebug(productIndex, () => RequestStart(UserModelManager.Instance.RecordingDeckList[0], onCompleted, onError), onError);

    private void RequestPreparationDebug(int productIndex, Action onCompleted, ErrorDelegate onError) => RequestRecordingIndex(products =>
    {
        SetDebugData(products[Math.Clamp(productIndex, 0, products.Length - 1)]);
        RequestGuestList(guests =>
        {
            var cast = UserModelManager.Instance.RecordingDeckList[0].MainDeck.GetHeroineIdList(0);
            SetGuest(guests.FirstOrDefault(guest => !cast.Contains(guest.GuestCard.HeroineMaster.Id), guests[0]));
            RequestDetail(onCompleted, onError);
        }, onError);
    }, onError);
}
