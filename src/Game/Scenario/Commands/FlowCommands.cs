using BRIO.Sound;

namespace BRIO.Menu.Scenario;

/// <summary>
/// The curtain rises. Values: the place, its variant, the music, and how the place is. After the title the player can read; a story
/// of a live event has no title, and goes on by itself.
/// </summary>
public sealed class CommandStart : ScenarioCommandBase
{
    private const float TitleTime = 1;
    private const float BgmFadeTime = 0.25f;

    /// <summary>For the audience of a live event to take their seats.</summary>
    private const float SeatingTime = 5;

    public override void Exec(Action? completedEvent)
    {
        ScenarioSceneSoundManager.Instance.Stop(false);
        SceneModel.ChangeBackground(CommandModel, 0, () =>
        {
            Manager.Heroine.SetMaterial(CommandChangeScene.Light);
            Manager.RaiseCurtain(() =>
            {
                if (ScenarioModel.Instance.Type == ScenarioType.RealEvent)
                    TakeSeats(completedEvent);
                else
                    ShowTitle(completedEvent);
            });
        });
    }

    private void TakeSeats(Action? completedEvent)
    {
        var isDebug = ScenarioModel.Instance.IsDebug;
        Manager.After(isDebug ? 1 : SeatingTime, () =>
        {
            Manager.StartScenario();
            if (!isDebug)
                Manager.UI.Menu.BeginPerformance();
            completedEvent?.Invoke();
        });
    }

    private void ShowTitle(Action? completedEvent)
    {
        CriSoundManager.CommonSeManager?.Play(CommonSeType.ScenarioStart);
        Manager.UI.PlayOpeningTitle(SceneModel, () => Manager.After(TitleTime, () =>
        {
            ScenarioSceneSoundManager.Instance.BgmPlay(CommandModel.Value(2), BgmFadeTime);
            Manager.UI.HideOpeningTitle();
            Manager.StartScenario();
            completedEvent?.Invoke();
        }));
    }
}

/// <summary>The curtain falls, and the story counts as read. Its number is an <see cref="EndAnimeType"/>; if active, the staff roll follows.</summary>
public sealed class CommandEnd : ScenarioCommandBase
{
    private const float FadeTime = 2.5f;

    public override void Exec(Action? completedEvent)
    {
        var story = ScenarioModel.Instance;
        ScenarioSceneSoundManager.Instance.BgmStop(FadeTime);
        ScenarioSceneSoundManager.Instance.StopSE(ScenarioSceneSoundManager.LoopSource, FadeTime);
        Manager.Effect.AllDisposable();
        if (CommandModel.IsActive && !story.IsDebug)
            story.ReturnTo = new EndRoll.EndRoll.To(SceneType.Story);
        Manager.UI.PlayEndAnimation((EndAnimeType)CommandModel.Id, () => story.RequestResult(() => completedEvent?.Invoke()));
    }
}

/// <summary>
/// Goes to another place, in the way that its number names (<see cref="TransitionType"/>). Values: as of the start, and a save point.
/// What accompanies it begins as soon as the place is there.
/// </summary>
public sealed class CommandChangeScene : ScenarioCommandBase
{
    private const float CrossFadeTime = 0.3f;
    private const float SlowTime = 1;
    private const float QuickTime = 0.15f;
    private const float BgmFadeTime = 0.25f;

    private bool isSkipped;

    /// <summary>In which heroines stand at the present place.</summary>
    internal static Material? Light => BackgroundManager.Instance.CurrentBackground is var place && place.Exists() ? place.GetLive2dMaterial(false) : null;

    public override void Exec(Action? completedEvent)
    {
        if (CommandModel.SavePoint != 0 && !GameModel.IsTutorialEnd && !ScenarioModel.Instance.IsDebug)
        {
            // The tutorial goes on with something else, and comes back to here.
            Stage.SetLastCommandIndex();
            completedEvent?.Invoke();
            return;
        }
        var effect = Stage.Effect;
        switch ((TransitionType)CommandModel.Id)
        {
            case TransitionType.FadeBlack: FadeThrough(Color.Black, SlowTime); break;
            case TransitionType.FadeWhite: FadeThrough(Color.White, SlowTime); break;
            case TransitionType.Switch: FadeThrough(Color.Black, QuickTime); break;
            case TransitionType.Dissolve:
                effect.PlayDissolveIn(() => ChangeElements(0, () => effect.PlayDissolveOut(() => completedEvent?.Invoke())));
                break;
            default: ChangeElements(CrossFadeTime, () => completedEvent?.Invoke()); break;
        }

        void FadeThrough(Color color, float time) => effect.PlayFadeSceneIn(color, time,
            () => ChangeElements(0, () => effect.PlayFadeSceneOut(color, time, () => completedEvent?.Invoke())));
    }

    private void ChangeElements(float fadeTime, Action changed) => SceneModel.ChangeBackground(CommandModel, fadeTime, () =>
    {
        if (!Owner.Exists() || isSkipped)
            return;
        Stage.Heroine.SetMaterial(Light);
        if (ScenarioModel.Instance.Type != ScenarioType.RealEvent)
            Stage.Sound.BgmPlay(CommandModel.Value(2), BgmFadeTime);
        Stage.ExecSubCommand();
        changed();
    });

    /// <summary>The place may still come, but neither its music nor anybody with it.</summary>
    public override void Skip() => isSkipped = true;
}

/// <summary>Goes on with the command of this number.</summary>
public sealed class CommandJump : ScenarioCommandBase
{
    public override void Exec(Action? completedEvent)
    {
        Run.Log.Info("CommandJump:Exec");
        Manager.GoToIndexCommand(CommandModel.Id);
        completedEvent?.Invoke();
    }
}

/// <summary>Lets the player choose how it goes on.</summary>
public sealed class CommandSelect : ScenarioCommandBase
{
    public override void Exec(Action? completedEvent)
    {
        var choices = CommandModel.SelectParams;
        if (choices.Length == 0)
        {
            completedEvent?.Invoke();
            return;
        }
        Manager.UI.OpenSelectPopup(Array.ConvertAll(choices, static choice => choice.message), chosen =>
        {
            Manager.GoToIndexCommand(choices[chosen].index);
            completedEvent?.Invoke();
        });
    }
}

public sealed class CommandWait : ScenarioCommandBase
{
    private IDisposable? disposable;

    public override void Exec(Action? completedEvent) => disposable = Manager.Rest(CommandModel.Time, () => completedEvent?.Invoke());
    public override void Skip() => disposable?.Dispose();
}
