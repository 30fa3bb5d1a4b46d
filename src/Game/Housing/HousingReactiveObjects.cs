using System.Numerics;

namespace BRIO.Menu.Housing;

/// <summary>Something in the building that notices who comes near.</summary>
public abstract class HousingReactiveObject : Component
{
    /// <summary>In the building's picture, from its lower left corner.</summary>
    [Authored] private Rectangle triggerArea;

    /// <summary>The names of the areas whose heroines count; a star stands for the rest of a name.</summary>
    [Authored] private string areas = "";

    protected List<HousingHeroineController> HeroineList { get; } = [];

    /// <summary>The heroines of its areas who have arrived and stand in its rectangle.</summary>
    protected int ArrivedHeroineCount => HeroineList.Count(heroine => heroine.IsArrive && IsTriggerArea(heroine));

    public bool IsIn(string area) => Array.Exists(areas.Split(' '),
        name => name.EndsWith('*') ? area.StartsWith(name[..^1], StringComparison.Ordinal) : area == name);

    public virtual void Init(HousingHeroineController[] heroineList) { }

    public bool AddHeroine(HousingHeroineController heroine)
    {
        if (HeroineList.Contains(heroine))
            return false;
        HeroineList.Add(heroine);
        return true;
    }

    public bool RemoveHeroine(HousingHeroineController heroine) => HeroineList.Remove(heroine);

    public bool IsTriggerArea(HousingHeroineController heroine) => Covers(heroine.Mover.Position);

    private bool Covers(Vector2 point) => point.X > triggerArea.X && point.X < triggerArea.Right && point.Y > triggerArea.Y && point.Y < triggerArea.Top;

    /// <summary>Comes after everybody has moved.</summary>
    internal abstract void Step(float seconds);
}

/// <summary>A curtain that closes behind whoever stands there, and opens when she has gone.</summary>
public sealed class HousingReactiveCurtain : HousingReactiveObject
{
    [Authored] private SceneObject curtain;

    /// <summary>Where it hangs when it is open; at 0 it is closed.</summary>
    [Authored] private float firstPosition = 466;

    [Authored] private float moveTime = 0.5f;

    internal override void Step(float seconds)
    {
        var way = firstPosition / moveTime * seconds;
        var at = curtain.Place.OffsetX + (HeroineList.Exists(IsTriggerArea) ? -way : way);
        curtain.Place.OffsetX = Math.Clamp(at, 0, firstPosition);
    }
}

/// <summary>Looks different while anybody stands there.</summary>
public sealed class HousingReactiveDoor : HousingReactiveObject
{
    [Authored] private SceneObject? closed;
    [Authored] private SceneObject? opened;
    private HousingHeroineController[] everybody = [];

    public override void Init(HousingHeroineController[] heroineList) => everybody = heroineList;

    internal override void Step(float seconds)
    {
        var isOpen = Array.Exists(everybody, heroine => heroine.Mover.IsAppear && IsTriggerArea(heroine));
        if (opened.Exists())
            opened.Active = isOpen;
        if (closed.Exists())
            closed.Active = !isOpen;
    }
}

/// <summary>Draws whoever is there before or behind other things than elsewhere.</summary>
public sealed class HousingReactiveOrderRevision : HousingReactiveObject
{
    [Authored] private RevisionType type = RevisionType.Heroine;

    internal override void Step(float seconds)
    {
        foreach (var heroine in HeroineList)
            if (IsTriggerArea(heroine))
                heroine.SetOrder(type);
    }
}

/// <summary>A place where two who have arrived talk.</summary>
public sealed class HousingReactiveTalk : HousingReactiveObject
{
    private const float ShortestTalk = 20, LongestTalk = 30;

    /// <summary>The actions of the heroines while they talk.</summary>
    [Authored] private ActionType[] typeList = [ActionType.WaitSpeak, ActionType.Happy, ActionType.Fun];

    private readonly Dictionary<HousingHeroineController, float> untilNext = [];

    internal override void Step(float seconds)
    {
        if (ArrivedHeroineCount > 1)
        {
            // A heroine who only passes by walks on.
            foreach (var heroine in HeroineList)
                if (heroine.IsStop && IsTriggerArea(heroine))
                    Talk(heroine, seconds);
            return;
        }
        untilNext.Clear();
        foreach (var heroine in HeroineList)
            if (heroine.ForceActionType == ForceActionType.Talk && IsTriggerArea(heroine))
            {
                heroine.EndForceAction();
                heroine.ReLotAction();
            }
    }

    private void Talk(HousingHeroineController heroine, float seconds)
    {
        var left = untilNext.GetValueOrDefault(heroine) - seconds;
        if (!heroine.IsForceAction || left <= 0)
        {
            heroine.DoForceAction(ForceActionType.Talk, typeList[Run.Random.Range(0, typeList.Length)]);
            left = Run.Random.Range(ShortestTalk, LongestTalk);
        }
        untilNext[heroine] = left;
    }
}
