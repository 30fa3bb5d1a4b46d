namespace Engine;

/// <summary>Fades, locks and opens to touches everything below an object at once.</summary>
public sealed class Group : Component
{
    private float alpha = 1;

    [Authored] public float Alpha
    {
        get => alpha;
        set
        {
            value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (alpha == value)
                return;
            alpha = value;
            Object?.Touch();
        }
    }

    /// <summary>Whether buttons and other inputs below react.</summary>
    [Authored] public bool Interactable { get; set; } = true;

    /// <summary>Whether anything below is hit at all; touches fall through otherwise.</summary>
    [Authored] public bool CatchesTouches { get; set; } = true;

    /// <summary>Whether all groups around an object let it react.</summary>
    internal static bool Allows(SceneObject item)
    {
        for (var at = item; at is not null; at = at.Parent)
            foreach (var component in at.ComponentList)
                if (component is Group { IsLive: true, Interactable: false })
                    return false;
        return true;
    }
}
