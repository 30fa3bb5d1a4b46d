/*
 * Checks the music player's slots and records by playing requests straight against a server,
 * without any screen. The constructor logs in, which yields the account that Player finds again by
 * its code. Records and Slots send a request at each reading, and reading Records also marks what
 * is new as seen, so the order of the checks matters.
 */
using BRIO;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Housing;

/// <summary>The music player as the server knows it.</summary>
public sealed class RecordTests : IDisposable
{
    private const int Kettle = 2, Title = 1, FirstWork = 301, Plenty = 1000;

    private readonly ServerRun run = new();
    private readonly long code;

    public RecordTests() => code = long.Parse(run.LogIn().ResponseData.user_code);

    /// <summary>
    /// Looks the account up at each use instead of keeping it, so that the tests see the state
    /// after the latest request.
    /// </summary>
    private Account Player => run.World.Accounts.Find(code)!;
    private HousingMusicList.Answer.MusicData[] Records => run.Play(new HousingMusicList()).ResponseData.music_list;
    private int[] Slots => Array.ConvertAll(run.Play(new Player()).ResponseData.music_list, static slot => slot.music_id);

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_slot_keeps_the_record_that_is_put_into_it()
    {
        Assert.Equal([0, 0, 0], Slots);
        run.Play(new HousingMusicUpdate(2, Kettle));
        Assert.Equal([0, Kettle, 0], Slots);
        // Record 1 is not to be had yet, 999 and -1 name no record, and 0 and 4 lie outside the
        // three slots. Each is refused and, as the next check shows, changes nothing.
        Assert.All([new HousingMusicUpdate(2, Title), new(2, 999), new(2, -1), new(0, Kettle), new(4, Kettle)],
            impossible => Assert.Throws<InvalidOperationException>(() => run.Play(impossible)));
        Assert.Equal([0, Kettle, 0], Slots);
        // Record 0 empties a slot.
        run.Play(new HousingMusicUpdate(2, 0));
        Assert.Equal([0, 0, 0], Slots);
    }

    [Fact]
    public void A_recorded_work_brings_its_song_and_is_new_until_it_has_been_seen()
    {
        Assert.All(Records, static record => Assert.False(record.is_new));
        run.World.Accounts.Change(() => Player.Get<RecordingBook>().stages.Add(new() { recording_id = 1, chapter_id = 1, level = 1, rank = 1 }));
        // The flag has to be read before Records, because the first reading of the list clears it.
        Assert.True(run.Play(new Quill.Network.Housing()).ResponseData.is_music_new);
        Assert.True(Array.Find(Records, static record => record.id == FirstWork)!.is_new);
        Assert.All(Records, static record => Assert.False(record.is_new));
        Assert.False(run.Play(new Quill.Network.Housing()).ResponseData.is_music_new);
    }

    [Fact]
    public void Every_record_can_be_won()
    {
        var player = Player;
        player.Get<Standing>().unlocked.is_unlock_credit = true;
        player.Get<Purse>().currency = Purse.Most;
        foreach (var stage in run.World.Master.RecordingStageMasterAsset.ModelList)
            player.Get<RecordingBook>().stages.Add(
                new() { recording_id = stage.RecordingId, chapter_id = stage.ChapterId, level = (int)stage.Level, rank = 1 });
        // Buys only the goods that are music, one of each; the purse was filled beforehand so that
        // the price can't stop it.
        foreach (var goods in run.Play(new Quill.Network.Exchange()).ResponseData.exchange_list.SelectMany(static exchange => exchange.goods_list))
            if ((ItemType)goods.get_item.type == ItemType.Music)
                run.Play(new ExchangeGet(goods.id, 1));
        run.Play(new Mission());
        // The missions are requested first, and only then does every page get enough deeds. The
        // account is looked up again for this.
        foreach (var page in Player.Get<MissionBook>().pages)
            page.Add(Deed.EditDeck, Plenty);
        // Claims until an answer brings no more mission groups, as one claim need not bring all of
        // them.
        while (run.Play(new MissionGetRewardAll()).ResponseData.mission_group_list.Length > 0) { }

        var all = run.World.Master.HousingMusicMasterAsset.ModelList.Select(static row => row.Id);
        // Both sides are sorted and compared whole, so a record that is missing, and also one that
        // is given twice, fails.
        Assert.Equal(all.Order(), Records.Select(static record => record.id).Order());
    }
}
