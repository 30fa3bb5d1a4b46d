/*
 * Init builds the first stage set directly as the current one, and ChangeAnimation then runs once
 * for each turn. It poses the formation points, sends students and teacher to them, and from the
 * second turn on builds the next stage set beside the current one. When the Update animation has
 * ended, ChangeBackground destroys the old set and makes the next one current. Positions pass to
 * the students through their card models, which are written first and read by Move.
 */
using System.Numerics;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Between two turns: the students change their places, the teacher comes or goes, and the stage set is replaced.</summary>
public sealed class LessonActionTurnChangeAnimation : Component
{
    // Formations by the number of students who attend
    private static readonly string[] Formations = ["Nobody", "OnePerson", "TwoPeople", "ThreePeople", "FourPeople"];

    /// <summary>The width that all formations need. On narrower ground everybody moves up.</summary>
    private const float FormationWidth = 1120;

    [Authored] private Animator formationAnimator;

    /// <summary>The places of the students, and last of the teacher.</summary>
    [Authored] private SceneObject[] formationPositions = [];

    /// <summary>Brings the next stage set in its state Update.</summary>
    [Authored] private Animator changeBackgroundAnimator;
    [Authored] private SceneObject currentBackgroundParent;
    [Authored] private SceneObject nextBackgroundParent;
    [Authored] private SceneObject currentForegroundParent;
    [Authored] private SceneObject nextForegroundParent;
    [Authored] private SceneObject hiddenLeftPosition;
    [Authored] private SceneObject hiddenRightPosition;
    [Authored] private SceneObject frontmostContent;

    /// <summary>
    /// Owns the copies on stage. During a change this still holds the old set, so CurrentAnimator
    /// and PlayBgEffect reach the new one only after ChangeBackground.
    /// </summary>
    private readonly List<LessonActionBgBase> currentBackgrounds = [];
    private readonly List<LessonActionBgBase> nextBackgrounds = [];
    private LessonActionSceneModel model = null!;
    private LessonActionTurnAnimationAsset asset = null!;

    /// <summary>Moves the present stage set, if anything does.</summary>
    public Animator? CurrentAnimator => currentBackgrounds.ConvertAll(static background => background.Animator).FindLast(static animator => animator.Exists());

    /// <summary>Sets the stage for the first turn.</summary>
    public void Init(LessonActionSceneModel model, LessonActionTurnAnimationAsset asset)
    {
        (this.model, this.asset) = (model, asset);
        Clear(currentBackgrounds);
        Clear(nextBackgrounds);
        Build(model.StageModel.NowTurnModel.Category, currentBackgrounds, currentBackgroundParent, currentForegroundParent);
    }

    /// <summary>Lets everybody walk to where the turn wants them.</summary>
    public void ChangeAnimation(LessonActionStudentCharaController[] students, LessonActionTeacherCharaController teacher, LessonActionPlayModel playModel)
    {
        var turn = asset.Find(playModel.StageModel.NowTurnModel.Category);
        var isFirst = playModel.StageModel.TurnIndex == 0;
        // With JoinLeftStudent newcomers enter from the hidden left point, the others leave to the
        // right, and isFacingLeft is false below.
        var (entry, exit) = turn.JoinLeftStudent ? (hiddenLeftPosition, hiddenRightPosition) : (hiddenRightPosition, hiddenLeftPosition);
        // Must come before the moves below, since students and teacher both read their targets
        // from formationPositions.
        Form(turn, playModel.LessonActionCardModelList.Count(static card => card.IsSuccess));
        MoveCharacters(students, playModel, entry.Place.WorldPosition, exit.Place.WorldPosition, isFirst, isFacingLeft: !turn.JoinLeftStudent);
        teacher.Move(isFirst ? entry.Place.WorldPosition : teacher.Place.WorldPosition, formationPositions[^1].Place.WorldPosition,
            hiddenLeftPosition.Place.WorldPosition, hiddenRightPosition.Place.WorldPosition);
        // In the first turn the set already stands, built by Init, so nothing is built or swapped.
        if (!isFirst)
            Build(turn.TurnCategory, nextBackgrounds, nextBackgroundParent, nextForegroundParent);
        foreach (var background in isFirst ? currentBackgrounds : nextBackgrounds)
            background.Init(playModel.ProductionType, frontmostContent);
        // The values are ignored; the swap waits for the end of the playback, and the subscription
        // goes with this component.
        if (!isFirst)
            changeBackgroundAnimator.PlayAsObservable("Update").Subscribe(static _ => { }, _ => ChangeBackground()).AddTo(this);
    }

    public void PlayBgEffect() => currentBackgrounds.ForEach(static background => background.Play());

    /// <summary>Puts the points of the formation in their places, to be read in the next line.</summary>
    private void Form(LessonActionTurnAnimationAsset.SingleTurnAnimationAsset turn, int count)
    {
        // A turn without a PositionController leaves the points unposed, and the characters go to
        // wherever these happen to be.
        formationAnimator.Animation = turn.PositionController;
        if (turn.PositionController is null)
            return;
        // The count is the index, so three attending students play ThreePeople; more than four
        // would be out of range.
        formationAnimator.Play(Formations[count], 0);
        // Applies the pose at once; otherwise the caller would read the points of the previous
        // formation.
        formationAnimator.Evaluate();
        // A parent 840 wide gives a scale of 0.75, one of 1400 stays at 1: formations are narrowed
        // but never stretched.
        formationAnimator.Place.Scale = new Vector3(MathF.Min(1, formationAnimator.Place.Parent!.Width / FormationWidth), 1, 1);
    }

    private void MoveCharacters(
        LessonActionStudentCharaController[] students, LessonActionPlayModel playModel, Vector3 entry, Vector3 exit, bool isFirst, bool isFacingLeft)
    {
        // FindAll gives a new list, so the shuffle below changes who stands where without
        // reordering the play model's cards.
        var attending = playModel.LessonActionCardModelList.FindAll(static card => card.IsSuccess);
        for (var i = 0; i < attending.Count; i++)
        {
            var other = model.AnimationRandom.Range(0, attending.Count);
            (attending[i], attending[other]) = (attending[other], attending[i]);
        }
        // Stores where everybody really stands before any card is sent, because Send falls back on
        // NowPos when it gets no starting place.
        foreach (var student in students)
            student.UpdateNowPos();
        // Those who attended the turn before walk from their present place, newcomers from the
        // entry. The index picks the formation point and, later, the timeline track.
        for (var i = 0; i < attending.Count; i++)
            Send(attending[i], attending[i].PrevJoin ? null : entry, formationPositions[i].Place.WorldPosition, i);
        // Absent students take the track numbers after the attending ones: with three of five
        // attending they get 3 and 4. In the first turn they start at the exit too, so they don't
        // cross the stage.
        var slot = attending.Count;
        foreach (var card in playModel.LessonActionCardModelList)
            if (!card.IsSuccess)
                Send(card, isFirst ? exit : null, exit, slot++);
        // Comes last, as Move reads the start, target and direction that Send has written to the
        // cards.
        foreach (var student in students)
            student.Move();

        void Send(LessonActionCardModel card, Vector3? from, Vector3 to, int place)
        {
            card.SetNowPos(from ?? card.NowPos);
            card.SetTargetPos(to);
            card.SetTrackPosIndex(place);
            card.SetisCharaLeftMoving(isFacingLeft);
        }
    }

    private void Build(TurnCategory category, List<LessonActionBgBase> backgrounds, SceneObject backgroundParent, SceneObject foregroundParent)
    {
        // Missing templates are skipped, so a gap in the asset costs one layer and not the whole
        // set.
        foreach (var template in asset.Find(category).Backgrounds.Where(static template => template.Exists()))
            backgrounds.Add(template.Copy(template.IsForeground ? foregroundParent : backgroundParent));
    }

    private void ChangeBackground()
    {
        // The old set goes first; the list then takes in the next one, which a later Clear would
        // destroy with it.
        Clear(currentBackgrounds);
        foreach (var background in nextBackgrounds)
            background.Object.Parent = background.IsForeground ? currentForegroundParent : currentBackgroundParent;
        currentBackgrounds.AddRange(nextBackgrounds);
        // Empties only the list. The helper Clear would destroy the backgrounds that have just
        // become current.
        nextBackgrounds.Clear();
        changeBackgroundAnimator.Play("Idle");
    }

    private static void Clear(List<LessonActionBgBase> backgrounds)
    {
        backgrounds.ForEach(static background => background.Object.Destroy());
        backgrounds.Clear();
    }
}
