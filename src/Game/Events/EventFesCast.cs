using Request = BRIO.EventFesRequestModel.EffectType;

namespace BRIO;

/// <summary>A card as the requests of a festival see it.</summary>
/// <param name="Id">Its master row.</param>
/// <param name="Propers">The aptitudes that it has learnt.</param>
/// <param name="Bonds">The level of the player's bonds with her.</param>
public sealed record EventFesCard(int Id, int Heroine, int Unit, AttributeType Attribute, int[] Propers, int Bonds, int Step, int Overlimit);

/// <summary>A deck as the requests of a festival see it. The player's game and the server judge by the same rules.</summary>
/// <param name="Main">Place by place; nothing where no card stands.</param>
/// <param name="Sub">The cards that support them.</param>
/// <param name="Roles">The aptitudes that each role asks for.</param>
/// <param name="Links">The link bonuses that the main cast completes.</param>
public sealed record EventFesCast(EventFesCard?[] Main, EventFesCard[] Sub, int[][] Roles, int[] Links)
{
    private const int Leads = 4;

    public bool Fulfils(Request type, int param1, int param2)
    {
        var cast = Main.OfType<EventFesCard>();
        return type switch
        {
            Request.SpecificHeroinInDeck => cast.Any(card => card.Heroine == param1),
            Request.SpecificCardInDeck => cast.Any(card => card.Id == param1),
            Request.SpecificTeamMemberInDeck => cast.Count(card => card.Unit == param1) >= param2,
            Request.SpecificAttributeCardInDeck => cast.Count(card => (int)card.Attribute == param1) >= param2,
            Request.SpecificLinkBonusApplied => Links.Contains(param1),
            Request.SpecificProperCardInDeck => cast.Count(card => card.Propers.Contains(param1)) >= param2,
            Request.BondsLvHeroineInDeck => cast.Count(card => card.Bonds >= param1) >= param2,
            Request.StepUpCardInDeck => cast.Count(card => card.Step >= param1) >= param2,
            Request.OverLimitCardInDeck => cast.Count(card => card.Overlimit >= param1) >= param2,
            Request.ProperMoreThanN => Matches.Sum() >= param1,
            Request.ProperMoreThanNHeroine => Matches.Count(match => match >= param1) >= param2,
            Request.LinkBonusMoreThanN => Links.Length >= param1,
            Request.SpecificTeamMemberInSubCast => Sub.Count(card => card.Unit == param1) >= param2,
            Request.SpecificAttributeCardInSubCast => Sub.Count(card => (int)card.Attribute == param1) >= param2,
            _ => false,
        };
    }

    /// <summary>How much of what it asks for each role gets.</summary>
    private IEnumerable<int> Matches =>
        Main.Zip(Roles).Take(Leads).Select(static lead => lead.First is { } card ? lead.Second.Count(card.Propers.Contains) : 0);
}
