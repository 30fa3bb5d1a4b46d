/*
 * Shows the cards of a finished draw in a grid, with warnings, gifts and the buttons to draw again
 * or to share. Init fills it all in one go, then holds touches back for half a second before the
 * notice about an interrupted draw and the bonus popup follow, one after the other. What happens
 * on closing hangs on one flag: a confirmed retry goes to the draw animation, anything else calls
 * onClose. For sharing, the popup hands its card grid to GachaScreenShotController, which puts a
 * copy of it into a frame of its own and calls back with a texture that the popup then owns.
 */
using System.Numerics;

namespace BRIO.Menu.Gacha;

/// <summary>All cards of a draw, and what came with them.</summary>
public sealed class GachaResultPopup : BasePopup
{
    public const string AssetBundleName = "Gacha/GachaResultPopup";

    private const float OpeningTime = 0.5f;

    [Authored] private GachaCardGrid iconRoot;
    [Authored] private Button retryButton;
    [Authored] private SceneObject warningMessageObject;
    [Authored] private SceneObject choiceWarningMessageObject;
    [Authored] private SceneObject choicePresentMessageObject;
    [Authored] private GachaConfirmPopup confirmPopup;
    [Authored] private Button twitterButton;
    [Authored] private SceneObject bonusObject;
    [Authored] private SceneObject bonusIconRoot;
    [Authored] private ItemIcon bonusIcon;
    [Authored] private Label bonusMessage;
    [Authored] private ItemGetPopupController itemGetPopupController;

    public static void Open(Action<GachaResultPopup> onOpen) => OpenFromAssetBundle(AssetBundleName, onOpen);

    /// <param name="model">The result of the draw.</param>
    /// <param name="screenShot">Takes the picture that the player can share; without it they can't.</param>
    /// <param name="isNeedReloadCompletePopup">The player was torn away before these cards were theirs.</param>
    /// <param name="onClose">Called however it closes.</param>
    public void Init(GachaResultModel model, GachaScreenShotController? screenShot, bool isNeedReloadCompletePopup, Action onClose)
    {
        // At most one of these three messages shows. The first is for drawn cards; a chosen card
        // gets one of the others, since IsSelectCardPresent can't be true unless IsGetSelectCard
        // is.
        warningMessageObject.Active = model is { IsReserveMessage: true, IsGetSelectCard: false };
        choiceWarningMessageObject.Active = model is { IsGetSelectCard: true, IsSelectCardPresent: false };
        choicePresentMessageObject.Active = model.IsSelectCardPresent;
        iconRoot.Init(model.GetCardList);
        CreateBonus(model);
        // Shared by the two closures below. The confirmed retry sets it before it calls Close, so
        // that the released event finds it set; a close by any other way leaves it false and ends
        // in onClose.
        var isAgain = false;
        AddReleasedEvent(_ =>
        {
            if (isAgain)
                GachaPresenter.GoToAnime();
            else
                onClose();
        });
        retryButton.Object.Active = model.IsRetryEnable;
        // Gacha can be null, but IsRetryEnable is false then and the button is hidden, so a tap
        // finds one.
        this.OnTap(retryButton, () => PopupManager.Instance.Open(confirmPopup).Init(model.Gacha!, model.Package, () =>
        {
            isAgain = true;
            Close();
        }));
        // Without a controller the button is hidden, which is why the tap below may take
        // screenShot as present.
        twitterButton.Object.Active = model.IsTweetable && screenShot.Exists();
        this.OnTap(twitterButton, () => DoTweet(model, screenShot!));
        var touches = UIManager.Instance.Block(this);
        this.After(OpeningTime, () =>
        {
            // Touches come back before the next popups open, or the player couldn't answer them.
            touches.Dispose();
            // The bonus popup waits for the OK on the notice; if no notice is due, it opens
            // straight away.
            ShowReloadCompletePopup(isNeedReloadCompletePopup, () => itemGetPopupController.OpenGift(model.BonusItemList, null));
        });
    }

    private void CreateBonus(GachaResultModel model)
    {
        // Goes by the gifts for new cards. The bonus items of the draw are a separate list, which
        // Init hands to itemGetPopupController.
        bonusObject.Active = model.IsGetGift;
        foreach (var gift in model.GiftItemList)
            bonusIcon.Copy(bonusIconRoot).Init(gift, ShowDetailType.LongPress, true, true);
        bonusMessage.Text = $"初めてスカウトした声優{model.NewCount}人が声優アルバムに登録されました。\n以下のアルバム登録報酬をプレゼントボックスよりお受け取りください。";
    }

    private static void ShowReloadCompletePopup(bool isNeedShow, Action onCompleted)
    {
        if (isNeedShow)
            PopupManager.Instance.OpenOK(null, "中断されたプラチナスカウトの\n結果が確定されました。", onCompleted);
        else
            onCompleted();
    }

    private void DoTweet(GachaResultModel model, GachaScreenShotController screenShot) => screenShot.DoScreenShot(model, iconRoot.Object, picture =>
    {
        // DoScreenShot leaves the texture to its caller, so each share gives the popup one more
        // picture to look after.
        Own(picture);
        TwitterManager.Instance.TweetWithPostPopup(model.TwitterMessage, picture, static () =>
        {
            PopupManager.Instance.OpenOK(null, "投稿しました", null);
            // Reported once the post has succeeded; an error just shows its text.
            SnsModel.Instance.RequestTwitterPost((int)SnsModel.PostType.Scout);
        }, static error => PopupManager.Instance.OpenOK("エラー", error, null));
    });
}

/// <summary>Ten places for cards, the rarest first; one card has them all for itself. Between those that one had already, new ones stand out.</summary>
public sealed class GachaCardGrid : Component
{
    private const int Places = 10;
    private const float NewZoom = 1.12f, KnownZoom = 0.8f, AloneZoom = 1.3f;

    [Authored] private GachaResultCardIcon icon;
    [Authored] private SceneObject blank;

    public void Init(GachaResultCardModel[] cards)
    {
        // The tuple compares rarity first, then IsNew, and true counts as more than false: a known
        // card of rarity 4 comes before a new one of 3, which comes before a known one of 3. Equal
        // cards keep the order in which they were drawn. Take runs before the sort, so cards after
        // the tenth are dropped whatever their rarity.
        GachaResultCardModel[] sorted = [.. cards.Take(Places).OrderByDescending(static card => (card.RarityMaster.Id, card.IsNew))];
        // True if there is at least one new card and at least one known. If all are alike there is
        // nothing to set apart, and each keeps the zoom of 1.
        var isMixed = sorted.Any(static card => card.IsNew) && !sorted.All(static card => card.IsNew);
        blank.Active = false;
        if (sorted is [var only])
        {
            icon.Copy(Object).Init(only, AloneZoom, withName: true);
            return;
        }
        // Copies are added in order of place, cards first and blanks behind them: three cards
        // bring seven blanks, none at all bring ten. The blank that is copied was switched off
        // above, so each copy has to be switched on.
        for (var place = 0; place < Places; place++)
            if (place < sorted.Length)
                icon.Copy(Object).Init(sorted[place], isMixed ? sorted[place].IsNew ? NewZoom : KnownZoom : 1);
            else
                blank.Copy(Object).Active = true;
    }
}

/// <summary>
/// One card in the results, scaled by the zoom that its grid chose. The name is hidden unless the
/// caller asks for it, as the grid does for a card that stands alone.
/// </summary>
public sealed class GachaResultCardIcon : Component
{
    [Authored] private SceneObject card;
    [Authored] private CardIcon icon;
    [Authored] private SceneObject newObject;
    [Authored] private Label fullName;

    public void Init(GachaResultCardModel model, float zoom = 1, bool withName = false)
    {
        card.Place.Zoom = zoom;
        (fullName.Text, fullName.Object.Active) = (model.FullName, withName);
        icon.Init(model, ShowDetailType.None, false);
        icon.SetDetail(model, ShowDetailType.LongPress, true);
        newObject.Active = model.IsNew;
    }
}

/// <summary>The picture of a draw that players share.</summary>
public sealed class GachaScreenShotController : ScreenShotController
{
    private static readonly Vector2 Middle = new(0.5f);

    [Authored] private Label date;
    [Authored] private Image logo;
    [Authored] private Label message;
    [Authored] private Label endAt;
    [Authored] private Sprite gachaTicketLogo;

    /// <summary>Calls back with a picture that belongs to the caller, once the gacha's logo has come.</summary>
    public void DoScreenShot(GachaResultModel model, SceneObject obj, Action<Texture> onTaken)
    {
        // The ticket logo stands in if the draw has no gacha, the gacha has no banner, or the
        // banner comes back as null. A banner may take its time to load, so nothing is set up
        // before Take has a logo in hand.
        if (model.Gacha?.LogoBanner is { } banner)
            banner.LoadBanner(picture => Take(picture ?? gachaTicketLogo)).AddTo(this);
        else
            Take(gachaTicketLogo);

        void Take(Sprite picture)
        {
            Init(new(1012, 506), false);
            logo.Sprite = picture;
            date.Text = TimeManager.Instance.GetCurrentDateTime().ToString("yyyy/M/d");
            message.Text = model.TwitterInImageMessage;
            // Zero means that no end is known, for instance when the package has no end time and
            // the gacha is missing; the label stays empty then.
            endAt.Text = model.TwitterEndAt == 0 ? "" : TimeManager.Instance.GetLongEndTimeString(model.TwitterEndAt);
            // The popup's column had its own place for them.
            var place = Instantiate(obj).Place;
            (place.AnchorMin, place.AnchorMax, place.Pivot, place.Offset) = (Middle, Middle, Middle, Vector2.Zero);
            // This is the base class's method, not the overload around it. It has to come after
            // the labels and the copied grid are in place, and Release clears up before the caller
            // gets the picture.
            var taken = DoScreenShot();
            Release();
            onTaken(taken);
        }
    }
}
