/*
 * Turns presses, drags and typed keys into changes of the edited text and draws the result. Type
 * sends each key to Press and other input to Insert; a change of the text ends in Report, which
 * redraws and then tells listeners, while a mere move of the caret ends in Show. Text still being
 * composed stays out of the edited text and is only mixed into the label. While the field has
 * focus, Blinking runs each frame to blink the cursor and place the input window.
 */
using System.Numerics;
using R3;

namespace Engine;

public partial class TextInput
{
    /// <summary>
    /// While this is not empty the label holds more characters than the edited text, so indices
    /// behind the caret differ between the two.
    /// </summary>
    private string composition = "";

    protected override void PointerDown(PointerEvent e)
    {
        if (!Interactable || !Group.Allows(Object))
            return;
        Focus();
        // Has to follow Focus, which puts the caret at the end of the text when the field gains
        // focus.
        edited.MoveTo(IndexAt(e.World), selects: false);
        Show();
    }

    protected override void Dragged(PointerEvent e)
    {
        if (!IsFocused || composition.Length > 0)
            return;
        edited.MoveTo(IndexAt(e.World), selects: true);
        Show();
    }

    /// <summary>A press anywhere else ends the edit, before whatever it hits hears of it.</summary>
    internal void LeaveFor(Hit hit)
    {
        if (!hit.IsWithin(Object))
            Blur();
    }

    /// <summary>Takes what the keyboard brought in this frame.</summary>
    internal void Type(Input input)
    {
        foreach (var typed in input.Typed)
        {
            // Asked again for each item, because Enter can end the edit halfway; what was typed
            // after it is dropped.
            if (!IsFocused)
                return;
            if (typed.Key is { } key)
                Press(key, typed.Selects);
            else
                Insert(typed.Text);
        }
        if (!IsFocused || composition == input.Composition)
            return;
        composition = input.Composition;
        Show();
    }

    private void Press(Key key, bool selects)
    {
        // Decides at the end between Report and Show. The cases that return leave both to Insert
        // or Blur.
        var before = edited.Text;
        switch (key)
        {
            case Key.Enter when Lines: Insert("\n"); return;
            case Key.Enter: Blur(); return;
            case Key.Backspace: edited.Erase(ahead: false); break;
            case Key.Delete: edited.Erase(ahead: true); break;
            case Key.Left or Key.Right: Step(key == Key.Right, selects); break;
            case Key.Up or Key.Down: edited.MoveTo(Above(key == Key.Up ? -1 : 1), selects); break;
            case Key.Home: edited.MoveTo(label.Layout.IndexAt(float.MinValue, Middle(edited.Caret)), selects); break;
            case Key.End: edited.MoveTo(label.Layout.IndexAt(float.MaxValue, Middle(edited.Caret)), selects); break;
            case Key.SelectAll: edited.SelectAll(); break;
            case Key.Copy or Key.Cut when edited.Selected.Length > 0:
                Run.Input.Clipboard = edited.Selected;
                // Goes straight to the edited text, since the Insert below gives up on an empty
                // piece before it replaces the selection.
                if (key == Key.Cut)
                    edited.Insert("");
                break;
            case Key.Paste: Insert(Run.Input.Clipboard); return;
        }
        if (edited.Text != before)
            Report();
        else
            Show();
    }

    /// <summary>
    /// Without selecting, an arrow first collapses a selection to its edge: from 2 to 5, right
    /// lands on 5 and left on 2.
    /// </summary>
    private void Step(bool ahead, bool selects)
    {
        var (start, end) = edited.Selection;
        edited.MoveTo(selects || start == end ? edited.Beside(ahead) : ahead ? end : start, selects);
    }

    /// <summary>
    /// Aims at the middle of the neighbouring line. With a height of 20, going up from the top line
    /// gives 10 - 20 = -10, hence index 0; going below the last line gives the end of the text.
    /// </summary>
    private int Above(int lines)
    {
        var caret = label.Layout.CaretAt(edited.Caret);
        var y = Middle(edited.Caret) + lines * caret.Height;
        return y < 0 ? 0 : y > label.Layout.CaretAt(edited.Text.Length).Top + caret.Height ? edited.Text.Length : label.Layout.IndexAt(caret.X, y);
    }

    private float Middle(int index) => label.Layout.CaretAt(index) is var caret ? caret.Top + caret.Height / 2 : 0;

    private void Insert(string piece)
    {
        var clean = string.Concat(piece.Select(Clean).Where(IsAllowed));
        if (Limit > 0)
        {
            // The selection is about to be replaced, so it counts as free: a limit of 10 with 8
            // units, 3 of them selected, leaves 5. Text set by code may exceed the limit, hence
            // the floor of 0.
            var room = Math.Max(0, Limit - (edited.Text.Length - edited.Selected.Length));
            // A cut between the halves of a surrogate pair would leave a broken character, so the
            // first half goes too.
            if (clean.Length > room)
                clean = clean[..(room > 0 && char.IsHighSurrogate(clean[room - 1]) ? room - 1 : room)];
        }
        if (clean.Length == 0)
            return;
        edited.Insert(clean);
        Report();
    }

    /// <summary>
    /// Full-width forms lie 0xFEE0 above ASCII, so U+FF21 becomes U+0041, "A". Runs before
    /// IsAllowed, which would refuse them.
    /// </summary>
    private char Clean(char letter) => Allowed != AllowedText.Any && letter is >= '\uFF01' and <= '\uFF5E' ? (char)(letter - 0xFEE0) : letter;

    private bool IsAllowed(char letter) => Allowed switch
    {
        AllowedText.Digits => char.IsAsciiDigit(letter),
        AllowedText.Alphanumeric => char.IsAsciiLetterOrDigit(letter),
        _ => !char.IsControl(letter) || (Lines && letter == '\n'),
    };

    private void Report()
    {
        Show();
        // A template that is being built has nobody to tell.
        if (Object?.Scene is null)
            return;
        Changed?.Invoke();
        // Reads Text afresh, so that a replacement made by Changed is what the stream gets.
        changes?.OnNext(Text);
    }

    // Looks

    private void Show()
    {
        if (!IsCreated)
            return;
        var (text, caret) = (edited.Text, edited.Caret);
        label.Text = composition.Length > 0 ? text.Insert(caret, composition) : text;
        if (hint.Exists())
            hint.Object.Active = label.Text.Length == 0;
        if (focusMark.Exists())
            focusMark.Active = IsFocused;
        // A field without focus gets no cursor made for it, but an existing one must still be told
        // to hide.
        if (!IsFocused && label.Object.Get<TextCursor>() is null)
            return;
        var cursor = label.GetOrAdd<TextCursor>();
        cursor.Touchable = false;
        // During composition the selection shrinks to the caret and the last range covers the
        // composed part: caret 3 with 2 letters gives 3 to 5.
        cursor.Show(IsFocused, caret + (composition.Length > 0 ? Run.Input.CompositionCursor : 0),
            composition.Length > 0 ? (caret, caret) : edited.Selection, (caret, caret + composition.Length));
        KeepInSight(cursor.Caret);
    }

    /// <summary>Moves the text behind its frame until the caret can be seen.</summary>
    private void KeepInSight(Caret caret)
    {
        var (room, moved) = (label.Place.Parent!.Size, label.Place.Offset);
        if (!IsFocused)
        {
            label.Place.Offset = Vector2.Zero;
            return;
        }
        if (Lines)
        {
            // The smallest shift that shows the caret's lower edge: top 90, height 20 and room 80
            // give 30. The inner Max below keeps Clamp's bounds in order when a line is taller
            // than the frame.
            var least = Math.Max(0, caret.Top + caret.Height - room.Y);
            label.Place.OffsetY = Math.Clamp(moved.Y, least, Math.Max(least, caret.Top));
        }
        else
        {
            var end = label.Layout.CaretAt(label.Text.Length).X;
            var most = Math.Max(-caret.X, room.X - caret.X - 2);
            // Shifts no further than the caret needs, then closes any gap at the right after text
            // was deleted: room 100 and end 120 allow at most 22 to the left.
            label.Place.OffsetX = Math.Max(Math.Clamp(moved.X, -caret.X, most), Math.Min(0, room.X - end - 2));
        }
    }

    /// <summary>Tells the window each frame, for the field may move with a popup.</summary>
    private void ShowPlace()
    {
        if (Hit.CameraOf(Object) is not { } camera)
            return;
        var caret = label.GetOrAdd<TextCursor>().Caret;
        var area = label.Place.Rectangle;
        // The layout measures down from the top while the rectangle's Y grows upwards, so the
        // caret's top and height are subtracted.
        var low = camera.ToPixels(label.Place.ToWorld(new Vector2(area.X + caret.X, area.Top - caret.Top - caret.Height)));
        var high = camera.ToPixels(label.Place.ToWorld(new Vector2(area.X + caret.X, area.Top - caret.Top)));
        Run.Input.TextArea = new Rectangle(low.X, low.Y, 1, high.Y - low.Y);
    }

    private int IndexAt(Vector2 world)
    {
        var area = label.Place.Rectangle;
        var at = label.Place.FromWorld(world);
        return label.Layout.IndexAt(at.X - area.X, area.Top - at.Y);
    }

    private sealed class Blinking(TextInput input) : IFrameRunnerWorkItem
    {
        public bool MoveNext(long frame)
        {
            // Returning false takes this off the frame runner; Focus registers a new one for the
            // next edit.
            if (!input.IsFocused)
                return false;
            input.label.GetOrAdd<TextCursor>().Blink();
            input.ShowPlace();
            return true;
        }
    }
}
