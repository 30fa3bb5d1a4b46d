/*
 * Checks what the game passes on to push and event services, and how tutorial steps and single
 * events become tokens. A test first sets the kind of build with Configure or the known tokens
 * with Tokens, then calls the managers or builders and compares what they return or leave in Log.
 * Tokens has to run before events are looked up, since they get their tokens from the asset it
 * adds.
 */
using BRIO;
using Engine;
using Xunit;

namespace Game.Tests.Framework;

public sealed class ServiceTests : FrameworkTest
{
    private readonly List<string> heard = [];

    /// <summary>
    /// The items go in as raw markup, so the list must be well formed by itself.
    /// </summary>
    private static void Tokens(string list) =>
        Run.Assets.Add("Config/Services", Markup.Read($"""
            <asset class="BRIO.ServiceConfig" pushApplicationId="brio"><list of="EventTokens">{list}</list></asset>
            """, "Services"));

    [Theory]
    [InlineData("isProduction='true'", "Push starts for 'brio' (production), Push tag Age=5, Push event Login, Event abc123")]
    [InlineData("isSandBox='true'", "Push starts for 'brio' (development), Push tag Age=5, Push event Login, Event abc123")]
    [InlineData("isDebugMode='true'", "")]
    public void Outside_services_hear_only_of_players(string build, string expected)
    {
        Configure(build);
        Tokens("<item name='PLAYER_LEVEL_30' token='abc123'/>");
        GrowthPushManager.Instance.Initialize();
        GrowthPushManager.Instance.SetTag("Age", "5");
        GrowthPushManager.Instance.TrackEvent("Login");
        AdjustManager.Instance.Initialize();
        AdjustManager.Instance.TrackEvent(AdjustEventParam.GetEvent(AdjustEventName.PLAYER_LEVEL_30));
        // No item names this event, so it leaves no entry and the expected text ends with abc123.
        AdjustManager.Instance.TrackEvent(AdjustEventParam.GetEvent(AdjustEventName.MAIN_SCENARIO_1_END));
        Assert.Equal(expected, string.Join(", ", Log));
    }

    [Fact]
    public void Who_waits_for_the_push_token_hears_of_it_once()
    {
        Configure("isSandBox='true'");
        var push = GrowthPushManager.Instance;
        push.AddGetTokenEvent(token => heard.Add("a " + token));
        push.AddGetTokenEvent(token => heard.Add("b " + token));
        push.Initialize();
        Run.Frames(5);
        Run.Platform.Push.Token = "first";
        Run.Frames(1);
        // Both handlers have run by now; a later token neither calls them again nor replaces the
        // one that was kept.
        Run.Platform.Push.Token = "second";
        Run.Frames(1);
        Assert.Equal(["a first", "b first"], heard);
        Assert.Equal("first", push.Token);
    }

    [Fact]
    public void A_step_of_the_tutorial_stands_for_all_before_it()
    {
        // Each name serves as its own token, so Events can cut off the common prefix of 18
        // characters and show which steps came out.
        Tokens(string.Concat(Enum.GetNames<AdjustEventName>().Select(static name => $"<item name='{name}' token='{name}'/>")));
        string Events(TutorialProgress step) =>
            string.Join(' ', AdjustEventParam.GetTutorialEvents(step).Select(static e => e!.Token["TUTORIAL_PROGRESS_".Length..]));
        Assert.Equal("", Events(TutorialProgress.Entry));
        Assert.Equal("PROLOGUE_1 PROLOGUE_2 PROLOGUE_3 GACHA", Events(TutorialProgress.Gacha));
        Assert.EndsWith("PROLOGUE_8 NAMING END", Events(TutorialProgress.End));
    }

    [Fact]
    public void An_event_is_put_together_call_by_call()
    {
        // A revenue of 0 leaves Revenue null, and of two values for "from" the first stays while
        // the second is logged.
        var built = new AdjustEventBuilder("abc123").SetRevenue(0, "JPY").AddCallbackParameter([new("from", "shop"), new("from", "home")]).Build()!;
        Assert.Equal((null, "shop"), (built.Revenue, built.CallbackParameters["from"]));
        Assert.Equal(["key[from] is duplicated!!"], Log);
        Assert.Equal((1.5, "JPY"), new AdjustEventBuilder("abc123").SetRevenue(1.5, "JPY").Build()!.Revenue);
        Assert.Null(new AdjustEventBuilder("").Build());
    }
}
