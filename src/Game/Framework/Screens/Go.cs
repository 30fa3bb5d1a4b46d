namespace BRIO;

/// <summary>Leads the player to the screens under the main one.</summary>
public static class Go
{
    /// <summary>Opens the screen. Of one that is still locked the player is told how to unlock it, and of one that is still being built, that it is.</summary>
    /// <param name="to">The screen, and what to show there.</param>
    /// <param name="leaving">Called just before the screen changes, and not at all if it doesn't.</param>
    /// <param name="lost">Called if the server can't be reached, when the player has read so.</param>
    public static void To(Destination to, Action? leaving = null, Action? lost = null)
    {
        var place = SceneInfo.Of(to.Scene);
        if (!place.IsOpen)
            PopupManager.Instance.OpenOKSS(place.Locked, null);
        else if (place.IsComing)
            ComingSoon.Show();
        else
        {
            leaving?.Invoke();
            SequenceManager.Instance.ChangeScene(to, lostEvent: lost);
        }
    }

    public static void To(SceneType scene, Action? leaving = null) => To(SceneInfo.Of(scene).At(), leaving);
}
