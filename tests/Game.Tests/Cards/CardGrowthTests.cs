/*
 * Sends card commands to a local server run and compares the answers with what the player had
 * before. Each test logs in to a run of its own, so what one spends is not missing in another.
 * Player, Card and Stock ask the server anew at each call, which is why values to compare with are
 * read before the command that changes them. The last test sends commands that must be refused and
 * compares the whole state before and after.
 */
using System.Text.Json;
using BRIO;
using LocalServer;
using Quill.Network;
using Xunit;
using Api = Quill.Network;

namespace Game.Tests.Cards;

/// <summary>What growing costs and brings. Who has played for some weeks has notes, buttons and copies; whoever has everything can sell.</summary>
public class CardGrowthTests
{
    private const int Campaign = 1; // the clock begins on a Wednesday, when skills are easy

    /// <summary>
    /// The serializer passes over public fields unless told otherwise, and State would then miss
    /// changes in them.
    /// </summary>
    private static readonly JsonSerializerOptions WithFields = new() { IncludeFields = true };

    private static ServerRun LogIn(SampleAccount account = SampleAccount.Weeks)
    {
        var run = new ServerRun(account: account);
        run.LogIn();
        return run;
    }

    private static Api.Player.Answer Player(ServerRun run) => run.Play(new Api.Player()).ResponseData;
    private static Common.CardData Card(ServerRun run, int master) => Array.Find(Player(run).card_list, card => card.master_id == master)!;
    /// <summary>
    /// An item that the list does not name counts as zero.
    /// </summary>
    private static int Stock(ServerRun run, long card, ItemType type, int id) =>
        Array.Find(run.Play(new CardEnhanceInfo(card)).ResponseData.item_list, item => item.type == (int)type && item.id == id)?.quantity ?? 0;

    [Fact]
    public void Training_takes_notes_and_coins_up_to_the_limit()
    {
        using var run = LogIn();
        // All three are read before the training, as the checks below need the old level of each.
        var (card, coins, notes) = (Card(run, 101), Player(run).player.currency, Stock(run, Card(run, 101).id, ItemType.CardExp, 4));
        var answer = run.Play(new CardTraining(card.id, [4], [2], 0)).ResponseData;
        Assert.Equal((30, notes - 2), (answer.card.level, answer.item_list[0].quantity));
        // 400 coins for 1000 experience, and only for what the card could take.
        Assert.Equal((int)MathF.Ceiling((answer.card.exp - card.exp) * 0.4f), coins - answer.currency);
        Assert.True(answer.card.parameters.vital > card.parameters.vital);
        Assert.Equal(3, Assert.Single(answer.gift_item_list).quantity);
    }

    [Fact]
    public void A_panel_lasts_and_the_last_one_ends_its_step()
    {
        using var run = LogIn();
        var before = Card(run, 101);
        // One panel of step 1 adds 40 to vital at once, while the card stays in step 1.
        var learnt = run.Play(new CardStepPanel(before.id, 1, [1], 0)).ResponseData.card;
        Assert.Equal((before.parameters.vital + 40, 1), (learnt.parameters.vital, learnt.tree_step));
        Assert.Equal([1], Learnt());

        // Whatever computes the card anew knows of the panel.
        var (level, trained) = (learnt.level, run.Play(new CardTraining(before.id, [1], [1], 0)).ResponseData.card);
        Assert.True(trained.level >= level && trained.parameters.vital >= learnt.parameters.vital);

        // Panel 1 is learnt already, so these five are the rest of the step. The last argument
        // asks for the next step as well, and the card comes back in step 2.
        var stepped = run.Play(new CardStepPanel(before.id, 1, [2, 3, 4, 5, 6], 1)).ResponseData;
        Assert.Equal((2, 2, 6), (stepped.card.tree_step, stepped.step_substitute_cost.quantity, stepped.card.lesson_actor_skill.limit));
        // The list now tells of step 2, where nothing is learnt yet.
        Assert.Empty(Learnt());

        IEnumerable<int> Learnt()
        {
            var panels = run.Play(new CardEnhanceInfo(before.id)).ResponseData.step_panel_list;
            return panels.Where(static panel => panel.is_unlock).Select(static panel => panel.panel_id);
        }
    }

    [Fact]
    public void The_third_limit_break_lets_a_card_bloom()
    {
        using var run = LogIn();
        // The card must stand at two limit breaks and own a spare copy, so that one copy brings it
        // to exactly three.
        var card = Array.Find(Player(run).card_list, static card => card is { overlimit: 2, reserve_card_ids.Length: > 0 })!;
        var after = run.Play(new CardOverlimit(card.id, [card.reserve_card_ids[0]], [])).ResponseData.card;
        Assert.Equal((3, true, true), (after.overlimit, after.is_blooming, after.is_change_image));
        // Only the copy that was used is gone, and the others keep their order.
        Assert.Equal(card.reserve_card_ids[1..], after.reserve_card_ids);
    }

    [Fact]
    public void A_skill_that_is_sure_to_rise_does()
    {
        using var run = LogIn();
        var card = Card(run, 101);
        // A tuple is evaluated from left to right, so the coins are read before the skill is paid
        // for.
        var (coins, answer) = (Player(run).player.currency, run.Play(new Api.CardSkill(card.id, 2, 1, [3], Campaign)).ResponseData);
        Assert.Equal((true, 2, coins - 5000), (answer.is_succeeded, answer.skill_level, answer.currency));
        // Asked for anew, to show that the level was kept and not merely answered.
        Assert.Equal(2, Card(run, 101).actor_skill_list[0].level);
    }

    [Fact]
    public void Copies_that_no_limit_break_needs_bring_coins_and_notes()
    {
        using var run = LogIn(SampleAccount.Everything);
        var player = Player(run);
        // More than one copy is needed to see that the price is paid for each.
        var card = Array.Find(player.card_list, static card => card.master_id % 100 == 2 && card.reserve_card_ids.Length > 1)!;
        var (copies, coins) = (card.reserve_card_ids.Length, player.player.currency);
        var answer = run.Play(new CardSell(card.reserve_card_ids)).ResponseData;
        // Two copies, for example, bring 6000 coins and 10 notes. The notes then stand at 1009, so
        // 999 is no upper limit for them.
        Assert.Equal([(1, 1, coins + 3000 * copies), ((int)ItemType.MemoryNote, 1, 999 + 5 * copies)],
            answer.item_list.Select(static item => (item.type, item.id, item.quantity)));
        Assert.Empty(Card(run, card.master_id).reserve_card_ids);
    }

    /// <summary>
    /// The rows are meant for the account of some weeks that LogIn opens by default; another
    /// account could make some of them possible.
    /// </summary>
    public static TheoryData<CommandBase> Impossible =>
    [
        new CardTraining(1, [4], [-1], 0), // gives notes back
        new CardTraining(1, [4], [99], 0), // more than there are
        new CardTraining(1, [4], [1], Campaign), // a campaign that does not run
        new CardTraining(999, [4], [1], 0), // no such card
        new Api.CardSkill(1, 2, 9, [1], Campaign), // no such skill
        new Api.CardSkill(1, 2, 1, [1], 0), // a campaign that the player did not hear of
        new Api.CardSkill(1, 2, 1, [.. Enumerable.Repeat(1, 11)], Campaign), // too many at once
        new CardStepPanel(1, 2, [1], 0), // a later step
        new CardStepPanel(1, 1, [1, 1], 0), // one panel twice
        new CardOverlimit(1, [1], []), // the card itself
        new CardOverlimit(1, [], [1, 1]), // more than it takes
        new CardSell([1]), // a card that is no copy
        new CardChangeImage(1, 1), // not in bloom
    ];

    /// <summary>Card 1 is at its first level.</summary>
    [Theory]
    [MemberData(nameof(Impossible))]
    public void What_cannot_be_is_refused_and_changes_nothing(CommandBase command)
    {
        using var run = LogIn();
        var before = State(run);
        // Throws accepts exactly this exception type, so a command that fails in some other way,
        // such as by a null reference, does not pass as refused.
        Assert.Throws<InvalidOperationException>(() => run.Play(command));
        Assert.Equal(before, State(run));
    }

    /// <summary>
    /// Joins the player's answer and the items offered for card 1 into one text, so that a change
    /// in either shows up in a single comparison. Both come from fresh requests.
    /// </summary>
    private static string State(ServerRun run) =>
        JsonSerializer.Serialize(Player(run), WithFields) + JsonSerializer.Serialize(run.Play(new CardEnhanceInfo(1)).ResponseData.item_list, WithFields);
}
