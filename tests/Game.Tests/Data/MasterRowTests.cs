/*
 * Checks the lookups that the master rows do by themselves: level from experience, skill texts,
 * log lines, and the background that is open at a moment. Most tests build their rows in place and
 * ask them directly, without tables or singletons. One test instead builds the tables from the
 * content folder and holds calendar, events, backgrounds and lesson files against each other.
 * Times are Unix seconds, and days begin at midnight in Japan.
 */
using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Lesson.LessonAction;
using ContentBuilder.Master;
using Xunit;

namespace Game.Tests.Data;

public class MasterRowTests
{
    /// <summary>
    /// The second list decides: with the first, 449 would already be level 4, for that asks only
    /// 200 there. The last stage ends at level 4, so 10000 stays at 4 though the list has a fifth
    /// entry of 999.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(99, 1)]
    [InlineData(100, 2)]
    [InlineData(449, 3)]
    [InlineData(450, 4)]
    [InlineData(10000, 4)]
    public void A_level_lasts_until_the_experience_of_the_next(int exp, int level)
    {
        var rarity = new CardRarityMasterModel(1, 5, 200, 0, new(0, 0, 0, 0), new(0, 0, 0, 0),
            [new(0, 3, 0, 1), new(1, 4, 0, 0)], [0, 100, 150, 200, 999], [0, 100, 250, 450, 999]);

        Assert.Equal(level, rarity.GetLevelFromExp(exp));
        // The table handed out is as long as the highest level, not as the longer list behind it.
        Assert.Equal(rarity.MaxLevel, rarity.GetTotalExpTable().Count);
    }

    [Fact]
    public void Skills_tell_amounts_as_they_are_and_thousandths_in_per_cent()
    {
        // At level 3 the trigger rate is 300 + 2 * 50 = 400 thousandths, written as 40. The
        // multiplying effect turns 155 into 15.5, and half of it, 77.5 thousandths, is cut to 7.7.
        // The adding effect keeps its 15 as it is.
        var skill = new RecordingSkillMasterModel(1, "", RecordingSkillType.Main, 0, 0, 0, 0, 300, 50,
            [
                new(RecordingEffectType.Voice, 0, 0, 155, 0, 500, EffectLogic.Multiplication, 1),
                new(RecordingEffectType.Lucky, 0, 0, 15, 0, 0, EffectLogic.Addition, 1),
            ], 1, "{0} {1} {2} {3}", 1, "{0}/{1}");

        Assert.Equal("<color=#2B6DB0>40</color> <color=#2B6DB0>15.5</color> <color=#2B6DB0>7～15</color> <color=#2B6DB0>7.7</color>", skill.GetDescription(3));
        Assert.Equal("20/3", skill.GetShortDescription([200, 3]));
        // Without values the template comes back unfilled instead of failing in the format call.
        Assert.Equal("{0}/{1}", skill.GetShortDescription([]));
        Assert.Equal(skill.GetTriggerRate(1), skill.GetTriggerRate(0));
        // 300 + 98 * 50 would be 5200, so the rate is capped at 1000, which is certainty.
        Assert.Equal(1000, skill.GetTriggerRate(99));
    }

    /// <summary>A lesson is computed again from its seed, so a draw too many changes everything after it.</summary>
    [Fact]
    public void Log_lines_draw_only_if_there_is_a_choice()
    {
        // Equal seeds give equal sequences, so comparing the next number shows whether one
        // generator has drawn more often than the other.
        var (drawn, untouched) = (new ObjectiveRandom(7), new ObjectiveRandom(7));

        Assert.Equal("one", new LessonLogMasterModel(1, 0, 1, "one", "0", "0", "0").GetStr(drawn));
        Assert.Equal(untouched.Range(0, 1000), drawn.Range(0, 1000));

        new LessonLogMasterModel(1, 0, 1, "one", "0", "two", "0").GetStr(drawn);
        // Two of the texts are filled and "0" marks an empty one, so one draw between two is due.
        // The other generator makes it by hand to stay in step.
        untouched.Range(0, 2);
        Assert.Equal(untouched.Range(0, 1000), drawn.Range(0, 1000));
    }

    [Theory]
    [InlineData(99, 2)]
    [InlineData(150, 3)]
    [InlineData(250, 2)]
    [InlineData(1000, 4)]
    public void The_most_important_background_that_is_open_wins(long time, int id)
    {
        // Row 3 has the highest rank of the lesson rows but is open only from 100 to 200, so at
        // 250 row 2 is back. An end of 0 means no end. Rows 2 and 5 rank the same, and the first
        // wins. Row 6 is not for lessons, so its 99 does not count.
        BackgroundMasterModel[] rows =
        [
            new(2, 5, false, true, false, 0, 0, 0, 0, 0), new(3, 9, false, true, false, 100, 200, 0, 0, 0), new(4, 7, false, true, false, 1000, 0, 0, 0, 0),
            new(5, 5, false, true, false, 0, 0, 0, 0, 0), new(6, 99, true, false, false, 0, 0, 0, 0, 0),
        ];

        Assert.Equal(id, BackgroundMasterModel.GetLessonId(rows, time));
        // No row here is for event lessons, and then the answer is 1.
        Assert.Equal(1, BackgroundMasterModel.GetEventLessonId(rows, time));
    }

    [Fact]
    public void Every_event_with_lessons_dresses_their_stage_from_its_first_day_to_its_last()
    {
        var content = Path.Combine(AppContext.BaseDirectory, "../../../../../content");
        var master = MasterTables.Build(content).Assets;
        var rows = master.BackgroundMasterAsset.ModelList;
        foreach (var days in master.CalendarMasterAsset.ModelList)
        {
            // Single also fails the test if a calendar row names an event that is missing or there
            // twice.
            var type = master.EventMasterAsset.ModelList.Single(held => held.Id == days.EventId).EventType;
            if (type is not (EventType.Marathon or EventType.Ranking or EventType.Scenarioless))
                continue;
            var first = new DateTimeOffset(2027, days.Month, days.Day, 0, 0, 0, TimeManager.UTCJapan);
            // The last second still belongs to the event: with 7 days from the 1st, that is
            // 23:59:59 on the 7th.
            foreach (var time in new[] { first, first.AddDays(days.Days).AddSeconds(-1) }.Select(static time => time.ToUnixTimeSeconds()))
            {
                var isLesson = type == EventType.Scenarioless;
                var lesson = isLesson ? BackgroundMasterModel.GetLessonId(rows, time) : BackgroundMasterModel.GetEventLessonId(rows, time);
                // The last two digits of a background's id must be the id of its event, so 100 and
                // its multiples can be added freely.
                Assert.Equal(days.EventId, lesson % 100);
            }
        }
        var turns = Path.Combine(content, "Lesson/LessonTurnAsset");
        Assert.All(rows.Where(static row => row.HasLesson || row.HasEventLesson),
            row => Assert.True(File.Exists(Path.Combine(turns, $"LessonTurnAsset_{row.Id:000}.xml"))));
    }

    [Theory]
    [InlineData("2026-12-27", 1)]
    [InlineData("2026-12-28", 7)]
    [InlineData("2027-01-03", 7)]
    [InlineData("2027-01-04", 1)]
    [InlineData("2031-12-31", 7)]
    public void A_season_comes_again_each_year(string day, int id)
    {
        var noon = DateTimeOffset.Parse($"{day}T12:00+09:00", System.Globalization.CultureInfo.InvariantCulture);
        // Seven days from 28 December run over the new year to the end of 3 January, so the start
        // may lie in the year before the one asked about.
        BackgroundMasterModel[] rows = [new(7, 2, true, false, false, 0, 0, 12, 28, 7), new(1, 1, true, false, false, 0, 0, 0, 0, 0)];
        Assert.Equal(id, BackgroundMasterModel.GetHousingId(rows, noon.ToUnixTimeSeconds()));
    }
}
