/*
 * Writes a text table into the debug channel that a developer has in focus, and does no work for
 * the others. Update picks the channel by its name: the two load processes describe themselves,
 * while bundles and resources go through Table, which sorts them and joins one line for each.
 * RowOf and Size only shape the bundle lines.
 */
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
        // With no channel in focus, or one not named here, no case matches and no text is built.
        // The names are the ones that LoadingLog, AssetBundleLog and ResourcesLog pass to
        // GetQuillDebug, so they have to change together.
        switch (LogViewerManager.FocusLog)
        {
            case { LogName: "LoadingLog" } log:
                log.AddKey("MainProcess", $"\n{mainProcess.OutPutLog()}\n");
                log.AddKey("DownloadOnlyProcess", $"\n{downloadOnlyProcess.OutPutLog()}\n");
                break;
            case { LogName: "AssetBundleLog" } log:
                log.AddKey("AssetBundleInfomation", Table(AssetManager.Instance.CachedAssetBundleList, static bundle => bundle.TotalSize, RowOf));
                break;
            case { LogName: "ResourcesLog" } log:
                // Resources still on their way have a row too, since Fetch counts a holder before
                // the object arrives.
                log.AddKey("ReferenceCount", Table(ResourceManager.Instance.CachedResourceList, static resource => resource.ReferenceCount,
                    static resource => $"{resource.ResourceTypeName}.{resource.ResourceName}: {resource.ReferenceCount}"));
                break;
        }
    }

    /// <summary>A line for each thing, the largest first.</summary>
    private static string Table<T>(IEnumerable<T> things, Func<T, long> size, Func<T, string> line) =>
        "\n" + string.Concat(things.OrderByDescending(size).Select(thing => line(thing) + "\n"));

    private static string RowOf(CachedAssetBundleModel bundle) => string.Join(" | ",
        $"Total {Size(bundle.TotalSize)}", $"Self {Size(bundle.SelfSize)}", $"ElapsedTime: {bundle.ElapsedTime} ms",
        bundle.AssetBundleName, $"RefCount: {bundle.ReferenceCount}");

    /// <summary>
    /// The largest unit has to be tested first, as a gigabyte also passes the megabyte test. 1536
    /// bytes give 1.50 KB, and 0 gives 0.00 KB.
    /// </summary>
    private static string Size(double bytes) => bytes switch
    {
        >= GigaByte => $"{bytes / GigaByte:0.00} GB",
        >= MegaByte => $"{bytes / MegaByte:0.00} MB",
        _ => $"{bytes / KiloByte:0.00} KB",
    };
}
