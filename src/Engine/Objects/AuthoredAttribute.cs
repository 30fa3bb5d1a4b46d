namespace Engine;

/// <summary>
/// A field or property that markup fills. One whose type is not nullable must be filled: a template that leaves it out is
/// reported with its file and line.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute
{
    /// <summary>Off for a short way to write a value that another object keeps, such as a button's text.</summary>
    public bool Copied { get; init; } = true;
}
