using System.Collections;
using BRIO.Movie;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>
/// The first scene: the makers' logo and a voice that says the game's name, while all that the title needs is fetched. Then the
/// title.
/// </summary>
public sealed class Boot : Component
{
    private const float MinimumWait = 2;
    private const float VoiceDelay = 1.5f;
    private const float MovieTime = 2.5f;
    private const float FadeTime = 1;

    /// <summary>Seconds after which the title comes without a movie.</summary>
    private const float Patience = 5;

    [Authored] private DownloadAsset downloadModelAsset;
    [Authored] private Group movieCanvasGroup;
    [Authored] private CriMovieControllerForUIComponent movieController;

    private BootSceneSoundManager sound = null!;
    private float bootTime;

    protected override void Started()
    {
        bootTime = Run.Clock.Time;
        GameManager.Instance.StateAsObservableOnce(GameManager.State.AssetBundleInitialized)
            .Subscribe(_ =>
            {
                sound = Sound.CriSoundManager.Instance.CreateSceneSoundManager<BootSceneSoundManager>(this);
                sound.Load(() => Routine.Start(this, PlayMovie()));
            })
            .AddTo(this);
    }

    private IEnumerator PlayMovie()
    {
        var isDownloaded = false;
        movieController.Initialize("logo");
        Fetch();
        yield return () => Run.Clock.Time > bootTime + MinimumWait;
        var since = Run.Clock.RealTime;
        yield return () => movieController.IsReady || Run.Clock.RealTime - since > Patience;
        movieCanvasGroup.Alpha = 1;
        movieController.PlayAtOptionVolume(1);
        this.After(VoiceDelay, () => sound.PlayVoice(TitleVoice.voice_title_002));
        yield return MovieTime;
        yield return () => isDownloaded;
        TransitionManager.Instance.FadeIn(TransitionType.White, FadeTime,
            static () => SequenceManager.Instance.ChangeScene(SceneType.Title, SceneLoadMode.Single, LoadType.Auto, null));

        // A download that fails for good leads to a restart, and on a full disk the player says when there is room.
        void Fetch() => DownloadManager.Instance.Download(downloadModelAsset.Model, completedEvent: () => isDownloaded = true, notEnoughSpaceEndEvent: Fetch);
    }
}
