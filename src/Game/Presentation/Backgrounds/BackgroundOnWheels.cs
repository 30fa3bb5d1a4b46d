namespace BRIO.BG;

/// <summary>
/// A place that drives: it shakes, its straps swing one after another, and the land passes by. 1 stops it, 0 lets it go on.
/// </summary>
public abstract class BackgroundOnWheels : Background
{
    private const string ScrollSpeed = "_ScrollSpeed";

    [Authored] private Animator[] strapAnimator = [];

    /// <summary>How much later, as a share of its swing, each strap follows the one before.</summary>
    [Authored] private float shakeDelay = 0.05f;
    [Authored] private Animator insideAnimator;

    /// <summary>Strips of land, each with a material that scrolls.</summary>
    [Authored] private Image[] outside = [];

    private float[]? initialScrollSpeed;

    protected override void Started()
    {
        for (var i = 0; i < strapAnimator.Length; i++)
            strapAnimator[i].Play("loop", 0, shakeDelay * i % 1);
    }

    public override void SetActionId(int actionId)
    {
        if (actionId is 0 or 1)
            Drive(actionId == 0);
    }

    protected virtual void Drive(bool isDriving)
    {
        insideAnimator.Enabled = isDriving;
        foreach (var strap in strapAnimator)
            strap.Enabled = isDriving;
        initialScrollSpeed ??= Array.ConvertAll(outside, static strip => strip.OwnMaterial!.GetNumber(ScrollSpeed));
        for (var i = 0; i < outside.Length; i++)
            outside[i].OwnMaterial!.Set(ScrollSpeed, isDriving ? initialScrollSpeed[i] : 0);
    }
}

/// <summary>The train along the sea, which a truck on the road keeps up with.</summary>
public sealed class Background021 : BackgroundOnWheels
{
    [Authored] private Animator truckAnimator;

    protected override void Drive(bool isDriving)
    {
        base.Drive(isDriving);
        truckAnimator.Enabled = isDriving;
    }
}

/// <summary>The bus through the town.</summary>
public sealed class Background022 : BackgroundOnWheels;
