using BRIO;
using Engine;

namespace LocalServer;

/// <summary>The films that a player has seen in the theatre, and the casts that they chose.</summary>
[SavedAs("Theatre")]
public sealed class Theatre
{
    public const int Chapters = 3;

    /// <summary>The number of a work in one piece.</summary>
    public const int Whole = 0;

    public List<Role> roles = [];
    public List<Chapter> known = []; // chapters of which the player has seen that they are there
    public List<Chapter> watched = [];
    public List<Chapter> early = []; // chapters that are shown before the player has recorded them

    public sealed class Role
    {
        public int id, heroine_id; // 0 for who speaks it at first
        public List<int> heroines = []; // who can be cast besides
    }

    public sealed class Chapter
    {
        public int work, chapter;
    }

    public bool HasWatched(int work, int chapter) => watched.Exists(seen => (seen.work, seen.chapter) == (work, chapter));
    public bool Knows(int work, int chapter) => known.Exists(seen => (seen.work, seen.chapter) == (work, chapter));

    public Role Of(ShowingCastMasterModel row)
    {
        if (roles.Find(role => role.id == row.Id) is not { } role)
            roles.Add(role = new() { id = row.Id });
        return role;
    }

    /// <summary>Leaves no trace of roles that were never touched.</summary>
    public bool CanSpeak(ShowingCastMasterModel row, int heroine) =>
        heroine == row.HeroineId || roles.Find(role => role.id == row.Id)?.heroines.Contains(heroine) == true;

    public int SpeakerOf(ShowingCastMasterModel row) => roles.Find(role => role.id == row.Id) is { heroine_id: > 0 } role ? role.heroine_id : row.HeroineId;
}

/// <summary>The works that the theatre can show, and what opens them.</summary>
internal static class Films
{
    /// <summary>Sheets for any work.</summary>
    public const int AnySheet = 99;

    /// <summary>The works whose film is there.</summary>
    public static ShowingMasterModel[] All(World world) => Array.FindAll(world.Master.ShowingMasterAsset.ModelList, work => IsThere(world, work.Id));

    public static bool IsThere(World world, int work)
    {
        var film = $"movie/{BRIO.Menu.Showing.ShowingDataModel.MovieOf(work, Theatre.Chapters)}.usm";
        return world.ContentFolder is { } folder && File.Exists(Path.Combine(folder, film));
    }

    public static ShowingMasterModel Find(Call call, int work) =>
        Array.Find(All(call.World), row => row.Id == work) ?? throw new Refusal(NetworkResultCode.ShowingNotReleased, "この作品は、まだ上映できません");

    public static ShowingCastMasterModel[] CastOf(World world, int work) =>
        Array.FindAll(world.Master.ShowingCastMasterAsset.ModelList, row => row.ShowingId == work);

    /// <summary>The chapters of a work that can be shown: those that were recorded, and those that an event has brought.</summary>
    public static int[] OpenChapters(Call call, int work)
    {
        var master = call.World.Master;
        var recordings = from product in master.ProductMasterAsset.ModelList
                         where product.Type == ProductType.Normal && product.LocationId == work
                         join recording in master.RecordingMasterAsset.ModelList on product.Id equals recording.ProductId
                         select recording.Id;
        var recorded = from recording in recordings
                       join stage in call.Account.Get<RecordingBook>().stages on recording equals stage.recording_id
                       where stage.rank > 0
                       select stage.chapter_id;
        var early = call.Account.Get<Theatre>().early.Where(chapter => chapter.work == work).Select(static chapter => chapter.chapter);
        return [.. Enumerable.Range(1, Theatre.Chapters).Intersect(recorded.Concat(early))];
    }

    /// <summary>Shows one more chapter of a work than the player has recorded.</summary>
    public static void OpenNext(Call call, int work)
    {
        var open = OpenChapters(call, work);
        if (open.Length < Theatre.Chapters)
            call.Account.Get<Theatre>().early.Add(new() { work = work, chapter = Enumerable.Range(1, Theatre.Chapters).Except(open).First() });
    }

    public static bool IsWholeOpen(Call call, int work) => OpenChapters(call, work).Length == Theatre.Chapters;

    /// <summary>Whether there is a work that can be watched in one piece and was not, and whether there is a chapter the player has not seen listed.</summary>
    public static (bool Work, bool Chapter) News(Call call)
    {
        var theatre = call.Account.Get<Theatre>();
        var open = Array.ConvertAll(All(call.World), work => (work.Id, Chapters: OpenChapters(call, work.Id)));
        return (Array.Exists(open, work => work.Chapters.Length == Theatre.Chapters && !theatre.HasWatched(work.Id, Theatre.Whole)),
            Array.Exists(open, work => Array.Exists(work.Chapters, chapter => !theatre.Knows(work.Id, chapter))));
    }

    /// <summary>The reward for watching a film for the first time: sheets to cast with, and gems for the whole.</summary>
    public static Common.ItemData RewardFor(int work, int chapter, MasterAssets master) =>
        chapter == Theatre.Whole ? Some(ItemType.Gem, 1, master.StoryRule().FilmGems) : Some(ItemType.ShowingTicket, work, master.StoryRule().FilmTickets);
}
