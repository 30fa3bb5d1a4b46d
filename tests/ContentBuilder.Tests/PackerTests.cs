/*
 * Packs small made-up content in a temporary folder and checks what the packer reports, writes and
 * removes. Each test puts its sources below content with Write and calls Build, which returns the
 * mistakes as text and leaves the bundles in Output. The second test builds twice into the same
 * Output, since it is about what the second build leaves alone, and then loads the result in a
 * run.
 */
using Engine;
using Xunit;

namespace ContentBuilder.Tests;

public sealed class PackerTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("content-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private string Output => Path.Combine(folder, "built");

    private void Write(string name, string text)
    {
        // A name may hold folders, such as A/Dot.svg, so they are made first. Writing a name again
        // replaces the file.
        var file = Path.Combine(folder, "content", name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>
    /// Turns each mistake into one line, path and line number before the text, which the first test
    /// compares by its beginning.
    /// </summary>
    private List<string> Build() => [.. new Packer(Path.Combine(folder, "content"), Output).Build().Select(static mistake => mistake.ToString())];

    private const string Drawing = "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'><rect width='8' height='8' fill='red'/></svg>";

    [Fact]
    public void Every_kind_of_mistake_is_told_in_one_go()
    {
        Write("A/Broken.xml", "<object>\n<image>\n</object>");
        Write("A/Screen.xml", """
            <scene>
            <imege/>
            <image sprite='A/None' color='reddish'/>
            <object component='Nobody.Knows'/>
            <image base='A/None'/>
            <image field='none'/>
            </scene>
            """);
        Write("A/Animation.xml", "<animation start='None'><state name='A'/></animation>");
        Write("A/Material.xml", "<material effect='glow'/>");
        Write("A/Data.xml", "<asset class='Nobody.Knows'/>");
        Write("A/Picture.png", "no picture");
        Write("A/Drawing.svg", "<svg");
        // One character over the longest line that is let through, and on the second line, so that
        // the number told can be checked.
        Write("Movies/Long.movie", $"<movie>\n{new string(' ', 161)}\n</movie>");
        Write("bundles.xml", "<bundles><pack");
        // The style is named by nothing here and its colour must still be checked. The named
        // colour serves the next file, where "teal" passes and the same value written out is a
        // mistake.
        Write("Theme.xml", "<theme>\n<style for='image' name='unworn' color='reddish'/>\n<color name='teal' value='#13A0A1'/>\n</theme>");
        Write("A/Painted.xml", "<object>\n<image color='teal'/>\n<image color='#13A0A1'/>\n</object>");

        // Beginnings of lines, not whole ones: where the text after the number is left out, only
        // the place is checked.
        string[] expected =
        [
            "A/Animation.xml:1: no state 'None'", "A/Broken.xml:3: ", "A/Data.xml:1: no data asset class 'Nobody.Knows'", "A/Drawing.svg:1: ",
            "A/Material.xml:1: no effect 'glow'", "A/Painted.xml:3: color=\"#13A0A1\" has a name in the theme: teal",
            "A/Picture.png:1: is no picture", "A/Screen.xml:2: no widget 'imege'", "A/Screen.xml:3: \"reddish\" should be a colour",
            "A/Screen.xml:3: no sprite 'A/None'", "A/Screen.xml:4: no component class 'Nobody.Knows'", "A/Screen.xml:5: no template 'A/None'",
            "A/Screen.xml:6: no field 'none'", "Movies/Long.movie:2: 161 characters",
            "Theme.xml:2: \"reddish\" should be a colour", "bundles.xml:1: ",
        ];
        var told = Build();
        // Looks both ways: nothing may be told that is not expected, and nothing expected may be
        // missing. The order does not matter.
        Assert.All(told, line => Assert.Contains(expected, start => line.StartsWith("content/" + start)));
        Assert.All(expected, start => Assert.Contains(told, line => line.StartsWith("content/" + start)));
        Assert.False(Directory.Exists(Output), "nothing half right is handed out");
    }

    [Fact]
    public void Only_what_has_changed_is_written_and_what_has_gone_is_removed()
    {
        Write("A/Dot.svg", Drawing);
        Write("A/Row.xml", "<image sprite='A/Dot'/>");
        Write("A/List.xml", "<scene><object base='A/Row'/></scene>");
        Write("A/Old.xml", "<object/>");
        Assert.Empty(Build());
        var files = Directory.GetFiles(Output, "*", SearchOption.AllDirectories);
        // Sets every file back to 1970, so that any file written by the second build gives itself
        // away by its date.
        foreach (var file in files)
            File.SetLastWriteTimeUtc(file, DateTime.UnixEpoch);

        Write("A/Row.xml", "<image sprite='A/Dot' color='red'/>");
        File.Delete(Path.Combine(folder, "content/A/Old.xml"));
        Assert.Empty(Build());
        var left = Directory.GetFiles(Output, "*", SearchOption.AllDirectories);
        // The bundle of the deleted Old.xml must be the only one gone.
        Assert.EndsWith("old.bundle", Assert.Single(files.Except(left)));
        // List.xml builds on A/Row, yet its bundle must keep the old date: a change of the row
        // rewrites the row alone.
        Assert.EndsWith("row.bundle", Assert.Single(left, static file => File.GetLastWriteTimeUtc(file) != DateTime.UnixEpoch));

        using var run = new Run(new RunOptions { ContentFolder = Output });
        Scene? scene = null;
        Run.Scenes.Load("List", alone: true, opened => scene = opened, static error => throw error);
        // The scene comes through the callback, so some frames must pass before it is used.
        run.Frames(5);
        // The untouched list must show the new colour, which it can only have from the rewritten
        // bundle of the row.
        Assert.Equal(new Color(1, 0, 0), scene!.Roots[0].GetBelow<Image>()!.Color);
    }
}
