/*
 * Joins the parts of the story screen and tells the running story when the player is ready to go
 * on. Initialize must come first: it wires taps, skip, hide and auto mode. A line then passes
 * through a PlayMessage overload, which hands the text to ScenarioMessage, waits until it is
 * complete and ends in WaitingPlayerAction, where a tap or the auto timer leads to completedEvent.
 * isNextPhase carries the tap from Tap to that wait; isInteractable and isEndPhase decide what a
 * tap means. Titles, telops, stills and endings report back through callbacks too.
 */
namespace BRIO.Menu.Scenario;

/// <summary>Everything around the stage: the text window with its menu, titles, pictures and choices.</summary>
public sealed class ScenarioUI : Component
{
    /// <summary>In which the player can finish reading when it goes on by itself.</summary>
    private const float AutoTime = 1.5f;
    private const float EndTime = 1.25f;

    [Authored] private ScenarioMenu menu;
    [Authored] private ScenarioMessage message;

    /// <summary>The whole screen.</summary>
    [Authored] private Button nextButton;

    /// <summary>Text window and menu, which the player can hide.</summary>
    [Authored] private Group[] canvasGroups = [];
    [Authored] private Group still;

    /// <summary>The picture, and the same large and blurred for windows of another shape.</summary>
    [Authored] private Image[] stillImages;

    [Authored] private ScenarioSkipPopup skipPopup;
    [Authored] private ScenarioSelectPopup selectPopup;
    [Authored] private ScenarioTitle titleAnime;
    [Authored] private ScenarioEnd endAnime;
    [Authored] private ScenarioToBeContinued toBeContinuedAnime;
    [Authored] private ScenarioTelop telopAnime;
    [Authored] private LiveScenarioSubTitle subTitle;

    /// <summary>A tap is awaited though there is no text.</summary>
    [Authored] private SceneObject liveScenarioWaitingUserInputObj;

    // For those who write stories
    [Authored] private SceneObject debugMenuObj;
    [Authored] private Label debugVoiceTimeText;
    [Authored] private Label debugRmsText;
    [Authored] private Label debugVoiceIdText;
    [Authored] private Button debugFinderButton;

    private LiveScenarioSubTitle? liveScenarioSubTitle;
    /// <summary>
    /// False while the window and menu are hidden; the next tap then brings them back instead of
    /// answering the line.
    /// </summary>
    private bool isInteractable;

    /// <summary>The player has answered the line.</summary>
    private bool isNextPhase;
    /// <summary>
    /// Set by PlayEndAnimation and not cleared here, so a tap can no longer bring the window back
    /// over the ending.
    /// </summary>
    private bool isEndPhase;

    public ScenarioMenu Menu => menu;

    public void Initialize(ScenarioSceneModel model, Action skipEvent)
    {
        message.Initialize(menu);
        menu.Initialize(model, OnUpdateAutoMode);
        nextButton.Clicks.Subscribe(_ => Tap()).AddTo(this);
        menu.OnSkipAsObservable.Subscribe(_ =>
        {
            // Without auto mode the timer in WaitingPlayerAction stays at zero, so the story does
            // not run on to the next line behind the popup.
            menu.IsAutoMode = false;
            PopupManager.Instance.Open(skipPopup).Init(skipEvent);
        }).AddTo(this);
        menu.OnHideAsObservable.Subscribe(_ =>
        {
            menu.IsAutoMode = false;
            ScenarioModel.Instance.KpiModel.CountUpHideParam();
            Hide();
        }).AddTo(this);
        this.Watch(() => menu.IsAutoMode, isAuto =>
        {
            // In auto mode the player may not touch the screen for a long time, so it is kept from
            // going to sleep.
            Run.Screen.KeepAwake = isAuto;
            menu.SetAutoView(isAuto);
        });
        SetWindowViewCommand(false);
        if (ScenarioModel.Instance.IsDebug)
            ShowTools();
        Show();
    }

    public void Show()
    {
        // Set for a RealEvent too, where the groups are not shown, so that taps still move the
        // story on.
        isInteractable = true;
        // An audience sees no menu.
        if (ScenarioModel.Instance.Type != ScenarioType.RealEvent || ScenarioModel.Instance.IsDebug)
            SetGroups(true);
    }

    public void Hide()
    {
        isInteractable = false;
        SetGroups(false);
    }

    private void SetGroups(bool isShown)
    {
        foreach (var group in canvasGroups)
            (group.Alpha, group.Interactable, group.CatchesTouches) = (isShown ? 1 : 0, isShown, isShown);
    }

    /// <summary>
    /// A tap does one thing, and the order decides which: bring back the hidden window, else stop
    /// auto mode, else complete the unfinished line, else answer it. So in auto mode, in the middle
    /// of a line, the first tap just stops auto mode, a second completes the text and a third goes
    /// on.
    /// </summary>
    private void Tap()
    {
        if (!isInteractable)
        {
            if (!isEndPhase)
                Show();
        }
        else if (menu.IsAutoMode)
            menu.IsAutoMode = false;
        else if (message.CanTextSkip)
            message.CompleteMessage();
        else if (message.CanNextPhase)
            isNextPhase = true;
    }

    // Lines. The first action is called when the line is complete, the second when the player has answered it.

    public void PlayMessage(HeroineMasterModel model, string name, string text, Action? onEndMessageEvent, Action completedEvent)
    {
        message.SetHeroine(model, name, text);
        PlayMessage(onEndMessageEvent, completedEvent);
    }

    public void PlayMessage(HeroineMasterModel[] models, string text, Action? onEndMessageEvent, Action completedEvent)
    {
        message.SetHeroine(models, text);
        PlayMessage(onEndMessageEvent, completedEvent);
    }

    public void PlayManagerMessage(string name, string text, Action? onEndMessageEvent, Action completedEvent)
    {
        message.SetManagerSpeaker(name, text);
        PlayMessage(onEndMessageEvent, completedEvent);
    }

    public void PlayMessage(string speakerName, string text, Action? onEndMessageEvent, Action completedEvent)
    {
        message.SetSpeaker(speakerName, text);
        PlayMessage(onEndMessageEvent, completedEvent);
    }

    /// <summary>Shows the line that the window has.</summary>
    public void PlayMessage(Action? onEndMessageEvent, Action completedEvent)
    {
        // Clears the answer to the line before; a leftover true would make WaitingPlayerAction
        // finish at once.
        isNextPhase = false;
        SetWindowViewCommand(true);
        // Bulk text counts as complete from the start, so End runs at once; otherwise the message
        // calls it later.
        if (message.IsBulkText)
            End();
        else
            message.UpdateMessage(End);

        void End()
        {
            onEndMessageEvent?.Invoke();
            WaitingPlayerAction(completedEvent);
        }
    }

    /// <summary>The answer is a tap, or some time in which it goes on by itself.</summary>
    public void WaitingPlayerAction(Action completedEvent)
    {
        // isNextPhase is not reset here, so the caller has to do it first. The timer runs in auto
        // mode and goes back to 0 without it; while the scenario is held it stands still, though a
        // tap still counts. With frames of 0.5 s it reads 0.5, 1.0, 1.5 and goes on at the third.
        var waited = 0f;
        this.Once(() =>
        {
            if (!ScenarioManager.Instance.IsHeld)
                waited = menu.IsAutoMode ? waited + Run.Clock.Delta : 0;
            return isNextPhase || waited >= AutoTime;
        }, completedEvent);
    }

    public void WaitPlayerActionForLiveScenario(Action completedEvent)
    {
        // CanNextPhase is raised by hand below because no line is written out here; without it,
        // Tap and OnUpdateAutoMode would not set isNextPhase. In auto mode the sign that asks for
        // a tap is left off.
        isNextPhase = false;
        (liveScenarioWaitingUserInputObj.Active, message.CanNextPhase) = (!menu.IsAutoMode, true);
        WaitingPlayerAction(() =>
        {
            liveScenarioWaitingUserInputObj.Active = false;
            completedEvent();
        });
    }

    /// <summary>A line that waits for a tap goes on at once.</summary>
    public void OnUpdateAutoMode(bool isAutoMode)
    {
        // The player has already had the complete text, so the wait of AutoTime is skipped. An
        // unfinished line is left alone and gets its full wait once it is complete.
        if (isAutoMode && message.CanNextPhase)
            isNextPhase = true;
    }

    public void SetWindowViewCommand(bool isActive) => message.Object.Active = isActive;

    /// <param name="texts">The choices.</param>
    /// <param name="selectedEvent">Gets the place of the choice.</param>
    public void OpenSelectPopup(string[] texts, Action<int> selectedEvent) => PopupManager.Instance.Open(selectPopup).Init(texts, selectedEvent);

    // Titles and ends

    public void PlayOpeningTitle(ScenarioSceneModel model, Action completedEvent)
    {
        titleAnime.SetOpeningTitle();
        titleAnime.TitleAnimator.WaitForAction(completedEvent);
    }

    /// <summary>
    /// The title stays on after its animation until this is called.
    /// </summary>
    public void HideOpeningTitle() => titleAnime.Object.Active = false;

    public void PlayTelop(string telopText, Action? completedEvent)
    {
        telopAnime.SetTelopAnimation(telopText);
        telopAnime.TelopAnimator.WaitForAction(() => completedEvent?.Invoke());
    }

    public void ShowTelop(string telopText, Action completedEvent) => telopAnime.ShowTelop(telopText, completedEvent);
    public void HideTelop(Action completedEvent) => telopAnime.HideTelop(completedEvent);
    public void HideTelop() => telopAnime.Object.Active = false;

    public void PlayEndAnimation(EndAnimeType type, Action? completedEvent)
    {
        isEndPhase = true;
        Hide();
        Animator animator;
        if (type == EndAnimeType.ToBeContinued)
        {
            toBeContinuedAnime.SetStartAnimation();
            animator = toBeContinuedAnime.ToBeContinuedAnimator;
        }
        else
        {
            endAnime.SetStartAnimation();
            animator = endAnime.EndAnimator;
        }
        // The finished animation stands for another 1.25 s before completedEvent.
        animator.WaitForAction(() => this.After(EndTime, () => completedEvent?.Invoke()));
    }

    // Pictures over the whole screen

    public void ShowStill(Sprite sp, float time, Action completedEvent)
    {
        foreach (var image in stillImages)
            image.Sprite = sp;
        FadeStill(0, 1, time, completedEvent);
    }

    /// <summary>
    /// The object goes off before completedEvent, so a callback that shows the next still is not
    /// undone.
    /// </summary>
    public void HideStill(float time, Action completedEvent) => FadeStill(1, 0, time, () =>
    {
        still.Object.Active = false;
        completedEvent();
    });

    private void FadeStill(float from, float to, float time, Action completedEvent)
    {
        still.Alpha = from;
        still.Object.Active = true;
        // The formula takes passed as a share from 0 to 1: in a fade out, 0.25 gives 1 + (0 - 1) *
        // 0.25 = 0.75. The end sets the exact target, whatever the last step was.
        this.CountupAsObservable(time).Subscribe(passed => still.Alpha = from + (to - from) * passed, _ =>
        {
            still.Alpha = to;
            completedEvent();
        }).AddTo(this);
    }

    // Lines that are heard

    public void ShowSubTitle(HeroineMasterModel? model, string name, string text)
    {
        // Copied from the template when first needed, or again if the copy is gone, and otherwise
        // reused. It hangs beside the message, not under it, so switching the window off does not
        // hide it.
        if (!liveScenarioSubTitle.Exists())
            liveScenarioSubTitle = subTitle.Copy(message.Object.Parent);
        liveScenarioSubTitle.Show(model, name, text);
    }

    public void HideSubTitle()
    {
        if (liveScenarioSubTitle.Exists())
            liveScenarioSubTitle.Hide();
    }

    // Tools

    private void ShowTools()
    {
        debugMenuObj.Active = true;
        var effect = ScenarioManager.Instance.Effect;
        this.OnTap(debugFinderButton, () => effect.SetOverlayEffect(!effect.IsOverlayEffect, 1));
        // The two faces swap: when isOn is false, OffText gives false == false and shows, while
        // OnText gives true == false and hides. Children with other names are left as they are.
        this.Watch(() => effect.IsOverlayEffect, isOn =>
        {
            foreach (var face in debugFinderButton.Object.Children)
                if (face.Name is "OnText" or "OffText")
                    face.Active = face.Name == "OnText" == isOn;
        });
    }

    /// <summary>
    /// Null or empty Values do not match the pattern and give the red text for an unset id.
    /// </summary>
    public void DebugSetMessageId(ScenarioCommandModel model) =>
        (debugVoiceIdText.Text, debugVoiceIdText.Color) = model.Values is [var id, ..] ? ($"{id}", Color.White) : ("未設定", new Color(1, 0, 0));

    public void DebugSetVoicePlayTime(float time, Color textColor) => (debugVoiceTimeText.Text, debugVoiceTimeText.Color) = ($"{time:0.00}", textColor);
    public void DebugSetRms(float rms) => debugRmsText.Text = $"{rms:0.000}";
}
