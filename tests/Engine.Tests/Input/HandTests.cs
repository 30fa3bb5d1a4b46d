/*
 * Checks the Hand that other tests touch the screen with: what it says when something is in the
 * way, and how it waits, looks for a free spot and scrolls. Each test builds its screen from
 * markup with Show and finds the objects by name; Hand runs the frames it needs by itself.
 */
using Engine.Tests.Widgets;
using R3;
using Xunit;

namespace Engine.Tests.Input;

public sealed class HandTests : WidgetTest
{
    /// <summary>
    /// Each row puts one obstacle in the way, so the message must name that one. The last expects
    /// the full path of what lies on top.
    /// </summary>
    [Theory]
    [InlineData("", "'ok' does not exist")]
    [InlineData("<button name='ok' active='false' size='100'/>", "ok is not active")]
    [InlineData("<button name='ok' interactable='false' size='100'/>", "ok is not interactable")]
    [InlineData("<group interactable='false'><button name='ok' size='100'/></group>", "ok is locked by a group around it")]
    [InlineData("<group name='popup' alpha='0'><button name='ok' size='100'/></group>", "ok can't be seen, because the group of popup has alpha 0")]
    [InlineData("<button name='ok' size='100' offset='2000 0'/>", "ok lies outside the screen")]
    [InlineData("<button name='ok' size='100'/><object name='menu'><toucharea name='veil' size='1000'/></object>", "ok is covered by object/canvas/menu/veil")]
    public void It_says_what_keeps_it_from_touching(string elements, string expected)
    {
        Show(elements);
        var error = Assert.Throws<HandException>(() => Hand.Tap("ok"));
        Assert.Contains(expected, error.Message);
    }

    [Fact]
    public void What_flies_past_covers_nothing()
    {
        // The particles are drawn after the button and are ten times its size, yet the tap must
        // reach it. An obstacle would make Tap throw.
        Show("<button name='ok' size='100'/><particles size='1000' loop='true' rate='30'><particles size='1000'/></particles>");
        Hand.Tap("ok");
    }

    [Fact]
    public void It_waits_for_what_comes_and_finds_a_free_corner()
    {
        // The image covers -50 to 150 across and -100 to 100 up and down, so the button's middle
        // is hidden while its left side and its edges stay free.
        Show("<button name='ok' size='300'/><image size='200' offset='50 0'/>");
        var button = Find<Button>("ok");
        var clicks = 0;
        button.Clicks.Subscribe(_ => clicks++);
        button.Object.Active = false;
        Run.Pointers.Enabled = false;
        // Both waits hang on the button and run on although it is hidden. Tap has to last beyond
        // 0.5 s, when the pointers are enabled again.
        button.After(0.3f, () => button.Object.Active = true);
        button.After(0.5f, static () => Run.Pointers.Enabled = true);
        Hand.Tap("object/ok");
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void It_scrolls_to_rows_that_are_switched_off_out_there()
    {
        // Forty rows of 100 in a view of 300, with the buttons from row 4 on switched off.
        var rows = Enumerable.Range(0, 40).Select(static i => $"<object size='200 100'><button name='row{i}' size='200 90' active='{i < 4}'/></object>");
        Show($"<scrollview size='200 300'>{string.Concat(rows)}</scrollview>");
        var row = Find<Button>("row30");
        row.Object.Parent!.GetOrAdd<PointerTarget>();
        Hand.ScrollTo("row30");
        // Switched on after the scrolling, so ScrollTo had to find the row by an inactive button.
        // The tap then succeeds if the row has come into view.
        row.Object.Active = true;
        Hand.Tap("row30");
    }
}
