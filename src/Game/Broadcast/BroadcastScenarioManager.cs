using BRIO.Menu.Scenario;
using BRIO.Sound;
using Moment = BRIO.BroadcastScenarioAsset.Moment;

namespace BRIO.Menu.Broadcast.Scenario;

/// <summary>
/// Plays the parts of a broadcast. Nobody can stop it: each command has its moment along the one voice of its part. Between two parts,
/// whoever was liked best answers.
/// </summary>
public sealed class BroadcastScenarioManager : Component, IScenarioStage
{
    private const float PauseTime = 0.25f;

    /// <summary>The time is saved each time that so many seconds have passed. Likes are saved one by one.</summary>
    private const float RememberTime = 3;

    [Authored] private ScenarioHeroine heroine;
    [Authored] private ScenarioEffect effect;
    [Authored] private ScenarioConfigAssets configAssets;
    [Authored] private Image table;
    [Authored] private LiveScenarioSubTitle subTitle;

    private BroadcastScenarioModel model = null!;
    private BroadcastScenarioResource resource = null!;
    private BroadcastScenarioSceneSoundManager sound = null!;

    /// <summary>The air time of the present part. All that the part still waits for ends with it.</summary>
    private AirTime? airTime;
    private ScenarioCommandBase? caption;

    /// <summary>The part's next command. None while no part stands on the stage.</summary>
    private int? next;

    private sealed class AirTime : Component;

    /// <summary>Called with the length of a part that begins, in seconds.</summary>
    public event Action<float>? PartStarted;

    public ScenarioHeroine Heroine => heroine;
    public ScenarioEffect Effect => effect;
    public ScenarioSceneSoundManager Sound => sound;
    public Component Owner => airTime!;
    public float VoiceLevel => CriSoundManager.Instance.GetRms<BroadcastScenarioSceneSoundManager>();

    private Moment[] Script => Part.MainCommands;
    private BroadcastScenarioAsset Part => resource.Parts[model.CurrentPart - 1];

    internal void Initialize(BroadcastScenarioModel model, BroadcastScenarioResource resource, BroadcastScenarioSceneSoundManager sound)
    {
        (this.model, this.resource, this.sound) = (model, resource, sound);
        heroine.Initialize(resource.Heroines, configAssets);
        (table.Sprite, table.Enabled) = (resource.Table, resource.Table is not null);
    }

    void IScenarioStage.ShowSubTitle(HeroineMasterModel? speaker, string name, string message) => subTitle.Show(speaker, name, message);
    void IScenarioStage.HideSubTitle() => subTitle.Hide();
    void IScenarioStage.ExecSubCommand() { }
    void IScenarioStage.SetLastCommandIndex() { }

    // Parts

    /// <summary>Sets the stage for the present part, as it is at the moment from which the player goes on.</summary>
    public void Prepare()
    {
        EndPart();
        airTime = new SceneObject("Air time") { Parent = Object }.Add<AirTime>();
        foreach (var id in resource.Heroines.LoadedHeroineList.Keys)
        {
            heroine.EyeClose(id, false);
            heroine.ChangeAutoEyeControl(id, true);
        }
        for (next = 0; next < Script.Length && Script[next.Value].startTime <= model.CurrentTime; next++)
        {
            var record = Script[next.Value].command;
            // A heroine who sits there since the part before takes the pose in which she would have come.
            if (record.CommandType == CommandType.CharaShow && heroine.Find(record.Id) is { IsShow: true })
                heroine.PlayMotion(record.Id, (DirectionType)record.Value(2), record.Value(0), record.Value(1));
            var command = Make(record);
            // Commands whose effect lasts are carried out; of the rest, only what they have led to counts.
            if (command is CommandChangeScene or CommandPlayBgm or CommandViewEffectLoop || Script[next.Value].startTime == 0)
                command?.Exec(null);
            else
                command?.Skip();
        }
    }

    /// <summary>Plays all that is left. Ends with the last part, and is cancelled by <see cref="Stop"/>.</summary>
    public async Task Play()
    {
        while (true)
        {
            await PlayPart();
            if (!model.HasMorePart)
                return;
            await Owner.Seconds(PauseTime);
            await React();
            model.ProceedCurrentPart();
            await Owner.Seconds(PauseTime);
        }
    }

    /// <summary>The player has heard enough.</summary>
    public void Stop()
    {
        EndPart();
        subTitle.Hide();
        sound.Stop(false);
    }

    private async Task PlayPart()
    {
        if (next is null)
            Prepare();
        var (part, time, remembered) = (Part, model.CurrentTime, model.CurrentTime);
        sound.PlayMainVoice(model.CurrentPart, time);
        PartStarted?.Invoke(part.Length - time);
        for (var heard = sound.MainVoiceTime; time < part.Length;)
        {
            await Owner.Frames();
            // The stage follows the voice. Where there is none, or no more, it goes on by the clock.
            var now = sound.MainVoiceTime;
            time = now > heard ? now : time + Run.Clock.Delta;
            heard = now;
            for (; next < Script.Length && Script[next.Value].startTime <= time; next++)
                Exec(Make(Script[next.Value].command));
            if (time < remembered + RememberTime)
                continue;
            remembered = time;
            model.Remember(time);
        }
        foreach (var id in resource.Heroines.LoadedHeroineList.Keys)
            heroine.SetLipSync(id, false, 1, 1);
        next = null;
    }

    private void EndPart()
    {
        if (airTime.Exists())
            airTime.Object.Destroy();
        (airTime, caption, next) = (null, null, null);
    }

    private ScenarioCommandBase? Make(ScenarioCommandModel record)
    {
        var command = record.CommandType == CommandType.CharaImageEdit ? new BroadcastCommandCharaImageEdit()
            : ScenarioSceneModel.GetLiveScenarioCommand(record);
        command?.SetModel(record, resource.Places, this);
        return command;
    }

    private void Exec(ScenarioCommandBase? command)
    {
        if (command is LiveScenarioCommandSubTitle)
        {
            // The one before would take this one away with it.
            caption?.Skip();
            caption = command;
        }
        command?.Exec(null);
    }

    // Between them

    /// <summary>The heroine who was liked best answers, if she has enough likes.</summary>
    private async Task React()
    {
        var id = model.GetHighestGoodHeroine();
        if (model.IsHistoryMode || model.GetBroadcastSystemVoiceData(id) is not { } line || !sound.PlaySystemVoice(id, line.VoiceId))
            return;
        heroine.PlayMotion(id, DirectionType.Center, line.MotionId, line.FacialId);
        heroine.EyeClose(id, line.CloseEye);
        heroine.SetLipSync(id, true, line.LipSpeed, line.MouthScale);
        while (sound.IsVoicePlaying)
        {
            heroine.SetLipSyscRate(id, VoiceLevel);
            await Owner.Frames();
        }
        heroine.SetLipSync(id, false, 1, 1);
    }
}

/// <summary>Makes a heroine's picture larger or smaller. Rates: its scale.</summary>
public sealed class BroadcastCommandCharaImageEdit : ScenarioCommandBase
{
    public override void Exec(Action? completedEvent)
    {
        Skip();
        completedEvent?.Invoke();
    }

    public override void Skip() => Stage.Heroine.SetImageScale(CommandModel.Id, CommandModel.Rate(0, 1));
}
