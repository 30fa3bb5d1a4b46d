/*
 * Plays the news popup: opening each entry removes its mark, and a refused request leaves the menu
 * usable. Read state is kept by id and version, which the first test checks on models after
 * reading on screen.
 */
using BRIO;
using BRIO.Menu.News;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Rewards;

public sealed class NewsTests : ScreenTest
{
    [Fact]
    public void News_are_new_until_they_are_opened_and_again_in_a_later_version()
    {
        Playing.Enter(Run);
        Assert.True(NoticeModel.Instance.HasNotice(NoticeId.UnreadNews));
        Hand.Tap("メニュー");
        Hand.Tap("お知らせ");
        Run.Until(static () => Popups.IsOpenPopup);
        foreach (var title in new[] { "声優事務所「こだまボイス」を開きました", "「声の文化祭」、はじまりました", "「うそみたいな坂道」、はじまりました" })
        {
            Hand.Tap(title);
            // Each page must open and close fully before the next title can be tapped.
            Run.Until(static () => Popups.Object.GetBelow<WebViewPopup>().Exists());
            Run.Frames(30);
            Hand.Tap("とじる");
            Run.Until(static () => !Popups.Object.GetBelow<WebViewPopup>().Exists());
        }
        Assert.False(Popups.Object.GetAllBelow<Component>().Exists(static part => part.Object.Name == "newObject"));
        Assert.False(NoticeModel.Instance.HasNotice(NoticeId.UnreadNews));

        static NewsModel News(int version) => new(new() { id = 1, ver = version });
        // News 1 was read in version 1, so versions 0 and 1 count as read and 2 is new again.
        Assert.Equal([true, true, false], new[] { 0, 1, 2 }.Select(static version => News(version).IsRead));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Without_an_answer_the_menu_stays_as_it_was()
    {
        Playing.Enter(Run);
        World.Refusals.Enqueue(new Refusal(300201, "いまは見られません"));
        Hand.Tap("メニュー");
        Hand.Tap("お知らせ");
        Hand.Tap("okButton");
        Run.Frames(20);
        Assert.False(Popups.IsOpenPopup);
        Assert.Equal(0, UI.BlockCount);
        // Proves that the menu behind the refused popup still takes taps.
        Hand.Tap("ヘルプ");
        Hand.Tap("レッスン");
        Hand.See("LPが足りません");
    }
}
