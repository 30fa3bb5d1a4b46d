using BRIO;
using BRIO.Menu.Recording;

namespace LocalServer;

/// <summary>Somebody in a recording, and what she is worth in each of its cuts before any skill helps her.</summary>
internal sealed record Performer(Common.CardData Card, CardMasterModel Row, int[] Points, (RecordingSkillMasterModel Row, int Level)[] Skills)
{
    public int HeroineId => Row.HeroineId;
}

/// <summary>
/// The cast that records a stage: one for each role, a guest, and others who support them. Every value is computed and rounded like the
/// client's own forecast, so that a player gets at least the points that they were promised.
/// </summary>
internal sealed class Company
{
    private const float Support = 10; // one who supports counts a tenth

    private readonly MasterAssets master;
    private readonly RecordingStageMasterModel stage;
    private readonly Standing? standing;
    private readonly float linkRate;

    /// <param name="master">The tables.</param>
    /// <param name="stage">The stage that is recorded.</param>
    /// <param name="cast">A card for each role.</param>
    /// <param name="supporters">The others.</param>
    /// <param name="guest">The card of another manager.</param>
    /// <param name="links">The player's link bonuses.</param>
    /// <param name="standing">The standing of the player, whose bonds with the heroines help their own cards.</param>
    public Company(MasterAssets master, RecordingStageMasterModel stage, Common.CardData[] cast, Common.CardData[] supporters,
        Common.CardData? guest, IEnumerable<Common.LinkBonusData> links, Standing? standing)
    {
        (this.master, this.stage, this.standing) = (master, stage, standing);
        Roles = Array.FindAll(stage.RecordingType switch
        {
            RecordingType.Event => master.EventRecordingCastMasterAsset.ModelList,
            RecordingType.GradeFes => master.GradeFesRecordingCastMasterAsset.ModelList,
            _ => master.RecordingCastMasterAsset.ModelList,
        }, role => role.CastGroupId == stage.CastGroupId);
        Common.CardData[] front = guest is null ? cast : [.. cast, guest];
        Links = ActiveLinks(links, [.. front.Select(card => RowOf(card).HeroineId)]);
        linkRate = Links.Aggregate(1f, (rate, link) => rate + EffectOf(link) / 100);
        Main = [.. cast.Select((card, i) => Enter(card, RecordingSkillType.Main, RoleRate(card, Roles.ElementAtOrDefault(i)), isOwn: true))];
        if (guest is not null)
            Main = [.. Main, Enter(guest, RecordingSkillType.Main, 1, isOwn: false)];
        Sub = Array.ConvertAll(supporters, card => Enter(card, RecordingSkillType.Sub, 0, isOwn: true));
    }

    public RecordingCastMasterModel[] Roles { get; }
    public Performer[] Main { get; }
    public Performer[] Sub { get; }

    /// <summary>The link bonuses that take effect, the strongest first.</summary>
    public Common.LinkBonusData[] Links { get; }

    /// <summary>The aptitudes of the cast that their roles ask for.</summary>
    public IEnumerable<(Common.CardData Card, int Proper)> Fits =>
        from cast in Roles.Zip(Main)
        from proper in Fitting(cast.Second.Card, cast.First)
        select (cast.Second.Card, proper);

    /// <summary>The number of the cast who have a fitting aptitude.</summary>
    public int FittingRoles => Fits.DistinctBy(static fit => fit.Card).Count();

    private Performer Enter(Common.CardData card, RecordingSkillType type, float rate, bool isOwn)
    {
        var row = RowOf(card);
        var skills = row.RecordingSkillidList
            .Select((id, i) => (Row: master.RecordingSkill(id), Level: card.actor_skill_list.ElementAtOrDefault(i)?.level ?? 0))
            .Where(skill => skill.Level > 0 && skill.Row.SkillType == type).ToArray();
        return new(card, row, [.. stage.TurnAttributeTypes.Select(Points)], skills);

        int Points(AttributeType attribute)
        {
            var value = new ParameterModel(card.parameters).GetAttributeParam(attribute) + (isOwn ? Bonds(row.HeroineId, attribute) : 0);
            return (int)MathF.Ceiling((int)MathF.Ceiling(type == RecordingSkillType.Main ? rate * value : value / Support) * linkRate);
        }
    }

    private int Bonds(int heroineId, AttributeType attribute)
    {
        var sum = new ParameterModel();
        foreach (var skill in standing?.heroines.Find(heroine => heroine.id == heroineId)?.bonds_skill_list ?? [])
        {
            var row = master.BondsSkill(skill.id);
            sum.AddAttr((AttributeType)row.EffectId, row.InitialEffectRate * skill.level);
        }
        return sum.GetAttributeParam(attribute);
    }

    private float RoleRate(Common.CardData card, RecordingCastMasterModel? role)
    {
        var count = role is null ? 0 : Fitting(card, role).Count();
        var effect = Array.Find(ServerMaster.Values.recording_proper_effect_list, effect => effect.match_count == count);
        return 1 + (effect?.effect_value ?? 0) / 1000f;
    }

    private IEnumerable<int> Fitting(Common.CardData card, RecordingCastMasterModel role) => PropersOf(card).Where(role.ProperIds.Contains);

    private IEnumerable<int> PropersOf(Common.CardData card)
    {
        var row = RowOf(card);
        return row.InitialProperIdList.Concat(row.AdditionalProperIdList.Where((_, i) => card.proper_unlock_list.ElementAtOrDefault(i)));
    }

    /// <summary>The cast as requests of a festival's audience see it.</summary>
    public EventFesCast AsAudienceSees()
    {
        int[][] propers = Array.ConvertAll(Roles, static role => role.ProperIds);
        return new(Array.ConvertAll(Main, See), Array.ConvertAll(Sub, See), propers, Array.ConvertAll(Links, static link => link.id));

        EventFesCard See(Performer member)
        {
            var (row, card, heroine) = (member.Row, member.Card, master.Heroine(member.HeroineId));
            var bonds = standing?.heroines.Find(own => own.id == heroine.Id)?.bonds_level ?? 0;
            return new(row.Id, heroine.Id, heroine.UnitId, row.Attribute, [.. PropersOf(card)], bonds, card.tree_step - 1, card.overlimit);
        }
    }

    private Common.LinkBonusData[] ActiveLinks(IEnumerable<Common.LinkBonusData> links, int[] heroines) =>
    [
        .. from link in links
           where link.level > 0 && Array.TrueForAll(LinkOf(link).HeroineIds, heroines.Contains)
           orderby EffectOf(link) descending, link.id
           select link,
    ];

    /// <summary>The effect of a link bonus in per cent; higher if the stage asks for its attribute.</summary>
    private float EffectOf(Common.LinkBonusData link)
    {
        var row = LinkOf(link);
        var fit = row.Attribute == stage.AttributeType ? ServerMaster.Values.recording_link_bonus_rate / 1000f : 1;
        return (row.InitialEffectRate + row.GrowthEffectRate * (link.level - 1)) * fit / 10;
    }

    private LinkBonusMasterModel LinkOf(Common.LinkBonusData link) => master.Link(link.id);
    private CardMasterModel RowOf(Common.CardData card) => master.Card(card.master_id);
}
