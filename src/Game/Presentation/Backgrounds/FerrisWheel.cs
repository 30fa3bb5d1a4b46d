using System.Numerics;

namespace BRIO.BG;

/// <summary>A big wheel that turns slowly; its gondolas circle with it and stay upright.</summary>
public sealed class FerrisWheel : Component
{
    [Authored] private int gondolaNum = 64;

    /// <summary>Seconds for a turn.</summary>
    [Authored] private float rotationCycleTime = 480;
    [Authored] private SceneObject wheel;

    /// <summary>The gondola that all others are copied from, with their distance from the middle.</summary>
    [Authored] private Gondola gondolaTemplate;

    /// <summary>Of the light around the gondolas; may change while they turn.</summary>
    [Authored] private Color gondlaAddColor = Color.White;

    private Gondola[] gondolaArray = [];
    private float gondolaAngle;
    private float gondolaDistance;

    protected override void Started()
    {
        gondolaDistance = gondolaTemplate.Place.Offset.Length();
        gondolaArray = new Gondola[gondolaNum];
        for (var i = 0; i < gondolaNum; i++)
        {
            gondolaArray[i] = gondolaTemplate.Copy(gondolaTemplate.Object.Parent);
            gondolaArray[i].SetIndex(i);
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
            gondolaArray[i].SetAdditiveColor(gondlaAddColor);
        }
    }
}

public sealed class Gondola : Component
{
    [Authored] private Image gondolaImage;

    /// <summary>The light around it, where it has one.</summary>
    [Authored] private Image? gondolaAdditiveImage;

    /// <summary>The gondolas of a wheel have them in turn.</summary>
    [Authored] private Sprite[] gondolaTextureArray = [];

    public void SetIndex(int index) => gondolaImage.Sprite = gondolaTextureArray[index % gondolaTextureArray.Length];

    public void SetAdditiveColor(Color color)
    {
        if (gondolaAdditiveImage.Exists())
            gondolaAdditiveImage.Color = color;
    }
}
