// The least of what belongs to other areas that lets a card's page run. Whoever builds the real thing deletes it here.

#region By Cards: the growth of cards, and their sale
namespace BRIO
{
    public abstract class CardSellReservePopup : BasePopup
    {
        public abstract void Init(CardModel reserve);
    }
}

namespace BRIO.Menu.Card
{
    public static class CardEnhanceModel
    {
        public static int SelectedTabIndex { set { } }

        public static void RequestCardInfo(CardModel card, Action onCompleted, Api.ErrorDelegate onError, bool force) => onCompleted();
    }
}
#endregion
