namespace BRIO;

/// <summary>A screen to go to. A scene that is told more than the number of its first screen has a record of its own, see <see cref="Screen{T}"/>.</summary>
/// <param name="Scene">The scene of the screen.</param>
/// <param name="Presenter">The screen that the scene begins with.</param>
public record Destination(SceneType Scene, int Presenter = 0);
