namespace LocalServer;

/// <summary>The paths of commands, by the client's classes: one that there is not does not compile.</summary>
internal static class Paths
{
    /// <summary>The commands that draw cards in a gacha.</summary>
    public static readonly string[] Draws =
    [
        Of<Api.GachaDefaultPlay>(), Of<Api.GachaDefaultReloadPlay>(), Of<Api.GachaPointPlay>(), Of<Api.GachaTicketPlay>(),
        Of<Api.GachaStepupPlay>(), Of<Api.GachaStampPlay>(), Of<Api.GachaPanelPlay>(),
    ];

    public static string Of<T>() where T : CommandBase, new() => new T().ApiName;
}
