namespace BRIO;

public enum NavigationId { Lesson = 1, Recording, Showing, GradeFes }

/// <summary>A guided first visit that the player still has before them.</summary>
public sealed class NavigationModel(NavigationId id)
{
    public NavigationId Id { get; } = id;

    /// <summary>Whether there is such a place, and the way there is open.</summary>
    public bool IsNeed() => SceneInfo.Of(PlaceOf(Id)) is { IsComing: false, IsOpen: true };

    /// <summary>The screen to which a guide leads.</summary>
    public static SceneType PlaceOf(NavigationId id) => id switch
    {
        NavigationId.Lesson => SceneType.LessonSelect,
        NavigationId.Recording => SceneType.RecordingSelect,
        NavigationId.Showing => SceneType.ShowingPreparation,
        NavigationId.GradeFes => SceneType.GradeFesTop,
        _ => SceneType.None,
    };
}
