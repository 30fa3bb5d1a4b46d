namespace BRIO.Menu.Recording;

/// <summary>What an event adds to a recording.</summary>
/// <param name="properIds">The aptitudes that it rewards.</param>
public sealed class RecordingEventModel(int[] properIds)
{
    public RecordingEventModel(int eventId) : this([.. MasterModelManager.Instance.EventInfoList.Where(info => info.Id == eventId)
        .SelectMany(static info => info.RecordingProperList).Select(static proper => proper.proper_id)])
    {
    }

    public bool CheckSpecialProper(int properId) => properIds.Contains(properId);
}
