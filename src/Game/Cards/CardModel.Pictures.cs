namespace BRIO;

// Each read makes a new handle, which its reader loads and releases.
partial class CardModel
{
    private int Variant => IsChangeImage ? 2 : 1;

    public ResourceCommand<Sprite> CardAResourceCmd => new(ResourceType.CardA, CardMasterId, Variant);
    public ResourceCommand<Sprite> CardBResourceCmd => new(ResourceType.CardB, CardMasterId, Variant);
    public ResourceCommand<Sprite> CardCResourceCmd => new(ResourceType.CardC, CardMasterId, Variant);
    public ResourceCommand<Sprite> CardDResourceCmd => new(ResourceType.CardD, CardMasterId, Variant);
    public ResourceCommand<Sprite> CardEResourceCmd => new(ResourceType.CardE, CardMasterId, Variant);
    public ResourceCommand<Sprite> CardBNoChangeResourceCmd => new(ResourceType.CardB, CardMasterId, 1);
    public ResourceCommand<Sprite> CardBChangeResourceCmd => new(ResourceType.CardB, CardMasterId, 2);
    public ResourceCommand<Sprite> CardGachaTextResourceCmd => new(ResourceType.CardGachaText, CardMasterId);
    public ResourceCommand<Sprite> CardNameResourceCmd => new(ResourceType.CardName, CardMasterId);

    /// <summary>The heroine's little figure in the card's costume.</summary>
    public ResourceCommand<Figure> SpineResourceCmd => new(ResourceType.CommonSpine, HeroineMaster.Id, CostumeId);

    /// <summary>Shows the other picture, for a card in bloom; of the player's own ones the server hears first.</summary>
    public async Task RequestImageChange()
    {
        if (!IsBlooming)
            return;
        if (IsMine)
            await new Api.CardChangeImage(Id, IsChangeImage ? 0 : 1).Send();
        ChangeImage();
    }

    public void ChangeImage() => IsChangeImage = !IsChangeImage;
    public void ResetChangeImage() => IsChangeImage = false;
    public void ChangeBlooming() => IsBlooming = !IsBlooming;

    /// <summary>Asks for the card of another player. It is shown like a preview: nothing about it can be changed.</summary>
    public static async Task<CardModel> RequestCardDetail(string userCode, long cardId) =>
        new((await new Api.CardDetail(userCode, cardId).Send()).card, isMine: false);
}
