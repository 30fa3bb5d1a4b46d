/*
 * Checks the rules of the outings against the local server: where and when a reward can be had,
 * and that it comes once a year. The single test asks for the list with Ask and tries places with
 * Go, which turns a refusal into its result code and success into null. Its steps build on one
 * another, as each visit changes what the next may get.
 */
using BRIO;
using BRIO.Menu.Checkin;
using BRIO.Menu.Home;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;
using static BRIO.Menu.Checkin.CheckinEventModel.RewardStatus;

namespace Game.Tests.Checkin;

public sealed class CheckinTests : ScreenTest
{
    /// <summary>
    /// The tables hold coordinates as whole numbers: 3,500,000 divided by this is 35 degrees. Being
    /// a float, it keeps the fraction.
    /// </summary>
    private const float Degrees = 100_000;

    /// <summary>April, as the tests begin.</summary>
    [Fact]
    public void Whoever_finds_her_gets_something_once_a_year()
    {
        const int petals = 1, hill = 5, harbour = 4;
        long player = 0;
        Playing.LogIn(Run, World, account => player = account.Id);
        Await(HomeModel.Instance.RequestIndex());
        var (list, before) = (Ask(), UserModelManager.Instance.PresentCount);
        Assert.Equal([(petals, true), (2, false)], list.Select(static outing => (outing.EventId, outing.IsReceivable)));

        Assert.Equal(NetworkResultCode.LocationOutSideRange, Go(petals, harbour));
        Assert.Equal(NetworkResultCode.LocationNotOpen, Go(2, harbour));
        Assert.Null(Go(petals, hill));
        // The client's count and the server's box must agree, both two higher than before.
        Assert.Equal((before + 2, before + 2), (UserModelManager.Instance.PresentCount, World.Accounts.Find(player)!.Get<PresentBox>().waiting.Count));
        Assert.Equal(NetworkResultCode.LocationRewardReceived, Go(petals, hill));
        Assert.Equal(IsAlreadyReceived, Ask()[0].Status);

        // Moves the server's clock on by 365 days, after which the same outing pays again.
        World.TimeOffset += 365 * 86400;
        Assert.Equal((petals, CanReceive), (Ask()[0].EventId, Ask()[0].Status));
        Assert.Null(Go(petals, hill));
    }

    private CheckinEventModel[] Ask()
    {
        var model = new CheckinModel();
        Await(model.RequestIndex());
        return model.CheckinEventModels;
    }

    /// <summary>Answers why it was for nothing.</summary>
    private NetworkResultCode? Go(int outing, int placeId)
    {
        var place = Array.Find(World.Master.CheckinPlaceMasterAsset.ModelList, place => place.Id == placeId)!;
        try
        {
            var fix = new LocationFix(place.Latitude / Degrees, place.Longitude / Degrees, 10, 10);
            Await(CheckinModel.RequestGet(outing, new LocationManager.BrioLocationInfo(fix)));
            return null;
        }
        catch (NetworkException error)
        {
            return (NetworkResultCode)error.ErrorId;
        }
    }
}
