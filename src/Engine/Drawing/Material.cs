namespace Engine;

/// <summary>An effect on what it is put on, with named parameters.</summary>
public sealed class Material : Asset;
