/*
 * Carries the lesson from its last played turn to its end: StartResult hands the gains to the
 * cards and plays the end cut-in, ShowResult builds the card view and the whole result, and the
 * player then repeats through RetryLesson or closes through EndLesson. Session.ResultModel must be
 * set before StartResult runs. Failures while playing or reporting go to OnResultError, failures
 * while repeating or closing to OnRetryError.
 */
using Quill.AssetBundle;
using Quill.Network;

namespace BRIO.Menu.Lesson.LessonAction;

// After the last turn
partial class LessonAction
{
    private const float FadeTime = 0.5f;

    [Authored] private LessonActionEndCutin endCutIn;
    [Authored] private SceneObject cardResultViewContent;
    [Authored] private SceneObject resultViewContent;
    [Authored] private LessonActionCardResultView cardResultViewPrefab;
    [Authored] private LessonActionResult resultPrefab;
    [Authored] private LessonActionResultLinkBonusPopup linkBonusPopup;
    [Authored] private LessonActionUnlockLinkBonusPopup unlockLinkBonusPopup;
    [Authored] private LessonOutOfPeriodPopup outOfPeriodPopup;

    private void OnResultError(Exception exception)
    {
        // Anything but a NetworkException of level Others ends here without a popup. Of the rest,
        // the two codes that name a scene also delete the saved lesson; other codes keep it and
        // restart the game.
        if (exception is not NetworkException { ErrorLevel: ErrorLevel.Others } error)
            return;
        SceneType? way = error.ResultCode switch
        {
            NetworkResultCode.EventNotOpen => SceneType.Home,
            NetworkResultCode.LessonDoNotStart => SceneType.LessonSelect,
            _ => null,
        };
        if (way is not null)
        {
            LessonSaveData.Delete(0);
            Run.Clock.Scale = 1;
        }
        PopupManager.Instance.Error(error, () =>
        {
            Session.IsLessonCancel = true;
            if (way is not { } scene)
            {
                GameManager.Instance.Restart();
                return;
            }
            Leave(scene);
        });
    }

    /// <summary>Shows the gains of cards and link bonuses, and then the whole result.</summary>
    private void StartResult()
    {
        var outcome = Session.ResultModel!;
        LessonActionSceneSoundManager.Instance.PlaySe(LessonSe.lesson_013);
        activeCutinManager.SetLessonSpeed(FirstSpeed);
        // ShowResult gives the before list to the card view, so each gain is added there: 120
        // before and 150 after adds 30. A card that the answer lacks gets nothing.
        foreach (var before in outcome.BeforeCardList)
            if (Array.Find(outcome.CardList, card => card.BaseCardModel.Id == before.BaseCardModel.Id) is { } after)
            {
                before.AddExp(after.Exp - before.Exp);
                before.AddIntimacy(after.Intimacy - before.Intimacy);
            }
        foreach (var part in inGameUI)
        {
            part.CatchesTouches = false;
            part.FadeTo(0, FadeTime);
        }
        Run.Screen.KeepAwake = false;
        activeCutinManager.Play(endCutIn, null, () => ShowResult(outcome));
    }

    private void ShowResult(LessonActionResultModel outcome)
    {
        var last = inGame.Logic.LessonPlayModelList[^1];
        var cards = cardResultViewPrefab.Copy(cardResultViewContent);
        var result = resultPrefab.Copy(resultViewContent);
        var teacher = teachers.GetValueOrDefault(LessonActionConfig.GetNpcId(last, isNext: false));
        cards.Init(last, outcome.BeforeCardList, teacher, () => ScreenStep.Show(TellOfLinks, LeadOn));
        // LoadLive2D loads only the lesson's heroine if she is in the deck, else all of the
        // deck's, so without her one of those is drawn at random.
        var heroine = heroines.ContainsKey(model.Lesson.HeroineId) ? model.Lesson.HeroineId
            : heroines.Keys.ElementAt(model.LogicRandom.Range(0, heroines.Count));
        result.Init(model, outcome, heroines[heroine], heroine, RetryLesson, EndLesson);
        this.AfterFrames(1, cards.View);

        Task TellOfLinks() => LessonLinkNews.Tell(this, outcome, linkBonusPopup, unlockLinkBonusPopup, Session.IsRepeat);
        void LeadOn() => cards.TouchButtonActive(() =>
        {
            result.ViewActive();
            cards.Close(result.View);
        }, Session.IsRepeat);
    }

    /// <summary>
    /// ComputeTurns gets no count here, so a repeat has the chapter's TurnMax turns even after a
    /// thousand-turn start. The controls that StartResult faded come back only once both steps
    /// succeed.
    /// </summary>
    private void RetryLesson() => ScreenStep.Follow(async () =>
    {
        await Session.Repeat(model);
        await ComputeTurns();
    }, () =>
    {
        Array.ForEach(inGameUI, static part => (part.Alpha, part.CatchesTouches) = (1, true));
        StartInGame(0);
    }, OnRetryError);

    private void EndLesson()
    {
        Run.Clock.Scale = 1;
        ScreenStep.Follow(Session.Close, static () => Leave(Session.Kind.WayBack), OnRetryError);
    }

    /// <summary>
    /// An error that is no NetworkException gives a null code and falls to the default, which
    /// restarts the game and keeps the save.
    /// </summary>
    private void OnRetryError(Exception error)
    {
        switch ((error as NetworkException)?.ResultCode)
        {
            case NetworkResultCode.LessonNotSchedule:
                LessonSaveData.Delete(0);
                PopupManager.Instance.Open(outOfPeriodPopup).Init(static () => Leave(SceneType.LessonSelect));
                break;
            case NetworkResultCode.EventNotOpen:
                LessonSaveData.Delete(0);
                PopupManager.Instance.Error(error, static () => Leave(SceneType.Home));
                break;
            default:
                PopupManager.Instance.Tell(error, static () => GameManager.Instance.Restart());
                break;
        }
    }
}
