using BRIO.Menu.Event;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>
/// The values of a lesson's result screen: the server's answer, beside how the player stood before it, which the session
/// adds while it still knows.
/// </summary>
public sealed class LessonActionResultModel
{
    public int ProductId { get; private set; }
    public bool IsEvent { get; private set; }

    // The player, before and after
    public int BeforeUserRank { get; set; }
    public int UserRank { get; private set; }
    public int BeforeUserExp { get; set; }
    public int UserExp { get; private set; }
    public int BeforeNextExp { get; set; }
    public int NextExp { get; private set; }
    public int BeforeLpMax { get; set; }
    public Api.Common.StaminaData Lp { get; private set; } = new();
    public int BeforeRpMax { get; set; }
    public Api.Common.StaminaData Rp { get; private set; } = new();
    public int BeforeFollowMax { get; set; }
    public int FollowMax { get; private set; }
    public int BeforeSubCastMax { get; set; }
    public int SubCastMax { get; set; }

    /// <summary>The experience, as a part of a rank; whole ranks that were gained are added.</summary>
    public float BeforeExpRate => BeforeNextExp == 0 ? 0 : (float)BeforeUserExp / BeforeNextExp;
    public float ExpRate => UserRank - BeforeUserRank + (NextExp == 0 ? 0 : (float)UserExp / NextExp);

    // The deck, the pieces and the links
    public LessonActionCardModel[] BeforeCardList { get; set; } = [];
    public LessonActionCardModel[] CardList { get; private set; } = [];

    /// <summary>All four kinds, in the same order before and after.</summary>
    public ItemModel[] BeforePieceList { get; set; } = [];
    public ItemModel[] PieceList { get; private set; } = [];
    public int[] BeforePieceQuantities => Array.ConvertAll(BeforePieceList, static piece => piece.Quantity);
    public int[] PieceQuantities => Array.ConvertAll(PieceList, static piece => piece.Quantity);

    /// <summary>The pieces that the lesson has brought, by their kind.</summary>
    public ItemModel[] DropPieceList =>
        [.. BeforePieceList.Zip(PieceList, static (before, after) => new ItemModel(before.Type, before.Id, after.Quantity - before.Quantity))];

    public LinkBonusModel[] BeforeLinkBonusList { get; private set; } = [];

    /// <summary>The link bonuses that worked in the lesson.</summary>
    public LinkBonusModel[] InvokeLinkBonusList { get; private set; } = [];

    /// <summary>The link bonus that the lesson has opened.</summary>
    public LinkBonusModel? UnlockedLinkBonus => Array.Find(BeforeLinkBonusList, before =>
        before.Level == 0 && Array.Exists(InvokeLinkBonusList, link => link.Id == before.Id && link.Level > 0));

    // The chapter
    public int BeforeTurnTotal { get; set; }
    public int TurnTotal { get; set; }
    public LessonActionMissionModel[] MissionList { get; private set; } = [];
    public bool IsAllMissionComplete => Array.TrueForAll(MissionList, static mission => mission.IsServerCompleted);

    // Missions that this lesson has completed
    public bool IsAllMissionJustComplete => Array.TrueForAll(MissionList, static mission => mission.IsJustComplete);
    public LessonActionMissionModel[] CompletedMissions => Array.FindAll(MissionList, static mission => mission.IsJustComplete);
    public ItemModel? StageCompleteReward { get; private set; }
    public bool HasMissionReward => StageCompleteReward is not null || CompletedMissions.Length > 0;
    public int UnlockLessonChapterNo { get; private set; }
    public int UnlockRecordingId { get; private set; }

    /// <summary>The lessons and recordings that it has opened.</summary>
    public IEnumerable<LessonUnlockedWork> FindUnlockedWorks(LessonActionSceneModel lesson)
    {
        var master = MasterModelManager.Instance;
        if (UnlockLessonChapterNo != 0)
            yield return new("以下のレッスンが解放されました。", master.GetProduct(ProductId)?.Name, UnlockLessonChapterNo, lesson.HeroineMaster.FullName);
        if (UnlockRecordingId != 0)
            yield return new("以下の収録が解放されました。",
                master.GetProduct(IsEvent ? UnlockRecordingId : master.GetRecording(UnlockRecordingId)?.ProductId ?? 0)?.Name, lesson.Lesson.ChapterId, null);
    }

    /// <summary>The lesson may be repeated.</summary>
    public bool IsRetry { get; private set; }

    // Other rewards
    public List<LessonActionObtainItemModel> NormalObtainItemList { get; } = [];
    public ItemModel[] DropRequestList { get; private set; } = [];
    public ItemModel[] GiftItemList { get; private set; } = [];
    public ItemModel[] RankUpRewardList { get; private set; } = [];
    public int StaminaCampaignTotalPoint { get; private set; }
    public ItemModel[] StaminaCampaignItemList { get; private set; } = [];
    public int NextStaminaCampaignPoint { get; private set; }
    public ItemModel? NextStaminaCampaignItem { get; private set; }

    /// <summary>A campaign gave more experience.</summary>
    public bool IsBonus { get; private set; }

    public void Init(Api.CommonLesson.ResultData data, int productId, int lessonId, int chapterId, int heroineId, bool isEvent)
    {
        (ProductId, IsEvent, IsRetry) = (productId, isEvent, data.is_retry);
        SetPlayer(data.rank, data.exp, data.next_exp, data.lp, data.rp, data.follow_max);
        SetPossessions(data.card_list, data.piece_list, data.link_bonus_list, data.stage_reward, data.rank_up_reward_list);
        (BeforePieceList, GiftItemList) = (ItemModel.Create(data.before_piece_list), ItemModel.Create(data.gift_item_list));
        MissionList = Array.ConvertAll(data.mission_list,
            mission => new LessonActionMissionModel(mission, mission.just_complete, lessonId, heroineId, chapterId, isEvent));
        SetCampaigns(data.stamina_campaign, data.campaign, lessonId);
        NormalObtainItemList.AddRange(data.drop_item_list.Select(static drop => new LessonActionObtainItemModel(new ItemModel(drop), drop.drop_rank)));
        NormalObtainItemList.AddRange(data.drop_request_list.Select(static drop => new LessonActionObtainItemModel(new ItemModel(drop), drop.drop_rank)));
        DropRequestList = ItemModel.Create(data.drop_request_list);
        (UnlockLessonChapterNo, UnlockRecordingId) = (data.unlock_lesson_chapter_number, data.unlock_recording_id);
    }

    /// <summary>Takes the result of the tutorial's lesson.</summary>
    public void Init(Api.TutorialLessonResult.Answer data, int productId)
    {
        ProductId = productId;
        SetPlayer(data.rank, data.exp, data.next_exp, data.lp, data.rp, data.follow_max);
        SetPossessions(data.card_list, data.piece_list, data.link_bonus_list, data.stage_reward, data.rank_up_reward_list);
        MissionList = Array.ConvertAll(data.mission_list, static mission => new LessonActionMissionModel(mission));
        NormalObtainItemList.AddRange(data.drop_item_list.Select(static drop => new LessonActionObtainItemModel(new ItemModel(drop), drop.drop_rank)));
    }

    /// <summary>Takes the result of all lessons that went on while the player was away.</summary>
    public void Init(Api.LessonAutoResult.Answer data, int productId, int lessonId, int chapterId, int heroineId, bool isEvent)
    {
        (ProductId, IsEvent) = (productId, isEvent);
        SetPlayer(data.rank, data.exp, data.next_exp, data.lp, data.rp, data.follow_max);
        SetPossessions(data.card_list, data.piece_list, data.link_bonus_list, data.stage_reward, data.rank_up_reward_list);
        MissionList = Array.ConvertAll(data.mission_list,
            mission => new LessonActionMissionModel(mission, mission.just_complete, lessonId, heroineId, chapterId, isEvent));
        SetCampaigns(data.stamina_campaign, data.campaign, lessonId);
        DropRequestList = ItemModel.Create(data.drop_request_list);
        (UnlockLessonChapterNo, UnlockRecordingId) = (data.unlock_lesson_chapter_number, data.unlock_recording_id);
    }

    /// <summary>Keeps copies.</summary>
    public void SetBeforeLinkBonusList(IEnumerable<LinkBonusModel> linkBonusList) =>
        BeforeLinkBonusList = [.. linkBonusList.Select(static bonus => new LinkBonusModel(bonus))];

    private void SetPlayer(int rank, int exp, int nextExp, Api.Common.StaminaData lp, Api.Common.StaminaData rp, int followMax) =>
        (UserRank, UserExp, NextExp, Lp, Rp, FollowMax) = (rank, exp, nextExp, lp, rp, followMax);

    private void SetPossessions(
        Api.Common.CardData[] cards, Api.Common.ItemData[] pieces, Api.Common.LinkBonusData[] links,
        Api.Common.ItemData stageReward, Api.Common.ItemData[] rankUpRewards)
    {
        CardList = Array.ConvertAll(cards, static card => new LessonActionCardModel(new CardModel(card, isMine: true)));
        InvokeLinkBonusList = Array.ConvertAll(links, static link => new LinkBonusModel(link));
        (PieceList, StageCompleteReward, RankUpRewardList) = (ItemModel.Create(pieces), ItemModel.Create(stageReward), ItemModel.Create(rankUpRewards));
    }

    private void SetCampaigns(Api.Common.StaminaCampaignData stamina, Api.Common.CampaignData campaign, int lessonId)
    {
        (StaminaCampaignTotalPoint, StaminaCampaignItemList) =
            (stamina.stamina_campaign_total_point, ItemModel.Create(stamina.stamina_campaign_item_list));
        if (stamina.next_stamina_campaign is { stamina_campaign_point: > 0 } next)
            (NextStaminaCampaignPoint, NextStaminaCampaignItem) = (next.stamina_campaign_point, ItemModel.Create(next.stamina_campaign_item));

        // The price of the next lesson
        if (StaminaReduceCampaignModel.Create(campaign.stamina_reduce_campaign_list) is { Length: > 0 } reductions)
            LessonModel.Instance.Lesson.LessonStageModel.SetStaminaRedueCampaign(Array.Find(reductions, reduction => reduction.LessonId == lessonId));
        IsBonus = campaign.exp_campaign_list.Length > 0;
    }
}

/// <summary>A mission as it stands after a lesson.</summary>
public sealed class LessonActionMissionModel : LessonMissionModel
{
    public LessonActionMissionModel(Api.TutorialLessonResult.Answer.MissionData data) : base(data) =>
        (IsServerCompleted, IsJustComplete) = (data.is_completed, data.just_complete);

    public LessonActionMissionModel(Api.CommonLesson.MissionData data, bool isJustComplete, int lessonId, int heroineId, int chapterId, bool isEvent)
        : base(data, lessonId, heroineId, chapterId, isEvent) => (IsServerCompleted, IsJustComplete) = (data.is_completed, isJustComplete);

    /// <summary>Whether the server holds the mission to be complete, whatever its numbers are.</summary>
    public bool IsServerCompleted { get; }

    /// <summary>This lesson has completed the mission.</summary>
    public bool IsJustComplete { get; }
}

/// <param name="Message">The message for the player.</param>
/// <param name="Title">The work.</param>
/// <param name="ChapterNo">0 for none.</param>
/// <param name="HeroineName">The heroine whose chapter it is, if it is somebody's.</param>
public sealed record LessonUnlockedWork(string Message, string? Title, int ChapterNo, string? HeroineName);

/// <summary>Something that a lesson dropped, and how rare it is.</summary>
public sealed record LessonActionObtainItemModel(ItemModel ItemModel, int DropRank);
