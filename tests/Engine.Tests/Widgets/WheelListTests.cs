using System.Numerics;
using R3;
using Xunit;

namespace Engine.Tests.Widgets;

public sealed class WheelListTests : WidgetTest
{
    public sealed class Cell : WheelCell<string>
    {
        public float Position { get; private set; }
        public string Entry { get; private set; } = "";
        public override void UpdatePosition(float position) => Position = position;
        public override void UpdateContent(string entry) => Entry = entry;
    }

    /// <summary>
    /// Gives the generic list a plain type that the markup can name as a component.
    /// </summary>
    public sealed class Wheel : WheelList<string>;

    private readonly List<int> chosen = [];

    private Wheel Show(string attributes = "")
    {
        // The second argument, though empty, picks the method of the base class. With one argument
        // this method would call itself.
        Show($"<object name='wheel' component='{typeof(Wheel).FullName}' size='200 300' visible='3' {attributes}>"
            + $"<image field='cell' component='{typeof(Cell).FullName}' size='200 100'/></object>", "");
        Assert.Empty(Log);
        var wheel = Find<Wheel>("wheel");
        wheel.Selections.Subscribe(chosen.Add);
        wheel.Entries = [.. Enumerable.Range(0, 100).Select(static number => number.ToString())];
        return wheel;
    }

    private static string Shown(Wheel wheel) => string.Join(' ',
        from cell in wheel.Object.GetAllBelow<Cell>()
        where cell.Position is >= 0 and <= 1
        orderby cell.Position
        select $"{cell.Entry}@{cell.Position:0.00}");

    /// <summary>
    /// Each of three cells takes a third, so the middles lie at 1/6, 1/2 and 5/6. A time of 0 jumps
    /// at once, while half a second is still under way after 10 frames and over after 16.
    /// </summary>
    [Fact]
    public void A_few_cells_show_the_entries_around_the_middle()
    {
        var wheel = Show();
        wheel.ScrollTo(50, 0);
        Assert.Equal("49@0.17 50@0.50 51@0.83", Shown(wheel));
        Assert.Equal([50], chosen);
        Assert.True(wheel.Object.GetAllBelow<Cell>(inactiveToo: true).Count <= 6);
        wheel.ScrollTo(60, 0.5f);
        Frames(10);
        Assert.NotEqual("59@0.17 60@0.50 61@0.83", Shown(wheel));
        Frames(6);
        Assert.Equal("59@0.17 60@0.50 61@0.83", Shown(wheel));
        wheel.ScrollTo(0, 0);
        Assert.Equal("0@0.50 1@0.83", Shown(wheel));
        Assert.Equal([50, 60, 0], chosen);
    }

    [Fact]
    public void It_follows_the_finger_and_stops_at_an_entry()
    {
        var wheel = Show();
        wheel.ScrollTo(10, 0);
        // A way of 180 over cells of 100 is 1.8 entries, so the wheel settles on the nearest one,
        // 12.
        Hand.Drag(wheel, new Vector2(0, 180));
        Frames(40);
        Assert.Equal("11@0.17 12@0.50 13@0.83", Shown(wheel));
        Hand.Flick(wheel, new Vector2(0, 120));
        Assert.True(wheel.Selected > 13);
        Frames(60);
        Assert.Equal(wheel.Selected, int.Parse(Shown(wheel).Split(' ')[1].Split('@')[0]));
        Assert.Equal(0, Run.Current.Animate.Count);
        var next = wheel.Selected + 1;
        // This point lies 100 below the middle, on the next cell, and a tap there selects it.
        Run.Input.Down(new Vector2(667, 275));
        Run.Input.Up(new Vector2(667, 275));
        Frames(40);
        Assert.Equal(next, wheel.Selected);
    }

    [Fact]
    public void An_endless_one_takes_the_shorter_way_round()
    {
        var wheel = Show("loop='true'");
        wheel.ScrollTo(1, 0);
        // Backwards it is three steps, by way of 0 and 99, against 97 forwards. Seeing 99 on the
        // way proves the direction.
        wheel.ScrollTo(98, 0.3f);
        Frames(5);
        Assert.Contains(" 99@", " " + Shown(wheel));
        Frames(10);
        Assert.Equal("97@0.17 98@0.50 99@0.83", Shown(wheel));
    }
}
