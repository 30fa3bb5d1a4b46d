using System.Security.Cryptography;

namespace Quill;

/// <summary>The settings of a build of the game, the same for everyone who has it.</summary>
public sealed class BasicConfig : DataAsset
{
    public const string ConfigName = "Quill.Basic.Config";

    private static readonly RunLocal<BasicConfig?> Loaded = new();

    [Authored] private GpuData[] iOSGpuList = [];
    [Authored] private GpuData[] androidGpuList = [];
    [Authored] private bool isProduction;
    [Authored] private bool isSandBox;
    [Authored] private bool isDebugMode;
    [Authored] private string buildVersion = "";
    [Authored] private string encryptHashKey = "";
    [Authored] private string buildNumber = "";

    /// <summary>Every build carries one.</summary>
    public static BasicConfig Instance => (Loaded.Value ??= Run.Assets.BuiltIn<BasicConfig>("Config/" + ConfigName))!;

    public GpuData[] IOSGpuList => iOSGpuList;

    /// <summary>The graphics processors by which the device is classified.</summary>
    public GpuData[] AndroidGpuList => androidGpuList;

    public bool IsProduction => isProduction;

    /// <summary>A build for rehearsals, with the services that players have.</summary>
    public bool IsSandBox => isSandBox;

    /// <summary>Logs and developer tools are on.</summary>
    public bool IsDebugMode => isDebugMode;

    public string BuildVersion => buildVersion;
    public string BuildNumber => buildNumber;

    /// <summary>The key whose first 16 characters encipher the saved records. Where the build brings none, the installation has its own.</summary>
    public string EncryptHashKey => encryptHashKey.Length > 0 ? encryptHashKey : encryptHashKey = KeyOfInstallation();

    /// <summary>To be said before the game starts.</summary>
    public void ForceDebugOn() => isDebugMode = true;

    /// <summary>For the rest of the run. What decided by it at the start stays as it is.</summary>
    public void ForceDebugOff() => isDebugMode = false;

    private static string KeyOfInstallation()
    {
        const string name = ConfigName + ".encryptHashKey";
        if (!Run.Preferences.Has(name))
            Run.Preferences.Set(name, RandomNumberGenerator.GetString("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", 32));
        return Run.Preferences.Get(name);
    }
}
