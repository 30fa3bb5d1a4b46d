/*
 * Keeps the heroines, or the cards in their place, on the home screen and lets them speak. Changes
 * of group or display go through UpdateMode, which silences the present line, swaps the views and
 * waits for newcomers. After that a loop runs: WaitForNextLine calls ChangeMotion, which picks a
 * voice and loads it, and Speak plays it and waits again at its end. The speech field holds
 * whichever step is pending, be it timer, load or end of line, so setting it cancels the step
 * before. Come has to run first, since it creates the sound manager.
 */
using System.Numerics;

namespace BRIO.Menu.Home;

/// <summary>The three screens between which the heroines stay.</summary>
public enum HomeHeroineMode { Top, Focus, Edit }

/// <summary>
/// The heroines of the home screen, or the cards in their place. They talk in turn, face whoever speaks, and look to the finger.
/// </summary>
public sealed class HomeHeroineController : Component
{
    /// <summary>A line without a voice stays this long, and a little longer for each letter.</summary>
    private const float ReadingTime = 1.5f;
    private const float ReadingTimeForLetter = 0.09f;

    private const float StepAsideTime = 0.3f;

    /// <summary>So much of them is below the edge that they can stand this much higher, where a tall window leaves air above them.</summary>
    private const float MostLift = 100;

    [Authored] private HomeCardController card;
    [Authored] private SceneObject live2dRoot;
    [Authored] private HomeLive2DController live2dPrefab;

    // Where they stand: they leave room for the menu, and for the tools above them
    [Authored] private Vector2 placeForMenu;
    [Authored] private Vector2 placeForFocus;
    [Authored] private Vector2 placeForTools;

    /// <summary>Seconds between two lines.</summary>
    [Authored] private float serifInterval = 15;
    [Authored] private HomeHeroineDeckEditPopup deckEditPopupPrefab;
    [Authored] private HomeCostumeSelectPopup costumeSelectPopupPrefab;
    [Authored] private HeroineLookTargetController heroineLookTargetController;

    /// <summary>The present line, which has to end before the next one.</summary>
    private readonly SerialDisposable speech = new();
    private HomeHeroineMode mode;
    /// <summary>
    /// One slot for each heroine of the group, in the order of their places. It is empty while
    /// cards are shown.
    /// </summary>
    private HomeLive2DController?[] live2dList = [];
    /// <summary>
    /// The ids for which live2dList was last filled. ShowHeroines compares them with the group to
    /// see who can stay, and null makes it start afresh.
    /// </summary>
    private int[]? currentHeroineIdList;
    /// <summary>
    /// The balloon of the present line, and below it the view that speaks. Both are null between
    /// lines; on a card only the balloon is set.
    /// </summary>
    private HeroineSerifController? serif;
    private HomeLive2DController? voicePlayLive2d;
    private bool isFirstMotion = true;
    private VoiceModel? prevVoice;
    private bool isLive2D = true;
    private bool isCovered;

    /// <summary>
    /// A slot may be null or hold a destroyed view, and loops that go through here skip both.
    /// </summary>
    private IEnumerable<HomeLive2DController> Views => live2dList.Where(static view => view.Exists())!;

    private static HomeHeroineDeckModel? Deck => UserModelManager.Instance.CurrentHomeHeroineDeck;

    /// <summary>Tools and lists lie where speech bubbles would be.</summary>
    private bool HasRoomForSerif => mode switch
    {
        HomeHeroineMode.Top => !isCovered,
        HomeHeroineMode.Edit => false,
        _ => true,
    };

    /// <summary>
    /// Leaves the heroines out while a guide is needed, yet reports completion so that the caller
    /// can go on. Come can still bring them in later.
    /// </summary>
    public void Init(Action onCompleted)
    {
        // A guide has the room for herself.
        if (!GameModel.IsTutorialEnd || UserModelManager.Instance.IsNeedNavigationAny())
        {
            Object.Active = false;
            onCompleted();
            return;
        }
        Come(onCompleted);
    }

    public void Come(Action onCompleted)
    {
        Object.Active = true;
        speech.AddTo(this);
        // Invite copies this object and activates the copy, so it is only a pattern and must not
        // be seen.
        live2dPrefab.Object.Active = false;
        card.Hide(false);
        isLive2D = GameManager.Instance.SaveData.IsHomeHeoinreLive2d;
        // Has to exist before UpdateMode ends, because ChangeMotion returns at once without a
        // sound manager.
        var sound = Sound.CriSoundManager.Instance.CreateSceneSoundManager<HomeSceneSoundManager>(this);
        // The speaker does not look around.
        this.Watch(() => sound.Exists() && sound.IsVoicePlaying, isPlaying => heroineLookTargetController.SetEnabled(!isPlaying));
        card.MotionChangeAsObservable.Subscribe(_ => ChangeMotion(-1)).AddTo(this);
        // The lift in StepAside depends on this height, so the place is worked out again when the
        // window changes.
        this.Watch(() => Place.Height, _ => StepAside());
        UpdateMode(() =>
        {
            ChangeMotion(-1);
            onCompleted();
        });
    }

    // The group that stands there

    public void SetLive2dMode(Action? onCompleted) => Set(true, onCompleted);
    public void SetCardMode(Action? onCompleted) => Set(false, onCompleted);

    private void Set(bool live2D, Action? onCompleted)
    {
        isLive2D = live2D;
        UpdateMode(() =>
        {
            ChangeMotion(-1);
            onCompleted?.Invoke();
        });
    }

    /// <summary>Shows what the player has chosen now. Heroines who stay where they are need not come again.</summary>
    public void UpdateMode(Action? onCompleted)
    {
        HushAll();
        heroineLookTargetController.SetEnabled(false);
        var block = UIManager.Instance.Block(this);
        // Add gives out a callback for each thing to wait for, and the step passed to Then follows
        // when they have reported.
        var coming = new Pending(this);
        if (isLive2D)
        {
            card.Hide(true);
            ShowHeroines(coming);
        }
        else
        {
            // Forgetting the ids as well makes a later return to Live2D invite the whole group
            // again.
            SendAway(live2dList);
            (live2dList, currentHeroineIdList) = ([], null);
            var shown = coming.Add();
            card.Init(() =>
            {
                card.Show(true);
                card.SetMode(mode);
                shown();
            }, () => ChangeMotion(-1));
        }
        coming.Then(() =>
        {
            block.Dispose();
            heroineLookTargetController.SetEnabled(true);
            UpdateLookTargets();
            // HushAll has cancelled the timer, so it is started again here. If onCompleted goes on
            // to ChangeMotion, that replaces it.
            WaitForNextLine();
            onCompleted?.Invoke();
        });
    }

    private void ShowHeroines(Pending coming)
    {
        if (Deck is not { } deck)
            return;
        // Places are compared one by one: from 1, 2, 3 to 1, 5, 3 only the middle heroine is
        // replaced, while from 1, 2 to 2, 1 both are. Another number of heroines replaces them
        // all.
        if (currentHeroineIdList is { } before && before.Length == deck.HeroineCount)
        {
            for (var i = 0; i < before.Length; i++)
                if (before[i] != deck.HeroineList[i].Id)
                    SendAway(live2dList.AsSpan(i, 1));
        }
        else
        {
            SendAway(live2dList);
            live2dList = new HomeLive2DController?[deck.HeroineCount];
        }
        for (var i = 0; i < live2dList.Length; i++)
        {
            var view = live2dList[i];
            if (view.Exists())
            {
                // The heroine is the same, but her model may be another object in this group, so
                // the view is given the present one.
                view.SetModel(deck.HeroineList[i]);
                view.SetDistance(deck.Distance);
            }
            else
            {
                // Only newcomers are added to the wait; those who stayed are already there.
                view = live2dList[i] = Invite(deck.HeroineList[i], i, coming.Add());
            }
            view.SetMode(mode);
            view.Object.SiblingIndex = i;
            view.SetSerifPosition(deck.HeroineCount, i);
        }
        currentHeroineIdList = deck.HeroineIdList;
    }

    private HomeLive2DController Invite(HomeHeroineModel heroine, int place, Action come)
    {
        var view = live2dPrefab.Copy(live2dRoot);
        view.Object.Active = true;
        // The distance is read when she has come and not when she was invited, as the player may
        // have changed it in between.
        view.Init(heroine, () =>
        {
            if (Deck is { } deck)
                view.SetDistance(deck.Distance);
            come();
        }, UpdateLookTargets);
        // The captured place stays right because ShowHeroines replaces views and does not move
        // them to other slots.
        view.MotionChangeAsObservable.Subscribe(_ => ChangeMotion(place)).AddTo(view);
        view.EditAsObservable.Subscribe(_ =>
        {
            if (Deck is { } deck)
                PopupManager.Instance.Open(deckEditPopupPrefab).Init(deck, place, () => UpdateMode(null));
        }).AddTo(view);
        // The list has to be there before the popup opens, since Init reads it at once.
        view.CostumeChangeAsObservable.Subscribe(_ => view.Perform(async () =>
        {
            await view.Model.RequestCostumeList();
            HomeModel.Instance.RemoveNewCostumeHeroineId(view.Model.Id);
            PopupManager.Instance.Open(costumeSelectPopupPrefab).Init(view.Model);
        })).AddTo(view);
        return view;
    }

    private static void SendAway(Span<HomeLive2DController?> views)
    {
        // Going by reference lets the slot itself be set to null, which is how ShowHeroines sees
        // that somebody has to be invited.
        foreach (ref var view in views)
        {
            if (view.Exists())
                view.Object.Destroy();
            view = null;
        }
    }

    private void UpdateLookTargets()
    {
        // Views whose character has not come yet are left out, and UpdateMode calls this again
        // when they have. Both arrays are made from one list, so their indexes match.
        HomeLive2DController[] here = [.. Views.Where(static view => view.Chara.Exists())];
        heroineLookTargetController.SetLive2d(Array.ConvertAll(here, static view => view.Chara!), Array.ConvertAll(here, static view => view.Object));
    }

    public void SetMode(HomeHeroineMode newMode)
    {
        // Set before the calls below, since HideSerif and StepAside both decide by it.
        mode = newMode;
        HideSerif();
        StepAside();
        card.SetMode(mode);
        foreach (var view in Views)
        {
            view.SetMode(mode);
            view.SetSerifPosition(live2dList.Length, view.Object.SiblingIndex);
        }
    }

    /// <summary>A list over the menu opens or closes. The heroines behind it talk on.</summary>
    public void SetCovered(bool isOpen)
    {
        isCovered = isOpen;
        HideSerif();
    }

    private void HideSerif()
    {
        // Only the balloon goes; the voice is not stopped.
        if (!HasRoomForSerif && serif.Exists())
            serif.Show(false, true);
    }

    private void StepAside()
    {
        var place = mode switch
        {
            HomeHeroineMode.Top => placeForMenu,
            HomeHeroineMode.Edit => placeForTools,
            _ => placeForFocus,
        };
        // A window 120 higher than the ideal size lifts them by 60, one 400 higher by 100 instead
        // of 200, and a lower one not at all.
        place.Y += Math.Clamp((Place.Height - GameModel.IdealScreenSize.Y) / 2, 0, MostLift);
        live2dRoot.MoveTo(place, StepAsideTime);
    }

    public void PlayDistanceChangeAnime(Action onCompleted)
    {
        // Completion waits for the slowest of the views.
        var moves = new Pending(this);
        if (Deck is { } deck)
            foreach (var view in Views)
                view.PlayDistanceChangeAnime(deck.Distance, moves.Add());
        moves.Then(onCompleted);
    }

    // Lines

    /// <summary>Lets the heroine at this place say something; any of them with -1.</summary>
    public void ChangeMotion(int index)
    {
        var sound = HomeSceneSoundManager.Instance;
        if (!sound.Exists())
            return;
        // Also drops a voice that is still loading, so two quick taps do not lead to two lines.
        HushAll();
        HomeHeroineModel? heroine = null;
        HomeLive2DController? speaker = null;
        if (isLive2D)
        {
            if (Deck is not { HeroineCount: > 0 } deck)
                return;
            if (index < 0)
                index = Run.Random.Range(0, deck.HeroineCount);
            heroine = deck.HeroineList[index];
            speaker = live2dList.ElementAtOrDefault(index);
            // The others turn by their place: with three heroines and the middle one speaking,
            // place 0 gets Left and place 2 gets Right.
            foreach (var view in Views)
                if (view != speaker)
                    view.ChangeMotion(view.Object.SiblingIndex < index ? DirectionType.Left : DirectionType.Right, null, true);
        }
        else if (UserModelManager.Instance.HomeDeck?.GetCurrentHeroine() is { } onCard)
        {
            // Wrapped so that GetSituationVoice can serve cards too. There is no view to move, so
            // speaker stays null, and index plays no part.
            heroine = new HomeHeroineModel(onCard);
        }
        // The voice is asked for last, because GetSituationVoice uses up the greeting and changes
        // prevVoice. That must not happen when nobody is there to speak.
        if (heroine is null || isLive2D && !speaker.Exists() || GetSituationVoice(heroine) is not { } voice)
        {
            if (speaker.Exists())
                speaker.ChangeMotion(DirectionType.Center, null, true);
            // Without this the loop would end at the first heroine who has nothing to say.
            WaitForNextLine();
            return;
        }
        // Another line, or other heroines, may come before the voice.
        var isWanted = true;
        // Whatever next sets speech runs this, so a voice that finishes loading after that is
        // dropped.
        speech.Disposable = Disposable.Create(() => isWanted = false);
        sound.LoadSituationVoice(voice, () =>
        {
            if (isWanted)
                Speak(sound, voice, speaker, speaker.Exists() ? speaker.Serif : card.Serif);
        });
    }

    private void Speak(HomeSceneSoundManager sound, VoiceModel voice, HomeLive2DController? speaker, HeroineSerifController balloon)
    {
        var message = Live2DManager.Instance.SituationAsset.Get(voice).message ?? "";
        (serif, voicePlayLive2d) = (balloon, speaker);
        balloon.SetText(message);
        // A line without text shows no balloon, but its voice is still played.
        balloon.Show(message.Length > 0 && HasRoomForSerif, true);
        if (speaker.Exists())
        {
            speaker.SetVoiceSetting(true);
            speaker.ChangeMotion(DirectionType.Center, voice, true);
        }
        sound.PlaySituationVoice(voice);
        // The player reads on when the voice is missing or turned off.
        var read = Run.Clock.Time + ReadingTime + ReadingTimeForLetter * message.Length;
        // For 20 letters the reading time is 1.5 + 0.09 × 20 = 3.3 seconds. It counts only while
        // no voice is playing, so a longer voice is not cut off. The line also ends when the sound
        // manager is gone.
        speech.Disposable = this.Once(() => !sound.Exists() || !sound.IsVoicePlaying && (sound.IsVoicePlayEnd || Run.Clock.Time > read), () =>
        {
            HushAll();
            WaitForNextLine();
        });
    }

    private void WaitForNextLine() => speech.Disposable = this.After(serifInterval, () => ChangeMotion(-1));

    /// <summary>Ends the present line, wherever it is.</summary>
    private void HushAll()
    {
        // Dropped before the sound stops, so that the silence is not taken for the end of the
        // line, which would start another round.
        speech.Disposable = null;
        if (HomeSceneSoundManager.Instance is var sound && sound.Exists())
            sound.Stop(false);
        if (voicePlayLive2d.Exists())
            voicePlayLive2d.SetVoiceSetting(false);
        if (serif.Exists())
            serif.Show(false, true);
        (serif, voicePlayLive2d) = (null, null);
    }

    /// <summary>The next line of a heroine. Some lines belong to an hour of the day, some need news to tell.</summary>
    public VoiceModel? GetSituationVoice(HomeHeroineModel heroine)
    {
        if (!heroine.HasVoice)
            return null;
        if (isFirstMotion)
        {
            // Used up by the first heroine with a voice, even if she has no greeting; she then
            // gets an ordinary line.
            isFirstMotion = false;
            if (heroine.GetVoice(SituationType.HomeEvent) is { } greeting)
                return prevVoice = greeting;
        }
        // Hour 5 is still midnight, 6 to 11 morning, 12 to 15 noon, and 18 to 23 night. At 16 and
        // 17 none of the four times of day applies, so lines bound to them are left out.
        var now = TimeManager.Instance.GetCurrentDateTime().Hour switch
        {
            < 6 => SituationType.HomeMidNight,
            < 12 => SituationType.HomeMorning,
            < 16 => SituationType.HomeNoon,
            < 18 => SituationType.Invalid,
            _ => SituationType.HomeNight,
        };
        // ToList makes a new list, so the removal below does not touch the heroine's own.
        var candidates = heroine.VoiceList.Where(voice => voice.SituationType == now || voice.SituationType is not
            (SituationType.HomeMorning or SituationType.HomeNoon or SituationType.HomeNight or SituationType.HomeMidNight)).ToList();
        if (!HomeModel.Instance.HasNewNews && candidates.Find(static voice => voice.SituationType == SituationType.HomeNotice) is { } notice)
            candidates.Remove(notice);
        // prevVoice goes in by reference, so Lot sees the line chosen before, a greeting included,
        // and can replace it.
        return VoiceModel.Lot([.. candidates], ref prevVoice);
    }
}
