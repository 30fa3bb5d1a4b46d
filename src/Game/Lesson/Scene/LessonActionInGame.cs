namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Computes a lesson before it is shown, and then plays its turns one after another.</summary>
public sealed class LessonActionInGame : Component
{
    [Authored] private LessonActionAnimationManager animationManager;
    [Authored] private LessonActionStageTitleCutin stageTitleCutin;

    private LessonActionSceneModel model = null!;

    /// <summary>Of the present lesson.</summary>
    public LessonActionLogic Logic { get; private set; } = null!;

    /// <summary>The turn that is played.</summary>
    public int TurnIndex { get; private set; }

    private static LessonModel Session => LessonModel.Instance;

    /// <summary>Sets the stage for a new lesson.</summary>
    public void Init(LessonActionSceneModel model, Action completedEvent)
    {
        (this.model, Logic) = (model, new LessonActionLogic(model));
        animationManager.Init(model, Logic.InitLessonPlayModel, Logic.LessonPlayModelList, completedEvent);
    }

    /// <param name="endEvent">Called after the last turn, unless the player leaves the lesson before.</param>
    /// <param name="playTurnIndex">The first turn that is seen; those before it are passed over.</param>
    public async void StartInGame(Action endEvent, int playTurnIndex)
    {
        Session.IsLessonCancel = false;
        var isLong = Session.IsThousandLessonStart;
        Session.IsThousandLessonStart = false;
        if (!isLong && !Session.IsAnimationSkip && !await Play(playTurnIndex))
            return;
        endEvent();
    }

    /// <summary>Answers whether the player saw it to its end.</summary>
    private async Task<bool> Play(int first)
    {
        try
        {
            var title = new TaskCompletionSource();
            LessonActionCutinManager.Instance.Play(stageTitleCutin, cutin => cutin.Init(model), title.SetResult);
            await title.Task;
            for (TurnIndex = 0; TurnIndex < Logic.LessonPlayModelList.Count && !Session.IsLessonCancel; TurnIndex++)
                if (TurnIndex < first)
                    animationManager.ExecuteOneTurnNotAnimation(TurnIndex);
                else
                    await animationManager.ExecuteOneTurnAnimation(TurnIndex, isFirstTurn: TurnIndex == first);
            if (!Session.IsLessonCancel)
                await animationManager.LessonEnd();
            return !Session.IsLessonCancel;
        }
        catch (OperationCanceledException)
        {
            // The scene has gone.
            return false;
        }
        catch (Exception e)
        {
            // What the player can't see has happened all the same.
            Run.Log.Exception(e);
            return !Session.IsLessonCancel;
        }
    }
}
