using BRIO.Menu.Lesson;

namespace BRIO
{
    public enum LessonType { Invalid, Main, Week, Event }
}

namespace BRIO.Menu
{
    /// <summary>The lessons for a work: a list of heroines, each with her chapters.</summary>
    public sealed class LessonProductModel : ProductModel
    {
        public LessonProductModel(LessonType lessonType, Api.CommonLesson.InfoData data, long endAt)
            : this(lessonType, GetProductIdFromLessonId(data.id), data, endAt) { }

        public LessonProductModel(LessonType lessonType, int productId, Api.CommonLesson.InfoData data, long endAt) : base(productId, endAt)
        {
            LessonType = lessonType;
            (LessonId, DisplayOrder, IsNew, IsUnlock) = (data.id, data.display_order, data.is_new, data.is_unlock);
            StartDayOfWeekList = Array.FindAll(data.start_day_of_week, static day => day != 0);
            LessonHeroineGroupList =
            [
                .. from stage in data.lesson_stage_list
                   group new LessonStageModel(stage, data.id, IsEvent) by stage.heroine_id into chapters
                   select new LessonHeroineGroupModel(chapters.Key, [.. chapters], IsUnlock),
            ];
        }

        /// <summary>A lesson that goes on after a restart, with all that is known of it.</summary>
        public LessonProductModel(int[] startDayOfWeekList, int productId, int lessonId, LessonType lessonType, long endAt) : base(productId, endAt) =>
            (StartDayOfWeekList, LessonId, LessonType) = (startDayOfWeekList, lessonId, lessonType);

        public LessonType LessonType { get; }

        /// <summary>The number of the lesson; for lessons of an event it is the event's.</summary>
        public int LessonId { get; }
        public int DisplayOrder { get; }

        /// <summary>When it is open, from 1 for Monday to 7; empty: every day.</summary>
        public int[] StartDayOfWeekList { get; }
        public bool IsNew { get; private set; }
        public bool IsUnlock { get; }
        public LessonHeroineGroupModel[] LessonHeroineGroupList { get; } = [];

        public bool IsEvent => LessonType == LessonType.Event;
        public bool HasWeekLesson => StartDayOfWeekList.Length > 0;

        /// <summary>Whether the player can take a lesson now.</summary>
        public bool IsOpen => IsUnlock && (!HasWeekLesson || IsEnableWeekLesson());
        public bool HasUntouchedChapter => Array.Exists(LessonHeroineGroupList, static group => group.HasUntouchedChapter);
        public bool IsComplete => Array.TrueForAll(LessonHeroineGroupList, static group => group.IsComplete);

        public LessonStageModel? FindStage(int heroineId, int chapterNo) =>
            Array.Find(LessonHeroineGroupList, group => group.HeroineId == heroineId) is { } group
                ? Array.Find(group.ChapterList, stage => stage.ChapterNo == chapterNo)
                : null;

        /// <summary>Lets a campaign make its chapters cheaper, if there is one.</summary>
        public void SetCampaign(Menu.Event.CampaignModel campaigns)
        {
            foreach (var chapter in LessonHeroineGroupList.SelectMany(static group => group.ChapterList))
                chapter.SetStaminaRedueCampaign(campaigns.GetStaminaReduce(this));
        }

        public bool IsEnableWeekLesson() => StartDayOfWeekList.Contains(GetCurrentDayOfWeek());
        public void NewFlgReset() => IsNew = false;

        /// <summary>From 1 for Monday to 7, where the agency is.</summary>
        public static int GetCurrentDayOfWeek() => ((int)TimeManager.Instance.GetCurrentDateTime().DayOfWeek + 6) % 7 + 1;

        public static string GetDayOfWeekString(int dayOfWeek) => dayOfWeek is >= 1 and <= 7 ? "月火水木金土日".Substring(dayOfWeek - 1, 1) : "";

        /// <summary>0 for a lesson that the tables do not know.</summary>
        public static int GetProductIdFromLessonId(int lessonId) =>
            Array.Find(MasterModelManager.Instance.LessonMasterList, lesson => lesson.Id == lessonId)?.ProductId ?? 0;

        /// <summary>0 for a recording that the tables do not know.</summary>
        public static int GetProductIdFromRecordingId(int recordingId) =>
            Array.Find(MasterModelManager.Instance.RecordingMasterList, recording => recording.Id == recordingId)?.ProductId ?? 0;
    }

    /// <summary>A heroine's chapters. Each opens when the one before it has been played to its end.</summary>
    public sealed class LessonHeroineGroupModel
    {
        public LessonHeroineGroupModel(int heroineId, LessonStageModel[] chapterList, bool isUnlock)
        {
            (HeroineId, ChapterList) = (heroineId, chapterList);
            HeroineMaster = MasterModelManager.Instance.GetHeroine(heroineId);
            foreach (var chapter in chapterList)
            {
                chapter.SetIsUnlock(isUnlock);
                isUnlock = chapter.IsPlayedThrough;
            }
        }

        public int HeroineId { get; }
        public HeroineMasterModel? HeroineMaster { get; }
        public LessonStageModel[] ChapterList { get; }
        public bool IsComplete => Array.TrueForAll(ChapterList, static chapter => chapter.IsClear);
        public bool HasUntouchedChapter => Array.Exists(ChapterList, static chapter => chapter.IsUntouched);

        /// <summary>Made anew by each read; the reader releases it.</summary>
        public ResourceCommand<Sprite> IconResourceCommand => new(ResourceType.LessonUpperBody, HeroineId);
    }
}
