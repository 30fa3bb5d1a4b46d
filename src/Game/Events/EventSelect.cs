namespace BRIO.Menu.Event;

/// <summary>Lessons or recordings of the present event, before its own background.</summary>
public abstract class EventSelect : Screen<Destination>
{
    private readonly EventBackground background = new();

    protected override int MusicId => EventModel.Instance.BgmId;

    /// <summary>Asks the server what there is to choose.</summary>
    protected abstract Task Request();

    protected sealed override async Task Prepare(Destination to)
    {
        await EventEnd.AtDoor(Request(), EventEnd.Tell);
        await ScreenStep.Await(this, done => background.Show(EventModel.Instance.SelectBgCmd!, done));
    }

    protected override void Destroyed()
    {
        background.Release();
        base.Destroyed();
    }
}

/// <summary>The event's own background, which lies behind its lessons and recordings.</summary>
internal sealed class EventBackground
{
    private const float FadeTime = 0.25f;

    private ResourceCommand<Texture>? command;

    /// <summary>Without it one plays before whatever was there.</summary>
    public void Show(ResourceCommand<Texture> picture, Action completedEvent)
    {
        command = picture;
        command.Load(
            texture => BackgroundManager.Instance.ChangeTexture(texture, true, true, FadeTime, completedEvent, _ => completedEvent()),
            _ => completedEvent());
    }

    public void Release() => command?.Release();
}
