namespace BRIO.Menu.Recording;

public enum RecordingType { Invalid, Normal, Event, GradeFes, Extra }

/// <summary>What is to be recorded.</summary>
public class RecordingProductModel
{
    public RecordingType RecordingType { get; init; }

    /// <summary>The recording's; for events and extra recordings the event's.</summary>
    public int RecordingId { get; init; }

    public EventRecordingType EventRecordingType { get; init; }
}
