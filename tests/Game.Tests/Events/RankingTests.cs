/*
 * Opens the ranking popup for a player placed somewhere in the middle and follows the list as it
 * jumps to that player's own place. The constructor enters the event five days in and gives the
 * player 400 points. The test then loads the top of the ranking, opens the popup on the same
 * EventRankingModel and compares the model's list with the rows on the screen.
 */
using BRIO;
using BRIO.Menu;
using BRIO.Menu.Event;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Events;

/// <summary>Somebody in the middle of an event's ranking looks it up.</summary>
public sealed class RankingTests : ScreenTest
{
    private const int Championship = 2, DaysIn = 5;

    public RankingTests() : base(SampleAccount.Weeks, downloads: false)
    {
        World.GoTo(Championship);
        World.TimeOffset += DaysIn * 24 * 3600;
        Account? account = null;
        Playing.LogIn(Run, World, own => account = own);
        Await(EventModel.Instance.RequestTop(Championship));
        // Given before any ranking is requested, so the player's place already rests on these
        // points.
        account!.Get<Purse>().Change((int)ItemType.EventPoint, Championship, 400);
    }

    [Fact]
    public void Each_part_is_asked_for_once_and_the_players_own_place_comes_to_the_top()
    {
        var places = new List<int>();
        var ranking = new EventRankingModel(Championship, new ResourceCommand<Sprite>(ResourceType.EventLogo, Championship));
        RankingPopup? popup = null;
        Await(ranking.RequestRanking(RankingRequestType.Top));
        BasePopup.OpenFromAssetBundle<RankingPopup>("Event/RankingPopup", opened =>
        {
            popup = opened;
            opened.ListItemPointTitle = "選手権Pt";
            opened.Init(ranking, null, places.Add, static error => throw error);
        });
        // The popup arrives through a callback, and a tap is of no use until touches are let
        // through again.
        Run.Until(() => popup.Exists() && UI.IsTouchEnabled);
        Assert.Equal([1, 2, 3], ranking.UserList.Take(3).Select(static user => user.Ranking));
        var place = ranking.PlayerRanking!.Ranking;
        Assert.True(place > 12);

        Hand.Tap("自分の順位");
        Run.Frames(30);
        // GetPlayerIndex points into UserList, which must by now include the part around the
        // player.
        Assert.Equal(place, ranking.UserList[ranking.GetPlayerIndex()].Ranking);
        var rows = popup!.Object.GetAllBelow<ScrollView>()[0].Object.GetAllBelow<RankingUserListItem>();
        Assert.Contains(rows, row => row.Object.GetAllBelow<Label>().Exists(label => label.Text == $"{place}位"));
        Assert.All(rows, static row => Assert.Contains(row.Object.GetAllBelow<Label>(), static label => label.Text == "選手権Pt"));

        var listed = ranking.UserList;
        popup.RefreshList(null);
        Run.Frames(5);
        Assert.Same(listed, ranking.UserList);
        // The refresh reuses the list it had, yet the callback has heard the player's place once
        // more, three times in all.
        Assert.Equal([place, place, place], places);
    }
}
