/*
 * Checks the building's machines, posters and room interiors, mostly by sending requests to the
 * local server and comparing the answers. The constructor enters the game with a sample account,
 * and each test then changes that account, moves the server's clock or sends the next request.
 * World.TimeOffset shifts time and Account.Get reaches into the saved state, so later steps rely
 * on what earlier ones left behind. Two tests also go to the housing scene and tap there, to see
 * what the player is shown for the same state.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Housing;

/// <summary>The production of the building, as the server counts it.</summary>
public sealed class MachineTests : ScreenTest
{
    private const int Coins = 4;
    private const int Hour = 3600;

    public MachineTests() : base(SampleAccount.Weeks, downloads: false) => Playing.Enter(Run);

    /// <summary>
    /// Asks the server anew on every call, so two readings around a change of time or level can be
    /// compared. An id that is not in the list gives null in spite of the exclamation mark, and the
    /// caller then fails on its first member.
    /// </summary>
    private CommonHousing.EquipmentData Machine(int id = Coins) =>
        Array.Find(Await(new Quill.Network.Housing().Send()).equipment_list, machine => machine.id == id)!;

    /// <summary>
    /// Steps the game until the task has ended, since its answer only arrives while the game runs.
    /// A task that succeeds has no exception, so the calling test fails there; the message is
    /// returned for tests that care which refusal it was.
    /// </summary>
    private string Refused(Task task)
    {
        Run.Until(() => task.IsCompleted);
        return Assert.IsType<NetworkException>(task.Exception!.InnerException).Message;
    }

    /// <summary>Even while there is something to be taken right below it.</summary>
    [Fact]
    public void The_sign_that_a_machine_can_be_made_better_leads_there()
    {
        Go.To(SceneType.Housing);
        Playing.Await(Run, SceneType.Housing);
        Tap("LV↑");
        Assert.Single(Popups.Object.GetAllBelow<BRIO.Menu.Housing.HousingEquipmentLevelupPopup>());
    }

    [Fact]
    public void A_machine_fills_by_the_servers_time_alone()
    {
        var full = Machine();
        // The sample account must start with a full machine: the first taking below yields
        // production_max, the second an empty list and no error.
        Assert.Equal(full.production_max, full.production_count);
        var taken = Await(new HousingEquipmentGet(Coins).Send());
        Assert.Equal((full.production_max, (int)ItemType.Currency), (taken.item_list[0].quantity, taken.item_list[0].type));
        Assert.Empty(Await(new HousingEquipmentGet(Coins).Send()).item_list);

        // Half an hour brings half of the maximum, so a whole filling takes about an hour. The one
        // extra piece allows for time that passes between the requests.
        World.TimeOffset += Hour / 2;
        Assert.InRange(Machine().production_count, full.production_max / 2, full.production_max / 2 + 1);
        // A clock that was put back takes nothing longer than from the start, and one that is put right again brings nothing twice.
        World.TimeOffset -= 30 * 24 * Hour;
        // With the clock thirty days back, the end may lie at most one whole filling (cycle times
        // maximum) after the new present, not thirty days away.
        Assert.InRange(Machine().production_complete_at, World.Time, World.Time + full.production_cycle * full.production_max);
        Assert.Equal(0, Machine().production_count);
        // Counted from the taking, the clock now stands 1,800 + 3,600 = 5,400 seconds ahead,
        // longer than one filling, and yet the count stops at production_max.
        World.TimeOffset += 30 * 24 * Hour + Hour;
        Assert.Equal(full.production_max, Machine().production_count);
    }

    [Fact]
    public void All_are_emptied_at_once_and_stamina_comes_at_once()
    {
        // Both values are read before the request, because the checks below measure what it adds
        // to them.
        var (lp, presents) = (UserModelManager.Instance.GetStamina(StaminaType.Lesson)!.Current, UserModelManager.Instance.PresentCount);
        var taken = Await(new HousingEquipmentGetAll().Send());
        Assert.Equal([(5, 1), (5, 2), (8, 1), (1, 1)], taken.item_list.Select(static item => (item.type, item.id)));
        // The first item goes straight into the stamina. One point more is accepted because
        // stamina also recovers by itself while the request runs.
        Assert.InRange(taken.stamina_list[0].current, lp + taken.item_list[0].quantity, lp + taken.item_list[0].quantity + 1);
        Assert.Equal(presents + 2, taken.present_count);
        // With nothing left, emptying all is refused with a message, whereas emptying a single
        // machine answers with an empty list.
        Assert.Contains("ありませんでした", Refused(new HousingEquipmentGetAll().Send()));
    }

    [Fact]
    public void What_the_player_can_not_hold_stays_in_the_machine()
    {
        const int lp = 1, most = 200, room = 3;
        var made = Machine(lp).production_count;
        // Stamina is set to 200 - 3 = 197, so only three points fit. The answer then reports 3
        // taken, 200 held and an overflow, and the machine keeps the rest; this needs a machine
        // that has made more than three.
        Account.Get<Purse>().staminas[0].current = most - room;
        var taken = Await(new HousingEquipmentGet(lp).Send());
        Assert.Equal((room, most, true), (taken.item_list[0].quantity, taken.stamina.current, taken.is_overflow));
        Assert.Equal(made - room, Machine(lp).production_count);

        Go.To(SceneType.Housing);
        Playing.Await(Run, SceneType.Housing);
        // Stamina is still at its limit here, so collecting by hand takes nothing and shows the
        // message instead.
        Tap("lp/collectButton");
        Hand.See("いまは、これ以上持てません。\n施設の中に、とってあります。");
    }

    [Fact]
    public void A_better_machine_costs_coins_and_keeps_what_it_holds()
    {
        var before = Machine();
        var coins = Await(new Quill.Network.Housing().Send()).coin;
        var after = Await(new HousingEquipmentLevelup(Coins).Send());
        Assert.Equal(coins - before.next_level_info.need_coin, after.coin);
        Assert.Equal((2, before.production_count), (after.equipment.level, after.equipment.production_count));
        Assert.Equal(before.next_level_info.production_max, after.equipment.production_max);
        // Climbs until there is no next level or the player's rank is too low for it. Machine() is
        // read again in each round because every level brings new conditions, and whichever of the
        // two ended the loop, the next request must be refused.
        while (Machine().next_level_info is { level: not 0 } next && next.need_rank <= UserModelManager.Instance.Rank)
            Await(new HousingEquipmentLevelup(Coins).Send());
        Refused(new HousingEquipmentLevelup(Coins).Send());
        Refused(new HousingEquipmentLevelup(99).Send());
    }

    [Fact]
    public void The_piece_in_the_works_outlives_a_better_machine()
    {
        const int rp = 2, left = 100;
        Await(new HousingEquipmentGet(rp).Send());
        // The machine was emptied just before, so a piece is being made, and its end is set by
        // hand to 100 seconds from now. A level-up that began the work again would move that end.
        Account.Get<Workshop>().Find(rp).full_at = World.Time + left;
        Await(new HousingEquipmentLevelup(rp).Send());
        // The window is measured from the present at the time of the check. If 3 seconds have
        // passed since the end was set, it lies 97 seconds ahead, within the allowed 90 to 100.
        Assert.InRange(Machine(rp).production_complete_at, World.Time + left - 10, World.Time + left);
    }

    [Fact]
    public void Posters_hang_where_they_were_put()
    {
        const int wall = 1, wallsPoster = 2;
        // Only the stages of one recording are kept, which pins down the posters that the account
        // owns and makes the exact list below possible.
        Account.Get<RecordingBook>().stages.RemoveAll(static stage => stage.recording_id != wall);
        var owned = Await(new HousingPosterList().Send()).poster_list;
        // Two have always hung there.
        Assert.Equal([(1, false), (wallsPoster, true), (4, false)], owned.Select(static poster => (poster.id, poster.is_new)));
        // The first request for the list has marked its posters as seen, so a second one finds
        // nothing new.
        Assert.All(Await(new HousingPosterList().Send()).poster_list, static poster => Assert.False(poster.is_new));
        // Places are counted from 1 in the request but from 0 in the answer: place 2 is
        // poster_list[1].
        Await(new HousingPosterUpdate(2, owned[^1].id).Send());
        Assert.Equal(owned[^1].id, Await(new Quill.Network.Housing().Send()).poster_list[1].poster_id);
        Refused(new HousingPosterUpdate(2, 99).Send());
        // The poster is owned, so it is the place, 3, that is refused here; the line before tests
        // an unknown poster in a valid place.
        Refused(new HousingPosterUpdate(3, owned[0].id).Send());
    }

    [Fact]
    public void Something_new_for_a_room_is_announced_and_can_be_put_there()
    {
        const int lesson = 1, audience = 3;
        Assert.DoesNotContain(Await(new HousingInteriorList(lesson).Send()).interior_list, static interior => interior.id == audience);
        Refused(new HousingInteriorUpdate(lesson, audience).Send());

        Playing.Change(static account => account.Get<Purse>().Add(new() { type = (int)ItemType.HousingInterior, id = audience, quantity = 1 }));
        // The notice must be asked for before the interior list, since asking for the list marks
        // the interior as seen and takes the notice away.
        Assert.Contains((int)NoticeId.HousingNewInterior, Await(new Quill.Network.Home().Send()).notice_id_list);
        var list = Await(new HousingInteriorList(lesson).Send());
        Assert.True(list.is_new_completed && Array.Exists(list.interior_list, static interior => interior is { id: audience, is_new: true }));
        Assert.DoesNotContain((int)NoticeId.HousingNewInterior, Await(new Quill.Network.Home().Send()).notice_id_list);

        Await(new HousingInteriorUpdate(lesson, audience).Send());
        Assert.Equal(audience, Await(new Quill.Network.Housing().Send()).interior_list[0].interior_id);
        // The interior fits no other room.
        Refused(new HousingInteriorUpdate(2, audience).Send());
    }
}
