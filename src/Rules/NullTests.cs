/*
 * Reports operations that ask whether a value of type Engine.SceneObject, Engine.Component or a
 * class derived from them is null. Start looks the two types up once for a compilation and
 * registers one callback for the operations that can hold such a test. In the callback, Tested
 * turns the operation into the type and the place of the tested value, or into null if it tests
 * nothing, and CanBeDestroyed then judges the type.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Rules;

/// <summary>
/// Forbids every way of testing a scene object or a component for null. A destroyed one is not null, so the test would
/// take it for present.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class NullTests : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "BRIO001", "Null test on a scene object",
        "A destroyed object is absent but not null: ask x.Exists(), which is safe on null too",
        "Objects", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(Start);
    }

    private static void Start(CompilationStartAnalysisContext context)
    {
        var compilation = context.Compilation;
        // The engine itself may test for null, and where either type is unknown there is nothing
        // to look for.
        if (compilation.AssemblyName == "Engine"
            || compilation.GetTypeByMetadataName("Engine.SceneObject") is not { } sceneObject
            || compilation.GetTypeByMetadataName("Engine.Component") is not { } component)
            return;

        // The kinds listed here must keep step with the arms of Tested: an arm whose kind is
        // missing is never reached.
        context.RegisterOperationAction(
            inner =>
            {
                // The pattern fails on a null result, so type and place are set when
                // CanBeDestroyed runs.
                if (Tested(inner.Operation) is var (type, place) && CanBeDestroyed(type))
                    inner.ReportDiagnostic(Diagnostic.Create(Rule, place.Syntax.GetLocation()));
            },
            OperationKind.Binary, OperationKind.Coalesce, OperationKind.CoalesceAssignment, OperationKind.ConditionalAccess,
            OperationKind.IsType, OperationKind.ConstantPattern, OperationKind.RecursivePattern,
            OperationKind.DeclarationPattern, OperationKind.TypePattern);

        // Climbs the base classes until one matches or none is left. A type parameter is judged by
        // its constraints, so T counts where T : Component.
        bool CanBeDestroyed(ITypeSymbol? type) => type switch
        {
            ITypeParameterSymbol parameter => parameter.ConstraintTypes.Any(CanBeDestroyed),
            null => false,
            _ => SymbolEqualityComparer.Default.Equals(type, sceneObject)
                || SymbolEqualityComparer.Default.Equals(type, component)
                || CanBeDestroyed(type.BaseType),
        };

        // The value that the operation tests for null, if it does, and where to say so.
        (ITypeSymbol?, IOperation)? Tested(IOperation operation) => operation switch
        {
            IBinaryOperation { OperatorKind: BinaryOperatorKind.Equals or BinaryOperatorKind.NotEquals } both =>
                IsNull(both.RightOperand) ? Value(both.LeftOperand)
                : IsNull(both.LeftOperand) ? Value(both.RightOperand)
                : null,
            ICoalesceOperation coalesce => Value(coalesce.Value),
            ICoalesceAssignmentOperation coalesce => Value(coalesce.Target),
            IConditionalAccessOperation access => Value(access.Operation),
            IIsTypeOperation test when IsWider(test.TypeOperand, test.ValueOperand.Type) => Value(test.ValueOperand),
            IConstantPatternOperation pattern when IsNull(pattern.Value) => (pattern.InputType, pattern),
            // A pattern that asks for no narrower type than the value has anyway asks only whether it is null.
            IRecursivePatternOperation pattern when IsWider(pattern.MatchedType, pattern.InputType) => (pattern.InputType, pattern),
            IDeclarationPatternOperation { MatchesNull: false } pattern when IsWider(pattern.MatchedType, pattern.InputType) => (pattern.InputType, pattern),
            ITypePatternOperation pattern when IsWider(pattern.MatchedType, pattern.InputType) => (pattern.InputType, pattern),
            _ => null,
        };

        // The same type counts too. For a Component, "is object" converts implicitly and asks only
        // about null, while a derived class needs an explicit conversion and is a real question.
        bool IsWider(ITypeSymbol? asked, ITypeSymbol? given) =>
            asked is not null && given is not null && compilation.ClassifyCommonConversion(given, asked) is { Exists: true, IsImplicit: true };
    }

    /// <summary>
    /// HasValue must be asked as well, for an operation without a constant also gives a null Value.
    /// </summary>
    private static bool IsNull(IOperation value) => value.ConstantValue is { HasValue: true, Value: null };

    private static (ITypeSymbol?, IOperation)? Value(IOperation value)
    {
        // An operand may be wrapped in an implicit conversion, say to object, whose type would
        // hide the component. An explicit cast stays and is judged by its own type.
        while (value is IConversionOperation { IsImplicit: true } conversion)
            value = conversion.Operand;
        return (value.Type, value);
    }
}
