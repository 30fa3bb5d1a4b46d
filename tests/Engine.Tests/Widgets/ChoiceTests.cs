/*
 * Checks sliders, toggles and dropdowns, whose values are changed by code, by finger, or by new
 * bounds and options. A test shows markup, lets `Follow` collect the reported values in a list,
 * makes a row of changes and compares the whole list at the end. That way a report too many is
 * found as surely as one that is absent.
 */
using System.Numerics;
using R3;
using Xunit;

namespace Engine.Tests.Widgets;

/// <summary>Widgets that hold a value: it is reported first as it is, then at each change, whoever makes it.</summary>
public sealed class ChoiceTests : WidgetTest
{
    /// <summary>
    /// Counts the calls that markup makes through `changed="Count"`; the method takes no argument,
    /// so the new value is not passed on.
    /// </summary>
    public sealed class Listener : Component
    {
        public int Calls;
        private void Count() => Calls++;
    }

    /// <summary>
    /// The list is filled further after this returns. Its first entry is the value at the time of
    /// subscribing.
    /// </summary>
    private static List<T> Follow<T>(Observable<T> values)
    {
        var seen = new List<T>();
        values.Subscribe(seen.Add);
        return seen;
    }

    [Fact]
    public void A_slider_keeps_its_value_within_its_bounds_and_reports_changes_only()
    {
        Show("<slider name='s' style='plain' value='5' wholeNumbers='true' maximum='8' size='300 40'/>");
        var slider = Find<Slider>("s");
        var seen = Follow(slider.Values);
        // Step by step: 5 is no change, 5.4 rounds to 5, and 12 is held at 8. The maximum of 3
        // pulls the value down, and raising it to 10 does not bring the old value back. Adding 1
        // gives 4, the minimum lifts it to 6, and NaN is ignored.
        slider.Value = 5;
        slider.Value = 5.4f;
        slider.Value = 12;
        slider.Maximum = 3;
        slider.Maximum = 10;
        slider.Value += 1;
        slider.Minimum = 6;
        slider.Value = float.NaN;
        Assert.Equal([5, 8, 3, 4, 6], seen);
        // The value 6 is now the minimum, so the handle of the copy stands at the left end, where
        // its anchor is 0.
        Assert.Equal(1, slider.Copy(slider.Object.Parent).Handle!.Place.AnchorMin.X + 1);
    }

    [Fact]
    public void A_slider_follows_the_finger_and_tells_when_it_is_let_go()
    {
        Show("<slider name='s' style='plain' maximum='100' wholeNumbers='true' size='240 40'/>");
        var slider = Find<Slider>("s");
        var released = 0;
        slider.Ups.Subscribe(_ => released++);
        // Moving by 50 changes the value by 25 of 100, so the handle's way is about 200 long and
        // not the full 240 of the slider.
        Hand.Drag(slider.Handle!, new Vector2(50, 0));
        Assert.Equal((25, 1), (slider.Value, released));
        // A tap in the middle brings the handle there, which gives 50.
        Hand.Tap(slider);
        Assert.Equal(50, slider.Value);
        slider.Interactable = false;
        Hand.Drag(slider.Handle!, new Vector2(50, 0));
        Assert.Equal(50, slider.Value);
    }

    [Fact]
    public void One_toggle_of_a_group_is_on_and_is_left_only_for_another()
    {
        var root = Show("""
            <togglegroup name="kinds">
              <toggle name="a" style="check" text="A" size="90 40" offset="-100 0" changed="Count"/>
              <toggle name="b" style="check" text="B" size="90 40" offset="100 0"/>
            </togglegroup>
            """, typeof(Listener).FullName!);
        var (group, a, b) = (Find<ToggleGroup>("kinds"), Find<Toggle>("a"), Find<Toggle>("b"));
        // Nothing in the markup is switched on, so the group has chosen its first toggle itself.
        Assert.Equal("A", group.Chosen!.Text);
        var seen = Follow(a.Values);
        // Neither this nor the tap on the toggle that is already on changes anything: one in a
        // group cannot be switched off by itself. The tap on the other one does it.
        a.On = true;
        Hand.Tap("a");
        Hand.Tap("b");
        Assert.Equal([true, false], seen);
        Assert.Equal("B", group.Chosen!.Text);
        Assert.Equal((false, true), (a.Mark!.Active, b.Mark!.Active));
        // The group's own first choice is a change too.
        Assert.Equal(2, root.Get<Listener>()!.Calls);
    }

    [Fact]
    public void A_dropdown_offers_its_options_and_keeps_to_them()
    {
        // The image lies over the dropdown, but it is not touchable, so the taps reach what is
        // beneath.
        Show("""
            <dropdown name="d" style="plain" size="200 50" value="1">
              <list of="options"><item value="one"/><item value="two"/><item value="three"/></list>
            </dropdown>
            <image size="1300 700" touchable="false"/>
            """);
        Assert.Empty(Log);
        var dropdown = Find<Dropdown>("d");
        var seen = Follow(dropdown.Values);
        Assert.Equal("two", dropdown.Text);
        Hand.Tap(dropdown);
        Assert.True(dropdown.IsOpen);
        Hand.Tap("three");
        Assert.Equal((false, "three"), (dropdown.IsOpen, dropdown.Text));
        // Two options leave 1 as the highest index, so the value falls from 2 to 1 and setting it
        // to 1 reports nothing. With no options it is 0 and the text is empty.
        dropdown.Options = ["x", "y"];
        dropdown.Value = 1;
        dropdown.Options = [];
        Assert.Equal([1, 2, 1, 0], seen);
        Assert.Equal("", dropdown.Text);
        Hand.Tap(dropdown);
        // A dropdown without options still opens, and a tap beside the list closes it without a
        // choice.
        Hand.Tap("Outside");
        Assert.False(dropdown.IsOpen);
    }

    [Fact]
    public void A_dropdown_at_the_lower_edge_opens_upwards()
    {
        Show("<dropdown name='d' style='plain' size='200 50' at='bottom' options='one two'/>");
        var (dropdown, list) = (Find<Dropdown>("d"), Find<Dropdown>("d").List!.Place);
        // Read while the list is closed, this is its usual place below. For opening upwards the
        // offset changes its sign, and closing must put it back.
        var below = list.OffsetY;
        Hand.Tap(dropdown);
        Assert.Equal(-below, list.OffsetY);
        Hand.Tap("two");
        Assert.Equal(("two", below), (dropdown.Text, list.OffsetY));
    }
}
