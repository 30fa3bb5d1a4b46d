using System.Numerics;

namespace BRIO;

/// <summary>This session, as the log-in told of it, and the measures of the screen.</summary>
public static class GameModel
{
    public const int MaxResolutionSize = 1334;
    public const int FrameRate = 30;

    public static readonly Vector2 IdealScreenSize = new(1334, 750);
    public static readonly Vector2 MaxScreenSize = new(1624, 750);

    private static readonly RunLocal<Session> Current = new(static () => new Session());

    private sealed class Session
    {
        public string? ResourceServer, WebviewServer, ResourceVersion;
        public bool IsTutorialEnd;
        public int PolicyVersion = -1;
    }

    public static float IdealAspectRate => IdealScreenSize.X / IdealScreenSize.Y;
    public static float MaxAspectRate => MaxScreenSize.X / MaxScreenSize.Y + 0.001f;

    // None until the first log-in
    public static string? ResourceServerAddress => Current.Value.ResourceServer;
    public static string? WebviewServerAddress => Current.Value.WebviewServer;
    public static string? ResourceVersion => Current.Value.ResourceVersion;

    public static bool IsTutorialEnd { get => Current.Value.IsTutorialEnd; set => Current.Value.IsTutorialEnd = value; }

    /// <summary>The tutorial leads the player by the hand, and there is no way back. Nobody is in it on the title, before it has begun.</summary>
    public static bool IsInTutorial => TutorialManager.IsValid && LoginManager.Instance.IsLogin && !IsTutorialEnd;

    /// <summary>The version of the terms of use that are in force.</summary>
    public static int PolicyVersion { get => Current.Value.PolicyVersion; set => Current.Value.PolicyVersion = value; }

    public static void SetServerData(Api.GateOpen.Answer data) =>
        (Current.Value.ResourceServer, Current.Value.WebviewServer, Current.Value.ResourceVersion) = (data.ep_res, data.ep_webview, data.res_ver);
}
