using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Rules;

/// <summary>
/// Silences the warnings that a member marked <c>[Authored]</c> is never set or never read: markup sets it, and the
/// engine reports one that it leaves out.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class AuthoredMembers : DiagnosticSuppressor
{
    private static readonly ImmutableDictionary<string, SuppressionDescriptor> Silenced =
        new[]
        {
            "CS8618", // not null, but not set by the constructor
            "CS0649", // never assigned
            "CS0169", // never used
            "CS0414", // only ever given its default
            "IDE0044", // could be readonly
            "IDE0051", // private and unused
            "IDE0052", // private and never read
        }.ToImmutableDictionary(id => id, id => new SuppressionDescriptor("BRIO-" + id, id, "Markup fills this member"));

    public override ImmutableArray<SuppressionDescriptor> SupportedSuppressions { get; } = [.. Silenced.Values];

    public override void ReportSuppressions(SuppressionAnalysisContext context)
    {
        if (context.Compilation.GetTypeByMetadataName("Engine.AuthoredAttribute") is not { } authored)
            return;
        foreach (var diagnostic in context.ReportedDiagnostics)
        {
            // The warning about a constructor stands at the constructor, and names the member as a further place.
            if (diagnostic.AdditionalLocations.Prepend(diagnostic.Location).Any(IsAuthored))
                context.ReportSuppression(Suppression.Create(Silenced[diagnostic.Id], diagnostic));
        }

        bool IsAuthored(Location place)
        {
            if (place.SourceTree is not { } tree)
                return false;
            var node = tree.GetRoot(context.CancellationToken).FindNode(place.SourceSpan);
            var member = context.GetSemanticModel(tree).GetDeclaredSymbol(node, context.CancellationToken);
            return member?.GetAttributes().Any(a => SymbolEqualityComparer.Default.Equals(a.AttributeClass, authored)) == true;
        }
    }
}
