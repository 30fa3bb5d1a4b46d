using System.Net.Http.Headers;
using Engine;
using LocalServer;
using Quill.Network;

namespace Benchmarks;

/// <summary>A player's connection to a world: each command waits for its answer, and who is refused may go on.</summary>
internal sealed class PlayerLine : IDisposable
{
    private readonly HttpClient http = new();
    private readonly World world;
    private readonly long id;
    private string key, session = "";

    public PlayerLine(World world)
    {
        (this.world, key) = (world, world.InitialKey);
        var entry = Play(new UserEntry()).ResponseData;
        var login = new UserLogin();
        login.Request.SetRequired(new Sender { ClientVersion = "1", Uuid = "", UserId = entry.uid, Password = entry.pwd });
        Play(login);
        (key, session, id) = (login.ResponseData.shared_key, login.ResponseData.sessionid, long.Parse(entry.uid));
    }

    /// <summary>The account as the server knows it now: a refused command makes all records anew.</summary>
    public Account Account => world.Accounts.Find(id)!;

    /// <summary>Carries out a command that can't be refused.</summary>
    public T Play<T>(T command) where T : CommandBase =>
        Try(command) ? command : throw new InvalidOperationException($"{command.ApiName}: {command.ResponseBase?.message}");

    /// <summary>Answers whether the server agreed.</summary>
    public bool Try(CommandBase command)
    {
        var body = Envelope.Seal(Json.WriteBytes(command.Request), key);
        using var request = new HttpRequestMessage(HttpMethod.Post, $"{world.Address}api/{command.ApiName}/") { Content = new ByteArrayContent(body) };
        request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        request.Headers.Add("hash", Envelope.Sign(body, key));
        if (session.Length > 0)
            request.Headers.Add("sid", session);
        using var answer = http.Send(request);
        using var content = new MemoryStream();
        answer.Content.ReadAsStream().CopyTo(content);
        command.SetResponseBody(new Answer(Envelope.Open(content.ToArray(), key)));
        return answer.Headers.GetValues("QUILLF_RESULT").Single() == "0";
    }

    public void Dispose() => http.Dispose();

    private sealed class Answer(byte[] json) : IDecodedData
    {
        public T Get<T>() where T : new() => Json.Read<T>(json);
    }
}
