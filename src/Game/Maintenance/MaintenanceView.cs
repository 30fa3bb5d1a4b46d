/*
 * Fills the maintenance screen with the message, the extra object for a release and the decoration
 * of the month. MaintenancePresenter calls Init with the model and the month, and wires the
 * buttons offered here.
 */
namespace BRIO.Maintenance;

public sealed class MaintenanceView : Component
{
    [Authored] private Label messageText;
    [Authored] private SceneObject releaseMantenanceObject;
    [Authored] private DecoInfo[] decoInfoList = [];
    [Authored] private DecoInfo defaultDeco = new();

    [Authored] public Button NewsButton { get; private set; }
    [Authored] public Button WebButton { get; private set; }
    [Authored] public Button TitleButton { get; private set; }

    /// <summary>The decoration of the screen in a month.</summary>
    public sealed class DecoInfo
    {
        public int Month { get; set; }
        public SceneObject[] ObjectList { get; set; } = [];
    }

    public void Init(MaintenanceModel model, int month)
    {
        messageText.Text = model.Message;
        releaseMantenanceObject.Active = model.Type == MaintenanceType.Release;
        SetDeco(month);
    }

    public void SetDeco(int month)
    {
        // Everything is turned off before one decoration is turned on, so an object that several
        // months share still ends up visible.
        foreach (var deco in decoInfoList)
            ShowDeco(deco, false);
        ShowDeco(defaultDeco, false);
        // The first entry for the month wins. If month 12 has no entry, defaultDeco is shown.
        ShowDeco(Array.Find(decoInfoList, deco => deco.Month == month) ?? defaultDeco, true);
    }

    public void ShowDeco(DecoInfo? deco, bool isActive)
    {
        foreach (var item in deco?.ObjectList ?? [])
            item.Active = isActive;
    }
}
