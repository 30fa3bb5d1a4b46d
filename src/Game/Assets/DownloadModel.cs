namespace BRIO;

public enum DownloadViewMode
{
    None,

    /// <summary>The whole screen, with heroines who introduce themselves.</summary>
    Main,

    /// <summary>A small bar.</summary>
    Sub,
}

/// <summary>The files that a feature needs on this device before it starts, and how their download is shown.</summary>
public sealed class DownloadModel
{
    [Authored] private string[] assetBundleNameList = [];
    [Authored] private string[] cueSheetNameList = [];
    [Authored] private string[] movieDataNameList = [];
    [Authored] private bool isConfirmDownload;
    [Authored] private bool displayImage;
    [Authored] private DownloadViewMode downloadViewMode = DownloadViewMode.Main;
    [Authored] private bool displayNowLoading = true;

    private DownloadModel() { }

    public DownloadModel(
        IEnumerable<string>? assetBundleNameList = null, IEnumerable<string>? cueSheetNameList = null, IEnumerable<string>? movieDataNameList = null,
        bool isConfirmDownload = false, bool displayImage = false, bool displayNowLoading = true, DownloadViewMode downloadViewMode = DownloadViewMode.Main)
    {
        this.assetBundleNameList = [.. assetBundleNameList ?? []];
        this.cueSheetNameList = [.. cueSheetNameList ?? []];
        this.movieDataNameList = [.. movieDataNameList ?? []];
        (this.isConfirmDownload, this.displayImage, this.displayNowLoading) = (isConfirmDownload, displayImage, displayNowLoading);
        this.downloadViewMode = downloadViewMode;
    }

    public IReadOnlyList<string> AssetBundleNameList => assetBundleNameList;
    public IReadOnlyList<string> CueSheetNameList => cueSheetNameList;
    public IReadOnlyList<string> MovieDataNameList => movieDataNameList;

    /// <summary>Asks the player first.</summary>
    public bool IsConfirmDownload => isConfirmDownload;

    /// <summary>Shows the progress in the way of <see cref="DownloadViewMode"/>.</summary>
    public bool DisplayImage => displayImage;

    public DownloadViewMode DownloadViewMode => downloadViewMode;
    public bool DisplayNowLoading => displayNowLoading;

    public void AddAssetBundleList(IEnumerable<string> names) => assetBundleNameList = [.. assetBundleNameList, .. names];
    public void AddCueSheetNameList(IEnumerable<string> names) => cueSheetNameList = [.. cueSheetNameList, .. names];
    public void AddMovieDataNameList(IEnumerable<string> names) => movieDataNameList = [.. movieDataNameList, .. names];
}

/// <summary>A download that is written down in the content.</summary>
public sealed class DownloadAsset : DataAsset
{
    [Authored] private DownloadModel model = new(downloadViewMode: DownloadViewMode.Main);

    public DownloadModel Model => model;
}
