namespace BRIO.Menu.Card;

/// <summary>The animation after a card has risen: its picture, its old and new level, and confetti.</summary>
public sealed class CardTrainingAnime : Component
{
    [Authored] private Animator anime;
    [Authored] private Image[] cardImageList = [];
    [Authored] private Label beforeLevel;
    [Authored] private Label afterLevel;
    private Action? onUpdateDisp;

    public void Play(CardModel card, int before, Action onUpdateDisp, Action onCompleted)
    {
        this.onUpdateDisp = onUpdateDisp;
        (beforeLevel.Text, afterLevel.Text) = ($"{before}", $"{card.Level}");
        new GrowthPictures(this).Add(card.CardBResourceCmd, cardImageList).Then(() =>
            anime.PlayAsObservable("Effect").Subscribe(static _ => { }, _ => onCompleted()).AddTo(this));
    }

    // Called by the animation

    public void OnUpdateDisp() => onUpdateDisp?.Invoke();

    public void OnPlaySE()
    {
        if (CardEnhanceSceneSoundManager.Instance is var sound && sound.Exists())
            sound.PlaySe(CardEnhanceSe.chara_001);
    }
}
