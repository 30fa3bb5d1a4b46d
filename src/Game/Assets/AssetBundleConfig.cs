namespace Quill.AssetBundle;

public enum LoadType
{
    /// <summary>From the resource server, through this device's cache.</summary>
    Network,

    /// <summary>Out of what comes with the program.</summary>
    StreamingAssets,

    /// <inheritdoc cref="StreamingAssets"/>
    ResourcesLoad,

    /// <summary>Each bundle as the catalogue says.</summary>
    Auto,
}

/// <summary>Where bundles come from, and what their files are called there.</summary>
public sealed class AssetBundleConfig : DataAsset
{
    public const string ConfigName = "Quill.AssetBundle.Config";

    private static readonly RunLocal<AssetBundleConfig> Loaded = new(static () => Run.Assets.BuiltIn<AssetBundleConfig>("Config/" + ConfigName) ?? new());

    // Without settings there is no server either.
    [Authored] private LoadType loadType = LoadType.ResourcesLoad;
    [Authored] private LoadType byPlatformLoadType = LoadType.ResourcesLoad;
    [Authored] private string assetBundleFolderName = "";
    [Authored] private string defaultServerAddress = "";
    [Authored] private float timeOutSeconds = 10;
    [Authored] private bool isAppendHashName;
    [Authored] private string defaultAssetVersion = "";
    [Authored] private string filenameExtension = "";
    [Authored] private string customManifestExtension = "";
    [Authored] private int assetBundleCacheVersion = 1;

    public static AssetBundleConfig Instance => Loaded.Value;

    /// <summary>Before any server has been named, there is only what the program brings along.</summary>
    public static LoadType LoadType => Here(Instance.loadType);

    /// <summary>The source of bundles that the catalogue marks.</summary>
    public static LoadType ByPlatformLoadType => Here(Instance.byPlatformLoadType);

    public static string AssetBundleFolderName => Instance.assetBundleFolderName;
    public static string DefaultServerAddress => Instance.defaultServerAddress;

    /// <summary>For how long a transfer may stand still.</summary>
    public static float TimeOutSeconds => Instance.timeOutSeconds;

    public static bool IsAppendHashName => Instance.isAppendHashName;
    public static string FilenameExtension => Instance.filenameExtension;
    public static string CustomManifestExtension => Instance.customManifestExtension;

    /// <summary>When it rises, devices clear their caches.</summary>
    public static int AssetBundleCacheVersion => Instance.assetBundleCacheVersion;

    public static string AssetVersion => BRIO.GameModel.ResourceVersion is { Length: > 0 } version ? version : Instance.defaultAssetVersion;

    private static LoadType Here(LoadType type) =>
        type == LoadType.Network && AssetBundleUtil.ResourceServerAddress.Length == 0 ? LoadType.ResourcesLoad : type;
}

/// <summary>The addresses of bundles and of their catalogue.</summary>
public static class AssetBundleUtil
{
    public static string PlatformFolderForAssetBundles => OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "OSX" : "Linux";

    /// <summary>With a slash at its end; empty before the first log-in.</summary>
    public static string ResourceServerAddress => BRIO.GameModel.ResourceServerAddress ?? AssetBundleConfig.DefaultServerAddress;

    private static string PlatformBaseUrl =>
        $"{ResourceServerAddress}{AssetBundleConfig.AssetBundleFolderName}/{AssetBundleConfig.AssetVersion}/{PlatformFolderForAssetBundles}";

    public static string ManifestUrl => $"{PlatformBaseUrl}/{ManifestName(PlatformFolderForAssetBundles)}{AssetBundleConfig.CustomManifestExtension}";

    public static string ManifestName(string platform) => $"Custom{platform}Manifest";

    public static string UrlOf(string bundleName)
    {
        var name = bundleName.ToLowerInvariant();
        var hash = AssetBundleConfig.IsAppendHashName ? $"_{BundleHash.OfName(name)}" : "";
        return $"{PlatformBaseUrl}/{name}{hash}{AssetBundleConfig.FilenameExtension}";
    }
}

public static class StringExtensions
{
    /// <summary>The address with one pair more; nothing is escaped.</summary>
    public static string AddQueryString(string url, string key, string value) => $"{url}{(url.Contains('?') ? '&' : '?')}{key}={value}";
}
