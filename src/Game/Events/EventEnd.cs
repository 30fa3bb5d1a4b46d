using Quill.AssetBundle;
using Quill.Network;

namespace BRIO.Menu.Event;

/// <summary>What the screens of an event do when it ends under the player's hands. They hear of it once.</summary>
internal static class EventEnd
{
    /// <summary>Tells why nothing can be played. If the event is over, the player leaves for its first screen, or home when that is closed too.</summary>
    public static void Tell(NetworkException error) => Tell(error, EventModel.Instance.EventInfo);

    /// <inheritdoc cref="Tell(NetworkException)"/>
    /// <param name="error">The server's error.</param>
    /// <param name="held">The event.</param>
    public static void Tell(NetworkException error, EventInfoModel? held) => Tell(error, () =>
    {
        if (held is { IsAccept: true })
            GoToTop(held);
        else
            GoHome();
    });

    /// <summary>Tells why an event can't be entered. Who came too late goes home.</summary>
    public static void TellAtDoor(NetworkException error) => Tell(error, GoHome);

    /// <summary>Awaits what an event's screen is made of. If the event is over, the player is told so and led away in place of entering.</summary>
    /// <param name="request">The request to the server.</param>
    /// <param name="tell">Tells it; without it, <see cref="TellAtDoor"/>.</param>
    public static async Task AtDoor(Task request, Action<NetworkException>? tell = null)
    {
        try
        {
            await request;
        }
        catch (NetworkException error) when (IsOver(error))
        {
            (tell ?? TellAtDoor)(error);
            throw new OperationCanceledException(error.Message, error);
        }
    }

    /// <inheritdoc cref="AtDoor(Task, Action{NetworkException}?)"/>
    public static async Task<T> AtDoor<T>(Task<T> request)
    {
        await AtDoor((Task)request);
        return await request;
    }

    /// <summary>Where to go on from a recording of the event that has been played, after this error.</summary>
    public static Destination After(NetworkException error)
    {
        if (!IsOver(error))
            return new(SceneType.EventRecordingSelect);
        EventModel.Instance.IsRequestTop = true;
        return new(EventModel.Instance.EventInfo is { IsAccept: true } ? SceneType.EventTop : SceneType.Home);
    }

    private static bool IsOver(NetworkException error) => error.ResultCode == NetworkResultCode.EventNotOpen;

    private static void Tell(NetworkException error, Action leave) => PopupManager.Instance.Error(error,
        IsOver(error) ? () => CloseAndGo(leave)
        : error.ResultCode == NetworkResultCode.EventNotOpenBonusRecording
            ? static () => CloseAndGo(static () => Go(SceneType.EventRecordingSelect, isAnew: true))
        : null);

    /// <summary>Sends the player home as soon as the event accepts nobody any more, unless an error says so already.</summary>
    public static void Guard(Component screen) => Guard(screen, static () => EventModel.Instance.EventInfo);

    /// <inheritdoc cref="Guard(Component)"/>
    public static void Guard(Component screen, Func<EventInfoModel?> held) =>
        Watches.Watch(() => held() is not { IsAccept: true } && UIManager.Instance.BlockCount == 0 && !UIManager.Instance.IsForceApply)
            .Where(static isOver => isOver).Take(1).Subscribe(static _ => TellEnd()).AddTo(screen);

    private static void TellEnd() => PopupManager.Instance.OpenOKSS("このイベントは終了しました", static () => CloseAndGo(GoHome));

    /// <summary>Closes all popups, since they don't come along, and goes.</summary>
    public static void CloseAndGo(Action go)
    {
        if (PopupManager.Instance.IsOpenPopup)
            PopupManager.Instance.CloseAll(go);
        else
            go();
    }

    public static void Go(SceneType scene, bool isAnew = false) =>
        SequenceManager.Instance.ChangeScene(scene, isAnew, SceneLoadMode.Additive, LoadType.Auto, null);

    private static void GoHome() => Go(SceneType.Home, isAnew: true);

    /// <summary>To the event's first screen, which looks anew.</summary>
    private static void GoToTop(EventInfoModel held)
    {
        if (held.Type == EventType.ExtraRecording)
            BRIO.Go.To(new EventExtraRecordingTop.To(held.Id));
        else
        {
            EventModel.Instance.IsRequestTop = true;
            Go(SceneType.EventTop);
        }
    }
}
