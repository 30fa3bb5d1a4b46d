/*
 * Moves students from their places on the stage to places around the teacher, holds them in a pose
 * and tells the caller once that the turn may go on. Both sealed classes call the inherited
 * Init(npcId) and then Gather, which keeps the students, their starting places and the callback
 * for the later steps. OnCharacterOut then either completes at once or, after the last turn, sends
 * the students back. OnRelease resets their order and completes if that has not happened yet.
 */
using System.Numerics;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>
/// The students gather around the teacher. They stay where it puts them, and the turn goes on before it has ended; after the
/// last turn they go back first.
/// </summary>
public abstract class LessonActionGatheringCutin : LessonActionTeacherCutin
{
    private const float MoveTime = 0.3f;
    private const float PoseTime = 0.5f;
    private const int StageOrder = -1;

    /// <summary>The places of the students.</summary>
    [Authored] private SceneObject[] spinePositionList = [];

    /// <summary>The first student's place in the order of all canvases.</summary>
    [Authored] private int order;

    private LessonActionStudentCharaController[] characterList = [];
    private Vector3[] positionList = [];
    private bool isLast;
    private Action? completeEvent;

    /// <summary>
    /// The starting places are read before any student moves, since the way back needs them.
    /// Student i takes place i and the canvas order + i, so with an order of 10 the third gets 12.
    /// There must be at least as many places as students.
    /// </summary>
    protected void Gather(LessonActionStudentCharaController[] characterList, SpineMotionType motion, bool isLast, Action completeEvent)
    {
        (this.characterList, this.isLast, this.completeEvent) = (characterList, isLast, completeEvent);
        positionList = Array.ConvertAll(characterList, static student => student.Place.WorldPosition);
        for (var i = 0; i < characterList.Length; i++)
        {
            var student = characterList[i];
            student.SetOrderInLayer(order + i);
            student.MovePosition(positionList[i], spinePositionList[i].Place.WorldPosition, false, MoveTime, () => Pose(student, motion));
        }
    }

    private static void Pose(LessonActionStudentCharaController student, SpineMotionType motion)
    {
        // Speed 0 holds the animation still at PoseTime, and Mix 0 leaves out the blend from the
        // one before.
        var pose = student.SetAnimation(0, SpineMotionName.Get(motion, isLeft: false, isBack: false), false);
        (pose.Mix, pose.Time, pose.Speed) = (0, PoseTime, 0);
    }

    /// <summary>Called by the cut-in's animation when the students leave.</summary>
    public void OnCharacterOut()
    {
        // After the last turn the callback waits for OnRelease, as the move back is given none of
        // its own.
        if (!isLast)
            Complete();
        else
            for (var i = 0; i < characterList.Length; i++)
                characterList[i].MovePosition(characterList[i].Place.WorldPosition, positionList[i], MoveTime, null);
    }

    public override void OnRelease()
    {
        Array.ForEach(characterList, static student => student.SetOrderInLayer(StageOrder));
        Complete();
    }

    private void Complete()
    {
        // Cleared before the call, so that OnRelease after OnCharacterOut does not complete twice,
        // and a callback that starts a new Gather here keeps the one it has just set.
        var complete = completeEvent;
        completeEvent = null;
        complete?.Invoke();
    }
}

public sealed class LessonActionTrainingStartCutin : LessonActionGatheringCutin
{
    public void Init(LessonActionStudentCharaController[] characterList, int npcId, bool isLast, Action completeEvent)
    {
        Init(npcId);
        Gather(characterList, SpineMotionType.Suprise, isLast, completeEvent);
    }
}

public sealed class LessonActionFeverStartCutin : LessonActionGatheringCutin
{
    [Authored] private Image image;
    [Authored] private Sprite startSprite;
    [Authored] private Sprite continueSprite;

    public void InitStart(LessonActionStudentCharaController[] characterList, int npcId, bool isLast, Action completeEvent) =>
        Init(startSprite, characterList, npcId, isLast, completeEvent);

    /// <summary>Announces a fever that goes on.</summary>
    public void InitContinue(LessonActionStudentCharaController[] characterList, int npcId, bool isLast, Action completeEvent) =>
        Init(continueSprite, characterList, npcId, isLast, completeEvent);

    private void Init(Sprite words, LessonActionStudentCharaController[] characterList, int npcId, bool isLast, Action completeEvent)
    {
        image.Sprite = words;
        Init(npcId);
        Gather(characterList, SpineMotionType.Happy, isLast, completeEvent);
    }
}
