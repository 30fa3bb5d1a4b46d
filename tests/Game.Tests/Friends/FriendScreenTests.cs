/*
 * Plays the friend screen by hand against a server with a sample account: follow and follower
 * counts, the badge for new followers, paging, the follow limit and the search by id. Open enters
 * the game and reaches the screen through a link whose argument picks the tab. After that the
 * tests tap, read the texts and mostly end by checking that nothing was complained of.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Friends;

/// <summary>The lists of other managers, played by hand against the server.</summary>
public sealed class FriendScreenTests() : ScreenTest(SampleAccount.Weeks, downloads: false)
{
    private static SceneObject Scene => Run.Scenes.Find("Friend")!.Roots[0];
    /// <summary>
    /// Rows that are inactive themselves count as well; what matters is that the list two levels
    /// above them is shown.
    /// </summary>
    private static List<FriendListItem> Rows =>
        Scene.GetAllBelow<FriendListItem>(inactiveToo: true).FindAll(static row => row.Object.Parent!.Parent!.ActiveInScene);

    private void Open(string tab = "0")
    {
        Playing.Enter(Run);
        LinkModel.DoLink(LinkType.Friend, tab, null);
        Playing.Await(Run, SceneType.Friend);
        Run.Frames(20);
    }

    [Fact]
    public void The_numbers_follow_whatever_is_done_in_a_row_or_on_its_page()
    {
        Open();
        Hand.See("9/14");
        Tap("ScrollItem0/followCancelButton");
        Hand.See("8/14");
        // The same manager is followed again from the detail page, and after closing it both the
        // count and the button in the row must have changed back.
        Tap("ScrollItem0/detailButton");
        Tap("フォローする");
        Tap("closeButton");
        Hand.See("9/14");
        Assert.True(Scene.GetAllBelow<FriendListItem>()[0].Object.GetAllBelow<Button>().Exists(static button => button.Object.Name == "followCancelButton"));

        Tap("フォロワー");
        Hand.See("21/100");
        Tap("ScrollItem0/followerRemoveButton");
        Tap("はい");
        Hand.See("20/100");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_new_follower_is_told_of_until_their_page_is_opened()
    {
        Open();
        // The badge component stays where it is; its first child is the part that is switched on
        // and off.
        var badge = Part<BadgeIcon>(Scene.GetBelow<BRIO.Menu.Friend.Friend>()!, "followerBadge").Object.Children[0];
        Assert.True(badge.Active);
        Tap("フォロワー");
        Run.Until(() => !badge.Active);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void All_pages_come_although_somebody_was_taken_out_meanwhile()
    {
        Open("1");
        // The rows come in several requests, so the test waits for the full number before it looks
        // at them.
        Run.Until(static () => Rows.Count == 21);
        Assert.False(NoticeModel.Instance.HasNotice(NoticeId.NewFollower));
        var names = Rows.Select(static row => row.Object.GetAllBelow<Label>(inactiveToo: true).Find(static label => label.Object.Name == "playerName")!.Text);
        // As many different names as rows shows that no manager was listed twice across pages.
        Assert.Equal(21, names.Distinct().Count());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Who_follows_as_many_as_they_can_is_told_so()
    {
        Open("2");
        // Only the count in the user model is raised until it allows no more, which spares the
        // test from following that many managers.
        while (UserModelManager.Instance.CheckCanFollow())
            UserModelManager.Instance.UpdateFollowCount(isAdd: true);
        Tap("ScrollItem1/followButton");
        Hand.See("フォロー数が最大です");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void An_id_is_looked_for_only_if_it_can_be_somebody_new()
    {
        // The order of the cases matters. The id with an invisible zero-width space at its end is
        // found, and the plain id right after it counts as already searched, which shows that the
        // space was dropped.
        const string known = "48368787619";
        Open("3");
        var field = Scene.GetAllBelow<TextInput>()[0];
        (string Id, string? Answer)[] cases =
        [
            ("4836878761", "プレイヤーIDは11桁です。"), (UserModelManager.Instance.UserCode, "自分のプレイヤーIDです。"),
            ("00000000000", "このIDのマネージャーは\n見つかりませんでした。"), (known + "\u200B", null), (known, "検索済みのプレイヤーIDです。"),
        ];
        foreach (var (id, answer) in cases)
        {
            field.Text = id;
            Tap("さがす");
            // A null answer stands for success: the manager found is shown by name and there is no
            // message to close with OK.
            Hand.See(answer ?? "坂の上プロ");
            if (answer is not null)
                Tap("OK");
        }
        Assert.Empty(Complaints);
    }
}
