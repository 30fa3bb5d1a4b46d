namespace BRIO.Menu.Item;

/// <summary>A line that says how long an item can still be used. It hides for those that last.</summary>
public sealed class ItemExpirationUi : Component
{
    [Authored] private SceneObject mainObj;
    [Authored] private Label restTimeText;
    private IDisposable? watch;

    public void SetUp(long expireAt)
    {
        watch?.Dispose();
        mainObj.Active = expireAt > 0;
        if (expireAt > 0)
            watch = this.Watch(TimeManager.Instance.GetCurrentTime, now => restTimeText.Text = now < expireAt
                ? "あと" + TimeManager.Instance.GetTimeToTargetTimeString(expireAt, TimeStringType.Days, TimeStringType.Seconds, "{0}{1}")
                : "期限切れ");
    }
}
