/*
 * Tests how popups are stacked, blurred, closed and answered, and that they give back the touches
 * they block. Open builds a small popup from markup, while the other tests use the ready dialogs
 * of Popups. Opening and closing take several frames, so the tests step the run between an action
 * and its check. Blocks are counted in UI, and a count left over would keep the player from
 * touching anything.
 */
using BRIO;
using Engine;
using Xunit;

namespace Game.Tests.Framework;

public sealed class PopupTests : ScreenTest
{
    private BasePopup Open(bool blurs)
    {
        Run.Assets.BuiltIn<Template>("Framework/OKPopup");
        var markup = $"""<popup base="Framework/OKPopup" component="BRIO.OKPopup" blurFlag="{(blurs ? "true" : "false")}"/>""";
        // Built anew under the same name at each call, so the next Find gets the popup with the
        // blur flag asked for here.
        Run.Assets.Build(Markup.Read(markup, "Test"), "Test", []);
        return Popups.Open(Run.Assets.Find<Template>("Test")!.Root.Get<OKPopup>()!);
    }

    /// <summary>Which popups want a blur, the lowest first, and where they stand then.</summary>
    [Theory]
    [InlineData("101", "UI1 UI2 Overlay3")]
    [InlineData("110", "UI1 Overlay2 Overlay3")]
    [InlineData("100", "Overlay1 Overlay2 Overlay3")]
    [InlineData("000", "Overlay1 Overlay2 Overlay3")]
    public void What_stands_below_the_topmost_blur_is_blurred(string blurs, string places)
    {
        // The topmost popup that wants a blur decides. With "101" that is the third, so both below
        // it move to the UI layer; with "100" it is the lowest, which has nothing below it. The
        // digits behind the layer names are the canvas orders.
        var popups = blurs.Select(blur => Open(blur == '1')).ToList();
        Run.Frames(20);
        Assert.Equal(places, Places());
        popups[2].Close();
        Run.Frames(20);
        // With the third gone the second is the topmost candidate. If it wants no blur, nothing is
        // blurred, even for "101", where the first one does.
        Assert.Equal(blurs[1] == '1' ? "UI1 Overlay2" : "Overlay1 Overlay2", Places());

        string Places() => string.Join(' ', popups.Where(static popup => popup.Exists()).Select(static popup =>
        {
            // Layer and camera have to change together, since a popup on one layer with the camera
            // of the other would not be drawn in its place.
            Assert.Equal(popup.Canvas.Camera!.Object.Name, Layers.Name(popup.Object.Layer));
            return $"{Layers.Name(popup.Object.Layer)}{popup.Canvas.Order}";
        }));
    }

    /// <summary>While the game waits for the answer, nothing but the error could be touched.</summary>
    [Fact]
    public void What_opens_after_an_error_waits_behind_it()
    {
        var answers = 0;
        Popups.Error("…", () => answers++);
        var later = Open(blurs: true);
        Run.Frames(30);
        // Although the other popup was opened last, the error counts as the top one: its answer is
        // heard, and the later popup stays.
        Popups.CloseTop(null, fromBackButton: false);
        Run.Frames(30);
        Assert.Equal((1, true, "Overlay"), (answers, later.Exists(), Layers.Name(later.Object.Layer)));
    }

    [Theory]
    [InlineData("close")]
    [InlineData("close twice")]
    [InlineData("destroy")]
    [InlineData("release")]
    public void However_and_whenever_a_popup_goes_touches_come_back(string way)
    {
        // Tries 14 moments, from the very frame of opening up to 13 frames later, so that the
        // popup is also stopped in the middle of its movement.
        for (var after = 0; after < 14; after++)
        {
            var popup = Open(blurs: true);
            var calls = "";
            popup.AddCloseEvent(_ => calls += "closed ");
            popup.AddReleasedEvent(_ => calls += "released ");
            Run.Frames(after);
            if (way is "close" or "close twice")
                popup.Close();
            if (way == "close twice")
                popup.Close(_ => calls += "released ", _ => calls += "closed ");
            // The object vanishes without Close, so its close and release events are not called;
            // Popups still has to let go of it and of its block.
            if (way == "destroy")
                popup.Object.Destroy();
            if (way is "release" or "destroy")
                Popups.Release();
            Run.Frames(30);
            Assert.Equal((0, false, true), (UI.BlockCount, popup.Exists(), UI.IsTouchEnabled));
            // A second Close does not start another closing, but its callbacks are called as well,
            // after those of the same kind that were added before.
            Assert.Equal(way switch { "close" => "closed released ", "close twice" => "closed closed released released ", _ => "" }, calls);
        }
    }

    [Fact]
    public void An_error_can_be_answered_while_everything_else_waits()
    {
        UI.ForceBlock(true);
        var answers = 0;
        Popups.Error("first", () => answers++);
        Popups.Error("second", () => answers++);
        // Without an exception there is nothing to tell: no third dialog opens and the callback is
        // not called, so two taps answer everything.
        Popups.Error((Exception?)null, () => answers++);
        Hand.Tap("OK");
        Run.Frames(30);
        // The second error still waits, so the exception from the forced block has to last beyond
        // the first answer.
        Assert.True(UI.IsForceApply);
        Hand.Tap("OK");
        Run.Frames(30);
        // The block set at the beginning is still there, as answering errors only lets touches
        // through to them.
        Assert.Equal((2, false, false, 1), (answers, UI.IsForceApply, UI.IsTouchEnabled, UI.BlockCount));
    }

    [Fact]
    public void Only_its_buttons_answer_a_question()
    {
        var answer = "";
        Popups.OpenYesNo("title", "question", () => answer += "yes", () => answer += "no", true);
        Run.Frames(20);
        Hand.Press(Key.Back);
        Run.Frames(20);
        // The back key closes the question without choosing, so neither callback is called.
        Assert.Equal((false, ""), (Popups.IsOpenPopup, answer));

        Popups.OpenYesNo("title", "question", () => answer += "yes", () => answer += "no", true);
        Hand.Tap("いいえ");
        Run.Frames(20);
        Popups.OpenYesNo("title", "question", () => answer += "yes", () => answer += "no", true);
        Hand.Tap("はい");
        Assert.Equal("noyes", answer);
    }

    [Fact]
    public void All_close_from_the_top_each_after_the_one_before()
    {
        var order = "";
        for (var i = 1; i <= 3; i++)
        {
            // A copy for each round; the callbacks would otherwise share the loop variable and
            // read its last value.
            var number = i;
            Open(blurs: true).AddReleasedEvent(_ => order += number);
        }
        Popups.CloseAll(() => order += " all");
        Run.Frames(40);
        Assert.Equal("321 all", order);
    }

    [Fact]
    public void A_tap_beside_a_dialog_closes_it_if_it_may()
    {
        Popups.OpenOK("title", "text", null);
        Run.Frames(20);
        TapBeside();
        Assert.False(Popups.IsOpenPopup);
        Popups.OpenOKSSNotAllowToCloseOutsidePush("text", null);
        Run.Frames(20);
        TapBeside();
        Assert.True(Popups.IsOpenPopup);

        void TapBeside()
        {
            // A point near the corner, outside the dialog. The press lasts two frames, so that it
            // is noticed before the release.
            Run.Input.Down(new(30, 30));
            Run.Frames(2);
            Run.Input.Up(new(30, 30));
            Run.Frames(20);
        }
    }

    [Fact]
    public void However_long_a_message_is_the_player_can_close_it()
    {
        // Sixty lines, more than a dialog can show at once, so the button must stay within reach
        // whatever the text needs.
        var message = string.Join('\n', Enumerable.Repeat("とても長いおしらせです", 60));
        foreach (var open in (Action[])[() => Popups.Error(message), () => Popups.OpenOK("お知らせ", message, null)])
        {
            open();
            Hand.Tap("okButton");
            Run.Frames(20);
            Assert.False(Popups.IsOpenPopup);
        }
    }

    [Fact]
    public void A_popup_keeps_touches_away_hardly_longer_than_it_moves()
    {
        const int most = 2;
        // The allowance is the length of the movement in frames, 0.3 seconds for opening and 0.2
        // for closing, plus two frames for starting and ending it.
        var popup = Open(blurs: true);
        Assert.InRange(FramesUntil(() => UI.IsTouchEnabled), 1, Clock.Frames(0.3f) + most);
        popup.Close();
        Assert.InRange(FramesUntil(() => !popup.Exists() && UI.IsTouchEnabled), 1, Clock.Frames(0.2f) + most);

        int FramesUntil(Func<bool> condition)
        {
            var frames = 0;
            // The frame is stepped before the condition is looked at, so the result is at least 1
            // even if the condition already held.
            do
            {
                Run.Frames(1);
                frames++;
            }
            while (!condition());
            return frames;
        }
    }
}
