/*
 * Tests the house's code rules on small pieces of source, in which a comment at the end of a line
 * names the diagnostics expected there. Snippet.Check compiles each piece under an assembly name
 * and compares. That name matters, since some rules hold for one project and not another: the same
 * text is then checked again with the ids removed, which demands no report at all. The last test
 * instead looks up each entry of the list of banned calls in the framework.
 */
using Microsoft.CodeAnalysis;
using Xunit;

namespace Rules.Tests;

public class RulesTests
{
    /// <summary>
    /// What counts is the static type of the tested value: scene objects, components and type
    /// parameters bound to them are reported, strings and plain objects are not. So
    /// any.Object?.Name?.Length gives one report, for Object, and (text, thing) is (null, null)
    /// one, for thing. "button is Component" is reported because it can fail only on null, whereas
    /// "any is Button" really asks for the type. Nullable warnings are off, as they would appear as
    /// unexpected reports.
    /// </summary>
    private const string NullTests = """
        #nullable disable warnings
        class Screen<T> where T : Button
        {
            static T own;

            object Tests(Button button, SceneObject thing, Component any, string text, object unknown) => new object[]
            {
                button == null, // BRIO001
                null != thing, // BRIO001
                thing == default, // BRIO001
                (any as Button) == null, // BRIO001
                own is null, // BRIO001
                button is not null, // BRIO001
                button is { }, // BRIO001
                button is { Enabled: true }, // BRIO001
                button is Component, // BRIO001
                button is Button same, // BRIO001
                any is { Object: null }, // BRIO001 BRIO001
                (text, thing) is (null, null), // BRIO001
                button switch { null => 1, _ => 2 }, // BRIO001
                button ?? any, // BRIO001
                own ??= null, // BRIO001
                thing?.Name, // BRIO001
                any.Object?.Name?.Length, // BRIO001

                text == null, text is { }, text ?? "", text?.Length, unknown is null,
                button == any, any is Button, any is Button { Enabled: true }, any is Button other, any is var all,
                thing.Name?.Length, button.Text ?? "",
            };

            void Check(Button button) => ArgumentNullException.ThrowIfNull(button);
        }
        """;

    [Fact]
    public Task An_object_is_never_tested_for_null() => Snippet.Check("Home", NullTests);

    [Fact]
    public Task The_engine_itself_may_test_for_null() => Snippet.Check("Engine", NullTests.Replace("BRIO001", ""));

    private const string Statics = """
        #pragma warning disable CS0067, CS0169, CS0414
        class Title
        {
            static int count; // BRIO002
            [ThreadStatic] static string? name; // BRIO002
            public static int Width { get; set; } // BRIO002
            public static int Height { get; private set; } // BRIO002
            public static int Depth { get => field; set => field = value + 1; } // BRIO002
            static event Action? Changed; // BRIO002
            static event Action Passed { add { } remove { } }

            const int Most = 3;
            static readonly int[] Sizes = [1, 2];
            static int Least { get; } = 1;
            static int Sum => Most + Least;
            static RunLocal<int> taps = new();
            int own;
        }
        static class Extensions
        {
            static Title? last; // BRIO002
        }
        """;

    [Fact]
    public Task The_game_has_no_writable_static_state() => Snippet.Check("Game", Statics);

    [Fact]
    public Task Other_projects_may_have_it() => Snippet.Check("Tools", Statics.Replace("BRIO002", ""));

    /// <summary>
    /// Authored members escape the warnings for fields that are unused or never assigned; their
    /// unmarked neighbours do not. Where a class declares constructors, CS8618 falls on the
    /// constructor that leaves the field unset, so Home() is reported and Home(int) is not.
    /// </summary>
    [Fact]
    public Task Markup_fills_authored_members() => Snippet.Check("Game", """
        class Title
        {
            [Authored] Button next;
            [Authored] Button first, second;
            [Authored] internal int Width;
            [Authored] float fadeTime = 0.5f;
            [Authored] public Button Back { get; private set; }
            Button forgotten; // CS0169 CS8618
            internal int Height; // CS0649
            public string Use() => next.Text;
        }
        class Home
        {
            [Authored] Button next;
            Button forgotten;
            public Home() { } // CS8618
            public Home(int width) => forgotten = new();
            public string Use() => next.Text + forgotten.Text;
        }
        """);

    /// <summary>
    /// The first line is 3 + 157 = 160 characters long and passes; the second is 3 + 150 + 8 = 161,
    /// counting its own expected id, and is one too many.
    /// </summary>
    [Fact]
    public Task A_line_has_160_characters_at_most() => Snippet.Check("Engine", $"""
        // {new string('x', 157)}
        // {new string('x', 150)} BRIO004
        class Title : Component;
        """);

    /// <summary>The analyzer passes over a name that means nothing, and the call would be free again.</summary>
    [Fact]
    public void Every_banned_call_exists()
    {
        var framework = Snippet.Compile("Game");
        // An entry is a declaration id, optionally followed by a semicolon and a message, so the
        // part before the first semicolon is looked up. Blank lines and comments are skipped.
        var unknown = File.ReadLines(Path.Combine(AppContext.BaseDirectory, "BannedSymbols.Game.txt"))
            .Where(line => line != "" && !line.StartsWith("//"))
            .Where(line => DocumentationCommentId.GetFirstSymbolForDeclarationId(line.Split(';')[0], framework) is null);
        Assert.Empty(unknown);
    }
}
