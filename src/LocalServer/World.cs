using System.Collections.Concurrent;
using System.Text.Json;
using BRIO;
using Engine;

namespace LocalServer;

public sealed record WorldOptions
{
    /// <summary>A part of its addresses, so in small letters.</summary>
    public string Name { get; init; } = "brio";

    /// <summary>Where its state is kept; without a folder it ends with the world.</summary>
    public string? DataFolder { get; init; }

    /// <summary>Where a copy of its state is kept, in case that something happens to it.</summary>
    public string? CopyFolder { get; init; }

    /// <summary>The built content that clients download.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>The tables of the game's design, if not those of the built content.</summary>
    public MasterAssets? Master { get; init; }

    /// <summary>The lines of its heroines, if not the lines of the built content.</summary>
    public SituationAsset.SituationData[]? Situations { get; init; }

    /// <summary>The state of its players when they first come.</summary>
    public SampleAccount NewPlayers { get; init; }

    /// <summary>The scenes that players see, once each, before they get to the home screen.</summary>
    public Welcome Welcome { get; init; }

    /// <summary>The time in UTC. While the world is open, it only passes.</summary>
    public Func<DateTime> Clock { get; init; } = new SteadyClock().Read;

    /// <summary>Where chance begins: draws, drops and the seeds of lessons.</summary>
    public int Seed { get; init; } = Environment.TickCount;

    /// <summary>Lets clients send the commands below debug/.</summary>
    public bool IsDebug { get; init; }

    /// <summary>Hears of commands that failed by a fault of the server's.</summary>
    public Action<string> Log { get; init; } = Console.Error.WriteLine;
}

/// <summary>
/// One game world: its players, its clock and its chance. Commands are carried out one after the other, each in a transaction
/// of its own.
/// </summary>
public sealed class World : IDisposable
{
    private static readonly Dictionary<string, Handler> Handlers = typeof(Handler).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(Handler)) && !type.IsAbstract)
        .Select(static type => (Handler)Activator.CreateInstance(type)!)
        .ToDictionary(static handler => handler.Path);

    private readonly Lock turn = new();
    private readonly WorldOptions options;
    private readonly Database database;
    private readonly WorldCopy? copy;
    private readonly StoredAnswers answers;
    private readonly WorldClock clock;

    internal World(WorldOptions options, string address)
    {
        (this.options, Address, NewPlayers, Welcome) = (options, address, options.NewPlayers, options.Welcome);
        copy = options.CopyFolder is null ? null : new WorldCopy(options.CopyFolder, options.Clock);
        database = Database.Open(options.DataFolder, copy);
        answers = new StoredAnswers(database);
        clock = new WorldClock(database, options.Clock);
        Random = new SeededRandom(options.Seed);
        Master = options.Master ?? Read<MasterAssets>("MasterAssets") ?? throw new InvalidOperationException($"There are no master tables in {ContentFolder}");
        HomeLines = new HomeLines(options.Situations ?? Read<SituationAsset>(Live2DManager.SituationAssetName)?.HeroineDataList ?? [], Master);
        Accounts = new Accounts(database, Random);
        database.Do("INSERT OR IGNORE INTO keys VALUES ('initial', $1)", Secret.NewKey());
        InitialKey = database.Value<string>("SELECT value FROM keys WHERE name = 'initial'")!;
        Accounts.Fit(this);
    }

    public string Name => options.Name;

    /// <summary>Where it is found, with a slash at the end.</summary>
    public string Address { get; }

    /// <summary>The host for a client's configuration: the first command goes there.</summary>
    public string ApiHost => Address["http://".Length..] + "api";

    /// <summary>The key for a client's configuration, made when the world was.</summary>
    public string InitialKey { get; }

    /// <summary>Clients that have loaded another one must start again.</summary>
    public string ResourceVersion { get; set; } = "1";

    /// <summary>Players who have agreed to other terms of use are asked again when they log in.</summary>
    public int PolicyVersion { get; set; } = 1;

    /// <summary>The loss that happened before this world was opened, if there was any. Players should hear of it.</summary>
    public WorldLoss? Loss => database.Loss;

    /// <summary>Whether this program's own player begins anew, for nobody here knows their account. They should hear of that, too.</summary>
    public bool HasForgotten { get; private set; }

    /// <summary>The state of players when they first come.</summary>
    public SampleAccount NewPlayers { get; set; }

    /// <summary>The refusals with which the next commands fail, one after the other, to see how the game takes them.</summary>
    public ConcurrentQueue<Refusal> Refusals { get; } = new();

    public Accounts Accounts { get; }

    public SeededRandom Random { get; }

    public MasterAssets Master { get; }

    /// <summary>The events that are on or still give out what they owe, the next to end first.</summary>
    internal Round[] Events => Calendar.At(this);

    /// <summary>The scenes that players see before they get to the home screen.</summary>
    public Welcome Welcome { get; set; }

    /// <summary>Seconds by which this world is ahead of its clock, until it is closed.</summary>
    public long TimeOffset { get; set; }

    /// <summary>Goes on to an event's next first day, unless it is on already.</summary>
    public void GoTo(int held) => TimeOffset += Math.Max(0, Calendar.Next(this, held).StartAt - Time);

    public HomeLines HomeLines { get; }

    /// <summary>In Unix seconds.</summary>
    public long Time => clock.Now + TimeOffset;

    /// <summary>Date and hour in Japan.</summary>
    public DateTimeOffset Now => DateTimeOffset.FromUnixTimeSeconds(Time).ToOffset(TimeManager.UTCJapan);

    /// <summary>The number of the day, which begins at midnight in Japan.</summary>
    public long Day => (Time + 9 * 3600) / 86400;

    /// <summary>The day of the week so many days from now, from 1 for Monday.</summary>
    public int Weekday(int days) => (int)((Day + days + 3) % 7) + 1; // the first day of all was a Thursday

    /// <summary>When a day begins, in Unix seconds.</summary>
    public static long StartOf(long day) => day * 86400 - 9 * 3600;

    internal string? ContentFolder => options.ContentFolder;
    internal Action<string> Log => options.Log;

    private T? Read<T>(string asset) where T : Asset
    {
        if (ContentFolder is null)
            return null;
        using var run = new Run(new RunOptions { ContentFolder = ContentFolder });
        return Run.Assets.BuiltIn<T>(asset);
    }

    /// <summary>The key of a session, nothing if the session is over. Who has none yet holds the initial key.</summary>
    internal string? KeyOf(string session)
    {
        lock (turn)
            return session.Length == 0 ? InitialKey : Accounts.KeyOf(session);
    }

    /// <summary>Code and name of the player who opens a page, if the address proves it.</summary>
    internal (string Code, string Name) Reader(string code, string hash)
    {
        lock (turn)
            return long.TryParse(code, out var id) && Accounts.Find(id) is { } account && account.Get<Login>().IsRightForPages(hash)
                ? (code, account.Get<Standing>().name)
                : ("", "");
    }

    /// <summary>
    /// Leads the device of this program's own player back to their account, after one side has lost its memory: a device that knows
    /// none gets that which played last, and an account that this world does not know begins anew.
    /// </summary>
    /// <returns>The account that the device logs in with; nothing if nobody has played yet.</returns>
    public (string Uid, string Password) Recognize(string uid, string password)
    {
        lock (turn)
        {
            Accounts.Change(() =>
            {
                if (uid.Length == 0 && Accounts.Latest is { } latest)
                    (uid, password) = ($"{latest.Id}", latest.Get<Login>().Renew());
                else if (long.TryParse(uid, out var id))
                {
                    var known = Accounts.Find(id);
                    HasForgotten = known is null;
                    // The copy of a lost world may know an older password.
                    if (known is null || Loss is not null)
                        (known ?? UserEntry.Begin(Accounts.Add(id), this)).Get<Login>().Accept(password);
                }
            });
            return (uid, password);
        }
    }

    /// <summary>Carries a command out, once however often its request comes.</summary>
    internal Reply Answer(string path, SignedRequest request)
    {
        if (Refusals.TryDequeue(out var refusal))
            throw refusal;
        var handler = HandlerOf(path);
        lock (turn)
            return clock.AtOneMoment(() => Answer(handler, request));
    }

    private Reply Answer(Handler handler, SignedRequest request)
    {
        if (handler.OnlyLooks && !options.IsDebug)
            return CarryOut(handler, request);
        if (answers.Find(request) is { } known)
            return known;
        Reply reply = null!;
        Accounts.Change(() =>
        {
            // The request may be the last thing that its session does.
            var (before, sender) = (database.Changes, Accounts.LoggedIn(request.Session)?.Id ?? 0);
            reply = CarryOut(handler, request);
            Accounts.Save();
            if (database.Changes == before)
                return;
            if (handler.OnlyLooks)
                throw new InvalidOperationException("It should only have looked, but it changed something");
            answers.Keep(sender, request, reply);
            clock.Note();
        });
        copy?.Update(database);
        return reply;
    }

    private Reply CarryOut(Handler handler, SignedRequest request)
    {
        using var json = JsonDocument.Parse(request.Open());
        var call = new Call(this, handler.IsForPlayers ? Accounts.LoggedIn(request.Session) : null, json.RootElement);
        try
        {
            var answer = handler is { IsForPlayers: true, OnlyLooks: false } ? Do(handler, call) : handler.Answer(call);
            // A client learns the version from the data of the gate's answer.
            return new Reply(0, Wire.Write(Time, "", handler.IsForPlayers ? ResourceVersion : "", answer));
        }
        catch (Refusal refusal) when (refusal.KeepsChanges)
        {
            return Wire.Refuse(Time, refusal);
        }
    }

    /// <summary>Carries out a player's command that may change something, and all that goes with any such command.</summary>
    private static CommandBase.ResponseDataBase? Do(Handler handler, Call call)
    {
        Dues.Settle(call);
        GemDiary.Note(handler.Path, call);
        var answer = handler.Answer(call);
        Deeds.Note(handler.Path, call, answer);
        Career.Note(handler.Path, call);
        GemDiary.Note(handler.Path, call);
        MissionNews.Tell(call, answer);
        return answer;
    }

    private Handler HandlerOf(string path)
    {
        if (!options.IsDebug && path.StartsWith("debug/", StringComparison.Ordinal))
            throw new Refusal(Refusal.NoDebug, $"「{path}」は開発用のサーバーでしか使えません");
        return Handlers.GetValueOrDefault(path) ?? throw new Refusal(Refusal.NotBuilt, $"「{path}」はまだ準備中です");
    }

    public void Dispose()
    {
        lock (turn)
        {
            copy?.Finish(database);
            database.Dispose();
        }
    }
}
