namespace Engine;

/// <summary>A plain text file of the content.</summary>
public sealed class TextAsset : Asset
{
    public required string Text { get; init; }
}
