using Quill.AssetBundle;

namespace BRIO;

/// <summary>
/// Shows the news, told by one of the heroines of the home screen. What waits comes as one banner, and a banner goes with its screen.
/// News wait for a screen with the bar at the top, where they hide nothing that one reads, and until nobody points at what to tap.
/// </summary>
public sealed class AppNotificationManager : SingletonComponent<AppNotificationManager>
{
    private const string IconPath = "Broadcast/BroadcastStamp/stamp_33_{0:D5}";
    private const int DefaultHeroineId = 1;

    [Authored] private AppNotification[] notifications = [];
    [Authored] private IconSetting[] iconSettings = [];

    private readonly Dictionary<int, Sprite> iconDictionary = [];
    private readonly List<AssetRequestCommand<Sprite>> resourceList = [];
    private int current;
    private bool isPlay;
    private bool isInitialized;

    public sealed class IconSetting
    {
        public int HeroineId { get; set; }
        public int IconId { get; set; }
    }

    public void Initialize()
    {
        isInitialized = true;
        this.Watch(static () => SequenceManager.Instance.CurrentSceneType, _ => Array.ForEach(notifications, static banner => banner.Leave()));
    }

    private static bool HasBar => SceneInfo.Of(SequenceManager.Instance.CurrentSceneType).Header.HasFlag(Menu.MenuHeader.DispFlag.Header);

    protected override void Updated()
    {
        if (!isInitialized || isPlay || TutorialManager.IsPlaying || !HasBar || AppNotificationModel.TakeAll() is not { } notification)
            return;
        PlayNotification(notifications[current], notification);
        current = (current + 1) % notifications.Length;
    }

    protected override void Destroyed()
    {
        foreach (var icon in resourceList)
            icon.Release(false);
        base.Destroyed();
    }

    private void PlayNotification(AppNotification banner, NotificationModel notification)
    {
        var heroineId = UserModelManager.Instance.CurrentHomeHeroineDeck is { HeroineCount: > 0 } deck ? deck.GetRandom().Id : DefaultHeroineId;
        isPlay = true;
        LoadIcon(heroineId, icon => banner.Init(notification, heroineId, icon, () => isPlay = false));
    }

    /// <summary>Answers nothing for a heroine whose icon can't be had; her line comes without it.</summary>
    private void LoadIcon(int heroineId, Action<Sprite?> loaded)
    {
        if (iconDictionary.TryGetValue(heroineId, out var known))
        {
            loaded(known);
            return;
        }
        if (Array.Find(iconSettings, setting => setting.HeroineId == heroineId) is not { } setting)
        {
            loaded(null);
            return;
        }
        var command = new AssetRequestCommand<Sprite>(string.Format(IconPath, setting.IconId), "", LoadType.Auto);
        Sprite? icon = null;
        command.RequestAsObservable().Subscribe(sprite =>
        {
            icon = iconDictionary[heroineId] = sprite;
            resourceList.Add(command);
        }, _ => loaded(icon)).AddTo(this);
    }
}
