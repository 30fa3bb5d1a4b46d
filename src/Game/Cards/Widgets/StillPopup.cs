namespace BRIO;

/// <summary>A picture over the whole screen. A tap anywhere brings the player back.</summary>
public sealed class StillPopup : BasePopup
{
    private const float FadeTime = 0.25f;

    [Authored] private FullScreenCard fullScreenCard;

    public void Init(CardModel card) => Init(card.CardBResourceCmd);

    public void Init(ResourceCommand<Sprite> command)
    {
        AddReleasedEvent(_ => command.Release());
        fullScreenCard.SetAlpha(0);
        command.Load(Object, sprite =>
        {
            fullScreenCard.Set(sprite);
            fullScreenCard.DoFade(1, FadeTime);
        });
    }
}
