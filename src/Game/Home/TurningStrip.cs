/*
 * Turns pages on a timer and marks the current one with a dot. Turn sets up the swipe, the dots
 * and the first wait. The slot next holds the only waiting timer: MoveTo clears it, and SetNext
 * fills it again once the move is done.
 */
namespace BRIO.Menu.Home;

/// <summary>Pages that turn by themselves, unless somebody holds them, with a dot for each.</summary>
public abstract class TurningStrip(float seconds) : Component
{
    [Authored] protected PageSwipeController swipe = null!;

    /// <summary>Seconds for each page.</summary>
    [Authored] private float interval = seconds;
    [Authored] private SceneObject activeDot = null!;
    [Authored] private List<SceneObject> deactiveDot = [];

    private readonly SerialDisposable next = new();
    private int currentIndex;

    /// <summary>A finger that turns the pages wants to go nowhere.</summary>
    protected bool IsTurning => swipe.IsDragging || swipe.IsChanging;

    protected void Turn<T>(T page, int count, Action<T, int> fill) where T : Component
    {
        next.AddTo(this);
        SetNext();
        swipe.Init(page, 0, count, (view, index, _) => fill(view, index), MoveTo, isInstantiateMain: false);
        ShowDots(count);
        this.Watch(() => swipe.CurrentPage, index => activeDot.SiblingIndex = index);
    }

    protected void ShowDots(int count)
    {
        activeDot.Parent!.Active = count > 1;
        // The active dot counts as one, so 4 pages need 3 others. Missing ones are copied from the
        // first, which must exist; spare ones are hidden below.
        while (deactiveDot.Count < count - 1)
            deactiveDot.Add(deactiveDot[0].Copy(activeDot.Parent));
        for (var i = 0; i < deactiveDot.Count; i++)
            deactiveDot[i].Active = i < count - 1;
    }

    private void MoveTo(int index)
    {
        next.Disposable = null;
        swipe.DoMove(index, () =>
        {
            currentIndex = index;
            SetNext();
        });
    }

    public void SetNext() => next.Disposable = this.After(interval, () =>
    {
        // A held or moving strip waits a whole interval more instead of turning.
        if (Run.Input.Pointer.IsDown || swipe.IsChanging || Object.Rests)
            SetNext();
        else
            MoveTo(currentIndex + 1);
    });
}
