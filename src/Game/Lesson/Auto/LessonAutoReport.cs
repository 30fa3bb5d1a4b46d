/*
 * Folds a list of lessons into one result for the server, much of it as comma-separated text rows.
 * Values that describe a state, such as tension and the modes, come from the last lesson, so the
 * list has to be in order of play. Amounts are summed: drops within each group of equal
 * StartLessonCount, cards and links over the whole list.
 */
using System.Globalization;
using BRIO.Menu.Lesson.LessonAction;

namespace BRIO.Menu.Lesson;

/// <summary>Sums up the outcomes of several lessons for the server.</summary>
public static class LessonAutoReport
{
    /// <summary>Drops are told apart by what their lessons were computed from, cards and links are not.</summary>
    public static Api.LessonAutoResult Of(List<LessonActionResultRequestModel> lessons)
    {
        // Needs at least one lesson, since [^1] throws on an empty list. Groups keep the order in
        // which their counts first appear.
        var (last, groups) = (lessons[^1], lessons.GroupBy(static lesson => lesson.StartLessonCount).ToArray());
        // Link experience is capped after summing: 40 and 40 with a MaxExp of 60 give 60. Requests
        // count once per group, however often they dropped.
        return new Api.LessonAutoResult(last.LessonId, last.CharacterId, last.ChapterNo,
            [.. Enumerable.Range(0, 4).Select(kind => lessons.Sum(lesson => lesson.DropPieces[kind]))],
            Items(static lesson => lesson.DropItemList), Items(static lesson => lesson.DropEventItemList),
            [.. from lessonsOfOne in groups
                from request in lessonsOfOne.SelectMany(static lesson => lesson.DropRequestList).DistinctBy(static request => request.Id)
                select Text($"{request.Id},{lessonsOfOne.Key},{lessonsOfOne.First().EndLessonCount}")],
            last.Tension,
            [.. from card in lessons.SelectMany(static lesson => lesson.CardResultList.Values)
                group card by card.Id into same
                let exp = same.Sum(static card => card.Exp)
                let intimacy = same.Sum(static card => card.Intimacy)
                select Text($"{same.Key},{exp},{intimacy},{same.Sum(static card => card.LessonSkillCount)}")],
            [.. from link in lessons.SelectMany(static lesson => lesson.LinkBonusResultList.Values)
                where link.UsedCount > 0
                group link by link.Id into same
                select Text($"{same.Key},{Math.Min(same.Sum(static link => link.Exp), same.First().MaxExp)},{same.Sum(static link => link.UsedCount)}")],
            (int)last.LessonMode, (int)last.ModeType,
            new() { fever_point = last.TrainingModeFeverPoint, turn_count = last.TrainingModeTurnCount },
            lessons.Sum(static lesson => lesson.TrainingModeCount),
            new() { type = last.FeverModeType, turn_count = last.FeverModeTurnCount }, lessons.Sum(static lesson => lesson.FeverModeCount));

        // Two lessons with count 5 that each drop 2 of item 7 give one row starting "7,4,5"; a
        // lesson with count 8 gets its own row.
        string[] Items(Func<LessonActionResultRequestModel, List<LessonRewardItemModel>> drops) =>
        [
            .. from lessonsOfOne in groups
               from item in lessonsOfOne.SelectMany(drops).GroupBy(static item => item.Id)
               select Text($"{item.Key},{item.Sum(static drop => drop.Quantity)},{lessonsOfOne.Key},{lessonsOfOne.First().EndLessonCount}"),
        ];
    }

    /// <summary>
    /// Taking a FormattableString delays the formatting, so the device's culture can't change how
    /// numbers are written.
    /// </summary>
    private static string Text(FormattableString numbers) => numbers.ToString(CultureInfo.InvariantCulture);
}
