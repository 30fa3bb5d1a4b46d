/*
 * Checks how markup becomes templates and templates become objects, with Screen as the component
 * whose fields are filled. Load registers the markup with Run.Assets and asks for the template,
 * which is when it is built and its mistakes are logged; Make then yields an object to inspect.
 * Since mistakes arrive only as log lines, the constructor collects these, and tests of good
 * markup first assert that there are none.
 */
using System.Numerics;
using Xunit;

namespace Engine.Tests.Templates;

public sealed class TemplateTests : IDisposable
{
    private readonly Run run = new();
    private readonly List<string> log = [];

    public TemplateTests() => Run.Log.Printer = line => log.Add(line.Text);

    public void Dispose() => run.Dispose();

    public sealed class Settings
    {
        public int bgmId = 7;
        public float fadeTime = 0.25f;
    }

    public sealed class Entry
    {
        public string title = "untitled";
        public SceneObject? target;
    }

    public sealed class Screen : Component
    {
        [Authored] private Settings param = new();
        /// <summary>
        /// Not nullable, so leaving it out of the markup is reported, while the nullable badge may
        /// stay empty.
        /// </summary>
        [Authored] private Image picture = null!;
        [Authored] private Image? badge;
        [Authored] private List<Image> stars = [];
        [Authored] private List<Entry> entries = [];

        public (Settings, Image, Image?, List<Image>, List<Entry>) All => (param, picture, badge, stars, entries);
        public void Chosen(int number) => Number = number;
        public int Number;
    }

    /// <summary>
    /// The plus sign is how .NET names a nested type.
    /// </summary>
    private const string ScreenName = "Engine.Tests.Templates.TemplateTests+Screen";

    private static Template Load(string path, string text)
    {
        // The name given to the markup is what the messages show before the line number.
        Run.Assets.Add(path, Markup.Read(text, path + ".xml"));
        return Run.Assets.Find<Template>(path)!;
    }

    [Fact]
    public void Markup_fills_fields_records_and_lists()
    {
        // A dotted name sets one field inside a record and leaves the others at their defaults.
        // "#star" points to an object that comes later in the markup, and one image can fill
        // several fields, here picture and the first place in stars.
        var template = Load("Title/Title", $"""
            <object component="{ScreenName}" param.bgmId="1">
              <list of="entries"><item title="first" target="#star"/><item/></list>
              <image field="picture stars" at="bottom right" offset="-10 20" size="30 40" color="#FF000080"/>
              <object><image id="star" field="stars"/></object>
            </object>
            """);
        Assert.Empty(log);
        var (param, picture, badge, stars, entries) = template.Make<Screen>().All;
        Assert.Equal((1, 0.25f), (param.bgmId, param.fadeTime));
        Assert.Null(badge);
        Assert.Equal([picture, stars[1]], stars);
        Assert.Equal(("first", "untitled"), (entries[0].title, entries[1].title));
        Assert.Same(stars[1].Object, entries[0].target);
        // Bottom right is the anchor (1, 0), so y counts from the bottom.
        Assert.Equal((Vector2.UnitX, new Vector2(30, 40)), (picture.Place.AnchorMin, picture.Place.Size));
        // The last pair of digits is the opacity: 80 in hexadecimal is 128.
        Assert.Equal(128 / 255f, picture.Color.A);
    }

    [Fact]
    public void All_mistakes_are_told_at_once_with_file_and_line()
    {
        Run.Assets.Add("Turns", Markup.Read("<animation><state name='Turn'/></animation>", "Turns"));
        // The image that spans two lines is reported at the one where it starts, and what follows
        // it must still be counted correctly, from 5 on.
        Load("A", $"""
            <object component="{ScreenName}" param.tempo="1">
              <imege/>
              <image at="nowhere" colour="red"
                     fill="parent"/>
              <image field="pictur" color="reddish" sprite="Missing/Picture"/>
              <image style="loud" Enabled="perhaps"/>
              <button text="nowhere to be written"/>
              <image id="wheel" component="Animator" animation="Turns"/><button click="#wheel.Play Turn"/><button click="#wheel.Play Trun"/>
            </object>
            """);
        string[] expected =
        [
            "A.xml:1: no attribute 'tempo'", "A.xml:2: no widget 'imege'", "A.xml:3: at=\"nowhere\" should be left",
            "A.xml:3: no attribute 'colour'", "A.xml:5: \"reddish\" should be a colour", "A.xml:5: no sprite 'Missing/Picture'",
            "A.xml:5: no field 'pictur'", "A.xml:6: no style 'loud'", "A.xml:6: \"perhaps\" should be true or false",
            "A.xml:1: Engine.Tests.Templates.TemplateTests+Screen.picture is not filled",
            "A.xml:7: Engine.Button has no part that shows its text", "button (Engine.Button) has no label", "A.xml:8: wheel has no state 'Trun'",
        ];
        foreach (var start in expected)
            Assert.Contains(log, line => line.StartsWith(start));
        // Together with the loop this rules out any further message, such as one mistake causing a
        // second.
        Assert.Equal(expected.Length, log.Count);
    }

    [Fact]
    public void A_template_builds_on_another_and_keeps_its_names_to_itself()
    {
        Run.Assets.Add("Frame", Markup.Read("""
            <object size="400 300"><image id="back" color="#FFFFFF"/><object name="body"><slot/></object><image id="front"/></object>
            """, "Frame"));
        // The set element reaches into the base and recolours its "back", while the image of the
        // same name goes into the slot. The two do not collide, and Child finds the one of the
        // frame.
        var template = Load("Dialog", $"""
            <object base="Frame" component="{ScreenName}" size="500 300">
              <set id="back" color="#000000"/>
              <image id="back" field="picture"/>
            </object>
            """);
        Assert.Empty(log);
        var dialog = template.Make<Screen>();
        Assert.Equal(new Vector2(500, 300), dialog.Place.Size);
        Assert.Equal(Color.Black, dialog.Object.Child("back")!.Get<Image>()!.Color);
        Assert.Same(dialog.Object.Child("body")!.Children[0], dialog.All.Item2.Object);
    }

    [Fact]
    public void Templates_can_name_each_other()
    {
        var screen = $"<object component='{ScreenName}'><image field='picture' size='7 7'/><template field='badge' ref='Icon'/></object>";
        // Detail names Icon, which is not registered yet; that is allowed as long as nothing asks
        // for Detail before Icon is there.
        Run.Assets.Add("Detail", Markup.Read(screen, "Detail.xml"));
        var icon = Load("Icon", $"<image component='{ScreenName}'><image field='picture'/><list of='entries'><item target='Detail'/></list></image>");
        Assert.Empty(log);
        var detail = icon.Make<Screen>().All.Item5[0].target!.Get<Screen>()!;
        // The badge refers to the root of the Icon template itself and not to the object just made
        // from it.
        Assert.Same(icon.Root, detail.All.Item3!.Object);
    }

    [Fact]
    public void A_base_that_leads_back_to_itself_is_a_mistake_and_not_a_hang()
    {
        Run.Assets.Add("B", Markup.Read("<object base='A'/>", "B"));
        // A builds on B and B on A; the search for the base has to notice that it is back at its
        // start.
        Load("A", "<object base='B'/>");
        Assert.Contains(log, line => line.Contains("builds on itself"));
    }
}
