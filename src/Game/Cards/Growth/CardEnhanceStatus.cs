/*
 * Keeps a card's name, level, limit breaks, picture, propers and parameters on show while it
 * grows. Init binds the display to one card and drops the watches on the card before; the watches
 * show a value only while the model allows it. Calling Init again for the same card is how the
 * display catches up after an animation.
 */
namespace BRIO.Menu.Card;

/// <summary>The card beside its pages, with what it would gain by what is chosen there.</summary>
public sealed class CardEnhanceStatus : Component
{
    private const float LongPressTime = 0.6f;

    private readonly CompositeDisposable watches = [];

    [Authored] private Label heroineName;
    [Authored] private Label cardName;
    [Authored] private Image cardImage;
    [Authored] private AttributeIcon attrIcon;
    [Authored] private Label level;
    [Authored] private CardPropers proper;
    [Authored] private CardParameters parameter;
    [Authored] private OverlimitIcons overlimitIcons;
    [Authored] private Animator anime;
    [Authored] private CardDetailPopup cardDetailPopup;
    [Authored] private Button detailButton;

    private static CardEnhanceModel Model => CardEnhanceModel.Instance;

    protected override void Created()
    {
        watches.AddTo(this);
        // The first value is only the present state, so it is skipped and no animation plays on
        // creation.
        Watches.Watch(static () => Model.IsShowStatus).Skip(1).Subscribe(isShow => anime.Play(isShow ? "Show" : "Hide")).AddTo(this);
    }

    public void Init(CardModel card)
    {
        // Has to precede the watches, or their first values would be held back as well.
        Model.IsAllowChangeStatus = true;
        heroineName.Text = card.HeroineMaster.FullName;
        cardName.Text = card.CardMaster.HasAlias ? card.CardMaster.Alias : "";
        attrIcon.Init(card);

        watches.Clear();
        Follow(() => (card.Level, card.LimitLevel), static _ => true, now => level.Text = $"<size=18>LV.</size>{now.Level}<size=18>/{now.LimitLevel}</size>");
        Follow(() => card.Overlimit, static _ => true, _ => overlimitIcons.Init(card));
        Follow(() => card.IsChangeImage, static _ => true, _ => cardImage.Show(card.CardAResourceCmd));
        Follow(() => card.ProperList, static _ => true, proper.Init);
        // The second argument is the gain: 1200 after and 1000 now give 200. With nothing chosen,
        // both are the same and the gain is zero.
        Follow(static () => Model.TrainingAfterParam, static after => after is not null && Model.Target is not null,
            after => parameter.InitBright(after!.Value, after.Value - Model.Target!.Parameter));
        watches.Add(detailButton.OnLongPressAsObservable(LongPressTime).Subscribe(_ =>
            PopupManager.Instance.Open(cardDetailPopup).Init(card, CardDetailType.Normal)));
    }

    private void Follow<T>(Func<T> value, Func<T, bool> isKnown, Action<T> show) => watches.Add(this.Watch(value, now =>
    {
        // A value that comes during the hold is dropped and not kept for later.
        if (Model.IsAllowChangeStatus && isKnown(now))
            show(now);
    }));
}
