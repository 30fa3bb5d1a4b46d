using System.Runtime.CompilerServices;
using BRIO.Menu;
using DispFlag = BRIO.Menu.MenuHeader.DispFlag;
using MenuButton = BRIO.Menu.SubMenu.ButtonType;

namespace BRIO;

/// <summary>All that the rest of the game has to know of a scene.</summary>
public sealed class SceneInfo
{
    /// <summary>A part of the game that players have to reach.</summary>
    /// <param name="IsOpen">Whether the player has reached it.</param>
    /// <param name="Locked">The message for those who have not.</param>
    private sealed record Gate(Func<ContentsLockModel, bool> IsOpen, string Locked);

    private static readonly Gate Recordings = new(static locks => locks.IsUnlockRecording, ContentsLockModel.LockedRecordingMessage);
    private static readonly Gate Showings = new(static locks => locks.IsUnlockShowing, ContentsLockModel.LockedShowingMessage);
    private static readonly Gate Credits = new(static locks => locks.IsUnlockCredit, ContentsLockModel.LockedCreditMessage);
    private static readonly Gate GradeFes = new(static locks => locks.IsUnlockGradeFes, ContentsLockModel.LockedGradeFesMessage);

    private static readonly SceneInfo[] All =
    [
        new(SceneType.None, header: DispFlag.None),
        new(SceneType.Title, header: DispFlag.None),
        new(SceneType.Maintenance),
        new(SceneType.Main),

        new(SceneType.Home, menu: MenuButton.Home),
        new(SceneType.Cutin, header: DispFlag.None),
        new(SceneType.LoginBonus, header: DispFlag.None),
        new(SceneType.Surprise, header: DispFlag.None),
        new(SceneType.BeginnerMission),
        new(SceneType.Option, isComing: true),

        new(SceneType.CardTop, menu: MenuButton.Heroine, links: [LinkType.Heroine, LinkType.Enhance]),
        new(SceneType.CardEnhance, ManualId.Enhance),
        new(SceneType.Edit, ManualId.Edit, links: [LinkType.Edit]),
        new(SceneType.Portal, ManualId.Portal, links: [LinkType.Portal]),
        new(SceneType.CardAlbum),
        new(SceneType.StillAlbum),
        new(SceneType.Item, menu: MenuButton.Item, links: [LinkType.Item], to: static tab => new(SceneType.Item, Known<Menu.Item.ItemTabType>(tab))),

        new(SceneType.LessonSelect, ManualId.Lesson, to: static _ => new Menu.Lesson.LessonSelect.To()),
        new(SceneType.LessonPreparation, ManualId.Lesson),
        new(SceneType.LessonAction, header: DispFlag.None),

        new(SceneType.RecordingSelect, ManualId.Recording, menu: MenuButton.Recording, gate: Recordings,
            to: static _ => new Menu.Recording.RecordingSelect.To()),
        new(SceneType.RecordingPreparation, ManualId.Recording),
        new(SceneType.RecordingAction, header: DispFlag.None),

        new(SceneType.Story, links: [LinkType.Story]),
        new(SceneType.Scenario, header: DispFlag.None),
        new(SceneType.LiveScenario, header: DispFlag.None),
        new(SceneType.EndRoll, header: DispFlag.None, gate: Credits, to: static next => new Menu.EndRoll.EndRoll.To((SceneType)next)),
        new(SceneType.MoviePlayer, header: DispFlag.None, to: static _ => new Menu.MoviePlayer.MoviePlayer.To(Menu.MoviePlayer.MoviePlayer.Opening)),

        new(SceneType.Gacha, header: DispFlag.MenuButton, menu: MenuButton.Gacha, to: static gacha => new Menu.Gacha.Gacha.To(gacha)),
        new(SceneType.GachaAnime, header: DispFlag.None),
        new(SceneType.Shop, menu: MenuButton.Shop, links: [LinkType.Shop]),
        new(SceneType.Exchange, menu: MenuButton.Exchange, to: static shop => new Menu.Exchange.Exchange.To(Shop: shop)),

        new(SceneType.Profile, menu: MenuButton.Profile, links: [LinkType.Profile]),
        new(SceneType.BusinessCard, ManualId.BusinessCard, header: DispFlag.None),
        new(SceneType.Friend, menu: MenuButton.Friend, links: [LinkType.Friend],
            to: static tab => new(SceneType.Friend, Known<Menu.Friend.FriendTabType>(tab))),

        new(SceneType.EventTop, ManualId.Extra),
        new(SceneType.EventLessonSelect, ManualId.Lesson),
        new(SceneType.EventRecordingSelect, ManualId.Recording),
        new(SceneType.EventGacha, header: DispFlag.MenuButton),
        new(SceneType.EventExtraRecordingTop, ManualId.Extra, links: [LinkType.ExtraRecording],
            to: static held => new Menu.Event.EventExtraRecordingTop.To(held)),

        new(SceneType.GradeFesTop, ManualId.GradeFes, menu: MenuButton.GradeFes, links: [LinkType.GradeFes], gate: GradeFes),
        new(SceneType.GradeFesPreparation, ManualId.Recording),
        new(SceneType.EventGradeFesTop, ManualId.Extra, links: [LinkType.GradeFesEvent], to: static held => new Menu.Event.EventGradeFesTop.To(held)),

        new(SceneType.BroadcastTop, links: [LinkType.Broadcast], to: static held => new Menu.Broadcast.BroadcastTop.To(held)),
        new(SceneType.BroadcastSelect),
        new(SceneType.BroadcastScenario, header: DispFlag.None),

        new(SceneType.ShowingPreparation, ManualId.Showing, menu: MenuButton.Showing, links: [LinkType.Showing], gate: Showings,
            to: static work => new Menu.Showing.ShowingPreparation.To(work)),
        new(SceneType.ShowingAction, header: DispFlag.None),

        new(SceneType.Housing, ManualId.Housing, menu: MenuButton.Office, links: [LinkType.Housing]),
        new(SceneType.HousingMusicPlayer),

        new(SceneType.CyclingTop, ManualId.Extra, to: static _ => new Menu.Cycling.CyclingTop.To()),
        new(SceneType.CyclingGame, header: DispFlag.None, to: static _ => new AprilFool.CyclingGame.To()),

        new(SceneType.Transmission, isComing: true),
        new(SceneType.LayoutDemo),
        new(SceneType.LayoutDemo2),
        new(SceneType.SpineMotionCheck, header: DispFlag.None),
        new(SceneType.BroadcastDemo, header: DispFlag.None),
    ];

    private static readonly Dictionary<SceneType, SceneInfo> ByScene = All.ToDictionary(static place => place.Scene);

    private readonly Func<int, Destination>? to;
    private readonly Gate? gate;
    private readonly LinkType[] links;

    /// <param name="scene">The scene.</param>
    /// <param name="manual">The manual that its players read first, and again from the header.</param>
    /// <param name="header">The parts of the header that show over the scene.</param>
    /// <param name="menu">The entry of the sub menu that leads there.</param>
    /// <param name="links">The banners and notices that lead there.</param>
    /// <param name="to">The destination of a link with a number; without it, the number is that of the first screen, if there is any.</param>
    /// <param name="gate">The part of the game that it belongs to; without one, it is open to everybody.</param>
    /// <param name="isComing">The scene is still being built.</param>
    /// <param name="line">The line of the row, where a builder finds it.</param>
    private SceneInfo(SceneType scene, ManualId manual = ManualId.None, DispFlag header = DispFlag.Full, MenuButton? menu = null, LinkType[]? links = null,
        Func<int, Destination>? to = null, Gate? gate = null, bool isComing = false, [CallerLineNumber] int line = 0)
    {
        (Scene, Manual, Header, MenuEntry, IsComing, Line) = (scene, manual, header, menu, isComing, line);
        (this.links, this.to, this.gate) = (links ?? [], to, gate);
    }

    public SceneType Scene { get; }
    public ManualId Manual { get; }
    public DispFlag Header { get; }
    public MenuButton? MenuEntry { get; }
    public bool IsComing { get; }
    public int Line { get; }
    public bool HasLock => gate is not null;
    public bool IsOpen => gate?.IsOpen(UserModelManager.Instance.ContentsLock) ?? true;
    public string Locked => gate?.Locked ?? "";

    public static IReadOnlyList<SceneInfo> Everywhere => All;

    public static SceneInfo Of(SceneType scene) => ByScene[scene];
    public static SceneInfo? Of(MenuButton entry) => Array.Find(All, place => place.MenuEntry == entry);
    public static SceneInfo? Of(LinkType link) => Array.Find(All, place => place.links.Contains(link));

    /// <summary>The screen to which a link with this number leads.</summary>
    public Destination Link(int number) => to?.Invoke(number) ?? new(Scene);

    /// <summary>Where someone gets who names the scene and its first screen, and no more.</summary>
    public Destination At(int presenterIndex = 0) => to?.Invoke(presenterIndex) ?? new(Scene, presenterIndex);

    /// <summary>The first one in place of a number that means nothing.</summary>
    private static int Known<T>(int number) where T : struct, Enum => Enum.IsDefined((T)(object)number) ? number : 0;
}
