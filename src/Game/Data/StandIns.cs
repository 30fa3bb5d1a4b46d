// The least of what belongs to other areas that lets the player's state run. Whoever builds the real thing deletes it here.

namespace BRIO;

#region By Title: the tutorial
public sealed class TutorialModel : SingletonClass<TutorialModel>
{
    public Menu.Recording.RecordingGuestModel[] GuestList { get; set; } = [];

    /// <summary>The card that it speaks of.</summary>
    public long TargetCardId { get; set; }
}
#endregion
