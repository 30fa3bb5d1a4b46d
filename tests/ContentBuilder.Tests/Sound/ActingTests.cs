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
        Assert.Equal(300, played[1].Speakers[0].Pitch);
    }
}
