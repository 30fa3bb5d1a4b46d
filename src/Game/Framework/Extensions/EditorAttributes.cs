namespace BRIO;

// How an editor of templates offers a field. They do nothing in the running game.

/// <summary>A choice of the sorting layers.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SortingLayerAttribute : Attribute;

/// <summary>A list whose rows can be moved.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EditableListAttribute : Attribute;

/// <summary>An enumeration of which several can be chosen.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumFlagsAttribute : Attribute;
