/*
 * Plays the scouted cards one by one, then leaves the scene. OnInitialize takes the cards from
 * GachaModel and starts the loading, OnStart waits for the scene change and enters State.Entry,
 * and from then on a stage that ends calls Next with what GetNextStage returns. The entry
 * animation covers the loading, for it holds before the door opens until LoadAssets sets IsReady.
 * State.End is final, so callbacks that may come late check it first.
 */
using BRIO.Sound;
using Quill.AssetBundle;

namespace BRIO.Menu.Gacha;

/// <summary>The arrival of the scouted cards, one after the other: first a knock at the door, then each card as its rarity deserves.</summary>
public sealed class GachaAnime : SceneBase
{
    private const float FadeTime = 0.3f;

    [Authored] private GachaAnimeStageEntry entry;
    [Authored] private GachaAnimeStageRare1_2 rare1_2;
    [Authored] private GachaAnimeStageRare3_4 rare3_4;
    [Authored] private GachaAnimeStageRare4First rare4First;
    [Authored] private Button skipButton;
    [Authored] private Button nextButton;
    [Authored] private SceneObject count;
    [Authored] private Label countText;

    private GachaResultCardModel[] cardList = [];
    private GachaAnimeStageBase? stage;
    private State state;
    private int currentIndex;

    public enum State { Invalid, Entry, Rare1_2, Rare3, Rare4, End }

    private GachaAnimeStageCard[] Stages => [rare1_2, rare3_4, rare4First];

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        foreach (var one in Stages)
            one.Object.Active = false;
        var model = GachaModel.Instance;
        // A debug id other than 0 replaces the draw by that single card. Without a result the list
        // is empty, and Next then turns Entry into End.
        cardList = model.DebugGachaAnimeCardMasterId is not 0 and var shown ? [new GachaResultCardModel(shown, false)] : model.Result?.GetCardList ?? [];
        var sound = CriSoundManager.Instance.CreateSceneSoundManager<GachaSceneSoundManager>(this);
        // A card drawn twice needs its film only once.
        var withFilms = cardList.Where(static card => StateOf(card) == State.Rare4).Select(static card => card.CardMasterId).Distinct();
        string[] films = [.. withFilms.Select(GachaAnimeStageRare4First.GetMovieName)];
        var batch = new DownloadModel([], [.. sound.ReadyLoad(cardList)], films, false, false, true, DownloadViewMode.Main);
        // The knock at the door needs nothing but its sound; everything else comes until it opens.
        sound.LoadEffects(completedEvent);
        // The steps follow each other: download, then sounds, then LoadAssets. If space is short,
        // the show goes straight to its end.
        DownloadManager.Instance.Download(batch, completedEvent: () => sound.Load(LoadAssets), notEnoughSpaceEndEvent: () => Next(State.End));
    }

    private void LoadAssets()
    {
        // The player may have gone on already.
        if (state == State.End || !this.Exists())
            return;
        var loading = new Pending(SequenceManager.Instance);
        // FindAll keeps the order of the draw, on which the film stage relies when it counts its
        // cards. A stage without cards is left out, because that stage reads the first element at
        // once.
        foreach (var one in Stages)
            if (Array.FindAll(cardList, card => StageOf(card) == one) is { Length: > 0 } cards)
                one.LoadAsset(cards, loading.Add());
        Live2DManager.Instance.LoadSituationAsset(loading.Add());
        loading.Then(() => entry.IsReady = true);
    }

    protected override void OnStart()
    {
        TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime);
        this.OnTap(skipButton, () => Next(State.End));
        nextButton.Clicks.Subscribe(_ =>
        {
            if (state == State.End || !stage.Exists())
                return;
            // While the stage may be hurried a tap jumps ahead; otherwise GoOn lets a card stage
            // move on without waiting for the end of her voice.
            if (stage.IsSkipable)
                stage.Skip();
            else
                stage.GoOn();
        }).AddTo(this);
        count.Active = false;
        // Without any card this comes before the change to this scene is over.
        this.Once(static () => SequenceManager.Instance.IsScene(SceneType.GachaAnime), () => Next(State.Entry));
    }

    public void Next(State next)
    {
        // Stages that are taken away end too.
        if (state == State.End || !IsActive)
            return;
        state = next;
        switch (state)
        {
            case State.Entry when cardList.Length > 0:
                stage = entry;
                // The rarest card decides the light: a draw with rarities 2, 3 and 4 passes 4,
                // which brings the rainbow and the sparkles.
                entry.Init(cardList.Max(static card => card.RarityMaster.Id));
                entry.Play(() => Next(GetNextStage()));
                break;
            case State.Rare1_2 or State.Rare3 or State.Rare4:
                // GetNextStage has already moved currentIndex past this card. For the first of ten
                // it is 1, so the card is cardList[0] and the counter reads 1 / 10.
                PlayCard(cardList[currentIndex - 1]);
                break;
            default:
                state = State.End;
                Leave();
                break;
        }
    }

    /// <summary>
    /// Each call uses up a card, so it must run only once for each stage that ends.
    /// </summary>
    private State GetNextStage() => currentIndex < cardList.Length ? StateOf(cardList[currentIndex++]) : State.End;

    /// <summary>Of a card that no stage is made for, and all after it, only the result tells.</summary>
    private static State StateOf(GachaResultCardModel card) => card.RarityMaster.Id switch
    {
        1 or 2 => State.Rare1_2,
        3 => State.Rare3,
        4 => State.Rare4,
        _ => State.End,
    };

    private GachaAnimeStageCard? StageOf(GachaResultCardModel card) => StateOf(card) switch
    {
        State.Rare1_2 => rare1_2,
        State.Rare3 => rare3_4,
        State.Rare4 => rare4First,
        _ => null,
    };

    private void PlayCard(GachaResultCardModel card)
    {
        var next = StageOf(card)!;
        count.Active = cardList.Length > 1;
        countText.Text = $"{currentIndex} / {cardList.Length}";
        next.Object.Active = true;
        next.Init(card, () =>
        {
            // The player may have skipped the show while the stage was getting ready.
            if (state == State.End)
                return;
            // The old stage stays visible until the new one can play, as a film may keep it
            // waiting. When two cards in a row share a stage, it must not be switched off here.
            if (stage.Exists() && stage != next)
                stage.Object.Active = false;
            stage = next;
            next.Play(() => Next(GetNextStage()));
        });
    }

    private void Leave()
    {
        var isDebug = GachaModel.Instance.DebugGachaAnimeCardMasterId != 0;
        if (isDebug)
            GachaModel.Instance.ClearDebugData();
        // The result stays in GachaModel, because Gacha reads and clears it in its own OnStart. A
        // debug show passes no destination.
        ScreenStep.Leave(this, isDebug ? null : new Gacha.To(), static () => { });
    }

    protected override void OnRelease()
    {
        foreach (var one in Stages)
            one.Release();
    }
}
