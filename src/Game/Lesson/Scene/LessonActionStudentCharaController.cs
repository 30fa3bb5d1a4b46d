using System.Numerics;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>A card of the deck as a student of the lesson.</summary>
public sealed class LessonActionStudentCharaController : LessonActionCharaControllerBase
{
    private const float MoveTime = 0.3f;
    private const float EffectHideTime = 0.2f;

    [Authored] private LessonActionSkillBalloon skillBalloon;
    [Authored] private LessonActionSuccessResult successResult;

    /// <summary>Flies to the gauge when she does well.</summary>
    [Authored] private Particles successEffect;

    /// <summary>The effect of skills that lengthen a fever.</summary>
    [Authored] private Particles feverSkillEffect;

    private Figure figure = null!;
    private SceneObject gauge = null!;

    /// <summary>Seconds that the effect takes to the gauge.</summary>
    [Authored] public float SuccessEffectAnimationSecond { get; private set; } = 1;

    /// <summary>Her card, with its state in the present turn.</summary>
    public LessonActionCardModel Model { get; private set; } = null!;

    public override Figure SkeletonAnimation => figure;

    /// <param name="model">Her card.</param>
    /// <param name="defaultPos">The place where she stands at first.</param>
    /// <param name="template">Her figure; none if it could not be loaded.</param>
    /// <param name="gauge">The gauge to which her successes fly.</param>
    public void Init(LessonActionCardModel model, Vector3 defaultPos, Figure? template, SceneObject gauge)
    {
        if (figure.Exists())
            figure.Object.Destroy();
        (Model, this.gauge, figure) = (model, gauge, Enter(template));
        Place.WorldPosition = defaultPos;
        UpdateNowPos();
    }

    public void SetModel(LessonActionCardModel model) => Model = model;
    public void UpdateNowPos() => Model.SetNowPos(Place.WorldPosition);

    /// <summary>Moves her to where the turn wants her.</summary>
    public void Move() => MovePosition(Model.NowPos, Model.TargetPos, MoveTime, null);

    public void MovePosition(Vector3 defaultPos, Vector3 toPos, float duration, Action? endEvent) => MovePosition(defaultPos, toPos, true, duration, endEvent);

    /// <param name="defaultPos">The place where she is put at once.</param>
    /// <param name="toPos">The place to which she goes.</param>
    /// <param name="isPlayMotion">Whether she jumps; otherwise she is only moved.</param>
    /// <param name="duration">In seconds.</param>
    /// <param name="endEvent">Called when she is there.</param>
    public void MovePosition(Vector3 defaultPos, Vector3 toPos, bool isPlayMotion, float duration, Action? endEvent) =>
        MovePosition(defaultPos, toPos, isPlayMotion ? Model.IsCharaLeftMoving : null, duration, endEvent);

    public void BindingTimeline(TimelinePlayer director) =>
        BindingTimeline(director, director.Timeline?.Find("Students")?.Tracks.ElementAtOrDefault(Model.TrackPosIndex), Model.IsSuccess);

    /// <summary>Shows how well she does, and sends a spark to the gauge.</summary>
    public void SuccessEffectPlay(LessonActionPlayModel playModel)
    {
        if (!Model.IsSuccess)
            return;
        successResult.Copy(Signs).Init(Model.IsGreat, playModel.LessonMode == LessonMode.Training);
        if (playModel.LessonMode != LessonMode.Fever)
            Fly(successEffect);
        else if (playModel.IsTriggerSkillList.Exists(skill => skill.UniqueId == Model.BaseCardModel.Id && skill.MasterModel.Id == EffectType.PlusFeverGame))
            Fly(feverSkillEffect);
    }

    /// <summary>Shows the skill that speaks up in this turn.</summary>
    public void ShowTurnStart(LessonActionPlayModel playModel)
    {
        if (!Model.IsSuccess || playModel.IsJustTriggerSkillList.Find(skill => skill.UniqueId == Model.BaseCardModel.Id) is not { } own)
            return;
        skillBalloon.Copy(Signs).Init(own);
        LessonActionSceneSoundManager.Instance.PlaySe(LessonSe.lesson_002);
    }

    /// <summary>Lets the sparks of a success fly to the gauge, in a bow that is never the same.</summary>
    private void Fly(Particles effect)
    {
        effect.Object.Active = true;
        effect.Play();
        var start = effect.Object.Parent!.Place.ToWorld(Vector2.Zero);
        var end = gauge.Place.ToWorld(Vector2.Zero);
        var via = new Vector2(Between(start.X, end.X), Between(start.Y, end.Y));
        var curve = new CatmullRomSpline2D([start, via, end]);
        this.Tween(0, 1, SuccessEffectAnimationSecond, progress => effect.Place.WorldPosition = new Vector3(curve.GetValue(progress), 0))
            .Ease(Curve.Linear).InLatePass()
            .Then(effect.Stop)
            .Then(() => this.After(EffectHideTime, () => effect.Object.Active = false));

        static float Between(float a, float b) => MathF.Min(a, b) + Run.Random.Range(0f, 1f) * MathF.Abs(b - a);
    }
}
