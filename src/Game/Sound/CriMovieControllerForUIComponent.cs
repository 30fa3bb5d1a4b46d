/*
 * Hands its calls on to one CriMovieControllerForUI, which is built over the authored settings
 * when a command first needs it. Questions about its state never build it and answer false until
 * then.
 */
namespace BRIO.Movie;

/// <summary>A movie player that stands on a screen's template, and ends with it.</summary>
public sealed class CriMovieControllerForUIComponent : Component, ICriMovieController
{
    [Authored] private CriMovieForUIParam param = new();

    private CriMovieControllerForUI? player;

    /// <summary>
    /// Building has effects: with AutoPlay set, the constructor already starts the loading, and a
    /// later Initialize cancels that pending automatic start.
    /// </summary>
    private CriMovieControllerForUI Player => player ??= new CriMovieControllerForUI(param);

    public IReadOnlyList<string> MovieDataNames => param.UsmFileNames;
    public bool IsInitialized => player is { IsInitialized: true };
    public bool IsReady => player is { IsReady: true };
    public bool IsPlayingMovie => player is { IsPlayingMovie: true };
    public bool IsPlayEnd => player is { IsPlayEnd: true };
    public bool HasPlayer => player is { HasPlayer: true };

    protected override void Started()
    {
        // Reading the property is enough, since the constructor sees to AutoPlay itself.
        if (param.AutoPlay)
            _ = Player;
    }

    public void Initialize() => Player.Initialize();
    public void Initialize(string movieDataName) => Player.Initialize(movieDataName);
    public void Initialize(IEnumerable<string> movieDataNames) => Player.Initialize(movieDataNames);
    public void Preparation(uint seekFrameNumber) => Player.Preparation(seekFrameNumber);
    public void Play() => Player.Play();
    public void Play(float volume) => Player.Play(volume);
    public void SetVolume(float volume) => Player.SetVolume(volume);
    public void Stop(bool leaveRender) => Player.Stop(leaveRender);
    public void Pause(bool pause) => Player.Pause(pause);
    /// <summary>
    /// Uses the field, because the property would build a player just to release it, even during
    /// destruction.
    /// </summary>
    public void Release() => player?.Release();

    protected override void Destroyed() => Release();
}
