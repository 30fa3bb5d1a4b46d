using System.Globalization;

namespace Engine;

/// <summary>
/// A text with a caret and a selection, and what keys do to it. Places are counted in UTF-16 units, but nothing stops or cuts
/// within a letter that is made of several.
/// </summary>
internal sealed class EditedText
{
    private int anchor;

    public string Text { get; private set; } = "";
    public int Caret { get; private set; }
    public (int Start, int End) Selection => (Math.Min(anchor, Caret), Math.Max(anchor, Caret));
    public string Selected => Text[Selection.Start..Selection.End];

    public void MoveTo(int index, bool selects)
    {
        Caret = Math.Clamp(index, 0, Text.Length);
        if (!selects)
            anchor = Caret;
    }

    public void SelectAll() => (anchor, Caret) = (0, Text.Length);

    /// <summary>Takes the place of the selection.</summary>
    public void Insert(string piece)
    {
        var (start, end) = Selection;
        Text = string.Concat(Text.AsSpan(0, start), piece, Text.AsSpan(end));
        MoveTo(start + piece.Length, selects: false);
    }

    /// <summary>Removes the selection, or else one letter before or behind the caret.</summary>
    public void Erase(bool ahead)
    {
        if (Selected.Length == 0)
            Caret = Beside(ahead);
        Insert("");
    }

    /// <summary>The place one letter further.</summary>
    public int Beside(bool ahead)
    {
        if (ahead)
            return Caret + StringInfo.GetNextTextElementLength(Text, Caret);
        var at = 0;
        for (var next = 0; next < Caret; next += StringInfo.GetNextTextElementLength(Text, next))
            at = next;
        return at;
    }

    /// <summary>Another text from outside: the caret stays with what stood behind it, or else before it.</summary>
    public void Replace(string text)
    {
        var behind = Text[Caret..];
        var caret = text.EndsWith(behind, StringComparison.Ordinal) ? text.Length - behind.Length : Math.Min(Caret, text.Length);
        Text = text;
        MoveTo(caret, selects: false);
    }
}
