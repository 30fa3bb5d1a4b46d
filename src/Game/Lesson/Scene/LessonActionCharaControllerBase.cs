using System.Numerics;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Somebody on the lesson's stage: a little figure that walks, plays the turn's timeline and speaks in balloons.</summary>
public abstract class LessonActionCharaControllerBase : Component
{
    private const float ShadowHeight = 300;
    private const float WaitTime = 3.2f;

    /// <summary>Moves her while a turn is played, seen from where she stands. Her figure and all that belongs to her hang here.</summary>
    [Authored] private Animator positionAnimator;

    /// <summary>Stays on the ground.</summary>
    [Authored] private SceneObject shadow;

    /// <summary>Over all figures.</summary>
    [Authored] private SceneObject signs;
    [Authored] private LessonActionCharaBalloon balloon;

    /// <summary>The place of her figure in the order of all canvases.</summary>
    [Authored] private int order;

    private Tween? walk;

    protected SceneObject Signs => signs;

    /// <summary>The figure that is seen.</summary>
    public abstract Figure SkeletonAnimation { get; }

    protected override void LateUpdated()
    {
        var offset = positionAnimator.Place.Offset;
        (shadow.Place.Offset, shadow.Place.Zoom) = (offset with { Y = 0 }, 1 - MathF.Min(offset.Y / ShadowHeight, 0.5f));
    }

    public FigurePlay SetAnimation(int index, string animName, bool loop) => SkeletonAnimation.Play(animName, loop, index);
    public FigurePlay AddAnimation(int index, string animName, bool loop, float delay) => SkeletonAnimation.Queue(animName, loop, index, delay);

    public void SetOrderInLayer(int order) => SkeletonAnimation.Canvas.Order = order;

    /// <summary>Says something after some seconds.</summary>
    public void SetSpeechBalloon(string balloonStr, float delay) => balloon.Copy(signs).View(balloonStr, delay);

    /// <summary>Jumps from one place on the stage to another.</summary>
    /// <param name="defaultPos">The place where she is put at once.</param>
    /// <param name="toPos">The place to which she goes.</param>
    /// <param name="isLeft">Whether she looks to the left; without it, she is only moved.</param>
    /// <param name="duration">In seconds.</param>
    /// <param name="endEvent">Called when she is there.</param>
    protected void MovePosition(Vector3 defaultPos, Vector3 toPos, bool? isLeft, float duration, Action? endEvent)
    {
        walk?.Stop();
        Place.WorldPosition = InDepth(defaultPos);
        if (isLeft is { } left)
        {
            SetAnimation(0, SpineMotionName.Get(SpineMotionType.Jump, left, isBack: false), false);
            // Each figure begins at another time, so that not all of them blink at once.
            AddAnimation(0, SpineMotionName.Get(SpineMotionType.Wait, left, isBack: false), true, 0).Time = Run.Random.Range(0, WaitTime);
        }
        walk = this.MoveWorldTo(InDepth(toPos), duration);
        if (endEvent is not null)
            walk.Then(endEvent);
    }

    /// <summary>A figure that stands farther up stands farther away.</summary>
    private static Vector3 InDepth(Vector3 place) => place with { Z = place.Y };

    /// <summary>Gives her what the timeline has for her; who does not take part gets nothing of it.</summary>
    /// <param name="director">Plays the timeline.</param>
    /// <param name="group">Her tracks in it.</param>
    /// <param name="isJoin">Whether she takes part.</param>
    protected void BindingTimeline(TimelinePlayer director, TimelineTrack? group, bool isJoin)
    {
        if (group?.Find("SkeletonAnimationTrack") is { } motions)
            director.Bind(motions, isJoin ? SkeletonAnimation : null);
        if (group?.Find("CharacterTransformTrack") is { } places)
            director.Bind(places, isJoin ? positionAnimator : null);
        if (group?.Find("Effect") is not { } effects)
            return;
        director.Mute(effects, !isJoin);
        foreach (var clip in effects.Tracks.SelectMany(static track => track.Clips).OfType<EffectClip>())
            director.Supply(clip.On, isJoin ? SkeletonAnimation.Object : null);
    }

    /// <summary>A copy of a figure; where none could be loaded, there is nobody to be seen.</summary>
    protected Figure Enter(Figure? template)
    {
        var place = positionAnimator.Object;
        var figure = template.Exists() ? template.Copy(place) : new SceneObject("Nobody") { Parent = place }.Add<Figure>();
        figure.Canvas.Order = order;
        return figure;
    }
}
