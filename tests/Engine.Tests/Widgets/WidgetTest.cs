/*
 * Gives each widget test its own running engine, screen and input. The constructor sets up the log
 * and the theme, then a test calls Show or Open to build a screen from markup and Find to reach
 * its parts. Frames moves time on, and Dispose ends the run after the test.
 */
namespace Engine.Tests.Widgets;

/// <summary>A screen made of markup, a hand to use it, and the styles that give widgets their parts.</summary>
public abstract class WidgetTest : IDisposable
{
    /// <summary>
    /// The field names tie the elements to members of the widgets, and a test picks a style by its
    /// name.
    /// </summary>
    private const string Theme = """
        <theme>
          <style for="button" name="plain"><label field="label" fill="parent"/></style>
          <style for="toggle" name="check"><object field="mark"/><label field="label" fill="parent"/></style>
          <style for="slider" name="plain"><object fill="parent" margin="20 0"><image field="handle" size="40 40"/></object></style>
          <style for="scrollview" name="list">
            <scrollbar field="verticalBar" at="right" fill="height" width="8" upright="true"><image field="handle" fill="parent"/></scrollbar>
          </style>
          <style for="textinput" name="field">
            <image fill="parent"/>
            <label field="label" fill="parent" margin="10 0"/><label field="hint" fill="parent" margin="10 0"/><object field="focusMark"/>
          </style>
          <style for="dropdown" name="plain">
            <label field="label" fill="parent"/>
            <scrollview field="list" size="200 150" offset="0 -100"/><button field="option" style="plain" size="200 50"/>
          </style>
        </theme>
        """;

    private readonly Run run = new();
    private SceneObject root = null!;

    protected Hand Hand { get; }
    protected List<string> Log { get; } = [];

    protected WidgetTest()
    {
        Hand = new Hand(run) { Patience = 1 };
        // Set before the theme is read, so that complaints about the theme reach Log as well.
        Run.Log.Printer = line => Log.Add(line.Text);
        Run.Assets.Add("Theme", Markup.Read(Theme, "Theme"));
    }

    /// <summary>Puts these elements on a canvas.</summary>
    protected SceneObject Show(string elements, string component = "") =>
        Open($"<object component=\"{component}\"><canvas>{elements}</canvas></object>");

    protected SceneObject Open(string markup)
    {
        // The frame number tells the screens of one test apart, since each opening lets a frame
        // pass.
        var name = $"Screen{Run.Clock.Frame}";
        Run.Assets.Add(name, Markup.Read(markup, name));
        root = Run.Assets.Find<Template>(name)!.Make();
        // One frame lets the new screen be laid out before a test reads sizes and places.
        Frames(1);
        return root;
    }

    /// <summary>On what was opened last, active or not.</summary>
    protected T Find<T>(string name) where T : Component =>
        root.GetAllBelow<T>(inactiveToo: true).First(found => found.Object.Name == name);

    protected void Frames(int count) => run.Frames(count);

    public void Dispose()
    {
        run.Dispose();
        GC.SuppressFinalize(this);
    }
}
