/*
 * Shows two groups that are faded and switched separately: a window with a bar and counts, and a
 * picture. The picture is loaded on creation and released on destruction. InitDownloadWindow sets
 * the requests to count, and each later UpdateDownloadWindow reads their state afresh.
 */
using BRIO.Load;

namespace BRIO;

/// <summary>
/// A window that counts certain downloads, and a picture for the time that they take. Unlike the views of
/// <see cref="LoadingManager"/> it does nothing by itself: whoever shows it updates it.
/// </summary>
public sealed class DownloadingView : Component
{
    [Authored] private Group downloadWindowGroup;
    [Authored] private Group downloadImageGroup;
    [Authored] private Image downloadingImage;
    [Authored] private Image bar;
    [Authored] private Label downloadingText;
    [Authored] private Label downloadCountText;

    private readonly ResourceCommand<Sprite> command = new(ResourceType.Loading, 0);
    private LoadRequestBase[] requestList = [];

    public float DownloadWindowAlpha { get => downloadWindowGroup.Alpha; set => Show(downloadWindowGroup, value); }
    public float DownloadImageAlpha { get => downloadImageGroup.Alpha; set => Show(downloadImageGroup, value); }
    public bool IsDownloadWindowActive => downloadWindowGroup.Object.Active;
    public bool IsDownloadImageActive => downloadImageGroup.Object.Active;

    protected override void Created()
    {
        DownloadWindowAlpha = DownloadImageAlpha = 0;
        SetActive(false);
        command.Load(Object, SetSprite);
    }

    protected override void Destroyed() => command.Release();

    public void SetActive(bool active) => downloadWindowGroup.Object.Active = downloadImageGroup.Object.Active = active;

    public void SetSprite(Sprite sprite) => downloadingImage.Sprite = sprite;

    public void InitDownloadWindow(IEnumerable<LoadRequestBase> requestList)
    {
        // A copy, so the total stays fixed: requests that are made later are not counted.
        this.requestList = [.. requestList];
        // Only makes the window active. Its alpha is 0 since creation, so it stays invisible until
        // DownloadWindowAlpha is raised.
        downloadWindowGroup.Object.Active = true;
        UpdateDownloadWindow();
    }

    public void InitDownloadImage(bool showLoadingImage) => downloadImageGroup.Object.Active = showLoadingImage;

    public void UpdateDownloadWindow()
    {
        var count = requestList.Count(static request => request.IsDownloadCompleted);
        // No requests count as finished, which avoids a division by zero. One of four completed
        // gives 0.25, shown as 1/4 and 25 %.
        bar.FillAmount = requestList.Length == 0 ? 1 : count / (float)requestList.Length;
        downloadCountText.Text = $"{count}/{requestList.Length}";
        downloadingText.Text = $"{bar.FillAmount * 100:0} %";
    }

    /// <summary>
    /// Touches are caught at any alpha above 0, so a group that has faded out lets them through.
    /// </summary>
    private static void Show(Group group, float alpha) => (group.Alpha, group.CatchesTouches) = (alpha, alpha > 0);
}
