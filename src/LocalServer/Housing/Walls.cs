using BRIO;

namespace LocalServer;

/// <summary>The posters and interiors for the building, and their places.</summary>
internal static class Walls
{
    public static readonly int[] Frames = [1, 2];
    private static readonly int[] FirstPosters = [4, 1]; // in the order of the frames: they have always hung there
    private const int BeforeWorks = 1; // the poster of a work has its number behind this

    public static int PosterAt(Workshop workshop, int frame) =>
        workshop.posters.Find(place => place.id == frame)?.item ?? FirstPosters[Array.IndexOf(Frames, frame)];

    /// <summary>The player's posters: those that always hung there, those of recorded works, and gifts.</summary>
    public static int[] PostersOf(Call call)
    {
        var recorded = call.Account.Get<RecordingBook>().stages.Where(static stage => stage.rank > 0).Select(static stage => stage.recording_id);
        return Owned(call, ItemType.HousingPoster, FirstPosters.Concat(recorded.Select(static work => BeforeWorks + work)));
    }

    /// <summary>Posters that the player has not looked at. The first ones, which always hung there, are no news.</summary>
    public static int[] NewPostersOf(Call call) => [.. PostersOf(call).Except(FirstPosters).Except(call.Account.Get<Workshop>().posters_seen)];

    /// <summary>All that a player has of a kind: what everybody has, and gifts.</summary>
    public static int[] Owned(Call call, ItemType type, IEnumerable<int> ids)
    {
        var (all, purse) = (call.World.Master.ItemMasterAsset.ModelList, call.Account.Get<Purse>());
        return [.. all.Where(row => row.Type == type).Select(static row => row.Id).Where(id => ids.Contains(id) || purse.Find(type, id).quantity > 0)];
    }

    /// <summary>The rooms that can be furnished.</summary>
    public static readonly int[] Rooms = [1, 2];

    /// <summary>The room that an interior belongs to: they are dealt out in turn.</summary>
    public static int RoomOf(int interior) => Rooms[(interior - 1) % Rooms.Length];

    public static int InteriorAt(Workshop workshop, int room) => workshop.interiors.Find(place => place.id == room)?.item ?? room;

    public static int[] InteriorsOf(Call call) => Owned(call, ItemType.HousingInterior, Rooms);

    /// <summary>Interiors that the player has not looked at.</summary>
    public static int[] NewInteriorsOf(Call call) => [.. InteriorsOf(call).Except(Rooms).Except(call.Account.Get<Workshop>().interiors_seen)];

    public static void Put(List<Workshop.Place> places, int place, int item)
    {
        places.RemoveAll(known => known.id == place);
        places.Add(new() { id = place, item = item });
    }
}

/// <summary>Tells the player's posters, and marks them as seen.</summary>
internal sealed class HousingPosterList() : Handler<Api.HousingPosterList.RequestBody>("housing/poster_list")
{
    protected override Api.HousingPosterList.Answer Answer(Call call, Api.HousingPosterList.RequestBody asked)
    {
        var unseen = Walls.NewPostersOf(call);
        call.Account.Get<Workshop>().posters_seen.AddRange(unseen);
        return new()
        {
            poster_list = Array.ConvertAll(Walls.PostersOf(call), id => new Api.HousingPosterList.Answer.PosterData { id = id, is_new = unseen.Contains(id) }),
        };
    }
}

internal sealed class HousingPosterUpdate() : Handler<Api.HousingPosterUpdate.RequestBody>("housing/poster_update")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.HousingPosterUpdate.RequestBody asked)
    {
        if (!Walls.Frames.Contains(asked.place_id))
            throw new Refusal(Refusal.BadInput, "ここには、はれません。");
        if (!Walls.PostersOf(call).Contains(asked.poster_id))
            throw new Refusal(NetworkResultCode.HousingNotHavePoster, "このポスターは、持っていません。");
        Walls.Put(call.Account.Get<Workshop>().posters, asked.place_id, asked.poster_id);
        return null;
    }
}

/// <summary>The interiors for a room: each belongs to one.</summary>
internal sealed class HousingInteriorList() : Handler<Api.HousingInteriorList.RequestBody>("housing/interior_list")
{
    protected override Api.HousingInteriorList.Answer Answer(Call call, Api.HousingInteriorList.RequestBody asked)
    {
        var listed = Array.FindAll(Walls.InteriorsOf(call), id => Walls.RoomOf(id) == asked.place_id);
        var unseen = Walls.NewInteriorsOf(call);
        call.Account.Get<Workshop>().interiors_seen.AddRange(unseen.Intersect(listed));
        return new()
        {
            interior_list = Array.ConvertAll(listed, id => new Api.HousingInteriorList.Answer.InteriorData { id = id, is_new = unseen.Contains(id) }),
            is_new_completed = Walls.NewInteriorsOf(call) is [],
        };
    }
}

internal sealed class HousingInteriorUpdate() : Handler<Api.HousingInteriorUpdate.RequestBody>("housing/interior_update")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.HousingInteriorUpdate.RequestBody asked)
    {
        if (!Walls.InteriorsOf(call).Contains(asked.interior_id) || Walls.RoomOf(asked.interior_id) != asked.place_id)
            throw new Refusal(Refusal.BadInput, "ここには、置けません。");
        Walls.Put(call.Account.Get<Workshop>().interiors, asked.place_id, asked.interior_id);
        return null;
    }
}
