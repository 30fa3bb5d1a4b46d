/*
 * Plays the way from the title to the home screen in a running game and checks which scenes come
 * before home, and in what order. One test lets the local server's World decide what awaits the
 * player; the other puts a broken answer straight into HomeModel and opens home again. Both then
 * leave the walking to PressOn, which taps whatever leads on, notes the scenes it meets and stops
 * when home can be touched.
 */
using BRIO;
using BRIO.Menu.Home;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.AssetBundle;
using Xunit;
using Api = Quill.Network;

namespace Game.Tests.HomeScreen;

/// <summary>What the player sees between the title and the home screen.</summary>
public sealed class BeforeHomeTests : ScreenTest
{
    /// <summary>Seconds after which a screen that does not go on is frozen.</summary>
    private const float Patience = 90;

    /// <summary>
    /// The last row sets several flags at once and so fixes the order among them: cutin, login
    /// bonus, surprise, home.
    /// </summary>
    [Theory]
    [InlineData(Welcome.Nothing, new[] { SceneType.Home })]
    [InlineData(Welcome.Cutins, new[] { SceneType.Cutin, SceneType.Home })]
    [InlineData(Welcome.Greetings | Welcome.AtOnce, new[] { SceneType.Surprise, SceneType.Home })]
    [InlineData(Welcome.LoginBonus, new[] { SceneType.LoginBonus, SceneType.Home })]
    [InlineData(Welcome.Cutins | Welcome.LoginBonus | Welcome.Greetings | Welcome.AtOnce,
        new[] { SceneType.Cutin, SceneType.LoginBonus, SceneType.Surprise, SceneType.Home })]
    public void One_thing_comes_after_the_other_and_the_server_is_asked_once(Welcome welcome, SceneType[] expected)
    {
        const int withoutStories = 7;
        World.GoTo(withoutStories);
        World.Welcome = welcome;
        var asked = 0;
        // Serves as a counter here. AbsolutePath leaves out any query, so only a path that really
        // ends in /api/home/ adds one.
        Run.Web.Trouble = address =>
        {
            asked += new Uri(address).AbsolutePath.EndsWith("/api/home/") ? 1 : 0;
            return null;
        };
        Hand.Tap("はじめる");
        Assert.Equal(expected, PressOn());
        Assert.Equal(1, asked);
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// A row holds its label, the scenes that must still appear before home, and the answer. A
    /// scene is expected even if none of its entries can be shown, as in "all pages", whose only
    /// entry has type 9.
    /// </summary>
    public static TheoryData<string, SceneType[], Api.Home.Answer> Broken => new()
    {
        { "movies", [SceneType.Cutin], Cutins(new Api.Home.Answer.CutinData { movie_path_list = ["nowhere", "neither"] }) },
        { "pictures", [SceneType.Cutin], Cutins(new() { background_banner = Nothing, logo_banner = Nothing }, new() { type = 2 }) },
        { "heroine, background and voice", [SceneType.Surprise], Greetings(new Api.Home.Answer.SurpriseData
        {
            type = 3, heroine_id = 77, costume_id = 9, background_id = 999,
            banner = Nothing, voice = new() { cue_sheet_name = "voice/nobody", cue_name = "nothing" },
        }) },
        { "one page of two", [SceneType.Surprise], Greetings(new() { type = 9 }, new() { type = 2, heroine_id = 77 }) },
        { "all pages", [SceneType.Surprise], Greetings(new Api.Home.Answer.SurpriseData { type = 9 }) },
        { "picture, heroine and items", [SceneType.LoginBonus],
            Bonuses(new() { type = 2, banner = Nothing }, new() { type = 4, id = 4077 }, new() { type = 1 }) },
        { "all bonuses", [SceneType.LoginBonus], Bonuses(new Api.Home.Answer.LoginBonusData { type = 99 }) },
    };

    private static Api.Common.BannerData Nothing => new() { image_id = "nothing", image_hash = "0" };

    private static Api.Home.Answer Cutins(params Api.Home.Answer.CutinData[] list) => new() { cutin_list = list };
    private static Api.Home.Answer Bonuses(params Api.Home.Answer.LoginBonusData[] list) => new() { login_bonus_list = list };
    private static Api.Home.Answer Greetings(params Api.Home.Answer.SurpriseData[] list) => new() { surprise_list = list };

    [Theory]
    [MemberData(nameof(Broken))]
    public void Whatever_is_missing_the_player_gets_home(string missing, SceneType[] before, Api.Home.Answer answer)
    {
        // The label only tells the rows apart in the test report; nothing below depends on it.
        Assert.NotEmpty(missing);
        Playing.Enter(Run);
        HomeModel.Instance.SetData(answer);
        SequenceManager.Instance.ChangeScene(SceneType.Home, true, SceneLoadMode.Additive, LoadType.Auto, null);
        // The player is still at home when the change is asked for. Without this wait PressOn
        // could find home ready at once and return an empty list.
        Run.Until(static () => !IsAt(SceneType.Home));
        Assert.Equal([.. before, SceneType.Home], PressOn());
        Hand.Tap("ようすを見る");
    }

    /// <summary>Goes home like somebody who touches whatever leads on.</summary>
    private List<SceneType> PressOn()
    {
        // With no patience a tap on a missing button throws at once, so trying all four names
        // costs hardly any time.
        var (scenes, hand) = (new List<SceneType>(), new Hand(Run) { Patience = 0 });
        // Being at home is not enough: touches must be accepted and no popup may be open. The
        // limit is measured on the game's clock, not in real time.
        for (var end = Run.Clock.Time + Patience; !IsAt(SceneType.Home) || !UI.IsTouchEnabled || Popups.IsOpenPopup;)
        {
            Assert.True(Run.Clock.Time < end, $"Frozen after {string.Join(", ", scenes)}");
            Run.Frames(5);
            // Array.Find gives the default value when none of the four is current, which the next
            // line sorts out. A scene is noted at first sight only, so the list keeps the order of
            // arrival.
            var scene = Array.Find([SceneType.Cutin, SceneType.LoginBonus, SceneType.Surprise, SceneType.Home], IsAt);
            if (scene != default && !scenes.Contains(scene))
                scenes.Add(scene);
            foreach (var button in (string[])["okButton", "closeButtonList", "touchButton", "nextButton"])
                Try(() => hand.Tap(button));
        }
        return scenes;

        static void Try(Action tap)
        {
            try
            {
                tap();
            }
            catch (HandException)
            {
                // The button is not there now.
            }
        }
    }

    /// <summary>
    /// IsValid is asked first, so that Instance is not touched while there is no valid manager.
    /// </summary>
    private static bool IsAt(SceneType scene) => SequenceManager.IsValid && SequenceManager.Instance.IsScene(scene);
}
