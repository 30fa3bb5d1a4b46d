using Quill.AssetBundle;
using Quill.Network;

namespace BRIO.Menu.Event;

/// <summary>What the screens of an event do when it ends under the player's hands.</summary>
internal static class EventEnd
{
    public static bool IsOver(NetworkException error) => error is { ErrorLevel: ErrorLevel.Others, ErrorId: (int)NetworkResultCode.EventNotOpen };

    /// <summary>Tells of an error. If the event is over, the player leaves it.</summary>
    public static void Tell(NetworkException error, Action leave) => PopupManager.Instance.Error(error, IsOver(error) ? leave : null);

    /// <summary>Gives up a change of screens.</summary>
    public static void Tell(NetworkException error, SequenceErrorDelegate errorEvent, Action leave)
    {
        errorEvent(IsOver(error) ? null : new SequenceException(error));
        if (IsOver(error))
            Tell(error, leave);
    }

    /// <summary>Sends the player home as soon as the event accepts nobody any more.</summary>
    public static void Guard(Component screen) => screen.Watch(static () => EventModel.Instance.EventInfo is { IsAccept: true }, static isOpen =>
    {
        if (!isOpen)
            PopupManager.Instance.OpenOKSS("このイベントは終了しました", static () =>
            {
                PopupManager.Instance.CloseAll(null);
                Go(SceneType.Home);
            });
    });

    public static void Go(SceneType scene) => SequenceManager.Instance.ChangeScene(scene, SceneLoadMode.Additive, LoadType.Auto, null);

    /// <summary>To the event's first screen, which looks anew.</summary>
    public static void GoToTop()
    {
        EventModel.Instance.IsRequestTop = true;
        Go(SceneType.EventTop);
    }
}
