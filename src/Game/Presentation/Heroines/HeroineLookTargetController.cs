using System.Numerics;
using Quill;

namespace BRIO.Menu;

/// <summary>Lets heroines look to the finger while it is dragged, and keep looking there.</summary>
public sealed class HeroineLookTargetController : Component
{
    /// <summary>How far the finger must be from where it came down, in screen pixels.</summary>
    [Authored] private int LookTargetThreshold = 30;

    [Authored] private bool isEnabled = true;

    private Live2DCharaController[] controllers = [];
    private SceneObject[] observers = [];
    private Vector2? start;

    /// <param name="controller">The heroine who looks.</param>
    /// <param name="observer">Her place on the screen.</param>
    public void SetLive2d(Live2DCharaController controller, SceneObject observer) => SetLive2d([controller], [observer]);

    public void SetLive2d(Live2DCharaController[] controllers, SceneObject[] observers)
    {
        (this.controllers, this.observers, start) = (controllers, observers, null);
        foreach (var controller in controllers)
            controller.IsBodyFactor = true;
    }

    public void SetEnabled(bool isEnabled)
    {
        this.isEnabled = isEnabled;
        if (!isEnabled)
            start = null;
    }

    protected override void Updated()
    {
        if (InputManager.IsBeganSingleTap)
            start = isEnabled && InputManager.IsSingleTap && !PopupManager.Instance.IsOpenPopup ? InputManager.SinglePosition : null;
        else if (!InputManager.IsSingleTap || InputManager.IsEndSingleTap)
            start = null;
        if (start is not { } from || Vector2.Distance(from, InputManager.SinglePosition) <= LookTargetThreshold)
            return;
        foreach (var (controller, observer) in controllers.Zip(observers))
            if (controller.Exists() && observer.Exists())
                controller.SetLookAngle(observer);
    }
}
