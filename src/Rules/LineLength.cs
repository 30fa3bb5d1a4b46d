/*
 * Reports each source line of more than 160 characters as an error. It reads the plain text of one
 * syntax tree at a time and needs neither symbols nor state of its own, so trees can be looked at
 * side by side.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Text;

namespace Rules;

/// <summary>Forbids lines that nobody can read in a window, and in which a comparison shows only that something differs.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class LineLength : DiagnosticAnalyzer
{
    private const int Most = 160;

    private static readonly DiagnosticDescriptor Rule = new(
        "BRIO004", "Long line", "{0} characters, where {1} fit a line: give a part of it a name of its own",
        "Layout", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterSyntaxTreeAction(Look);
    }

    private static void Look(SyntaxTreeAnalysisContext context)
    {
        foreach (var line in context.Tree.GetText(context.CancellationToken).Lines)
        {
            // The span leaves out the line break: 160 characters pass, 161 do not.
            if (line.Span.Length <= Most)
                continue;
            // Marks the part beyond the limit alone: in a line of 170 characters, the last 10.
            var excess = TextSpan.FromBounds(line.Start + Most, line.End);
            context.ReportDiagnostic(Diagnostic.Create(Rule, Location.Create(context.Tree, excess), line.Span.Length, Most));
        }
    }
}
