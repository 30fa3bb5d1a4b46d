/*
 * Shows the cards of the player's home deck full screen, with swiping, arrow buttons and fades.
 * Init sets this up once and then watches the deck, so that the serif and the pages follow it. The
 * deck model holds the current index, which swipes and arrows both change. Show and Hide share one
 * fade, and Destroyed releases the pictures that Fill has loaded.
 */
namespace BRIO.Menu.Home;

/// <summary>Cards over the whole home screen, in the place of the heroines.</summary>
public sealed class HomeCardController : Component
{
    private const float FadeTime = 0.4f;
    private const float TapTime = 0.5f;

    [Authored] private Button motionChangeButton;
    [Authored] private PageSwipeController swipe;
    [Authored] private Group canvasGroup;
    [Authored] private FullScreenCard cardImage;
    [Authored] private HeroineSerifController serif;
    [Authored] private Button leftButton;
    [Authored] private Button rightButton;

    private readonly List<ResourceCommand<Sprite>> resourceList = [];
    private Tween? fade;
    private bool isInitialized;

    public HeroineSerifController Serif => serif;
    public Observable<Unit> MotionChangeAsObservable => motionChangeButton.OnClickAsObservableWithTime(TapTime);

    /// <param name="onCompleted">The card can be shown.</param>
    /// <param name="onChangeCard">Another card has come to the front.</param>
    public void Init(Action onCompleted, Action onChangeCard)
    {
        // Without a deck isInitialized stays false, so a later call can still do the setup. In
        // both cases completion is reported, because the caller waits for it.
        if (isInitialized || UserModelManager.Instance.HomeDeck is not { } deck)
        {
            onCompleted();
            return;
        }
        isInitialized = true;
        Object.Active = true;
        this.OnTap(leftButton, () => Move(-1));
        this.OnTap(rightButton, () => Move(1));
        swipe.Init(cardImage, deck.GetCurrentIndex(), deck.CardList.Length, (page, index, _) => Fill(page, deck.CardList[index]),
            index => swipe.DoMove(index, () => deck.CurrentCardIndex = index), isInstantiateMain: false);
        // The watch may report the present card as soon as it starts. That report sets up the
        // serif, but is kept from onChangeCard, since no other card has come.
        var isReady = false;
        this.Watch(() => deck.CurrentCard, card =>
        {
            if (card is null)
                return;
            serif.Init(card.HeroineMaster);
            if (isReady && Object.Active)
                onChangeCard();
        });
        isReady = true;
        var shown = deck.CardList;
        this.Watch(() => deck.CardList, cards =>
        {
            // The pages for the first list were already made by swipe.Init, so only another list
            // rebuilds them.
            if (cards == shown)
                return;
            shown = cards;
            swipe.UpdatePage(deck.GetCurrentIndex());
        });
        onCompleted();

        void Move(int offset)
        {
            // Checked before the index changes, so that a tap during a page move alters neither
            // deck nor pages and the two stay in step.
            if (swipe.IsChanging)
                return;
            deck.ChangeCurrent(offset);
            swipe.DoMoveOffset(offset);
        }
    }

    private void Fill(FullScreenCard page, CardModel? card)
    {
        if (card is null)
            return;
        var picture = card.CardBResourceCmd;
        // Added at each fill, even when the same card comes back, so that each Load here has its
        // Release in Destroyed.
        resourceList.Add(picture);
        picture.Load(page.Object, page.Set);
    }

    protected override void Destroyed()
    {
        foreach (var picture in resourceList)
            picture.Release();
    }

    public void Show(bool isAnime)
    {
        // A Hide still under way would otherwise switch the object off at its end, after it was
        // shown again.
        fade?.Dispose();
        Object.Active = true;
        fade = canvasGroup.FadeTo(1, isAnime ? FadeTime : 0);
    }

    public void Hide(bool isAnime)
    {
        fade?.Dispose();
        // Until Init has found a deck, hiding takes 0 seconds even with isAnime. The object goes
        // inactive only after the fade.
        fade = canvasGroup.FadeTo(0, isAnime && isInitialized ? FadeTime : 0).Then(() => Object.Active = false);
    }

    public void SetMode(HomeHeroineMode mode)
    {
        leftButton.Object.Active = rightButton.Object.Active = mode != HomeHeroineMode.Top;
        motionChangeButton.Object.Active = mode != HomeHeroineMode.Edit;
    }
}
