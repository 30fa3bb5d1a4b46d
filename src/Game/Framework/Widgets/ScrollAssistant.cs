using System.Numerics;

namespace BRIO;

/// <summary>
/// Fills a scroll view with a row for each entry: a few in each frame, further pages when the view nears its end. The items
/// of rows that can't be seen are switched off.
/// </summary>
public sealed class ScrollAssistant<T> where T : Component
{
    public const int DefaultMultiCount = 3;

    private const float FadeTime = 0.2f;
    private const float NearEnd = 0.1f;

    private readonly List<T> items = [];
    private readonly List<ListData> listData = [];
    private readonly CompositeDisposable loadingDispose = [];
    private readonly CompositeDisposable addtiveLoadingDispose = [];
    private IDisposable? checkDispose;
    private ScrollView scroll = null!;
    private T template = null!;
    private CheckInfo check;
    private bool isCheckActive = true;
    private bool isForceCheck;
    private bool needPositionResetWhenClear = true;

    /// <summary>In the order in which they stand.</summary>
    public IReadOnlyList<T> Items => items;

    /// <summary>Rows are being made, or wait for the player to come near the end.</summary>
    public bool IsLoading => loadingDispose.Count + addtiveLoadingDispose.Count > 0;

    /// <param name="scroll">Its content places the rows.</param>
    /// <param name="template">Copied for each row; all are equally high.</param>
    /// <param name="bIsCheck">Whether items out of sight are switched off.</param>
    /// <param name="isStopTutorial">Whether the list stands still during the tutorial.</param>
    /// <param name="needPositionResetWhenClear">Whether other rows are shown from the top.</param>
    public void Init(ScrollView scroll, T template, bool bIsCheck = true, bool isStopTutorial = true, bool needPositionResetWhenClear = true)
    {
        this.needPositionResetWhenClear = needPositionResetWhenClear;
        Clear();
        if (!GameModel.IsTutorialEnd && isStopTutorial)
            scroll.Horizontal = scroll.Vertical = false;
        (this.scroll, this.template, isCheckActive) = (scroll, template, bIsCheck);
        scroll.Viewport.Place.Pivot = Vector2.UnitY;
        check = new CheckInfo(scroll.Place.Height, template.Place.Height, float.MaxValue);
        checkDispose?.Dispose();
        checkDispose = isCheckActive ? EachFrame().Subscribe(_ => Check()).AddTo(scroll) : null;
    }

    // Loading

    public void Load(int totalCount, Action<T, int>? onInit) => Load(totalCount, totalCount, onInit);
    public void Load(int totalCount, int maxCount, Action<T, int>? onInit) => Load(totalCount, maxCount, DefaultMultiCount, onInit);

    /// <summary>Makes the first page of new rows.</summary>
    /// <param name="totalCount">Rows in all.</param>
    /// <param name="maxCount">Rows on a page.</param>
    /// <param name="multiCount">Rows made in a frame.</param>
    /// <param name="onInit">Fills a new item, which has this index.</param>
    public void Load(int totalCount, int maxCount, int multiCount, Action<T, int>? onInit)
    {
        Clear();
        if (needPositionResetWhenClear)
            ContentY = 0;
        LoadList(totalCount, 0, maxCount, multiCount, onInit);
    }

    public void LoadList(int totalCount, int offset, int maxCount, Action<T, int>? onInit) =>
        LoadList(totalCount, offset, maxCount, DefaultMultiCount, onInit);

    /// <summary>Adds a page to the rows that are there.</summary>
    public void LoadList(int totalCount, int offset, int maxCount, int multiCount, Action<T, int>? onInit)
    {
        var target = Math.Min(totalCount, offset + maxCount);
        Repeat(loadingDispose, () =>
        {
            if (items.Count >= target)
                return false;
            for (var i = 0; i < multiCount && items.Count < target; i++)
            {
                var item = Insert(-1);
                onInit?.Invoke(item, items.Count - 1);
            }
            isForceCheck = true;
            return true;
        }, () =>
        {
            if (target < totalCount)
                AdditiveLoad(totalCount, target, maxCount, onInit);
        });
    }

    /// <summary>Adds the next page when the player comes near the end.</summary>
    public void AdditiveLoad(int totalCount, int offset, int maxCount, Action<T, int>? onInit) =>
        Repeat(addtiveLoadingDispose, () => !scroll.IsActive || scroll.VerticalPosition >= NearEnd, () => LoadList(totalCount, offset, maxCount, onInit));

    public void CancelLoad()
    {
        loadingDispose.Clear();
        addtiveLoadingDispose.Clear();
    }

    /// <summary>Does a step in each frame until there is none left.</summary>
    private void Repeat(CompositeDisposable running, Func<bool> step, Action end)
    {
        var run = new SingleAssignmentDisposable();
        running.Add(run);
        run.Disposable = EachFrame().Subscribe(_ =>
        {
            if (step())
                return;
            running.Remove(run);
            end();
        }).AddTo(scroll);
    }

    /// <summary>Lists fill while their screen is still hidden.</summary>
    private Observable<Unit> EachFrame() => Observable.EveryUpdate().Where(_ => scroll.Exists() && scroll.Content.Exists());

    // Rows

    /// <summary>Adds rows that the caller fills.</summary>
    public void Add(int num) => Insert(num, -1);

    public void Insert(int num, int index)
    {
        for (var i = 0; i < num; i++)
            Insert(index < 0 ? -1 : index + i);
        scroll.DelayFrame(1).Subscribe(_ => isForceCheck = true).AddTo(scroll);
    }

    /// <summary>Makes one row, at the end for -1, and fades it in.</summary>
    public T Insert(int index)
    {
        var layer = new SceneObject("layer") { Parent = scroll.Content };
        var item = template.Copy(layer);
        item.Object.Name = $"ScrollItem{items.Count}";
        var size = template.Place.Size;
        item.Place.AnchorMin = item.Place.AnchorMax = item.Place.Pivot = new Vector2(0.5f);
        item.Place.Position = Vector3.Zero;
        item.Place.Size = layer.Place.Size = size;

        var group = layer.Add<Group>();
        group.Alpha = 0;
        group.CountupAsObservable(FadeTime, isRealtime: true)
            .Subscribe(group, static (alpha, group) => group.Alpha = alpha, static (_, group) => group.Alpha = 1)
            .AddTo(group);

        if (index < 0)
            index = items.Count;
        else
            layer.SiblingIndex = index;
        items.Insert(index, item);
        listData.Insert(index, new ListData(item, layer));
        return item;
    }

    /// <summary>Hides a row. It keeps its place among the items, so that no other index changes.</summary>
    public void RemoveAt(int index)
    {
        listData[index].layer.Active = false;
        isForceCheck = true;
        LayoutQueue.Rebuild(scroll.Content);
    }

    public void Clear()
    {
        if (listData.Count > 0 && needPositionResetWhenClear && scroll.Exists())
            ContentY = 0;
        foreach (var row in listData)
            if (row.layer.Exists())
                row.layer.Destroy();
        CancelLoad();
        items.Clear();
        listData.Clear();
    }

    public void ForLoop(Action<T, int> action)
    {
        for (var i = 0; i < items.Count; i++)
            action(items[i], i);
    }

    // The rows in sight

    private float ContentY
    {
        get => scroll.Content.Place.Position.Y;
        set => scroll.Content.Place.Position = scroll.Content.Place.Position with { Y = value };
    }

    private void Check()
    {
        var (y, length) = (ContentY, scroll.Place.Height);
        if (y == check.prevPos && length == check.length && !isForceCheck)
            return;
        // The window may have another size now.
        (check.prevPos, check.length, isForceCheck) = (y, length, false);
        CheckActive();
    }

    /// <summary>Switches the items on that can be seen, and one above and below them, and all others off.</summary>
    public void CheckActive()
    {
        var contentY = ContentY;
        var wasVisible = false;
        var isBelow = false;
        foreach (var (item, layer) in listData)
        {
            if (!layer.Active)
                continue;
            var y = layer.Place.Position.Y + contentY;
            var isVisible = !isBelow && y <= check.height && y >= -(check.length + check.height);
            isBelow |= wasVisible && !isVisible;
            wasVisible = isVisible;
            item.Object.Active = isVisible;
        }
    }

    private record struct ListData(T item, SceneObject layer);

    private record struct CheckInfo(float length, float height, float prevPos);
}
