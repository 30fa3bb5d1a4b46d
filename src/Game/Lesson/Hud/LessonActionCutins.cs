using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>What is practised, and with whom.</summary>
public sealed class LessonActionStageTitleCutin : LessonActionCutinBase
{
    [Authored] private Label[] stageTitleList = [];
    [Authored] private Label characterName;

    public void Init(LessonActionSceneModel model)
    {
        foreach (var title in stageTitleList)
            title.Text = model.LessonData.Master?.Name ?? "";
        characterName.Text = model.HeroineMaster.FullName;
    }
}

public sealed class LessonActionStartCutin : LessonActionCutinBase;
public sealed class LessonActionEndCutin : LessonActionCutinBase;
public sealed class LessonActionGoingGreatCutin : LessonActionCutinBase;
public sealed class LessonActionTrainingEndCutin : LessonActionCutinBase;
public sealed class LessonActionFeverEndCutin : LessonActionCutinBase;

/// <summary>How many games the fever had.</summary>
public sealed class LessonActionFeverResultCutin : LessonActionCutinBase
{
    [Authored] private Label feverTotalCountText;

    public void Init(int count) => feverTotalCountText.Text = $"{count}";
}

public sealed class LessonActionHot03Cutin : LessonActionCutinBase
{
    public void Init(int npcId) { }
}

public sealed class LessonActionFeverKeepCutin : LessonActionCutinBase
{
    public void Init(int npcId) { }
}

/// <summary>Whether the training leads to a fever, as far as its flames tell.</summary>
public sealed class LessonActionTrainingJudgmentCutin : LessonActionCutinBase
{
    public void Init(FeverType type) { }
    public void DebugInit(DebugLessonCutInType type) { }
}

/// <summary>The students gather around the teacher. They stay where it puts them, and the turn goes on before it has ended.</summary>
public sealed class LessonActionTrainingStartCutin : LessonActionCutinBase
{
    private Action? completeEvent;

    public void Init(LessonActionStudentCharaController[] characterList, int npcId, bool isLast, Action completeEvent) => this.completeEvent = completeEvent;
    public override void OnRelease() => completeEvent?.Invoke();
}

/// <inheritdoc cref="LessonActionTrainingStartCutin"/>
public sealed class LessonActionFeverStartCutin : LessonActionCutinBase
{
    private Action? completeEvent;

    public void InitStart(LessonActionStudentCharaController[] characterList, int npcId, bool isLast, Action completeEvent) => this.completeEvent = completeEvent;
    public void InitContinue(LessonActionStudentCharaController[] characterList, int npcId, bool isLast, Action completeEvent) => this.completeEvent = completeEvent;
    public override void OnRelease() => completeEvent?.Invoke();
}
