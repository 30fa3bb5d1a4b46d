namespace BRIO.Menu.Recording;

/// <summary>Another player, and the card that they lend.</summary>
public sealed class RecordingGuestModel(Api.CommonRecording.GuestData data) : FriendModel(data.guest_info)
{
    public CardModel GuestCard { get; } = new(data.guest_card, isMine: false);

    /// <summary>The friend points that the player gets for the meeting.</summary>
    public int FriendPoint { get; } = data.friend_point;

    /// <summary>The points of the card in the cuts of the stage that it was asked for.</summary>
    public int RecordingTotalPoint { get; private set; }

    public void SetRecordingTotalPoint(RecordingStageMasterModel stageMaster) =>
        RecordingTotalPoint = stageMaster.TurnAttributeTypes.Sum(GuestCard.Parameter.GetAttributeParam);
}
