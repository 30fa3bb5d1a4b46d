using System.Numerics;

namespace BRIO.BG;

/// <summary>A big wheel that turns slowly; its gondolas circle with it and stay upright.</summary>
public sealed class FerrisWheel : Component
{
    [Authored] private int gondolaNum = 64;

    /// <summary>Seconds for a turn.</summary>
    [Authored] private float rotationCycleTime = 480;
    [Authored] private SceneObject wheel;

    /// <summary>Its distance from the middle is that of all.</summary>
    [Authored] private Image gondolaTemplate;

    /// <summary>The gondolas have them in turn.</summary>
    [Authored] private Sprite[] gondolaSprites = [];

    private Image[] gondolaArray = [];
    private float gondolaAngle;
    private float gondolaDistance;

    protected override void Started()
    {
        gondolaDistance = gondolaTemplate.Place.Offset.Length();
        gondolaArray = new Image[gondolaNum];
        for (var i = 0; i < gondolaNum; i++)
        {
            gondolaArray[i] = gondolaTemplate.Copy(gondolaTemplate.Object.Parent);
            gondolaArray[i].Sprite = gondolaSprites[i % gondolaSprites.Length];
        }
        gondolaTemplate.Object.Active = false;
        Turn();
    }

    protected override void Updated()
    {
        gondolaAngle = (gondolaAngle + Run.Clock.Delta / rotationCycleTime) % 1;
        Turn();
    }

    private void Turn()
    {
        wheel.Place.Angle = gondolaAngle * 360;
        for (var i = 0; i < gondolaArray.Length; i++)
        {
            var (sin, cos) = MathF.SinCos((gondolaAngle + (float)i / gondolaArray.Length) * MathF.Tau);
            gondolaArray[i].Place.Offset = gondolaDistance * new Vector2(cos, sin);
        }
    }
}
