/*
 * Lets the player choose how many boxes to open, opens them and starts over until none are left.
 * After a tap on OK the order is fixed: request, opening animation, notifications, items, gifts,
 * and then GoOn, which closes the popup or resets the slider. The number to send is kept in
 * useCount, which follows the slider; the buttons only move the slider. A second popup merely
 * lists the contents of a box.
 */
namespace BRIO.Menu.Item;

/// <summary>Opens boxes, some at a time, for as long as there are any.</summary>
public sealed class ItemBoxUsePopup : BasePopup
{
    /// <summary>
    /// The most for one request. With 250 boxes the slider ends at 100, at 100 again after those
    /// are opened, and then at 50.
    /// </summary>
    private const int MaxCount = 100;
    private const int RepeatInterval = 4, FirstRepeat = 20;

    [Authored] private Label titleText;
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label itemQuanaity;
    [Authored] private Slider slider;
    [Authored] private Button plusButton;
    [Authored] private Button minusButton;
    [Authored] private Label description;
    [Authored] private ItemDetailButton itemDetailButton;
    [Authored] private Button okButton;
    [Authored] private ItemListGetPopup itemListGetPopup;
    [Authored] private ItemGetPopupController getPopupController;
    [Authored] private SceneObject animeRoot;
    [Authored] private SceneObject animeParent;
    [Authored] private Button animeSkipButton;

    private ItemBoxUseAnime? anime;
    private int useCount = -1;

    public void Init(ItemSceneModel model, ItemModel useItem, Action onClose)
    {
        AddCloseEvent(_ => onClose());
        (titleText.Text, description.Text) = (useItem.Name, useItem.Master?.Description ?? "");
        itemIcon.Init(useItem, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        itemDetailButton.Init(useItem);
        ResetSelection(useItem);
        // Drops values that useCount already holds. ResetSelection has set it to 1 by now, so a
        // reported 1 stops here, while a drag to 5 passes.
        slider.Values.Where(value => (int)value != useCount).Subscribe(value => UpdateSelectCount((int)value, useItem)).AddTo(this);
        plusButton.SetRepeat(() => slider.Value++, RepeatInterval, FirstRepeat);
        minusButton.SetRepeat(() => slider.Value--, RepeatInterval, FirstRepeat);
        this.OnTap(okButton, async () =>
        {
            var got = await model.RequestItemBoxUse(useItem, useCount);
            // Only a random box plays an opening; for a fixed one the callback runs straight away.
            PlayAnime(useItem.Type == ItemType.RandomItemBox, useItem, got.Draws, () =>
            {
                // The request has added the notifications already, but they are presented only
                // here, so that they do not tell of the contents while the box is still opening.
                AppNotificationModel.Present();
                PopupManager.Instance.Open(itemListGetPopup).Init(got.Items, "以下のアイテムを獲得しました",
                    () => getPopupController.OpenGift(got.Gifts, () => GoOn(useItem)));
            });
        });
    }

    private void GoOn(ItemModel useItem)
    {
        // Read only after items and gifts have been shown, when the opened boxes are already off
        // the quantity.
        if (useItem.IsEmpty)
            Close();
        else
            ResetSelection(useItem);
    }

    private void ResetSelection(ItemModel useItem)
    {
        (slider.WholeNumbers, slider.Minimum, slider.Maximum) = (true, 0, Math.Min(useItem.Quantity, MaxCount));
        slider.Value = 1;
        // Called directly too, since a slider that stands at 1 already has no change to report.
        // After opening 1 of 30, the text must still go from 1/30 to 1/29.
        UpdateSelectCount(1, useItem);
    }

    private void UpdateSelectCount(int count, ItemModel useItem)
    {
        useCount = count;
        itemQuanaity.Text = $"<color=#e95210><size=25>{count:#,0}</size></color>/{useItem.Quantity:#,0}";
        // Zero can be chosen on the slider but not sent. With 3 boxes, OK and minus are off at 0,
        // and plus is off at 3.
        okButton.Interactable = minusButton.Interactable = count > 0;
        plusButton.Interactable = count < slider.Maximum;
    }

    /// <summary>The boxes are open already: whatever is missing for the show, what was in them follows.</summary>
    private void PlayAnime(bool hasAnime, ItemModel usedItem, ItemBoxAnimeModel[] getItemList, Action onCompleted)
    {
        if (!hasAnime)
        {
            onCompleted();
            return;
        }
        // Touches stay blocked while the pictures and the animation load, and are freed below
        // whether or not the animation came.
        var (touches, resource) = (UIManager.Instance.Block(this), new ItemBoxUseAnimeResource());
        resource.Load(this, usedItem, getItemList, () =>
        {
            touches.Dispose();
            if (!resource.Anime.Exists())
            {
                End();
                return;
            }
            animeRoot.Active = true;
            anime = resource.Anime.Copy(animeParent);
            // End runs once, however the opening finishes: Skip clears its callback before it
            // calls it.
            anime.Play(resource, animeSkipButton, End);
        });

        // Also reached when no animation was found; the field is then still null and there is
        // nothing to destroy. The copy goes before the resource, because it shows the resource's
        // sprites.
        void End()
        {
            animeRoot.Active = false;
            if (anime.Exists())
                anime.Object.Destroy();
            // From here on the back button closes the popup again instead of skipping.
            anime = null;
            resource.Release();
            onCompleted();
        }
    }

    /// <summary>
    /// During an opening, back only skips to the results, since the boxes are already used and the
    /// player has yet to see what was in them.
    /// </summary>
    public override void OnBackButton()
    {
        if (anime.Exists())
            anime.Skip();
        else
            Close();
    }
}

/// <summary>The items that are always in a box.</summary>
public sealed class ItemFixedBoxContentListPopup : BasePopup
{
    private const string AssetBundleName = "ItemBox/ItemFixedBoxContentListPopup";

    [Authored] private Label titleText;
    [Authored] private ItemIcon itemIcon;
    [Authored] private SceneObject itemIconHolderTr;

    public static void Show(ItemModel boxItemModel) => PopupManager.Instance.Perform(async () =>
    {
        // The contents are fetched first, so the popup opens with its list complete.
        var items = await ItemSceneModel.RequestBoxList(boxItemModel);
        OpenFromAssetBundle<ItemFixedBoxContentListPopup>(AssetBundleName, popup => popup.Init(boxItemModel, items));
    });

    private void Init(ItemModel boxItemModel, ItemModel[] items)
    {
        titleText.Text = $"{boxItemModel.Name}のなかみ";
        itemIcon.CopyFor(items, itemIconHolderTr);
    }
}
