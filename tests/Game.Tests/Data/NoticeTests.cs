/*
 * Checks the order, the count and the removal of notices in the shared NoticeModel. The count is
 * not the length of the list: gacha notices count as one together, and CoinGet does not count.
 */
using BRIO;
using Game.Tests.Framework;
using Xunit;
using static BRIO.NoticeId;

namespace Game.Tests.Data;

public sealed class NoticeTests : FrameworkTest
{
    /// <summary>What the gacha has to say counts once.</summary>
    [Theory]
    [InlineData(new[] { 10, 11, 12 }, new[] { HasFreeGacha, NewGacha, HasGachaTicket }, 1)]
    [InlineData(new[] { 12, 11 }, new[] { HasFreeGacha, HasGachaTicket }, 1)]
    [InlineData(new[] { 12 }, new[] { HasGachaTicket }, 1)]
    [InlineData(new[] { 5, 99, 25, 13, 1, 2, 2 }, new[] { Mission, Mission, UnreadNews, NewFollower, (NoticeId)13, CoinGet, (NoticeId)99 }, 6)]
    public void The_most_urgent_comes_first(int[] ids, NoticeId[] expected, int count)
    {
        var notices = NoticeModel.Instance;
        notices.SetData(ids);
        // An empty list changes nothing, so the notices set before must still be there.
        notices.SetData([]);
        Assert.Equal(expected, notices.NoticeIdList);
        // In the last case seven notices count as six because of CoinGet. Mission counts twice,
        // for SetData keeps a repeated id.
        Assert.Equal(count, notices.Count());
    }

    [Fact]
    public void A_notice_is_there_once_until_it_is_taken_out()
    {
        var notices = NoticeModel.Instance;
        notices.Add(CoinGet);
        notices.Add(UnreadNews);
        // Unlike SetData, Add does not take in a notice twice, so one Remove is enough and a
        // second does no harm.
        notices.Add(UnreadNews);
        Assert.Equal([UnreadNews, CoinGet], notices.NoticeIdList);
        notices.Remove(UnreadNews);
        notices.Remove(UnreadNews);
        Assert.Equal((0, true), (notices.Count(), notices.HasNotice(CoinGet)));
    }
}
