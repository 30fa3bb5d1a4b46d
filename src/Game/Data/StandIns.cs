// The least of what belongs to other areas that lets the player's state run. Whoever builds the real thing deletes it here.

namespace BRIO;

#region By Title: the tutorial
public sealed class TutorialModel : SingletonClass<TutorialModel>
{
    public Menu.Recording.RecordingGuestModel[] GuestList { get; set; } = [];

    /// <summary>The card that it speaks of.</summary>
    public long TargetCardId { get; set; }

    /// <summary>What its card is to be trained with. The server is asked until it answers, as with all of the tutorial.</summary>
    public void RequestEnhanceInfo(Action<Api.Common.ItemData[]> onCompleted)
    {
        var command = new Api.TutorialEnhanceInfo((int)TutorialProgress.Enhance);
        command.Play(() => onCompleted(command.ResponseData.item_list), static _ => { }, isForceRetry: true);
    }

    public void RequestTraining(Action<Api.Common.CardData> onCompleted)
    {
        var command = new Api.TutorialTraining((int)TutorialProgress.Enhance);
        command.Play(() => onCompleted(command.ResponseData.card), static _ => { }, isForceRetry: true);
    }
}
#endregion
