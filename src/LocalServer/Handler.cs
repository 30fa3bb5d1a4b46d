using System.Reflection;
using System.Text.Json;
using Engine;

namespace LocalServer;

/// <summary>
/// Answers one command of the game, under the same path and class name as the client's. There is one of each for all worlds,
/// so it keeps nothing itself: what lasts belongs to the <see cref="Account"/>.
/// </summary>
public abstract class Handler(string path)
{
    public string Path => path;

    /// <summary>Whether it needs a player who has logged in.</summary>
    public virtual bool IsForPlayers => true;

    /// <summary>Whether it leaves everything as it was. That spares the server to look for changes.</summary>
    public virtual bool OnlyLooks => false;

    /// <summary>Answers with the answer record of the client's command, or nothing if it has none.</summary>
    public abstract CommandBase.ResponseDataBase? Answer(Call call);
}

/// <summary>A handler that reads its request as the client's record.</summary>
/// <typeparam name="T">The <c>RequestBody</c> of the client's command.</typeparam>
public abstract class Handler<T>(string path) : Handler(path) where T : CommandBase.RequestBodyBase
{
    public sealed override CommandBase.ResponseDataBase? Answer(Call call) => Answer(call, call.Read<T>());

    protected abstract CommandBase.ResponseDataBase? Answer(Call call, T asked);
}

/// <summary>A command as it came in: the world and the account that it belongs to, and the fields of its request.</summary>
public sealed class Call(World world, Account? account, JsonElement request)
{
    public World World => world;

    public Account Account => account ?? throw new Refusal(Refusal.NoSession, "ログインが必要です");

    /// <summary>The number of presents that wait for the player.</summary>
    public int PresentCount => Account.Get<PresentBox>().CountAt(world.Time);

    /// <summary>Puts a present into the player's box.</summary>
    public void Give(Common.ItemData item, string reason) => Account.Get<PresentBox>().Put(item, reason, world.Time);

    /// <summary>The request as the client's record. If a field is missing, the command fails.</summary>
    public T Read<T>() where T : CommandBase.RequestBodyBase
    {
        foreach (var field in typeof(T).GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly))
            _ = this[field.Name];
        return Json.Read<T>(request.GetRawText());
    }

    /// <summary>The same player with another command, which the server thought of itself.</summary>
    public Call With(CommandBase command)
    {
        using var json = JsonDocument.Parse(Json.WriteBytes(command.Request));
        return new(world, account, json.RootElement.Clone());
    }

    /// <summary>The call of another player in the same world.</summary>
    public Call Of(Account other) => new(world, other, default);

    /// <summary>A field of the request. If it is missing, the command fails.</summary>
    public JsonElement this[string field] =>
        request.TryGetProperty(field, out var value) ? value : throw new FormatException($"The request has no {field}");
}
