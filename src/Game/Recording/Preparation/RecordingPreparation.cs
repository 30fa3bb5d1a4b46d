namespace BRIO.Menu.Recording;

/// <summary>The screen on which a recording is cast.</summary>
public sealed class RecordingPreparation : Screen<Destination>
{
    private readonly Event.EventBackground background = new();

    /// <summary>The tutorial has chosen the recording. An event has a background of its own.</summary>
    protected override async Task Prepare(Destination to)
    {
        if (!GameModel.IsTutorialEnd)
            await RecordingModel.Instance.RequestRecordingIndex();
        else if (RecordingModel.Instance.Preparation?.EventModel is { } held)
            await ScreenStep.Await(this, done => background.Show(held.EventBgCmd, done));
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
