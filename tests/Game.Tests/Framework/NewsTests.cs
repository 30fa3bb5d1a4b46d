/*
 * Tests the banners that tell the player news, from the models that take the news to the text on
 * the screen. News goes in through AppNotificationModel, and Read steps the run and notes which
 * banner texts became fully visible. The constructor enters the game and reads once, so that
 * banners caused by entering don't mix with those of a test.
 */
using BRIO;
using Engine;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Framework;

public sealed class NewsTests : ScreenTest
{
    public NewsTests() : base(SampleAccount.Weeks)
    {
        Playing.Enter(Run);
        // Who comes has done something by that.
        Read();
    }

    private static Common.AppNotificationData News(params string[] lines) =>
        new() { notification_list = Array.ConvertAll(lines, static line => new Common.AppNotificationData.NotificationData { type = 1, message = line }) };

    /// <summary>The texts of the banners, as long as one comes.</summary>
    private List<string> Read()
    {
        // Always steps 600 frames, even when no banner comes, so an empty list means that none was
        // seen in that time.
        var read = new List<string>();
        for (var frame = 0; frame < 600; frame++)
        {
            // A banner counts once its alpha is exactly 1, not while it fades. It stands for many
            // frames, so its text is added only if it differs from the last one; two equal texts
            // in a row would count as one.
            foreach (var banner in AppNotificationManager.Instance.Object.GetAllBelow<AppNotification>())
                if (banner.Get<Group>()!.Alpha == 1 && banner.Object.GetAllBelow<Label>()[1].Text is var text && read.LastOrDefault() != text)
                    read.Add(text);
            Run.Frames(1);
        }
        return read;
    }

    [Fact]
    public void Long_news_are_cut_and_what_came_meanwhile_comes_as_one()
    {
        // One character more than fits: 30 are kept and the ellipsis follows.
        var long_ = new string('い', 31);
        AppNotificationModel.AddTemprary(News("kept"));
        AppNotificationModel.AddTemprary(null);
        AppNotificationModel.Add(News(long_));
        Run.Frames(5);
        // The long text is already on its way, so these three wait together and come as one
        // banner: the first text, and the number of the 2 others.
        AppNotificationModel.Add(News("a", "b"));
        AppNotificationModel.Add(News("c"));
        Assert.Equal([long_[..30] + "…", "aほか2つ"], Read());
        // What was added with AddTemprary stays back until Present is called, and the null added
        // after it does not wipe it out.
        AppNotificationModel.Present();
        Assert.Equal(["kept"], Read());
    }

    [Fact]
    public void A_banner_goes_with_its_screen_and_none_comes_over_the_title()
    {
        AppNotificationModel.Add(News("a"));
        Run.Frames(20);
        Go.To(SceneType.CardTop);
        Playing.Await(Run, SceneType.CardTop);
        Assert.Empty(Read());
        AppNotificationModel.Add(News("b"));
        GameManager.Instance.Restart();
        Playing.Await(Run, SceneType.Title);
        Assert.Empty(Read());
    }

    [Fact]
    public void A_heroine_without_a_picture_still_tells_the_news()
    {
        Run.Bundles.Close("Broadcast/BroadcastStamp/stamp_33_00101");
        // Errands for this stamp get 40 where others get 1, so "b" is added while the picture for
        // "a" is still outstanding. The two must still come one by one.
        Run.Errands.Frames = static name => name.Contains("stamp_33") ? 40 : 1;
        AppNotificationModel.Add(News("a"));
        Run.Frames(5);
        AppNotificationModel.Add(News("b"));
        Assert.Equal(["a", "b"], Read());
    }
}
