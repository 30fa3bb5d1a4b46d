using BRIO.Sound;
using FaceWavingInfo = BRIO.Live2DCharaController.FaceWavingInfo;

namespace BRIO.Menu.Scenario;

/// <summary>A heroine speaks, and nobody reads it. The next command comes a moment after her voice.</summary>
public sealed class LiveScenarioCommandCharaMessage : ScenarioCommandBase
{
    private IDisposable? waiting;

    public override void Exec(Action? completedEvent)
    {
        var record = CommandModel;
        var model = Manager.Heroine.GetModel(record.Id);
        var name = record.Name.Length > 0 ? record.Name : model?.Master?.FullName ?? "";
        SceneModel.AddLog(model?.HeroineId ?? 0, record.Value(0), name, record.Message, record.VoiceCueName);
        var isVoice = ScenarioSceneSoundManager.Instance.PlayVoice(record.Value(0), record.VoiceCueName);
        if (ScenarioModel.Instance.IsDebug)
            Manager.UI.DebugSetMessageId(record);
        Manager.UI.SetWindowViewCommand(false);
        if (isVoice)
        {
            waiting = LiveScenarioCommandPlayVoice.AfterVoice(Manager, () => completedEvent?.Invoke());
            return;
        }
        Manager.Heroine.SetLipSyscRate(record.Id, 0.5f);
        completedEvent?.Invoke();
    }

    public override void Skip() => waiting?.Dispose();
}

/// <summary>A voice that lasts for several commands' worth of acting. If active, the player's tap is awaited after it.</summary>
public sealed class LiveScenarioCommandPlayVoice : ScenarioCommandBase
{
    private const float TailTime = 1.5f;

    private IDisposable? waiting;

    public override void Exec(Action? completedEvent)
    {
        if (ScenarioSceneSoundManager.Instance.PlayVoice(CommandModel.Value(0), CommandModel.VoiceCueName))
            waiting = AfterVoice(Manager, End);
        else
            End();

        void End()
        {
            if (CommandModel.IsActive)
                Manager.UI.WaitPlayerActionForLiveScenario(() => completedEvent?.Invoke());
            else
                completedEvent?.Invoke();
        }
    }

    public override void Skip() => waiting?.Dispose();

    /// <summary>Calls back when the present voice has ended, and some silence has passed.</summary>
    internal static IDisposable AfterVoice(ScenarioManager manager, Action ended)
    {
        var waiting = new SerialDisposable();
        waiting.Disposable = manager.Once(() => ScenarioSceneSoundManager.Instance.IsVoicePlayEnd, () => waiting.Disposable = manager.After(TailTime, ended));
        return waiting;
    }
}

/// <summary>Something that accompanies a performance until the command above it ends. It never ends by itself.</summary>
public abstract class LiveScenarioAccompaniment : ScenarioCommandBase
{
    private readonly CompositeDisposable compositeDisposable = [];

    protected void After(float seconds, Action action) => Owner.After(seconds, action).AddTo(compositeDisposable);

    /// <param name="seconds">The length in game time.</param>
    /// <param name="step">Called in each frame until then.</param>
    /// <param name="ended">Called with the last one.</param>
    protected void During(float seconds, Action? step, Action? ended)
    {
        var passed = 0f;
        Owner.EachUpdate().TakeWhile(_ => passed < seconds).Subscribe(_ =>
        {
            step?.Invoke();
            passed += Run.Clock.Delta;
            if (passed >= seconds)
                ended?.Invoke();
        }).AddTo(compositeDisposable);
    }

    protected void Follow(int heroine) => Stage.Heroine.SetLipSyscRate(heroine, Stage.VoiceLevel);

    public sealed override void Skip() => compositeDisposable.Clear();
}

/// <summary>Her mouth follows the voice for a while. Rates: how fast and how far it moves by itself, and for how long.</summary>
public sealed class LiveScenarioCommandSetLipSync : LiveScenarioAccompaniment
{
    public override void Exec(Action? completedEvent)
    {
        var (heroine, id) = (Stage.Heroine, CommandModel.Id);
        After(CommandModel.Time, () =>
        {
            heroine.SetLipSync(id, true, CommandModel.Rate(0, 1), CommandModel.Rate(1, 1));
            During(CommandModel.Rate(2), () => Follow(id), () => heroine.SetLipSync(id, false, 1, 1));
        });
    }
}

/// <summary>The mouths of several follow one voice, for the time of the command.</summary>
public sealed class LiveScenarioCommandMultiSetLipSync : LiveScenarioAccompaniment
{
    public override void Exec(Action? completedEvent)
    {
        var heroine = Stage.Heroine;
        foreach (var speaker in CommandModel.MultiHeroineParams)
        {
            heroine.SetLipSync(speaker.id, true, speaker.Rate(0, 1), speaker.Rate(1, 1));
            During(CommandModel.Time, () => Follow(speaker.id), null);
            heroine.SetLipSyscRate(speaker.id, 0.5f);
            // Her mouth closes also when the command is skipped.
            Owner.After(CommandModel.Time, () => heroine.SetLipSync(speaker.id, false, 1, 1));
        }
    }
}

/// <summary>Her head begins or ends to sway. Rates: how much, the seconds of one sway, and how wide and high it is.</summary>
public sealed class LiveScenarioCommandCharaWaveFace : LiveScenarioAccompaniment
{
    public override void Exec(Action? completedEvent)
    {
        if (Stage.Heroine.GetModel(CommandModel.Id) is not { Controller: var controller })
            return;
        After(CommandModel.Time, () =>
        {
            if (!CommandModel.IsActive)
            {
                controller.StopFaceWaving();
                return;
            }
            controller.SetFaceWaveInfo(new FaceWavingInfo
            {
                Intensity = CommandModel.Rate(0), Duration = CommandModel.Rate(1, 1),
                XRadiusRate = CommandModel.Rate(2, 1), YRadiusRate = CommandModel.Rate(3, 1),
            });
            controller.StartFaceWaving();
        });
    }
}

/// <summary>Writes down what is heard. Rates: for how long.</summary>
public sealed class LiveScenarioCommandSubTitle : LiveScenarioAccompaniment
{
    public override void Exec(Action? completedEvent)
    {
        var record = CommandModel;
        var master = record.Id < 1 ? null : Stage.Heroine.GetModel(record.Id)?.Master;
        After(record.Time, () =>
        {
            Stage.ShowSubTitle(master, record.Name.Length > 0 ? record.Name : master?.FullName ?? "", record.Message);
            During(record.Rate(0), null, Stage.HideSubTitle);
        });
    }
}
