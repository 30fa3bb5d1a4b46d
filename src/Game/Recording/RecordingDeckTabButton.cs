namespace BRIO.Menu;

/// <summary>The tab of a recording deck: its number, the attribute that it is meant for, and a mark on the main deck.</summary>
public class RecordingDeckTabButton : OnOffTabButton
{
    private const float OffScale = 0.8f;

    [Authored] private Label count;
    [Authored] private Image attribute;
    [Authored] private Color[] colorList = [];
    [Authored] private SceneObject mainObject;

    protected override void Created() => mainObject.Active = false;

    public void Init(int count, int index)
    {
        this.count.Text = $"{count}";
        attribute.Color = index < colorList.Length ? colorList[index] : Color.White.WithAlpha(0);
    }

    public void SetMain(bool isMain) => mainObject.Active = isMain;

    public override void SetOn(bool isOn)
    {
        base.SetOn(isOn);
        Place.Scale = new(isOn ? 1 : OffScale);
    }
}
