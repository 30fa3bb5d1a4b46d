namespace BRIO;

/// <summary>The attribute that a card is best at.</summary>
public sealed class AttributeIcon : Component
{
    [Authored] private Image icon;
    [Authored] private SpriteList spriteList;

    public void Init(CardModel model) => Init(model.CardMaster.Attribute);

    public void Init(AttributeType attr)
    {
        Object.Active = attr != AttributeType.Unknown;
        icon.Sprite = spriteList.Get(attr);
    }
}
