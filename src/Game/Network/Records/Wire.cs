namespace Quill.Network;

/// <summary>
/// The partial classes in here are records on the wire: their public fields are its keys, in this order. What reads
/// them is generated, <c>IsNew</c> for <c>is_new</c>.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class WireAttribute : Attribute;
