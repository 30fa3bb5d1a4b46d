using System.Numerics;

namespace Engine;

/// <summary>
/// A part of a page that stands below the one before it: a heading, a paragraph, a picture, a list. Its kind is the name of
/// its HTML element.
/// </summary>
internal sealed class PageBlock(string kind, string[] classes)
{
    public string Kind => kind;
    public string[] Classes => classes;

    /// <summary>The name by which links inside the page find the block.</summary>
    public string Id { get; init; } = "";

    /// <summary>Where a tap anywhere on it leads, or where its picture is.</summary>
    public string Address { get; init; } = "";

    /// <summary>Of a picture, as far as the page says it.</summary>
    public Vector2 Size { get; init; }

    public PageText? Text { get; set; }
    public List<PageBlock> Children { get; } = [];
}

/// <summary>A text in the engine's own markup, with the stretches of it that are links.</summary>
internal sealed record PageText(string Markup, IReadOnlyList<PageTextLink> Links);

internal readonly record struct PageTextLink(int Start, int End, string Address);
