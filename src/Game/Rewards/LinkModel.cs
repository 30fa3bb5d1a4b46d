using Quill.AssetBundle;
using System.Globalization;

namespace BRIO;

public enum LinkType
{
    Invalid, Story, Working, Heroine, Edit, Enhance, Sell, Housing, Portal, Showing, Broadcast, Gacha, Shop,
    Exchange, Mission, Profile, Friend, News, Event, URL, GradeFes, GradeFesEvent, Item, ExtraRecording, SpecialShop, ExchangeCostume,
}

/// <summary>A place in the game that a banner or a notice leads to.</summary>
public sealed class LinkModel(LinkType linkType, string? linkLocation)
{
    /// <summary>The location that stands for recordings among the places to work at.</summary>
    private const int RecordingWork = 1;

    public LinkModel(int linkType, string? linkLocation) : this((LinkType)linkType, linkLocation) { }

    public LinkType Type => linkType;

    /// <summary>Where exactly: mostly a number, for <see cref="LinkType.URL"/> an address.</summary>
    public string? Location => linkLocation;

    public bool HasLink => Type != LinkType.Invalid;
    public bool IsUnlock => CheckUnlockLink(Type, Location);

    public static bool CheckUnlockLink(LinkType type, string? location)
    {
        var locks = UserModelManager.Instance.ContentsLock;
        return type switch
        {
            LinkType.GradeFes => locks.IsUnlockGradeFes,
            LinkType.Showing => locks.IsUnlockShowing,
            LinkType.Working when GetLocationId(location) == RecordingWork => locks.IsUnlockRecording,
            _ => true,
        };
    }

    /// <summary>0 for what is no number.</summary>
    public static int GetLocationId(string? location) => int.TryParse(location, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) ? id : 0;

    public void DoLink(Action? onLinkSuccess) => DoLink(Type, Location, onLinkSuccess);

    /// <summary>Goes there. The callback comes just before the screen changes, and not at all if it doesn't.</summary>
    public static void DoLink(LinkType linkType, string? location, Action? onLinkSuccess)
    {
        var id = GetLocationId(location);
        switch (linkType)
        {
            case LinkType.Story: Go(SceneType.Story); break;
            case LinkType.Working when id is 0 or 2: Go(SceneType.LessonSelect); break;
            case LinkType.Working when id == RecordingWork && CheckUnlockLink(linkType, location): Go(SceneType.RecordingSelect); break;
            case LinkType.Working when id == RecordingWork:
                PopupManager.Instance.OpenYesNo("", "収録は解放されていません。\nレッスンを行うことで解放されます。\n\nレッスンに移動しますか？", () => Go(SceneType.LessonSelect), null, false);
                break;
            case LinkType.Heroine or LinkType.Enhance: Go(SceneType.CardTop); break;
            case LinkType.Edit: Go(SceneType.Edit); break;
            case LinkType.Housing: Go(SceneType.Housing); break;
            case LinkType.Portal: Go(SceneType.Portal); break;
            case LinkType.Showing when CheckUnlockLink(linkType, location): Go(SceneType.ShowingPreparation); break;
            case LinkType.Showing: PopupManager.Instance.OpenOKSS(ContentsLockModel.LockedShowingMessage, null); break;
            case LinkType.Gacha:
                if (id != 0)
                    Menu.Gacha.GachaModel.SetPreSelectGachaId(id);
                Go(SceneType.Gacha);
                break;
            case LinkType.Shop: Go(SceneType.Shop); break;
            case LinkType.Exchange or LinkType.SpecialShop or LinkType.ExchangeCostume:
                Menu.Exchange.ExchangeSceneModel.SetLinkSetting(linkType, id);
                Go(SceneType.Exchange);
                break;
            case LinkType.Mission when id == 1: Go(SceneType.BeginnerMission); break;
            case LinkType.Profile: Go(SceneType.Profile); break;
            case LinkType.Friend: Go(SceneType.Friend, Enum.IsDefined((Menu.Friend.FriendTabType)id) ? id : 0); break;
            case LinkType.Item: Go(SceneType.Item, Enum.IsDefined((Menu.Item.ItemTabType)id) ? id : 0); break;
            case LinkType.GradeFes when !CheckUnlockLink(linkType, location): PopupManager.Instance.OpenOKSS(ContentsLockModel.LockedGradeFesMessage, null); break;
            case LinkType.URL:
                onLinkSuccess?.Invoke();
                Run.Platform.Browse(location ?? "");
                break;
            case LinkType.News: Menu.News.NewsPopup.Show(onLinkSuccess, null); break;
            case LinkType.Mission:
                onLinkSuccess?.Invoke();
                Menu.Mission.MissionPopup.Show((Menu.Mission.MissionType)id);
                break;
            case LinkType.Event when MasterModelManager.Instance.GetEventInfo(id) is { } held:
                Menu.Event.EventListPopup.Jump(held, after =>
                {
                    onLinkSuccess?.Invoke();
                    after();
                });
                break;
            case LinkType.Event or LinkType.Broadcast or LinkType.GradeFes or LinkType.GradeFesEvent or LinkType.ExtraRecording:
                ComingSoon.Show();
                break;
        }

        void Go(SceneType scene, int presenterIndex = 0)
        {
            if (!ComingSoon.IsBuilt(scene))
            {
                ComingSoon.Show();
                return;
            }
            onLinkSuccess?.Invoke();
            if (scene == SceneType.Story)
                Menu.Scenario.ScenarioModel.Instance.SetScenarioTypeDefault();
            if (scene == SceneType.LessonSelect)
                Menu.Lesson.LessonSelectSceneModel.SetLessonType(LessonType.Main);
            SequenceManager.Instance.ChangeScene(scene, presenterIndex, false, SceneLoadMode.Additive, LoadType.Auto, null);
        }
    }
}
