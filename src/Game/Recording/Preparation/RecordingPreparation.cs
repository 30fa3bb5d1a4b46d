namespace BRIO.Menu.Recording;

/// <summary>Where a recording is cast.</summary>
public sealed class RecordingPreparation : SceneBase
{
    private readonly Event.EventBackground background = new();

    /// <summary>The tutorial has chosen the recording. An event has a background of its own.</summary>
    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        if (!GameModel.IsTutorialEnd)
            ScreenStep.Follow(RecordingModel.Instance.RequestRecordingIndex, completedEvent, error => errorEvent(SequenceException.Of(error)));
        else if (RecordingModel.Instance.Preparation?.EventModel is { } held)
            background.Show(held.EventBgCmd, completedEvent);
        else
            completedEvent();
    }

    protected override void OnStart()
    {
        if (!GameModel.IsTutorialEnd)
            TutorialManager.Begin();
    }

    protected override void Destroyed()
    {
        background.Release();
        base.Destroyed();
    }
}
