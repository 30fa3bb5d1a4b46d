/*
 * Shows the background that the two pickers name, through the shared BackgroundManager. A new main
 * id refills the picker of variations and leads to Change, which, once the background is there,
 * hands its material to the callback given to Initialize and applies the turn again. Initialize
 * has to run first, as it fills the list that both pickers index.
 */
using System.Numerics;
using BRIO.BG;

namespace BRIO.Menu;

/// <summary>Shows any background with its variations and actions, turned, or a plain colour in its place.</summary>
public sealed class Live2DDemoBackgroundUI : Component
{
    private const float FadeTime = 0.5f;

    // None, then red, green and blue
    private static readonly Color[] Colors = [default, new(1, 0, 0), new(0, 1, 0), new(0, 0, 1)];

    [Authored] private DemoPicker mainIds;
    [Authored] private DemoPicker subIds;
    [Authored] private Dropdown backColorDropDown;
    [Authored] private Image backgroundImage;
    [Authored] private Button backgroundReloadButton;
    [Authored] private Button backgroundRotateButton;
    [Authored] private Button[] actionButtons; // for the actions from 0

    /// <summary>How the background's movable parts are turned.</summary>
    [Authored] private float movableLocalScale = 0.5f;
    [Authored] private float movableRotationZ = 90;

    private (int Id, int[] SubIds)[] backgrounds = [];
    private Action<Material?> changed = static _ => { };
    private bool isRotateBackground;

    /// <summary>
    /// Built from both pickers on each read, so it names the present choice. It needs a non-empty
    /// list and indexes within it.
    /// </summary>
    private ResourceCommand<Background> Command => new(ResourceType.Background, backgrounds[mainIds.Index].Id, backgrounds[mainIds.Index].SubIds[subIds.Index]);

    /// <param name="changed">Gets what colours those who stand in front of each background.</param>
    public void Initialize(Action<Material?> changed)
    {
        (backgrounds, this.changed) = (DemoCatalogue.Backgrounds, changed);
        mainIds.Offer(backgrounds.Select(static background => $"{background.Id:D3}"));
        // The first value is not skipped, so subscribing already shows the first background.
        mainIds.Indexes.Subscribe(index =>
        {
            subIds.Offer(backgrounds[index].SubIds.Select(static sub => $"{sub}"));
            // From variation 2, setting 0 is a change and the subscription below calls Change; at
            // 0 none would come, so it is called directly.
            if (subIds.Index > 0)
                subIds.Index = 0;
            else
                Change(FadeTime);
        }).AddTo(this);
        subIds.Indexes.Skip(1).Subscribe(_ => Change(FadeTime)).AddTo(this);
        backColorDropDown.Values.Subscribe(index =>
        {
            // Entry 0 hides the image, so its default colour is not seen.
            backgroundImage.Object.Active = index > 0;
            backgroundImage.Color = Colors[index];
        }).AddTo(this);
        // Only one that has left is loaded anew.
        this.OnTap(backgroundReloadButton, () => BackgroundManager.Instance.Delete(0, false, false, () => Change(0)));
        this.OnTap(backgroundRotateButton, () =>
        {
            isRotateBackground = !isRotateBackground;
            Turn();
        });
        for (var i = 0; i < actionButtons.Length; i++)
        {
            // Each handler needs its own number; i itself would stand at actionButtons.Length by
            // the time of a tap.
            var action = i;
            this.OnTap(actionButtons[i], () => BackgroundManager.Instance.Change(Command, action, false, false, FadeTime, null, Run.Log.Exception));
        }
    }

    private void Change(float fadeTime) => BackgroundManager.Instance.Change(Command, false, false, fadeTime, () =>
    {
        var shown = BackgroundManager.Instance.CurrentBackground;
        // Without a background the callback gets null, which takes the last material away.
        changed(shown.Exists() ? shown.GetLive2dMaterial(true) : null);
        Turn();
    }, Run.Log.Exception);

    private void Turn()
    {
        backgroundRotateButton.Image!.Color = isRotateBackground ? new Color(1, 0.85f, 0.2f) : Color.White;
        var shown = BackgroundManager.Instance.CurrentBackground;
        if (!shown.Exists())
            return;
        // Reset in both cases: it undoes the turn when switched off, and gives the turn a fresh
        // start when switched on.
        shown.ResetMovable();
        if (!isRotateBackground)
            return;
        shown.SetMovableLocalRotation(new Vector3(0, 0, movableRotationZ));
        // One number for all three axes: 0.5 halves width, height and depth.
        shown.SetMovableLocalScale(new Vector3(movableLocalScale));
    }
}
