/*
 * Checks the lists of lessons that the client builds from the server's answer: which chapters are
 * open or complete, what they cost during a campaign, on which weekdays lessons run and which
 * repeat modes can be chosen. Product and Stage build small pieces of such an answer, in which 30
 * progress completes a chapter. Prices and weekdays depend on the server time, so those tests set
 * it before they ask.
 */
using BRIO;
using BRIO.Menu;
using BRIO.Menu.Lesson;
using Engine;
using Quill.Network;
using Xunit;
using static BRIO.Menu.Lesson.LessonModel;

namespace Game.Tests.Lesson;

public class LessonCatalogueTests : LessonTest
{
    /// <summary>Missions make a chapter complete, but the next one opens without them.</summary>
    [Fact]
    public void A_chapter_opens_when_the_one_before_it_has_been_played()
    {
        var open = Product(isUnlock: true, Stage(12, 1, progress: 30, isMissionDone: false), Stage(3, 1, 0), Stage(12, 2, 10), Stage(12, 3, 0));
        // The heroines stand in the order in which they first appear, not sorted by id.
        Assert.Equal([12, 3], open.LessonHeroineGroupList.Select(static group => group.HeroineId));
        // Chapter 1 has its 30 progress but a mission open, so it is not clear and still opens
        // chapter 2. That one has 10, so chapter 3 stays closed.
        Assert.Equal([(true, false), (true, false), (false, false)],
            open.LessonHeroineGroupList[0].ChapterList.Select(static chapter => (chapter.IsUnlock, chapter.IsClear)));

        var locked = Product(isUnlock: false, Stage(12, 1, 30), Stage(12, 2, 0));
        // The lock of the work closes its first chapter only; the second asks for nothing but the
        // progress of the one before it.
        Assert.Equal([(false, true), (true, false)],
            locked.LessonHeroineGroupList[0].ChapterList.Select(static chapter => (chapter.IsUnlock, chapter.IsClear)));
    }

    [Fact]
    public void A_campaign_makes_the_chosen_chapter_cheaper_until_it_ends()
    {
        TimeManager.Instance.SetServerTime(1000);
        var stage = Stage(1, 1, 0);
        stage.stamina = 25;
        Session.SetLessonResponseData(LessonType.Main, new()
        {
            lesson_list = [new() { id = 1, is_unlock = true, lesson_stage_list = [stage] }],
            campaign = new() { stamina_reduce_campaign_list = [new() { contents_id = 1, stamina_rate = 500, end_at = 1010 }] },
        });
        Session.SetSelectLessonStageId(LessonType.Main, 1, 1, 1, 1);

        var chosen = Session.LessonData!.FindStage(1, 1)!;
        Assert.Equal((12, true), (chosen.GetStamina(), chosen.IsStaminaReduce())); // 12.5
        // The reduced price and the names from the master data have to survive being saved and
        // read again.
        var saved = Json.Read<LessonStageModel>(Json.Write(chosen));
        Assert.Equal((12, "mission 1"), (saved.GetStamina(), saved.MissionList[0].MissionMaster!.Name));

        // The end itself no longer belongs to the campaign: at 1010 the full 25 are due.
        TimeManager.Instance.SetServerTime(1010);
        Assert.Equal((25, false), (chosen.GetStamina(), chosen.IsStaminaReduce()));
    }

    [Theory]
    [InlineData(1_768_748_400, 1)] // a Monday's first second where the agency is
    [InlineData(1_768_748_399, 7)]
    public void Weekdays_begin_where_the_agency_is(long time, int day)
    {
        TimeManager.Instance.SetServerTime(time);
        // In UTC the first time is 15:00 on a Sunday, so the agency's day begins nine hours
        // earlier. Monday is 1 and Sunday 7, and of the two only 7 is in the list of days.
        var lesson = new LessonProductModel(LessonType.Week, new CommonLesson.InfoData { id = 1, start_day_of_week = [0, 7] }, 0);
        Assert.Equal((day, day == 7, true), (LessonProductModel.GetCurrentDayOfWeek(), lesson.IsEnableWeekLesson(), lesson.HasWeekLesson));
    }

    [Theory]
    [InlineData(10, new[] { RepeatType.Repeat, RepeatType.ClearRepeatStop, RepeatType.None })]
    [InlineData(30, new[] { RepeatType.Repeat, RepeatType.None, RepeatType.Repeat })]
    public void Who_has_cleared_a_chapter_does_not_stop_there(int progress, RepeatType[] expected)
    {
        Session.Lesson.LessonStageModel = new LessonStageModel(Stage(1, 1, progress), 1, isEvent: false);
        // Select is lazy, so each value that the comparison reads switches the mode once more. At
        // 10 of 30 the modes go round in three steps; at 30 ClearRepeatStop is left out.
        Assert.Equal(expected, expected.Select(_ =>
        {
            Session.SwitchingRepeatType(progress);
            return Session.Lesson.RepeatMode;
        }));
    }

    private static LessonProductModel Product(bool isUnlock, params CommonLesson.InfoData.LessonStageData[] stages) =>
        new(LessonType.Main, new CommonLesson.InfoData { id = 1, is_unlock = isUnlock, lesson_stage_list = stages }, 0);

    private static CommonLesson.InfoData.LessonStageData Stage(int heroine, int chapter, int progress, bool isMissionDone = true) => new()
    {
        id = 1, heroine_id = heroine, chapter_no = chapter, clear_progress = 30, progress = progress,
        mission_list = [new() { id = 1, clear_progress = 1, progress = isMissionDone ? 1 : 0 }],
    };
}
