/*
 * Decides which titles a player has earned and at what level. Nothing is stored here: each
 * question is worked out afresh from the account's books and the master tables. Earns and LevelOf
 * both come down to Has, which tests one deed with its two numbers.
 */
using BRIO;

namespace LocalServer;

/// <summary>The deeds of a player for which there are titles.</summary>
internal sealed class Feats(Call call)
{
    private readonly Account account = call.Account;
    private readonly MasterAssets master = call.World.Master;

    /// <summary>Further deeds, each of which earns a title too and raises its level.</summary>
    public DegreeUnlockConditionMasterModel[] ConditionsOf(int title) =>
        Array.FindAll(master.DegreeUnlockConditionMasterAsset.ModelList, condition => condition.TitleId == title);

    /// <summary>
    /// Counts the further deeds that are met, in whatever order. If they ask for 10, 50 and 100
    /// gifts, 60 gifts make level 2. A title earned by its own deed alone has level 0.
    /// </summary>
    public int LevelOf(int title) => ConditionsOf(title).Count(IsMet);

    public bool Earns(DegreeMasterModel title) => Has(title.Deed, title.Times, title.Of) || Array.Exists(ConditionsOf(title.Id), IsMet);

    public bool IsMet(DegreeUnlockConditionMasterModel condition) => Has(condition.Deed, condition.Times, condition.Of);

    /// <summary>
    /// What the last number means depends on the deed: a work, an event, a broadcast or a bond
    /// level. The tests over all rows also hold when no row matches, so a work without stages
    /// counts as recorded. A deed not named here earns nothing.
    /// </summary>
    private bool Has(TitleDeed deed, int times, int of) => deed switch
    {
        TitleDeed.Begin => true,
        TitleDeed.Follow => Done(Work.Follow) >= times,
        TitleDeed.Give => Done(Work.Gift) >= times,
        TitleDeed.Learn => Done(Work.Lesson) >= times,
        TitleDeed.Record => Done(Work.Recording) >= times,
        TitleDeed.Fever => Done(Work.Fever) >= times,
        TitleDeed.Scout => Done(Work.Scout) >= times,
        TitleDeed.LearnWithAll => account.Get<Standing>().heroines.TrueForAll(HasLearned),
        TitleDeed.Return => account.Get<Welcomed>().comeback_days > 0,
        TitleDeed.KeepPieces => Pieces >= times,
        TitleDeed.WatchWork => account.Get<Theatre>().HasWatched(of, Theatre.Whole),
        TitleDeed.RecordWork => Array.TrueForAll(master.RecordingStageMasterAsset.ModelList, stage => stage.RecordingId != of || HasRecorded(stage)),
        TitleDeed.RecordBest => account.Get<RecordingBook>().stages.Exists(stage => stage.rank == Studio.BestRank && Studio.IsOfEvent(stage, of)),
        TitleDeed.HearAll => Array.TrueForAll(master.BroadcastScheduleMasterAsset.ModelList, evening => evening.Id != of || HasHeard(evening)),
        TitleDeed.Befriend => account.Get<Standing>().heroines.Count(heroine => heroine.bonds_level >= of) >= times,
        TitleDeed.Train => account.Get<CardBox>().cards.Count(IsGrown) >= times,
        _ => false,
    };

    private int Done(Work work) => account.Get<Career>().Done(work);

    /// <summary>
    /// Adds up the pieces of all ids, not the number of kinds.
    /// </summary>
    private int Pieces => account.Get<Purse>().items.Where(static item => (ItemType)item.type == ItemType.ActPiece).Sum(static item => item.quantity);

    private bool HasLearned(Api.Player.Answer.HeroineData heroine) =>
        account.Get<LessonBook>().chapters.Exists(chapter => chapter.heroine_id == heroine.id && chapter.progress > 0);

    /// <summary>
    /// The pattern fails both for a stage without an entry and for one whose rank is still 0.
    /// </summary>
    private bool HasRecorded(RecordingStageMasterModel stage) => account.Get<RecordingBook>().Find(stage) is { rank: > 0 };
    /// <summary>
    /// Having the story opened is enough; whether it was read is not asked.
    /// </summary>
    private bool HasHeard(BroadcastScheduleMasterModel evening) => account.Get<StoryBook>().opened.Contains(evening.Address.AssetPath);
    private bool IsGrown(Common.CardData card) => card.level >= master.Rarity(master.Card(card.master_id).Rarity).MaxLevel;
}
