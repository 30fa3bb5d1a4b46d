using BRIO;
using Engine;
using Quill.Network;
using Xunit;

namespace Game.Tests.Framework;

public sealed class NewsTests : ScreenTest
{
    private static Common.AppNotificationData News(params string[] lines) =>
        new() { notification_list = Array.ConvertAll(lines, static line => new Common.AppNotificationData.NotificationData { type = 1, message = line }) };

    /// <summary>What the banners say, as long as one comes.</summary>
    private List<string> Read()
    {
        var read = new List<string>();
        for (var frame = 0; frame < 600; frame++)
        {
            foreach (var banner in AppNotificationManager.Instance.Object.GetAllBelow<AppNotification>())
                if (banner.Get<Group>()!.Alpha == 1 && banner.Object.GetAllBelow<Label>()[1].Text is var text && read.LastOrDefault() != text)
                    read.Add(text);
            Run.Frames(1);
        }
        return read;
    }

    [Fact]
    public void News_come_one_after_the_other_and_long_ones_are_cut()
    {
        var (fits, long_) = (new string('あ', 30), new string('い', 31));
        AppNotificationModel.AddTemprary(News("kept"));
        AppNotificationModel.AddTemprary(null);
        AppNotificationModel.Add(News(fits, long_));
        Assert.Equal([fits, long_[..30] + "…"], Read());
        AppNotificationModel.Present();
        Assert.Equal(["kept"], Read());
    }

    [Fact]
    public void A_heroine_without_a_picture_still_tells_the_news()
    {
        Run.Bundles.Close("Broadcast/BroadcastStamp/stamp_33_00101");
        Run.Errands.Frames = static name => name.Contains("stamp_33") ? 40 : 1;
        AppNotificationModel.Add(News("a", "b"));
        Assert.Equal(["a", "b"], Read());
    }
}
