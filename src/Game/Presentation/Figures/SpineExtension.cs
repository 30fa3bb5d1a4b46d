using R3;

namespace BRIO;

public static class SpineExtension
{
    /// <summary>
    /// Starts a motion within this call. One value when it has been played through for the first time, looped or not; none if
    /// something else takes its place before.
    /// </summary>
    public static Observable<FigurePlay> PlayAsObservable(this Figure figure, int track, string animation, bool loop) =>
        EndOf(figure, figure.Play(animation, loop, track));

    /// <inheritdoc cref="PlayAsObservable(Figure, int, string, bool)"/>
    public static Observable<FigurePlay> PlayAsObservable(this Figure figure, int track, SkeletonMotion animation, bool loop) =>
        EndOf(figure, figure.Play(animation, loop, track));

    private static Observable<FigurePlay> EndOf(Figure figure, FigurePlay play) =>
        figure.EachUpdate().Where(_ => play.IsComplete).Take(1).Select(_ => play);
}
