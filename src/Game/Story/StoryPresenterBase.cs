namespace BRIO.Menu.Story;

/// <summary>One of the screens of the story menu.</summary>
public abstract class StoryPresenterBase : PresenterBase
{
    protected StorySceneModel Model { get; private set; } = null!;

    public void SetSceneModel(StorySceneModel model) => Model = model;
}
