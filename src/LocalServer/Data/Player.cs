/*
 * Answers the player command with one snapshot of the account, put together from its separate
 * books, the world's tables and the server's own values. Two smaller commands take reports from
 * the client and write them into the Standing. Both shape the next snapshot: a guide is listed as
 * long as it is among the navigations and the manual of its place is unread, so either report can
 * make it disappear.
 */
using BRIO;

namespace LocalServer;

internal sealed class Player() : Handler("player")
{
    /// <summary>
    /// A command that only looks does not settle what is due first, so the answer may still show
    /// the player as the last changing command left them.
    /// </summary>
    public override bool OnlyLooks => true;

    public override Api.Player.Answer Answer(Call call)
    {
        var (standing, purse, box) = (call.Account.Get<Standing>(), call.Account.Get<Purse>(), call.Account.Get<CardBox>());
        // Asked for once, so that the count and the time limit mark speak of the same presents at
        // the same moment. The mark needs both the world's Welcome.Presents flag and a present
        // whose limit_at is not 0.
        var presents = call.Account.Get<PresentBox>().WaitingAt(call.World.Time);
        return new()
        {
            complete_time_info = new()
            {
                daily_mission_complete_at = call.Account.Get<MissionBook>().daily_complete_at,
                housing_equipment_list = Array.ConvertAll(Machines.All, id => new Api.Player.Answer.CompleteTimeInfoData.HousingEquipmentData
                {
                    id = id, complete_at = call.Account.Get<Workshop>().Find(id).full_at,
                }),
            },
            present_count = presents.Length,
            is_present_time_limit = call.World.Welcome.HasFlag(Welcome.Presents) && Array.Exists(presents, static present => present.limit_at != 0),
            player = new()
            {
                stamina_list = purse.StaminasAt(call.World.Time),
                charge_gem = purse.charge_gem,
                free_gem = purse.free_gem,
                rank = standing.rank,
                exp = standing.exp,
                next_exp = standing.NextExp(call.World.Master),
                currency = purse.currency,
                card_limit = box.card_limit,
                follow_count = call.Account.Get<Friends>().follows.Count,
                follow_max = Friends.FollowMax(standing.rank),
            },
            card_list = [.. box.cards],
            heroine_list = [.. standing.heroines],
            home_deck = HomeDecks.Cards(call),
            home_heroine_deck_list = HomeDecks.Heroines(call),
            lesson_deck_list = [.. box.lesson_decks],
            recording_deck_list = [.. box.recording_decks.Select(deck => RecordingDecks.Of(call, deck))],
            guest_deck_card_ids = box.guest_deck,
            grade_fes_deck_list = [.. box.gradefes_decks.Select(deck => RecordingDecks.Of(call, deck))],
            link_bonus_list = [.. box.link_bonuses],
            music_list = Array.ConvertAll(Jukebox.Slots, slot => new Api.Player.Answer.MusicData { slot_id = slot, music_id = Jukebox.SongIn(call, slot) }),
            master = ServerMaster.Values,
            manual_list = Manuals.For(call),
            navigation_id_list = GuidesFor(standing),
            news_list = News.At(call.World),
            contents_unlock = standing.unlocked,
            campaign = Campaigns.At(call.World),
        };
    }

    /// <summary>The guides to places of which the player has not read yet.</summary>
    private static int[] GuidesFor(Standing standing) =>
        [.. standing.navigations.Where(id => !standing.manuals_read.Contains((int)SceneInfo.Of(NavigationModel.PlaceOf((NavigationId)id)).Manual))];
}

internal sealed class PlayerManualCompleted() : Handler<Api.PlayerManualCompleted.RequestBody>("player/manual_completed")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.PlayerManualCompleted.RequestBody asked)
    {
        var (read, id) = (call.Account.Get<Standing>().manuals_read, asked.manual_id);
        // The same manual may be reported again. One entry is enough, since GuidesFor asks only
        // whether the id is there.
        if (!read.Contains(id))
            read.Add(id);
        return null;
    }
}

internal sealed class PlayerNavigationCompleted() : Handler<Api.PlayerNavigationCompleted.RequestBody>("player/navigation_completed")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.PlayerNavigationCompleted.RequestBody asked)
    {
        // Removing an id that is not in the list leaves the list as it is, so a report that comes
        // twice has no further effect.
        call.Account.Get<Standing>().navigations.Remove(asked.navigation_id);
        return null;
    }
}
