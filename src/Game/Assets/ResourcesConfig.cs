namespace BRIO;

public enum ResourcesLoadType
{
    /// <summary>From the resource server, through this device's cache.</summary>
    Network,

    /// <summary>From a developer's folder.</summary>
    Local,

    /// <summary>Out of what comes with the program.</summary>
    StreamingAssets,
}

/// <summary>Where files of sounds, movies and web pictures come from, and how long pictures are kept.</summary>
public sealed class ResourcesConfig : DataAsset
{
    private static readonly RunLocal<ResourcesConfig> Loaded = new(static () => Run.Assets.BuiltIn<ResourcesConfig>("Config/ResourcesConfig") ?? new());

    [Authored] private ResourcesLoadType loadType = ResourcesLoadType.StreamingAssets;
    [Authored] private ResourcesLoadType byPlatformLoadType = ResourcesLoadType.StreamingAssets;
    [Authored] private string localLoadDirectoyPath = "../../";
    [Authored] private int expirationTextureDay = 7;

    private string? address;
    private string? version;

    public static ResourcesConfig Instance => Loaded.Value;

    public static ResourcesLoadType LoadType => Here(Instance.loadType);

    /// <summary>The source of files that their catalogue marks.</summary>
    public static ResourcesLoadType ByPlatformLoadType => Here(Instance.byPlatformLoadType);

    public static string LocalLoadDirectoryPath => Instance.localLoadDirectoyPath;

    /// <summary>After so many days without being shown, a web picture is deleted.</summary>
    public static int ExpirationTextureDay => Instance.expirationTextureDay;

    /// <summary>The address that the log-in told, with a slash at the end.</summary>
    public static string ResourceServerAddress { get => Instance.address ?? GameModel.ResourceServerAddress ?? ""; set => Instance.address = value; }

    public static string ResourceServerVersion { get => Instance.version ?? GameModel.ResourceVersion ?? ""; set => Instance.version = value; }

    /// <summary>Before a server has been named there is what lies beside the program.</summary>
    private static ResourcesLoadType Here(ResourcesLoadType type) =>
        type == ResourcesLoadType.Network && ResourceServerAddress.Length == 0 ? ResourcesLoadType.StreamingAssets : type;

    /// <summary>For a server that hands out the very content that lies beside the program: nothing of it has to be fetched.</summary>
    public static void UseOwnContent()
    {
        Run.Bundles.Cache.Beside = Run.Files.Content;
        Instance.loadType = Instance.byPlatformLoadType = ResourcesLoadType.StreamingAssets;
    }

    public static string GetSoundFileUrl() => ResourceServerAddress + "sound/" + ResourceServerVersion;
    public static string GetMovieFileUrl() => ResourceServerAddress + "movie/" + ResourceServerVersion;
}
