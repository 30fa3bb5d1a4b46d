using System.Numerics;

namespace BRIO;

/// <summary>A row of pages side by side, one of which always comes to rest in the view.</summary>
public sealed class PageScrollRect : ScrollView
{
    /// <summary>In design pixels a frame.</summary>
    private const float Flick = 3;

    private float pageWidth;
    private float duration = 1;
    private Action<int>? pageUpdateCallback;
    private int nowPage;

    private int LastPage => Math.Max(0, Content.Children.Count - 1);
    private float PageX => -pageWidth * nowPage;

    /// <param name="startPage">Shown at first.</param>
    /// <param name="pageWidth">Without the space between pages.</param>
    /// <param name="duration">Seconds that a change takes.</param>
    /// <param name="callback">Told each page as soon as it is clear that it comes.</param>
    public void Init(int startPage, float pageWidth, float duration, Action<int>? callback)
    {
        this.pageWidth = pageWidth + (Content.Get<Row>() is var row && row.Exists() ? row.Spacing : 0);
        (nowPage, this.duration, pageUpdateCallback) = (startPage, duration, callback);
        Content.StopTweens();
        Content.Place.Position = new Vector3(PageX, Content.Place.Position.Y, 0);
    }

    public void UpdatePage(int page)
    {
        nowPage = Math.Clamp(page, 0, LastPage);
        Content.StopTweens();
        Content.MoveLocalTo(new Vector3(PageX, Content.Place.Position.Y, 0), duration).Ease(Curve.ExpoOut);
        pageUpdateCallback?.Invoke(nowPage);
    }

    public void UpdatePageImmediate(int page)
    {
        nowPage = Math.Clamp(page, 0, LastPage);
        Content.StopTweens();
        Content.Place.Position = Content.Place.Position with { X = PageX };
        pageUpdateCallback?.Invoke(nowPage);
    }

    protected override void DragBegan(PointerEvent e)
    {
        Content.StopTweens();
        base.DragBegan(e);
    }

    protected override void DragEnded(PointerEvent e)
    {
        var last = LastPage;
        var step = last <= 1 ? 1f : 1f / last;
        var page = (int)MathF.Round(Math.Clamp(step * MathF.Round(HorizontalPosition / step), 0, 1) * last);
        // A short flick goes on by one page.
        if (page == nowPage && MathF.Abs(e.Movement.X) >= Flick)
            page -= MathF.Sign(e.Movement.X);
        UpdatePage(page);
    }
}
