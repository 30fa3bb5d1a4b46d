using static Quill.Network.CommonRecording;

namespace BRIO.Menu.Recording
{
    /// <summary>Another manager's recording of a stage.</summary>
    public sealed record RecordingSuccessModel(string UserCode, string DeckName, RecordingStageModel Stage, RecordingResultLogModel ResultLog)
    {
        /// <summary>The points of the best of the cast; all others are measured by them.</summary>
        public int GetBasicPoint() => ResultLog.MainDeckCardLogList.Select(static log => log.TotalPoint).DefaultIfEmpty().Max();
    }
}

namespace BRIO
{
    /// <summary>The log of a recording: its result, and the cast.</summary>
    public sealed class RecordingResultLogModel(ResultLogData data, Menu.Recording.RecordingStageModel stage)
    {
        public int TotalPoint { get; } = data.total_point;
        public Menu.Recording.RecordingClearRank ClearRank { get; } = (Menu.Recording.RecordingClearRank)data.clear_rank;

        /// <summary>The link bonuses that took effect, the strongest first.</summary>
        public LinkBonusModel[] LinkBonusList { get; } =
        [
            .. data.link_bonus_list.Select(static bonus => new LinkBonusModel(bonus))
                .OrderByDescending(bonus => bonus.GetEffectRate(stage.Master.AttributeType)).ThenBy(static bonus => bonus.Id),
        ];

        /// <summary>The cast in the order of their roles, and then the guest.</summary>
        public RecordingMainDeckCardLogModel[] MainDeckCardLogList { get; } =
            Array.ConvertAll(data.main_deck_list, static card => new RecordingMainDeckCardLogModel(card));

        public RecordingCardLogModel[] SubDeckCardLogList { get; } =
            Array.ConvertAll(data.sub_deck_list, static card => new RecordingCardLogModel(card));
        public int GuestCardPoint { get; } = data.guest_card_point;
        public int SubCardPoint { get; } = data.sub_card_point;

        public bool IsSuccess => ClearRank > 0;
        public bool IsSRankClear => ClearRank == Menu.Recording.RecordingClearRank.S;
    }

    /// <summary>A card of the cast, and what it brought in each cut.</summary>
    public sealed class RecordingMainDeckCardLogModel(ResultLogData.MainDeckData data)
    {
        public RecordingCardLogModel LogCard { get; } = new(data);
        public int[] TurnPoints { get; } = data.turn_points;
        public int TotalPoint => TurnPoints.Sum();
        public string Info => $"{LogCard.CardMaster.Id} / Total: {TotalPoint}pt ({string.Join('-', TurnPoints)})";
    }

    /// <summary>A card as it was then.</summary>
    public sealed class RecordingCardLogModel(LogCardData data)
    {
        private const int FirstPicture = 1, SecondPicture = 2;

        public int Level { get; } = data.level;

        /// <summary>A card that shows its second picture has bloomed.</summary>
        public bool IsBlooming { get; } = data.is_blooming || data.is_change_image;
        public bool IsChangeImage { get; } = data.is_change_image;
        public CardMasterModel CardMaster { get; } = MasterModelManager.Instance.GetCard(data.card_master_id)!;

        public ResourceCommand<Sprite> CardResourceCmd => new(ResourceType.CardC, CardMaster.Id, IsChangeImage ? SecondPicture : FirstPicture);
    }
}
