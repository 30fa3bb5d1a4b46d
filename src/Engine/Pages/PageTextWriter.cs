using System.Text;

namespace Engine;

/// <summary>Turns the text of a page into the engine's own markup, with the blanks that HTML means.</summary>
internal sealed class PageTextWriter
{
    /// <summary>Keeps what looks like markup from being taken for it, without being seen.</summary>
    private const char Joiner = '\u2060';

    /// <summary>In one paragraph.</summary>
    private const int MostLinks = 200;

    private readonly StringBuilder text = new();
    private readonly List<PageTextLink> links = [];
    private readonly Stack<(int Start, string Address)> open = [];
    private char last = '\n';
    private bool isBlank;
    private bool isBroken;
    private bool hasLetters;
    private int unread;

    public void Write(string words)
    {
        foreach (var letter in words)
        {
            if (letter is ' ' or '\n' or '\t' or '\r' or '\f')
            {
                isBlank = true;
                isBroken |= letter == '\n';
                continue;
            }
            // Lines of Japanese text are broken in the source without meaning a blank.
            if (isBlank && last != '\n' && !(isBroken && IsWide(last) && IsWide(letter)))
                Add(' ');
            (isBlank, isBroken, hasLetters) = (false, false, true);
            Add(letter);
            if (letter is '<' or '\\')
                text.Append(Joiner);
        }
    }

    public void Break()
    {
        (isBlank, isBroken) = (false, false);
        Add('\n');
    }

    public void Begin((string Start, string End) tags, string address)
    {
        // A blank before an element stands outside of it.
        if (isBlank && last != '\n' && !isBroken)
            Add(' ');
        isBlank &= isBroken;
        text.Append(tags.Start);
        open.Push((text.Length, address));
        unread = text.Length;
    }

    /// <summary>Sets a reading over what was written since the element around it began.</summary>
    public void Read(string reading)
    {
        reading = reading.Trim();
        var letters = text.Length - unread;
        if (letters > 0 && reading.Length is > 0 and < 100)
            text.Append($"<style=S{letters}P{reading.Length}>{reading}</style>");
        unread = text.Length;
    }

    public void End((string Start, string End) tags)
    {
        var (start, address) = open.Pop();
        if (address.Length > 0 && text.Length > start && links.Count < MostLinks)
            links.Add(new PageTextLink(start, text.Length, address));
        text.Append(tags.End);
    }

    /// <summary>The text that was written, or null if nothing of it can be seen.</summary>
    public PageText? Take()
    {
        var taken = hasLetters ? new PageText(text.ToString().TrimEnd('\n'), [.. links]) : null;
        text.Clear();
        links.Clear();
        (last, isBlank, isBroken, hasLetters) = ('\n', false, false, false);
        return taken;
    }

    private void Add(char letter)
    {
        text.Append(letter);
        last = letter;
    }

    private static bool IsWide(char letter) => letter is >= '\u2E80' and not (>= '\uD800' and <= '\uF8FF');
}
