/*
 * Runs the foyer, where the player moves between works, casts roles and starts a film. Prepare
 * fetches the works, then their sounds, and builds signs and pages from the list in ShowingModel.
 * From then on currentIndex is the shared state that signs, pages, chapter frames, locks and music
 * follow, and GoTo is what changes it. Detail and casting open as popups that report back here. A
 * single chapter and the whole film both end in ChangeActionScene, which downloads what is needed
 * before it leaves.
 */
using BRIO.Menu.Event;
using BRIO.Sound;

namespace BRIO.Menu.Showing;

/// <summary>The foyer of the theatre: what is on, who speaks in it, and in we go.</summary>
public sealed class ShowingPreparation : Screen<ShowingPreparation.To>
{
    /// <param name="Work">Which one is on show first; 0 for the first of all.</param>
    public sealed record To(int Work = 0) : Destination(SceneType.ShowingPreparation);

    private const float MusicFade = 0.25f;
    private const string Reward = "初回視聴報酬が\nプレゼントボックスに送られました。";

    [Authored] private HighlightScroll strip;
    [Authored] private ScrollView signs;
    [Authored] private ShowingProductListItem sign;
    [Authored] private PageSwipeController swipe;
    [Authored] private ShowingProductContents contents;
    [Authored] private ShowingChapterFrame[] chapters = [];
    [Authored] private Label ticketCount;
    [Authored] private Button castDetailButton;
    [Authored] private BadgeIcon castDetailBadge;
    [Authored] private Button allShowingButton;
    [Authored] private SceneObject allShowingLock;
    [Authored] private BadgeIcon allShowingBadge;
    [Authored] private ShowingCastDetailPopup castDetailPopup;
    [Authored] private ShowingHeroineSelectPopup heroineSelectPopup;
    [Authored] private ItemGetPopupController itemGetPopupController;

    private ShowingProductListItem[] signList = [];
    /// <summary>
    /// A position in ShowingDataList, not a work's id.
    /// </summary>
    private int currentIndex;

    private static ShowingModel Model => ShowingModel.Instance;
    /// <summary>
    /// Looked up anew at each read, so it can be another work after an await or in a late callback.
    /// Code that must stay with one work keeps it in a local first.
    /// </summary>
    private ShowingDataModel Current => Model.ShowingDataList[currentIndex];

    protected override async Task Prepare(To to)
    {
        // Must come first, as all the rest reads the list. It throws when there are no works, so
        // index 0 is valid below.
        await Model.RequestIndex();
        await FetchSound();
        CriSoundManager.Instance.CreateSceneSoundManager<ShowingPreparationSceneSoundManager>(this);
        // FindIndex gives -1 for 0 or an unknown id, and Max turns that into the first work. With
        // ids 1, 2, 3, a Work of 3 gives index 2.
        currentIndex = Math.Max(0, Array.FindIndex(Model.ShowingDataList, work => work.Id == to.Work));
        // Before ShowCurrent, which marks the present sign in signList.
        HangSigns();
        swipe.Init(contents, currentIndex, Model.ShowingDataList.Length, FillPage, GoTo, isInstantiateMain: true);
        ShowCurrent();
        strip.SelectIndexImmediate(currentIndex);
        foreach (var chapter in chapters)
            this.OnTap(chapter.Button, OpenDetail);
        this.OnTap(castDetailButton, OpenDetail);
        this.OnTap(allShowingButton, OnAllShowing);
        this.Watch(static () => Model.TicketItem.Quantity, count => ticketCount.Text = $"{count}");
        // Reads Current each time, so the badge follows both a change of work and the clearing of
        // its badges.
        this.Watch(() => Current.IsBadge, castDetailBadge.SetBadge);
    }

    /// <summary>The music of the works, and how everybody would read their roles. Whoever wants none of it stays where they are.</summary>
    private Task FetchSound() => ScreenStep.Await(this, (done, failed) =>
    {
        // Held while the player is asked about the download, and given back with either answer. It
        // stays null if no question comes up.
        IDisposable? asking = null;
        DownloadManager.Instance.Download(new DownloadModel(null, Model.ShowingDataList.SelectMany(static work => work.SoundNames), isConfirmDownload: true),
            confirmEvent: () => asking = LoadingManager.LetAnswer(this), confirmOkEvent: () => asking?.Dispose(),
            confirmCancelEvent: () =>
            {
                // Refusing makes the awaited step fail, so Prepare ends here and no foyer is
                // built.
                asking?.Dispose();
                failed(new SequenceException(SequenceExceptionType.DownloadCancel, null));
            },
            completedEvent: done, notEnoughSpaceEndEvent: GameManager.Instance.Restart);
    });

    protected override void OnStart()
    {
        // Left by ShowingModel.RequestStart after a viewing. Handing over GetRewordDelete lets the
        // popup clear it, so that the next visit does not show it again.
        if (Model.GetReward is { } reward)
            itemGetPopupController.Open([reward], Reward, Model.GetRewordDelete);
    }

    // Works

    private void HangSigns()
    {
        strip.Init(GoTo);
        signList = Array.ConvertAll(Model.ShowingDataList, work =>
        {
            var made = sign.Copy(signs.Content);
            made.Init(work);
            strip.Add(made);
            return made;
        });
        for (var i = 0; i < signList.Length; i++)
        {
            // A copy for the handler, as i is shared by the whole loop and would end at
            // signList.Length.
            var index = i;
            this.OnTap(signList[i].Button, () => GoTo(index));
        }
    }

    /// <summary>
    /// Called by the swipe controller for the page it wants filled, so one page object can be given
    /// different works.
    /// </summary>
    private void FillPage(ShowingProductContents page, int index, bool isMain)
    {
        page.OnChangeHeroine = OnChangeHeroine;
        page.Init(Model.ShowingDataList[index]);
    }

    /// <summary>Signs and pages go there together.</summary>
    private void GoTo(int index)
    {
        // A tap on the present sign does nothing, nor does any tap while pages move. As
        // currentIndex is set before the strip is told, a call back from the strip with the same
        // index ends here too.
        if (index == currentIndex || swipe.IsChanging)
            return;
        currentIndex = index;
        strip.SelectIndex(index);
        ShowCurrent();
        // Touches are blocked before the move starts and released by its completion callback, so
        // nothing can be tapped halfway.
        var touches = UIManager.Instance.Block(this);
        swipe.DoMove(index, touches.Dispose);
    }

    private void ShowCurrent()
    {
        var work = Current;
        for (var i = 0; i < signList.Length; i++)
            signList[i].Selected(i == currentIndex);
        ShowChapters();
        allShowingLock.Active = !work.IsChapterActiveAll;
        // Marks a whole film that can be played but has not been seen yet. While a chapter is
        // locked there is no badge.
        allShowingBadge.SetBadge(work is { IsChapterActiveAll: true, IsPlayAll: false });
        // Loading takes time, so the condition is checked when the sheet arrives. If the player
        // went from the first work to the second meanwhile, the first one's music is released
        // instead of played.
        work.PlayMusic(MusicFade, () => this.Exists() && Current == work);
    }

    private void ShowChapters()
    {
        for (var i = 0; i < chapters.Length; i++)
            chapters[i].Init(Current, i);
    }

    // Ways on

    private async Task OpenDetail()
    {
        // Kept across the await, so that badges, popup and playing concern the same work even if
        // Current changes.
        var work = Current;
        await Model.RequestBadge(work);
        // RequestBadge has cleared the badges in the model, and the frames only show that once
        // they are filled again.
        ShowChapters();
        PopupManager.Instance.Open(castDetailPopup).Init(work, play => ChangeActionScene(work, play));
    }

    /// <summary>
    /// The index is the actor's place on the page, which equals the role's index in CharacterList.
    /// </summary>
    private void OnChangeHeroine(int index)
    {
        if (Current.IsChangeCast)
            PopupManager.Instance.Open(heroineSelectPopup).Init(Current, Current.CharacterList[index], ShowCast);
        else
            PopupManager.Instance.OpenOKSS("全Chapter解放で\nキャスティング変更可能", null);

        // Casting changes only the actors, so poster and description are left alone.
        void ShowCast() => swipe.GetMainPage<ShowingProductContents>()!.SetActorView(Current);
    }

    private void OnAllShowing()
    {
        // During a move Current is already the target, while the page on screen may still be the
        // former one.
        if (swipe.IsChanging)
            return;
        if (Current.IsChapterActiveAll)
            ChangeActionScene(Current, ShowingChapterState.AllPlay);
        else
            PopupManager.Instance.OpenOKSS("全Chapter解放で\n全編再生可能", null);
    }

    /// <summary>Fetches the film and its voices, and goes in.</summary>
    private static void ChangeActionScene(ShowingDataModel work, ShowingChapterState play)
    {
        // HeroineIdsFor keeps the order of CharacterList, so Zip pairs each role with its speaker.
        // The command takes the heroine first: heroine 3 in role 12 gives (3, 12).
        var voices = from part in work.CharacterList.Zip(work.HeroineIdsFor(play))
                     select new CueSheetCommand(CueSheetType.Showing, part.Second, part.First.Id).CueSheetName;
        // The screen is left only from completedEvent, so a download that does not complete keeps
        // the player in the foyer.
        DownloadManager.Instance.Download(new DownloadModel(null, voices, work.MoviesFor(play), isConfirmDownload: true, displayImage: true),
            completedEvent: () => Go.To(new ShowingAction.To(work, play)));
    }
}

/// <summary>The lines of heroines in the foyer.</summary>
public sealed class ShowingPreparationSceneSoundManager : SceneSoundManagerBase
{
    /// <summary>Plays a sample of how she would read a role.</summary>
    public void PlaySample(ShowingCharacterModel role, int heroineId) => Say(role.VoiceCueSheetCmd, $"anime_sample_{heroineId:D3}");

    /// <summary>
    /// The number is padded to three digits: heroine 7 has the cue voice_showing_007.
    /// </summary>
    public void PlayUnlockVoice(int heroineId) => Say(new CueSheetCommand(CueSheetType.ShowingUnlock), $"voice_showing_{heroineId:D3}");

    private void Say(CueSheetCommand sheet, string cue) => LoadOnce(sheet, loaded =>
    {
        // The sheet can arrive after the screen has gone, and it may lack a cue for this heroine.
        // In both cases nothing is played.
        if (this.Exists() && IsCueName(loaded, cue))
            PlayVoice(loaded, cue);
    });
}

/// <summary>The sign of a work above the posters.</summary>
public sealed class ShowingProductListItem : Component
{
    [Authored] private Image logo;
    [Authored] private SceneObject selection;
    [Authored] private SceneObject completeLogo;
    [Authored] private BadgeIcon badge;

    public Button Button => Get<Button>()!;

    public void Init(ShowingDataModel work)
    {
        logo.Show(work.LogoACmd);
        // Watched, because unlocking the last heroine of a work in the casting popup completes it
        // while the sign is on show.
        this.Watch(() => work.IsCharacterComplete, isComplete => completeLogo.Active = isComplete);
        this.Watch(() => work.IsBadge, badge.SetBadge);
    }

    public void Selected(bool isSelected) => selection.Active = isSelected;
}

/// <summary>The page of a work: its poster, and who speaks in it.</summary>
public sealed class ShowingProductContents : Component
{
    [Authored] private Image poster;
    [Authored] private Label description;
    [Authored] private ShowingActorInfo[] actorInfos = [];

    /// <summary>Somebody else is wanted for the role in this place.</summary>
    public Action<int>? OnChangeHeroine { get; set; }

    /// <summary>
    /// Taps are wired here, once for each page, and not in Init, which can run again for another
    /// work and would add second handlers. OnChangeHeroine is read at the tap, so it may be set
    /// later.
    /// </summary>
    protected override void Created()
    {
        for (var i = 0; i < actorInfos.Length; i++)
        {
            var place = i;
            this.OnTap(actorInfos[i].Button, () => OnChangeHeroine?.Invoke(place));
        }
    }

    public void Init(ShowingDataModel work)
    {
        poster.Show(work.PosterCmd);
        description.Text = work.Master?.Description ?? "";
        SetActorView(work);
    }

    /// <summary>
    /// Also called alone after casting. It sets each place both ways, since a page that showed 5
    /// roles may next show 3.
    /// </summary>
    public void SetActorView(ShowingDataModel work)
    {
        for (var i = 0; i < actorInfos.Length; i++)
        {
            actorInfos[i].Object.Active = i < work.CharacterList.Length;
            if (i < work.CharacterList.Length)
                actorInfos[i].SetView(work.CharacterList[i], work.IsChangeCast);
        }
    }
}

/// <summary>A role: who speaks it, large, and whom she plays.</summary>
public sealed class ShowingActorInfo : Component
{
    [Authored] private SpriteList heroines;
    [Authored] private Image heroineImage;
    [Authored] private Image colour;
    [Authored] private Image chara;
    [Authored] private Label castName;
    [Authored] private Label heroineName;
    [Authored] private SceneObject change;
    [Authored] private SceneObject lockObj;

    public Button Button => Get<Button>()!;

    /// <summary>
    /// The lock is only a picture; the button still reacts, and the foyer then explains what is
    /// missing.
    /// </summary>
    public void SetView(ShowingCharacterModel role, bool isCanChangeCast)
    {
        castName.Text = role.Master?.CastShortName ?? "";
        chara.Show(role.CharaCmd);
        heroineImage.Sprite = heroines.Get(role.Heroine.Id);
        (heroineName.Text, colour.Color) = (role.Heroine.Master?.FullName ?? "", role.Heroine.Master?.ImageColor ?? Color.White);
        (change.Active, lockObj.Active) = (isCanChangeCast, !isCanChangeCast);
    }
}

/// <summary>A chapter as a frame of film.</summary>
public sealed class ShowingChapterFrame : Component
{
    [Authored] private Image place;
    [Authored] private Label number;
    [Authored] private SceneObject lockObj;
    [Authored] private BadgeIcon badge;

    public Button Button => Get<Button>()!;

    /// <summary>
    /// Serves the foyer and the detail popup, and runs again whenever the work or its badges
    /// change. So it wires no taps and leaves them to its owners.
    /// </summary>
    public void Init(ShowingDataModel work, int index)
    {
        var chapter = work.ChapterList[index];
        place.Show(new ResourceCommand<Sprite>(ResourceType.AnimBGChapter, work.Id, chapter.Id, chapter.Id));
        number.Text = $"{chapter.Id}";
        lockObj.Active = !chapter.IsUnlock;
        // A new chapter that is still locked shows no badge, the same rule by which
        // ShowingDataModel.IsBadge counts.
        badge.SetBadge(chapter is { IsUnlock: true, IsBadge: true });
    }
}
