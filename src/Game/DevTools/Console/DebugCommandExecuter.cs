using BRIO.Menu.PresentBox;
using BRIO.Menu.Recording;
using Quill;
using Quill.Network;

namespace BRIO;

/// <summary>
/// Runs the console's command lines and scripts, one line after the other. Each call answers whether what called it goes on.
/// </summary>
public static class DebugCommandExecuter
{
    private static readonly RunLocal<DebugCommandData[]> DataList = new(static () => []);

    private static readonly Dictionary<string, Func<string, string[], Task<bool>>> Commands = new()
    {
        ["api"] = CallApi,
        ["script"] = CallScript,
        ["present_get"] = static (_, _) => GetPresents(isAll: false),
        ["present_get_all"] = static (_, _) => GetPresents(isAll: true),
        ["recording"] = static (work, _) => Record(work),
        ["transfer_code_copy"] = Do(static () => PluginManager.SetClipBoard(UserModelManager.Instance.TransferCode)),
        ["user_code_copy"] = Do(static () => PluginManager.SetClipBoard(UserModelManager.Instance.UserCode)),
        ["logout"] = Do(static () => GameManager.Instance.Restart()),
        ["network_reset"] = Do(static () => NetworkManager.Instance.Reset()),
        ["user_reset"] = Do(static () =>
        {
            NetworkManager.Instance.Reset();
            GameManager.Instance.Restart();
        }),
    };

    public static IEnumerable<string> CommandNames => Commands.Keys;
    public static IReadOnlyList<DebugCommandData> Scripts => DataList.Value;

    public static void SetDataList(DebugCommandData[] list) => DataList.Value = list;

    public static async Task<bool> CallScript(string fileName, params string[] args)
    {
        // A script that calls itself can be stopped by a restart, and freezes nothing.
        await Task.Yield();
        if (Array.Find(DataList.Value, data => data.Name == fileName) is { } script)
            return await ExcuteArray(script.CommandList, args);
        var closed = new TaskCompletionSource<bool>();
        var guess = DebugCompletion.Guess(fileName, DataList.Value.Select(static data => data.Name));
        PopupManager.Instance.Error($"{fileName} が見つかりませんでした。{guess}", () => closed.SetResult(true));
        return await closed.Task;
    }

    public static async Task<bool> ExcuteArray(string[] texts, params string[] args)
    {
        foreach (var text in texts)
            if (!await Execute(DebugArguments.ReplaceScriptArgs(text, args)))
                return false;
        return true;
    }

    public static Task<bool> Execute(string text)
    {
        var words = text.Split(' ');
        if (Commands.TryGetValue(words[0].ToLowerInvariant(), out var command))
            return command(words.ElementAtOrDefault(1) ?? "", [.. words.Skip(2)]);
        Run.Log.Error($"{words[0]} 未定義の命令です。{DebugCompletion.Guess(words[0], CommandNames)}");
        return Task.FromResult(true);
    }

    private static Func<string, string[], Task<bool>> Do(Action action) => (_, _) =>
    {
        action();
        return Task.FromResult(true);
    };

    /// <summary>Sends any command of the game server.</summary>
    private static async Task<bool> CallApi(string apiName, string[] list)
    {
        try
        {
            if (DebugApi.Find(apiName) is not { } api)
            {
                Run.Log.Error($"{DebugApi.ClassNameOf(apiName)} は見つかりませんでした。{DebugCompletion.Guess(apiName, DebugApi.All.Select(static one => one.Path))}");
                return false;
            }
            if (!await LogIn())
                return false;
            var error = await api.Create(DebugArguments.CreateArgs(list)).PlayAsync();
            if (error is { ErrorLevel: ErrorLevel.Others })
                Run.Log.Warning(error.Message);
            return error is null or { ErrorLevel: ErrorLevel.Others };
        }
        catch (Exception e)
        {
            // After a restart nobody waits for the answer any more.
            if (e is not OperationCanceledException)
                Run.Log.Exception(e);
            return false;
        }
    }

    /// <summary>On the title nobody is logged in yet.</summary>
    internal static async Task<bool> LogIn() => LoginManager.Instance.IsLogin || await Try(static async () =>
    {
        await LoginManager.Instance.Login();
        await UserModelManager.Instance.RequestPlayer();
    });

    /// <summary>Records a work by its place in the list. What brought its points is in the log.</summary>
    private static async Task<bool> Record(string work) => await LogIn() &&
        await Try(() => RecordingModel.Instance.RequestActionDebug(int.TryParse(work, out var place) ? place - 1 : 0));

    private static async Task<bool> GetPresents(bool isAll) => await LogIn() && await Try(async () =>
    {
        PresentBoxModel box;
        do
        {
            box = new PresentBoxModel(PresentTimeFilter.All);
            await box.RequestIndex();
        }
        while (box.PresentList.Length > 0 && (await box.RequestGet(box.PresentList)).IsGet && isAll);
    });

    /// <summary>Answers whether the request succeeded. The developer is told of a failure, but not of a restart that ends the request.</summary>
    private static async Task<bool> Try(Func<Task> request)
    {
        try
        {
            await request();
            return true;
        }
        catch (Exception error)
        {
            PopupManager.Instance.Tell(error);
            return false;
        }
    }
}
