using BRIO.Menu.Recording;

namespace BRIO;

/// <summary>
/// A heroine's card with everything that follows from it: one that a player owns, or a preview of one. The player's own
/// ones are shared by all decks and screens.
/// </summary>
public partial class CardModel
{
    public const int MaxStep = 5;

    private List<long> reserveCardIdList = [];

    /// <summary>A card that the server knows.</summary>
    /// <param name="data">Its state.</param>
    /// <param name="isMine">Whether what the player has reached with the heroine counts for it.</param>
    public CardModel(Api.Common.CardData data, bool isMine)
    {
        IsMine = isMine;
        SetData(data);
    }

    /// <summary>A preview of a card, new or with all that it can reach.</summary>
    public CardModel(int cardMasterId, long id, bool isMax, bool isReserve)
    {
        (Id, IsMax, IsReserve) = (id, isMax, isReserve);
        RefreshMaster(cardMasterId);
        Level = isMax ? RarityMaster.MaxLevel : 1;
        Overlimit = isMax ? RarityMaster.MaxOverlimit : 0;
        Parameter = isMax ? GetMaxParameter() : CardMaster.InitialParameter;
        Intimacy = isMax ? RarityMaster.MaxIntimacy : 0;
        IsBlooming = isMax;
        Step = isMax ? MasterModelManager.Instance.GetStepup(CardMaster.StepId)!.MaxStep : 0;
        ProperList = Array.ConvertAll(CardMaster.ProperIdList,
            proper => new ProperModel(proper, isMax || CardMaster.InitialProperIdList.Contains(proper)));
        LessonSkill = new LessonSkillModel(CardMaster.LessonSkillId, isMax);
        RecordingSkillList = [.. CardMaster.RecordingSkillidList.Select((skill, i) => new RecordingSkillModel(skill, isMax, i - 1))];
    }

    public CardModel(int cardMasterId, bool isMax, bool isBlooming, bool isChangeImage) : this(cardMasterId, 0, isMax, isReserve: false) =>
        (IsBlooming, IsChangeImage) = (isBlooming, isChangeImage);

    /// <summary>Shares the other card's skills, aptitudes and copies.</summary>
    public CardModel(CardModel model)
    {
        (Id, CardMasterId, IsMine, IsMax) = (model.Id, model.CardMasterId, model.IsMine, model.IsMax);
        (CardMaster, HeroineMaster, RarityMaster) = (model.CardMaster, model.HeroineMaster, model.RarityMaster);
        (Level, Exp, Overlimit, Step, Intimacy) = (model.Level, model.Exp, model.Overlimit, model.Step, model.Intimacy);
        (Parameter, ProperList, LessonSkill, RecordingSkillList) = (model.Parameter, model.ProperList, model.LessonSkill, model.RecordingSkillList);
        (IsChangeImage, IsBlooming, BloomingCount, GetAt) = (model.IsChangeImage, model.IsBlooming, model.BloomingCount, model.GetAt);
        reserveCardIdList = model.reserveCardIdList;
    }

    /// <summary>The server's; 0 for previews.</summary>
    public long Id { get; set; }
    public int CardMasterId { get; set; }
    public int Level { get; set; }
    public int Exp { get; set; }

    /// <summary>Limit breaks done.</summary>
    public int Overlimit { get; set; }

    /// <summary>Steps done on the step-up board.</summary>
    public int Step { get; set; }

    public ParameterModel Parameter { get; set; } = new();
    public int Intimacy { get; set; }

    /// <summary>All aptitudes, those not yet learnt included.</summary>
    public ProperModel[] ProperList { get; set; } = [];

    /// <summary>Whether it shows its second picture, which only a card in bloom can.</summary>
    public bool IsChangeImage { get; set; }
    public bool IsBlooming { get; set; }
    public int BloomingCount { get; set; }

    /// <summary>When the player got it.</summary>
    public long GetAt { get; set; }

    public LessonSkillModel LessonSkill { get; set; } = null!;
    public RecordingSkillModel[] RecordingSkillList { get; set; } = [];

    public CardMasterModel CardMaster { get; private set; } = null!;
    public HeroineMasterModel HeroineMaster { get; private set; } = null!;
    public CardRarityMasterModel RarityMaster { get; private set; } = null!;

    public bool IsMine { get; set; }

    /// <summary>A preview with all that the card can reach.</summary>
    public bool IsMax { get; set; }

    /// <summary>A preview of a copy that the player holds inside the card.</summary>
    public bool IsReserve { get; set; }

    // Notes on the card by the list that was sorted last. They mean nothing to others.

    /// <summary>An event that runs rewards one of its aptitudes.</summary>
    public bool HasEventBonus { get; set; }
    public RecordingCutParameterModel? RecordingCutParam { get; set; }
    public int RecordingProperMatchCount { get; set; }
    public bool IsFollow { get; private set; }

    public void SetFollowFlg(bool isFollow) => IsFollow = isFollow;

    public void SetData(Api.Common.CardData data)
    {
        RefreshMaster(data.master_id);
        (Id, Level, Overlimit, Exp) = (data.id, data.level, data.overlimit, data.exp);
        reserveCardIdList = [.. data.reserve_card_ids];
        Parameter = new ParameterModel(data.parameters);
        (Intimacy, IsChangeImage, IsBlooming) = (data.intimacy, data.is_change_image, data.is_blooming);
        (Step, GetAt) = (data.tree_step - 1, data.get_at);
        ProperList =
        [
            .. CardMaster.InitialProperIdList.Select(static id => new ProperModel(id, true)),
            .. CardMaster.AdditionalProperIdList.Select((id, i) => new ProperModel(id, data.proper_unlock_list.ElementAtOrDefault(i))),
        ];
        LessonSkill = new LessonSkillModel(CardMaster.LessonSkillId, data.lesson_actor_skill);
        RecordingSkillList = [.. CardMaster.RecordingSkillidList.Select((id, i) =>
            new RecordingSkillModel(id, data.actor_skill_list.ElementAtOrDefault(i) ?? new(), i - 1))];
    }

    /// <summary>Takes the rows of another card.</summary>
    public void RefreshMaster(int cardMasterId)
    {
        var master = MasterModelManager.Instance;
        CardMasterId = cardMasterId;
        CardMaster = master.GetCard(cardMasterId)!;
        HeroineMaster = master.GetHeroine(CardMaster.HeroineId)!;
        RarityMaster = master.GetRarityMaster(CardMaster.Rarity)!;
    }

    // The copies of it that the player holds inside the card

    public bool HasReserve => ReserveCount > 0;
    public int ReserveCount => reserveCardIdList.Count;

    /// <summary>The ids of the first copies; of all with -1.</summary>
    public long[] GetReserveCardIdList(int count) => [.. count == -1 ? reserveCardIdList : reserveCardIdList.Take(count)];

    public CardModel[] CreateReserveCardList() => [.. reserveCardIdList.Select(id => new CardModel(CardMasterId, id, false, false))];
    public CardModel CreateReserveCard() => new(CardMasterId, 0, false, true);

    /// <summary>Drops one copy; all with -1.</summary>
    public void RemoveReserveCard(long id)
    {
        if (id == -1)
            reserveCardIdList.Clear();
        else
            reserveCardIdList.Remove(id);
    }

    public void RemoveReserveCardList(long[] ids) => reserveCardIdList = [.. reserveCardIdList.Except(ids)];
}
