/*
 * Plays the animation of a limit break, with a changed picture and a Live2D character if the card
 * is in bloom. Play loads what is needed first, then sets the icons and starts the animator.
 * Events in the animation call back for the sounds, the update of the display, and the heroine's
 * voice and motion.
 */
using System.Numerics;

namespace BRIO.Menu.Card;

/// <summary>A limit breaks. A card in bloom shows what it has become, and its heroine has a word to say.</summary>
public sealed class CardOverlimitAnime : Component
{
    private static readonly Vector2 TextureSize = new(768, 768);

    /// <summary>One of the limit breaks: still to come, done, or the one that is done now.</summary>
    public sealed class Icon
    {
        public SceneObject Locked = null!;
        public SceneObject Unlocked = null!;
        public SceneObject Anime = null!;
    }

    [Authored] private Animator anime;
    [Authored] private Icon[] iconList = [];
    [Authored] private Image[] cardBNoChangeList = [];
    [Authored] private Image[] cardBChangedList = [];
    [Authored] private Image[] cardAList = [];
    [Authored] private TextureImage live2dImage;
    [Authored] private AttributeIcon attributeIcon;
    /// <summary>
    /// Loaded only for a card in bloom, so whatever uses it checks that it exists.
    /// </summary>
    private Live2DCharaController? live2d;
    private Action? onUpdateDisp;
    private CardModel card = null!;

    protected override void Updated()
    {
        // Moves the lips by the loudness of the scene's sound, frame by frame.
        if (live2d.Exists())
            live2d.LipSyncRate = Sound.CriSoundManager.Instance.GetRms<CardEnhanceSceneSoundManager>();
    }

    /// <summary>
    /// Expects the card as it is after the limit break, since Overlimit must already count the new
    /// one.
    /// </summary>
    public void Play(CardModel afterCard, Action onUpdateDisp, Action onCompleted)
    {
        (card, this.onUpdateDisp) = (afterCard, onUpdateDisp);
        // Switched off until the pictures are there, so that the animation can't start without
        // them.
        anime.Object.Active = false;
        Load(() =>
        {
            anime.Object.Active = true;
            for (var i = 0; i < iconList.Length; i++)
            {
                var number = i + 1;
                // Just one of the three is on for each icon. With Overlimit at 3, icons 1 and 2
                // are unlocked, 3 is animated and 4 is locked.
                iconList[i].Anime.Active = number == card.Overlimit;
                iconList[i].Unlocked.Active = number < card.Overlimit;
                iconList[i].Locked.Active = number > card.Overlimit;
            }
            attributeIcon.Init(card);
            // The values are ignored; the caller is told when the stream ends.
            anime.PlayAsObservable(card.IsBlooming ? "EffectBlooming" : "Effect").Subscribe(static _ => { }, _ => onCompleted()).AddTo(this);
        });
    }

    private void Load(Action onCompleted)
    {
        var pictures = new GrowthPictures(this).Add(card.CardBNoChangeResourceCmd, cardBNoChangeList);
        if (card.IsBlooming)
            pictures.Add(card.CardBChangeResourceCmd, cardBChangedList).Add(card.CardAResourceCmd, cardAList).Add(card, TextureSize, chara =>
            {
                live2d = chara;
                live2dImage.Texture = chara.Texture;
            });
        pictures.Then(onCompleted);
    }

    // Called by the animation

    public void PlayOverlimitSE() => Play(CardEnhanceSe.chara_005);
    public void PlayBloomingSE() => Play(CardEnhanceSe.chara_006);
    public void PlayBloomingSE2() => Play(CardEnhanceSe.chara_007);
    public void OnUpdateDisp() => onUpdateDisp?.Invoke();

    public void PlayLivd2DMotion()
    {
        if (CardEnhanceSceneSoundManager.Instance is var sound && sound.Exists())
            sound.PlayOverlimitVoice(card);
        // The motion follows a frame after the voice, and the character is checked then, as it may
        // have gone meanwhile.
        this.AfterFrames(1, () =>
        {
            if (live2d.Exists())
                live2d.PlayMotion(DirectionType.Center, MotionSetType.Smile2, 0);
        });
    }

    private static void Play(CardEnhanceSe effect)
    {
        if (CardEnhanceSceneSoundManager.Instance is var sound && sound.Exists())
            sound.PlaySe(effect);
    }
}
