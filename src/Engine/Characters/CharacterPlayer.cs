namespace Engine;

/// <summary>
/// Plays a character's clips on two layers: the body goes from where it is through a way in to a loop, the face goes from
/// one expression to the next.
/// </summary>
public sealed class CharacterPlayer
{
    /// <summary>How long her trunk takes into a new motion, and how long head and arms do, which swing a little past their place.</summary>
    private const float BlendTime = 0.4f, SwingTime = 0.56f;

    private static readonly int Count = Enum.GetValues<CharacterParameter>().Length;

    private readonly float[] bodyBefore = new float[Count], faceBefore = new float[Count], now = new float[Count];
    private CharacterClip? via, to, loop, face;
    private float bodyTime, sinceBody = float.MaxValue, sinceFace = float.MaxValue;

    /// <summary>
    /// Starts a movement, an expression or both. The body may pass through another clip first. A start above 0 skips that,
    /// this part of the way in, and all blending.
    /// </summary>
    public void Play(CharacterClip? to, CharacterClip? loop, CharacterClip? face, float start = 0, CharacterClip? via = null)
    {
        if (to != null)
        {
            now.CopyTo(bodyBefore);
            (this.via, this.to, this.loop) = (start > 0 ? null : via, to, loop);
            bodyTime = start * to.Length;
            sinceBody = start > 0 ? float.MaxValue : 0;
        }
        if (face != null)
        {
            now.CopyTo(faceBefore);
            this.face = face;
            sinceFace = 0;
        }
    }

    /// <summary>Stands in the final state at once.</summary>
    public void Pose(CharacterClip? loop, CharacterClip? face)
    {
        (via, to, this.loop, this.face) = (null, null, loop, face);
        (bodyTime, sinceBody, sinceFace) = (0, float.MaxValue, float.MaxValue);
        loop?.Sample(0, now);
        face?.Sample(face.Length, now);
    }

    /// <summary>Moves on and writes the parameters of both layers.</summary>
    public void Advance(float time, Span<float> parameters)
    {
        bodyTime += time;
        if (via is not null && bodyTime >= via.Length)
        {
            now.CopyTo(bodyBefore);
            (bodyTime, sinceBody, via) = (bodyTime - via.Length, 0, null);
        }
        sinceBody += time;
        sinceFace += time;
        var way = to?.Length ?? 0;
        if (via is not null)
            via.Sample(bodyTime, parameters);
        else if (bodyTime < way || loop == null)
            to?.Sample(bodyTime, parameters);
        else
            loop.Sample(bodyTime - way, parameters);
        Blend(via ?? to ?? loop, bodyBefore, sinceBody, BlendTime, parameters);
        face?.Sample(face.Length, parameters);
        Blend(face, faceBefore, sinceFace, face?.Length ?? 0, parameters);
        parameters.CopyTo(now);
    }

    /// <param name="time">Since the change.</param>
    /// <param name="length">How long everything takes that doesn't swing.</param>
    private static void Blend(CharacterClip? clip, float[] before, float time, float length, Span<float> parameters)
    {
        if (clip == null || time > Math.Max(length, SwingTime + CharacterParameters.LongestLag))
            return;
        foreach (var track in clip.Tracks)
        {
            var i = (int)track.Parameter;
            var way = parameters[i] - before[i];
            var share = track.Parameter.Lag() is { } lag ? Swing((time - lag) / SwingTime) : time < length ? CharacterTrack.Ease(time / length) : 1;
            parameters[i] = track.Parameter switch
            {
                // There is nothing between two hands, nor between before and behind.
                CharacterParameter.LeftHand or CharacterParameter.RightHand or CharacterParameter.LeftDepth or CharacterParameter.RightDepth =>
                    time < length / 2 ? before[i] : parameters[i],
                // Arms take the shorter way round.
                var joint when joint.IsAngle() => before[i] + MathF.IEEERemainder(way, 360) * share,
                _ => before[i] + way * share,
            };
        }
    }

    /// <summary>From 0 to 1, a twentieth past it on the way.</summary>
    private static float Swing(float time)
    {
        var t = Math.Clamp(time, 0, 1);
        return CharacterTrack.Ease(t) + 6 * t * t * (1 - t) * (1 - t);
    }
}
