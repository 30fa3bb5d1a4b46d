using System.Numerics;
using Quill;

namespace BRIO;

/// <summary>Where she looks. Points are from -1 to 1 to the right and up.</summary>
partial class Live2DCharaController
{
    private Vector2 lookTargetBasicPos;
    private Vector2 lookTargetAdditionalPos;
    private FaceWavingInfo? usingFaceWavingInfo;
    private bool isFaceWaving;
    private (Vector2 From, Vector2 To, float Time)? drift;

    /// <summary>How her head drifts around the point that she looks at.</summary>
    public sealed class FaceWavingInfo
    {
        public float Intensity { get; set; }

        /// <summary>Seconds for one drift.</summary>
        public float Duration { get; set; } = 0.01f;

        public float XRadiusRate { get; set; } = 1;
        public float YRadiusRate { get; set; } = 1;

        public Vector2 GetRandomPos()
        {
            var x = Run.Random.Range(-XRadiusRate, XRadiusRate) * Intensity;
            return new Vector2(x, Run.Random.Range(-YRadiusRate, YRadiusRate) * Intensity);
        }
    }

    public SceneObject? LookTarget { get => Chara.LookTarget; set => Chara.LookTarget = value; }

    /// <param name="angle">In degrees clockwise from above.</param>
    /// <param name="rate">How far she looks in that direction.</param>
    public void SetLookAngle(float angle, float rate)
    {
        var (sin, cos) = MathF.SinCos((90 - angle) * MathF.PI / 180);
        SetLookAngle(new Vector2(cos, sin) * rate);
    }

    public void SetLookAngle(Vector2 point)
    {
        lookTargetBasicPos = point;
        AddLookAngle(Vector2.Zero);
    }

    /// <summary>Looks to where the finger is.</summary>
    /// <param name="observer">Where she is on the screen; without it, in its middle.</param>
    /// <returns>The way there, in degrees counterclockwise from the right.</returns>
    public float SetLookAngle(SceneObject? observer)
    {
        var from = new Vector2(Run.Screen.Width / 2, Run.Screen.Height / 2);
        if (observer.Exists())
        {
            var eye = observer.GetAbove<Canvas>()!.Camera;
            if (eye.Exists())
                from = eye.ToPixels(observer.Place.WorldPosition);
        }
        var way = Run.Input.Pointer.Position - from;
        SetLookAngle(way / (Run.Screen.Width / 3));
        return MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
    }

    /// <summary>Looks a little beside the point that was set last.</summary>
    public void AddLookAngle(Vector2 offset)
    {
        Chara.IsLookTarget = true;
        LookTarget = localLookTarget;
        localLookTarget.Place.Position = new Vector3(lookTargetBasicPos + offset, 0);
    }

    /// <summary>Looks ahead again, by and by.</summary>
    public void SetDefaultLookTarget()
    {
        lookTargetBasicPos = Vector2.Zero;
        localLookTarget.Place.Position = Vector3.Zero;
        LookTarget = null;
    }

    /// <summary>Looks ahead at once.</summary>
    public void RemoveLookTarget()
    {
        StopFaceWaving();
        localLookTarget.Place.Position = Vector3.Zero;
        LookTarget = null;
        Chara.IsLookTarget = false;
    }

    public void SetFaceWaveInfo(FaceWavingInfo? info) => usingFaceWavingInfo = info;

    public void StartFaceWaving() => isFaceWaving = true;

    /// <summary>Looks at her point again; the next drift starts from where this one ended.</summary>
    public void StopFaceWaving()
    {
        isFaceWaving = false;
        drift = null;
        AddLookAngle(Vector2.Zero);
    }

    protected override void LateUpdated()
    {
        if (!isFaceWaving || usingFaceWavingInfo is not { } info)
            return;
        var (from, to, time) = drift ?? (lookTargetAdditionalPos, info.GetRandomPos(), 0);
        time += Run.Clock.Delta;
        var t = time / info.Duration;
        drift = t < 1 ? (from, to, time) : null;
        if (t >= 1)
            return;
        lookTargetAdditionalPos = Vector2.Lerp(from, to, t * t * (3 - 2 * t));
        AddLookAngle(lookTargetAdditionalPos);
    }
}
