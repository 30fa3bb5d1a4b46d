/*
 * Presents one gacha as a button with its picture, time limit and badge. Init fills it from the
 * model, SetOn switches its look, and taps go out through ClickAsObservable, so the owner decides
 * what a tap does and which button is on.
 */
namespace BRIO.Menu.Gacha;

/// <summary>Leads to a gacha's page.</summary>
public sealed class GachaSelectButton : Component
{
    [Authored] private Image image;
    [Authored] private Button button;
    [Authored] private Image bgImage;
    [Authored] private Sprite onSprite;
    [Authored] private Sprite offSprite;
    [Authored] private Label timeLimit;
    [Authored] private BadgeIcon badge;
    [Authored] private SceneObject onObject;
    [Authored] private Sprite ticketSprite;

    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f);

    public void Init(GachaDataModel model)
    {
        // A banner that comes back as null leaves the present sprite. Without a banner, a ticket
        // gacha gets the ticket sprite and others keep what was authored.
        if (model.LogoBanner is { } logo)
            logo.LoadBanner(picture => image.Sprite = picture ?? image.Sprite).AddTo(this);
        else if (model.IsTicket)
            image.Sprite = ticketSprite;
        timeLimit.Text = model.CreateEndAtString();
        badge.SetBadge(model.HasFreeGacha || model.HasPlayableTicketGacha());
    }

    public void SetOn(bool on) => (bgImage.Sprite, onObject.Active) = (on ? onSprite : offSprite, on);
}
