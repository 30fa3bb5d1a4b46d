/*
 * Checks the two outputs of JsonDiffAnalyzer: DiffKey reports keys that only one side has, and
 * Diff prints both documents as one text with coloured lines. Literal JSON goes in and the
 * complete output is compared.
 */
using Quill.Network;
using Xunit;

namespace Game.Tests.Network;

public class JsonDiffTests
{
    /// <summary>
    /// A minus marks a key that only the left has, a plus one that only the right has. Changed
    /// values, an empty array and an object against a number yield nothing.
    /// </summary>
    [Theory]
    [InlineData("""{"a":1,"b":2}""", """{"b":3,"a":4}""", "{}")]
    [InlineData("""{"a":1,"b":{"c":1}}""", """{"b":{"d":1},"e":1}""", """{"a":"-","b":{"c":"-","d":"+"},"e":"+"}""")]
    [InlineData("""{"a":[{"b":1},{"c":1}]}""", """{"a":[{"b":1}]}""", "{}")]
    [InlineData("""{"a":[{"b":1}]}""", """{"a":[{"c":1}]}""", """{"a":{"b":"-","c":"+"}}""")]
    [InlineData("""{"a":[]}""", """{"a":[{"c":1}]}""", "{}")]
    [InlineData("""{"a":{"b":1}}""", """{"a":5}""", "{}")]
    public void Keys_that_came_or_went_are_found(string left, string right, string expected) =>
        Assert.Equal(expected, JsonDiffAnalyzer.DiffKey(left, right).ToJsonString().Replace("\\u002B", "+"));

    [Fact]
    public void Values_are_compared_line_by_line_whatever_the_order_of_their_keys()
    {
        Assert.Equal("<color=white>{\n  \"a\": 1,\n  \"b\": 2\n}</color>\n", JsonDiffAnalyzer.Diff("""{"a":1,"b":2}""", """{"b":2,"a":1}"""));
        // Cyan is the left side's line, magenta the right's.
        Assert.Equal("<color=white>{</color>\n<color=cyan>  \"a\": 1</color>\n<color=magenta>  \"a\": 2</color>\n<color=white>}</color>\n",
            JsonDiffAnalyzer.Diff("""{"a":1}""", """{"a":2}"""));
    }
}
