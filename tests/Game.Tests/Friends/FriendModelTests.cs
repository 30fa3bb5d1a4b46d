/*
 * Checks what FriendModel derives from the server's data: the text for the last login, whether a
 * follower may be removed, and the list of titles. Friend builds the data with a login that lies a
 * given number of seconds back.
 */
using BRIO;
using Game.Tests.Data;
using Quill.Network;
using Xunit;

namespace Game.Tests.Friends;

public sealed class FriendModelTests : PlayerTest
{
    private const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    /// <summary>
    /// A negative away puts the login into the future, as if the clocks disagreed.
    /// </summary>
    private static FriendModel Friend(long away, bool isFollower = true) =>
        new(new CommonFriend.FriendData
        {
            user_code = "1", card_master_id = 203, is_follower = isFollower, last_login_at = TimeManager.Instance.GetCurrentTime() - away,
        });

    /// <summary>
    /// Units are cut, not rounded: 3599 seconds give 59 minutes, 95 hours give 3 days, and -150
    /// seconds give -2 minutes.
    /// </summary>
    [Theory]
    [InlineData(Hour - 1, "59分前")]
    [InlineData(Hour, "1時間前")]
    [InlineData(Day - 1, "23時間前")]
    [InlineData(Day, "1日前")]
    [InlineData(4 * Day - Hour, "3日前")]
    [InlineData(-150, "-2分前")]
    public void The_last_login_is_told_in_its_largest_unit(int away, string text) => Assert.Equal(text, Friend(away).GetLastLoingText());

    /// <summary>
    /// The limit of seven days is inclusive; one second less is too early.
    /// </summary>
    [Theory]
    [InlineData(7 * Day, true, true)]
    [InlineData(7 * Day - 1, true, false)]
    [InlineData(70 * Day, false, false)]
    public void Only_a_follower_who_stays_away_can_be_taken_out(int away, bool isFollower, bool isRemovable) =>
        Assert.Equal(isRemovable, Friend(away, isFollower).IsFollowerRemovable);

    [Fact]
    public void Who_wears_no_title_has_an_empty_place_in_rankings_only()
    {
        // An empty title in ranking data gives a list with one null, while friend data without a
        // title gives an empty list.
        var ranked = new FriendModel(new CommonFriend.RankingData { card_master_id = 203, degree = new() });
        Assert.Equal([null], ranked.DegreeList);
        Assert.Null(ranked.MainDegree);
        Assert.Empty(Friend(0).DegreeList);
        Assert.Null(Friend(0).MainDegree);
    }
}
