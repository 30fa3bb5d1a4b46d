/*
 * Debug commands that open lessons, recordings and showings of works by meeting their conditions
 * in the player's own data. Both handlers make one DebugWorks for the call, which changes the
 * player's Standing, LessonBook and RecordingBook in place. Its steps build on each other:
 * showings open recordings first, while lessons depend on rank alone.
 */
using BRIO;

namespace LocalServer;

internal sealed class DebugProductOpen() : Handler<Api.DebugProductOpen.RequestBody>("debug/product_open")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.DebugProductOpen.RequestBody asked)
    {
        var works = new DebugWorks(call);
        // The numbers of all three lists are checked before the first change, so one unknown work
        // refuses the request and leaves the player as they were.
        foreach (var product in asked.lesson_product_id_list.Concat(asked.recording_product_id_list).Concat(asked.showing_product_id_list))
            if (!Array.Exists(call.World.Master.ProductMasterAsset.ModelList, row => row.Id == product))
                throw new Refusal(Refusal.BadInput, $"作品{product}はありません");
        Array.ForEach(asked.lesson_product_id_list, works.OpenLessons);
        Array.ForEach(asked.recording_product_id_list, works.OpenRecordings);
        Array.ForEach(asked.showing_product_id_list, works.OpenShowings);
        return null;
    }
}

internal sealed class DebugProductFullopen() : Handler("debug/product_fullopen")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        var works = new DebugWorks(call);
        foreach (var product in call.World.Master.ProductMasterAsset.ModelList)
        {
            // Recordings need no call here, since OpenShowings opens them itself.
            works.OpenLessons(product.Id);
            works.OpenShowings(product.Id);
        }
        return null;
    }
}

/// <summary>Takes a player to where works open, so that everything is as if they had got there by themselves.</summary>
internal sealed class DebugWorks(Call call)
{
    private readonly MasterAssets master = call.World.Master;
    private readonly Standing standing = call.Account.Get<Standing>();

    /// <summary>With a rank.</summary>
    public void OpenLessons(int product)
    {
        // The filter runs during the loop and sees the rank just set, so the rank only rises and
        // ends at the highest one needed. From rank 5, lessons of ranks 3, 8 and 6 lead to 8.
        // Experience returns to 0 only when the rank changes.
        foreach (var lesson in Lessons(product).Where(lesson => lesson.UnlockRank > standing.rank))
            (standing.rank, standing.exp) = (lesson.UnlockRank, 0);
    }

    /// <summary>With lessons: somebody has mastered each chapter.</summary>
    public void OpenRecordings(int product)
    {
        standing.unlocked.is_unlock_recording = true;
        var lessons = Lessons(product).Select(static lesson => lesson.Id).ToHashSet();
        var stages = master.LessonStageMasterAsset.ModelList.Where(stage => lessons.Contains(stage.LessonId));
        // One stage for each ChapterId is enough: the first in the table gets its ClearProgress,
        // and the others of that chapter stay as they are.
        foreach (var stage in stages.DistinctBy(static stage => stage.ChapterId))
            call.Account.Get<LessonBook>().Find(stage, LessonPlay.Missions(master, stage).Length).progress = stage.ClearProgress;
    }

    /// <summary>With recordings of all chapters.</summary>
    public void OpenShowings(int product)
    {
        OpenRecordings(product);
        standing.unlocked.is_unlock_showing = true;
        var stages = Array.FindAll(master.RecordingStageMasterAsset.ModelList, stage => master.Recording(stage.RecordingId).ProductId == product);
        foreach (var stage in stages.Where(static stage => stage.Level == LevelType.Beginner))
        {
            var done = call.Account.Get<RecordingBook>().Enter(stage, Studio.Orders(master, stage).Length);
            // Rank 1 is the least that is set here; a better rank from real play is kept.
            done.rank = Math.Max(done.rank, 1);
        }
    }

    private IEnumerable<LessonMasterModel> Lessons(int product) => master.LessonMasterAsset.ModelList.Where(lesson => lesson.ProductId == product);
}
