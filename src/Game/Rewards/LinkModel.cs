/*
 * Turns a link type and a location text into a move through the game. CheckUnlockLink tells
 * whether the place is open, and DoLink goes there: to a screen, a popup or the browser. An
 * instance only holds the pair and hands it to the static methods, which work without one too.
 * DoLink reads the location as a number and tries its cases from top to bottom, so a case with a
 * condition has to stand before the general one of its type. Types without a case of their own go
 * by their SceneInfo.
 */
using System.Globalization;

namespace BRIO;

public enum LinkType
{
    /// <summary>
    /// The order counts: numbers are cast to this type, so 0 is Invalid, 2 is Working and 18 is
    /// Event. A name put in between would shift the meaning of those behind it.
    /// </summary>
    Invalid, Story, Working, Heroine, Edit, Enhance, Sell, Housing, Portal, Showing, Broadcast, Gacha, Shop,
    Exchange, Mission, Profile, Friend, News, Event, URL, GradeFes, GradeFesEvent, Item, ExtraRecording, SpecialShop, ExchangeCostume,
}

/// <summary>A place in the game that a banner or a notice leads to.</summary>
public sealed class LinkModel(LinkType linkType, string? linkLocation)
{
    /// <summary>The places to work at, by their locations.</summary>
    private const int LessonWork = 0, RecordingWork = 1, WeekLessonWork = 2;

    /// <summary>
    /// The cast checks nothing. A number without a name is kept, counts as a link in HasLink, and
    /// ends in the default case of DoLink.
    /// </summary>
    public LinkModel(int linkType, string? linkLocation) : this((LinkType)linkType, linkLocation) { }

    public LinkType Type => linkType;

    /// <summary>The place within that: mostly a number, for <see cref="LinkType.URL"/> an address.</summary>
    public string? Location => linkLocation;

    public bool HasLink => Type != LinkType.Invalid;
    public bool IsUnlock => CheckUnlockLink(Type, Location);

    /// <summary>
    /// Of the places to work at, only the recordings can be closed: location "1" asks the recording
    /// screen, while "0", "2" and a text that is no number count as open. Another type asks its own
    /// scene, and counts as open if it has none.
    /// </summary>
    public static bool CheckUnlockLink(LinkType type, string? location) => type == LinkType.Working
        ? GetLocationId(location) != RecordingWork || SceneInfo.Of(SceneType.RecordingSelect).IsOpen
        : SceneInfo.Of(type)?.IsOpen ?? true;

    /// <summary>0 for what is no number.</summary>
    public static int GetLocationId(string? location) => int.TryParse(location, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) ? id : 0;

    public void DoLink(Action? onLinkSuccess) => DoLink(Type, Location, onLinkSuccess);

    /// <summary>Goes there. The callback comes just before the screen changes, and not at all if it doesn't.</summary>
    public static void DoLink(LinkType linkType, string? location, Action? onLinkSuccess)
    {
        // A missing, unreadable or too large number becomes 0, which is a place as well: the
        // lessons for Working, the list of events for Event.
        var id = GetLocationId(location);
        switch (linkType)
        {
            // Has to stand before the next case, which takes the same id without asking whether it
            // is open. Here the player is offered the lessons instead, and onLinkSuccess runs only
            // if that offer is taken.
            case LinkType.Working when id == RecordingWork && !CheckUnlockLink(linkType, location):
                PopupManager.Instance.OpenYesNo("", "収録は解放されていません。\nレッスンを行うことで解放されます。\n\nレッスンに移動しますか？", () => OpenLessons(LessonType.Main), null, false);
                break;
            case LinkType.Working when id == RecordingWork: Go.To(SceneType.RecordingSelect, onLinkSuccess); break;
            case LinkType.Working when id == LessonWork: OpenLessons(LessonType.Main); break;
            case LinkType.Working when id == WeekLessonWork: OpenLessons(LessonType.Week); break;
            case LinkType.Gacha: Go.To(new Menu.Gacha.Gacha.To(id), onLinkSuccess); break;
            case LinkType.Exchange or LinkType.SpecialShop or LinkType.ExchangeCostume:
                Go.To(new Menu.Exchange.Exchange.To(linkType, id), onLinkSuccess);
                break;
            case LinkType.URL:
                onLinkSuccess?.Invoke();
                Run.Platform.Browse(location ?? "");
                break;
            case LinkType.News: Menu.News.NewsPopup.Show(onLinkSuccess, null); break;
            case LinkType.Mission when id == 1: Go.To(SceneType.BeginnerMission, onLinkSuccess); break;
            case LinkType.Mission:
                onLinkSuccess?.Invoke();
                Menu.Mission.MissionPopup.Show((Menu.Mission.MissionType)id);
                break;
            case LinkType.Event when id == 0:
                onLinkSuccess?.Invoke();
                Menu.Event.EventListPopup.Show();
                break;
            // An event that is accepted but has no top screen is left to the list popup. Jump
            // hands over the rest of the move as a callback, so that onLinkSuccess can run before
            // it.
            case LinkType.Event when MasterModelManager.Instance.GetEventInfo(id) is { IsAccept: true, HasTop: false } held:
                Menu.Event.EventListPopup.Jump(held, after =>
                {
                    onLinkSuccess?.Invoke();
                    after();
                });
                break;
            // The server knows whether it is on by now, and what to say if it isn't.
            case LinkType.Event:
                ScreenStep.Follow(() => Menu.Event.EventModel.Instance.RequestTop(id), () =>
                {
                    onLinkSuccess?.Invoke();
                    Menu.Event.EventTop.Open();
                }, error =>
                {
                    // onLinkSuccess has not run when the request fails, so it can still be passed
                    // on. A warning starts the whole choice again, with the event looked up anew;
                    // Others shows the error; for any other error nothing happens here.
                    if (error is Api.NetworkException { ErrorLevel: Api.ErrorLevel.Warning })
                        DoLink(linkType, location, onLinkSuccess);
                    else if (error is Api.NetworkException { ErrorLevel: Api.ErrorLevel.Others })
                        PopupManager.Instance.Error(error, onLinkSuccess);
                });
                break;
            // Where the first try was lost, the popup with the link has gone already: nobody is told again.
            case LinkType.Broadcast or LinkType.GradeFesEvent:
                Go.To(SceneInfo.Of(linkType)!.Link(id), onLinkSuccess, lost: () => DoLink(linkType, location, null));
                break;
            default:
                // ScenarioModel is shared, so its type is set back before the story screen opens,
                // lest one chosen elsewhere still hold.
                if (linkType == LinkType.Story)
                    Menu.Scenario.ScenarioModel.Instance.SetScenarioTypeDefault();
                // A type without a scene, such as a number with no name may be, leads nowhere, and
                // onLinkSuccess stays uncalled.
                if (SceneInfo.Of(linkType) is { } place)
                    Go.To(place.Link(id), onLinkSuccess);
                break;
        }

        void OpenLessons(LessonType type)
        {
            Go.To(new Menu.Lesson.LessonSelect.To(type), onLinkSuccess);
        }
    }
}
