/*
 * Drives the mini-game's screen from loading to leaving. Prepare loads the sounds and builds the
 * first ride through Renew, and OnStart sets it going; from then on FixedStep advances it in equal
 * steps. A crash starts End, which slows the clock, has Count report the run and then puts up the
 * result. From there the player goes to Leave or to Replay, which calls Renew again for a fresh
 * ride on the same screen.
 */
using BRIO.Menu.Cycling;
using BRIO.Menu.Lesson.LessonAction;
using BRIO.Sound;

namespace BRIO.AprilFool;

/// <summary>Runs of the mini-game, one after another: ride in, ride, fall, and see what it was worth.</summary>
public sealed class CyclingGame : Screen<CyclingGame.To>
{
    /// <param name="IsDebug">For developers, from the title: the server hears nothing of it.</param>
    public sealed record To(bool IsDebug = false) : Destination(SceneType.CyclingGame);

    private const int SmoothFrameRate = 60, MostLateFrames = 15;

    // For a moment her fall takes three times as long.
    private const float SlowMotion = 1 / 3f, SlowMotionTime = 0.3f;

    [Authored] private GameConfig config;
    [Authored] private CyclingStage stage;
    [Authored] private GameUI gameUI;
    [Authored] private Button leaveButton;
    [Authored] private CyclingResultUi resultTemplate;
    [Authored] private SceneObject resultHolder;
    [Authored] private CyclingScreenShotController screenShot;
    [Authored] private GameLogger logger;

    private readonly PlayerSound playerSound = new();
    private CyclingResultUi? result;
    private int lateFrames;
    /// <summary>
    /// True from OnStart until the player gives up. A crash does not clear it, so the camera and
    /// the hills still follow after the fall.
    /// </summary>
    private bool isPlaying;

    /// <summary>The present one.</summary>
    public CyclingRun Ride { get; private set; } = null!;

    /// <summary>A question stops the ride until it is closed, with an answer or without.</summary>
    private bool IsMoving => isPlaying && !PopupManager.Instance.IsOpenPopup;

    private bool IsDebug => Arrival is To { IsDebug: true };

    protected override async Task Prepare(To to)
    {
        var sound = CriSoundManager.Instance.CreateSceneSoundManager<CyclingGameSceneSoundManager>(this);
        await ScreenStep.Await(this, sound.Load);
        sound.PlayBgm(LessonBgm.BgmFever, 0.25f);
        this.OnTap(leaveButton, () => _ = AskToLeave());
        Renew();
    }

    protected override void OnStart()
    {
        UIManager.Instance.SetBackButtonEvent(AskToLeave);
        Run.Screen.KeepAwake = true;
        Run.Clock.FrameRate = SmoothFrameRate;
        isPlaying = true;
    }

    /// <summary>
    /// The ride must come first, since the sounds, the display and the logger all attach themselves
    /// to it. Each run gets a new one, so nothing of the last run's score or phase carries over.
    /// </summary>
    private void Renew()
    {
        Ride = new(config, CyclingModel.GetComboScoreRatePercent, static count => Run.Random.Range(0, count), Run.Screen.Width / (float)Run.Screen.Height);
        playerSound.Follow(Ride);
        gameUI.Init(Ride, config);
        stage.Init(Ride, config);
        if (logger.Object.Active = IsDebug)
            logger.Follow(Ride);
        // The ride's own handler was added in its constructor and runs earlier, so the phase is
        // already Result when End begins.
        Ride.Crashed += () => this.Perform(End, isWithPlayer: true);
    }

    protected override void FixedStep()
    {
        if (!IsMoving)
            return;
        // After the fall a press counts as released, though the ride is still stepped.
        var isHeld = Run.Input.Pointer.IsDown && Ride.Phase != EGamePhase.Result;
        // Has to come before Ride.Step: the stage draws between the remembered positions and the
        // new ones.
        stage.Remember(isHeld);
        playerSound.Step(Ride, config.SoundConfig, isHeld);
        Ride.Step(isHeld);
    }

    /// <summary>A machine that can't keep up shows every other frame, and that steadily.</summary>
    protected override void Updated()
    {
        if (Run.Clock.FrameRate != SmoothFrameRate || !IsMoving)
            return;
        // A frame over 25 ms adds 3 and a timely one takes 1 away, never below 0, so three good
        // frames make up for a late one. The limit is 45: from 0, the 16th late frame in a row
        // reaches 48 and lowers the frame rate.
        lateFrames = Math.Max(0, lateFrames + (Run.Clock.RealDelta > 1.5f / SmoothFrameRate ? 3 : -1));
        if (lateFrames > MostLateFrames * 3)
            Run.Clock.FrameRate = GameModel.FrameRate;
    }

    private async Task End()
    {
        stage.Shake();
        Run.Clock.Scale = SlowMotion;
        // The product is 0.1, which on a clock at a third of its speed takes 0.3 real seconds.
        await this.Seconds(SlowMotionTime * SlowMotion);
        Run.Clock.Scale = 1;
        await this.Seconds(config.GameOverResultDelayTime);
        try
        {
            // The result display reads the model's Result, which is set only when this succeeds.
            // On failure no result is shown, and the error leads to Leave.
            await Count();
        }
        catch (Api.NetworkException error)
        {
            PopupManager.Instance.Error(error, Leave);
            return;
        }
        result = resultTemplate.Copy(resultHolder);
        result.Init(screenShot, Leave, () => this.Perform(Replay));
    }

    /// <summary>Tells the server of the run. While it can't be reached, the player may try again or give the run up.</summary>
    private async Task Count()
    {
        // Repeats until the run is counted or given up. Only errors of level Warning bring the
        // question; others go straight to End.
        for (var isCounted = false; !isCounted;)
            try
            {
                await CyclingModel.Instance.RequestResult(Ride.Model.TotalScore, Ride.Model.MaxHeight, IsDebug);
                isCounted = true;
            }
            catch (Api.NetworkException error) when (error.ErrorLevel == Api.ErrorLevel.Warning)
            {
                // Only the first answer sets this. The other just ends the wait, and the same
                // error is then thrown on to End.
                var isTriedAgain = false;
                await ScreenStep.Await(this, done => PopupManager.Instance.ErrorYesNo("いまの記録は、まだ届いていません。\nもう一度、送りますか？\n<size=22>「いいえ」で、記録をあきらめます。</size>", () =>
                {
                    isTriedAgain = true;
                    done();
                }, done));
                if (!isTriedAgain)
                    throw;
            }
    }

    /// <summary>To the entrance, or home if that has closed meanwhile.</summary>
    private void Leave() =>
        ScreenStep.Leave(this, IsDebug ? new Destination(SceneType.Title) : new CyclingTop.To(CyclingModel.Instance.EventId), static () => { });

    private async Task Replay()
    {
        try
        {
            var fade = ScreenStep.Await(this, done => TransitionManager.Instance.FadeIn(TransitionType.White, config.GameRetryFadeTime, done));
            // Request and fade run side by side, and both must end before the old result is
            // removed, so the change happens behind the white. If the request fails, the fade is
            // still waited for before the error is handled.
            await Task.WhenAll(IsDebug ? Task.CompletedTask : CyclingModel.Instance.RequestStart(), fade);
            if (result.Exists())
                result.Object.Destroy();
            Renew();
            TransitionManager.Instance.FadeOut(TransitionType.White, config.GameRetryFadeTime);
        }
        catch (Api.NetworkException error)
        {
            TransitionManager.Instance.FadeOut(TransitionType.White, config.GameRetryFadeTime);
            PopupManager.Instance.Error(error, Leave);
        }
    }

    /// <summary>A ride that is over leads on by itself.</summary>
    private bool AskToLeave()
    {
        // The open question itself halts the ride through IsMoving; declining needs no handler, as
        // the ride goes on once it is closed.
        if (Ride.Phase != EGamePhase.Result && IsMoving)
            PopupManager.Instance.OpenYesNo("確認", "こぐのをやめて、もどりますか？\nいまの記録は、のこりません。", GiveUp, null, true);
        return true;
    }

    private void GiveUp()
    {
        // Without this the ride would move again as soon as the question closes, while the screen
        // is being left.
        isPlaying = false;
        Leave();
    }

    protected override void OnRelease()
    {
        UIManager.Instance.SetBackButtonEvent(null);
        Run.Screen.KeepAwake = false;
    }

    /// <summary>
    /// The clock outlives this screen, and leaving during the slow motion would otherwise keep it
    /// slow, since End might not get to reset it.
    /// </summary>
    protected override void Destroyed()
    {
        (Run.Clock.FrameRate, Run.Clock.Scale) = (GameModel.FrameRate, 1);
        base.Destroyed();
    }
}
