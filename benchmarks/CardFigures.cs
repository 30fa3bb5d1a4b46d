/*
 * Times two pieces of card logic on an invented account: reading a card's derived values, and
 * picking the best deck for a stage. Measure fills the shared model managers first with the master
 * tables and then with the answer from Player, whose ids come from the same tables. ReadAll and
 * GetRecommend then work on these models.
 */
using BRIO;
using BRIO.Menu.Recording;
using ContentBuilder.Master;
using Engine;
using Quill.Network;

namespace Benchmarks;

/// <summary>The cost of a card in long lists, and of the search for the best cast.</summary>
internal static class CardFigures
{
    private const int Cards = 300, Roles = 5, Reads = 1000;

    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run();
        Run.Log.Printer = static _ => { };
        var assets = MasterTables.Build("content").Assets;
        MasterModelManager.Instance.Setup(assets);
        UserModelManager.Instance.SetPlayerData(Player(assets));
        var cards = UserModelManager.Instance.CardList;

        // Lasting gives milliseconds for all 1,000 reads, and only the figure made from it below
        // is reported: 0.4 ms × 1000 / 1000 reads = 0.4 µs a card, with 1 µs as the limit. The 300
        // cards are read in turn, three times over and then the first 100 again.
        var all = Figure.Lasting("", () =>
        {
            for (var i = 0; i < Reads; i++)
                ReadAll(cards[i % Cards]);
        }, Reads);
        yield return new Figure("A card's derived values", all.Ours * 1000 / Reads, null, 1, "µs");

        var stage = assets.GradeFesRecordingStageMasterAsset.ModelList[0];
        var roles = MasterModelManager.Instance.GetRecordingCastList(stage.CastGroupId, RecordingType.GradeFes)!;
        var param = new RecordingParameterModel(stage, Array.ConvertAll(roles, static role => new RecordingCastModel(role)));
        // Starts from a deck whose ids are all zero, five main ones for the roles and nine others.
        var deck = new RecordingDeckModel(new Common.RecordingDeckData { main_card_ids = new long[Roles], sub_card_ids = new long[9] });
        yield return Figure.Lasting($"The best of {Cards} cards for {Roles} roles",
            () => deck.GetRecommend(RecordingDeckRecommendEditType.All, RecordingDeckRecommendAttrType.Total, null, param, null), 300, rounds: 40);
    }

    /// <summary>
    /// The sum means nothing; it only makes one call compute all these values.
    /// </summary>
    private static int ReadAll(CardModel card) =>
        card.LimitLevel + card.LimitLevelExp + card.IntimacyRank + card.StepId + card.CapedStep + card.ReserveCount + card.CostumeId
        + (card.IsLevelLimit ? 1 : 0) + (card.IsLevelMax ? 1 : 0) + (card.IsOverlimitMax ? 1 : 0) + (card.IsIntimacyMax ? 1 : 0)
        + (card.IsEnhanced() ? 1 : 0)
        + card.FullName.Length + (card.SellMaster?.Currency ?? 0) + card.MainSkill.Level + card.UnlockedProperList.Length
        + card.RecordingMainSkillList.Length + card.RecordingSubSkillList.Length
        + card.GetParameterFromLevel(card.Level + 1).Total + card.GetBondsSkillAdditiveParamter().Total;

    /// <summary>A player with many cards of all heroines, all bonds and link bonuses.</summary>
    private static Player.Answer Player(MasterAssets assets)
    {
        // The fixed seed gives the same cards each time. The order of the draws counts too: one
        // more call in the middle changes the numbers of the cards after it. Kinds are taken by id
        // % kinds.Length, so they repeat when there are fewer kinds than cards.
        var (random, kinds) = (new SeededRandom(1), assets.CardMasterAsset.ModelList);
        return new Player.Answer
        {
            master = new()
            {
                recording_proper_effect_list = [new() { match_count = 1, effect_value = 100 }, new() { match_count = 2, effect_value = 250 }],
                recording_link_bonus_rate = 1500,
                training_coefficient = 1100,
            },
            heroine_list = [.. assets.HeroineMasterAsset.ModelList.Select(static heroine => new Player.Answer.HeroineData
            {
                id = heroine.Id,
                bonds_skill_list = [new() { id = 1, level = 3 }, new() { id = 2, level = 3 }, new() { id = 3, level = 3 }, new() { id = 5, level = 3 }],
            })],
            link_bonus_list = [.. assets.LinkBonusMasterAsset.ModelList.Select(static bonus => new Common.LinkBonusData { id = bonus.Id, level = 5 })],
            card_list = [.. Enumerable.Range(1, Cards).Select(id => new Common.CardData
            {
                id = id, master_id = kinds[id % kinds.Length].Id, level = random.Range(2, 30), tree_step = 3, intimacy = random.Range(0, 300),
                parameters = new() { vital = Value(), unique = Value(), mental = Value(), talent = Value() },
                actor_skill_list = [new() { level = 2 }, new() { level = 1 }],
            })],
        };

        int Value() => random.Range(300, 1500);
    }
}
