namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Computes a lesson before it is shown, and then plays its turns one after another.</summary>
public sealed class LessonActionInGame : Component
{
    [Authored] private LessonActionAnimationManager animationManager;
    [Authored] private LessonActionStageTitleCutin stageTitleCutin;

    private LessonActionSceneModel model = null!;

    /// <summary>The computed turns of the present lesson.</summary>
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

    /// <summary>Answers whether the player has seen it to its end, and did not leave before.</summary>
    /// <param name="first">The first turn that is seen; those before it are passed over.</param>
    public async Task<bool> Play(int first)
    {
        Session.IsLessonCancel = false;
        var isPassedOver = Session.IsThousandLessonStart || Session.IsAnimationSkip;
        Session.IsThousandLessonStart = false;
        if (isPassedOver)
            return true;
        try
        {
            var title = new TaskCompletionSource();
            LessonActionCutinManager.Instance.Play(stageTitleCutin, cutin => cutin.Init(model), title.SetResult);
            await title.Task;
            for (TurnIndex = 0; TurnIndex < Logic.LessonPlayModelList.Count && !Session.IsLessonCancel; TurnIndex++)
                if (TurnIndex < first)
                    animationManager.ExecuteOneTurnNotAnimation(TurnIndex);
                else
                {
                    Session.Lesson.Turn = TurnIndex;
                    Session.Lesson.Save();
                    await animationManager.ExecuteOneTurnAnimation(TurnIndex, isFirstTurn: TurnIndex == first);
                }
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
            // A turn that the player can't see has happened all the same.
            Run.Log.Exception(e);
            return !Session.IsLessonCancel;
        }
    }
}
