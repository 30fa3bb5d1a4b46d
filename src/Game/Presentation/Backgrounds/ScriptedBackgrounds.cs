namespace BRIO.BG;

// Places that change as a story asks: 0 is their usual state.

/// <summary>The recording booth, whose screen can be switched on.</summary>
public sealed class Background001_1 : Background
{
    [Authored] private SceneObject display;

    public override void SetActionId(int actionId) => display.Active = actionId switch { 1 => true, 0 => false, _ => display.Active };
}

/// <summary>Shows the one of its objects that has the number, counted from 1, and none for 0.</summary>
public sealed class BackgroundActionObjectActive : Background
{
    [Authored] private SceneObject[] targetObjects = [];

    public override void SetActionId(int actionId)
    {
        for (var i = 0; i < targetObjects.Length; i++)
            targetObjects[i].Active = i + 1 == actionId;
    }
}

/// <summary>Holds what moves at 1.</summary>
public sealed class BackgroundActionAnimatorStop : Background
{
    [Authored] private Animator[] targetAnimators = [];

    public override void SetActionId(int actionId)
    {
        if (actionId is 0 or 1)
            foreach (var animator in targetAnimators)
                animator.Enabled = actionId == 0;
    }
}
