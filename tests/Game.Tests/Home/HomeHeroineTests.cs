/*
 * Builds decks and speakers from hand-made network data and asks the home models three things: who
 * stands where after an edit, how many distances a group may choose from, and which line a heroine
 * says. Deck and Speaker make the models, and SetHour sets the server time, which has to happen
 * before a line is asked for.
 */
using BRIO;
using BRIO.Menu.Home;
using Engine;
using Game.Tests.Data;
using Xunit;

namespace Game.Tests.HomeScreen;

/// <summary>The heroines on the home screen, and their words at each hour.</summary>
public sealed class HomeHeroineTests : PlayerTest
{
    private static HomeHeroineDeckModel Deck(params int[] heroines) => new(new Quill.Network.Common.HomeHeroineDeckData
    {
        id = 1, distance = 3,
        heroine_list = Array.ConvertAll(heroines, static id => new Quill.Network.Common.HomeHeroineDeckData.HeroineData { id = id, costume_id = 1 }),
    });

    /// <summary>
    /// The deck is 10, 1, 7. Heroine 3 is not in it and simply replaces 10 at place 0; heroine 7
    /// already stands at place 2, so she and 10 swap. Putting 1 where she is changes nothing.
    /// </summary>
    [Theory]
    [InlineData(0, 7, new[] { 7, 1, 10 })]
    [InlineData(0, 3, new[] { 3, 1, 7 })]
    [InlineData(1, 1, new[] { 10, 1, 7 })]
    public void A_heroine_takes_a_place_or_changes_places(int place, int heroine, int[] expected)
    {
        var deck = Deck(10, 1, 7);
        var preview = deck.GetEditPreview(place, heroine);
        Assert.Equal(expected, preview);
        // The preview must leave the deck itself alone. IsMatch is then true only for the row
        // without a change.
        Assert.Equal([10, 1, 7], deck.HeroineIdList);
        Assert.Equal(expected.SequenceEqual([10, 1, 7]), deck.IsMatch(preview));
    }

    [Fact]
    public void The_more_they_are_the_further_away_they_stand()
    {
        HomeHeroineDistance[] all = [HomeHeroineDistance.Near, HomeHeroineDistance.Middle, HomeHeroineDistance.Far];
        Assert.Equal([3, 2, 1, 1, 0], new[] { Deck(1), Deck(1, 2), Deck(1, 2, 3), Deck(1, 2, 3, 4), Deck() }.Select(deck => all.Count(deck.IsEnableDistance)));
    }

    /// <summary>
    /// SetHour adds 59 minutes, so 5 means 5:59, still midnight's line. At 17:59 none of the lines
    /// given here fits, and the answer is null.
    /// </summary>
    [Theory]
    [InlineData(5, SituationType.HomeMidNight)]
    [InlineData(6, SituationType.HomeMorning)]
    [InlineData(15, SituationType.HomeNoon)]
    [InlineData(17, null)]
    [InlineData(18, SituationType.HomeNight)]
    public void Some_lines_belong_to_an_hour(int hour, SituationType? expected)
    {
        SetHour(hour);
        var heroine = Speaker(SituationType.HomeMorning, SituationType.HomeNoon, SituationType.HomeNight, SituationType.HomeMidNight, SituationType.HomeNotice);
        Assert.Equal(expected, new SceneObject().Add<HomeHeroineController>().GetSituationVoice(heroine)?.SituationType);
    }

    [Fact]
    public void A_greeting_for_an_event_comes_first_and_no_line_twice_in_a_row()
    {
        SetHour(17);
        var heroine = Speaker(SituationType.Home, SituationType.HomeEvent);
        var stage = new SceneObject().Add<HomeHeroineController>();
        // The same controller and heroine are asked six times, since the turns depend on what was
        // said before.
        SituationType[] said = [.. Enumerable.Range(0, 6).Select(_ => stage.GetSituationVoice(heroine)!.SituationType)];
        SituationType[] turns = [SituationType.HomeEvent, SituationType.Home];
        Assert.Equal([.. turns, .. turns, .. turns], said);
    }

    /// <summary>
    /// The offset pins the hour to UTC+9, whatever zone the machine is in.
    /// </summary>
    private static void SetHour(int hour)
    {
        var time = new DateTimeOffset(2026, 12, 22, hour, 59, 0, TimeSpan.FromHours(9));
        TimeManager.Instance.SetServerTime(time.ToUnixTimeSeconds());
    }

    private static HomeHeroineModel Speaker(params SituationType[] lines) => new(new Quill.Network.Common.HomeHeroineDeckData.HeroineData
    {
        id = 1,
        voice_list = [.. lines.Select(static (line, i) => new Quill.Network.Common.VoiceData { id = i + 1, situation_type = (int)line, situation_id = 1 })],
    });
}
