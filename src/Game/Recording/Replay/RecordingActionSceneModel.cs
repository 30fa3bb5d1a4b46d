using static Quill.Network.CommonRecording;

namespace BRIO.Menu.Recording;

public enum Phase { Start, TurnLabel, TurnMain, TurnEnd, RecordingEnd }

/// <summary>A recording that the server has computed, and how far it has been played back.</summary>
public sealed partial class RecordingActionSceneModel
{
    public RecordingActionSceneModel(StartData data, RecordingModel chosen, RecordingDeckModel deck)
    {
        (Product, Stage, Deck, Guest, Boost) = (chosen.SelectProduct!, chosen.SelectStage!, deck, chosen.SelectGuest, chosen.SelectBoost);
        var user = UserModelManager.Instance;
        user.UpdateStamina(data.stamina);
        Result = new ResultModel(data, Product.RecordingType, deck, Stage);
        CastList = GetCastList(deck);
        MainCastList = Array.FindAll(CastList, static cast => cast.Type != CastType.Sub);
        SubCastList = Array.FindAll(CastList, static cast => cast.Type == CastType.Sub);
        TurnList = [.. data.turn_list.Select((turn, i) => new TurnModel(i + 1, turn, CastList, Stage.Master.TurnAttributeTypes[i]))];
        AppNotificationModel.AddTemprary(data.app_notification);
        user.SetPresentCount(data.present_count);
    }

    /// <summary>The main cast, the guest if one came, and those who support them.</summary>
    public CastModel[] CastList { get; }

    /// <summary>The cast that is on stage. The last of them has no role: the guest, or one more of the player's own.</summary>
    public CastModel[] MainCastList { get; }
    public CastModel[] SubCastList { get; }
    public TurnModel[] TurnList { get; }
    public ResultModel Result { get; }
    public RecordingProductModel Product { get; }
    public RecordingStageModel Stage { get; }
    public RecordingDeckModel Deck { get; }
    public RecordingGuestModel? Guest { get; }
    public RecordingBoostModel? Boost { get; }

    /// <summary>The gains of an event's recording for its event.</summary>
    public RecordingEventResultModel? EventResult { get; init; }

    /// <summary>The change of the player's place at the festival.</summary>
    public RecordingGradeFesResultModel? GradeFesResult { get; init; }

    // The same in the festival's event, if there is one
    public RecordingGradeFesEventResultModel? GradeFesEventResult { get; init; }
    public RecordingEventFesBorderResultModel? EventFesBorderResult { get; init; }
    public StateModel State { get; } = new();

    public CastModel LeaderCast => CastList[0];

    /// <summary>The member of the cast without a role; none if nobody came along.</summary>
    public CastModel? GuestCast => Array.Find(CastList, static cast => cast.Type is CastType.Guest or CastType.Extra);
    public int MaxTurnCount => TurnList.Length;
    public TurnModel CurrentTurn => TurnList[State.CurrentTurn - 1];
    public LinkBonusModel[] LinkBonusList => Result.ResultLog.LinkBonusList;

    /// <summary>The heroines of the cast who complete a link bonus.</summary>
    public CastModel[] GetLinkBonusCastList(LinkBonusModel model) =>
        [.. model.Master.HeroineIds.Select(id => Array.Find(CastList, cast => cast.CardModel.HeroineMaster.Id == id)).OfType<CastModel>()];

    public int GetMainCastIndex(CastModel model) => Array.IndexOf(MainCastList, model);
    public int GetSubCastIndex(CastModel model) => Array.IndexOf(SubCastList, model);

    /// <summary>Goes on to the next phase, and from the last of a turn to the next turn.</summary>
    /// <returns>Whether that was the last one of all.</returns>
    public bool SetNextPhase()
    {
        switch (State.CurrentPhase)
        {
            case Phase.RecordingEnd:
                return false;
            case Phase.TurnEnd when State.CurrentTurn >= MaxTurnCount:
                State.CurrentPhase = Phase.RecordingEnd;
                return true;
            case Phase.TurnEnd:
                (State.CurrentTurn, State.CurrentPoint, State.CurrentPhase) = (State.CurrentTurn + 1, 0, Phase.TurnLabel);
                return false;
            default:
                State.CurrentPhase++;
                return false;
        }
    }

    /// <summary>The icons of all skills that are used.</summary>
    public int[] CreateSkillIconIdList()
    {
        var icons = from turn in TurnList
                    from action in turn.MainCastList.Concat(turn.TotalSubCastList)
                    from skill in action.SkillList
                    select skill.Master.IconId;
        return [.. icons.Distinct()];
    }

    private CastModel[] GetCastList(RecordingDeckModel deck)
    {
        var extra = (deck as GradeFesDeckModel)?.ExtraCard;
        return
        [
            .. deck.MainDeck.CardList.Select((card, i) =>
                new CastModel(card == extra ? CastType.Extra : CastType.Main, i + 1, card!, Stage.CastList.ElementAtOrDefault(i))),
            .. Guest is null ? Array.Empty<CastModel>() : [new(CastType.Guest, deck.MainDeck.CardLimit + 1, Guest.GuestCard, null)],
            .. deck.SubDeck.CardList.OfType<CardModel>().Select(static (card, i) => new CastModel(CastType.Sub, i + 1, card, null)),
        ];
    }

    /// <summary>The state of the replay.</summary>
    public sealed class StateModel
    {
        public Phase CurrentPhase { get; set; }

        /// <summary>From 1.</summary>
        public int CurrentTurn { get; set; } = 1;

        /// <summary>Points of the turn that have been counted before the player's eyes.</summary>
        public int CurrentPoint { get; set; }

        /// <summary>The result is shown. Nothing of the replay goes on.</summary>
        public bool IsPlayResult { get; set; }
    }

    public sealed class ResultModel(StartData data, RecordingType recordingType, RecordingDeckModel deck, RecordingStageModel stage)
    {
        public RecordingResultLogModel ResultLog { get; } = new(data.result_log, stage);

        /// <summary>The points for the ranks C, B, A and S.</summary>
        public int[] BorderLinePoints { get; } = stage.Master.BorderPoints;
        public ItemModel[] RewardList { get; } = ItemModel.Create(data.result_info.reward_list);

        /// <summary>The items that the spent stamina has earned besides.</summary>
        public ItemModel[] CampaignItemList { get; } = ItemModel.Create(data.result_info.stamina_campaign.stamina_campaign_item_list);
        public ItemModel? SRankReward { get; } = ItemModel.Create(data.result_info.srank_reward);

        /// <summary>The orders that got further.</summary>
        public RecordingOrderModel[] OrderList { get; } = Array.ConvertAll(data.result_info.order_list, order => new RecordingOrderModel(order, recordingType));

        /// <summary>The recording as others would see it.</summary>
        public RecordingSuccessModel SuccessLog => new(UserModelManager.Instance.UserCode, deck.Name, stage, ResultLog);
    }
}
