namespace BRIO;

/// <summary>One of the three views between which pages are swiped.</summary>
public abstract class PageSwipeData
{
    protected PageSwipeData(Component page, int siblingIndex)
    {
        CanvasGroup = page.GetOrAddComponent<Group>();
        Transform = page.Place;
        Animator = page.Get<Animator>();
        SetSiblingIndex(siblingIndex);
    }

    public Group CanvasGroup { get; }
    public Placement Transform { get; }
    public Animator? Animator { get; }

    public SceneObject Object => CanvasGroup.Object;
    public float Position => Transform.Position.X;

    /// <summary>A view that does not show lets touches through.</summary>
    public void SetAlpha(float alpha)
    {
        CanvasGroup.Alpha = alpha;
        CanvasGroup.CatchesTouches = alpha != 0;
    }

    public void AddDelta(float delta) => SetPosition(Position + delta);
    public void SetPosition(float x) => Transform.Position = Transform.Position with { X = x };
    public void SetSiblingIndex(int index) => Object.SiblingIndex = index;

    public void Destroy()
    {
        if (CanvasGroup.Exists())
            Object.Destroy();
    }
}

/// <summary>A view with the component that fills it.</summary>
public sealed class PageSwipeDataNew<T>(T page, int siblingIndex) : PageSwipeData(page, siblingIndex) where T : Component
{
    public T Page { get; } = page;
}
