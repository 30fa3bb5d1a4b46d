/*
 * Shows the cards of the home deck as icons and opens a select popup for the place that is tapped.
 * Init remembers whether that popup has called back, so onChange runs once on closing, however
 * many cards were changed. UpdateDisp redraws the places from the model, and HomeDeckCardIcon
 * draws one of them, filled or empty.
 */
namespace BRIO.Menu.Home;

/// <summary>The cards that the home screen can show in the place of the heroines.</summary>
public sealed class HomeDeckPopup : BasePopup
{
    [Authored] private HomeDeckCardIcon[] icons = [];
    [Authored] private Edit.EditDeckSingleSelectPopup selectPopup;

    /// <param name="model">The cards.</param>
    /// <param name="onChange">Called when it closes, if others stand there now.</param>
    public void Init(HomeDeckModel model, Action? onChange)
    {
        var isChange = false;
        for (var i = 0; i < icons.Length; i++)
        {
            // A lambda captures the loop variable itself. Without this copy each tap would pass
            // icons.Length, the value after the loop.
            var index = i;
            icons[i].ClickAsObservable.Subscribe(_ => PopupManager.Instance.Open(selectPopup).Init(model, index, ToString(), () =>
            {
                UpdateDisp(model);
                isChange = true;
            })).AddTo(this);
        }
        AddCloseEvent(_ =>
        {
            if (isChange)
                onChange?.Invoke();
        });
        UpdateDisp(model);
    }

    public void UpdateDisp(HomeDeckModel model)
    {
        // Goes by the icons and not by the cards: with 5 icons and 3 cards, places 3 and 4 get
        // null and are drawn empty.
        for (var i = 0; i < icons.Length; i++)
            icons[i].Init(model.CardList.ElementAtOrDefault(i), isLeader: i == 0);
    }
}

public sealed class HomeDeckCardIcon : Component
{
    [Authored] private Button button;
    [Authored] private CardIconD icon;
    [Authored] private SceneObject leaderObject;
    [Authored] private Label heroineName;
    [Authored] private Image namePlate;
    [Authored] private Label level;
    [Authored] private IntimacyIcons intimacy;

    /// <summary>
    /// An empty place hides its card icon, so the button beneath has to take the tap there. On a
    /// filled place either one counts.
    /// </summary>
    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f).Merge(icon.ClickAsObservableWithTime);

    public void Init(CardModel? model, bool isLeader)
    {
        icon.Object.Active = model is not null;
        leaderObject.Active = isLeader;
        if (model is null)
            return;
        icon.Init(model, ShowDetailType.LongPress);
        heroineName.Text = model.HeroineMaster.FullName;
        namePlate.Color = model.HeroineMaster.ImageColor;
        level.Text = $"LV.<size=32>{model.Level}</size>/{model.LimitLevel}";
        intimacy.Init(model);
    }
}
