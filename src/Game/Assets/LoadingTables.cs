using Quill;

namespace BRIO.Load;

/// <summary>Live tables of what is loading and loaded, for developers. They are made only while somebody reads their channel.</summary>
internal static class LoadingTables
{
    private const long KiloByte = 1 << 10;
    private const long MegaByte = 1 << 20;
    private const long GigaByte = 1 << 30;

    public static void Update(LoadProcess mainProcess, LoadProcess downloadOnlyProcess)
    {
        switch (LogViewerManager.FocusLog)
        {
            case { LogName: "LoadingLog" } log:
                log.AddKey("MainProcess", $"\n{mainProcess.OutPutLog()}\n");
                log.AddKey("DownloadOnlyProcess", $"\n{downloadOnlyProcess.OutPutLog()}\n");
                break;
            case { LogName: "AssetBundleLog" } log:
                log.AddKey("AssetBundleInfomation", Table(AssetManager.Instance.CachedAssetBundleList.OrderByDescending(static bundle => bundle.TotalSize).Select(static bundle =>
                    $"Total {Size(bundle.TotalSize)} | Self {Size(bundle.SelfSize)} | ElapsedTime: {bundle.ElapsedTime} ms | {bundle.AssetBundleName} | RefCount: {bundle.ReferenceCount}")));
                break;
            case { LogName: "ResourcesLog" } log:
                log.AddKey("ReferenceCount", Table(ResourceManager.Instance.CachedResourceList.OrderByDescending(static resource => resource.ReferenceCount).Select(static resource =>
                    $"{resource.ResourceTypeName}.{resource.ResourceName}: {resource.ReferenceCount}")));
                break;
        }
    }

    private static string Table(IEnumerable<string> lines) => "\n" + string.Concat(lines.Select(static line => line + "\n"));

    private static string Size(double bytes) => bytes switch
    {
        >= GigaByte => $"{bytes / GigaByte:0.00} GB",
        >= MegaByte => $"{bytes / MegaByte:0.00} MB",
        _ => $"{bytes / KiloByte:0.00} KB",
    };
}
