/*
 * Shows a card's rarity as a row of stars and as a frame. The stars all share one sprite, plain or
 * in bloom, and their number is the rarity; the frame takes its sprite by rarity and its shine
 * from the rule in CardIconBase. Both accept null for an empty place.
 */
namespace BRIO;

/// <summary>A card's stars. They flower when the card is in bloom.</summary>
public sealed class RarityIcons : Component
{
    /// <summary>
    /// Keys into raritySpriteList, so its sprites must stand in this order.
    /// </summary>
    private const int Normal = 0, Blooming = 1;

    [Authored] private Image[] imageList = [];
    [Authored] private SpriteList raritySpriteList;

    /// <summary>None without a card.</summary>
    public void Init(CardModel? model) => Show(model?.CardMaster.Rarity ?? 0, model?.IsBlooming == true);
    public void Init(CardMasterModel masterModel, bool IsBlooming) => Show(masterModel.Rarity, IsBlooming);

    private void Show(int count, bool isBlooming)
    {
        var star = raritySpriteList.Get(isBlooming ? Blooming : Normal);
        for (var i = 0; i < imageList.Length; i++)
        {
            // With five images and a rarity of 3, the first three show; a count of 0 hides them
            // all.
            imageList[i].Object.Active = i < count;
            imageList[i].Sprite = star;
        }
    }
}

/// <summary>The frame of a card's rarity.</summary>
public sealed class RarityFrame : Component
{
    [Authored] private Image image;
    [Authored] private SpriteList spriteList;
    [Authored] private Material? shine;

    /// <summary>Hides without a card.</summary>
    public void Init(CardModel? model)
    {
        Object.Active = model is not null;
        if (model is null)
            return;
        image.Sprite = spriteList.Get(model.CardMaster.Rarity);
        image.Material = CardIconBase.IsShining(model) ? shine : null;
    }
}
