namespace BRIO.Menu.Scenario;

/// <summary>
/// A heroine comes on stage after some time. Values: her motion, expression and direction, where she begins to slide and where she
/// stays. Rates: how high she stands, and how near.
/// </summary>
public sealed class CommandCharaShow : ScenarioCommandBase
{
    private IDisposable? disposable;

    public override void Exec(Action? completedEvent) => disposable = Owner.After(CommandModel.Time, () => Show(CommandModel.FadeTime, completedEvent));

    public override void Skip()
    {
        disposable?.Dispose();
        Show(0, null);
    }

    private void Show(float fadeTime, Action? completedEvent)
    {
        var end = CommandModel.Values.Length > 4 ? 4 : 3;
        Stage.Heroine.Show(CommandModel.Id, CommandModel.Value(3), CommandModel.Value(end), CommandModel.Rate(0), CommandModel.Rate(1, missing: 1), fadeTime,
            (DirectionType)CommandModel.Value(2), CommandModel.Value(0), CommandModel.Value(1), true, completedEvent);
    }
}

/// <summary>A heroine leaves the stage after some time, to the side that the first value names.</summary>
public sealed class CommandCharaHide : ScenarioCommandBase
{
    private IDisposable? disposable;

    public override void Exec(Action? completedEvent) => disposable = Owner.After(CommandModel.Time, () =>
    {
        Stage.Heroine.Hide(CommandModel.Id, CommandModel.Value(0), CommandModel.FadeTime);
        completedEvent?.Invoke();
    });

    public override void Skip()
    {
        disposable?.Dispose();
        Stage.Heroine.Hide(CommandModel.Id, CommandModel.Value(0), 0);
    }
}

public sealed class CommandCharaHideAll : ScenarioCommandBase
{
    private IDisposable? disposable;

    public override void Exec(Action? completedEvent) => disposable = Owner.After(CommandModel.Time, () =>
    {
        Stage.Heroine.HideAll(CommandModel.FadeTime);
        completedEvent?.Invoke();
    });

    public override void Skip()
    {
        disposable?.Dispose();
        Stage.Heroine.HideAll(0);
    }
}

/// <summary>A heroine does something at several moments. It is over with the last of them.</summary>
public abstract class TimedCommand : ScenarioCommandBase
{
    private float prevCommandTime;
    private IDisposable? disposable;

    protected ScenarioCommandModel.CommandParam[] Steps => CommandModel.CommandParams;

    /// <summary>The step that comes next.</summary>
    protected int CurrentIndex { get; private set; }

    protected abstract void Apply(ScenarioCommandModel.CommandParam step);

    public sealed override void Exec(Action? completedEvent)
    {
        if (CurrentIndex >= Steps.Length)
        {
            completedEvent?.Invoke();
            return;
        }
        var step = Steps[CurrentIndex];
        disposable = Owner.After(step.time - prevCommandTime, () =>
        {
            Apply(step);
            (CurrentIndex, prevCommandTime) = (CurrentIndex + 1, step.time);
            Exec(completedEvent);
        });
    }

    protected void StopWaiting() => disposable?.Dispose();

    public override void Skip()
    {
        StopWaiting();
        if (Steps is [.., var last])
            Apply(last);
    }
}

/// <summary>Each step has the place as its value and the seconds on the way there as its rate.</summary>
public sealed class CommandCharaMove : TimedCommand
{
    private IDisposable? moveDisposable;

    protected override void Apply(ScenarioCommandModel.CommandParam step)
    {
        moveDisposable?.Dispose();
        moveDisposable = Stage.Heroine.Move(CommandModel.Id, step.Value(0), step.rate);
    }

    public override void Skip()
    {
        StopWaiting();
        moveDisposable?.Dispose();
        if (Steps is [.., var last])
            Stage.Heroine.SetPosition(CommandModel.Id, last.Value(0));
    }
}

/// <summary>Each step has a motion, an expression and a direction; 0 keeps what is.</summary>
public sealed class CommandCharaMotion : TimedCommand
{
    protected override void Apply(ScenarioCommandModel.CommandParam step) =>
        Stage.Heroine.PlayMotion(CommandModel.Id, (DirectionType)step.Value(2), step.Value(0), step.Value(1));

    /// <summary>Puts the heroine where the movement would have ended.</summary>
    public override void Skip()
    {
        StopWaiting();
        for (var i = CurrentIndex; i < Steps.Length; i++)
        {
            var (step, heroine) = (Steps[i], Stage.Heroine);
            Action<int, DirectionType, int, int> pose = i < Steps.Length - 1 ? heroine.PrePose : heroine.Pose;
            pose(CommandModel.Id, (DirectionType)step.Value(2), step.Value(0), step.Value(1));
        }
    }
}

/// <summary>1 lets her look at the others by herself.</summary>
public sealed class CommandCharaAutoEye : TimedCommand
{
    protected override void Apply(ScenarioCommandModel.CommandParam step) => Stage.Heroine.ChangeAutoEyeControl(CommandModel.Id, step.Value(0) == 1);
}

/// <summary>Each step has an angle to look to, or 0 for the others.</summary>
public sealed class CommandCharaEyeControl : TimedCommand
{
    protected override void Apply(ScenarioCommandModel.CommandParam step) => Stage.Heroine.SetCustomEyeAngle(CommandModel.Id, step.Value(0));
}

/// <summary>1 closes her eyes.</summary>
public sealed class CommandCharaEyeClose : TimedCommand
{
    protected override void Apply(ScenarioCommandModel.CommandParam step) => Stage.Heroine.EyeClose(CommandModel.Id, step.Value(0) == 1);
}
