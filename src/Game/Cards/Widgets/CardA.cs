namespace BRIO;

/// <summary>A card as large as its own page shows it.</summary>
public sealed class CardA : Component
{
    [Authored] private Image cardImage;
    [Authored] private RarityIcons rarity;
    [Authored] private AttributeIcon attrIcon;
    [Authored] private RarityFrame? frame;

    public void Init(CardModel model, bool isFadeIn)
    {
        cardImage.Show(model.CardAResourceCmd, isFadeIn);
        rarity.Init(model);
        attrIcon.Init(model);
        if (frame.Exists())
            frame.Init(model);
    }
}

/// <summary>One picture that fills the screen: sharp in the middle, and again behind, for whatever room is left.</summary>
public sealed class FullScreenCard : Component
{
    [Authored] private Group canvasGroup;
    [Authored] private Image[] cardImageList = [];

    public void Set(Sprite sp)
    {
        foreach (var image in cardImageList)
            image.Sprite = sp;
    }

    public void SetAlpha(float alpha) => canvasGroup.Alpha = alpha;
    public void DoFade(float alpha, float duration) => canvasGroup.FadeTo(alpha, duration);
}
