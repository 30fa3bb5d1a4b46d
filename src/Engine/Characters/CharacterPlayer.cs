namespace Engine;

/// <summary>
/// Plays a character's clips on two layers: the body goes from where it is through a way in to a loop, the face goes from
/// one expression to the next.
/// </summary>
public sealed class CharacterPlayer
{
    private const float BlendTime = 0.4f;

    private static readonly int Count = Enum.GetValues<CharacterParameter>().Length;

    private readonly float[] bodyBefore = new float[Count], faceBefore = new float[Count], now = new float[Count];
    private CharacterClip? via, to, loop, face;
    private float bodyTime, bodyBlend = 1, faceBlend = 1;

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
            bodyBlend = start > 0 ? 1 : 0;
        }
        if (face != null)
        {
            now.CopyTo(faceBefore);
            this.face = face;
            faceBlend = 0;
        }
    }

    /// <summary>Stands in the final state at once.</summary>
    public void Pose(CharacterClip? loop, CharacterClip? face)
    {
        (via, to, this.loop, this.face) = (null, null, loop, face);
        (bodyTime, bodyBlend, faceBlend) = (0, 1, 1);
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
            (bodyTime, bodyBlend, via) = (bodyTime - via.Length, 0, null);
        }
        bodyBlend = Math.Min(1, bodyBlend + time / BlendTime);
        faceBlend = face is { Length: > 0 } ? Math.Min(1, faceBlend + time / face.Length) : 1;
        var way = to?.Length ?? 0;
        if (via is not null)
            via.Sample(bodyTime, parameters);
        else if (bodyTime < way || loop == null)
            to?.Sample(bodyTime, parameters);
        else
            loop.Sample(bodyTime - way, parameters);
        Blend(via ?? to ?? loop, bodyBefore, bodyBlend, parameters);
        face?.Sample(face.Length, parameters);
        Blend(face, faceBefore, faceBlend, parameters);
        parameters.CopyTo(now);
    }

    private static void Blend(CharacterClip? clip, float[] before, float weight, Span<float> parameters)
    {
        if (clip == null || weight >= 1)
            return;
        var eased = weight * weight * (3 - 2 * weight);
        foreach (var track in clip.Tracks)
        {
            var i = (int)track.Parameter;
            var way = parameters[i] - before[i];
            parameters[i] = track.Parameter switch
            {
                // There is nothing between two hands, nor between before and behind.
                CharacterParameter.LeftHand or CharacterParameter.RightHand or CharacterParameter.LeftDepth or CharacterParameter.RightDepth =>
                    weight < 0.5f ? before[i] : parameters[i],
                // Arms take the shorter way round.
                var joint when joint.IsAngle() => before[i] + MathF.IEEERemainder(way, 360) * eased,
                _ => before[i] + way * eased,
            };
        }
    }
}
