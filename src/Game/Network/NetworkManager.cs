using System.Security.Cryptography;

namespace Quill.Network;

public delegate void TimeDelegate(long serverTime);
public delegate void NetworkLoadingDelegate(bool isLoading);

/// <summary>
/// Sends commands to the game server, one at a time and in the order in which they were played. After trouble on the way it
/// tries again; every other failure goes to the <see cref="NetworkErrorHandler"/>.
/// </summary>
public sealed class NetworkManager : SingletonComponent<NetworkManager>
{
    /// <summary>Bytes of an answer. All that a player owns takes a hundredth of it.</summary>
    private const long LongestAnswer = 32 << 20;

    private static readonly RunLocal<Known> Shared = new(static () => new Known());

    private readonly List<CommandBase> commandList = [];
    private NetworkSaveData saveData = new();
    private CommandBase? currentCommand;
    private NetworkRequest request = null!;
    private WebRequest? exchange;
    private IDisposable? timeout;
    private int retryCount;
    private long releasedAt;
    private bool isLoading;

    /// <summary>Facts that can be asked for before there is a manager.</summary>
    private sealed class Known
    {
        public NetworkConfig? Config;
        public TimeDelegate? TimeEvent;
        public NetworkLoadingDelegate? LoadingEvent;
        public string BaseApiUrl = "", ResourceVersion = "";
        public long TimeStamp;
    }

    /// <summary>Tells the server's time with each answer; 0 if this build has no server.</summary>
    public static event TimeDelegate TimeEvent
    {
        add => Shared.Value.TimeEvent += value;
        remove => Shared.Value.TimeEvent -= value;
    }

    /// <summary>Tells whether the player has to wait for the server.</summary>
    public static event NetworkLoadingDelegate LoadingEvent
    {
        add => Shared.Value.LoadingEvent += value;
        remove => Shared.Value.LoadingEvent -= value;
    }

    public static NetworkConfig Config =>
        Shared.Value.Config ??= Run.Assets.BuiltIn<NetworkConfig>("Config/" + NetworkConfig.ConfigName) ?? new NetworkConfig();

    /// <summary>Where commands are sent, with a slash at the end.</summary>
    public static string BaseApiUrl { get => Shared.Value.BaseApiUrl; set => Shared.Value.BaseApiUrl = value; }

    /// <summary>The content that belongs to this session. An answer that knows newer content is an error.</summary>
    public static string ResourceVersion { get => Shared.Value.ResourceVersion; set => Shared.Value.ResourceVersion = value; }

    /// <summary>The server's time at its last answer.</summary>
    public static long TimeStamp => Shared.Value.TimeStamp;

    public static string ClientVersion => Run.Application.Version;

    /// <summary>Whether a command is on its way or its error is still being dealt with.</summary>
    public static bool IsConnection => IsValid && Instance.currentCommand is not null;

    public static NetworkSaveData SaveData => Instance.saveData;

    /// <summary>Whether this installation has an account.</summary>
    public static bool IsEntry => SaveData.IsEntry;

    public NetworkActivity Activity { get; } = new("");

    internal Sender Sender => new()
    {
        ClientVersion = ClientVersion,
        Uuid = saveData.UUID,
        UserId = saveData.UserId,
        Password = saveData.Password,
    };

    /// <summary>Begins a new session on the configured server. Waiting commands stay; <see cref="LogOut"/> drops them.</summary>
    public void Initialize()
    {
        LoadAccount();
        StartOver();
    }

    /// <summary>Drops all commands and the session.</summary>
    public void LogOut()
    {
        commandList.Clear();
        Release();
        SetLoading(false);
        StartOver();
    }

    /// <summary>Forgets the account, for a new one.</summary>
    public void Reset()
    {
        RefreshSaveData();
        StartOver();
    }

    public void RefreshSaveData()
    {
        NetworkSaveData.Delete(0);
        LoadAccount();
    }

    /// <summary>Goes back to the key that every session starts with.</summary>
    public void RefreshActivity() => Activity.Initialize(Config.InitialSharedKey);

    private void LoadAccount()
    {
        saveData = NetworkSaveData.Load(0);
        if (saveData.UUID.Length > 0)
            return;
        // The id does not come from the run's own chance, which repeats itself.
        saveData.UUID = new Guid(RandomNumberGenerator.GetBytes(16)).ToString();
        saveData.Save(0);
    }

    private void StartOver()
    {
        RefreshActivity();
        BaseApiUrl = Config.InitialApiUrl;
    }

    internal void Request(CommandBase command)
    {
        if (Config.IsConnectServer)
        {
            commandList.Add(command);
            return;
        }
        command.SucceededEvent?.Invoke();
        Shared.Value.TimeEvent?.Invoke(0);
    }

    /// <summary>Whether the command still waits, is on its way or has an error that is being dealt with.</summary>
    internal bool Holds(CommandBase command) => command == currentCommand || commandList.Contains(command);

    protected override void Updated()
    {
        if (currentCommand is null && commandList.Count > 0 && Run.Clock.Frame > releasedAt && BaseApiUrl.Length > 0)
            Execute(commandList[0]);
    }

    private void Execute(CommandBase command)
    {
        commandList.RemoveAt(0);
        currentCommand = command;
        NetworkLog.Start(command);
        NetworkLog.Format("UUID: {0}", saveData.UUID);
        SetLoading(true);
        retryCount = 0;
        request = new NetworkRequest(command, Sender, Activity);
        if (request.Exception is { } exception)
            Error(exception);
        else
            Connect();
    }

    private void Connect()
    {
        exchange = Run.Web.Post(request.Url, request.Body, request.Headers, answer =>
        {
            if (answer == exchange)
                Finish(answer);
        }, LongestAnswer);
        timeout = this.AfterFrames(Run.Clock.FrameRate * (int)Config.TimeoutSeconds, () =>
        {
            // The command goes on: the server may be at work, and will know the request when it comes again.
            EndAttempt();
            Error(new NetworkException(ClientErrorType.Timeout));
        });
    }

    private void Finish(WebRequest answer)
    {
        EndAttempt();
        var command = currentCommand!;
        var response = new NetworkResponse(answer.Headers, answer.Body, answer.Error, command, this);
        if (response.Exception is not { } exception)
            Succeed(command);
        else if (exception.ClientErrorType == ClientErrorType.DisagreementResourceVersion && command.ResourceVersionEvent is { } restart)
            restart(exception);
        else
            Error(exception);
    }

    private void EndAttempt()
    {
        Disconnect();
        NetworkLog.Format("Finished: {0}", currentCommand!.Request.GetType().FullName!);
    }

    private void Disconnect()
    {
        exchange = null;
        timeout?.Dispose();
    }

    private void Succeed(CommandBase command)
    {
        var (time, data) = (command.ResponseBase!.Timestamp, command.ResponseBase.Data);
        Activity.Update(data.SharedKey, data.Sessionid, time);
        if (command is GateOpen { ResponseData: var gate })
            (BaseApiUrl, ResourceVersion) = (gate.EpApi, gate.ResVer);
        if (data.Uid.Length > 0 && data.Pwd.Length > 0)
        {
            (saveData.UserId, saveData.Password) = (data.Uid, data.Pwd);
            saveData.Save(0);
        }
        Shared.Value.TimeStamp = time;
        try
        {
            Shared.Value.TimeEvent?.Invoke(time);
        }
        finally
        {
            Release();
            try
            {
                command.SucceededEvent?.Invoke();
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                Run.Log.Exception(e);
                FailOver(command);
            }
            finally
            {
                SetLoading(false);
            }
        }
    }

    /// <summary>A screen that can't take its answer in waits for nothing more, and the player knows.</summary>
    private static void FailOver(CommandBase command)
    {
        var error = new NetworkException();
        error.SetMessage("エラーが発生しました");
        NetworkErrorHandler.Analyze(error, () => command.ErrorEvent?.Invoke(error), null);
    }

    private void Error(NetworkException exception)
    {
        var command = currentCommand!;
        if (exception.ErrorLevel == ErrorLevel.Warning && !command.IsForceRetry && retryCount++ < Config.RetryCount)
        {
            Connect();
            return;
        }
        SetLoading(false);
        if (exception.ErrorLevel == ErrorLevel.Warning && command.IsForceRetry)
            NetworkErrorHandler.Analyze(exception, SendAgain, null);
        else
            NetworkErrorHandler.Analyze(exception, GiveUp, GiveUpAll);

        // By the time the player answers, a restart may have dropped the command.
        void SendAgain()
        {
            if (currentCommand != command)
                return;
            SetLoading(true);
            Connect();
        }

        void GiveUp()
        {
            if (currentCommand != command)
                return;
            Release();
            command.ErrorEvent?.Invoke(exception);
        }

        void GiveUpAll()
        {
            CommandBase[] all = [command, .. commandList];
            foreach (var waiting in all)
                waiting.CriticalEvent?.Invoke();
            LogOut();
        }
    }

    private void Release()
    {
        Disconnect();
        currentCommand = null;
        releasedAt = Run.Clock.Frame;
    }

    /// <summary>Others count: what is raised once is lowered once, even if a callback has dropped everything meanwhile.</summary>
    private void SetLoading(bool isLoading)
    {
        if (this.isLoading == isLoading)
            return;
        this.isLoading = isLoading;
        Shared.Value.LoadingEvent?.Invoke(isLoading);
    }
}
