/*
 * Follows a download that needs the player's consent, from the question to the file in the cache.
 * Each test calls Download, answers the popup and compares the callbacks noted in heard, whose
 * order shows the way taken.
 */
using BRIO;
using Game.Tests.Framework;
using Xunit;

namespace Game.Tests.Assets;

/// <summary>The whole way of a download that asks first, from the game's own server into the cache.</summary>
public sealed class DownloadTests : ScreenTest
{
    private readonly DownloadModel model = new(["Backgrounds/Background002_1"], isConfirmDownload: true);
    private readonly List<string> heard = [];

    private void Download() => DownloadManager.Instance.Download(
        model, () => heard.Add("asked"), () => heard.Add("agreed"), () => heard.Add("declined"), () => heard.Add("complete"));

    /// <summary>
    /// The second call finds the file in the cache, so it completes within the call and does not
    /// ask again.
    /// </summary>
    [Fact]
    public void What_the_player_agreed_to_is_there_the_next_time()
    {
        Download();
        Hand.Tap("okButton");
        Run.Until(() => heard.Contains("complete"));
        Assert.True(DownloadManager.Instance.IsAlreadyDownloaded(model));
        Download();
        Assert.Equal(["asked", "agreed", "complete", "complete"], heard);
    }

    /// <summary>
    /// Closing the popup and tapping its button for later both count as declining. The 60 frames
    /// leave time for a fetch that should not happen to show itself.
    /// </summary>
    [Fact]
    public void Nothing_is_fetched_for_a_player_who_declines_or_goes_back()
    {
        Download();
        Run.Until(static () => Popups.IsOpenPopup);
        Popups.Object.GetAllBelow<DownloadConfirmPopup>().Single().Close();
        Run.Until(static () => !Popups.IsOpenPopup);
        Assert.Equal(["asked", "declined"], heard);
        heard.Clear();
        Download();
        Hand.Tap("あとで");
        Run.Frames(60);
        Assert.Equal(["asked", "declined"], heard);
        Assert.False(DownloadManager.Instance.IsAlreadyDownloaded(model));
        Assert.False(Popups.IsOpenPopup);
    }
}
