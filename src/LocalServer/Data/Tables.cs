/*
 * Finds rows of the master tables by id, or by paying item for an exchange, and throws a Refusal
 * when none matches, so callers get a row and need no test for null. The named lookups extend
 * MasterAssets and end in the private Get, which searches an array from its start. Rule tables are
 * read by position instead. Nothing is cached or changed here.
 */
using BRIO;

namespace LocalServer;

/// <summary>
/// Rows that have to be there. What an account names <see cref="Upkeep"/> has fitted to the tables; what a request names may be
/// anything, and is refused.
/// </summary>
internal static class Tables
{
    /// <summary>
    /// For arrays that a caller has at hand. The error is built on each call, but thrown only when
    /// no row matches.
    /// </summary>
    public static T Get<T>(this T[] rows, Predicate<T> isWanted) where T : class => rows.Get(isWanted, new(Refusal.BadInput, "データが見つかりません"));

    /// <summary>
    /// An id without a row is refused with CardNotHave, where the other lookups give BadInput.
    /// Upkeep puts away a player's cards without a row before it calls this for the rest.
    /// </summary>
    public static CardMasterModel Card(this MasterAssets master, int id) =>
        master.CardMasterAsset.ModelList.Get(row => row.Id == id, new(NetworkResultCode.CardNotHave, "カードが見つかりません"));

    /// <summary>The exchange in which an item buys things.</summary>
    public static CounterMasterModel CounterFor(this MasterAssets master, ItemType pay) => master.CounterMasterAsset.ModelList.Get(row => row.PayType == pay);

    // Tables of one row
    public static RankRuleMasterModel RankRule(this MasterAssets master) => master.RankRuleMasterAsset.ModelList[0];
    /// <summary>
    /// Index 0 involves no search and no Refusal: a table without rows fails here with an index
    /// error.
    /// </summary>
    public static LoginRuleMasterModel LoginRule(this MasterAssets master) => master.LoginRuleMasterAsset.ModelList[0];
    public static BondsRuleMasterModel BondsRule(this MasterAssets master) => master.BondsRuleMasterAsset.ModelList[0];
    public static StoryRuleMasterModel StoryRule(this MasterAssets master) => master.StoryRuleMasterAsset.ModelList[0];
    public static TrainingRuleMasterModel TrainingRule(this MasterAssets master) => master.TrainingRuleMasterAsset.ModelList[0];
    public static GuestRuleMasterModel GuestRule(this MasterAssets master) => master.GuestRuleMasterAsset.ModelList[0];

    public static CardRarityMasterModel Rarity(this MasterAssets master, int id) => master.CardRarityMasterAsset.ModelList.Get(row => row.Id == id);
    public static StepupMasterModel Board(this MasterAssets master, int id) => master.StepupMasterAsset.ModelList.Get(row => row.Id == id);
    public static HeroineMasterModel Heroine(this MasterAssets master, int id) => master.HeroineMasterAsset.ModelList.Get(row => row.Id == id);
    public static LessonSkillMasterModel LessonSkill(this MasterAssets master, int id) => master.LessonSkillMasterAsset.ModelList.Get(row => row.Id == id);
    public static LinkBonusMasterModel Link(this MasterAssets master, int id) => master.LinkBonusMasterAsset.ModelList.Get(row => row.Id == id);
    public static LessonMasterModel Lesson(this MasterAssets master, int id) => master.LessonMasterAsset.ModelList.Get(row => row.Id == id);
    public static RecordingMasterModel Recording(this MasterAssets master, int id) => master.RecordingMasterAsset.ModelList.Get(row => row.Id == id);

    public static HeroineBondsSkillMasterModel BondsSkill(this MasterAssets master, int id) =>
        master.HeroineBondsSkillMasterAsset.ModelList.Get(row => row.Id == id);

    public static RecordingSkillMasterModel RecordingSkill(this MasterAssets master, int id) =>
        master.RecordingSkillMasterAsset.ModelList.Get(row => row.Id == id);

    public static LessonChapterMasterModel LessonChapter(this MasterAssets master, int id) =>
        master.LessonChapterMasterAsset.ModelList.Get(row => row.Id == id);

    /// <summary>
    /// T has to be a class, so that Array.Find gives null when nothing matches and the null becomes
    /// the exception. If two rows match, the earlier one is taken.
    /// </summary>
    private static T Get<T>(this T[] rows, Predicate<T> isWanted, Refusal otherwise) where T : class => Array.Find(rows, isWanted) ?? throw otherwise;
}
