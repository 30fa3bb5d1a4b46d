using BRIO.Load;

namespace BRIO.Movie;

/// <summary>Finds or fetches a movie.</summary>
/// <param name="movieName">The movie's name in the catalogue.</param>
/// <param name="loadedEvent">Gets the path of a file that can be played, or none when the movie can't be had.</param>
public sealed class CriMovieRequestCommand(string movieName, Action<string?> loadedEvent) : LoadRequestCommandBase(movieName)
{
    public override void Request() => CriMovieManager.Instance.CreateLoadCriMovieRequest(CommandName, loadedEvent, AddRequest);
    public override void Release(bool forceRelease) { }
}

/// <summary>Fetches a movie into the cache, for later.</summary>
public sealed class CriMovieDownloadOnlyRequestCommand(string movieName) : LoadRequestCommandBase(movieName)
{
    public override void Request() => CriMovieManager.Instance.CreateDownloadOnlyCriMovieRequest(CommandName, AddRequestDownloadOnly);
    public override void Release(bool forceRelease) { }
}
