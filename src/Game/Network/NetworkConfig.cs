namespace Quill.Network;

public enum NetworkType { None, VM, Dev, Test, Test02, QualityAssurance, Staging, Production }

public enum ProtocolType { Http, Https }

/// <summary>The server on which this build plays, and the patience with it.</summary>
public sealed class NetworkConfig : DataAsset
{
    public const string ConfigName = "Quill.Network.Config";

    [Authored] private bool isConnectServer = true;
    [Authored] private NetworkType networkType = NetworkType.VM;
    [Authored] private NetworkTypeSettings[] settingList = [];
    [Authored] private float timeoutSeconds;
    [Authored] private int retryCount;

    /// <summary>If not, every command succeeds at once without an answer.</summary>
    public bool IsConnectServer => isConnectServer;

    public NetworkType Type => networkType;

    /// <summary>For one attempt; whole seconds count.</summary>
    public float TimeoutSeconds => timeoutSeconds;

    /// <summary>How often a request is sent again before the player hears of it.</summary>
    public int RetryCount => retryCount;

    public string HostName => Current.HostName;

    /// <summary>At least 32 letters or digits. It serves until the server gives a session its own.</summary>
    public string InitialSharedKey => Current.InitialSharedKey;

    public string InitialApiUrl => $"{Current.ProtocolType}://{HostName}/";

    private NetworkTypeSettings Current => Array.Find(settingList, settings => settings.NetworkType == networkType) ?? settingList.FirstOrDefault() ?? new();

    /// <summary>Plays on this server from the next start or restart of the game on.</summary>
    public void Use(string hostName, string initialSharedKey) =>
        settingList = [new NetworkTypeSettings(networkType, ProtocolType.Http, hostName, initialSharedKey)];

    public sealed class NetworkTypeSettings
    {
        [Authored] private NetworkType networkType = NetworkType.Dev;
        [Authored] private ProtocolType protocolType = ProtocolType.Https;
        [Authored] private string hostName = "";
        [Authored] private string initialSharedKey = "";

        public NetworkTypeSettings() { }

        internal NetworkTypeSettings(NetworkType networkType, ProtocolType protocolType, string hostName, string initialSharedKey) =>
            (this.networkType, this.protocolType, this.hostName, this.initialSharedKey) = (networkType, protocolType, hostName, initialSharedKey);

        public NetworkType NetworkType => networkType;
        public ProtocolType ProtocolType => protocolType;
        public string HostName => hostName;
        public string InitialSharedKey => initialSharedKey;
    }
}
