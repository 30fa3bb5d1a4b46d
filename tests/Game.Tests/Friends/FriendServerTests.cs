/*
 * Plays requests straight against the server, without a screen, and checks its rules for
 * following, removing followers, and earning and wearing titles. ServerRun holds the server and
 * the logged-in client, and id leads to the player's account in the server's memory. Tests let
 * time pass by raising World.TimeOffset, and Refused covers the requests that must fail.
 */
using BRIO;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Friends;

/// <summary>The other managers and the player's titles, as the server keeps them.</summary>
public sealed class FriendServerTests : IDisposable
{
    private const int Hour = 3600, Day = 24 * Hour;

    private readonly ServerRun run = new();

    private readonly long id;

    public FriendServerTests() => id = long.Parse(run.LogIn().ResponseData.user_code);

    public void Dispose() => run.Dispose();

    /// <summary>
    /// Success fails the test at once; otherwise the run goes on until the error has arrived, and
    /// its id is compared with the expected code.
    /// </summary>
    private void Refused(CommandBase command, NetworkResultCode code)
    {
        NetworkException? error = null;
        command.Play(static () => Assert.Fail("It was not refused"), exception => error = exception);
        run.Run.Until(() => error is not null);
        Assert.Equal((int)code, error!.ErrorId);
    }

    /// <summary>
    /// Each use asks the server anew, and asking has an effect: the notice of new followers is gone
    /// afterwards.
    /// </summary>
    private string[] Followers => Array.ConvertAll(run.Play(new FriendFollowerList(1)).ResponseData.follower_list, static friend => friend.user_code);

    private bool IsNoticed => run.Play(new Quill.Network.Home()).ResponseData.notice_id_list.Contains((int)NoticeId.NewFollower);

    [Fact]
    public void Most_of_those_whom_a_player_follows_follow_back_in_some_hours()
    {
        Assert.Empty(Followers);
        var offers = run.Play(new FriendSearchRandom()).ResponseData.search_friend_list;
        foreach (var offer in offers)
            run.Play(new FriendFollow(offer.user_code));
        // Nobody follows back at once. Four hours later at least three of those followed must have
        // done so.
        run.World.TimeOffset += 4 * Hour;
        Assert.True(IsNoticed);
        Assert.InRange(Followers.Intersect(offers.Select(static offer => offer.user_code)).Count(), 3, offers.Length);
        // Reading Followers just above has used up the notice, so these lines can't change places.
        Assert.False(IsNoticed);
    }

    [Fact]
    public void A_player_follows_nobody_twice_and_no_more_than_their_rank_allows()
    {
        // Random searches may repeat a manager, so the offers are united until there are eleven
        // different ones, one more than this player may follow.
        var offers = new List<string>();
        while (offers.Count < 11)
            offers = [.. offers.Union(run.Play(new FriendSearchRandom()).ResponseData.search_friend_list.Select(static friend => friend.user_code))];
        run.Play(new FriendFollow(offers[0]));
        Refused(new FriendFollow(offers[0]), NetworkResultCode.FriendIsFriendFollower);
        // The range covers indexes 1 to 9; with offers[0] from above that makes ten, so offers[10]
        // is one too many.
        foreach (var offer in offers[1..10])
            run.Play(new FriendFollow(offer));
        Refused(new FriendFollow(offers[10]), NetworkResultCode.FriendFollowMaxLimit);
        // Cancelling frees a place, which the eleventh manager can then take. The count is back at
        // ten, not eleven.
        run.Play(new FriendFollowCancel(offers[3]));
        Refused(new FriendFollowCancel(offers[3]), NetworkResultCode.FriendNotFriendFollow);
        run.Play(new FriendFollow(offers[10]));
        Assert.Equal((10, 10), (run.Play(new Player()).ResponseData.player.follow_count, run.Play(new FriendFollowList(1)).ResponseData.follow_count));
        Refused(new FriendSearch("00000000000"), NetworkResultCode.FriendSearchInvalid);
    }

    [Fact]
    public void A_follower_who_was_taken_out_stays_out()
    {
        run.World.TimeOffset += 40 * Day;
        // The argument is the position to begin at, so 1 and 11 fetch two pages in a row.
        CommonFriend.FriendData[] followers = [.. Followers(1), .. Followers(11)];
        // The test needs a follower who has been away for more than eight days and one seen within
        // the last day; only the first may be removed.
        var gone = Array.Find(followers, friend => run.World.Time - friend.last_login_at > 8 * Day)!;
        var recent = Array.Find(followers, friend => run.World.Time - friend.last_login_at < Day)!;
        Refused(new FriendFollowerRemove(recent.user_code), NetworkResultCode.FriendNotFollowerRemove);
        run.Play(new FriendFollowerRemove(gone.user_code));
        // Another forty days give the removed manager ample time to follow again, which must not
        // happen.
        run.World.TimeOffset += 40 * Day;
        Assert.False(run.Play(new FriendSearch(gone.user_code)).ResponseData.search_friend.is_follower);

        CommonFriend.FriendData[] Followers(int first) => run.Play(new FriendFollowerList(first)).ResponseData.follower_list;
    }

    [Fact]
    public void Titles_tell_of_what_a_player_has_done()
    {
        Assert.Equal([1], Earned());
        Prepare(static account =>
        {
            // Nine stages are entered, three levels in each of three chapters. The last one, with
            // i at 8, has rank 0, so title 15 isn't earned yet.
            var book = account.Get<RecordingBook>();
            for (var i = 0; i < 9; i++)
                book.stages.Add(new() { recording_id = 5, chapter_id = 1 + i / 3, level = 1 + i % 3, rank = i == 8 ? 0 : 1 });
            book.stages.Add(new() { recording_id = 10_001, chapter_id = 1, level = 1, rank = 4 });
            foreach (var heroine in account.Get<Standing>().heroines)
                account.Get<LessonBook>().chapters.Add(new() { lesson_id = 1, heroine_id = heroine.id, chapter_no = 1, progress = 10 });
        });
        Assert.Equal([1, 8, 31], Earned());
        // Index 8 is the stage with rank 0, provided the book held no stages before. Raising its
        // rank completes the nine and brings title 15.
        Prepare(static account => account.Get<RecordingBook>().stages[8].rank = 1);
        Assert.Equal([1, 8, 15, 31], Earned());

        // The account is changed directly in the server's memory, and a request is then played so
        // that the change is saved.
        void Prepare(Action<Account> prepare)
        {
            prepare(run.World.Accounts.Find(id)!);
            run.Play(new UserLogin()); // saves it
        }

        int[] Earned() => [.. run.Play(new Degree()).ResponseData.degree_list.Where(static title => title.is_unlock == 1).Select(static title => title.id)];
    }

    [Fact]
    public void A_title_is_worn_in_one_place_only_and_must_be_earned()
    {
        Refused(new DegreeSet(2, 18), NetworkResultCode.DegreeIdInvalid);
        // A title can also be earned as a present: it counts as unlocked once the present has been
        // accepted.
        run.World.Accounts.Find(id)!.Get<PresentBox>().Put(new() { type = (int)ItemType.Degree, id = 31, quantity = 1 }, "Well done", run.World.Time);
        run.Play(new UserLogin()); // saves it
        var waiting = run.Play(new Present(1, 0, 0, [])).ResponseData.present_list;
        run.Play(new PresentGet([Array.Find(waiting, static present => present.item.type == (int)ItemType.Degree)!.id]));
        var all = run.Play(new Degree()).ResponseData.degree_list;
        Assert.Equal([1, 31], all.Where(static title => title.is_unlock == 1).Select(static title => title.id));
        Assert.True(Array.Find(all, static title => title.id == 31)!.is_new);
        Assert.Equal([1, 31], Array.ConvertAll(run.Play(new DegreeSet(2, 31)).ResponseData.setting_degree_list, static title => title.id));
        // Title 31 already sits in place 2, so putting it into place 1 swaps the two instead of
        // wearing it twice.
        Assert.Equal([31, 1], Array.ConvertAll(run.Play(new DegreeSet(1, 31)).ResponseData.setting_degree_list, static title => title.id));
        // An emptied place keeps its position and is told as id 0. Removing from it again is
        // refused.
        Assert.Equal([0, 1], Array.ConvertAll(run.Play(new DegreeRemove(1)).ResponseData.setting_degree_list, static title => title.id));
        Refused(new DegreeRemove(1), NetworkResultCode.DegreeShortEmpty);
        Refused(new DegreeSet(3, 1), NetworkResultCode.DegreeTypeInvalid);
        // Title 31 was listed as new above; by now nothing new may be reported.
        Assert.False(run.Play(new Quill.Network.Profile()).ResponseData.has_new_degree);
    }
}
