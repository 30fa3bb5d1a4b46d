namespace BRIO.Menu.Story;

/// <summary>One of the screens of the story menu.</summary>
public abstract class StoryPresenterBase : PresenterBase
{
    /// <summary>The title of the screen.</summary>
    [Authored] public string Heading { get; private set; } = "";

    protected StorySceneModel Model { get; private set; } = null!;

    public void SetSceneModel(StorySceneModel model) => Model = model;
}
