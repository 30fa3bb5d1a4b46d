// The least of what belongs to other areas that lets the framework run. Whoever builds the real thing deletes it here.

#region By DevTools: the viewer that shows the debug log
namespace Quill
{
    public static class LogViewerManager
    {
        private static readonly RunLocal<List<QuillDebug>> Channels = new(static () => []);

        public static List<QuillDebug> DebugList => Channels.Value;

        public static void AddLog(QuillDebug debug) => DebugList.Add(debug);
        public static void RemoveLog(QuillDebug debug) => DebugList.Remove(debug);
    }
}
#endregion

namespace BRIO
{
    #region By Framework, with scenes and popups: start-up, touch blocks, dialogs, banners
    public sealed class GameManager : SingletonComponent<GameManager>
    {
        public UserSaveData SaveData => field ??= UserSaveData.Obtain();
        public DownloadData DownloadData { get; } = new();

        protected override void Updated() => SaveData.SaveChanges();
    }

    public sealed class UIManager : SingletonComponent<UIManager>
    {
        public int BlockCount { get; private set; }
        public ColorPresetList ColorPresetList => Run.Assets.Find<ColorPresetList>("Widgets/TextColors") ?? new ColorPresetList();

        public void ForceBlock(bool isBlock) => BlockCount = Math.Max(0, BlockCount + (isBlock ? 1 : -1));
    }

    public sealed class PopupManager : SingletonComponent<PopupManager>
    {
        /// <summary>What the player would press, told to whoever asks at once.</summary>
        public Func<string, bool> Answer { get; set; } = static _ => true;

        public bool IsOpenPopup { get; set; }

        public T Open<T>(T template) where T : Component => template.Copy();

        public void OpenOK(string title, string message, Action? okEvent)
        {
            if (Answer(message))
                okEvent?.Invoke();
        }

        public void OpenYesNo(string title, string message, Action? yesEvent, Action? noEvent, bool isClosePushOutSide) =>
            (Answer(message) ? yesEvent : noEvent)?.Invoke();
    }

    public sealed class ItemDetailPopup : Component
    {
        public ItemModel? Model { get; private set; }

        public void Init(ItemModel model, bool isItemBox) => Model = model;
    }

    public sealed class AppNotificationManager : SingletonComponent<AppNotificationManager>
    {
        public void Initialize() { }
    }
    #endregion

    #region By Presentation and Assets: managers that need bundles
    public sealed class TapEffectManager : SingletonComponent<TapEffectManager>
    {
        public void Initialize() { }
    }

    public sealed class Live2DManager : SingletonComponent<Live2DManager>;

    public sealed class LoadingManager : SingletonComponent<LoadingManager>;
    #endregion

    #region By Title: the tutorial's steps
    public enum TutorialProgress
    {
        Invalid, Entry, Prologue1, Prologue2, Prologue3, Gacha, GachaResult, Prologue4_1, Lesson, Prologue4_2,
        Prologue5_1, Enhance, Recording, Prologue5_2, Prologue6, Prologue7, Prologue8, NameEdit, End,
    }
    #endregion
}

#region By Lesson: lessons that go on by themselves
namespace BRIO.Menu.Lesson
{
    public sealed class LessonAutoModel : SingletonClass<LessonAutoModel>
    {
        public bool IsLessonAuto { get; set; }
        public long LessonAutoEndAt { get; set; }
    }
}
#endregion
