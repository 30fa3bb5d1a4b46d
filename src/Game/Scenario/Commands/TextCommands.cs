using BRIO.Sound;

namespace BRIO.Menu.Scenario;

/// <summary>
/// A line that may be heard. Read by hand, it ends with the player's tap, which cuts its voice off; when stories go on by themselves,
/// it ends a moment after both its text and its voice.
/// </summary>
public abstract class SpokenCommand : ScenarioCommandBase
{
    /// <summary>The seconds of silence behind a voice.</summary>
    private const float TailTime = 1.5f;
    private const float SilentMouth = 0.5f;

    private IDisposable? voiceDisposable;
    private IDisposable? waitDisposable;
    private IDisposable? completedDisposable;
    private bool isVoice;
    private bool isVoiceEnd;

    /// <summary>The player has answered.</summary>
    private bool isCompleted;

    /// <summary>The heroines whose mouths move, and how fast and how far when the voice has no level.</summary>
    protected abstract IEnumerable<ScenarioCommandModel.MultiHeroineParam> Speakers { get; }

    protected void Speak(bool isVoice, Action<Action?, Action> show, Action? completedEvent)
    {
        this.isVoice = isVoice;
        Manager.Heroine.Attend(Speakers.Select(static speaker => speaker.id));
        foreach (var speaker in Speakers)
            Manager.Heroine.SetLipSync(speaker.id, true, speaker.Rate(0, 1), speaker.Rate(1, 1));
        SetMouths(SilentMouth);
        if (isVoice)
            Listen();
        else
            isVoiceEnd = true;
        show(() =>
        {
            if (isVoiceEnd)
                CloseMouths();
        }, () =>
        {
            isCompleted = true;
            if (Manager.UI.Menu.IsAutoMode)
                return;
            isVoiceEnd = true;
            CloseMouths();
        });
        completedDisposable = Manager.Once(() => isCompleted && isVoiceEnd, () =>
        {
            Skip();
            completedEvent?.Invoke();
        });
    }

    private void Listen() => voiceDisposable = Manager.EachUpdate().Subscribe(_ =>
    {
        SetMouths(CriSoundManager.Instance.GetRms<ScenarioSceneSoundManager>());
        if (!ScenarioSceneSoundManager.Instance.IsVoicePlayEnd)
            return;
        CloseMouths();
        voiceDisposable!.Dispose();
        waitDisposable = Manager.After(TailTime, () => isVoiceEnd = true);
    });

    private void SetMouths(float rate)
    {
        foreach (var speaker in Speakers)
            Manager.Heroine.SetLipSyscRate(speaker.id, rate);
    }

    private void CloseMouths()
    {
        foreach (var speaker in Speakers)
            Manager.Heroine.SetLipSync(speaker.id, false, 1, 1);
    }

    public sealed override void Skip()
    {
        if (isVoice)
            ScenarioSceneSoundManager.Instance.StopVoice();
        CloseMouths();
        voiceDisposable?.Dispose();
        waitDisposable?.Dispose();
        completedDisposable?.Dispose();
    }
}

/// <summary>A heroine speaks. Values: the number of the voice. Rates: how fast and how far her mouth moves.</summary>
public sealed class CommandCharaMessage : SpokenCommand
{
    protected override IEnumerable<ScenarioCommandModel.MultiHeroineParam> Speakers => [new(CommandModel.Id, CommandModel.Rates)];

    public override void Exec(Action? completedEvent)
    {
        var record = CommandModel;
        var model = Manager.Heroine.GetModel(record.Id);
        var name = record.Name.Length > 0 ? record.Name : model?.Master?.FullName ?? "";
        SceneModel.AddLog(model?.HeroineId ?? 0, record.Value(0), name, record.Message, record.VoiceCueName);
        if (ScenarioModel.Instance.IsDebug)
            Manager.UI.DebugSetMessageId(record);
        Speak(ScenarioSceneSoundManager.Instance.PlayVoice(record.Value(0), record.VoiceCueName), (typed, answered) =>
        {
            if (model?.Master is { } master)
                Manager.UI.PlayMessage(master, name, record.Message, typed, answered);
            else
                Manager.UI.PlayMessage(name, record.Message, typed, answered);
        }, completedEvent);
    }
}

/// <summary>Several heroines say the same.</summary>
public sealed class CommandMultiCharaMessage : SpokenCommand
{
    protected override IEnumerable<ScenarioCommandModel.MultiHeroineParam> Speakers => CommandModel.MultiHeroineParams;

    public override void Exec(Action? completedEvent)
    {
        var record = CommandModel;
        HeroineMasterModel[] masters = [.. Speakers.Select(speaker => Manager.Heroine.GetModel(speaker.id)?.Master).OfType<HeroineMasterModel>()];
        SceneModel.AddLog(Array.ConvertAll(masters, static master => master.Id), record.Value(0), record.Message, record.VoiceCueName);
        if (ScenarioModel.Instance.IsDebug)
            Manager.UI.DebugSetMessageId(record);
        Speak(ScenarioSceneSoundManager.Instance.PlayVoice(record.Value(0), record.VoiceCueName),
            (typed, answered) => Manager.UI.PlayMessage(masters, record.Message, typed, answered), completedEvent);
    }
}

/// <summary>Somebody who is not on stage speaks, or nobody. Values: the number of the voice, -1 for none, and an effect that is heard with it.</summary>
public sealed class CommandMessage : SpokenCommand
{
    protected override IEnumerable<ScenarioCommandModel.MultiHeroineParam> Speakers => [];

    public override void Exec(Action? completedEvent)
    {
        var (record, sound) = (CommandModel, ScenarioSceneSoundManager.Instance);
        SceneModel.AddLog(0, record.Value(0), record.Name, record.Message, record.VoiceCueName);
        if (ScenarioModel.Instance.IsDebug)
            Manager.UI.DebugSetMessageId(record);
        if (record.Value(1) != 0)
            sound.PlaySe(record.Value(1), 0, 0, false);
        Speak(record.Values is [>= 0, ..] && sound.PlayVoice(record.Value(0), record.VoiceCueName),
            (_, answered) => Manager.UI.PlayMessage(record.Name, record.Message, null, answered), completedEvent);
    }
}

/// <summary>The player speaks.</summary>
public sealed class CommandManagerMessage : ScenarioCommandBase
{
    public override void Exec(Action? completedEvent)
    {
        string[] names = [CommandModel.Name, UserModelManager.Instance.UserName, "マネージャー"];
        var name = names.First(static name => name.Length > 0);
        SceneModel.AddLog(-1, -1, name, CommandModel.Message, "");
        Manager.Heroine.Attend([]);
        Manager.UI.PlayManagerMessage(name, CommandModel.Message, null, () => completedEvent?.Invoke());
    }
}

/// <summary>Says where or when it is, for as long as the time says; without a time, for as long as the band needs to pass.</summary>
public sealed class CommandTelop : ScenarioCommandBase
{
    private const float RestTime = 0.5f;

    public override void Exec(Action? completedEvent)
    {
        var (ui, time) = (Manager.UI, CommandModel.Time);
        if (time > 0)
            ui.ShowTelop(CommandModel.Name, () => Manager.Rest(time, () => ui.HideTelop(() => completedEvent?.Invoke())));
        else
            ui.PlayTelop(CommandModel.Name, () => Manager.Rest(RestTime, () =>
            {
                ui.HideTelop();
                completedEvent?.Invoke();
            }));
    }
}

/// <summary>Shows or hides the text window. The next line brings it back.</summary>
public sealed class CommandWindowView : ScenarioCommandBase
{
    public override void Exec(Action? completedEvent)
    {
        Manager.UI.SetWindowViewCommand(CommandModel.IsActive);
        completedEvent?.Invoke();
    }
}
