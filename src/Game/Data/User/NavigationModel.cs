namespace BRIO;

public enum NavigationId { Lesson = 1, Recording, Showing, GradeFes }

/// <summary>A guided first visit that the player still has before them.</summary>
public sealed class NavigationModel(NavigationId id)
{
    public NavigationId Id { get; } = id;

    /// <summary>Whether its part of the game is open.</summary>
    public bool IsNeed()
    {
        var opened = UserModelManager.Instance.ContentsLock;
        return Id switch
        {
            NavigationId.Lesson => true,
            NavigationId.Recording => opened.IsUnlockRecording,
            NavigationId.Showing => opened.IsUnlockShowing,
            NavigationId.GradeFes => opened.IsUnlockGradeFes,
            _ => false,
        };
    }
}
