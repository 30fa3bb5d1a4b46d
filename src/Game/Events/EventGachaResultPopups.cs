/*
 * Shows what was drawn, either icon by icon or as one list. EventGachaAnimPopup gives each
 * EventGachaAnimIcon a later start and keeps its buttons locked until the last is open.
 * EventGachaListResultPopup sorts the featured items to the top and shows everything at once. Both
 * offer a retry, and tell their caller about a retry or a plain close, not both.
 */
namespace BRIO.Menu.Event;

/// <summary>A few draws, which open one after the other.</summary>
public sealed class EventGachaAnimPopup : BasePopup
{
    private const int FramesBetween = 2;

    [Authored] private EventGachaAnimIcon[] rewardItemIconList = [];
    [Authored] private Label messageText;
    [Authored] private Button retryButton;
    [Authored] private Button okButton;
    /// <summary>
    /// Kept for the back button, which has no other way to the callback given to Init.
    /// </summary>
    private Action? closed;

    private static EventModel Model => EventModel.Instance;

    public void Init(Action onRetry, Action onClosed)
    {
        var drawn = Model.GetGachaItemList;
        closed = onClosed;
        messageText.Text = $"{drawn.Length}回抽選した結果は以下の通りです。";
        for (var i = 0; i < rewardItemIconList.Length; i++)
        {
            rewardItemIconList[i].Object.Active = i < drawn.Length;
            // The icons start at frames 1, 3, 5 and so on, each one FramesBetween after the one
            // before.
            if (i < drawn.Length)
                rewardItemIconList[i].Init(drawn[i], 1 + i * FramesBetween);
        }
        retryButton.Interactable = okButton.Interactable = false;
        this.OnTap(retryButton, () => Close(_ => onRetry()));
        this.OnTap(okButton, () => Close(_ => onClosed()));
        // Three draws give 1 + 6 + 8 = 15 frames, while the last icon opens at 5 + 8 = 13, so the
        // buttons unlock only after everything is seen.
        Observable.TimerFrame(1 + drawn.Length * FramesBetween + EventGachaAnimIcon.FramesToOpen).Subscribe(_ =>
        {
            (retryButton.Interactable, okButton.Interactable) = (Model.HasEnoughGachaCoin, true);
            AppNotificationModel.Present();
        }).AddTo(this);
    }

    /// <summary>The same as the button, once that can be used.</summary>
    public override void OnBackButton()
    {
        // While icons are still opening the back button does nothing.
        if (okButton.Interactable)
            Close(_ => closed?.Invoke());
    }
}

public sealed class EventGachaAnimIcon : Component
{
    /// <summary>
    /// The popup adds this to its own timer as well, so a change here keeps both in step.
    /// </summary>
    public const int FramesToOpen = 8;

    private const float PopTime = 0.25f;

    [Authored] private ItemIcon itemIcon;
    [Authored] private SceneObject closedObject;
    [Authored] private SceneObject featuredObject;

    public void Init(EventGachaItemModel model, int delayFrames)
    {
        itemIcon.Init(model.Item, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        (itemIcon.Object.Active, featuredObject.Active) = (false, false);
        Observable.TimerFrame(delayFrames + FramesToOpen).Subscribe(_ =>
        {
            EventGachaSceneSoundManager.PlayOpen();
            (closedObject.Active, itemIcon.Object.Active, featuredObject.Active) = (false, true, model.IsFeatured);
            // Starts a quarter too large and shrinks to normal size, which makes the item pop.
            Place.Scale = new(1.25f, 1.25f, 1);
            this.ScaleTo(1, PopTime).InRealTime();
        }).AddTo(this);
    }
}

/// <summary>Many draws, item by item, with the best on top.</summary>
public sealed class EventGachaListResultPopup : ItemListGetPopup
{
    private const int BestEffect = 1;

    [Authored] private Button retryButton;

    public void Init(ItemModel[] itemList, string message, Action onRetry, Action onClosed)
    {
        // isRetry is shared by the two closures below. Without it a retry on an emptied box would
        // ask for the next box twice, once from onClosed and once from the draw.
        var (model, isRetry) = (EventModel.Instance, false);
        bool IsFeatured(ItemModel item) => model.CurrentGachaInfo?.CheckFeatured(item) ?? false;
        foreach (var item in itemList.Where(IsFeatured))
            item.SetEffectId(BestEffect);
        retryButton.Interactable = model.HasEnoughGachaCoin;
        this.OnTap(retryButton, () =>
        {
            isRetry = true;
            Close(_ => onRetry());
        });
        // The sort is stable: featured items come first, and within both groups the given order
        // stays.
        Init([.. itemList.OrderByDescending(IsFeatured)], message, () =>
        {
            if (!isRetry)
                onClosed();
        });
    }
}
