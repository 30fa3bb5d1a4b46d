/*
 * Plays the success or failure animation with the card's Live2D figure in it. Play first has the
 * figure loaded, then shows the matching animator, and hides it again before it reports
 * completion. The figure is shared with the images, as a texture, and with the event controllers,
 * which move it during the animation.
 */
using System.Numerics;

namespace BRIO.Menu.Card;

/// <summary>The animation after a skill was trained: the heroine of the card shows whether it has worked.</summary>
public sealed class CardSkillAnime : Component
{
    private static readonly Vector2 TextureSize = new(1024, 1024);

    [Authored] private Animator success;
    [Authored] private Animator failed;
    [Authored] private TextureImage[] live2dImages = [];
    [Authored] private CardSkillAnimeEventController[] eventControllerList = [];
    /// <summary>
    /// Null until the first load is done. Later plays reuse it without comparing the target, so one
    /// instance serves one card.
    /// </summary>
    private Live2DCharaController? live2d;

    protected override void Created() => success.Object.Active = failed.Object.Active = false;

    protected override void Updated()
    {
        if (live2d.Exists())
            live2d.LipSyncRate = Sound.CriSoundManager.Instance.GetRms<CardEnhanceSceneSoundManager>();
    }

    public void Play(CardModel target, bool isSuccess, Action onCompleted) => LoadLive2d(target, () =>
    {
        var anime = isSuccess ? success : failed;
        // The sound manager may be absent; the animation then runs without the sound effect.
        if (CardEnhanceSceneSoundManager.Instance is var sound && sound.Exists())
            sound.PlaySe(isSuccess ? CardEnhanceSe.chara_008 : CardEnhanceSe.chara_009);
        anime.Object.Active = true;
        // The values of the stream are ignored. Its end hides the animator, and the caller
        // continues after that.
        anime.PlayAsObservable("Play").Subscribe(static _ => { }, _ =>
        {
            anime.Object.Active = false;
            onCompleted();
        }).AddTo(this);
    });

    private void LoadLive2d(CardModel target, Action onComplete)
    {
        if (live2d.Exists())
        {
            onComplete();
            return;
        }
        // The images need the texture and the controllers need the figure before the animation
        // starts, so onComplete is chained behind the load.
        new GrowthPictures(this).Add(target, TextureSize, chara =>
        {
            live2d = chara;
            foreach (var image in live2dImages)
                image.Texture = chara.Texture;
            foreach (var events in eventControllerList)
                events.Init(chara);
        }).Then(onComplete);
    }
}

/// <summary>Lets her move when the animation says so.</summary>
public sealed class CardSkillAnimeEventController : Component
{
    private Live2DCharaController? live2d;

    public void Init(Live2DCharaController live2d) => this.live2d = live2d;

    public void PlaySuccessMotion() => Play(MotionSetType.Smile2);
    public void PlayFailedMotion() => Play(MotionSetType.Sad);

    /// <summary>
    /// The figure is checked after the frame has passed, not before, since it can be gone by then.
    /// Before Init there is none, and the call does nothing.
    /// </summary>
    private void Play(MotionSetType motion) => this.AfterFrames(1, () =>
    {
        if (live2d.Exists())
            live2d.PlayMotion(DirectionType.Center, motion, 0);
    });
}
