// The least of what belongs to other areas that lets the player's state run. Whoever builds the real thing deletes it here.

namespace BRIO
{
    #region By Title: the tutorial
    public sealed class TutorialModel : SingletonClass<TutorialModel>
    {
        public Menu.Recording.RecordingGuestModel[] GuestList { get; set; } = [];

        /// <summary>The card that it speaks of.</summary>
        public long TargetCardId { get; set; }
    }
    #endregion
}

#region By Recording: guests
namespace BRIO.Menu.Recording
{
    public sealed record RecordingGuestModel(CardModel GuestCard);

    public sealed class RecordingModel : SingletonClass<RecordingModel>
    {
        public RecordingGuestModel? SelectGuest { get; private set; }

        /// <summary>The work whose recordings the choice begins with.</summary>
        public int PreSelectedProductId { get; set; }

        public void SetGuest(RecordingGuestModel? guest) => SelectGuest = guest;
    }
}
#endregion
