/*
 * Checks the flags that two static methods work out for one row from the bonus's level, the deck's
 * heroines and the occasion, a lesson or a recording.
 */
using BRIO;
using Game.Tests.Data;
using Xunit;
using static BRIO.LinkBonusListItem;

namespace Game.Tests.Cards;

/// <summary>What a list says of a link bonus between the heroines 1 and 2, seen from a deck.</summary>
public sealed class LinkBonusRowTests : PlayerTest
{
    /// <summary>
    /// Level 0 means locked. Such a bonus is disabled even with both heroines present, unless its
    /// own id, 1, is passed as the one to unlock.
    /// </summary>
    [Theory]
    [InlineData(1, new[] { 1, 2, 3 }, 0, DispFlag.Complete)]
    [InlineData(1, new[] { 1, 3 }, 0, DispFlag.Disable)]
    [InlineData(0, new[] { 1, 2 }, 0, DispFlag.Locked | DispFlag.Complete | DispFlag.Disable)]
    [InlineData(0, new[] { 1, 2 }, 1, DispFlag.Locked | DispFlag.Unlockable | DispFlag.Complete)]
    [InlineData(0, new[] { 1 }, 1, DispFlag.Locked | DispFlag.Unlockable | DispFlag.Disable)]
    public void A_lesson_raises_what_is_complete_and_unlocks_one(int level, int[] deck, int unlockable, DispFlag expected) =>
        Assert.Equal(expected, CheckLesson(0, Bonus(level), deck, unlockable));

    /// <summary>
    /// Voice matches in each row. Index 999 takes away only Effected: the bonus is complete but too
    /// far down the list to work.
    /// </summary>
    [Theory]
    [InlineData(0, 1, new[] { 1, 2 }, DispFlag.AttributeMatch | DispFlag.Complete | DispFlag.Effected)]
    [InlineData(999, 1, new[] { 1, 2 }, DispFlag.AttributeMatch | DispFlag.Complete)]
    [InlineData(0, 1, new[] { 2 }, DispFlag.AttributeMatch | DispFlag.Disable)]
    [InlineData(0, 0, new[] { 1, 2 }, DispFlag.AttributeMatch | DispFlag.Locked | DispFlag.Disable)]
    public void In_a_recording_what_is_complete_works(int index, int level, int[] deck, DispFlag expected) =>
        Assert.Equal(expected, CheckRecording(index, Bonus(level), deck, AttributeType.Voice));

    private static LinkBonusModel Bonus(int level) => new(new Quill.Network.Common.LinkBonusData { id = 1, level = level });
}
