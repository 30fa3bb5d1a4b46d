/*
 * Runs the panel of debug buttons over the title: playing stories, broadcasts and films, changing
 * the player's account, opening demos, and leaving debug mode or the application. Open lays the
 * panel and calls Init, which fills the labels and binds the buttons. Work that needs the server
 * goes through the private OnTap, which hands a task to Perform; OnTapAsPlayer puts login and the
 * end of the tutorial before it. Several of the pickers return their choice to HandOver, which
 * hides the title and changes the scene.
 */
using System.Security.Cryptography;
using BRIO.Menu;
using BRIO.Menu.Scenario;
using Quill;
using Quill.AssetBundle;

namespace BRIO.Title;

/// <summary>The developers' buttons for the time before the game begins, over the title of a debug game.</summary>
public sealed partial class TitleDebug : Component
{
    private const float FadeTime = 0.3f;
    /// <summary>
    /// An exclusive bound: the draw gives 0 to 999,999, which D6 pads to six digits, so 42 becomes
    /// "000042". A higher bound would let longer passwords through.
    /// </summary>
    private const int PasswordEnd = 1_000_000;

    [Authored] private Label versionText;
    [Authored] private Label userIdText;
    [Authored] private Label loadTypeText;
    [Authored] private Button userResetButton;
    [Authored] private Button storyFullOpenButton;
    [Authored] private Button productFullOpenButton;
    [Authored] private Button tutorialEndButton;
    [Authored] private Button navigationEndButton;
    [Authored] private Button endRollButton;
    [Authored] private Button copyUserButton;
    [Authored] private Button debugOffButton;
    [Authored] private Button scenarioSelectButton;
    [Authored] private Button sameScenarioPlayButton;
    [Authored] private Button broadcastSelectButton;
    [Authored] private Button showingSelectButton;
    [Authored] private Button voiceTestButton;
    [Authored] private Button aprilFoolGameButton;
    [Authored] private Button applicationQuitButton;
    [Authored] private CopyUser copyUser = new();

    /// <summary>
    /// Starts as true, so stories are spoken until somebody switches it off.
    /// </summary>
    private static readonly RunLocal<bool> Voice = new(static () => true);

    /// <summary>Whether stories that are started from here are spoken.</summary>
    public static bool IsVoice { get => Voice.Value; set => Voice.Value = value; }

    /// <summary>Lays it over the title's view.</summary>
    public static void Open(SceneObject titleView) => DebugButton.Lay<TitleDebug>("Debug/TitleDebug", titleView, static panel => panel.Init());

    private void Init()
    {
        var (version, build) = (PluginManager.GetBundleVersion(), BasicConfig.Instance);
        versionText.Text = build.BuildVersion.Length == 0 ? $"Ver.{version}" : $"Ver.{version} (#{build.BuildNumber})";
        // Without an entry the save data is not read, and the label keeps the text it has.
        if (Api.NetworkManager.IsEntry)
            userIdText.Text = $"UserID::{Api.NetworkManager.SaveData.UserId}";
        loadTypeText.Text = $"LoadType::{AssetBundleConfig.LoadType}";
        ListenToPlays();
        ListenToPlayer();
        ListenToDemos();
        // Debug is switched off before the return, so the title finds it off when it comes up
        // again.
        this.OnTap(debugOffButton, static () =>
        {
            BasicConfig.Instance.ForceDebugOff();
            SequenceManager.Instance.ReturnTitle();
        });
        this.OnTap(applicationQuitButton, static () => NativeCommonManager.Instance.SuspendApplication());
    }

    // Stories, broadcasts and films to play

    private void ListenToPlays()
    {
        // The popup opens only after login and the end of the tutorial. It gives back a scene
        // type, which is wrapped into a Destination for HandOver.
        OnTapAsPlayer(scenarioSelectButton, () => Pick<TitleDebugScenarioSelectPopup>(popup => popup.Init(scene => HandOver(new(scene)))));
        // Asked once, when the panel is laid: the button works only if ScenarioModel still holds a
        // debug story to repeat.
        sameScenarioPlayButton.Interactable = ScenarioModel.Instance.IsDebug;
        this.OnTap(sameScenarioPlayButton, PlayAgain);
        OnTapAsPlayer(broadcastSelectButton, () => Pick<TitleDebugBroadcastSelectPopup>(popup => popup.Init(HandOver, SceneType.Title)));
        OnTapAsPlayer(showingSelectButton, async () =>
        {
            // Awaited, so the popup does not open before the request has ended, nor at all if it
            // throws.
            await Menu.Showing.ShowingModel.Instance.RequestIndex();
            Pick<TitleDebugShowingSelectPopup>(popup => popup.Init(HandOver));
        });
        // Bound with the plain tap, like the game below: neither logs in first.
        this.OnTap(voiceTestButton, static () => Pick<TitleDebugVoiceTestPopup>(static popup => popup.Init()));
        OnTapAsPlayer(endRollButton, async () =>
        {
            await UserModelManager.Instance.RequestPlayer();
            SequenceManager.Instance.ChangeScene(new Menu.EndRoll.EndRoll.To(SceneType.Title));
        });
        this.OnTap(aprilFoolGameButton, () => HandOver(new AprilFool.CyclingGame.To(IsDebug: true)));
    }

    private static void Pick<T>(Action<T> opened) where T : BasePopup => BasePopup.OpenFromAssetBundle($"Debug/{typeof(T).Name}", opened);

    // The player

    private void ListenToPlayer()
    {
        // Uses the tap for plain actions. The buttons below pass a task and so reach the private
        // OnTap. That one must itself end in the plain tap, so Perform may not return a Task: the
        // call would then choose the same overload and never end.
        this.OnTap(userResetButton, static () => PopupManager.Instance.OpenYesNo("", "本当にユーザデータを削除しますか？", GameManager.Instance.ResetUser, null, false));
        OnTap(storyFullOpenButton, async () =>
        {
            await LoginManager.Instance.Login();
            await new Api.DebugStoryFullopen(0).Send();
        });
        OnTap(productFullOpenButton, async () =>
        {
            await LoginManager.Instance.Login();
            await new Api.DebugProductFullopen().Send();
        });
        OnTap(tutorialEndButton, SkipTutorial);
        OnTap(navigationEndButton, CompleteGuides);
        OnTap(copyUserButton, () => copyUser.Show(this));
    }

    /// <summary>Does the work for each tap, and says what went wrong.</summary>
    private void OnTap(Button button, Func<Task> work) => this.OnTap(button, () => this.Perform(work, isWithPlayer: true));

    /// <summary>Logs in somebody who has been through the tutorial, and then does the work.</summary>
    private void OnTapAsPlayer(Button button, Func<Task> work) => OnTap(button, async () =>
    {
        // The order matters: the tutorial is ended for the account that has just logged in, and
        // the work may count on both. If one step throws, the next ones do not run.
        await LoginManager.Instance.Login();
        await LoginManager.Instance.TutorialEnd();
        await work();
    });

    /// <summary>
    /// Wraps plain work in a finished task, so that it too waits for the login and its exceptions
    /// reach Perform.
    /// </summary>
    private void OnTapAsPlayer(Button button, Action work) => OnTapAsPlayer(button, () =>
    {
        work();
        return Task.CompletedTask;
    });

    /// <summary>Ends it under a name that tells testers apart, and lets the account be taken to another device.</summary>
    private async Task SkipTutorial()
    {
        const string done = "チュートリアルを完了しました。";
        await LoginManager.Instance.Login();
        // An account that is through the tutorial gets only the message: no new name and no new
        // transfer code.
        if (GameModel.IsTutorialEnd)
        {
            PopupManager.Instance.OpenOKSS(done, null);
            return;
        }
        // The user id makes the name differ from account to account: 123 gives "新任マネ123".
        await TutorialModel.Instance.RequestTutorialEnd("新任マネ" + Api.NetworkManager.SaveData.UserId);
        // Code and Password are read from this model for the message, so the registration has to
        // be awaited first.
        var transfer = new UserTransferModel();
        await transfer.RequestUserTransferRegister($"{RandomNumberGenerator.GetInt32(PasswordEnd):D6}");
        PopupManager.Instance.OpenOKSS($"{done}\n引き継ぎ：{transfer.Code} / {transfer.Password}", null);
    }

    private async Task CompleteGuides()
    {
        await LoginManager.Instance.Login();
        // Unlike OnTapAsPlayer, this does not end the tutorial itself. It stops with a message,
        // and no guide is touched.
        if (!GameModel.IsTutorialEnd)
        {
            PopupManager.Instance.OpenOKSS("チュートリアルが完了していません。", null);
            return;
        }
        // After this the guides are sent one at a time, by rising enum value. A request that
        // throws ends the loop, and the closing message does not appear.
        await UserModelManager.Instance.RequestPlayer();
        // All of them: some guides follow others, and are not pending yet.
        foreach (var guide in Enum.GetValues<NavigationId>())
            await UserModelManager.Instance.RequestNavigationCompleted(guide);
        PopupManager.Instance.OpenOKSS("誘導完了しました。", null);
    }

    // Away from the title

    /// <summary>Opens a screen in the place of the title, to which it leads back.</summary>
    private void HandOver(Destination to) => TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime, () =>
    {
        // The title is hidden in the callback of the FadeIn, and the FadeOut begins only in the
        // callback of the scene change, so the exchange happens between the two fades. Needs a
        // parent, as the whole object above the panel is switched off.
        Object.Parent!.Active = false;
        SequenceManager.Instance.ChangeScene(to, static _ => TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime));
    });

    /// <summary>Starts the story that was started last from here.</summary>
    private void PlayAgain()
    {
        var story = ScenarioModel.Instance;
        // Set before SetDebug, whose callback leaves for the story.
        story.ReturnTo = new(SceneType.Title);
        // Hands the model its own type and ids again, so the story stays the same, while the voice
        // follows the present IsVoice.
        story.SetDebug(story.Type, story.PartId, story.ChapterId, story.StoryId, IsVoice, isDebug: true, () => HandOver(new(SceneType.Scenario)));
    }
}
