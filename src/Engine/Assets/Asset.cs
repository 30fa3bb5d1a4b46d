namespace Engine;

/// <summary>Something loaded that many share by reference: a picture, a template, a clip, a table.</summary>
public abstract class Asset
{
    /// <summary>The last part of its path below the content folder.</summary>
    public string Name { get; internal set; } = "";

    internal static string NameOf(string path) => path[(path.LastIndexOf('/') + 1)..];

    internal bool IsGone { get; set; }

    public override string ToString() => $"{Name} ({GetType().FullName})";
}
