/*
 * Checks how the delivery of spoken lines follows from a mood, from punctuation and from words
 * written among the kana. Some tests ask Acting for a changed speaker and compare it with the one
 * given. Others read kana into morae, perform them and measure the samples, so they compare
 * loudness, length and smoothness instead of exact sound. The last looks only at the delivery
 * marked on each mora.
 */
using ContentBuilder.Scenario;
using ContentBuilder.Sound;
using Engine;
using Xunit;

namespace ContentBuilder.Tests.Sound;

public sealed class ActingTests
{
    private const int Sad = 4;

    [Fact]
    public void A_line_is_heard_as_her_face_and_her_words_have_it()
    {
        var own = new Speaker();
        // Mood 0 with a single full stop is the neutral case: the speaker comes back equal, so the
        // later comparisons with own measure the acting alone.
        Assert.Equal(own, Acting.Play(own, 0, "おはよう。"));
        Assert.True(Acting.Play(own, 0, "おはよう！！").Pitch > own.Pitch);
        var sad = Acting.Play(own, Sad, "おはよう。");
        Assert.True(sad.Pitch < own.Pitch && sad.Range < own.Range && sad.Tempo < own.Tempo);
    }

    /// <summary>A mood holds for the next line alone.</summary>
    [Fact]
    public void What_stands_before_a_line_of_a_heroines_file_tells_how_she_says_it()
    {
        var written = RecipeLine.Read("a.voice", """
            speaker range 6
            sheet greetings
            says さようなら。
            acts 1.8 Sad, Normal
            first さようなら。
            second さようなら。
            """);
        var played = Acting.Play(SpokenLine.Read(written, "300,1"), written, [new("Sad", 10, Sad), new("Normal", 1, 1)]);
        Assert.True(played[0].Speakers[0].Tempo < played[1].Speakers[0].Tempo);
        // The pitch of "300,1" is back unchanged on the second line, so the sadness of the first
        // has not leaked into it.
        Assert.Equal(300, played[1].Speakers[0].Pitch);
    }

    /// <summary>The same words in stories, lessons, films and broadcasts, for all of them are read from kana.</summary>
    [Fact]
    public void What_stands_between_the_kana_tells_how_they_are_said()
    {
        var plain = Say("");
        Assert.True(Say("hurry ").Length < plain.Length && plain.Length < Say("linger ").Length);
        Assert.True(Say("whisper ").Loudness < plain.Loudness && plain.Loudness < Say("shout ").Loudness);
        Assert.True(Say("whisper ").Tone < plain.Tone / 4);
        Assert.Equal(plain, Say("whisper plain "));
        Assert.True(Say("sigh ").Length > plain.Length + 0.5f);

        static (float Length, float Loudness, float Tone) Say(string how)
        {
            var line = new SpokenLine("", [new Speaker()], Kana.Read(how + "まいにち あめだ。"));
            // Each gesture adds its seconds times its voicing, so a whisper, though it has breath,
            // must stay under a quarter of the plain sum.
            var tone = new Speech(new Speaker(), line.Morae).Gestures.Sum(static gesture => gesture.Air.Seconds * gesture.Air.Voice);
            return (line.Length, line.Perform().Sum(MathF.Abs) / line.Length, tone);
        }
    }

    /// <summary>Lips and nose that open in steps are heard as a click each time.</summary>
    [Fact]
    public void A_voice_flows()
    {
        var said = new SpokenLine("", [new Speaker()], Kana.Read("あまい りんごの なまえ。")).Perform();
        // This second difference is zero on a straight slope and large at a kink: samples 0, 0, 1
        // give 1. The index starts at 2 because two earlier samples are needed.
        var bend = Enumerable.Range(2, said.Length - 2).Max(i => MathF.Abs(said[i] - 2 * said[i - 1] + said[i - 2]));
        Assert.True(bend < 0.15f * said.Max(MathF.Abs));
    }

    [Theory]
    [InlineData("えへへ", true)]
    [InlineData("ふふ、", true)]
    [InlineData("あははっ！", true)]
    [InlineData("はは、", false)]
    [InlineData("ふうふ", false)]
    [InlineData("はい", false)]
    public void Who_laughs_is_heard_to_laugh(string text, bool laughs) =>
        Assert.All(Kana.Read(text), mora => Assert.Equal(laughs ? Delivery.Laugh : Delivery.Plain, mora.Delivery));
}
