using BRIO;

namespace LocalServer;

/// <summary>The building's music player, and the records that a player has for it.</summary>
internal static class Jukebox
{
    private const int Recording = 101, CurtainCall = 102;
    private const int FirstOfWorks = 300; // the song of a work has its number behind this

    public static readonly int[] Slots = [1, 2, 3];
    private static readonly int[] FirstRecords = [2, 6]; // they have always lain beside it

    /// <summary>The first ones, those that recordings and the last story bring, and what was bought or given.</summary>
    public static int[] RecordsOf(Call call)
    {
        var works = call.Account.Get<RecordingBook>().stages.Where(static stage => stage.rank > 0).Select(static stage => stage.recording_id).ToArray();
        List<int> records = [.. FirstRecords, .. works.Select(static work => FirstOfWorks + work)];
        if (works.Length > 0)
            records.Add(Recording);
        if (call.Account.Get<Standing>().unlocked.is_unlock_credit)
            records.Add(CurtainCall);
        return Walls.Owned(call, ItemType.Music, records);
    }

    /// <summary>0 for an empty slot.</summary>
    public static int SongIn(Call call, int slot)
    {
        var song = call.Account.Get<Workshop>().songs.Find(place => place.id == slot)?.item ?? 0;
        return RecordsOf(call).Contains(song) ? song : 0;
    }

    public static IEnumerable<int> NewRecordsOf(Call call) => RecordsOf(call).Except(FirstRecords).Except(call.Account.Get<Workshop>().records_seen);
}

/// <summary>Tells the player's records, and marks them as seen.</summary>
internal sealed class HousingMusicList() : Handler("housing/music_list")
{
    public override Api.HousingMusicList.Answer Answer(Call call)
    {
        var unseen = Jukebox.NewRecordsOf(call).ToArray();
        call.Account.Get<Workshop>().records_seen.AddRange(unseen);
        return new()
        {
            music_list = Array.ConvertAll(Jukebox.RecordsOf(call), id => new Api.HousingMusicList.Answer.MusicData { id = id, is_new = unseen.Contains(id) }),
        };
    }
}

internal sealed class HousingMusicUpdate() : Handler<Api.HousingMusicUpdate.RequestBody>("housing/music_update")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.HousingMusicUpdate.RequestBody asked)
    {
        if (!Jukebox.Slots.Contains(asked.slot_id))
            throw new Refusal(NetworkResultCode.HousingNotMusicLocation, "ここには、セットできません。");
        if (asked.music_id != 0 && !Jukebox.RecordsOf(call).Contains(asked.music_id))
            throw new Refusal(NetworkResultCode.HousingNotHaveMusic, "このレコードは、持っていません。");
        Walls.Put(call.Account.Get<Workshop>().songs, asked.slot_id, asked.music_id);
        return null;
    }
}
