/*
 * Copies one icon per dropped item into a scroll row, then opens them on staggered timers that
 * share one disposable. Init must run first, since both the playing and the completing walk the
 * icons it made. Completing cancels the timers still waiting and puts the whole row in its opened
 * state.
 */
namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The presents that a lesson dropped. They open one after another, and the row follows.</summary>
public sealed class LessonActionResultObtainItem : Component
{
    private const float RestTime = 0.5f;

    [Authored] private ScrollView scroll;
    [Authored] private LessonActionItemIcon itemIcon;
    [Authored] private SceneObject noneObject;
    [Authored] private float interval = 0.1f;
    private readonly CompositeDisposable waiting = [];
    private LessonActionItemIcon[] itemIconList = [];

    private SceneObject Content => scroll.Content;

    public void Init(LessonActionObtainItemModel[] obtainItemList)
    {
        noneObject.Active = obtainItemList.Length == 0;
        itemIconList = Array.ConvertAll(obtainItemList, item =>
        {
            var icon = itemIcon.Copy(Content);
            icon.Init(item);
            return icon;
        });
    }

    /// <summary>Answers how many seconds it takes. After <see cref="CompleteObtainItemAnimation"/> nothing is left to open.</summary>
    public float PlayObtainItemAnimation()
    {
        for (var i = 0; i < itemIconList.Length; i++)
        {
            var icon = itemIconList[i];
            waiting.Add(this.After(i * interval, () =>
            {
                icon.Animator.Play("Open");
                Show(icon, interval);
            }));
        }
        // The last icon opens one interval before the counted time ends. Three icons at 0.1 open
        // at 0, 0.1 and 0.2, and the answer is 0.8; an empty row still answers 0.5.
        return itemIconList.Length * interval + RestTime;
    }

    public void CompleteObtainItemAnimation()
    {
        // The disposed timers double as the mark that this has run, so a second call changes
        // nothing.
        if (waiting.IsDisposed)
            return;
        waiting.Dispose();
        foreach (var icon in itemIconList)
            icon.Animator.Play("Opened");
        if (itemIconList is [.., var last])
            Show(last, 0);
    }

    /// <summary>Moves the row until the icon has come into view.</summary>
    private void Show(LessonActionItemIcon icon, float time)
    {
        var right = icon.Place.Offset.X + icon.Place.Width * (1 - icon.Place.Pivot.X);
        // The row only moves left: with a viewport of 500 and a right edge at 620 the target is
        // -120, and an icon already in view leaves the row where it is.
        var to = Math.Min(0, scroll.Viewport.Place.Width - right);
        if (to >= Content.Place.OffsetX)
            return;
        Content.StopTweens();
        Content.MoveXTo(to, time);
    }
}
