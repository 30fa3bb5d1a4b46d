using System.Numerics;

namespace BRIO;

/// <summary>
/// A row of items with a marker in the middle: the item next to it glides there when the player lets go. A row that fits the
/// view stands still.
/// </summary>
public sealed class HighlightScroll : Component
{
    private readonly List<Component> itemList = [];
    [Authored] private SceneObject highlightTr = null!;
    [Authored] private float animeTime = 0.4f;
    private ScrollView scroll = null!;
    private IDisposable? dragEnds;
    private IDisposable? next;
    private Tween? tweener;
    private Insets? authored;

    /// <summary>Empties the list.</summary>
    public void Init(Action<int>? onSelect)
    {
        scroll = Get<ScrollView>()!;
        foreach (var item in itemList)
            if (item.Exists())
                item.Object.Destroy();
        itemList.Clear();
        dragEnds?.Dispose();
        dragEnds = scroll.DragEnds.Subscribe(_ =>
        {
            if (itemList.Count == 0)
                return;
            var index = itemList.IndexOf(itemList.MinBy(item => MathF.Abs(WayTo(item)))!);
            SelectIndex(index);
            onSelect?.Invoke(index);
        });
    }

    public void Add(Component item) => itemList.Add(item);
    public void Clear() => itemList.Clear();

    public void SelectIndex(int index) => MoveLate(index, to => scroll.Content.MoveWorldXTo(to, animeTime).InLatePass());

    public void SelectIndexImmediate(int index) => MoveLate(index, to =>
    {
        var place = scroll.Content.Place;
        place.WorldPosition = place.WorldPosition with { X = to };
        return null;
    });

    /// <summary>When all updates of the frame are done, items made in it included.</summary>
    private void MoveLate(int index, Func<float, Tween?> move)
    {
        var item = itemList[index];
        next?.Dispose();
        next = scroll.EachLateUpdate().Take(1).Subscribe(_ =>
        {
            if (!item.Exists())
                return;
            tweener?.Dispose();
            scroll.StopMoving();
            MakeRoom();
            tweener = move(scroll.Content.Place.WorldPosition.X + WayTo(item));
        }).AddTo(scroll);
    }

    /// <summary>Free room at both ends of a row that is wider than the view, so that its first and last items reach the marker too.</summary>
    private void MakeRoom()
    {
        LayoutQueue.Rebuild(scroll.Content);
        var row = scroll.Content.Get<LayoutGroup>()!;
        var view = scroll.Viewport.Place.Width;
        var insets = authored ??= row.Insets;
        if (row.PreferredSize.X - row.Insets.Left - row.Insets.Right + insets.Left + insets.Right > view)
            insets = insets with { Left = RoomBeside(itemList[0]), Right = RoomBeside(itemList[^1]) };
        row.Insets = insets;
        LayoutQueue.Rebuild(scroll.Content);

        float RoomBeside(Component end) => Math.Max(0, (view - end.Place.Width) / 2);
    }

    private float WayTo(Component item) => highlightTr.Place.WorldPosition.X - item.Place.WorldPosition.X;
}
