/*
 * Draws a small card picture with its attribute, stars and shine, and turns a click or long press
 * into the card's page. Subclasses call ShowCard for a card, ShowNone for an empty place, and
 * ListenForDetail to choose the gesture. Two subscriptions hold the state between calls: variant
 * follows which picture the card uses, and detail waits for the gesture. Each is disposed before
 * it is replaced, so an icon can be given another card.
 */
namespace BRIO;

/// <summary>What small pictures of cards share: the picture, the marks on it, and the way to the card's page.</summary>
public abstract class CardIconBase : Component
{
    private const float ClickTime = 0.5f;
    private const float LongPressTime = 0.6f;

    /// <summary>From this rarity on, cards shine.</summary>
    private const int ShiningRarity = 4;

    /// <summary>The icon itself, unless given.</summary>
    [Authored] private Button? button;
    [Authored] private Image icon;
    [Authored] private AttributeIcon attrIcon;
    [Authored] private RarityIcons rarity;
    [Authored] private Material? shine;

    /// <summary>Lies below the stars.</summary>
    [Authored] private SceneObject? shade;
    [Authored] private CardDetailPopup? cardDetailPopup;
    private IDisposable? detail;
    private IDisposable? variant;

    public Observable<Unit> ClickAsObservable => Button.Clicks.AsUnitObservable();
    public Observable<Unit> ClickAsObservableWithTime => Button.OnClickAsObservableWithTime(ClickTime);
    public Observable<float> LongPressAsObservable => Button.OnLongPressAsObservable(LongPressTime);
    public bool IsButtonEnable { set => Button.Interactable = value; }

    /// <summary>
    /// Either the field is set or the icon has a Button of its own; the gestures need one of them.
    /// </summary>
    private Button Button => button.Exists() ? button : Get<Button>()!;

    /// <summary>
    /// Without a card the comparison is against null and gives false. Rarity 3 stays plain, 4
    /// shines.
    /// </summary>
    internal static bool IsShining(CardModel? model) => model?.RarityMaster.Id >= ShiningRarity;

    private protected void ShowCard(CardModel model, Func<CardModel, ResourceCommand<Sprite>> pictureOf, bool isFadeIn)
    {
        // Otherwise a change on the earlier card would draw its picture over the new one.
        variant?.Dispose();
        // The player may choose the card's other picture meanwhile.
        variant = icon.Watch(() => model.IsChangeImage, _ => icon.Show(pictureOf(model), isFadeIn));
        ShowShade(true);
        // Setting null matters as much as setting the shine: an icon that goes from a shining card
        // to a plain one must lose it.
        icon.Material = IsShining(model) ? shine : null;
        attrIcon.Init(model);
        rarity.Init(model);
    }

    private protected void ShowNone(Sprite? blankSprite)
    {
        variant?.Dispose();
        icon.Clear(blankSprite);
        ShowShade(false);
        icon.Material = null;
        attrIcon.Init(AttributeType.Unknown);
        rarity.Init(null);
        detail?.Dispose();
    }

    private void ShowShade(bool isShow)
    {
        if (shade.Exists())
            shade.Active = isShow;
    }

    private protected void ListenForDetail(CardModel model, ShowDetailType detailType)
    {
        // Ends the earlier gesture first, or one press would open a page for both cards. With
        // None, nothing takes its place.
        detail?.Dispose();
        detail = detailType switch
        {
            ShowDetailType.Click => ClickAsObservableWithTime.Subscribe(_ => OpenDetail(model)),
            ShowDetailType.LongPress => LongPressAsObservable.Subscribe(_ => OpenDetail(model)),
            _ => null,
        };
    }

    private void OpenDetail(CardModel model)
    {
        if (cardDetailPopup.Exists())
            PopupManager.Instance.Open(cardDetailPopup).Init(model, CardDetailType.Normal);
    }

    protected override void Destroyed()
    {
        detail?.Dispose();
    }
}
