namespace BRIO.Menu.Scenario;

/// <summary>Plays the effect of its number after some time.</summary>
public sealed class CommandPlaySe : ScenarioCommandBase
{
    private IDisposable? disposable;

    public override void Exec(Action? completedEvent) => disposable = Owner.After(CommandModel.Time, () =>
    {
        Stage.Sound.PlaySe(CommandModel.Id, 0, 0, false);
        completedEvent?.Invoke();
    });

    public override void Skip() => disposable?.Dispose();
}

/// <summary>Begins or ends the effect that goes on and on, after some time.</summary>
public sealed class CommandPlaySeLoop : ScenarioCommandBase
{
    private IDisposable? disposable;

    public override void Exec(Action? completedEvent) => disposable = Owner.After(CommandModel.Time, () =>
    {
        Set(CommandModel.FadeTime);
        completedEvent?.Invoke();
    });

    public override void Skip()
    {
        disposable?.Dispose();
        Set(0);
    }

    private void Set(float fadeTime)
    {
        var sound = Stage.Sound;
        if (CommandModel.IsActive)
            sound.PlaySe(CommandModel.Id, ScenarioSceneSoundManager.LoopSource, fadeTime, true);
        else
            sound.StopSE(ScenarioSceneSoundManager.LoopSource, fadeTime);
    }
}

/// <summary>Begins the music of its number, or ends what plays.</summary>
public sealed class CommandPlayBgm : ScenarioCommandBase
{
    public override void Exec(Action? completedEvent)
    {
        Run.Log.Info("CommandPlayBgm:Exec");
        if (CommandModel.IsActive)
            Stage.Sound.BgmPlay(CommandModel.Id, CommandModel.FadeTime);
        else
            Stage.Sound.BgmStop(CommandModel.FadeTime);
        completedEvent?.Invoke();
    }
}

/// <summary>Lets a voice be heard after some time, without a line. The next line that has a voice takes its place.</summary>
public sealed class CommandPlayVoice : ScenarioCommandBase
{
    private IDisposable? disposable;

    public override void Exec(Action? completedEvent) => disposable = Owner.After(CommandModel.Time, () =>
    {
        Stage.Sound.PlayVoice(CommandModel.Id, CommandModel.VoiceCueName);
        completedEvent?.Invoke();
    });

    public override void Skip() => disposable?.Dispose();
}
