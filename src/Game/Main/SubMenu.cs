/*
 * Runs the menu over the main scene: it moves in and out, marks locked entries and notices, and
 * turns a tapped ButtonType into a popup, a scene or the recording submenu. Initialize wires the
 * buttons and has to come before the first Show. Show and Hide both play the movers through Move,
 * which blocks the UI until the last one has finished, and only then does IsShowing change. While
 * the menu is open, its handler for the back key stands in for the scene's, which Hide puts back.
 */
namespace BRIO.Menu;

/// <summary>The panel over the main scene that leads everywhere.</summary>
public sealed class SubMenu : Component
{
    private const float ClickInterval = 0.5f;

    /// <summary>
    /// Names an entry for buttonList and lockedButtonList alike; InitButton pairs the two by it.
    /// Types without a case of their own in OnButtonClick are looked up in SceneInfo.
    /// </summary>
    public enum ButtonType
    {
        Heroine, Gacha, Event, Showing, Mission, Office, Shop, Exchange, Profile, Friend, Item, Album, News, Option, Help, Support, Other,
        Home, Story, RecordingMenu, Lesson, GradeFes, Recording, RecordingMenuClose,
        PresentBox = 101,
    }

    public sealed class ButtonInfo
    {
        public ButtonType Type;
        public Button Button = null!;
    }

    /// <summary>Lights up while one of its notices waits.</summary>
    public sealed class Badge
    {
        public NoticeId[] ids = [];
        public BadgeIcon badge = null!;

        /// <summary>
        /// One notice that counts is enough, and a badge without ids stays dark. If Mission and
        /// MissionReword both wait, Mission does not count, so a badge that lists Mission alone is
        /// dark too.
        /// </summary>
        public void UpdateBadge() => badge.SetBadge(Array.Exists(ids, Counts));

        /// <summary>A mission to do is no news while the reward of another can be had.</summary>
        private static bool Counts(NoticeId id) =>
            NoticeModel.Instance.HasNotice(id) && (id != NoticeId.Mission || !NoticeModel.Instance.HasNotice(NoticeId.MissionReword));
    }

    [Authored] private float fadeTime = 0.3f;
    [Authored] private MoverBase[] movers = [];
    [Authored] private Button closeButton;
    [Authored] private ButtonInfo[] buttonList = [];
    [Authored] private Badge[] badgeList = [];
    [Authored] private BadgeIcon presentBadge;

    /// <summary>Buttons over the entries that the player has yet to unlock.</summary>
    [Authored] private ButtonInfo[] lockedButtonList = [];
    [Authored] private AlbumPopup albumPopup;
    [Authored] private SubMenuSupportPopup supportPopup;
    [Authored] private SubMenuOtherPopup otherPopup;
    [Authored] private OptionPopup optionPopup;
    [Authored] private Help.HelpPopup helpPopup;
    [Authored] private PresentBox.PresentBoxPopup presentBoxPopup;
    [Authored] private SceneObject recordingMenuObj;
    /// <summary>
    /// The handler that Show replaced, kept for Hide to put back.
    /// </summary>
    private BackButtonEvent? backKeyOfScene;

    /// <summary>Whether the menu has come in. It stays so until the menu has gone out.</summary>
    public bool IsShowing { get; private set; }

    /// <summary>Whether the menu's button shows that it closes: from the first move in to the end of the last one out.</summary>
    public bool IsIconChange { get; private set; }

    private static ContentsLockModel Locks => UserModelManager.Instance.ContentsLock;

    public void Initialize()
    {
        // The movers start from their hidden places, so that the first Show has something to move
        // in.
        foreach (var mover in movers)
            mover.Hide();
        closeButton.OnClickAsObservableWithTime(ClickInterval).Subscribe(_ => Hide()).AddTo(this);
        foreach (var entry in buttonList)
        {
            InitButton(entry);
            entry.Button.OnClickAsObservableWithTime(ClickInterval).Subscribe(_ => OnButtonClick(entry.Type)).AddTo(this);
        }
        foreach (var entry in lockedButtonList)
            entry.Button.OnClickAsObservableWithTime(ClickInterval).Subscribe(_ => OnLockedButtonClick(entry.Type)).AddTo(this);
        UserModelManager.Instance.FollowPresents(this, presentBadge.SetBadgeNum);
        recordingMenuObj.Active = false;
        Object.Active = false;
    }

    protected override void Updated()
    {
        // Asks for the notices at each update, so nobody has to tell a badge that a notice has
        // come or gone.
        foreach (var badge in badgeList)
            badge.UpdateBadge();
    }

    public void InitButton(ButtonInfo info)
    {
        // Chooses the test for the lock. The recording menu leads to two things and opens as soon
        // as one of them is unlocked; other types follow their scene if it has a lock. Null means
        // that there is no lock, and the button is left as it is.
        Func<bool>? isUnlock = info.Type == ButtonType.RecordingMenu ? static () => Locks.IsUnlockRecording || Locks.IsUnlockGradeFes
            : SceneInfo.Of(info.Type) is { HasLock: true } place ? () => place.IsOpen : null;
        if (isUnlock is null)
            return;
        // Null if no cover was set up for this type; the button is then merely made inactive.
        var cover = Array.Find(lockedButtonList, entry => entry.Type == info.Type);
        // Watched rather than read once, so that an entry opens when its content is unlocked later
        // on.
        this.Watch(isUnlock, isOpen =>
        {
            info.Button.Interactable = isOpen;
            if (cover is not null)
                cover.Button.Object.Active = !isOpen;
        });
    }

    // Coming and going

    public void Switch()
    {
        if (IsShowing)
            Hide();
        else
            Show();
    }

    public void Show()
    {
        // IsShowing turns true only at the end of the move in. Until then it is the block in Move
        // that holds touches off.
        if (IsShowing)
            return;
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Popup);
        Object.Active = IsIconChange = true;
        backKeyOfScene = UIManager.Instance.SetBackButtonEvent(OnBackKey);
        Move(static (mover, time, completed) => mover.PlayIn(time, completed), () => IsShowing = true);
    }

    public void Hide()
    {
        // Makes a second call do nothing, which matters because Hide is also handed to popups and
        // scenes as a callback.
        if (!IsShowing)
            return;
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Cancel);
        UIManager.Instance.SetBackButtonEvent(backKeyOfScene);
        // All four are cleared only after the last mover is out, as the menu would otherwise
        // vanish in the middle of its move. Closing the recording submenu here makes the next Show
        // begin at the top level.
        Move(static (mover, time, completed) => mover.PlayOut(time, completed),
            () => Object.Active = recordingMenuObj.Active = IsIconChange = IsShowing = false);
    }

    private bool OnBackKey()
    {
        // Goes back one level at a time: the recording submenu first, then the menu.
        if (recordingMenuObj.Active)
            recordingMenuObj.Active = false;
        else
            Hide();
        return true;
    }

    /// <summary>
    /// Plays all movers at the same time. Each gets its own callback from parts.Add, and the block
    /// is lifted and end is run once all of them have reported.
    /// </summary>
    private void Move(Action<MoverBase, float, Action> play, Action end)
    {
        var block = UIManager.Instance.Block(this);
        var parts = new Pending(this);
        foreach (var mover in movers)
            play(mover, fadeTime, parts.Add());
        parts.Then(() =>
        {
            block.Dispose();
            end();
        });
    }

    // Ways behind the buttons

    public void OnButtonClick(ButtonType type)
    {
        // The cases differ in when the menu goes. Those that call Hide first close it at once;
        // those that pass Hide on keep it open until the player goes on from there. Support does
        // neither, so the menu stays behind its popup.
        switch (type)
        {
            case ButtonType.Album: AlbumPopup.Show(albumPopup, Hide); break;
            case ButtonType.Support: PopupManager.Instance.Open(supportPopup).Init(); break;
            case ButtonType.Other: PopupManager.Instance.Open(otherPopup).Init(Hide); break;
            case ButtonType.Option:
                Hide();
                PopupManager.Instance.Open(optionPopup).Init(GameManager.Instance.SaveData, null);
                break;
            // Both buttons share this line: the comparison is true for RecordingMenu, which opens
            // the submenu, and false for RecordingMenuClose, which shuts it.
            case ButtonType.RecordingMenu or ButtonType.RecordingMenuClose: recordingMenuObj.Active = type == ButtonType.RecordingMenu; break;
            case ButtonType.News: News.NewsPopup.Show(Hide, null); break;
            case ButtonType.Help:
                Hide();
                PopupManager.Instance.Open(helpPopup).Init();
                break;
            case ButtonType.PresentBox:
                Hide();
                PresentBox.PresentBoxPopup.Show(presentBoxPopup, false, null);
                break;
            case ButtonType.Lesson:
                Hide();
                Lesson.LessonSelect.Open(LessonType.Main);
                break;
            case ButtonType.Story:
                Hide();
                Story.Story.Open();
                break;
            case ButtonType.Mission:
                Hide();
                Mission.MissionPopup.Show(Mission.MissionType.Daily);
                break;
            case ButtonType.Event:
                Hide();
                Event.EventListPopup.Show();
                break;
            default:
                // A type that has no place in SceneInfo does nothing.
                if (SceneInfo.Of(type) is { } place)
                    Go.To(place.At(), Hide);
                break;
        }
    }

    /// <summary>Tells how the entry is unlocked.</summary>
    public void OnLockedButtonClick(ButtonType type)
    {
        // The recording menu covers two contents and has a message of its own; the others take
        // theirs from SceneInfo. Without a message no popup opens.
        if ((type == ButtonType.RecordingMenu ? ContentsLockModel.LockedRecordingMessage : SceneInfo.Of(type)?.Locked) is { } message)
            PopupManager.Instance.OpenOKSS(message, null);
    }
}
