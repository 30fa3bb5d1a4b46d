/*
 * Gives the home screens a common heroine controller and loads the background held by HomeModel,
 * or the one of the base class when that is not valid.
 */
namespace BRIO.Menu.Home;

/// <summary>A screen of Home, before the background that the player has chosen.</summary>
public abstract class HomePresenterBase : PresenterBase
{
    /// <summary>
    /// Null until SetHeroine has run; derived screens must not touch it before.
    /// </summary>
    protected HomeHeroineController heroine { get; private set; } = null!;

    public void SetHeroine(HomeHeroineController controller) => heroine = controller;

    protected override void OnLoadBackground(Action<ResourceCommand<BG.Background>?> completedEvent, Action<Exception> errorEvent)
    {
        var background = HomeModel.Instance.Background;
        if (background.IsValid)
            BackgroundManager.Instance.Load(background.BackgroundId, background.NowSubTypeId, completedEvent, errorEvent);
        else
            base.OnLoadBackground(completedEvent, errorEvent);
    }
}
