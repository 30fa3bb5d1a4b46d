using MotionSet = BRIO.Live2DCharaAsset.MotionSet;

namespace BRIO;

/// <summary>The situations that heroines react to.</summary>
public enum SituationType
{
    Invalid, LoginBonus, Home, HomeMorning, HomeNoon, HomeNight, HomeMidNight, HomeNotice, RecordingRankS, RecordingRankABC, RecordingRankD,
    PortalRank1, PortalRank2, PortalRank3, PortalGift, PortalGiftFavorite, CardTop, PortalFirst, TotalLoginBonus, ComebackLoginBonus, PortalGiftLevelup,
    HomeCard = 101, HomeEvent, PortalSpecialGift, Archive = 201, Gacha = 301,
}

/// <summary>
/// The lines and motions of each heroine in each situation. Whoever finds none gets a set that <see cref="SituationSet.IsInvalid"/>.
/// The asset is built together with the voices, so that every line has both.
/// </summary>
public sealed class SituationAsset : DataAsset
{
    /// <summary>All that there is, by heroine.</summary>
    public SituationData[] HeroineDataList { get; private set; } = [];

    public struct SituationData(int id, SituationSet[] situationSets)
    {
        /// <summary>The heroine.</summary>
        public int id = id;

        public SituationSet[] situationSets = situationSets;
    }

    public struct SituationSet
    {
        public SituationType type;

        /// <summary>The number of the line, as in <see cref="VoiceModel.SituationId"/>.</summary>
        public int situationId;

        public MotionSet[] motionSetList;

        /// <summary>The text in her speech bubble.</summary>
        public string message;

        /// <summary>The gift that she thanks for.</summary>
        public int itemId;

        /// <summary>Of the motions, the first counts and each that has a time of its own.</summary>
        public SituationSet(SituationType type, int situationId, MotionSet[] motionSetList, string message, int itemId) =>
            (this.type, this.situationId, this.motionSetList, this.message, this.itemId) =
                (type, situationId, [.. motionSetList.Where(static (motion, i) => i == 0 || motion.duration > 0)], message, itemId);

        /// <summary>A line by its number, without what belongs to it.</summary>
        public SituationSet(SituationType type, int situationId) : this(type, situationId, [], "", 0) { }

        public readonly bool IsInvalid => type == SituationType.Invalid;
        public readonly MotionSet motionSet => motionSetList is [var first, ..] ? first : default;
    }

    public SituationSet Get(int heroineId, SituationType type) => Array.Find(SetsOf(heroineId), set => set.type == type);

    public SituationSet Get(VoiceModel model) => GetReturnGift(model.HeroineId, model.SituationType, model.SituationId);

    /// <summary>A line that chance picks; lines that have no set count too.</summary>
    public SituationSet Get(int heroineId, VoiceModel[] models) =>
        GetRandom(models.Select(model => GetReturnGift(heroineId, model.SituationType, model.SituationId)));

    public SituationSet Get(int heroineId, IEnumerable<SituationType> situations) =>
        GetRandom(SetsOf(heroineId).Where(set => situations.Contains(set.type)));

    public SituationSet GetSpecialGift(int heroineId, int itemId, SituationType type) =>
        Array.Find(SetsOf(heroineId), set => set.type == type && set.itemId == itemId);

    public SituationSet GetReturnGift(int heroineId, SituationType type, int voiceId) =>
        Array.Find(SetsOf(heroineId), set => set.type == type && set.situationId == voiceId);

    public static SituationSet GetRandom(IEnumerable<SituationSet> sets)
    {
        SituationSet[] all = [.. sets];
        return all.Length == 0 ? default : all[Run.Random.Range(0, all.Length)];
    }

    public bool HasPortalSpecialGiftSituation(int heroineId, int itemId) =>
        GetSpecialGift(heroineId, itemId, SituationType.PortalSpecialGift).situationId != 0;

    private SituationSet[] SetsOf(int heroineId) => Array.Find(HeroineDataList, data => data.id == heroineId).situationSets ?? [];

    protected override void Read(byte[] packed) => HeroineDataList = Json.Read<SituationData[]>(packed);

    public static byte[] Pack(SituationData[] heroines) => Json.WriteBytes(heroines);
}
