/*
 * Walks from the home screen to the list of check-ins, then to the map and to a reward. Found runs
 * Map, and Map runs List, so a change to an earlier walk reaches the later ones.
 */
using BRIO;
using BRIO.Menu.Checkin;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The heroines who wait in the town.</summary>
public static class Checkins
{
    [Look("Checkin")]
    public static void List(Run run)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        Playing.Tap(run, "メニュー", "その他", "おでかけチェックイン");
        // Looks for the popup itself, since no change of scene marks its arrival.
        run.Until(static () => PopupManager.Instance.Object.GetAllBelow<CheckinEventListPopup>().Count > 0);
        run.Frames(30);
    }

    [Look("Checkin/Map")]
    public static void Map(Run run)
    {
        List(run);
        Playing.Tap(run, "出かける");
    }

    /// <summary>In the first days of April she is on the hill.</summary>
    [Look("Checkin/Found")]
    public static void Found(Run run)
    {
        Map(run);
        Playing.Tap(run, "見はらしの丘", "チェックイン");
        run.Until(static () => PopupManager.Instance.Object.GetAllBelow<CheckinGetRewardPopup>().Count > 0);
        run.Frames(30);
    }
}
