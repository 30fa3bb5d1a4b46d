using BRIO.Menu.Event;
using BRIO.Movie;
using BRIO.Sound;

namespace BRIO.Menu.Showing;

/// <summary>The film, with the voices of whoever was cast. All of a work is framed by its title and the names of the cast.</summary>
public sealed class ShowingAction : Screen<ShowingAction.To>
{
    /// <param name="Work">With its cast.</param>
    /// <param name="Play">A chapter, or everything.</param>
    /// <param name="IsDebug">For developers, from the title: the film alone, and the server hears nothing of it.</param>
    public sealed record To(ShowingDataModel Work, ShowingChapterState Play, bool IsDebug = false) : Destination(SceneType.ShowingAction);

    private const float HideTime = 0.3f, ControlsTime = 5, WhiteTime = 0.5f;
    private const string CannotPlay = "フィルムが読み込めませんでした。\nもう一度お試しください。";

    /// <summary>While one part of the film plays, the other screen gets the next one ready.</summary>
    [Authored] private CriMovieForUIParam movieParam = new();
    [Authored] private CriMovieForUIParam nextMovieParam = new();

    /// <summary>Lies over the film between two of its parts.</summary>
    [Authored] private Image whiteCover;
    [Authored] private Mover controls;
    [Authored] private Button screenButton;
    [Authored] private Button pauseButton;
    [Authored] private SceneObject pausedObj;
    [Authored] private SceneObject playingObj;
    [Authored] private Button skipButton;
    [Authored] private Button hideButton;
    [Authored] private ShowingTitle opening;
    [Authored] private ShowingTitle ending;
    [Authored] private Label[] castNames = [];
    [Authored] private Label[] heroineNames = [];

    private To to = null!;
    private CriMovieControllerForUI[] movies = [];
    private string[] parts = [];
    private int part;
    private ShowingActionSceneSoundManager sound = null!;
    private IDisposable? hiding;
    private bool isShowing, isPause, isEnd, isUIActive;

    public override bool IsPlayBgm => false;
    private CriMovieControllerForUI Movie => movies[part % movies.Length];

    protected override async Task Prepare(To to)
    {
        this.to = to;
        parts = to.Work.MoviesFor(to.Play);
        movies = Array.ConvertAll([movieParam, nextMovieParam], param =>
        {
            param.AddCueEventPoint(OnEventMovie);
            return new CriMovieControllerForUI(param);
        });
        Movie.Initialize(parts[part]);
        await this.Until(() => Movie.IsReady);
        if (Movie.IsUnplayable)
            throw new SequenceException(new InvalidDataException(CannotPlay));
        sound = CriSoundManager.Instance.CreateSceneSoundManager<ShowingActionSceneSoundManager>(this);
        await ScreenStep.AwaitAnimation(this, ready => sound.Load(to.Work, to.Play, ready));
        opening.Init(to.Work, 1);
        ending.Init(to.Work, 2);
        for (var i = 0; i < Math.Min(castNames.Length, to.Work.CharacterList.Length); i++)
        {
            var role = to.Work.CharacterList[i];
            (castNames[i].Text, heroineNames[i].Text) = (role.Master?.CastShortName ?? "", role.Heroine.Master?.FullName ?? "");
        }
        this.OnTap(pauseButton, () => Pause(!isPause));
        this.OnTap(skipButton, () => AskToSkip());
        this.OnTap(hideButton, () => ShowControls(false));
        this.OnTap(screenButton, () => ShowControls(!isUIActive));
        controls.Hide();
        // The reward for the first viewing comes only when the film can be seen.
        if (!to.IsDebug)
            await ShowingModel.Instance.RequestStart(to.Work, to.Play);
    }

    protected override void ChangeBackground() => CriSoundManager.BgmManager.Stop(HideTime);

    protected override void OnStart() => this.Perform(PlayWork, isWithPlayer: true);

    private async Task PlayWork()
    {
        Run.Screen.KeepAwake = true;
        UIManager.Instance.SetBackButtonEvent(AskToSkip);
        var isAll = to is { Play: ShowingChapterState.AllPlay, IsDebug: false };
        if (isAll)
            await opening.Play(this, () => isEnd);
        if (!isEnd)
            await PlayFilm();
        if (isAll && !isEnd)
        {
            to.Work.PlayMusic(HideTime, () => this.Exists());
            await ending.Play(this, () => isEnd);
        }
        isEnd = true;
        AppNotificationModel.Present();
        ScreenStep.Leave(this, to.IsDebug ? new Destination(SceneType.Title) : new ShowingPreparation.To(to.Work.Id), static () => { });
    }

    private async Task PlayFilm()
    {
        isShowing = true;
        for (; part < parts.Length && !isEnd; part++)
        {
            var isWhite = to.Work.IsWhiteBefore(to.Play, part);
            if (isWhite)
                await whiteCover.FadeTo(1, WhiteTime);
            await this.Until(() => isEnd || (Movie.IsReady && !isPause));
            if (Movie.IsUnplayable)
            {
                await ScreenStep.Await(this, done => PopupManager.Instance.OpenOK("", CannotPlay, done));
                break;
            }
            if (!isEnd)
                await PlayPart(isWhite);
        }
        ShowControls(false);
        isShowing = false;
        sound.Stop(false);
    }

    /// <summary>The last picture of the part before stays until this one begins.</summary>
    private async Task PlayPart(bool isWhite)
    {
        var (movie, other) = (Movie, movies[(part + 1) % movies.Length]);
        other.Release();
        movie.PlayAtOptionVolume(1);
        if (part + 1 < parts.Length)
            other.Initialize(parts[part + 1]);
        if (isWhite)
        {
            movie.Pause(true);
            await whiteCover.FadeTo(0, WhiteTime);
            movie.Pause(isPause);
        }
        await this.Until(() => movie.IsPlayEnd || isEnd);
    }

    /// <summary>Somebody speaks: the film knows when, and the cast knows who.</summary>
    private void OnEventMovie(MoviePlayerEvent point)
    {
        if (Array.Find(to.Work.CharacterList, role => role.Id == point.type) is { } role)
            sound.PlayVoice(role.SpeakerFor(to.Play), role.Id, point.cueName ?? "");
    }

    // The controls

    private void Pause(bool pause)
    {
        if (!isShowing)
            return;
        isPause = pause;
        (pausedObj.Active, playingObj.Active) = (pause, !pause);
        Movie.Pause(pause);
        sound.Pause(pause);
        ShowControls(true);
    }

    private bool AskToSkip()
    {
        if (isEnd || !isShowing || PopupManager.Instance.IsOpenPopup)
            return true;
        Pause(true);
        var popup = PopupManager.Instance.OpenYesNo("スキップ確認", "スキップすると、視聴を終了します。\nスキップを行いますか？", () => isEnd = true, null, isClosePushOutSide: false);
        if (popup.Exists())
            popup.SetOkButtonText("スキップ");
        return true;
    }

    /// <summary>Controls that are shown go by themselves after a while.</summary>
    private void ShowControls(bool isShow)
    {
        if (!isShowing)
            return;
        hiding?.Dispose();
        hiding = isShow ? this.AfterReal(ControlsTime, () => ShowControls(false)) : null;
        if (isShow == isUIActive)
            return;
        isUIActive = isShow;
        if (isShow)
            controls.PlayIn(HideTime);
        else
            controls.PlayOut(HideTime);
    }

    protected override void Destroyed()
    {
        Run.Screen.KeepAwake = false;
        Array.ForEach(movies, static movie => movie.Release());
        base.Destroyed();
    }
}

/// <summary>The card before a film, or the one after it.</summary>
public sealed class ShowingTitle : Component
{
    private const string State = "Play";

    [Authored] private Animator animator;
    [Authored] private Image background;
    [Authored] private Image logo;

    public void Init(ShowingDataModel work, int picture)
    {
        background.Show(new ResourceCommand<Sprite>(ResourceType.AnimBG, work.Id, picture));
        logo.Show(work.LogoBCmd);
        Object.Active = false;
    }

    /// <summary>Stays for its time, or until somebody has seen enough.</summary>
    public async Task Play(Component screen, Func<bool> isEnough)
    {
        Object.Active = true;
        animator.Play(State);
        // The animation has been hidden so far, and needs a moment to begin.
        await screen.Frames(2);
        await screen.Until(() => isEnough() || animator.State() is not { Name: State, Time: < 1 });
        Object.Active = false;
    }
}

/// <summary>The voices of a film; up to four speak at once.</summary>
public sealed class ShowingActionSceneSoundManager : SceneSoundManagerBase
{
    private const int Voices = 4;

    private readonly Dictionary<int, CueSheetCommand> sheets = [];

    public override void Initialize(BGMManager bgmManager, UserSaveData userSaveData) => Initialize(1, Voices, bgmManager, userSaveData);

    /// <summary>The callback comes when each voice is there or can't be had.</summary>
    public void Load(ShowingDataModel work, ShowingChapterState play, Action completedEvent)
    {
        foreach (var role in work.CharacterList)
            sheets[role.Id] = new CueSheetCommand(CueSheetType.Showing, role.SpeakerFor(play), role.Id);
        Load([.. sheets.Values], completedEvent);
    }

    /// <summary>A line of a role, by who reads it.</summary>
    public static string CueOf(int heroineId, int charaId, string line) => $"anime_{heroineId:D2}_{charaId:D4}_{line}";

    public void PlayVoice(int heroineId, int charaId, string cueName)
    {
        if (!sheets.TryGetValue(charaId, out var sheet))
            return;
        var cue = CueOf(heroineId, charaId, cueName);
        if (IsCueName(sheet, cue))
            PlayVoice(sheet, cue);
        else
            Run.Log.Info($"{sheet.CueSheetName}に{cue}は存在しない");
    }
}
