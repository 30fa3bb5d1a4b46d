using BRIO;
using HeroineData = Quill.Network.Player.Answer.HeroineData;

namespace LocalServer;

/// <summary>The lines of each heroine for home and for her room.</summary>
public sealed class HomeLines(IEnumerable<SituationAsset.SituationData> situations, MasterAssets master)
{
    private readonly Dictionary<int, Common.VoiceData[]> lines = situations.ToDictionary(static heroine => heroine.id, LinesOf);

    /// <summary>The lines of a heroine, those for her room first.</summary>
    private static Common.VoiceData[] LinesOf(SituationAsset.SituationData heroine) =>
    [
        .. from set in heroine.situationSets
           where IsForHome(set.type) || IsForRoom(set.type)
           orderby IsForRoom(set.type) descending
           select new Common.VoiceData
           {
               id = 100_000 * heroine.id + 100 * (int)set.type + set.situationId, situation_type = (int)set.type, situation_id = set.situationId,
           },
    ];

    public Common.VoiceData[] All(int heroine) => lines.GetValueOrDefault(heroine) ?? [];

    /// <summary>Her lines for the home screen. She tells of an event only while it is new; after that she greets by the time of day.</summary>
    public Common.VoiceData[] Of(int heroine, World world) => Array.FindAll(All(heroine),
        line => IsForHome((SituationType)line.situation_type) && (line.situation_type != (int)SituationType.HomeEvent || Events.HaveJustBegun(world)));

    /// <summary>The lines for home, without those that the player has switched off.</summary>
    public Common.VoiceData[] AtHome(int heroine, Call call)
    {
        var muted = call.Account.Get<Bonds>().Find(heroine).muted;
        return Array.FindAll(Of(heroine, call.World), line => !muted.Contains(line.id));
    }

    /// <summary>Lines that opened with the bonds, and that the player has not found yet.</summary>
    public IEnumerable<int> NewFor(HeroineData heroine, Bonds.Heart heart) =>
        from line in All(heroine.id)
        where Lock((SituationType)line.situation_type, heroine, heart) is { Condition.Length: > 0, IsOpen: true } && !heart.heard.Contains(line.id)
        select line.id;

    public static bool IsForHome(SituationType type) => type is >= SituationType.Home and <= SituationType.HomeNotice or SituationType.HomeEvent;

    private static bool IsForRoom(SituationType type) => type is >= SituationType.PortalRank1 and <= SituationType.PortalGiftFavorite
        or SituationType.PortalFirst or SituationType.PortalGiftLevelup or SituationType.PortalSpecialGift;

    /// <summary>The condition that opens the lines of a situation, and whether it is met.</summary>
    public (string Condition, bool IsOpen) Lock(SituationType type, HeroineData heroine, Bonds.Heart heart) => type switch
    {
        SituationType.PortalRank2 => ("絆レベル15になると聞けます。", heroine.bonds_level >= 15),
        SituationType.PortalRank3 => ("絆レベル30になると聞けます。", heroine.bonds_level >= 30),
        SituationType.PortalGift => ("差し入れをすると聞けます。", heart.gifts > 0),
        SituationType.PortalGiftFavorite => ("好物を差し入れると聞けます。", heart.favorites > 0),
        SituationType.PortalGiftLevelup => ("絆レベルがあがると聞けます。", heroine.bonds_level > 1),
        SituationType.PortalSpecialGift =>
            ($"差し入れを{master.BondsRule().GiftsForThanks}回すると聞けます。", heart.gifts >= master.BondsRule().GiftsForThanks),
        _ => ("", true),
    };
}
