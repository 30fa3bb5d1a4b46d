using System.Xml;

namespace Engine;

/// <summary>An element of a markup file, with its place in it. Never changes once read.</summary>
internal sealed class Markup
{
    public required string File { get; init; }
    public required int Line { get; init; }
    public required string Tag { get; init; }
    public required IReadOnlyList<(string Name, string Value)> Attributes { get; init; }
    public required IReadOnlyList<Markup> Children { get; init; }

    /// <summary>The text between the tags, without the elements there.</summary>
    public string Text { get; init; } = "";

    /// <summary>The template whose file this was written in, for the reach of names.</summary>
    public string Source { get; init; } = "";

    /// <summary>The templates whose outermost element this one grew from.</summary>
    public IReadOnlyList<string> BuiltOn { get; init; } = [];

    public string? this[string name]
    {
        get
        {
            foreach (var attribute in Attributes)
                if (attribute.Name == name)
                    return attribute.Value;
            return null;
        }
    }

    public static Markup Read(string text, string file)
    {
        using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings
        {
            IgnoreComments = true,
            IgnoreProcessingInstructions = true,
            IgnoreWhitespace = true,
            DtdProcessing = DtdProcessing.Prohibit,
        });
        try
        {
            reader.MoveToContent();
            return ReadElement(reader, file);
        }
        catch (XmlException e)
        {
            throw new MarkupException([new Mistake(file, e.LineNumber, e.Message)]);
        }
    }

    private static Markup ReadElement(XmlReader reader, string file)
    {
        var line = ((IXmlLineInfo)reader).LineNumber;
        var tag = reader.Name;
        var isEmpty = reader.IsEmptyElement;
        var attributes = new List<(string, string)>();
        while (reader.MoveToNextAttribute())
            attributes.Add((reader.Name, reader.Value));
        var children = new List<Markup>();
        var text = "";
        if (!isEmpty)
            while (reader.Read() && reader.NodeType != XmlNodeType.EndElement)
            {
                if (reader.NodeType == XmlNodeType.Element)
                    children.Add(ReadElement(reader, file));
                else
                    text += reader.Value;
            }
        return new Markup
        {
            File = file, Line = line, Tag = tag, Attributes = attributes, Children = children, Text = text.Trim(), Source = file,
        };
    }

    public Markup With(IReadOnlyList<(string, string)>? attributes = null, IReadOnlyList<Markup>? children = null,
        IReadOnlyList<string>? builtOn = null, string? source = null) => new()
    {
        File = File, Line = Line, Tag = Tag, Text = Text, Source = source ?? Source, BuiltOn = builtOn ?? BuiltOn,
        Attributes = attributes ?? Attributes, Children = children ?? Children,
    };

    /// <summary>The same with names that reach only as far as the given one.</summary>
    public Markup Within(string source) => new()
    {
        File = File, Line = Line, Tag = Tag, Text = Text, Source = source, BuiltOn = BuiltOn,
        Attributes = Attributes, Children = [.. Children.Select(child => child.Within(source))],
    };
}

/// <summary>Something wrong in a markup file, said so that its writer can mend it.</summary>
public readonly record struct Mistake(string File, int Line, string Text)
{
    public override string ToString() => $"{File}:{Line}: {Text}";
}

public sealed class MarkupException(IReadOnlyList<Mistake> mistakes) : Exception(string.Join('\n', mistakes))
{
    public IReadOnlyList<Mistake> Mistakes { get; } = mistakes;
}
