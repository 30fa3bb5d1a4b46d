/*
 * Checks what the server answers about the home screen, items, presents and events. Each test
 * builds a ServerRun with the sample account and the parts of Welcome that it needs, logs in, and
 * compares answers with one another or with the account's books. Days pass by adding seconds to
 * World.TimeOffset, without any waiting. Answers are pictures of one moment while books such as
 * Purse are live, so a value from before a command has to be copied before it is sent.
 */
using BRIO;
using BRIO.Menu.Event;
using Engine;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Network;

public sealed class HomeAnswerTests
{
    [Fact]
    public void Cut_ins_and_greetings_come_once_and_a_login_bonus_each_day()
    {
        using var run = new ServerRun(welcome: Welcome.All | Welcome.AtOnce);
        run.LogIn();
        var first = run.Play(new Home()).ResponseData!;
        // Two cut-ins are due, the first without a movie and the second with one.
        Assert.Equal([0, 1], first.cutin_list.Select(static cutin => cutin.movie_path_list.Length));
        Assert.Equal([1, 2, 3], first.surprise_list.Select(static greeting => greeting.type).Order());
        // Distinct, because several bonuses may share a type.
        Assert.Equal([1, 4, 5, 6, 7, 8, 9], first.login_bonus_list.Select(static bonus => bonus.type).Distinct().Order());
        var bonus = Daily(first);
        Assert.Equal((1, 7), (bonus.get_info.bonus_index, bonus.bonus_list.Length));

        var second = run.Play(new Home()).ResponseData!;
        // The same day again: nothing is shown, and the equal number of presents tells that
        // nothing was granted a second time either.
        Assert.Equal((0, 0, 0), (second.cutin_list.Length, second.surprise_list.Length, second.login_bonus_list.Length));
        Assert.Equal(first.present_count, second.present_count);

        // One day on, only the login bonus comes back, now with its second stamp.
        run.World.TimeOffset += 24 * 3600;
        var next = run.Play(new Home()).ResponseData!;
        Assert.Equal((0, 0), (next.cutin_list.Length, next.surprise_list.Length));
        var stamp = Daily(next).get_info;
        Assert.Equal(2, stamp.bonus_index);
        // The reward of yesterday's mission waits there too, and something for lunch or dinner.
        Assert.Equal(second.present_count + next.login_bonus_list.Length + 2, next.present_count);
        Assert.Contains(run.Play(new Present(1, 0, 0, [])).ResponseData!.present_list,
            present => present.description == "ログインボーナス 2日目" && present.item.quantity == stamp.bonus_item.quantity);

        static Home.Answer.LoginBonusData Daily(Home.Answer home) => Assert.Single(home.login_bonus_list, static bonus => bonus.type == 1);
    }

    [Fact]
    public void Followers_record_with_the_guest_cards_of_the_player_who_is_paid_once()
    {
        using var run = new ServerRun(account: SampleAccount.Weeks, welcome: Welcome.Loans);
        var purse = run.World.Accounts.Find(long.Parse(run.LogIn().ResponseData.user_code))!.Get<Purse>();
        // This first visit has nothing to pay, and it sets the point from which the six days below
        // count.
        Assert.Equal(0, run.Play(new Home()).ResponseData!.friend_result.request_count);
        run.World.TimeOffset += 6 * 24 * 3600;
        // A tuple is evaluated from left to right, so the points are read before Home pays for the
        // loans. The order must stay.
        var (before, paid) = (purse.friend_point, run.Play(new Home()).ResponseData!.friend_result);
        // Each loan is worth between 10 and 30 points.
        Assert.InRange(paid.get_friend_point, 10 * paid.request_count, 30 * paid.request_count);
        Assert.True(paid.request_count > 1);
        // The points are read first again, and the visit after that has no request left to pay
        // for.
        Assert.Equal((before + paid.get_friend_point, 0), (purse.friend_point, run.Play(new Home()).ResponseData!.friend_result.request_count));
    }

    [Fact]
    public void Items_become_coins_and_boxes_are_opened_only_as_long_as_there_are_any()
    {
        using var run = new ServerRun(account: SampleAccount.Everything);
        run.LogIn();
        var before = run.Play(new Player()).ResponseData!.player.currency;
        var used = run.Play(new ItemUsing([(int)ItemType.CoinGet], [1])).ResponseData!;
        // The whole pile is used at once: 999 * 1000 = 999,000 coins are added and none of the
        // items is left.
        Assert.Equal((0, before + 999 * 1000), (Assert.Single(used.item_list).quantity, used.currency));
        // Using an item that has run out is no error; the coins just stay as they are.
        Assert.Equal(used.currency, run.Play(new ItemUsing([(int)ItemType.CoinGet], [1])).ResponseData!.currency);

        var opened = run.Play(new ItemBoxUsing((int)ItemType.RandomItemBox, 1, 99)).ResponseData!;
        Assert.Equal(99, opened.get_item_list.Length);
        // 99 boxes are gone and 900 are left.
        Assert.Contains(opened.result.player.item_list, static item => item is { type: (int)ItemType.RandomItemBox, id: 1, quantity: 900 });
        // Boxes hold different things, so only what was coins is summed up for the comparison with
        // the purse.
        var coins = opened.get_item_list.Where(static item => item.type == (int)ItemType.Currency).Sum(static item => item.quantity);
        Assert.Equal(used.currency + coins, opened.result.player.currency);
        Assert.Throws<InvalidOperationException>(() => run.Play(new ItemBoxUsing((int)ItemType.RandomItemBox, 1, 0)));
        // A box with a choice can't be opened blindly; it has commands of its own, used below.
        Assert.Throws<InvalidOperationException>(() => run.Play(new ItemBoxUsing((int)ItemType.ItemChoice, 1, 1)));

        var choice = run.Play(new ItemChoiceBoxList(1)).ResponseData!.item_list[0];
        // Two boxes give twice the quantity that the list names for one.
        Assert.Equal(2 * choice.quantity, run.Play(new ItemChoiceBoxSelect(1, choice.type, choice.id, 2)).ResponseData!.get_item.quantity);
    }

    [Fact]
    public void What_nobody_can_carry_waits_in_the_present_box()
    {
        using var run = new ServerRun(account: SampleAccount.Everything);
        var account = run.World.Accounts.Find(long.Parse(run.LogIn().ResponseData.user_code))!;
        var (purse, waiting) = (account.Get<Purse>(), account.Get<PresentBox>().waiting.Count);
        // One coin below the limit, so the gain does not fit. It is not split: the purse stays as
        // it is and the whole of it becomes one present.
        purse.currency = Purse.Most - 1;
        var drops = purse.Find(ItemType.StaminaRecovery, 1);
        drops.quantity = 9998;
        var used = run.Play(new ItemUsing([(int)ItemType.CoinGet], [1])).ResponseData!;
        Assert.Equal((Purse.Most - 1, waiting + 1), (used.currency, used.present_count));
        var opened = run.Play(new ItemBoxUsing((int)ItemType.FixedItemBox, 1, 2)).ResponseData!;
        // The same holds for items: the ten from the boxes wait together as one present, and the
        // pile is not filled up with a part of them.
        Assert.Equal((9998, waiting + 2), (drops.quantity, opened.present_count));
        Assert.Contains(account.Get<PresentBox>().waiting, static present => present.item is { type: (int)ItemType.StaminaRecovery, id: 1, quantity: 10 });
    }

    [Fact]
    public void What_has_expired_is_gone_and_worth_nothing()
    {
        using var run = new ServerRun(account: SampleAccount.Weeks);
        run.LogIn();
        // Asks the server again at each call, so the same question can be put before and after the
        // time has passed.
        int[] Seasonal()
        {
            var items = run.Play(new Item()).ResponseData!.item_list;
            return [.. items.Where(static item => item is { type: (int)ItemType.CoinGet, id: > 10 }).Select(static item => item.id)];
        }
        // The sample must have one such item at first, or the empty list later would prove
        // nothing.
        var id = Assert.Single(Seasonal());
        var before = run.Play(new Player()).ResponseData!.player.currency;
        run.World.TimeOffset += 100 * 24 * 3600;
        Assert.Empty(Seasonal());
        // Naming the expired item is not refused, but it brings no coins and its quantity is given
        // as 0.
        var used = run.Play(new ItemUsing([(int)ItemType.CoinGet], [id])).ResponseData!;
        Assert.Equal((before, 0), (used.currency, Assert.Single(used.item_list).quantity));
    }

    [Fact]
    public void Events_are_on_with_their_banners_and_a_live_show_that_is_still_to_come_or_on_air()
    {
        using var run = new ServerRun(welcome: Welcome.Appeals, account: SampleAccount.Weeks);
        run.LogIn();
        // Hours counted from the start of the event: six days and 18 hours, which is hour 162.
        const int liveShow = 3, lastEvening = 6 * 24 + 18;
        run.World.GoTo(liveShow);
        // Goes through a whole week. Steps of five hours do not divide a day, so each day is
        // looked at from other hours than the one before.
        for (var hour = 0; hour < 7 * 24; hour += 5, run.World.TimeOffset += 5 * 3600)
        {
            var (home, now) = (run.Play(new Home()).ResponseData!, run.World.Time);
            var held = Assert.Single(home.event_info_list, static held => held.type == (int)EventType.Broadcast);
            Assert.True(held.id == liveShow && held.end_at > now && held.close_at > held.end_at);
            var live = held.broadcast_info;
            // The show given is never one that has ended, and it lasts less than six hours.
            Assert.InRange(live.end_at, now, live.start_at + 6 * 3600 - 1);
            // Another show must follow until the last evening. Of the hours visited only 165 is
            // past that point.
            Assert.True(live.next_live_start_at > now || hour >= lastEvening);
            // There is one appeal banner for each event and one besides.
            Assert.Equal((4, 1 + home.event_info_list.Length), (home.banner_list.Length, home.appeal_banner_list.Length));
            Assert.All([.. home.banner_list, .. home.appeal_banner_list],
                static banner => Assert.True(banner.image_id.Length > 0 && banner.image_hash.Length > 0));
        }
    }
}
