using BRIO.Menu.Lesson.LessonAction;

namespace BRIO;

// Tables from which the lesson engine draws. Rates are thousandths; weights are shares among the rows or fields drawn from together,
// in the order in which they are written.

/// <summary>How the normal mode rises and falls.</summary>
public sealed partial record LessonStateMasterModel(int Id, LessonActionConfig.ModeType NowState, LessonActionConfig.ModeType NextState, int Rate);

/// <summary>How often a card takes part, and how often greatly, and what tension it then brings.</summary>
public sealed partial record LessonSuccessRateMasterModel(
    int Id, LessonActionConfig.LessonMode Mode, LessonActionConfig.LessonAffinity Affinity,
    int JoinRate, int JoinPoint, int SuccessRate, int SuccessPoint);

/// <summary>Which fever follows a training, once its gauge has reached the threshold.</summary>
public sealed partial record LessonFeverMasterModel(
    int Id, // a ModeType
    int Level, int Threshold, int Fever0, int Fever1, int Fever2, int Fever3)
{
    public int GetWeightSum => Fever0 + Fever1 + Fever2 + Fever3;
}

/// <summary>Draws how long a fever lasts.</summary>
public sealed partial record LessonFeverGameMasterModel(
    int Id, LessonActionConfig.FeverType State,
    int ContinueType, // a LessonFeverContinueEffectMasterModel
    int Rate);

/// <summary>How likely a fever goes on when its games run out.</summary>
public sealed partial record LessonFeverContinueMasterModel(LessonActionConfig.FeverType State, int Rate);

public sealed partial record LessonFeverContinueEffectMasterModel(
    int Id, int Game,
    int Weight); // thousandths: how likely it is celebrated

/// <summary>The experience of a link bonus for a turn with so many great successes.</summary>
public sealed partial record LessonLinkBonusExpMasterModel(int Id, int SuccessCount, int Exp);

/// <summary>How something that happened in a turn is shown. The first of a mode that happened counts.</summary>
public sealed partial record LessonProductionMasterModel(
    int Id, LessonActionConfig.LessonMode Mode, LessonActionConfig.LessonProductionTriggerType TriggerType, int Order,
    int ProductionNoneWeight, int ProductionAWeight, int ProductionBWeight, int ProductionCWeight, int ProductionCutInWeight)
{
    public int GetWeightSum => ProductionNoneWeight + ProductionAWeight + ProductionBWeight + ProductionCWeight + ProductionCutInWeight;
}

/// <summary>How strongly the judgment of a training hints at the fever to come.</summary>
public sealed partial record LessonTrainingJudgmentMasterModel(
    int Id, LessonActionConfig.FeverType Mode, int EffectAWeight, int EffectBWeight, int EffectCWeight)
{
    public int GetWeightSum => EffectAWeight + EffectBWeight + EffectCWeight;
}
