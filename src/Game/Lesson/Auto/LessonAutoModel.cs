using BRIO.Menu.Lesson.LessonAction;
using Quill.Network;

namespace BRIO.Menu.Lesson;

/// <summary>
/// Lessons that the server goes on with while the player is away. It only counts them; what they brought is computed here
/// when the player comes back.
/// </summary>
public sealed class LessonAutoModel : SingletonClass<LessonAutoModel>
{
    public enum LessonStageType { Normal = 1, Event }

    /// <summary>Finished lessons, by their numbers from 1 up, that are computed from the same.</summary>
    public sealed class PastAutoLessonData(LessonAutoResume.Answer.AutoResultData data)
    {
        public int StartLessonCount { get; } = data.start_lesson_count;
        public int EndLessonCount { get; } = data.end_lesson_count;
        public LessonLogicParameterModel LessonLogicParam { get; } = new(data);

        public bool Covers(int number) => StartLessonCount <= number && number <= EndLessonCount;
    }

    /// <summary>The server plays.</summary>
    public bool IsLessonAuto { get; set; }

    /// <summary>When it will have stopped at the latest.</summary>
    public long LessonAutoEndAt { get; set; }

    public const int ProgressMax = 3;

    /// <summary>Of the way back: the answer is there, all is reported, everything is ready.</summary>
    public int LessonAutoProgress { get; set; }

    public LessonStageType StageType { get; private set; }
    public int LessonId { get; private set; }
    public int CharacterId { get; private set; }
    public int ChapterNo { get; private set; }
    public long DeckId { get; private set; }

    /// <summary>Finished lessons.</summary>
    public int ResultCount { get; private set; }
    public PastAutoLessonData[] PastLessonList { get; private set; } = [];

    /// <summary>The values for computing the lesson in which the server stopped, unless it is the one that the player left.</summary>
    public LessonLogicParameterModel? NowLessonData { get; private set; }

    /// <summary>The turn in which the server stopped, from 1 up; 0 between two lessons.</summary>
    public int NowLessonTurn { get; private set; }
    public List<LessonActionResultRequestModel> LessonResultList { get; private set; } = [];

    /// <summary>The pieces that the finished lessons have brought.</summary>
    public IEnumerable<ItemModel> Pieces =>
        from kind in Enumerable.Range(0, 4)
        let found = LessonResultList.Sum(lesson => lesson.DropPieces[kind])
        where found > 0
        select new ItemModel(ItemType.ActPiece, kind + 1, found);

    private static LessonModel Session => LessonModel.Instance;

    /// <summary>Asks until when the lessons would last, and for how much stamina.</summary>
    public static async Task<(long EndAt, int Stamina)> Ask(int nowTurn, bool isRepeatStop)
    {
        var answer = await StartCommand(nowTurn, isRepeatStop, isDryRun: true).Send();
        return (answer.end_at, answer.use_lp);
    }

    /// <summary>Lets the server play from now on.</summary>
    public Task Start(int nowTurn)
    {
        var command = StartCommand(nowTurn, Session.IsRepeatStop, isDryRun: false);
        return LessonKind.Ask(command, () =>
        {
            (IsLessonAuto, LessonAutoEndAt, Session.Lesson.IsAutoLesson) = (true, command.ResponseData.end_at, true);
            Session.Lesson.Save();
        });
    }

    private static LessonAutoStart StartCommand(int nowTurn, bool isRepeatStop, bool isDryRun)
    {
        var lesson = Session.Lesson;
        return new((int)(lesson.IsEvent ? LessonStageType.Event : LessonStageType.Normal), lesson.LessonId, lesson.HeroineId, lesson.ChapterId,
            lesson.DeckId, nowTurn, lesson.LessonLogicParameter.RandomSeed, isRepeatStop ? 1 : 0, isDryRun ? 1 : 0);
    }

    /// <summary>Stops the server, and learns what it did.</summary>
    public async Task Resume() => Init(await new LessonAutoResume().Send());

    public void Init(LessonAutoResume.Answer data)
    {
        (StageType, LessonId, CharacterId) = ((LessonStageType)data.lesson_stage_type, data.lesson_id, data.character_id);
        (ChapterNo, DeckId, ResultCount, NowLessonTurn) = (data.chapter_no, data.deck_id, data.result_count, data.now_lesson_turn);
        PastLessonList = Array.ConvertAll(data.auto_result_list, static lessons => new PastAutoLessonData(lessons));
        NowLessonData = ResultCount > 0 && NowLessonTurn > 0 ? new LessonLogicParameterModel(data.now_lesson_data) : null;
        LessonResultList = [];
    }

    /// <summary>
    /// Computes the finished lessons, each from where the one before it ended, and leaves the session at the beginning of the
    /// one in which the server stopped. The session must be where the player left it.
    /// </summary>
    /// <exception cref="InvalidOperationException">The server did not tell what all lessons are computed from. Nothing was computed.</exception>
    public void Compute()
    {
        var past = Enumerable.Range(1, ResultCount).Select(number => Array.Find(PastLessonList, lessons => lessons.Covers(number))
            ?? throw new InvalidOperationException($"Nothing is known of lesson {number} of {ResultCount}")).ToArray();

        Session.SetAutoLessonResumeData(this);
        Session.Lesson.AddRepeatCount(Math.Max(0, ResultCount - 1));
        PastAutoLessonData? before = null;
        foreach (var lessons in past)
        {
            if (lessons != before)
            {
                TakeOverRequests(before?.LessonLogicParam, lessons.LessonLogicParam);
                Session.Lesson.LessonLogicParameter.SetAutoLessonParam(lessons.LessonLogicParam);
            }
            before = lessons;
            var state = new LessonActionSceneModel();
            state.Init(Session, lessons.StartLessonCount, lessons.EndLessonCount);
            LessonActionLogic.Execute(state, state.StageModel.TurnMax);
            LessonResultList.Add(state.ResultRequestModel);
            Session.GoOnFrom(state);
        }

        if (NowLessonData is null)
            return;
        Session.Lesson.AddRepeatCount(1);
        TakeOverRequests(before?.LessonLogicParam, NowLessonData);
        Session.Lesson.LessonLogicParameter.SetAutoLessonParam(NowLessonData);

        // The lesson may be interrupted again, and then only its seed is left.
        Session.SetLessonLogicParameter(Session.Lesson.LessonLogicParameter);
    }

    /// <summary>Takes over the drops of the lesson before: what one lesson has dropped, the next does not drop again.</summary>
    private static void TakeOverRequests(LessonLogicParameterModel? before, LessonLogicParameterModel next)
    {
        if (before is null)
            return;
        Mark(before.DropRequestList, next.DropRequestList);
        Mark(before.TrainingDropRequestList, next.TrainingDropRequestList);
        Mark(before.ExtraDropRequestList, next.ExtraDropRequestList);

        static void Mark(LessonLogicParameterModel.DropRequestData[] before, LessonLogicParameterModel.DropRequestData[] next)
        {
            foreach (var request in before.Where(static request => request.IsGet))
                Array.Find(next, same => same.Id == request.Id)?.SetGetFlg();
        }
    }

    /// <summary>Reports all finished lessons together.</summary>
    public Task Report()
    {
        var command = LessonAutoReport.Of(LessonResultList);
        return LessonKind.Ask(command, () =>
        {
            Session.SetLessonResultResponseData(command.ResponseData);
            // Between two lessons, the session still stands at the last one.
            Session.Lesson.TurnTotal = Math.Max(0, command.ResponseData.progress - (NowLessonTurn > 0 ? 0 : Session.Lesson.LessonStageModel.StepProgress));
            Settle();
        });
    }

    /// <summary>Ends the lessons by the server: nothing is left to report. The lesson in which the server stopped goes on as any other.</summary>
    public void Settle()
    {
        IsLessonAuto = false;
        TakeBackNotification();
        LessonSaveData.Delete(0);
        if (NowLessonTurn > 0)
            Session.Lesson.Begin(NowLessonTurn - 1);
    }

    /// <summary>Forgets the lessons by the server: whatever it does, nobody comes back to it.</summary>
    public override void Release()
    {
        TakeBackNotification();
        base.Release();
    }

    private static void TakeBackNotification() => Run.Platform.Notifications.Clear((int)LocalNotificationType.LessonAutoEnd);
}
