using System.Text.Json.Nodes;

namespace Quill.Network;

partial class CommandBase
{
    private static readonly string[] Secrets = ["pwd", "transfer_pwd"];

    /// <summary>The request as it would leave now, without passwords. Setting it changes the fields that the text holds.</summary>
    public string RequestJson
    {
        get
        {
            Request.SetRequired(NetworkManager.Instance.Sender);
            var request = JsonNode.Parse(Json.WriteBytes(Request))!.AsObject();
            foreach (var secret in Secrets)
            {
                request.Remove(secret);
                request["user"]!.AsObject().Remove(secret);
            }
            return request.ToJsonString();
        }
        set => Json.ReadInto(Request, value);
    }

    /// <summary>Sends the command when its turn comes. One of the callbacks tells what came of it, unless the game starts again before.</summary>
    /// <param name="succeededEvent">The answer is there.</param>
    /// <param name="errorEvent">The command failed, and the player knows if it is nothing that this screen should deal with.</param>
    /// <param name="isForceRetry">If the command gets lost on its way, the player can only send it again.</param>
    /// <param name="resourceVersionEvent">The answer is there, but the game has to start again for newer content.</param>
    public void Play(SucceededDelegate succeededEvent, ErrorDelegate errorEvent,
        bool isForceRetry = false, ResourceVersionDelegate? resourceVersionEvent = null)
    {
        (IsForceRetry, ResourceVersionEvent) = (isForceRetry, resourceVersionEvent);
        Play(succeededEvent, errorEvent, criticalEvent: null);
    }

    /// <summary>Answers with the error, or nothing if there was none. A restart of the game cancels it.</summary>
    /// <param name="isForceRetry">If it gets lost on its way, the player can only send it again.</param>
    public async Task<NetworkException?> PlayAsync(bool isForceRetry = false)
    {
        IsForceRetry = isForceRetry;
        var hasEnded = false;
        NetworkException? error = null;
        Play(() => hasEnded = true, exception => (hasEnded, error) = (true, exception), criticalEvent: null);
        var manager = NetworkManager.Instance;
        await manager.Until(() => hasEnded || !manager.Holds(this));
        return hasEnded ? error : throw new OperationCanceledException($"{ApiName} was given up");
    }

    internal void Play(SucceededDelegate succeededEvent, ErrorDelegate errorEvent, CriticalDelegate? criticalEvent)
    {
        (SucceededEvent, ErrorEvent, CriticalEvent) = (succeededEvent, errorEvent, criticalEvent);
        NetworkManager.Instance.Request(this);
    }
}

public static class CommandBaseExtensions
{
    /// <summary>Plays the command for each subscriber, who gets it back with its answer, or its error as the stream's end.</summary>
    public static Observable<T> PlayAsObservable<T>(this T command) where T : CommandBase =>
        Observable.Create<T>(observer =>
        {
            command.Play(Succeeded, exception => observer.OnCompleted(Result.Failure(exception)), observer.OnCompleted);
            return Disposable.Empty;

            void Succeeded()
            {
                observer.OnNext(command);
                observer.OnCompleted();
            }
        });
}
