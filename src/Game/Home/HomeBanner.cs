namespace BRIO.Menu.Home;

/// <summary>Turns from one banner to the next by itself.</summary>
public sealed class HomeBanner : Component
{
    private const float Interval = 2;

    [Authored] private PageSwipeController swipe;
    [Authored] private HomeBannerItem item;
    [Authored] private SceneObject activeDot;
    [Authored] private List<SceneObject> deactiveDot = [];

    private readonly SerialDisposable next = new();
    private int bannerIndex;

    public void Init()
    {
        var list = HomeModel.Instance.BannerList;
        if (list.Length == 0)
        {
            Object.Active = false;
            return;
        }
        next.AddTo(this);
        SetNext();
        swipe.Init(item, 0, list.Length, (page, index, _) => page.Init(list[index], OnLink), MoveTo, isInstantiateMain: false);
        SwipeDots.Show(this, swipe, activeDot, deactiveDot, list.Length);
    }

    private void MoveTo(int index)
    {
        next.Disposable = null;
        swipe.DoMove(index, () =>
        {
            bannerIndex = index;
            SetNext();
        });
    }

    public void SetNext() => next.Disposable = this.After(Interval, () =>
    {
        // Whoever holds a banner looks at it.
        if (Run.Input.Pointer.IsDown || swipe.IsChanging)
            SetNext();
        else
            MoveTo(bannerIndex + 1);
    });

    /// <summary>A finger that turns the pages wants to go nowhere.</summary>
    public void OnLink(BannerModel model)
    {
        if (!swipe.IsDragging && !swipe.IsChanging)
            model.Link?.DoLink(null);
    }
}

public sealed class HomeBannerItem : Component
{
    [Authored] private Image image;
    [Authored] private Button button;

    private readonly SerialDisposable tap = new();

    public void Init(BannerModel model, Action<BannerModel> onLink)
    {
        model.LoadBanner(picture =>
        {
            if (image.Exists())
                (image.Sprite, image.Enabled) = (picture, picture is not null);
        }).AddTo(this);
        tap.Disposable = button.OnClickAsObservableWithTime(0.5f).Subscribe(_ => onLink(model));
    }

    protected override void Destroyed() => tap.Dispose();
}

/// <summary>A dot for each page of a strip, one of them lit.</summary>
internal static class SwipeDots
{
    public static void Show(Component owner, PageSwipeController swipe, SceneObject activeDot, List<SceneObject> others, int count)
    {
        activeDot.Parent!.Active = count > 1;
        while (others.Count < count - 1)
            others.Add(others[0].Copy(activeDot.Parent));
        for (var i = 0; i < others.Count; i++)
            others[i].Active = i < count - 1;
        owner.Watch(() => swipe.CurrentPage, page => activeDot.SiblingIndex = page);
    }
}
