/*
 * Plays draw requests straight against the server and compares prices, results and counters with
 * the account in its memory. The constructor logs in and fills the purse, so a test that needs
 * poverty lowers it again. Commands change the account as a player's would, while limits, tickets
 * and time are set directly. Find fetches the current offer from the server, so its counters
 * reflect the draws made so far.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using BRIO;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Gacha;

/// <summary>What a draw costs, brings and counts for, as the server keeps it.</summary>
public sealed partial class GachaServerTests : IDisposable
{
    /// <summary>
    /// Gems enough for the longest test, which spends 500 on each of 400 draws, 200,000 in all.
    /// </summary>
    private const int Rich = 10_000_000;

    private readonly ServerRun run = new(contentFolder: Path.Combine(AppContext.BaseDirectory, "../../../../../build/content"));
    private readonly Account account;

    public GachaServerTests()
    {
        // This is the server's own object, not a copy sent to the client, so changes here take
        // effect on the next request.
        account = run.World.Accounts.Find(long.Parse(run.LogIn().ResponseData.user_code, CultureInfo.InvariantCulture))!;
        account.Get<Purse>().free_gem = Rich;
    }

    public void Dispose() => run.Dispose();

    /// <summary>
    /// Group 1 is the name, which starts with a star and a digit; group 2 is the percentage without
    /// its sign.
    /// </summary>
    [GeneratedRegex(@"<tr><td>(★\d[^<]*)</td><td>([\d.]+)%</td>")]
    private static partial Regex Row();

    private CommonGacha.GachaData Find(int id) => Array.Find(run.Play(new Quill.Network.Gacha()).ResponseData.gacha_list, gacha => gacha.id == id)!;

    private int RarityOf(int card) => Array.Find(run.World.Master.CardMasterAsset.ModelList, row => row.Id == card)!.Rarity;

    [Fact]
    public void Cards_come_as_often_as_the_page_says()
    {
        using var http = new HttpClient();
        using var answer = http.Send(new HttpRequestMessage(HttpMethod.Get, $"{run.World.Address}web/gacha?id=2"), TestContext.Current.CancellationToken);
        var page = new StreamReader(answer.Content.ReadAsStream(TestContext.Current.CancellationToken)).ReadToEnd();
        var rows = Row().Matches(page)
            .Select(static row => (Name: row.Groups[1].Value, Share: double.Parse(row.Groups[2].Value, CultureInfo.InvariantCulture) / 100)).ToArray();
        // A name of two characters, such as "★3", is the total of a rarity; longer names are
        // single cards. Both sets must add up to 100%, the many single cards with a looser
        // tolerance for rounded shares.
        Assert.Equal(1, rows.Where(static row => row.Name.Length == 2).Sum(static row => row.Share), 5);
        Assert.Equal(1, rows.Where(static row => row.Name.Length > 2).Sum(static row => row.Share), 3);

        const int Draws = 400;
        var cards = Enumerable.Range(0, Draws).SelectMany(_ =>
        {
            var drawn = run.Play(new GachaDefaultPlay(2, 202)).ResponseData.result.get_card_list;
            Assert.True(RarityOf(drawn[^1].card_master_id) >= 3, "The last card is surely a good one");
            // The last card is guaranteed to be of rarity 3 or more and would distort the shares,
            // so it is left out of the count.
            return drawn[..^1].Select(static card => card.card_master_id);
        }).ToArray();
        foreach (var (name, share) in rows.Where(static row => row.Name.Length == 2))
        {
            // The digit behind the star gives the rarity: '3' - '0' is 3.
            var (count, expected) = (cards.Count(card => RarityOf(card) == name[1] - '0'), cards.Length * share);
            // The tolerance is four times the root of the expected count. With 900 expected, 4 ×
            // 30 = 120, so 781 to 1019 would pass. Draws are random, and a tighter bound would
            // fail now and then.
            Assert.True(Math.Abs(count - expected) < 4 * Math.Sqrt(expected), $"{name}: {count} instead of {expected}");
        }
        Assert.Equal(Rich - 500 * Draws, account.Get<Purse>().free_gem);
        // Far more cards than that were drawn; the history tells of 100 only.
        Assert.Equal(100, run.Play(new GachaHistory()).ResponseData.gacha_history_list.Length);
    }

    [Fact]
    public void New_cards_that_have_no_room_wait_in_the_present_box_and_are_new_once()
    {
        var (box, presents) = (account.Get<CardBox>(), account.Get<PresentBox>());
        // With the limit set to the present number, no new kind of card fits into the box.
        box.card_limit = box.cards.Count;
        var own = box.cards.Select(static card => card.master_id).ToHashSet();
        // Nothing is drawn on this line yet: the query is lazy, and the ToArray below makes the
        // five draws. Going through it a second time would draw and pay again.
        var all = Enumerable.Range(0, 5).SelectMany(_ => run.Play(new GachaDefaultPlay(2, 202)).ResponseData.result.get_card_list);
        var drawn = all.Where(card => !own.Contains(card.card_master_id)).ToArray();
        var cards = Array.ConvertAll(drawn, static card => card.card_master_id);
        var waiting = presents.waiting.FindAll(static present => present.item.type == (int)ItemType.Card);
        Assert.Equal(box.card_limit, box.cards.Count);
        // Every copy of a card the player lacked waits in the order drawn, repeats included.
        Assert.Equal(cards, waiting.Select(static present => present.item.id));
        // Of several copies of the same card only one is marked as new.
        Assert.Equal(cards.Distinct().Order(), drawn.Where(static card => card.is_new).Select(static card => card.card_master_id).Order());

        box.card_limit = 50;
        run.Play(new PresentGet([.. waiting.Select(static present => present.id)]));
        // Once there is room the presents can be taken. Repeats don't get an entry of their own,
        // so the box lists each kind once.
        Assert.Equal(own.Union(cards).Order(), box.cards.Select(static card => card.master_id).Order());
    }

    [Fact]
    public void Whoever_lacks_something_pays_nothing_and_gets_nothing()
    {
        // One gem less than draw 202 costs.
        account.Get<Purse>().free_gem = 499;
        var cards = account.Get<CardBox>().cards.Count;
        CommandBase[] refused =
        [
            new GachaDefaultPlay(2, 202), new GachaDefaultPlay(2, 203), new GachaDefaultPlay(4, 401), new GachaDefaultPlay(99, 1),
            new GachaPointPlay(7, 701), new GachaTicketPlay(12, 1201), new GachaStepupPlay(4, 403), new GachaChoiceSelect(21, 103),
            new GachaPanelPlay(6, 601), new GachaPanelReset(6, 101), new GachaDefaultReloadPlay(2, 202), new GachaDefaultReloadComplete(),
        ];
        foreach (var command in refused)
            Assert.Throws<InvalidOperationException>(() => run.Play(command));
        // After all refusals the gems and the number of cards must be what they were, so none of
        // the commands took or gave a part before failing.
        Assert.Equal((499, cards), (account.Get<Purse>().free_gem, account.Get<CardBox>().cards.Count));
    }

    [Fact]
    public void What_is_free_once_costs_something_until_the_next_day()
    {
        // Offer pairs the price with the limit: (0, 1) is a free draw available once, (50, -1) the
        // paid one that follows it.
        Assert.Equal((0, 1), Offer());
        // The answer to the free draw already carries the next price.
        Assert.Equal(50, run.Play(new GachaDefaultPlay(1, 101)).ResponseData.result.update_package.cost_item_quantity);
        Assert.Equal((50, -1), Offer());
        run.Play(new GachaDefaultPlay(1, 101));
        // Two draws were made, but only the second was paid for.
        Assert.Equal(Rich - 50, account.Get<Purse>().free_gem);
        run.World.TimeOffset += 24 * 3600;
        Assert.Equal((0, 1), Offer());

        (int, int) Offer() => (Find(1).package_list[0].cost_item_quantity, Find(1).package_list[0].limit_count);
    }

    [Fact]
    public void Steps_follow_each_other_and_begin_anew()
    {
        // After step 403, which alone brings a bonus, the series returns to 401.
        foreach (var step in (int[])[401, 402, 403, 401])
        {
            Assert.Equal(step, Find(4).stepup.current_package_id);
            var result = run.Play(new GachaStepupPlay(4, step)).ResponseData.result;
            // The package sent along with the result must match the one a fresh request offers.
            Assert.Equal(Find(4).package_list[0].id, result.update_package.id);
            Assert.Equal(step == 403, result.bonus_item_list.Length > 0);
        }
        // The loop ended with 401, so 402 is due. Without the seven days that pass next, 403 would
        // follow; with them the series starts over.
        run.Play(new GachaStepupPlay(4, 402));
        run.World.TimeOffset += 7 * 24 * 3600;
        Assert.Equal(401, Find(4).stepup.current_package_id);
    }

    [Fact]
    public void Each_draw_presses_one_stamp_until_all_sheets_are_full()
    {
        for (var draws = 0; draws <= 21; draws++)
        {
            var progress = Find(5).stamp.progress;
            // The state is checked before the draw of this round, so draws counts those already
            // made. After 13 it is sheet 2 with 3 stamps; from 20 on it stays at the full second
            // sheet.
            var expected = draws < 10 ? (0, 1, draws) : draws < 20 ? (0, 2, draws - 10) : (1, 2, 10);
            Assert.Equal(expected, (progress.is_completed, progress.sheet_number, progress.stamp_number));
            run.Play(new GachaStampPlay(5, 502));
        }
        // The loop draws 22 times, but only the 20 stamps brought a present; the two draws after
        // the last sheet add none.
        Assert.Equal(20, account.Get<PresentBox>().waiting.Count(static present => present.description.StartsWith("スタンプ", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_last_panel_brings_the_card_below_or_sends_it_where_all_wait_that_have_no_room(bool hasRoom)
    {
        var (box, presents) = (account.Get<CardBox>(), account.Get<PresentBox>());
        if (!hasRoom)
            box.card_limit = box.cards.Count;
        // The reset chooses card 1303 as the one below the panels, so it must come before the
        // first draw.
        run.Play(new GachaPanelReset(6, 1303));
        var opened = new List<int>();
        GachaPanelPlay.Answer answer;
        // One draw opens one to three panels, so the number of draws varies. The card id stays 0
        // until the last panel is open.
        do
        {
            answer = run.Play(new GachaPanelPlay(6, 601)).ResponseData;
            Assert.InRange(answer.panel_result.unlock_panel_id_list.Length, 1, 3);
            opened.AddRange(answer.panel_result.unlock_panel_id_list);
        }
        while (answer.panel_result.card_master_id == 0);
        // Twelve panels, each opened exactly once.
        Assert.Equal(Enumerable.Range(1, 12), opened.Order());
        // The game calls it the gift for a new card in the album.
        Assert.Equal(25, answer.panel_result.gift_item.quantity);
        Assert.Single(presents.waiting, static present => present.item is { type: (int)ItemType.Gem, quantity: 25 });
        Assert.Equal(hasRoom, Array.Exists(answer.result.add_card_list, static card => card.master_id == 1303));
        Assert.Equal(!hasRoom, presents.waiting.Exists(static present => present.item is { type: (int)ItemType.Card, id: 1303 }));
        Assert.True(box.cards.Count <= box.card_limit);
        // After the card has been given, the choice is cleared and the panels are closed again,
        // ready for another round.
        Assert.Equal((0, 0), (Find(6).panel.selected_card_master_id, Find(6).panel.panel_reward_list.Count(static panel => panel.is_unlocked)));
    }

    [Fact]
    public void Cards_that_can_be_drawn_again_are_paid_for_once_and_never_lost()
    {
        account.Get<Purse>().Change((int)ItemType.GachaReloadTicket, 1, 2);
        var box = account.Get<CardBox>();
        var before = Owned(box);
        run.Play(new GachaDefaultReloadPlay(3, 301));
        var second = run.Play(new GachaDefaultReloadPlay(3, 301)).ResponseData;
        // The first draw cost 600 gems and the second one of the two tickets. The cards are only
        // held so far, so the player owns no more than before.
        Assert.Equal((Rich - 600, 1, before), (second.player.free_gem, second.player.reload_ticket.quantity, Owned(box)));

        // Who draws elsewhere meanwhile has them too.
        var other = run.Play(new GachaDefaultPlay(1, 102)).ResponseData.result;
        // The 20 are the cards held from the second draw together with those of this one; the
        // first draw, which was replaced, adds nothing.
        Assert.Equal(before + 20, Owned(box));
        Assert.All(second.get_card_list, card => Assert.Contains(other.add_card_list, own => own.master_id == card.card_master_id));
        // The other draw has settled the open one, so nothing is left to complete.
        Assert.Throws<InvalidOperationException>(() => run.Play(new GachaDefaultReloadComplete()));
    }

    /// <summary>
    /// Counts copies, not kinds: an entry is one card plus its reserves. Counting entries alone
    /// would miss cards drawn twice.
    /// </summary>
    private static int Owned(CardBox box) => box.cards.Sum(static card => 1 + card.reserve_card_ids.Length);
}
