/*
 * Shows what a card can still gain and raises its level or one of its skills. The three handlers
 * begin by building a Growing, which ties the card that the player owns to its master rows, its
 * board and the purse. Training and skill work refuse a bad request first, then take items and
 * coins, and only then change the card in place. CardGrowth.Learn turns experience into a level
 * and new parameters, while a skill's level is raised right here after a draw. The handlers for
 * limits and panels use Growing too.
 */
using BRIO;

namespace LocalServer;

/// <summary>A card that is to grow, and what it grows by.</summary>
internal sealed class Growing
{
    /// <summary>
    /// Stock filters the purse by this list, so a material of another type would not show on the
    /// enhance screen until it is added here.
    /// </summary>
    private static readonly ItemType[] Materials =
        [ItemType.CardExp, ItemType.Skill, ItemType.Stepup, ItemType.Overlimit, ItemType.ActPiece, ItemType.StepupSubsusitute];

    /// <summary>
    /// The order matters: the card gives its master id, and the row found by that gives the rarity
    /// and the board. Box.Find refuses a card that the player does not own, so a Growing exists
    /// only for an owned one.
    /// </summary>
    public Growing(Call call, long card)
    {
        (Box, Purse, Master) = (call.Account.Get<CardBox>(), call.Account.Get<Purse>(), call.World.Master);
        Card = Box.Find(card);
        Row = Master.Card(Card.master_id);
        Rarity = Master.Rarity(Row.Rarity);
        Board = Master.Board(Row.StepId);
    }

    public CardBox Box { get; }
    public Purse Purse { get; }
    public MasterAssets Master { get; }
    public Common.CardData Card { get; }
    public CardMasterModel Row { get; }
    public CardRarityMasterModel Rarity { get; }
    public StepupMasterModel Board { get; }

    /// <summary>
    /// tree_step counts from 1 and names the step being learnt, so a finished board stands one past
    /// the end: with a MaxStep of 5, that is 6.
    /// </summary>
    public bool IsBoardDone => Card.tree_step > Board.MaxStep;
    /// <summary>
    /// Held at the last step, because tree_step goes one beyond it when the board is done.
    /// </summary>
    public int Step => Math.Min(Card.tree_step, Board.MaxStep);
    /// <summary>
    /// The box keeps no panels for a finished step, so a finished board gets its full list from the
    /// panel count instead.
    /// </summary>
    public int[] Panels => IsBoardDone ? [.. Enumerable.Range(1, Board.PanelCount)] : Box.PanelsOf(Card);

    /// <summary>Pays for all that is left of the step.</summary>
    public Common.ItemData Substitute => IsBoardDone ? new() : new() { type = (int)ItemType.StepupSubsusitute, id = 1, quantity = Step };

    public Common.ItemData[] Stock => [.. Purse.items.Where(static item => Materials.Contains((ItemType)item.type))];

    /// <summary>
    /// Reads the panels from the box, so new ones must be stored there first. Finished steps need
    /// no list, as CardGrowth counts them whole from tree_step.
    /// </summary>
    public void Compute() => CardGrowth.Compute(Card, Row, Box.PanelsOf(Card), Master);

    /// <summary>The experience that one of an item brings.</summary>
    public int ExpOf(ItemType type, int id) => Master.Item(type, id)?.EffectValue ?? 0;

    /// <summary>Takes one of an item for each time that it is named.</summary>
    public Common.ItemData[] Take(ItemType type, int[] ids) => [.. ids.GroupBy(static id => id, (id, some) => Purse.Take(type, id, some.Count()))];
}

internal sealed class CardEnhanceInfo() : Handler<Api.CardEnhanceInfo.RequestBody>("card/enhance_info")
{
    public override bool OnlyLooks => true;

    protected override Api.CardEnhanceInfo.Answer Answer(Call call, Api.CardEnhanceInfo.RequestBody asked)
    {
        var growing = new Growing(call, asked.card_id);
        return new()
        {
            item_list = growing.Stock, step_substitute_cost = growing.Substitute, campaign = Campaigns.At(call.World),
            step_panel_list = [.. Enumerable.Range(1, growing.Board.PanelCount).Select(id =>
                new Api.CardEnhanceInfo.Answer.StepPanelData { panel_id = id, is_unlock = growing.Panels.Contains(id) })],
        };
    }
}

/// <summary>Experience for items and coins. Now and then the heroine brings a little something.</summary>
internal sealed class CardTraining() : Handler<Api.CardTraining.RequestBody>("card/training")
{
    protected override Api.CardTraining.Answer Answer(Call call, Api.CardTraining.RequestBody asked)
    {
        var growing = new Growing(call, asked.card_id);
        var (card, rarity, purse) = (growing.Card, growing.Rarity, growing.Purse);
        var rate = Campaigns.Agreed(asked.is_campaign, Campaigns.At(call.World).training_campaign.exp_rate);
        // Zip ends with the shorter list, so an id without a quantity is neither taken nor
        // counted.
        var used = asked.item_ids.Zip(asked.item_quantities).ToArray();
        var limit = rarity.GetLevelLimit(card.overlimit);
        if (used.Length == 0 || Array.Exists(used, static item => item.Second < 1) || card.level >= limit)
            throw new Refusal(NetworkResultCode.CardInvalidLevel, "いまは自主練ができません");

        var items = Array.ConvertAll(used, item => purse.Take(ItemType.CardExp, item.First, item.Second));
        // The cast to long keeps quantity times experience from overflowing an int. An item
        // without a master row brings 0.
        var value = used.Sum(item => (long)item.Second * growing.ExpOf(ItemType.CardExp, item.First));
        // Caps the gain at what is missing to the level limit; TotalExpList is indexed by level
        // less 1. If the limit's total is 10,000 and the card has 9,700, a value of 500 at rate 1
        // gains 300 and the rest is lost.
        var gained = (int)Math.Min((long)(rate * value), rarity.TotalExpList[limit - 1] - card.exp);
        // Coins are charged for the capped gain, not for the full value of the items.
        purse.Pay(rarity.GetTrainingCost(gained, rate));

        // Has to be read before Learn changes the level, since the gifts depend on the difference.
        var before = card.level;
        CardGrowth.Learn(card, gained, growing.Box, growing.Master);

        var (levels, gift) = call.World.Master.TrainingRule();
        // Counts the multiples of levels that were reached or passed. If levels is 10, going from
        // 18 to 41 gives 4 - 1 = 3 gifts, and going from 10 to 19 gives none.
        var gifts = card.level / levels - before / levels;
        Common.ItemData[] brought = gifts == 0 ? [] : [Some(gift.Type, gift.Id, gifts * gift.Quantity)];
        foreach (var item in brought)
            call.Give(item, $"{growing.Master.Heroine(growing.Row.HeroineId).FullName}から、自主練のおすそわけ");
        return new()
        {
            card = card, item_list = items, currency = purse.currency, gift_item_list = brought,
            present_count = call.PresentCount,
        };
    }
}

/// <summary>Tries to raise a skill by one level. What it costs is gone either way.</summary>
internal sealed class CardSkill() : Handler<Api.CardSkill.RequestBody>("card/skill")
{
    /// <summary>
    /// Any skill type other than Lesson is treated as one of the card's recording skills.
    /// </summary>
    private const int Lesson = 1, MostMaterials = 10;

    protected override Api.CardSkill.Answer Answer(Call call, Api.CardSkill.RequestBody asked)
    {
        var growing = new Growing(call, asked.card_id);
        var (card, row, master) = (growing.Card, growing.Row, growing.Master);
        var rate = Campaigns.Agreed(asked.is_campaign, Campaigns.At(call.World).skill_campaign.exp_rate);
        // Skill numbers count from 1, the list from 0. There is a single lesson skill, so only
        // number 1 passes for it.
        var (isLesson, index, used) = (asked.skill_type == Lesson, asked.skill_number - 1, asked.material_item_ids);
        if (index < 0 || index >= (isLesson ? 1 : card.actor_skill_list.Length) || used.Length is 0 or > MostMaterials)
            throw new Refusal(Refusal.BadInput, "スキルを強化できません");
        var (level, limit) = isLesson
            ? (card.lesson_actor_skill.level, card.lesson_actor_skill.limit)
            : (card.actor_skill_list[index].level, card.actor_skill_list[index].limit_level);
        // Level 0 marks a skill that no limit break has opened yet, and materials can't open it.
        // The upper limit comes from CardGrowth.Compute and rises with skill panels of the board.
        if (level == 0 || level >= limit)
            throw new Refusal(NetworkResultCode.CardSkillLevelLimitExceeded, "このスキルは、いまは強化できません");

        var items = growing.Take(ItemType.Skill, used);
        // An id stands in the list once for each piece, so [3, 3, 5] pays the price of item 3
        // twice and that of item 5 once.
        growing.Purse.Pay(used.Sum(id => master.ItemCostMasterAsset.ModelList.Get(cost => cost.Type == ItemType.Skill && cost.Id == id).Cost));
        // RecordingSkillidList and actor_skill_list have the same order, because CardBox.Add
        // builds one from the other. The same index therefore fits both.
        var table = isLesson
            ? master.LessonSkill(row.LessonSkillId).ExpTableId
            : master.RecordingSkill(row.RecordingSkillidList[index]).ExpTableId;
        var exp = used.Sum(id => growing.ExpOf(ItemType.Skill, id));
        var chance = master.SkillLevelMasterAsset.ModelList.Get(levels => levels.Id == table).GetSuccessRate(level, exp, rate);
        // The chance is in percent. From 100 on nothing is drawn; at 35 a draw of 34.9 succeeds
        // and one of 35 fails.
        var isSucceeded = chance >= 100 || call.World.Random.Range(0f, 100f) < chance;
        // The increment stores the new level and also leaves it in the local that the answer
        // reports; after a failure that local still holds the old one.
        if (isSucceeded && isLesson)
            card.lesson_actor_skill.level = ++level;
        else if (isSucceeded)
            card.actor_skill_list[index].level = ++level;
        return new()
        {
            is_succeeded = isSucceeded, skill_level = level, currency = growing.Purse.currency, item_list = items,
        };
    }
}
