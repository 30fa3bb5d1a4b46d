using Quill;

namespace BRIO;

/// <summary>Tells the push service who the player is and what they do. Only builds for players and their rehearsals do so.</summary>
public sealed class GrowthPushManager : SingletonClass<GrowthPushManager>
{
    private Action<string>? getTokenEvent;

    public enum Environment { Unknown, Development, Production }

    /// <summary>Where the service reaches this device; empty until it says so.</summary>
    public string Token { get; private set; } = "";

    private static bool IsUsed => BasicConfig.Instance is { IsProduction: true } or { IsSandBox: true };

    /// <summary>Each listener hears of the token once.</summary>
    public void AddGetTokenEvent(Action<string> onGetTokenCallback) => getTokenEvent += onGetTokenCallback;
    public void RemoveGetTokenEvent(Action<string> onGetTokenCallback) => getTokenEvent -= onGetTokenCallback;

    public void Initialize()
    {
        if (IsUsed)
            Initialize(ServiceConfig.Instance.PushApplicationId, BasicConfig.Instance.IsProduction ? Environment.Production : Environment.Development);
    }

    public void Initialize(string applicationId, Environment environment)
    {
        Run.Platform.Push.Start(applicationId, environment == Environment.Production ? "production" : "development");
        Watches.Watch(GetDeviceToken).Where(static token => token.Length > 0).Take(1).Subscribe(token =>
        {
            Token = token;
            var listeners = getTokenEvent;
            getTokenEvent = null;
            listeners?.Invoke(token);
        });
    }

    public string GetDeviceToken() => Run.Platform.Push.Token;

    public void SetTag(string name, string value = "")
    {
        if (IsUsed)
            Run.Platform.Push.Tag(name, value);
    }

    public void TrackEvent(string name, string value = "")
    {
        if (!IsUsed)
            return;
        QuillDebug.Log($"Track Event {name}:[{value}]");
        Run.Platform.Push.Event(name, value);
    }
}
