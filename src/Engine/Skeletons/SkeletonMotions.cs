namespace Engine;

/// <summary>What figures can do, by name. One set serves all skeletons that have the bones it names. Written as markup.</summary>
public sealed class SkeletonMotions : Asset
{
    internal SkeletonMotions(IReadOnlyList<SkeletonMotion> all) => All = all;

    public IReadOnlyList<SkeletonMotion> All { get; }

    public SkeletonMotion? Find(string name) => All.FirstOrDefault(motion => motion.Name == name);
}

/// <summary>One movement of a skeletal figure.</summary>
public sealed class SkeletonMotion
{
    public required string Name { get; init; }

    /// <summary>In seconds.</summary>
    public required float Length { get; init; }
}
