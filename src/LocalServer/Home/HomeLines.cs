using BRIO;

namespace LocalServer;

/// <summary>What each heroine can say on the home screen: all of her lines that the game has for it.</summary>
public sealed class HomeLines(IEnumerable<SituationAsset.SituationData> situations)
{
    private readonly Dictionary<int, Common.VoiceData[]> lines = situations.ToDictionary(static heroine => heroine.id, static heroine =>
        heroine.situationSets.Where(static set => IsForHome(set.type)).Select(set => new Common.VoiceData
        {
            id = 100_000 * heroine.id + 100 * (int)set.type + set.situationId, situation_type = (int)set.type, situation_id = set.situationId,
        }).ToArray());

    /// <summary>She tells of an event only while it is new; after that she greets by the time of day.</summary>
    public Common.VoiceData[] Of(int heroine, World world) => Array.FindAll(lines.GetValueOrDefault(heroine) ?? [],
        line => line.situation_type != (int)SituationType.HomeEvent || Events.HaveJustBegun(world));

    private static bool IsForHome(SituationType type) => type is >= SituationType.Home and <= SituationType.HomeNotice or SituationType.HomeEvent;
}
