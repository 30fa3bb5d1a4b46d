namespace BRIO;

/// <summary>A tab. Derived ones say what it looks like while it is on.</summary>
public abstract class TabButtonBase : Component
{
    /// <summary>The tab itself, unless given.</summary>
    [Authored] private Button? button;
    [Authored] private Label[] textList = [];

    private Button Button => button.Exists() ? button : Get<Button>()!;

    public bool Enable { set => Button.Interactable = value; }

    public Observable<Unit> ClickAsObservable => Button.Clicks.AsUnitObservable();
    public Observable<Unit> ClickAsObservableWithTime => Button.OnClickAsObservableWithTime(0.5f);

    public virtual void SetOn(bool isOn) { }

    public void SetTextAt(int index, string text) => textList[index].Text = text;

    public void SetTextAll(string text)
    {
        foreach (var label in textList)
            label.Text = text;
    }
}

/// <summary>A tab that takes its pictures and colours from a setting that many share.</summary>
public sealed class BasicTabButton : TabButtonBase
{
    [Authored] private BasicTabButtonSetting setting = null!;
    [Authored] private Label? text;
    [Authored] private Image image = null!;

    public override void SetOn(bool isOn)
    {
        image.Sprite = setting.GetSprite(isOn);
        if (text.Exists())
            text.Color = setting.GetColor(isOn);
    }

    public void SetText(string value)
    {
        if (text.Exists())
            text.Text = value;
    }
}

public sealed class BasicTabButtonSetting : DataAsset
{
    [Authored] private Sprite? onSprite;
    [Authored] private Sprite? offSprite;
    [Authored] private Color onColor = Color.White;
    [Authored] private Color offColor = Color.White;

    public Sprite? GetSprite(bool isOn) => isOn ? onSprite : offSprite;
    public Color GetColor(bool isOn) => isOn ? onColor : offColor;
}

/// <summary>A tab that shows one object while it is on and another while it is not.</summary>
public class OnOffTabButton : TabButtonBase
{
    [Authored] private SceneObject onObject = null!;
    [Authored] private SceneObject offObject = null!;

    public override void SetOn(bool isOn)
    {
        onObject.Active = isOn;
        offObject.Active = !isOn;
    }
}
