/*
 * Plays the login bonus scene against a local world, and checks one model rule without the scene.
 * A screen test sets up the world and any network trouble first, then calls Arrive, because
 * entering the scene already asks for sheets and pictures. From there TimeOfPage waits for the
 * next button of a sheet, and a tap on it leads to the next sheet, a story or Home. The sheet list
 * in HomeModel.Instance is shared with the running game, and SeenCount reads the progress from it.
 */
using System.Numerics;
using BRIO;
using BRIO.Menu.Home;
using BRIO.Menu.LoginBonus;
using BRIO.Menu.Scenario;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.AssetBundle;
using Xunit;
using Api = Quill.Network;

namespace Game.Tests.Rewards;

/// <summary>The first thing that players see each day.</summary>
public sealed class LoginBonusTests : ScreenTest
{
    /// <summary>
    /// Passed to World.GoTo. On the first an event story opens between the sheets, on the second
    /// there are only sheets.
    /// </summary>
    private const int WithStories = 1, WithoutStories = 7;

    private static Api.Common.ItemData Coins(int quantity) => new() { type = (int)ItemType.Currency, id = 1, quantity = quantity };

    [Theory]
    [InlineData(LoginBonusType.Normal, 1, 2)]
    [InlineData(LoginBonusType.Normal, 3, 1)]
    [InlineData(LoginBonusType.Event, 1, 2)]
    [InlineData(LoginBonusType.Event, 3, 0)]
    [InlineData(LoginBonusType.Comeback, 3, 0)]
    public void Only_the_daily_sheet_begins_anew(LoginBonusType type, int today, int tomorrow)
    {
        // Quantities equal positions, so the quantity tells which item was chosen. With index 3 of
        // 3 a Normal sheet wraps round to quantity 1, while Event and Comeback sheets have a null
        // NextItem, which becomes 0.
        var bonus = new LoginBonusModel(new() { type = (int)type, bonus_list = [Coins(1), Coins(2), Coins(3)], get_info = new() { bonus_index = today } });
        Assert.Equal(tomorrow, bonus.NextItem?.Quantity ?? 0);
    }

    /// <summary>On the first day two sheets wait: the daily one, and that of an event without stories.</summary>
    private void Arrive(int held = WithoutStories)
    {
        // The day and the welcome must be set before the scene is entered, as they decide which
        // sheets wait there.
        World.GoTo(held);
        World.Welcome = Welcome.LoginBonus;
        Playing.Enter(Run, SceneType.LoginBonus);
    }

    /// <summary>Seconds until the player is asked to go on.</summary>
    private float TimeOfPage(bool isHasty)
    {
        var start = Engine.Run.Clock.Time;
        while (!Engine.Run.Scenes.FindObject("nextButton").Exists())
        {
            // Measured on the engine's clock, so a page that never offers the button fails after
            // 20 seconds instead of looping for ever.
            Assert.True(Engine.Run.Clock.Time < start + 20, "The player is held");
            // A hasty round is a full touch, two frames down and one up, so that each round counts
            // as a new press. An idle round also lasts three frames.
            if (isHasty)
                Engine.Run.Input.Down(Vector2.One);
            Run.Frames(2);
            if (isHasty)
                Engine.Run.Input.Up(Vector2.One);
            Run.Frames(1);
        }
        return Engine.Run.Clock.Time - start;
    }

    /// <summary>
    /// Needs the bonus list to be loaded, so call it only after Arrive or another entry into the
    /// scene.
    /// </summary>
    private static int SeenCount => HomeModel.Instance.LoginBonus!.LoginBonusList.Count(static bonus => bonus.IsEnd);

    [Fact]
    public void A_touch_hurries_the_stamp_and_the_next_one_leads_on()
    {
        Arrive();
        Assert.InRange(TimeOfPage(isHasty: false), 1, 5);
        Hand.Tap("nextButton");
        // The second sheet must be ready within 0.7 seconds when touched, where the untouched
        // first one took at least one second.
        Assert.InRange(TimeOfPage(isHasty: true), 0, 0.7f);
        Hand.Tap("nextButton");
        Playing.Await(Run, SceneType.Home);
        Assert.False(HomeModel.Instance.HasLoginBonus);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_long_press_on_an_item_tells_about_it_and_a_tap_there_leads_on()
    {
        Arrive();
        TimeOfPage(isHasty: true);
        Hand.Hold("today/basicItemIcon", frames: 30);
        Run.Until(static () => PopupManager.Instance.IsOpenPopup);
        Hand.Tap("closeButtonList");
        Run.Until(static () => !PopupManager.Instance.IsOpenPopup);
        // Neither the long press nor closing its popup may end the sheet; only the short tap below
        // raises the count to 1.
        Assert.Equal(0, SeenCount);
        Hand.Tap("today/basicItemIcon");
        Assert.Equal(1, SeenCount);
    }

    [Fact]
    public void A_picture_that_never_comes_holds_nobody()
    {
        var asked = 0;
        // The counter sits behind the address check, so it counts only requests for event
        // pictures, and each of them gets the trouble. Null leaves other requests alone.
        Run.Web.Trouble = address => address.Contains("login_event") && ++asked > 0 ? new WebTrouble { Frames = Errands.Silent } : null;
        Arrive();
        // Without this the test could pass although no picture was ever requested.
        Assert.NotEqual(0, asked);
        foreach (var bonus in HomeModel.Instance.LoginBonus!.LoginBonusList)
        {
            TimeOfPage(isHasty: false);
            // With its picture missing, an event sheet must still show its name as text.
            if (bonus.Type == LoginBonusType.Event)
                Hand.See(bonus.Name);
            Hand.Tap("nextButton");
        }
        Playing.Await(Run, SceneType.Home);
    }

    [Fact]
    public void After_a_new_start_only_the_rest_is_shown()
    {
        Arrive();
        TimeOfPage(isHasty: true);
        Hand.Tap("nextButton");
        GameManager.Instance.Restart();
        Playing.Await(Run, SceneType.Title);
        Playing.Enter(Run, SceneType.LoginBonus);
        // The first sheet still counts as ended after the restart, so of the two only one is left
        // to page through.
        Assert.Equal(1, SeenCount);
        TimeOfPage(isHasty: true);
        Hand.Tap("nextButton");
        Playing.Await(Run, SceneType.Home);
    }

    /// <summary>With a page before the story or without one; a story that can't be had leaves its page.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void The_first_day_of_an_event_opens_with_its_story(bool isFirstPageSeen, bool isThere)
    {
        // Only addresses with this story's name fail, in upper or lower case. It must be in place
        // before Arrive.
        if (!isThere)
            Run.Web.Trouble = static address => address.Contains("event_001_01", StringComparison.OrdinalIgnoreCase) ? new WebTrouble { Status = 404 } : null;
        Arrive(WithStories);
        if (isFirstPageSeen)
        {
            TimeOfPage(isHasty: true);
            Hand.Tap("nextButton");
        }
        else
        {
            // Ends the sheet in the model and asks for Home directly, so the flow reaches the
            // story without its next button being tapped.
            HomeModel.Instance.LoginBonus!.Current!.End();
            SequenceManager.Instance.ChangeScene(SceneType.Home, SceneLoadMode.Additive, LoadType.Auto, null);
        }
        if (isThere)
        {
            Playing.Await(Run, SceneType.Scenario);
            Assert.Equal((ScenarioType.Event, 1, 1), (ScenarioModel.Instance.Type, ScenarioModel.Instance.ChapterId, ScenarioModel.Instance.StoryId));
            foreach (var button in (string[])["menuButton", "skipButton", "okButton"])
            {
                // Touches are blocked while the scenario's menus change, and a tap made then would
                // be lost.
                Run.Until(static () => UI.IsTouchEnabled);
                Hand.Tap(button);
                Run.Frames(2);
            }
        }
        // Both ways meet here: after the skipped story, or at once when it can't be had, the login
        // bonus must be back and take touches.
        Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.LoginBonus) && UI.IsTouchEnabled, seconds: 60);
        TimeOfPage(isHasty: true);
        Hand.See("periodText");
        Hand.Tap("nextButton");
        Playing.Await(Run, SceneType.Home);
    }
}
