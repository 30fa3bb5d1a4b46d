/*
 * Plays the first animation, then the film, then AfterMovie, and only the end of the last one ends
 * the stage. Cards, films and controllers are all found through shown, which counts the cards
 * finished here, so Init must be called in the order that LoadAsset was given. LoadAsset prepares
 * the first film, and Init prepares each following one while the current card is on show.
 */
using BRIO.Movie;

namespace BRIO.Menu.Gacha;

/// <summary>The arrival of the rarest cards: herself in the light of her colour, what she says, a film of her own, and only then the card.</summary>
public sealed class GachaAnimeStageRare4First() : GachaAnimeStageCard("GachaRare4First", 9.575f, 7.3f)
{
    private const string AfterMovie = "AfterMovie";
    private const float MovieSceneChangeStartTime = 0.2f;

    [Authored] private Image word;
    [Authored] private Image figure;
    [Authored] private SceneObject movieFrame;

    /// <summary>Two in turns: while one plays, the film of the next card makes itself ready in the other.</summary>
    [Authored] private CriMovieControllerForUIComponent[] movieControllerList = [];

    private readonly SerialDisposable movieWait = new();
    private GachaResultCardModel[] cards = [];
    private int shown;

    /// <summary>
    /// With two controllers, cards 0, 1 and 2 use controllers 0, 1 and 0, so the film being
    /// prepared never takes the controller of the card on show.
    /// </summary>
    private CriMovieControllerForUIComponent Movie => movieControllerList[shown % movieControllerList.Length];

    /// <summary>
    /// Pads the id to seven digits: 12345 gives gacha/gacha_0012345. GachaAnime downloads the films
    /// under the same names.
    /// </summary>
    public static string GetMovieName(int cardMasterId) => $"gacha/gacha_{cardMasterId:D7}";

    protected override void Created()
    {
        base.Created();
        Own(movieWait);
    }

    public override void LoadAsset(GachaResultCardModel[] cardList, Action completeEvent)
    {
        cards = cardList;
        Movie.Initialize(GetMovieName(cardList[0].CardMasterId));
        base.LoadAsset(cardList, () => SequenceManager.Instance.Once(() => Movie.IsReady, completeEvent));
    }

    /// <summary>
    /// Init only looks pictures up among the loaded ones, so whatever it shows has to be listed
    /// here too; otherwise its sprite is null.
    /// </summary>
    private protected override IEnumerable<ResourceCommand<Sprite>> PicturesOf(GachaResultCardModel card) =>
        [.. base.PicturesOf(card), card.CardGachaTextResourceCmd, LightOf(card)];

    private static ResourceCommand<Sprite> LightOf(CardModel card) => new(ResourceType.HeroineLight, card.HeroineMaster.Id);

    public override void Init(GachaResultCardModel card, Action completeEvent) => base.Init(card, () =>
    {
        (word.Sprite, figure.Sprite) = (PictureOf(card.CardGachaTextResourceCmd), PictureOf(LightOf(card)));
        ShowMovie(false);
        this.Once(() => Movie.IsReady, () =>
        {
            // Waits until the current film is ready before the next is started, and does nothing
            // at the last card.
            if (shown + 1 < cards.Length)
                movieControllerList[(shown + 1) % movieControllerList.Length].Initialize(GetMovieName(cards[shown + 1].CardMasterId));
            completeEvent();
        });
    });

    protected override void OnPlay() => PlayToEnd("GachaRare4First", 0, IsFree, PlayMovie);

    private void PlayMovie()
    {
        var isFree = IsFree;
        ShowMovie(true);
        Movie.PlayAtOptionVolume(1);
        IsSkipable = isFree;
        // Both waits share one handle, so that Skip can cancel the sound and the step to
        // AfterMovie together.
        movieWait.Disposable = Disposable.Combine(
            this.After(MovieSceneChangeStartTime, () => PlaySe(GachaSe.gacha_011)),
            this.Once(() => Movie.IsPlayEnd, () =>
            {
                ShowMovie(false);
                PlayToEnd(AfterMovie, 0, isFree, OnEnd);
            }));
    }

    public override void Skip()
    {
        // Goes first, so that neither the delayed sound nor the end of the film can interfere with
        // the jump. Silence has to precede PlayVoice, or it would cut off the greeting. PlayToEnd
        // also replaces the wait for the first animation, so a skip there never reaches the film.
        movieWait.Disposable = null;
        GachaSceneSoundManager.Silence();
        Movie.Stop(false);
        ShowMovie(false);
        PlayToEnd(AfterMovie, SkipNormalTime, false, OnEnd);
        PlayVoice();
    }

    private void ShowMovie(bool isShown)
    {
        // Over all else, the light in which she vanished too.
        movieFrame.MoveLast();
        movieFrame.Active = isShown;
        for (var i = 0; i < movieControllerList.Length; i++)
            movieControllerList[i].Object.Active = isShown && movieControllerList[i] == Movie;
    }

    protected override void OnEnd()
    {
        // Must precede the base call, whose callback can run Init for the next card at once; that
        // Init already needs the next film and controller.
        shown++;
        base.OnEnd();
    }

    private protected override GachaVoice Voice => GachaVoice.voice_gacha_003;

    // For the animation
    public void PlayWords() => GachaSceneSoundManager.Say(CurrentCard!.CardVoiceCmd);

    public override void Release()
    {
        foreach (var movie in movieControllerList)
            movie.Release();
        base.Release();
    }
}
