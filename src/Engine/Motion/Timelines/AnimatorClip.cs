/*
 * Poses an animator at each moment of a timeline clip and makes the motion's timed calls. Without
 * an Animator or a Motion the clip plays as one that does nothing. Entered settles which call is
 * next; Shown poses first and then makes the calls that are due.
 */
namespace Engine;

/// <summary>Moves the animator that is bound to its track, and everything below it, as a <see cref="Clip"/> says.</summary>
public sealed class AnimatorClip : TimelineClip
{
    public Clip? Motion { get; set; }

    public override PlayedClip CreatePlayable(TimelinePlayer player, Component? target) =>
        target is Animator animator && Motion is { } motion ? new Played(animator, animator.Bind(motion)) : new PlayedClip();

    private sealed class Played(Animator animator, BoundClip clip) : PlayedClip
    {
        private const float Near = 1e-4f;

        private int nextCall;
        private float last;

        public override void Entered(float time)
        {
            clip.Begin();
            last = time;
            // After a jump into the midst, the calls up to that moment count as made; from 0 none
            // do.
            nextCall = time > 0 ? clip.CallsUpTo(Within(time)) : 0;
        }

        public override void Shown(float time)
        {
            if (!animator.Exists())
                return;
            var moment = Within(time);
            // A looping motion of 2 seconds that goes from 1.9 to 2.1 falls back to 0.1, so its
            // calls start over.
            if (moment < Within(last))
                nextCall = 0;
            last = time;
            clip.Pose(moment);
            for (var due = clip.CallsUpTo(moment + Near); nextCall < due;)
                clip.Call(nextCall++);
        }

        private float Within(float time)
        {
            var length = clip.Clip.Length;
            return clip.Clip.Loop && time > length ? time % length : MathF.Min(time, length);
        }
    }
}
