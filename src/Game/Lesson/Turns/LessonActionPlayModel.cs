using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>
/// A turn as it was computed, for the lesson's scene to play. Nothing changes it afterwards, but for the turns that follow on
/// the list of its stage.
/// </summary>
public sealed class LessonActionPlayModel
{
    /// <summary>The cards of the deck as they did in this turn.</summary>
    public List<LessonActionCardModel> LessonActionCardModelList { get; } = [];

    public int Tension { get; private set; }
    public int TrainingPoint { get; private set; }
    public int FeverRatePoint { get; private set; }
    public int FeverGamePoint { get; private set; }

    /// <summary>Fever games that skills added in this turn.</summary>
    public int AddFeverGamePoint { get; private set; }
    public int NowFeverCount { get; private set; }
    public bool BecomeTensionMax { get; private set; }

    // All that the lesson has brought so far
    public ItemModel[] ObtainPieceList { get; private set; } = [];
    public LessonRewardItemModel[] DropItemList { get; private set; } = [];
    public LessonRewardItemModel[] DropEventItemList { get; private set; } = [];
    public LessonDropRequestModel[] DropRequestList { get; private set; } = [];

    public LessonMode LessonMode { get; private set; }
    public ModeType ModeType { get; private set; }
    public FeverType FeverType { get; private set; }

    /// <summary>The counts of the run of lessons, with this turn.</summary>
    public LessonCounts Counts { get; set; }

    /// <summary>The stage as it was in this turn; its list of turns goes on to the end of the lesson.</summary>
    public LessonActionStageModel StageModel { get; private set; } = null!;

    // Decisions at the end of the turn; 0 where there is none
    public LessonMode NextLessonMode { get; set; }
    public ModeType NextModeType { get; set; }
    public FeverType NextFeverType { get; set; }
    public int NextFeverGamePoint { get; set; }

    /// <summary>The games of the fever that ended with this turn.</summary>
    public int FeverTotalCount { get; set; }

    /// <summary>The effects of skills that last.</summary>
    public List<LessonActionPlaySkillModel> IsTriggerSkillList { get; private set; } = [];

    /// <summary>The skill effects that began in this turn.</summary>
    public List<LessonActionPlaySkillModel> IsJustTriggerSkillList { get; } = [];

    // The link bonus that learnt something in this turn, before and after
    public LinkBonusModel? BeforeLinkBonus { get; private set; }
    public LinkBonusModel? AfterLinkBonus { get; private set; }

    public LessonProductionType ProductionType { get; set; }
    public LessonBgm BgmType { get; set; } = LessonBgm.None;

    /// <summary>Lines for the beginning of the turn.</summary>
    public List<string> StartLessonLogStrList { get; } = [];

    /// <summary>Lines for its end.</summary>
    public List<string> EndLessonLogStrList { get; } = [];

    /// <summary>Takes down how the lesson stands, and begins to count the added fever games anew.</summary>
    public void SetLessonSceneModel(LessonActionSceneModel lessonSceneModel)
    {
        var now = lessonSceneModel;
        (Tension, TrainingPoint, FeverRatePoint) = (now.Tension, now.TrainingPoint, now.FeverRatePoint);
        (FeverGamePoint, AddFeverGamePoint, NowFeverCount) = (now.FeverGamePoint, now.AddFeverGamePoint, now.NowFeverCount);
        now.ResetAddFeverGameCount();
        BecomeTensionMax = now.BecomeTensionMax;
        ObtainPieceList = Array.ConvertAll(now.ObtainPieceList, static piece => new ItemModel(piece.Type, piece.Id, piece.Quantity));
        (DropItemList, DropEventItemList, DropRequestList) = ([.. now.DropItemList], [.. now.DropEventItemList], [.. now.DropRequestList]);
        (LessonMode, ModeType, FeverType) = (now.LessonMode, now.ModeType, now.FeverType);
        StageModel = now.StageModel.Copy();
    }

    /// <summary>Takes over what still lasts from the turn before.</summary>
    public void SetTriggerSkill(List<LessonActionPlaySkillModel> skillList) => IsTriggerSkillList =
        [.. skillList.Where(static skill => skill.TurnCount > 1).Select(static skill => skill with { TurnCount = skill.TurnCount - 1 })];

    public void AddTriggerSkill(long uniqueId, LessonSkillModel skill)
    {
        foreach (var effect in skill.Master.EffectList)
        {
            if (effect.Id == EffectType.None)
                continue;
            var active = new LessonActionPlaySkillModel(skill.Id, skill.Name, uniqueId, skill.Level, effect, effect.Turn);
            IsTriggerSkillList.Add(active);
            IsJustTriggerSkillList.Add(active);
        }
    }

    public void RemoveTriggerSkill(EffectType effect)
    {
        IsTriggerSkillList.RemoveAll(skill => skill.MasterModel.Id == effect);
        IsJustTriggerSkillList.RemoveAll(skill => skill.MasterModel.Id == effect);
    }

    /// <summary>The lasting skills with this effect.</summary>
    public LessonActionPlaySkillModel[] GetLessonSkillList(EffectType effect) =>
        [.. IsTriggerSkillList.Where(skill => skill.MasterModel.Id == effect)];

    /// <summary>The lasting skills with this effect that reach a card.</summary>
    public LessonActionPlaySkillModel[] GetLessonSkillList(EffectType effect, LessonActionCardModel cardModel) =>
        [.. IsTriggerSkillList.Where(skill => skill.MasterModel.Id == effect && skill.Reaches(cardModel))];

    public void SetBeforeLinkBonus(LinkBonusModel linkBonus) => BeforeLinkBonus = new LinkBonusModel(linkBonus);
    public void SetAfterLinkBonus(LinkBonusModel linkBonus) => AfterLinkBonus = new LinkBonusModel(linkBonus);
}
