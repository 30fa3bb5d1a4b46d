namespace BRIO;

/// <summary>How outside services know the game, and where they are.</summary>
public sealed class ServiceConfig : DataAsset
{
    /// <summary>The game's name at the push service.</summary>
    [Authored] public string PushApplicationId { get; private set; } = "";

    /// <summary>The attribution service's short words for milestones.</summary>
    [Authored] public AdjustEventToken[] EventTokens { get; private set; } = [];

    /// <summary>Sites with a page that posts a text; empty where there is none.</summary>
    [Authored] public string PostSite { get; private set; } = "";
    [Authored] public string MessageSite { get; private set; } = "";

    // The game's own pages: whole addresses, or names of pages that the game server has
    [Authored] public string OfficialSite { get; private set; } = "";
    [Authored] public string NewsSite { get; private set; } = "";
    [Authored] public string StoreSite { get; private set; } = "";

    /// <summary>The address to which players write.</summary>
    [Authored] public string SupportMail { get; private set; } = "";

    public static ServiceConfig Instance => Run.Assets.BuiltIn<ServiceConfig>("Config/Services") ?? new ServiceConfig();

    /// <summary>Opens one of the game's own pages in the browser; before the game server has said where it is, the official site.</summary>
    public static void Browse(string page) => Run.Platform.Browse(
        page.Contains("://", StringComparison.Ordinal) ? page
        : GameModel.WebviewServerAddress is { } server ? server + page
        : Instance.OfficialSite);
}
