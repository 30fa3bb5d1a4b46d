using BRIO.Menu.Event;
using BRIO.Sound;
using Quill.AssetBundle;

namespace BRIO.Menu.Recording;

/// <summary>
/// Plays back what the server recorded: an opening, three cuts, each with its label and its end, and the result. The player can
/// go to the result at any time.
/// </summary>
public sealed class RecordingAction : Screen<Destination>
{
    private const float MusicFadeTime = 0.25f;

    [Authored] private PhaseStart phaseStart;
    [Authored] private PhaseTurnLabel phaseTurnLabel;
    [Authored] private PhaseTurnMain phaseTurnMain;
    [Authored] private PhaseTurnEnd phaseTurnEnd;

    /// <summary>All objects of the replay. They go when the result comes.</summary>
    [Authored] private SceneObject replay;
    [Authored] private RecordingActionMainView mainView;
    [Authored] private RecordingResult result;

    private readonly RecordingActionResource resource = new();
    private RecordingActionSceneModel model = null!;
    private bool isReleased;

    protected override async Task Prepare(Destination to)
    {
        model = RecordingModel.Instance.Result?.ActionSceneModel
            ?? throw new SequenceException(SequenceExceptionType.InitializeFailed, new InvalidOperationException("収録がありません。"));
        UIManager.Instance.IsBackButtonEnable = false;
        var sound = CriSoundManager.Instance.CreateSceneSoundManager<RecordingActionSceneSoundManager>(this);
        await ScreenStep.Await(this, done => sound.Load(model, done));
        CriSoundManager.BgmManager.Stop(MusicFadeTime);
        sound.PlayVoice(model.LeaderCast.CardModel.HeroineMaster.Id, RecordingVoice.voice_recording_002);
        await ScreenStep.Await(this, done => resource.Load(model, this, done));
        foreach (var phase in (RecordingPhaseBase[])[phaseStart, phaseTurnLabel, phaseTurnMain, phaseTurnEnd])
            phase.Init(model, resource);
    }

    protected override void OnStart()
    {
        // Nobody touches the screen for a while.
        Run.Screen.KeepAwake = true;
        mainView.Initialize(model, PlayResult);
        CriSoundManager.BgmManager.Play(model.Product.Master?.RecordingBgmId ?? 0, 1, 1, true);
        ScreenStep.Show(PlayPhases, PlayResult);
    }

    /// <summary>Ends early if the player goes to the result, or away.</summary>
    private async Task PlayPhases()
    {
        do
        {
            if (model.State.CurrentPhase == Phase.TurnLabel)
                phaseTurnMain.ShowTurn();
            await PhaseOf(model.State.CurrentPhase).Play();
        }
        while (!model.SetNextPhase());
    }

    private RecordingPhaseBase PhaseOf(Phase phase) => phase switch
    {
        Phase.Start => phaseStart,
        Phase.TurnLabel => phaseTurnLabel,
        Phase.TurnMain => phaseTurnMain,
        _ => phaseTurnEnd,
    };

    /// <summary>Comes once, however the replay has ended.</summary>
    private void PlayResult()
    {
        if (model.State.IsPlayResult || isReleased)
            return;
        model.State.IsPlayResult = true;
        Run.Clock.Scale = 1;
        Run.Screen.KeepAwake = false;
        mainView.Finish(() =>
        {
            if (isReleased)
                return;
            // All that still waits for its moment in the replay goes with it.
            replay.Destroy();
            RecordingActionSceneSoundManager.Instance.Stop(false);
            result.Play(model, resource, Leave);
        });
    }

    private void Leave()
    {
        if (model.EventResult?.AddRecordingProduct is { } added)
        {
            PrepareNext(added);
            return;
        }
        RecordingModel.Instance.ReleaseModel();
        LeaveFor(SceneInfo.Of(RecordingKind.Of(model.Product.RecordingType).SelectScene).Link(model.Product.RecordingId));
    }

    private void LeaveFor(Destination place) => ScreenStep.Leave(this, place, static () => { });

    /// <summary>Goes on at once with the further recording that this one has opened.</summary>
    private void PrepareNext(RecordingProductModel product)
    {
        var (session, chapter) = (RecordingModel.Instance, product.GetUnlockLastRecordingChapter());
        session.SetStage(product, chapter, chapter.GetUnLockMaxLevel());
        session.SetGuest(null);
        this.Perform(async () =>
        {
            await session.RequestDetail();
            LeaveFor(new(SceneType.RecordingPreparation));
        }, tell: error => PopupManager.Instance.Error(error, () => LeaveFor(EventEnd.After(error))));
    }

    protected override void OnRelease() => Release();

    protected override void Destroyed()
    {
        base.Destroyed();
        // The scene may go before it has been seen, or without being closed.
        Release();
    }

    private void Release()
    {
        if (isReleased)
            return;
        isReleased = true;
        resource.Release();
        (Run.Clock.Scale, Run.Screen.KeepAwake) = (1, false);
        if (UIManager.IsValid)
            UIManager.Instance.IsBackButtonEnable = true;
    }
}
