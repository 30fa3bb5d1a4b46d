/*
 * Compiles source text in memory, runs the house's analyzers over it and compares the reports with
 * the ids written in the text's own comments. Check adds the small Engine source to the code, gets
 * the compilation from Compile and matches both sides line by line.
 */
using System.Collections.Immutable;
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Xunit;

namespace Rules.Tests;

/// <summary>Compiles a piece of code as this house does, with all of its rules.</summary>
internal static partial class Snippet
{
    private const string Engine = """
        global using System;
        global using Engine;
        namespace Engine
        {
            public sealed class SceneObject { public string Name = ""; }
            public abstract class Component { public bool Enabled; public SceneObject Object = new(); }
            public class Button : Component { public string Text = ""; }
            public sealed class AuthoredAttribute : Attribute;
            public sealed class RunLocal<T>;
        }
        """;

    /// <summary>
    /// References are the assemblies the running test process was started with, so snippets see the
    /// same framework as the tests.
    /// </summary>
    public static CSharpCompilation Compile(string assembly, params string[] sources) => CSharpCompilation.Create(
        assembly,
        sources.Select(source => CSharpSyntaxTree.ParseText(source)),
        ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(path => MetadataReference.CreateFromFile(path)),
        new CSharpCompilationOptions(
            OutputKind.DynamicallyLinkedLibrary,
            nullableContextOptions: NullableContextOptions.Enable,
            generalDiagnosticOption: ReportDiagnostic.Error));

    /// <summary>Each line's comment names what is reported there; a line without one must be clean.</summary>
    public static async Task Check(string assembly, string code)
    {
        var rules = Compile(assembly, code, Engine).WithAnalyzers([new AuthoredMembers(), new LineLength(), new NullTests(), new StaticState()]);
        var reported = await rules.GetAllDiagnosticsAsync(TestContext.Current.CancellationToken);
        var lines = code.Split('\n');
        // Both sides are ordered by line, and reports within a line by id, so a comment must list
        // its ids in ascending order and repeat one that is reported twice.
        Assert.Equal(
            lines.SelectMany(line => Ids().Matches(line).Select(id => $"{id}: {line.Trim()}")),
            reported.Where(d => !d.IsSuppressed)
                .Select(d => (Line: d.Location.GetLineSpan().StartLinePosition.Line, d.Id))
                .Order()
                .Select(d => $"{d.Id}: {lines[d.Line].Trim()}"));
    }

    /// <summary>
    /// The lookbehind lets several ids follow one comment mark. Any word there that ends in a digit
    /// counts as an id.
    /// </summary>
    [GeneratedRegex(@"(?<=// .*)\w+\d+")]
    private static partial Regex Ids();
}
