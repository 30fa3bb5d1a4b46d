/*
 * Checks what a text field makes of typing, keys, compositions and taps. Field builds a centred
 * field and a button 200 below it, so that a tap on the button can end an edit. Input goes in
 * through Hand or Run.Input; where it goes through Run.Input, a frame has to pass before the
 * field's text is read. Shown reads what the player sees, which differs from Text while the
 * placeholder or a composition is visible.
 */
using System.Numerics;
using R3;
using Xunit;

namespace Engine.Tests.Widgets;

public sealed class TextInputTests : WidgetTest
{
    private TextInput Field(string attributes = "")
    {
        Show($"<textinput name='field' style='field' placeholder='名前' size='300 50' {attributes}/><button name='ok' size='100' offset='0 -200'/>");
        Assert.Empty(Log);
        return Find<TextInput>("field");
    }

    /// <summary>
    /// Inactive labels are left out, so the placeholder counts while it is shown and the text once
    /// there is some.
    /// </summary>
    private static string Shown(TextInput field) => string.Concat(field.Object.GetAllBelow<Label>().Select(static label => label.Text));

    [Fact]
    public void What_is_typed_goes_to_the_field_that_was_tapped()
    {
        var field = Field();
        Hand.Type("lost");
        Assert.Equal((null, "名前"), (Run.Input.TextArea, Shown(field)));
        Hand.Type(field, "ab");
        Assert.Equal(("ab", "ab"), (field.Text, Shown(field)));
        // The field is 300 wide with margins of 10, so its label reaches 140 to either side of
        // 667. The caret stands behind two letters and so at least 10 from the left edge.
        Assert.InRange(Run.Input.TextArea!.Value.X, 667 - 140 + 10, 667 + 140);
        Hand.Tap("ok");
        Assert.False(field.IsFocused);
        Assert.Null(Run.Input.TextArea);
        Hand.Type("lost");
        Assert.Equal("ab", field.Text);
    }

    /// <summary>
    /// The button can be pressed only after the handler of Ends has trimmed the text and enabled
    /// it. Press and release come without a frame between them, so a late end of the edit would
    /// lose the click.
    /// </summary>
    [Fact]
    public void The_edit_ends_before_the_button_hears_of_the_press_that_ended_it()
    {
        var field = Field();
        var (button, sent) = (Find<Button>("ok"), new List<string>());
        button.Interactable = false;
        field.Ends.Subscribe(text =>
        {
            field.Text = text.Trim('　');
            button.Interactable = field.Text.Length > 0;
        });
        button.Clicks.Subscribe(_ => sent.Add(field.Text));
        Hand.Type(field, "　花子");
        var place = new Vector2(667, 175);
        Run.Input.Down(place);
        Run.Input.Up(place);
        Frames(2);
        Assert.Equal(["花子"], sent);
    }

    /// <summary>
    /// Left and Backspace remove か with its combining mark, and Delete removes the whole joined
    /// emoji. This leaves "abz", with the caret at the front for "&lt;". Keys and typed text are
    /// queued together before a single frame, so mixing up their order would change the result.
    /// </summary>
    [Fact]
    public void Keys_edit_whole_letters_at_the_caret_in_the_order_typed()
    {
        var field = Field();
        Hand.Type(field, "a👩‍🎤か\u3099z");
        void Press(params ReadOnlySpan<Key> keys)
        {
            foreach (var key in keys)
                Run.Input.Press(key, repeated: true);
        }
        Press(Key.Left, Key.Backspace);
        Run.Input.Type("b");
        Press(Key.Left, Key.Left, Key.Delete, Key.Home);
        Run.Input.Type("<");
        Frames(1);
        Assert.Equal("<abz", field.Text);
        // Selects "abz" from behind "<" to the end. Cutting it and pasting twice gives "<abzabz".
        Run.Input.Press(Key.End, selects: true);
        Press(Key.Cut, Key.Paste, Key.Paste);
        Frames(1);
        Assert.Equal("<abzabz", field.Text);
        Press(Key.SelectAll);
        Hand.Type("neu");
        Assert.Equal("neu", field.Text);
    }

    [Fact]
    public void What_is_being_composed_shows_at_the_caret_and_is_no_text_yet()
    {
        var field = Field("text='東市'");
        Hand.Tap(field);
        Run.Input.Press(Key.End);
        Run.Input.Press(Key.Left);
        Frames(1);
        Run.Input.Compose("きょう", 3);
        Frames(1);
        Assert.Equal(("東市", "東きょう市"), (field.Text, Shown(field)));
        // While something is composed this key takes no letter from the text, as the later checks
        // show.
        Run.Input.Press(Key.Backspace);
        // Code that replaces the text meanwhile leaves the composition alone.
        field.Text = "大東市";
        Assert.Equal("大東きょう市", Shown(field));
        // Typed text replaces the composition at the caret, which has moved along with 東 in the
        // new text.
        Run.Input.Type("京");
        Frames(1);
        Assert.Equal(("大東京市", "大東京市"), (field.Text, Shown(field)));
        Run.Input.Compose("と", 1);
        Frames(1);
        // Leaving the field keeps an unfinished composition as text.
        Hand.Tap("ok");
        Assert.Equal("大東京と市", field.Text);
    }

    /// <summary>
    /// The handler sets Text from within Changes. After "♥x" the caret must stand behind x, at 3.
    /// If it still counted the heart it would stand at 4, and y would land behind c.
    /// </summary>
    [Fact]
    public void Code_that_cleans_the_text_while_it_is_typed_keeps_the_caret_in_place()
    {
        var field = Field("text='abcd'");
        field.Changes.Subscribe(text => field.Text = text.Replace("♥", ""));
        Hand.Tap(field);
        Run.Input.Press(Key.End);
        Run.Input.Press(Key.Left);
        Run.Input.Press(Key.Left);
        Run.Input.Type("♥x");
        Run.Input.Type("♥");
        Run.Input.Type("y");
        Frames(1);
        Assert.Equal("abxycd", field.Text);
    }

    /// <summary>
    /// The limit counts UTF-16 units but splits no letter: the emoji needs two where one is left,
    /// so it stays out entirely. Full-width digits and letters come in as their plain forms. Line
    /// ends and tabs are dropped, unless lines are allowed, where "\r\n" becomes "\n".
    /// </summary>
    [Theory]
    [InlineData("limit='3'", "ab👩", "ab")]
    [InlineData("limit='3'", "abcd", "abc")]
    [InlineData("allowed='Digits'", "１2a3-", "123")]
    [InlineData("allowed='Alphanumeric'", "Ａb 1あ", "Ab1")]
    [InlineData("", "a\r\nb\t", "ab")]
    [InlineData("lines='true'", "a\r\nb", "a\nb")]
    public void Only_what_is_allowed_comes_in(string attributes, string typed, string expected)
    {
        var field = Field(attributes);
        Hand.Type(field, typed);
        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void Enter_ends_the_edit_or_begins_a_line_and_a_hidden_field_ends_too()
    {
        var field = Field();
        var ends = new List<string>();
        field.Ends.Subscribe(ends.Add);
        Hand.Type(field, "a");
        Hand.Press(Key.Enter);
        field.Lines = true;
        Hand.Type(field, "b");
        Hand.Press(Key.Enter);
        Hand.Type("c");
        // Hiding the field ends the edit at once, without a frame, and hands over the text with
        // its line break.
        field.Object.Active = false;
        Assert.Equal(["a", "ab\nc"], ends);
        Frames(1);
        Assert.Equal(0, Run.Current.Animate.Count);
    }

    [Fact]
    public void A_long_text_moves_so_that_the_caret_is_seen()
    {
        var field = Field();
        Hand.Type(field, new string('あ', 60));
        // The theme puts the label before the hint, so the first one holds the text.
        var label = field.Object.GetAllBelow<Label>()[0];
        Assert.InRange(label.Place.Offset.X, -2000, -800);
        Run.Input.Press(Key.Home);
        Frames(1);
        Assert.Equal(0, label.Place.Offset.X);
    }
}
