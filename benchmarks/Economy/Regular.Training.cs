/*
 * Spends what the player owns on cards, from the best down, so that the best get scarce goods
 * first. For each card Train uses up copies, then teaches levels, opens step panels and practises
 * skills. Once StepUp leaves a card unfinished, its unit goes into waiting, and cards ranked below
 * it don't touch that unit's materials. Cards are looked up again by id, because a refused command
 * makes all records anew. LessonIn also asks Missing and Shortage, to learn which materials are
 * wanted.
 */
using BRIO;
using Quill.Network;

namespace Benchmarks;

// Whom the player trains, and with what.
partial class Regular
{
    private const int Panels = 6;

    private readonly HashSet<int> waiting = []; // units whose materials are kept for a better card

    /// <summary>All of them, the best first.</summary>
    private void Train()
    {
        // Begins anew each time, as materials may have come in since.
        waiting.Clear();
        var ranked = Box.cards.OrderByDescending(card => Row(card).Rarity).ThenByDescending(static card => card.overlimit).ThenByDescending(Total);
        foreach (var card in ranked.ToArray())
        {
            Repeat(() => Box.Find(card.id).reserve_card_ids is [var copy, ..] && line.Try(new CardOverlimit(card.id, [copy], [])));
            Repeat(() => Row(card).Rarity == 4 && Own(ItemType.Overlimit, 1) > 0 && line.Try(new CardOverlimit(card.id, [], [1])));
            Teach(card.id);
            StepUp(card.id);
            for (var skill = 0; skill <= Row(card).RecordingSkillidList.Length; skill++)
                Practise(card.id, skill);
        }
    }

    private void Teach(long id)
    {
        var rarity = Master.CardRarityMasterAsset.ModelList.First(row => row.Id == Row(Box.Find(id)).Rarity);
        for (var note = 3; note >= 1; note--)
        {
            var (card, worth) = (Box.Find(id), Master.ItemMasterAsset.ModelList.First(item => item.Type == ItemType.CardExp && item.Id == note).EffectValue);
            // The last of the small ones may teach more than there is to learn.
            var missing = rarity.TotalExpList[rarity.GetLevelLimit(card.overlimit) - 1] - card.exp + (note == 1 ? worth - 1 : 0);
            // The rate is in coins for 1,000 experience: 5,000 coins at a rate of 500 pay for
            // 10,000 experience, or 100 notes worth 100 each.
            var affordable = Coins * 1000L / rarity.CurrencyRate / worth;
            // The division rounds down, and only for note 1 was missing raised before: 250 missing
            // at 100 each gives 3 there, not 2. At the level limit the count is not positive, and
            // nothing is sent.
            var count = (int)Math.Min(affordable, Math.Min(Own(ItemType.CardExp, note), missing / worth));
            if (count > 0)
                line.Try(new CardTraining(id, [note], [count], 0));
        }
    }

    /// <param name="id">The card.</param>
    /// <param name="skill">0 for that of lessons, then those of recordings.</param>
    private void Practise(long id, int skill)
    {
        // Ten books at a time, and only while ten are in stock. Skill 0 is sent as the pair 1 and
        // 1, recording skill 2 as 2 and 2.
        for (var book = 3; book >= 1; book--)
            Repeat(() => Own(ItemType.Skill, book) >= 10 && CanLearn(Box.Find(id))
                && line.Try(new Quill.Network.CardSkill(id, skill == 0 ? 1 : 2, Math.Max(1, skill), [.. Enumerable.Repeat(book, 10)], 0)));

        bool CanLearn(Common.CardData card) => skill == 0 ? card.lesson_actor_skill.level < card.lesson_actor_skill.limit
            : card.actor_skill_list[skill - 1] is { level: > 0 } own && own.level < own.limit_level;
    }

    private void StepUp(long id)
    {
        var (card, unit) = (Box.Find(id), UnitOf(Row(Box.Find(id)).HeroineId));
        var last = Master.StepupMasterAsset.ModelList.First(row => row.Id == Row(card).StepId).MaxStep;
        // Goes on as long as the last round raised the step; step holds the value from before.
        for (var step = 0; !waiting.Contains(unit) && step != card.tree_step && card.tree_step <= last; card = Box.Find(id))
        {
            step = card.tree_step;
            // Shortage is asked anew for each panel, as the one before has spent coins and
            // materials.
            foreach (var panel in Missing(card).ToArray())
                if (Shortage(card, panel) == 0)
                    line.Play(new CardStepPanel(id, step, [panel], 0));
            card = Box.Find(id);
            // Still on the same step: a card of rarity 4 may fill its remaining panels with
            // substitutes, if the stock is at least the number of the step.
            if (card.tree_step == step && Row(card).Rarity == 4 && Own(ItemType.StepupSubsusitute, 1) >= step)
                line.Play(new CardStepPanel(id, step, [.. Missing(card)], 1));
        }
        if (card.tree_step <= last)
            waiting.Add(unit);
    }

    private int UnitOf(int heroine) => Master.HeroineMasterAsset.ModelList.First(row => row.Id == heroine).UnitId;

    private IEnumerable<int> Missing(Common.CardData card) => Enumerable.Range(1, Panels).Except(Box.PanelsOf(card));

    /// <summary>The unit whose material a panel waits for, -1 for anything else, 0 if nothing is short.</summary>
    private int Shortage(Common.CardData card, int position)
    {
        var (row, unit) = (Row(card), UnitOf(Row(card).HeroineId));
        // First throws without a matching row, so tree_step must not be beyond the last step; the
        // callers check that.
        var panel = Master.StepPanelMasterAsset.ModelList.First(
            panel => (panel.StepupId, panel.StepNumber, panel.PositionNumber) == (row.StepId, card.tree_step, position));
        var cost = Master.StepPanelCostMasterAsset.ModelList.First(cost => cost.Id == panel.CostId);
        foreach (var part in cost.CostItemModels)
        {
            var item = Master.StepPanelCostItemMasterAsset.ModelList.First(item => (item.Id, item.TeamId) == (part.CostItemId, unit));
            if (Own(item.ItemType, item.ItemId) < part.CostItemQuantity)
                return item.ItemType == ItemType.Stepup ? unit : -1;
        }
        return Coins < cost.CostCoin ? -1 : 0;
    }
}
