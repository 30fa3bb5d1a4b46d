/*
 * Lets two clients play in one world and checks what the deeds of one mean for the other:
 * following, parting and lending a card. The constructor opens the world, and InitializeAsync then
 * begins both sessions and keeps their user codes, by which the tests look one player up in the
 * answers to the other. The world's clock stands still, so a test that needs days to pass moves
 * TimeOffset.
 */
using System.Text.Json.Nodes;
using BRIO;
using ContentBuilder.Master;
using Quill.Network;
using Xunit;

namespace LocalServer.Tests;

/// <summary>Two who play in the same world.</summary>
public sealed class PlayersTests : IAsyncLifetime
{
    private static readonly MasterAssets Master = MasterTables.Build(Path.Combine(AppContext.BaseDirectory, "../../../../../content")).Assets;

    private readonly GameServer server = new();
    private readonly World world;
    private readonly BareClient one, other;
    private string code = "", otherCode = "";

    public PlayersTests()
    {
        // The rank of 24 and the 28 cards expected below depend on the kind of account chosen
        // here, so changing it means changing those numbers.
        world = server.Open(new WorldOptions
        {
            Master = Master, Seed = 1, NewPlayers = SampleAccount.Weeks, Clock = static () => new DateTime(2026, 4, 1), IsDebug = true,
        });
        (one, other) = (new BareClient(world), new BareClient(world));
    }

    public async ValueTask InitializeAsync()
    {
        (code, _) = await one.Begin();
        (otherCode, _) = await other.Begin();
        await other.Send("profile/rename", new JsonObject { ["player_name"] = "となりの人" });
    }

    public ValueTask DisposeAsync()
    {
        server.Dispose();
        return ValueTask.CompletedTask;
    }

    private static JsonObject Of(string code) => new() { ["user_code"] = code };

    /// <summary>
    /// Looks through the one answer that starts at number 1 and gives the first entry with that
    /// code, or null if there is none.
    /// </summary>
    private static async Task<JsonNode?> FindIn(BareClient client, string command, string list, string code)
    {
        var friends = (await client.Send(command, new JsonObject { ["start_number"] = 1 })).Data[list]!.AsArray();
        return friends.FirstOrDefault(friend => (string)friend!["user_code"]! == code);
    }

    [Fact]
    public async Task They_find_and_follow_each_other_and_can_part_again()
    {
        var found = (await one.Send("friend/search", Of(otherCode))).Data["search_friend"]!;
        Assert.Equal(("となりの人", 24), ((string)found["player_name"]!, (int)found["rank"]!));
        Assert.Equal(28, (int)found["friend_detail"]!["card_count"]!);
        Assert.NotNull(await FindIn(one, "friend/search_random", "search_friend_list", otherCode));

        var ranking = (await one.Send("portal/ranking", new JsonObject { ["heroine_id"] = 2, ["ranking_at"] = 0 })).Data["ranking"]!;
        var ranked = ranking["user_list"]!.AsArray().Select(static user => (string)user!["user_code"]!).ToArray();
        Assert.Contains(code, ranked);
        Assert.Contains(otherCode, ranked);

        Assert.Equal(0, (await one.Send("friend/follow", Of(otherCode))).Result);
        Assert.Equal((int)NetworkResultCode.FriendIsFriendFollower, (await one.Send("friend/follow", Of(otherCode))).Result);
        // The code is her own here: nobody can follow herself, and this is refused with another
        // result than following twice.
        Assert.Equal((int)NetworkResultCode.FriendStatusInvalid, (await one.Send("friend/follow", Of(code))).Result);
        Assert.True((bool)(await FindIn(one, "friend/follow_list", "follow_list", otherCode))!["is_follow"]!);
        // The same bond is seen from both ends: one has it in her list of those she follows, the
        // other as a new follower.
        Assert.True((bool)(await FindIn(other, "friend/follower_list", "follower_list", code))!["is_new"]!);
        Assert.True((bool)(await other.Send("friend/detail", Of(code))).Data["friend_detail"]!["is_follower"]!);

        Assert.Equal(0, (await one.Send("friend/follow_cancel", Of(otherCode))).Result);
        Assert.Null(await FindIn(other, "friend/follower_list", "follower_list", code));

        await one.Send("friend/follow", Of(otherCode));
        // Right after the follow the follower cannot be removed yet; after 8 days, 691200 seconds,
        // she can. The test does not fix where in between the limit lies.
        Assert.Equal((int)NetworkResultCode.FriendNotFollowerRemove, (await other.Send("friend/follower_remove", Of(code))).Result);
        world.TimeOffset += 8 * 86400;
        Assert.Equal(0, (await other.Send("friend/follower_remove", Of(code))).Result);
        Assert.Null(await FindIn(one, "friend/follow_list", "follow_list", otherCode));
    }

    [Fact]
    public async Task They_help_each_other_out_in_recordings()
    {
        var stage = new JsonObject { ["recording_id"] = 1, ["chapter_id"] = 1, ["level"] = 1 };
        // A clone is sent because stage is filled in further and sent again below, and a JsonNode
        // can have just one parent.
        var guests = (await one.Send("recording/guest_list", stage.DeepClone().AsObject())).Data["guest_list"]!.AsArray();
        var guest = guests.First(guest => (string)guest!["guest_info"]!["user_code"]! == otherCode)!;
        var (lent, player) = (guest["guest_card"]!, (await one.Send("player")).Data);
        var heroine = HeroineOf(lent);
        // Nobody stands beside herself.
        var others = player["card_list"]!.AsArray().DistinctBy(HeroineOf).Where(card => HeroineOf(card) != heroine);
        // One card for each heroine, without the lent one's: the first four go into the main deck,
        // the other three into the sub deck.
        long[] cards = [.. others.Select(static card => (long)card!["id"]!).Take(7)];
        await one.Send("deck/recording_update", new JsonObject { ["deck_id"] = 1, ["main_card_ids"] = Ids(cards[..4]), ["sub_card_ids"] = Ids(cards[4..]) });

        (stage["deck_id"], stage["guest_user_code"], stage["guest_card_id"], stage["boost_id"]) = (1, otherCode, (long)lent["id"]!, 0);
        var start = await one.Send("recording/start", stage);
        Assert.Equal((0, ""), (start.Result, (string)start.Body["message"]!));
        // None of her own seven cards shows the lent heroine, so a card with this master id in the
        // main deck can only be the guest's.
        Assert.Contains(start.Data["start"]!["result_log"]!["main_deck_list"]!.AsArray(), card => (int)card!["card_master_id"]! == (int)lent["master_id"]!);

        // A card in an answer carries its master id, and the heroine is looked up in the master
        // table. An id missing there throws.
        static int HeroineOf(JsonNode? card) => Array.Find(Master.CardMasterAsset.ModelList, row => row.Id == (int)card!["master_id"]!)!.HeroineId;
        static JsonArray Ids(long[] ids) => [.. ids.Select(static id => (JsonNode)id)];
    }
}
