/*
 * Holds the numbers and drop tables from which a lesson is computed, filled from a server answer,
 * from the tutorial's fixed values or from a saved record. The server constructors build on one
 * another: a retry calls the start constructor, which calls the one for the plain parameters, and
 * each adds what its own data has more. Afterwards only three methods change the object: SetGot
 * marks requests as received, SetFeverMode swaps the fever, and SetAutoLessonParam takes over
 * another lesson's values. The nested classes are the table rows and the fever's state.
 */
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>
/// The values of one lesson, which the server gives out and from which all turns are computed. Rates are chances in thousandths;
/// what is called extra is about the fever mode.
/// </summary>
public sealed class LessonLogicParameterModel
{
    /// <summary>Read back from a saved record.</summary>
    public LessonLogicParameterModel() { }

    /// <summary>Takes the values of a lesson that went on while the player was away.</summary>
    public LessonLogicParameterModel(Api.CommonLesson.ParameterData data)
    {
        (GreatCardExpRate, GreatIntimacyRate, GreatPieceRate) = (data.great_card_exp_rate, data.great_intimacy_rate, data.great_piece_rate);
        (MinPieceQuantity, MaxPieceQuantity, CardExp, Favor) = (data.min_piece_quantity, data.max_piece_quantity, data.card_exp, data.favor);
        (RewardRate, TrainingRewardRate, ExtraRewardRate) = (data.reward_rate, data.training_reward_rate, data.extra_reward_rate);
        (EventRewardRate, EventTrainingRewardRate, EventExtraRewardRate) =
            (data.event_reward_rate, data.event_training_reward_rate, data.event_extra_reward_rate);
        (RequestRate, TrainingRequestRate, ExtraRequestRate) = (data.request_rate, data.training_request_rate, data.extra_request_rate);
        // A plain count, not a rate.
        RewardLotteryCount = data.reward_lottery_count;
        (DropRewardList, TrainingDropRewardList, ExtraDropRewardList) =
            (Rewards(data.drop_reward_list), Rewards(data.training_drop_reward_list), Rewards(data.extra_drop_reward_list));
        (EventDropRewardList, EventTrainingDropRewardList, EventExtraDropRewardList) =
            (Rewards(data.event_drop_reward_list), Rewards(data.event_training_drop_reward_list), Rewards(data.event_extra_drop_reward_list));
        (DropRequestList, TrainingDropRequestList, ExtraDropRequestList) =
            (Requests(data.drop_request_list), Requests(data.training_drop_request_list), Requests(data.extra_drop_request_list));
        // ObjectiveRandom gives the same numbers for the same seed, so a lesson can only be
        // repeated if this is kept together with the tables and rates.
        RandomSeed = data.random_seed;

        // A list that the server leaves out becomes an empty array, so code that walks the tables
        // needs no null check. The rows are copied into types that can be stored.
        static DropRewardData[] Rewards(Api.CommonLesson.DropRewardData[]? list) =>
            Array.ConvertAll(list ?? [], static data => new DropRewardData(data.id, data.weight, data.drop_rank));

        // The server's flag is a number, and just 1 counts as received: 0 or 2 would both give
        // false.
        static DropRequestData[] Requests(Api.CommonLesson.DropRequestData[]? list) =>
            Array.ConvertAll(list ?? [], static data => new DropRequestData(data.id, data.event_id, data.weight, data.drop_rank, data.is_get == 1));
    }

    /// <summary>
    /// The cast picks the constructor for plain parameters; without it the call would resolve to
    /// this same constructor. That one runs first, and the two values that only a start has are
    /// added here.
    /// </summary>
    public LessonLogicParameterModel(Api.CommonLesson.StartData data) : this((Api.CommonLesson.ParameterData)data) =>
        (CampaignEventIdList, LessonStartAt) = (data.campaign_event_id_list, data.lesson_start_at);

    /// <summary>
    /// Everything in data.start is taken over first, by way of the start constructor; then comes
    /// the state in which the repeated lesson begins. The numbers are cast to their enums without a
    /// check that such a member exists.
    /// </summary>
    public LessonLogicParameterModel(Api.CommonLesson.RetryData data) : this(data.start)
    {
        FeverMode = new FeverModeData(data.fever_mode.type, data.fever_mode.turn_count);
        (LessonMode, ModeType, Tension) = ((LessonMode)data.lesson_mode, (ModeType)data.mode_type, data.tension);
        TrainingModeData = new TrainingModeDataModel(data.training_mode.fever_point, data.training_mode.turn_count);
    }

    /// <summary>The tutorial's lesson is the same for everybody, but for its seed.</summary>
    public LessonLogicParameterModel(Api.TutorialLessonStart.Answer data)
    {
        // What is not set here keeps its default: the event rates and request rates are 0, and the
        // event tables and request tables are empty, so the tutorial has neither event rewards nor
        // requests.
        GreatCardExpRate = GreatIntimacyRate = GreatPieceRate = 1100;
        (MinPieceQuantity, MaxPieceQuantity, CardExp, Favor) = (18, 30, 1, 1);
        (RewardRate, TrainingRewardRate, ExtraRewardRate, RewardLotteryCount) = (150, 150, 500, 1);
        (DropRewardList, TrainingDropRewardList) = (Rewards(), Rewards());
        // The weights add up to 1000, so each reads as thousandths: reward 89 with 350 has 35
        // chances in 100, reward 90 with 100 has 10. With ExtraRewardRate at 500, a draw succeeds
        // half the time before the weights matter.
        ExtraDropRewardList = [new(86, 300, 2), new(87, 150, 3), new(88, 100, 2), new(89, 350, 3), new(90, 100, 4)];
        RandomSeed = data.random_seed;

        // Five rewards of equal weight, 200 of 1000, so each is one in five. Each call builds a
        // new array, and the normal and the training table share no rows.
        static DropRewardData[] Rewards() => [new(6, 200, 1), new(7, 200, 1), new(8, 200, 1), new(9, 200, 2), new(10, 200, 1)];
    }

    // The server reckons with the three great rates; here they only pass through.
    [Stored] public int GreatCardExpRate { get; private set; }
    [Stored] public int GreatIntimacyRate { get; private set; }
    [Stored] public int GreatPieceRate { get; private set; }

    // Gains of a turn
    [Stored] public int MinPieceQuantity { get; private set; }
    [Stored] public int MaxPieceQuantity { get; private set; }
    [Stored] public int CardExp { get; private set; }
    [Stored] public int Favor { get; private set; }

    /// <summary>
    /// Rates come in three kinds, for normal turns, trainings and fevers, and each belongs to the
    /// table with the same beginning of its name: TrainingRewardRate goes with
    /// TrainingDropRewardList. The event rates form a second set with tables of their own. In
    /// thousandths, 150 means 15 in 100.
    /// </summary>
    [Stored] public int RewardRate { get; private set; }
    [Stored] public int TrainingRewardRate { get; private set; }
    [Stored] public int ExtraRewardRate { get; private set; }
    [Stored] public int EventRewardRate { get; private set; }
    [Stored] public int EventTrainingRewardRate { get; private set; }
    [Stored] public int EventExtraRewardRate { get; private set; }
    /// <summary>
    /// Requests have no second set for events, because each row names its event in EventId.
    /// </summary>
    [Stored] public int RequestRate { get; private set; }
    [Stored] public int TrainingRequestRate { get; private set; }
    [Stored] public int ExtraRequestRate { get; private set; }

    /// <summary>The number of times that a turn draws for a reward.</summary>
    [Stored] public int RewardLotteryCount { get; private set; }

    /// <summary>
    /// The tables start out empty rather than null, which matters for the constructors that fill
    /// only some of them.
    /// </summary>
    [Stored] public DropRewardData[] DropRewardList { get; private set; } = [];
    [Stored] public DropRewardData[] TrainingDropRewardList { get; private set; } = [];
    [Stored] public DropRewardData[] ExtraDropRewardList { get; private set; } = [];
    [Stored] public DropRewardData[] EventDropRewardList { get; private set; } = [];
    [Stored] public DropRewardData[] EventTrainingDropRewardList { get; private set; } = [];
    [Stored] public DropRewardData[] EventExtraDropRewardList { get; private set; } = [];
    [Stored] public DropRequestData[] DropRequestList { get; private set; } = [];
    [Stored] public DropRequestData[] TrainingDropRequestList { get; private set; } = [];
    [Stored] public DropRequestData[] ExtraDropRequestList { get; private set; } = [];

    [Stored] public int RandomSeed { get; private set; }

    /// <summary>The fever with which the lesson begins.</summary>
    [Stored] public FeverModeData FeverMode { get; private set; } = new();

    // The beginning of a lesson that repeats
    [Stored] public LessonMode LessonMode { get; private set; }
    /// <summary>
    /// Of the constructors, only the one for a retry sets the mode, the tension and the training
    /// data; after the others they stay at their defaults.
    /// </summary>
    [Stored] public ModeType ModeType { get; private set; }
    [Stored] public int Tension { get; private set; }
    [Stored] public TrainingModeDataModel TrainingModeData { get; private set; } = new();

    // Sent back with the result
    [Stored] public int[] CampaignEventIdList { get; private set; } = [];
    [Stored] public long LessonStartAt { get; private set; }

    /// <summary>The player has these now, and does not get them again. They may stand in several lists.</summary>
    public void SetGot(IEnumerable<LessonDropRequestModel> requests)
    {
        // Each of the three tables is searched separately, since the same request has its own row
        // object in each. Array.Find returns the first row with the id, or null where the table
        // lacks it, and then nothing is marked.
        foreach (var request in requests)
            foreach (var list in (DropRequestData[][])[DropRequestList, TrainingDropRequestList, ExtraDropRequestList])
                Array.Find(list, same => same.Id == request.Id)?.SetGetFlg();
    }

    /// <summary>
    /// Puts a new object in place of the old one, so code that kept the former FeverMode does not
    /// see the change.
    /// </summary>
    public void SetFeverMode(int type, int turnCount) => FeverMode = new FeverModeData(type, turnCount);

    /// <summary>Takes over what another lesson is computed from, its tables themselves and its seed; not how it began.</summary>
    public void SetAutoLessonParam(LessonLogicParameterModel model)
    {
        (GreatCardExpRate, GreatIntimacyRate, GreatPieceRate) = (model.GreatCardExpRate, model.GreatIntimacyRate, model.GreatPieceRate);
        (MinPieceQuantity, MaxPieceQuantity, CardExp, Favor) = (model.MinPieceQuantity, model.MaxPieceQuantity, model.CardExp, model.Favor);
        (RewardRate, TrainingRewardRate, ExtraRewardRate) = (model.RewardRate, model.TrainingRewardRate, model.ExtraRewardRate);
        (EventRewardRate, EventTrainingRewardRate, EventExtraRewardRate) =
            (model.EventRewardRate, model.EventTrainingRewardRate, model.EventExtraRewardRate);
        (RequestRate, TrainingRequestRate, ExtraRequestRate) = (model.RequestRate, model.TrainingRequestRate, model.ExtraRequestRate);
        // From here on the arrays are handed over by reference. Both lessons then hold the same
        // rows, and a request that SetGot marks in one is received in the other too.
        RewardLotteryCount = model.RewardLotteryCount;
        (DropRewardList, TrainingDropRewardList, ExtraDropRewardList) =
            (model.DropRewardList, model.TrainingDropRewardList, model.ExtraDropRewardList);
        (EventDropRewardList, EventTrainingDropRewardList, EventExtraDropRewardList) =
            (model.EventDropRewardList, model.EventTrainingDropRewardList, model.EventExtraDropRewardList);
        (DropRequestList, TrainingDropRequestList, ExtraDropRequestList) =
            (model.DropRequestList, model.TrainingDropRequestList, model.ExtraDropRequestList);
        // FeverMode, the modes, Tension, TrainingModeData, CampaignEventIdList and LessonStartAt
        // keep the values that this object had.
        RandomSeed = model.RandomSeed;
    }

    /// <summary>A reward that can drop, by its weight against the others of its table.</summary>
    public sealed class DropRewardData
    {
        public DropRewardData() { }

        public DropRewardData(int id, int weight, int dropRank) => (Id, Weight, DropRank) = (id, weight, dropRank);

        [Stored] public int Id { get; private set; }
        /// <summary>
        /// Only the proportion to the table's total counts: 200 of 1000 gives the same chance as 1
        /// of 5.
        /// </summary>
        [Stored] public int Weight { get; private set; }
        [Stored] public int DropRank { get; private set; }
    }

    /// <summary>A festival's wish that can drop, once. </summary>
    public sealed class DropRequestData
    {
        public DropRequestData() { }

        public DropRequestData(int id, int eventId, int weight, int dropRank, bool isGet) =>
            (Id, EventId, Weight, DropRank, IsGet) = (id, eventId, weight, dropRank, isGet);

        [Stored] public int Id { get; private set; }
        [Stored] public int EventId { get; private set; }
        [Stored] public int Weight { get; private set; }
        [Stored] public int DropRank { get; private set; }
        /// <summary>
        /// Goes from false to true through SetGetFlg; no method turns it back.
        /// </summary>
        [Stored] public bool IsGet { get; private set; }

        public void SetGetFlg() => IsGet = true;
    }

    /// <summary>The games left of a fever.</summary>
    public sealed class FeverModeData
    {
        /// <summary>
        /// Leaves 0 turns and the enum's zero value as type, which is also what a lesson without a
        /// given fever starts with.
        /// </summary>
        public FeverModeData() { }

        public FeverModeData(int type, int turnCount) => (Type, TurnCount) = ((FeverType)type, turnCount);

        [Stored] public FeverType Type { get; private set; }
        [Stored] public int TurnCount { get; private set; }
    }
}
