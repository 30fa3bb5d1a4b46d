/*
 * Checks four small widgets: a badge, a press that is a tap or a long press, messages in turn, and
 * an effect that removes itself. Each test opens its widget from markup, drives it by calls,
 * touches or frames, and reads the result.
 */
using System.Numerics;
using BRIO;
using BRIO.Menu;
using Engine;
using Quill;
using Xunit;

namespace Game.Tests.Framework.Widgets;

public sealed class SmallWidgetTests : WidgetTest
{
    [Theory]
    [InlineData(100, "99+", true)]
    [InlineData(99, "99", true)]
    [InlineData(0, "0", false)]
    [InlineData(-3, "0", false)]
    public void A_badge_counts_to_99(int number, string text, bool isShown)
    {
        // Numbers of 0 and below hide the badge, so its label has to be searched among inactive
        // objects too.
        var badge = Open<BadgeIcon>("<object component='BRIO.BadgeIcon'><object name='badge' field='badgeObj'><label field='badgeNumText'/></object></object>");
        badge.SetBadgeNum(number);
        Assert.Equal((text, isShown), (badge.Object.GetBelow<Label>(inactiveToo: true)!.Text, Find("badge").Active));
    }

    /// <summary>
    /// Half a second is 15 frames: 5 make a tap and 20 a long press. A finger may stray by 9 but
    /// not by 11, which ends the press without either callback.
    /// </summary>
    [Theory]
    [InlineData(0, 5, "click")]
    [InlineData(0, 20, "long")]
    [InlineData(9, 20, "long")]
    [InlineData(11, 20, "")]
    [InlineData(11, 5, "")]
    public void A_press_is_a_tap_a_long_press_or_neither(int way, int frames, string expected)
    {
        var target = Open<ClickAndLongClickController>("<image component='BRIO.Menu.ClickAndLongClickController' size='100 100'/>");
        var heard = "";
        target.Init(0.5f, () => heard += "click", () => heard += "long");
        var middle = new Vector2(667, 375);
        Run.Input.Down(middle);
        Run.Frames(1);
        Run.Input.Move(middle + new Vector2(way, 0));
        Run.Frames(frames);
        Run.Input.Up(middle + new Vector2(way, 0));
        Run.Frames(2);
        Assert.Equal(expected, heard);
    }

    [Fact]
    public void Messages_go_round()
    {
        var switcher = Open<BlinkMessageSwitcher>("<object component='BRIO.Menu.BlinkMessageSwitcher'><label field='message' text='old'/></object>");
        var label = switcher.Object.GetBelow<Label>()!;
        switcher.SetData(["a", "b"]);
        // SetData already stands at "a", so the first step leads to "b" and the second wraps
        // round.
        switcher.OnNextMessage();
        Assert.Equal("b", label.Text);
        switcher.OnNextMessage();
        Assert.Equal("a", label.Text);
        switcher.SetData([]);
        switcher.OnNextMessage();
        Assert.Equal("", label.Text);
    }

    [Fact]
    public void An_effect_runs_while_the_game_is_paused_and_is_gone_after_it()
    {
        Run.Clock.Scale = 0;
        // A burst lasting 0.1 seconds with lives of 0.3 is over by 0.4, or 12 frames: still there
        // after 5, gone after 17. With the clock's scale at 0 it must run on unscaled time.
        var effect = Open<ParticleDestructor>("""
            <particles name="effect" component="Quill.ParticleDestructor Quill.ParticleTimeUnscaler" burst="3" duration="0.1" lifetime="0.3"/>
            """);
        Run.Frames(5);
        Assert.True(effect.Exists());
        Run.Frames(12);
        Assert.False(effect.Exists());
    }
}
