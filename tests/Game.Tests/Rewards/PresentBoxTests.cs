/*
 * Plays the present box on screen and through its models: taking presents, pages, filters, the
 * badge on Home and presents that can't be received. Tests change the server's side first, through
 * the account, World or debug commands, and then check that the client follows.
 * UserModelManager.Instance.PresentCount is the number behind the badge, and it counts the whole
 * box, not just the rows a filter or page leaves in sight.
 */
using BRIO;
using BRIO.Menu.PresentBox;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Rewards;

public sealed class PresentBoxTests : ScreenTest
{
    /// <summary>
    /// Leaves out rows that exist but are hidden, so the number equals what the player sees.
    /// </summary>
    private static PresentBoxPresentItem[] Rows => [.. Popups.Object.GetAllBelow<PresentBoxPresentItem>().Where(static row => row.Object.ActiveInScene)];

    [Fact]
    public void Presents_are_taken_one_by_one_until_the_box_is_empty()
    {
        Playing.Enter(Run);
        var gems = UserModelManager.Instance.GetItem(ItemTypeId.GemTotal).Quantity;
        Hand.Tap("プレゼント");
        Hand.See("「こだまボイス」へようこそ！");
        // The first of all brings another one.
        foreach (var left in (int[])[4, 3, 2, 1, 0])
        {
            Hand.Tap("receiveButton");
            Hand.See("以下のプレゼントを受け取りました。");
            Hand.Tap("OK");
            // Waits for both the count and the rows, as the next tap must meet the renewed list.
            // The first value is 4 because one present is taken and another comes.
            Run.Until(() => UserModelManager.Instance.PresentCount == left && Rows.Length == left);
        }
        Assert.Equal(gems + 350, UserModelManager.Instance.GetItem(ItemTypeId.GemTotal).Quantity);
        Hand.See("いまは、とどいていません。");
        Hand.Tap("受け取り履歴");
        Hand.See("ジェム×300");
        Hand.Tap("closeButtonList");
        Run.Until(static () => !Popups.IsOpenPopup);
        Assert.Empty(Complaints);
    }
}

public sealed class FullPresentBoxTests() : ScreenTest(SampleAccount.Weeks, downloads: false)
{
    [Fact]
    public void The_last_page_gives_way_when_it_is_empty_and_a_filter_leaves_what_runs_out()
    {
        Playing.Enter(Run);
        Playing.Change(account =>
        {
            // Fills the server's box to six more than a page, so that there is a short second
            // page.
            for (var box = account.Get<PresentBox>(); box.waiting.Count < PresentBox.PageSize + 6;)
                box.Put(new() { type = (int)ItemType.Gem, id = 1, quantity = 1 }, "おみやげ", World.Time);
        });
        Hand.Tap("プレゼント");
        Hand.See("1/2");
        Hand.Tap("nextPageButton");
        Hand.See("2/2");
        Hand.Tap("まとめて受け取る");
        Hand.Tap("OK");
        // The second page held six presents. Taking them empties it, so the view must fall back to
        // the only page left.
        Hand.See("1/1");
        Hand.Tap("filterButton");
        Hand.Tap("期限あり");
        Hand.Tap("okButton");
        Hand.See("絞り込みON");
        Run.Until(static () => Popups.Object.GetAllBelow<PresentBoxPresentItem>(inactiveToo: true).Count == 5);
        // The filter shows five rows but leaves the count of the box alone: a full page is still
        // there.
        Assert.Equal(PresentBox.PageSize, UserModelManager.Instance.PresentCount);
        // Presents that run out are taken: the rest comes into sight.
        Hand.Tap("まとめて受け取る");
        Hand.Tap("OK");
        Hand.See("絞り込みOFF");
        // Taking the five also switches the filter off, since it would show an empty list.
        Run.Until(static () => Popups.Object.GetAllBelow<PresentBoxPresentItem>(inactiveToo: true).Count > 20);
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// The first case stays on Home; the second goes into the friends menu and back, so the badge
    /// is checked on more than one way.
    /// </summary>
    [Theory]
    [InlineData]
    [InlineData("メニュー", "フレンド", "メニュー")]
    public void The_badge_counts_what_came_into_the_box_with_the_first_command_of_a_day(params string[] way)
    {
        Playing.Enter(Run);
        foreach (var button in way)
            Tap(button);
        var before = UserModelManager.Instance.PresentCount;
        // One day later the server adds presents with whatever command comes first; the one below
        // has nothing to do with the box.
        World.TimeOffset += 86400;
        Playing.Await(Run, new PlayerManualCompleted((int)ManualId.Portal).Send());
        Run.Until(() => UserModelManager.Instance.PresentCount > before);
        // The server counts what is in the box at the world's time, and the client must show the
        // same number.
        Assert.Equal(Account.Get<PresentBox>().CountAt(World.Time), UserModelManager.Instance.PresentCount);
    }

    [Fact]
    public void An_alert_leads_to_presents_that_run_out_once_after_the_start()
    {
        // Both welcomes are asked for together, so that their order can be seen: presents first,
        // then appeals.
        World.Welcome = Welcome.Presents | Welcome.Appeals;
        Playing.Enter(Run);
        Hand.Tap("見にいく");
        Hand.See("絞り込みON");
        Hand.Tap("closeButtonList");
        // What else there is to tell comes after it.
        Run.Until(static () => Popups.Object.GetBelow<BRIO.Menu.Home.HomeAppealBannerPopup>().Exists());
        Assert.False(BRIO.Menu.Home.HomeModel.IsFirstAccess);
    }

    [Fact]
    public void What_the_player_cannot_hold_and_what_ran_out_stays_behind()
    {
        Playing.Enter(Run);
        var box = new PresentBoxModel(PresentTimeFilter.All);
        Await(box.RequestIndex());
        // Keeps the first eight presents and the total from before the request, because RequestGet
        // changes the box.
        var (wanted, total) = (box.PresentList[..8], box.TotalCount);
        var notes = wanted.First(static present => present.Item.Type == ItemType.CardExp).Item;
        // Brings the held notes up to 9,999 exactly, so the CardExp present among the eight no
        // longer fits.
        Await(new DebugPresent((int)notes.Type, notes.Id, 9_999 - UserModelManager.Instance.GetItem(notes.TypeId).Quantity).Send());
        // Four days on, some of the wanted presents have run out, while the model still lists
        // them.
        World.TimeOffset = 4 * 86400;

        var result = Await(box.RequestGet(wanted));
        // One request can meet both obstacles and still bring something, so it is a success but
        // not a complete one.
        Assert.Equal((true, true, true, false), (result.HasLimitOver, result.HasExpired, result.IsGet, result.IsAllGet));
        var given = wanted.Select(static present => present.Item).Where(static item => item.Type is not (ItemType.CardExp or ItemType.Skill));
        Assert.Equal(given, result.GetItemList);
        // Only what was given leaves the total; what stayed behind is still counted.
        Assert.Equal(total - result.GetItemList.Length, box.TotalCount);
    }
}

/// <summary>
/// Checks the filter model alone, without screen or server.
/// </summary>
public sealed class PresentModelTests
{
    [Fact]
    public void Kinds_are_switched_on_and_off_and_none_means_all()
    {
        var filter = new PresentFilterModel();
        Assert.Empty(filter.GetItemTypeFilter());
        filter.SwitchType(PresentTypeFilter.Item);
        filter.SwitchType(PresentTypeFilter.Gem);
        // One kind can stand for several item types: Item gives CoinGet and StaminaRecovery, and
        // Gem adds its own after them.
        Assert.Equal([ItemType.CoinGet, ItemType.StaminaRecovery, ItemType.Gem], filter.GetItemTypeFilter());
        filter.SwitchType(PresentTypeFilter.Item);
        filter.SwitchType(PresentTypeFilter.Gem);
        Assert.True(filter.IsAllTypes);
        // Together the kinds hold every item once.
        var all = Enum.GetValues<PresentTypeFilter>().SelectMany(PresentFilterModel.ConvertFilter);
        // Equal sorted lists mean no gap and no double. A new ItemType therefore needs a place in
        // ConvertFilter, or this fails.
        Assert.Equal(Enum.GetValues<ItemType>(), all.Order());
    }
}
