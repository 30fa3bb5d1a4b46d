using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The title of the chapter, with the heroine who practises.</summary>
public sealed class LessonActionStageTitleCutin : LessonActionCutinBase
{
    [Authored] private Label[] stageTitleList = [];
    [Authored] private Label characterName;
    [Authored] private LessonActionCutinHeroine heroine;

    public void Init(LessonActionSceneModel model)
    {
        heroine.Show(model.Lesson.HeroineId);
        foreach (var title in stageTitleList)
            title.Text = model.LessonData.Master?.Name ?? "";
        characterName.Text = model.HeroineMaster.FullName;
    }
}

/// <summary>A cut-in with all who take part in the lesson.</summary>
public abstract class LessonActionStudentsCutin : LessonActionCutinBase
{
    /// <summary>The heroines who take part, in the order of the deck.</summary>
    [Authored] private LessonActionCutinHeroine[] heroines = [];

    protected override void Created()
    {
        var cards = LessonModel.Instance.FindDeck().CardList;
        for (var i = 0; i < heroines.Length; i++)
            heroines[i].Show(cards[i]!.HeroineMaster.Id);
    }
}

public sealed class LessonActionStartCutin : LessonActionStudentsCutin;
public sealed class LessonActionEndCutin : LessonActionStudentsCutin;
public sealed class LessonActionGoingGreatCutin : LessonActionStudentsCutin;

public sealed class LessonActionTrainingEndCutin : LessonActionCutinBase;
public sealed class LessonActionFeverEndCutin : LessonActionCutinBase;

/// <summary>The result of a fever: the number of its games.</summary>
public sealed class LessonActionFeverResultCutin : LessonActionCutinBase
{
    [Authored] private Label feverTotalCountText;

    public void Init(int count) => feverTotalCountText.Text = $"{count}";
}

/// <summary>A cut-in with the teacher of the turn.</summary>
public abstract class LessonActionTeacherCutin : LessonActionCutinBase
{
    /// <summary>The teachers, each with her colour.</summary>
    [Authored] private SpriteList npcImageList;
    [Authored] private Image npcImage;
    [Authored] private Image npcGround;

    public void Init(int npcId) => (npcImage.Sprite, npcGround.Color) = (npcImageList.Get(npcId), npcImageList.GetColor(npcId));
}

public sealed class LessonActionHot03Cutin : LessonActionTeacherCutin;
public sealed class LessonActionFeverKeepCutin : LessonActionTeacherCutin;

/// <summary>Whether the training leads to a fever, as far as its flames tell.</summary>
public sealed class LessonActionTrainingJudgmentCutin : LessonActionCutinBase
{
    [Authored] private SceneObject flameObject;
    [Authored] private SceneObject flameParticle;

    /// <summary>Draws from the lesson's own numbers how much it tells.</summary>
    public void Init(FeverType type)
    {
        var odds = MasterModelManager.Instance.GetLessonTrainingJudgment(type);
        var drawn = LessonModel.Instance.LogicRandom.Range(1, odds.GetWeightSum);
        Show(drawn <= odds.EffectAWeight ? 0 : drawn <= odds.EffectAWeight + odds.EffectBWeight ? 1 : 2);
    }

    public void DebugInit(DebugLessonCutInType type) => Show(type - DebugLessonCutInType.TrainingJudgmentA);

    private void Show(int flames) => (flameObject.Active, flameParticle.Active) = (flames > 0, flames > 1);
}
