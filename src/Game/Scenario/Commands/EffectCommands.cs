namespace BRIO.Menu.Scenario;

/// <summary>Plays an effect over the view. The command's number is a <see cref="ViewEffectType"/>.</summary>
public sealed class CommandViewEffect : ScenarioCommandBase
{
    public override void Exec(Action? completedEvent)
    {
        Run.Log.Info("CommandViewEffect:Exec");
        if ((ViewEffectType)CommandModel.Id == ViewEffectType.CameraFlash)
            Stage.Effect.PlayFlash(completedEvent);
        else
            completedEvent?.Invoke();
    }
}

/// <summary>Begins or ends what lasts: its number is a <see cref="ViewEffectLoopType"/>.</summary>
public sealed class CommandViewEffectLoop : ScenarioCommandBase
{
    public override void Exec(Action? completedEvent) =>
        Stage.Effect.PlayEffect((ViewEffectLoopType)CommandModel.Id, CommandModel.IsActive, CommandModel.Time, () => completedEvent?.Invoke());
}

public sealed class CommandOverlayEffect : ScenarioCommandBase
{
    public override void Exec(Action? completedEvent)
    {
        Stage.Effect.SetOverlayEffect(CommandModel.IsActive, CommandModel.Id);
        completedEvent?.Invoke();
    }
}

/// <summary>Shows a picture over the whole screen, or takes it away. One that can't be had is passed over.</summary>
public sealed class CommandStill : ScenarioCommandBase
{
    public override void Exec(Action? completedEvent)
    {
        var (still, time) = (SceneModel.GetStillResourceCommand(CommandModel.Id), CommandModel.FadeTime);
        if (!CommandModel.IsActive)
            Manager.UI.HideStill(time, () =>
            {
                still?.Release();
                completedEvent?.Invoke();
            });
        else if (still is null)
            completedEvent?.Invoke();
        else
            still.Load(Manager.Object, picture => Manager.UI.ShowStill(picture, time, () => completedEvent?.Invoke()), _ => completedEvent?.Invoke());
    }
}
