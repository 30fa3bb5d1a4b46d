using BRIO.Movie;

namespace BRIO.Menu.Recording;

/// <summary>
/// The anime on the studio's wall, without a sound: the cast lends it theirs. As long as its film is not there, one sees the
/// place of the cut and whoever speaks just now.
/// </summary>
public sealed class RecordingActionScreen : Component
{
    [Authored] private Image background;
    [Authored] private Image character;

    /// <summary>Lets the character talk.</summary>
    [Authored] private Animator anime;
    [Authored] private SceneObject nameObject;
    [Authored] private Label castName;
    [Authored] private CriMovieForUIParam movieParam = new();
    private CriMovieControllerForUI movie = null!;
    private RecordingActionResource resource = null!;

    public void Init(RecordingActionSceneModel model, RecordingActionResource resource)
    {
        this.resource = resource;
        Show(model.CurrentTurn);
        var film = Showing.ShowingDataModel.MovieOf(model.Product.Master?.LocationId ?? 0, model.Stage.Master.ChapterId);
        movie = new CriMovieControllerForUI(movieParam);
        if (!model.Product.IsContents || CriMovieManager.Instance.Manifest.Find(film) is null)
            return;
        movie.Initialize(film);
        this.Watch(static () => Run.Clock.Scale == 0, movie.Pause);
    }

    /// <summary>Lets the film run from its beginning, as soon as it can.</summary>
    public void Roll() => this.Once(() => movie.IsReady, () =>
    {
        if (!movie.IsUnplayable)
            movie.Play();
    });

    public void Show(RecordingActionSceneModel.TurnModel turn)
    {
        background.Sprite = resource.PlaceOf(turn);
        Listen();
    }

    /// <summary>A guest has no character; the place is seen then.</summary>
    public void Speak(CastModel cast)
    {
        if (cast.Role is not { HasAnime: true, CastMaster: { } master } role)
            return;
        character.Show(role.AnimCharaResourceCmd, isFadeIn: false);
        (character.Object.Active, nameObject.Active, castName.Text) = (!movie.IsPlayingMovie, true, master.CastName);
        if (character.Object.Active)
            anime.Play("Speak");
    }

    public void Listen() => (character.Object.Active, nameObject.Active) = (false, false);

    protected override void Destroyed()
    {
        // A replay may go before it was shown.
        movie?.Release();
    }
}
