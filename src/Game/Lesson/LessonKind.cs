using BRIO.Menu.Event;
using BRIO.Menu.Lesson.LessonAction;
using Quill.Network;

namespace BRIO.Menu.Lesson;

/// <summary>A kind of lesson: what its screens ask the server, and where it is chosen. Another kind is another class like these.</summary>
internal abstract class LessonKind
{
    public static LessonKind Of(LessonType type) =>
        !GameModel.IsTutorialEnd ? new TutorialLessons() : type == LessonType.Event ? new EventLessons() : new UsualLessons();

    /// <summary>The scene in which the player chooses a lesson.</summary>
    protected abstract SceneType SelectScene { get; }

    /// <summary>Where the player goes after the lesson: back to the choice, or home on a new day, for what the day brings.</summary>
    public SceneType WayBack => GameModel.IsTutorialEnd && Home.HomeModel.IsNewDay ? SceneType.Home : SelectScene;

    /// <summary>Begins the chosen lesson, for its price.</summary>
    public abstract Task Start(LessonModel session);

    /// <summary>Reports a lesson that was played, and takes what it has brought.</summary>
    public abstract Task Report(LessonModel session, LessonActionResultRequestModel outcome);

    /// <summary>Begins the same chapter once more.</summary>
    public abstract Task Repeat(LessonModel session);

    /// <summary>The player has seen the result, and goes.</summary>
    public abstract Task Close();

    /// <summary>Takes the answer, also where the game has to start again for newer content with it.</summary>
    /// <param name="command">The command to send.</param>
    /// <param name="take">Takes its answer.</param>
    /// <param name="isForceRetry">Whether it is sent until it arrives, because the player has done already what it reports.</param>
    internal static async Task Ask(CommandBase command, Action take, bool isForceRetry = false)
    {
        command.ResourceVersionEvent = error =>
        {
            take();
            PopupManager.Instance.ErrorCritical(error);
        };
        if (await command.PlayAsync(isForceRetry) is { } error)
            throw error;
        take();
    }
}

internal class UsualLessons : LessonKind
{
    protected override SceneType SelectScene => SceneType.LessonSelect;

    public override Task Start(LessonModel session)
    {
        var lesson = session.Lesson;
        var command = new LessonStart(lesson.LessonId, lesson.HeroineId, lesson.ChapterId, lesson.DeckId);
        return Ask(command, () => session.SetLessonStartResponseData(command.ResponseData.start));
    }

    public override Task Report(LessonModel session, LessonActionResultRequestModel outcome)
    {
        var given = session.Lesson.LessonLogicParameter;
        var command = new LessonResult(
            outcome.LessonId, outcome.CharacterId, outcome.ChapterNo, outcome.DropPieces,
            outcome.DropItemStringList, outcome.DropEventItemStringList, outcome.DropRequestStringList, outcome.Tension,
            outcome.CardResultStringList, outcome.LinkBonusResultStringList, (int)outcome.LessonMode, (int)outcome.ModeType,
            new() { fever_point = outcome.TrainingModeFeverPoint, turn_count = outcome.TrainingModeTurnCount }, outcome.TrainingModeCount,
            new() { type = outcome.FeverModeType, turn_count = outcome.FeverModeTurnCount }, outcome.FeverModeCount,
            given.CampaignEventIdList, given.LessonStartAt);
        return Ask(command, () => session.SetLessonResultResponseData(command.ResponseData.result), isForceRetry: true);
    }

    public override Task Repeat(LessonModel session)
    {
        var lesson = session.Lesson;
        var command = new LessonRetry(1, lesson.LessonId, lesson.HeroineId, lesson.ChapterId, lesson.DeckId);
        return Ask(command, () => session.SetLessonRetryResponseData(command.ResponseData.retry), isForceRetry: true);
    }

    public override Task Close() => Ask(new LessonRetry(0, 0, 0, 0, 0), static () => LessonSaveData.Delete(0), isForceRetry: true);
}

/// <summary>The lesson of the first of April begins as a run of the mini-game does.</summary>
internal sealed class AprilLessons : UsualLessons
{
    public override async Task Start(LessonModel session)
    {
        await Cycling.CyclingModel.Instance.RequestStart();
        await base.Start(session);
    }
}

internal sealed class EventLessons : LessonKind
{
    protected override SceneType SelectScene => SceneType.EventLessonSelect;

    public override Task Start(LessonModel session)
    {
        // Whatever comes of the lesson, the event is not as it was.
        EventModel.Instance.IsRequestTop = true;
        var lesson = session.Lesson;
        var command = new EventLessonStart(lesson.LessonId, lesson.HeroineId, lesson.ChapterId, lesson.DeckId);
        return Ask(command, () => session.SetLessonStartResponseData(command.ResponseData.start));
    }

    public override Task Report(LessonModel session, LessonActionResultRequestModel outcome)
    {
        var command = new EventLessonResult(
            outcome.LessonId, outcome.CharacterId, outcome.ChapterNo, outcome.DropPieces,
            outcome.DropItemStringList, outcome.DropRequestStringList, outcome.Tension,
            outcome.CardResultStringList, outcome.LinkBonusResultStringList, (int)outcome.LessonMode, (int)outcome.ModeType,
            new() { fever_point = outcome.TrainingModeFeverPoint, turn_count = outcome.TrainingModeTurnCount }, outcome.TrainingModeCount,
            new() { type = outcome.FeverModeType, turn_count = outcome.FeverModeTurnCount }, outcome.FeverModeCount);
        return Ask(command, () => session.SetLessonResultResponseData(command.ResponseData.result), isForceRetry: true);
    }

    public override Task Repeat(LessonModel session)
    {
        var lesson = session.Lesson;
        var command = new EventLessonRetry(1, lesson.LessonId, lesson.HeroineId, lesson.ChapterId, lesson.DeckId);
        return Ask(command, () => session.SetLessonRetryResponseData(command.ResponseData.retry), isForceRetry: true);
    }

    public override Task Close() => Ask(new EventLessonRetry(0, 0, 0, 0, 0), static () => LessonSaveData.Delete(0), isForceRetry: true);
}
