using BRIO.Menu.Story;
using Quill;

namespace BRIO.Menu.Broadcast.Scenario;

/// <summary>
/// The one broadcast that was begun and not yet closed: what the server has granted for it, and how far the player is in it. Whoever
/// is torn away goes on from there, with the same stamps and likes.
/// </summary>
[SavedAs("BRIO.Menu.Broadcast.Scenario.BroadcastSaveData")]
public sealed class BroadcastSaveData : JsonSaveData<BroadcastSaveData>
{
    [Stored] private string clientVersion = "";

    // The event's rules
    [Stored] private int comboDefineCount = 10;
    [Stored] private int comboContinueThreshold = 1000;
    [Stored] private int successPointRate;
    [Stored] private int smallReaction, mediumReaction, largeReaction;

    [Stored] private bool useTicket;
    [Stored] private int eventId, dayCount, partCount;
    [Stored] private int[] heroineIds = [];
    [Stored] private StampSaveData[] stampItems = [];
    [Stored] private OthersPointSaveData[] othersPointDatas = [];

    // The player's place in the broadcast
    [Stored] private int currentPart = 1;
    [Stored] private float currentTime;
    [Stored] private List<HeroinePointSaveData> heroinePoints = [];

    public BroadcastSaveData() { }

    /// <summary>A broadcast that goes on air for the player.</summary>
    public BroadcastSaveData(BroadcastModel held, int dayCount, bool useTicket, Api.BroadcastStart.Answer granted)
    {
        var rules = held.Rules;
        clientVersion = Api.NetworkManager.ClientVersion;
        (comboDefineCount, comboContinueThreshold) = (rules.combo_define_count, rules.combo_continue_threshold);
        successPointRate = rules.success_point_rate;
        (smallReaction, mediumReaction, largeReaction) = (rules.small_reaction, rules.medium_reaction, rules.large_reaction);
        (this.useTicket, eventId, this.dayCount, partCount, heroineIds) = (useTicket, held.EventId, dayCount, granted.part_count, granted.heroine_id_list);
        stampItems = Array.ConvertAll(granted.item_list, static item => new StampSaveData
        {
            ItemType = item.type, ItemId = item.id, Quantity = item.quantity,
            HeroineId = item.heroine_id, Point = item.point, SuccessPoint = item.success_point,
        });
        othersPointDatas = Array.ConvertAll(granted.others_point_list, static other =>
            new OthersPointSaveData { UserCode = other.user_code, PlayerName = other.player_name, Point = other.point });
    }

    /// <summary>A broadcast that is heard again, without stamps.</summary>
    public BroadcastSaveData(StoryBroadcastScenarioModel past) =>
        (eventId, dayCount, partCount, heroineIds) = (past.EventId, past.DayCount, past.PartCount, past.HeroineIds);

    /// <summary>A broadcast that developers try from some part on, with stamps for all heroines and for four.</summary>
    public BroadcastSaveData(int eventId, int dayCount, int partId, int partCount)
    {
        (this.eventId, this.dayCount, currentPart, this.partCount) = (eventId, dayCount, partId, partCount);
        stampItems = [Stamp(1, 55, 0, 20), Stamp(101, 45, 1, 30), Stamp(102, 15, 2, 30), Stamp(103, 25, 3, 30), Stamp(104, 35, 4, 30)];

        static StampSaveData Stamp(int id, int quantity, int heroine, int point) =>
            new() { ItemType = (int)BRIO.ItemType.Broadcast, ItemId = id, Quantity = quantity, HeroineId = heroine, Point = point, SuccessPoint = 2 * point };
    }

    /// <summary>The version of the game that wrote the record.</summary>
    public string ClientVersion => clientVersion;

    /// <summary>Likes in a row that make a combo, and the seconds within which the next one has to follow.</summary>
    public int ComboDefineCount => comboDefineCount;
    public float ComboContinueThreshold => comboContinueThreshold / 1000f;

    /// <summary>The points from which a heroine reacts, the least first.</summary>
    public int[] Reactions => [smallReaction, mediumReaction, largeReaction];

    public int EventId => eventId;
    public int DayCount => dayCount;
    public int PartCount => partCount;
    public int[] HeroineIds { get => heroineIds; set => heroineIds = value; }
    public StampSaveData[] StampItems => stampItems;
    public OthersPointSaveData[] OthersPointDatas => othersPointDatas;

    /// <summary>The part that is on, from 1, and the seconds that have passed of it.</summary>
    public int CurrentPart { get => currentPart; set => currentPart = value; }
    public float CurrentTime { get => currentTime; set => currentTime = value; }

    /// <summary>In the order in which they were first liked. Heroine 0 stands for all of them.</summary>
    public List<HeroinePointSaveData> HeroinePoints => heroinePoints;

    /// <summary>A stamp, as many as were granted, and what has become of them.</summary>
    public sealed class StampSaveData
    {
        public int ItemType, ItemId, Quantity, HeroineId, Point, SuccessPoint;
        public int UsedCount, ComboSuccessCount;
    }

    public sealed class OthersPointSaveData
    {
        public int UserCode;
        public string PlayerName = "";
        public int Point;
    }

    public sealed class HeroinePointSaveData
    {
        public int HeroineId, Point;
    }
}

/// <summary>Settings that the player has chosen in a broadcast, for the next one.</summary>
[SavedAs("BRIO.Menu.Broadcast.Scenario.BroadcastConfigSaveData")]
public sealed class BroadcastConfigSaveData : JsonSaveData<BroadcastConfigSaveData>
{
    [Stored] private int selectedStampType, selectedStampId;
    [Stored] private bool isOthersGoodHidden;

    public int SelectedStampType => selectedStampType;
    public int SelectedStampId => selectedStampId;
    public bool IsOthersGoodHidden { get => isOthersGoodHidden; set => isOthersGoodHidden = value; }

    public void SetSelectedStampInfo(BroadcastScenarioStampItemModel? stamp)
    {
        if (stamp is not null)
            (selectedStampType, selectedStampId) = ((int)stamp.Type, stamp.Id);
    }
}
