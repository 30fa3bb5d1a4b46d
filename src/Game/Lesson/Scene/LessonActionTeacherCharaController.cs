using System.Numerics;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The teachers, of whom one leads each turn. She changes her place, or gives way to another one, out of sight.</summary>
public sealed class LessonActionTeacherCharaController : LessonActionCharaControllerBase
{
    private const float MoveTime = 0.15f;

    private readonly Dictionary<int, Figure> figures = [];

    // Where a teacher is missing, or the turn has none.
    private Figure nobody = null!;
    private int npcId;

    public override Figure SkeletonAnimation => figures.GetValueOrDefault(npcId, nobody);

    protected override void Created() => nobody = Enter(null);

    public void Init(Vector3 defaultPos, Dictionary<int, Figure> spineDict)
    {
        foreach (var figure in figures.Values)
            figure.Object.Destroy();
        figures.Clear();
        foreach (var (id, template) in spineDict)
            figures[id] = Enter(template);
        Place.WorldPosition = defaultPos;
    }

    /// <summary>Says who is next. The one before her is still seen.</summary>
    public void SetNpcId(int id) => npcId = id;

    public void SetNpcActive()
    {
        foreach (var (id, figure) in figures)
            figure.Object.Active = id == npcId;
    }

    /// <summary>Leaves the stage on her side and comes back to her place from its side.</summary>
    public void Move(Vector3 defaultPos, Vector3 toPos, Vector3 screenOutLeftPos, Vector3 screenOutRightPos)
    {
        MovePosition(defaultPos, Side(defaultPos), MoveTime, () =>
        {
            // Balloons of the teacher before her go.
            if (!SkeletonAnimation.Object.Active)
                Signs.GetAllBelow<LessonActionCharaBalloon>().ForEach(static balloon => balloon.Object.Destroy());
            SetNpcActive();
            MovePosition(Side(toPos), toPos, MoveTime, null);
        });

        Vector3 Side(Vector3 place) => place.X < 0 ? screenOutLeftPos : screenOutRightPos;
    }

    public void MovePosition(Vector3 defaultPos, Vector3 toPos, float duration, Action? completeEvent) =>
        MovePosition(defaultPos, toPos, toPos.X < defaultPos.X, duration, completeEvent);

    public void BindingTimeline(TimelinePlayer director) => BindingTimeline(director, director.Timeline?.Find("Teacher"), isJoin: true);
}
