namespace Engine;

/// <summary>
/// A small jointed figure as it was built: bones, and what hangs on them. It never changes, so any number of figures can
/// share it.
/// </summary>
public sealed class Skeleton : Asset;
