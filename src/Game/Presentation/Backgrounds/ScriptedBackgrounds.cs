namespace BRIO.BG;

// Places that change as a story asks: 0 is their usual state.

/// <summary>A place that shows one thing more in state 1.</summary>
public abstract class BackgroundWithGuest : Background
{
    protected abstract SceneObject Guest { get; }

    public override void SetActionId(int actionId)
    {
        if (actionId is 0 or 1)
            Guest.Active = actionId == 1;
    }
}

/// <summary>The recording booth, whose screen can be switched on.</summary>
public sealed class Background001_1 : BackgroundWithGuest
{
    [Authored] private SceneObject display;
    protected override SceneObject Guest => display;
}

/// <summary>The meadow by day, over which a balloon can rise.</summary>
public sealed class Background028_1 : BackgroundWithGuest
{
    [Authored] private SceneObject balloon;
    protected override SceneObject Guest => balloon;
}

/// <summary>The meadow in the evening.</summary>
public sealed class Background028_2 : BackgroundWithGuest
{
    [Authored] private SceneObject balloon;
    protected override SceneObject Guest => balloon;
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

/// <summary>A place that follows the season outside. Stories have their own: 1 is spring, 4 is winter.</summary>
public sealed class BackgroundOfSeason : Background
{
    [Authored] private Seasonal[] seasonals = [];

    public override void SetActionId(int actionId)
    {
        foreach (var part in seasonals)
            if (actionId == 0)
                part.ShowToday();
            else
                part.Show(actionId - 1);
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

/// <summary>The foyer, with those who are there at this moment of the story.</summary>
public sealed class Background056 : Background
{
    [Authored] private BgMobCharacter[] mobCharacters = [];

    public override void SetActionId(int actionId)
    {
        foreach (var person in mobCharacters)
            person.Object.Active = person.HasActionId(actionId);
    }
}

/// <summary>Somebody who is there at some of the numbers, and never at 0.</summary>
public sealed class BgMobCharacter : Component
{
    [Authored] private int[] actionIds = [];

    public bool HasActionId(int actionId) => actionId != 0 && actionIds.Contains(actionId);
}
