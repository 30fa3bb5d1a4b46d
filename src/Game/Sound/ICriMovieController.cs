namespace BRIO.Movie;

/// <summary>Plays movies on a screen. Wait until it is ready, play, and release it with the screen.</summary>
public interface ICriMovieController
{
    /// <summary>Every movie was found, or is known to be missing.</summary>
    bool IsInitialized { get; }

    /// <summary>The movie can be played. With nothing to show it is ready too, and ends at once.</summary>
    bool IsReady { get; }
    bool IsPlayEnd { get; }

    void Initialize();
    void Initialize(string movieDataName);
    void Initialize(IEnumerable<string> movieDataNames);

    /// <summary>Stops, and makes itself ready to play from another picture of the first movie.</summary>
    void Preparation(uint seekFrameNumber);
    void Play();
    void Play(float volume);
    void SetVolume(float volume);

    /// <param name="leaveRender">Whether the present picture stays.</param>
    void Stop(bool leaveRender);
    void Pause(bool pause);
    void Release();
}

public static class CriMovieControllerExtension
{
    /// <summary>One value, in the first frame in which all movies were found or given up.</summary>
    public static Observable<ICriMovieController> InitializeAsObservable(this ICriMovieController controller) => Observable.Defer(() =>
    {
        controller.Initialize();
        return Observable.EveryUpdate().Where(_ => controller.IsInitialized).Take(1).Select(_ => controller);
    });

    /// <param name="controller">The player.</param>
    /// <param name="rate">The part of the player's master volume.</param>
    public static void PlayAtOptionVolume(this ICriMovieController controller, float rate) => controller.Play(CriMovieManager.Instance.Volume * rate);
}
