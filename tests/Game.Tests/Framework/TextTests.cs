/*
 * Checks the helpers that strip pictographs from names, shorten counts and read colours, with the
 * log as witness for a colour that can not be read.
 */
using BRIO;
using Engine;
using Quill;
using Xunit;

namespace Game.Tests.Framework;

public sealed class TextTests : FrameworkTest
{
    [Theory]
    [InlineData("花a❤b😀c", "花abc")]
    [InlineData("■☀➿⠀", "■⠀")]
    [InlineData("ひらがな漢字!?", "ひらがな漢字!?")]
    [InlineData("", "")]
    public void Names_are_cleaned_of_pictographs(string typed, string expected)
    {
        Assert.Equal(expected, InputStringUtility.RemovePattern(typed));
        // A name that cleaning changes must be caught by at least one of the two checks, and an
        // unchanged one by neither.
        Assert.Equal(typed != expected, InputStringUtility.CheckPattern(typed) || InputStringUtility.CheckSurrogate(typed));
    }

    /// <summary>
    /// The unit is chosen before rounding: 999,999 is still below a million, so 999.999 becomes
    /// "1000.00K". Negative counts stay as they are.
    /// </summary>
    [Theory]
    [InlineData(-5000, "-5000")]
    [InlineData(999, "999")]
    [InlineData(1000, "1.00K")]
    [InlineData(1500, "1.50K")]
    [InlineData(999_999, "1000.00K")]
    [InlineData(1_000_000, "1.00M")]
    [InlineData(int.MaxValue, "2.15G")]
    public void Counts_are_shortened(int count, string expected)
    {
        Assert.Equal(expected, count.ToShortString());
        Assert.Equal(expected, ((long)count).ToShortString());
    }

    [Fact]
    public void A_text_that_is_no_colour_shows_nothing_and_is_told()
    {
        Assert.Equal(new Color(1, 0, 0, 128 / 255f), "#FF000080".ToColor());
        Assert.Empty(Log);
        // The result is the default colour, all zeros and so transparent, instead of an exception.
        Assert.Equal(default, "#12".ToColor());
        Assert.Equal(["Unknown color code...#12"], Log);
    }
}
