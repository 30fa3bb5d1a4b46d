using Engine;
using BRIO;

namespace LocalServer;

/// <summary>How far a player is in each chapter, and the lesson that they are in.</summary>
[SavedAs("LessonBook")]
public sealed class LessonBook
{
    public List<Chapter> chapters = [];

    /// <summary>Lessons that came with a rank, and of which the player has heard.</summary>
    public List<int> announced = [];
    public Running running = new();
    public Auto auto = new();

    // The beginning of the next lesson
    public int lesson_mode = 1, mode_type = 1, tension;
    public CommonLesson.TrainingModeData training = new();
    public CommonLesson.RetryData.FeverModeData fever = new();

    public sealed class Chapter
    {
        public int lesson_id, heroine_id, chapter_no;
        public int progress; // turns
        public int[] missions = []; // what was reached of each

        public bool Is(LessonStageMasterModel row) => (lesson_id, heroine_id, chapter_no) == (row.LessonId, row.CharacterId, row.ChapterId);
    }

    /// <summary>A lesson that was paid for. Its result may come once; then it may be repeated or closed.</summary>
    public sealed class Running
    {
        public int lesson_id, heroine_id, chapter_no;
        public long deck_id;
        public bool has_result;

        /// <summary>The values from which the lesson is computed, there and here. However often it is begun, it is the same lesson.</summary>
        public CommonLesson.StartData given = new();

        /// <summary>Whether this is a lesson of the chapter whose result has yet to come.</summary>
        public bool IsUnplayed(LessonStageMasterModel row) =>
            !has_result && (lesson_id, heroine_id, chapter_no) == (row.LessonId, row.CharacterId, row.ChapterId);
    }

    /// <summary>The running lesson goes on by itself, and others after it.</summary>
    public sealed class Auto
    {
        public long started_at; // when the first lesson would have begun at this pace
        public int lessons; // at most; 0 while nothing goes on
        public int turns_seen; // of the first
        public int price; // of each that follows, as the player read it

        /// <summary>Where it stopped, as the player's game is told; nothing before that.</summary>
        public Api.LessonAutoResume.Answer stop = new();
    }

    /// <summary>Closes the lesson that is under way, with the fever that it has come to.</summary>
    internal void Leave()
    {
        (running, auto) = (new(), new());
        if (lesson_mode == 3)
            (lesson_mode, fever) = (1, new());
    }

    public Chapter Find(LessonStageMasterModel row, int missions)
    {
        if (chapters.Find(chapter => chapter.Is(row)) is not { } chapter)
            chapters.Add(chapter = new() { lesson_id = row.LessonId, heroine_id = row.CharacterId, chapter_no = row.ChapterId });
        Array.Resize(ref chapter.missions, missions);
        return chapter;
    }
}
