using System.Numerics;

namespace Engine;

/// <summary>The keys that the game and its text fields know.</summary>
public enum Key { Back, Enter, Backspace, Delete, Left, Right, Home, End, SelectAll, Copy, Cut, Paste, Up, Down }

/// <summary>A key or a piece of finished text, in the order in which they came.</summary>
internal readonly record struct Typed(Key? Key, bool Selects, string Text);

/// <summary>The keyboard: keys, finished text, and what an input method is still composing.</summary>
public sealed partial class Input
{
    private readonly HashSet<Key> keys = [];
    private readonly HashSet<Key> keysFed = [];
    private readonly List<Typed> typed = [];
    private readonly List<Typed> typedFed = [];
    private string clipboard = "";

    /// <summary>Whether the key went down in this frame.</summary>
    public bool WentDown(Key key) => keys.Contains(key);

    /// <param name="key">What the key means, with the system's own shortcuts.</param>
    /// <param name="repeated">The key is held and the system repeats it: it moves the caret on, but did not go down again.</param>
    /// <param name="selects">Shift is held: the caret takes the selection along.</param>
    public void Press(Key key, bool repeated = false, bool selects = false)
    {
        // A player who composes a text takes it back with the same key.
        if (Composition.Length > 0)
            return;
        typedFed.Add(new Typed(key, selects, ""));
        if (!repeated)
            keysFed.Add(key);
    }

    /// <summary>Finished text from the keyboard or an input method.</summary>
    public void Type(string text)
    {
        Compose("", 0);
        typedFed.Add(new Typed(null, false, text));
    }

    /// <summary>Text that an input method is still composing, with its cursor; empty when it ends.</summary>
    public void Compose(string text, int cursor) => (Composition, CompositionCursor) = (text, Math.Clamp(cursor, 0, text.Length));

    internal string Composition { get; private set; } = "";
    internal int CompositionCursor { get; private set; }

    /// <summary>Letters and keys that were typed in this frame.</summary>
    internal List<Typed> Typed => typed;

    /// <summary>Where text is being entered, in screen pixels; null while no field has the focus. The window shows the
    /// input method there.</summary>
    public Rectangle? TextArea { get; internal set; }

    /// <summary>The text that fields cut, copy and paste. A window ties it to the system's.</summary>
    public string Clipboard
    {
        get => ReadClipboard?.Invoke() ?? clipboard;
        set
        {
            clipboard = value;
            WriteClipboard?.Invoke(value);
        }
    }

    internal Func<string>? ReadClipboard { get; set; }
    internal Action<string>? WriteClipboard { get; set; }

    private void StepKeys()
    {
        keys.Clear();
        keys.UnionWith(keysFed);
        keysFed.Clear();
        typed.Clear();
        typed.AddRange(typedFed);
        typedFed.Clear();
    }
}
