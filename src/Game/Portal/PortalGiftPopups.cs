/*
 * Lets the player choose a number of one gift, previews what it does to the bonds, and sends it.
 * The slider is the one source of the number: the buttons only move it, and its subscription
 * copies the value into the selection and redraws the preview. OK leads through two questions,
 * about a missing bonus and about points that would turn into coins, each skipped when it does not
 * apply. Only then is the request sent, and the caller gets the result once the popup is released.
 */
namespace BRIO.Menu.Portal;

/// <summary>Asks how many of a gift to give, and shows what that will do.</summary>
public sealed class PortalGiftSelectPopup : BasePopup
{
    private const int RepeatInterval = 4, FirstRepeat = 20;

    [Authored] private PortalGiftIcon giftIcon;
    [Authored] private Label giftName;
    [Authored] private SceneObject favoriteArea;
    [Authored] private SceneObject favoriteParent;
    [Authored] private PortalFavoriteFace favoriteFace;
    [Authored] private Label selectQuantity;
    [Authored] private Label maxQuantity;
    [Authored] private SceneObject quantityArea;
    [Authored] private Slider slider;
    [Authored] private Button plusButton;
    [Authored] private Button minusButton;
    [Authored] private Label beforeLevel;
    [Authored] private Label afterLevel;
    [Authored] private Label getExp;
    [Authored] private Label nextExp;
    [Authored] private Image expGauge;
    [Authored] private Button okButton;
    [Authored] private PortalGiftExpOverPopup expOverPopup;
    /// <summary>
    /// The same gift as the player's stock but with a quantity of its own, so moving the slider
    /// leaves the stock as it is. Init sets it before subscribing to the slider, because the
    /// callback writes to it.
    /// </summary>
    private ItemModel selection = null!;

    /// <param name="model">The heroine who gets it.</param>
    /// <param name="playerItem">The player's stock of the gift.</param>
    /// <param name="onCompleted">The gift was given, and the popup is gone.</param>
    public void Init(PortalHeroineModel model, ItemModel playerItem, Action<PortalGiftResultModel> onCompleted)
    {
        selection = new ItemModel(playerItem.TypeId, 0);
        giftIcon.Init(model.Gift, playerItem);
        giftName.Text = playerItem.Name;
        maxQuantity.Text = $"{playerItem.Quantity:#,0}";
        ShowFavorites(model, playerItem.Id);

        (slider.WholeNumbers, slider.Minimum, slider.Maximum, slider.Value) = (true, 0, playerItem.Quantity, 1);
        slider.Values.Subscribe(value =>
        {
            // The slider holds whole numbers, so the cast drops nothing. Zero is a valid position;
            // it is the OK button that refuses it.
            selection.SetQuantity((int)value);
            UpdateInfo(model.Bonds!, model.Gift, playerItem);
        }).AddTo(this);
        plusButton.SetRepeat(() => Step(CommonSeType.Select, 1), RepeatInterval, FirstRepeat);
        minusButton.SetRepeat(() => Step(CommonSeType.Cancel, -1), RepeatInterval, FirstRepeat);
        // The steps are nested callbacks, each calling the next. Whoever declines a question ends
        // the chain there, and the popup stays open with the number chosen.
        this.OnTap(okButton, () => ShowGenericConfirmPopup(model.Gift, () => ShowExpOverPopup(model, () => this.Perform(async () =>
        {
            var result = await model.RequestGift(selection);
            // The result is handed over on release, so the caller does not react while the popup
            // is still closing. If the request throws, this is not reached and the popup stays
            // open.
            Close(releasedEvent: _ => onCompleted(result));
        }))));
    }

    /// <summary>Shows whose favourite the gift is.</summary>
    private void ShowFavorites(PortalHeroineModel model, int itemId)
    {
        var type = model.Gift.GetFavoriteType(itemId);
        // The authored face is only a template: it stays hidden, and each fan gets an active copy.
        favoriteFace.Object.Active = false;
        favoriteArea.Active = type == PortalGiftFavoriteType.Generic;
        // A personal favourite needs no search, as only this heroine is shown. Otherwise the whole
        // master list is checked, and a gift that nobody favours gives no faces.
        IEnumerable<HeroineMasterModel> fans = type == PortalGiftFavoriteType.Personal ? [model.Master]
            : MasterModelManager.Instance.HeroineMasterList.Where(heroine => model.Gift.IsFavorite(heroine.Id, itemId));
        foreach (var heroine in fans)
        {
            var face = favoriteFace.Copy(favoriteParent);
            face.Object.Active = true;
            face.Init(heroine);
        }
    }

    private void Step(CommonSeType sound, int count)
    {
        Sound.CriSoundManager.CommonSeManager?.Play(sound);
        // The selection and the labels follow through the subscription in Init; setting them here
        // too could let them drift from the slider.
        slider.Value += count;
    }

    private void UpdateInfo(PortalBondsModel bonds, PortalGiftModel gift, ItemModel playerItem)
    {
        selectQuantity.Text = $"{selection.Quantity:#,0}";
        // A number with more digits needs a wider label, so the layout is rebuilt after the text
        // is set.
        LayoutQueue.Rebuild(quantityArea);
        var level = bonds.GetLevel(selection, gift);
        beforeLevel.Text = $"<size=25>LV.</size>{bonds.Level}";
        afterLevel.Text = $"<size=25>LV.</size>{level}";
        afterLevel.Gradient = UIManager.Instance.ColorPresetList.GetAddtion(level > bonds.Level, ColorPresetType.Main);
        getExp.Text = $"{PortalBondsModel.GetExp(selection, gift):#,0}";
        nextExp.Text = $"{bonds.GetNextExp(selection, gift):#,0}";
        // At the top level there is no next level to measure against, so the gauge is simply full.
        expGauge.FillAmount = level == PortalBondsModel.MaxLevel ? 1 : bonds.GetNextExpRate(selection, gift);
        // With a stock of 3, only plus works at 0, all three buttons work at 1 and 2, and plus
        // goes off at 3.
        okButton.Interactable = minusButton.Interactable = !selection.IsEmpty;
        plusButton.Interactable = selection.Quantity < playerItem.Quantity;
    }

    /// <summary>Asks whether to give her something that somebody else would like more.</summary>
    private void ShowGenericConfirmPopup(PortalGiftModel gift, Action next)
    {
        // Both must hold: others favour the gift, and her own rate brings no bonus. A rate of 1
        // asks, a rate of 1.5 goes straight on.
        if (gift.GetFavoriteType(selection.Id) == PortalGiftFavoriteType.Generic && gift.GetExpRate(selection.Id) <= 1)
            PopupManager.Instance.OpenYesNo("確認", "対象の声優では、\n絆ポイントボーナスは発生しません。\n差し入れを行いますか？", next, null, false);
        else
            next();
    }

    /// <summary>A part of it would only become coins.</summary>
    private void ShowExpOverPopup(PortalHeroineModel model, Action next)
    {
        var coins = model.Bonds!.GetChangeCurrency(selection, model.Gift);
        var saveData = GameManager.Instance.SaveData;
        // The stored level is compared with the present maximum, so the warning returns when the
        // maximum changes: a stored 50 no longer silences it once the maximum is 60.
        if (coins < 1 || saveData.GiftExpOverWarningIgnoreLevel == PortalBondsModel.MaxLevel)
        {
            next();
            return;
        }
        PopupManager.Instance.Open(expOverPopup).Init(coins, isIgnored =>
        {
            // An unticked box leaves the stored level alone; the gift is given either way.
            if (isIgnored)
                saveData.SetGiftExpOverWarningIgnoreLevel(PortalBondsModel.MaxLevel);
            next();
        });
    }
}

/// <summary>A heroine who likes the gift.</summary>
public sealed class PortalFavoriteFace : Component
{
    [Authored] private Image icon;
    [Authored] private SpriteList faceSpriteList;
    [Authored] private Label nameText;

    public void Init(HeroineMasterModel heroine) => (icon.Sprite, nameText.Text) = (faceSpriteList.Get(heroine.Id), heroine.LastName);
}

/// <summary>Warns that the bonds can't grow so much, and says what comes instead.</summary>
public sealed class PortalGiftExpOverPopup : BasePopup
{
    [Authored] private Toggle ignoreToggle;
    [Authored] private Label currency;
    [Authored] private SceneObject currencyArea;
    [Authored] private Button okButton;

    /// <param name="getCurrency">The coins for the rest.</param>
    /// <param name="onComplete">Gets whether the player wants to hear no more of it.</param>
    public void Init(int getCurrency, Action<bool> onComplete)
    {
        currency.Text = $"{getCurrency:#,0}";
        LayoutQueue.Rebuild(currencyArea);
        ignoreToggle.On = false;
        // The toggle is read on release, so its last state counts. Only OK calls onComplete, and
        // without that call the gift is not sent.
        this.OnTap(okButton, () => Close(releasedEvent: _ => onComplete(ignoreToggle.On)));
    }
}
