using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Rules;

/// <summary>
/// Forbids static state that can be written in the game, for runs live side by side in one process. A readonly
/// collection that someone fills later escapes it.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class StaticState : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "BRIO002", "Writable static state",
        "'{0}' would be shared by all runs: keep it in a static readonly RunLocal<T>, or make it readonly",
        "Runs", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(start =>
        {
            if (start.Compilation.AssemblyName != "Game")
                return;
            var runLocal = start.Compilation.GetTypeByMetadataName("Engine.RunLocal`1");
            start.RegisterSymbolAction(inner => Look(inner, runLocal), SymbolKind.NamedType);
        });
    }

    private static void Look(SymbolAnalysisContext context, INamedTypeSymbol? runLocal)
    {
        foreach (var member in ((INamedTypeSymbol)context.Symbol).GetMembers())
        {
            var writable = member switch
            {
                // The hidden field behind an auto-property is among the members, the one behind an event is not.
                IFieldSymbol field => !field.IsReadOnly && !field.IsConst
                    && !SymbolEqualityComparer.Default.Equals(field.Type.OriginalDefinition, runLocal),
                IEventSymbol { IsAbstract: false, AddMethod.IsImplicitlyDeclared: true } => true,
                _ => false,
            };
            if (!member.IsStatic || !writable)
                continue;
            var written = (member as IFieldSymbol)?.AssociatedSymbol ?? member;
            context.ReportDiagnostic(Diagnostic.Create(Rule, written.Locations[0], written.Name));
        }
    }
}
