using BRIO.Menu.Recording;

namespace BRIO;

/// <summary>A request for the decks of a festival: who has it and fulfils it gets more points.</summary>
public sealed class EventFesRequestModel(Api.CommonEvent.EventfesRequestData data)
{
    /// <summary>Offered on one day of the event, or at any time.</summary>
    public enum RequestType { None, DailyRequest, FreeRequest }

    public enum Status { DontHave, NotAchieved, Achieved }

    /// <summary>What a request asks for. Its two parameters say of whom, of what, and how many.</summary>
    public enum EffectType
    {
        None, SpecificHeroinInDeck, SpecificCardInDeck, SpecificTeamMemberInDeck, SpecificAttributeCardInDeck, SpecificLinkBonusApplied,
        SpecificProperCardInDeck, BondsLvHeroineInDeck, StepUpCardInDeck, OverLimitCardInDeck, ProperMoreThanN, ProperMoreThanNHeroine,
        LinkBonusMoreThanN, SpecificTeamMemberInSubCast, SpecificAttributeCardInSubCast,
    }

    public int Id { get; } = data.id;
    public RequestType FesRequestType { get; } = (RequestType)data.request_type;
    public int DayCount { get; } = data.day_count;
    public string Name { get; } = data.name;
    public string Description { get; } = data.description;
    public EffectType FesEffectType { get; } = (EffectType)data.effect_type;
    public int EffectParam1 { get; } = data.effect_param1;
    public int EffectParam2 { get; } = data.effect_param2;

    /// <summary>The points that the request gives on top, in per cent.</summary>
    public int EffectValue { get; } = data.effect_value;

    public Status FesStatus { get; } = (Status)data.status;
    public ItemModel? Reward { get; } = ItemModel.Create(data.reward);

    public bool IsDailyRequest => FesRequestType == RequestType.DailyRequest;
    public bool IsFreeRequest => FesRequestType == RequestType.FreeRequest;
    public bool IsObtained => FesStatus is Status.NotAchieved or Status.Achieved;
    public bool IsAchieved => FesStatus == Status.Achieved;

    /// <summary>Whether the player has it, and the deck fulfils it.</summary>
    public bool IsRequestApplied(GradeFesDeckModel deckModel, LinkBonusModel[] linkBonusModels, RecordingCastModel[] recordingCastModels) =>
        IsObtained && CastOf(deckModel, linkBonusModels, recordingCastModels).Fulfils(FesEffectType, EffectParam1, EffectParam2);

    private static EventFesCast CastOf(GradeFesDeckModel deck, LinkBonusModel[] links, RecordingCastModel[] roles)
    {
        var heroines = deck.MainDeck.GetHeroineIdList(0);
        var active = links.Where(link => RecordingDeckModel.IsLinkBonusActive(link, heroines)).Select(static link => link.Id);
        return new([.. deck.MainDeck.CardList.Select(static card => card is null ? null : Of(card))],
            [.. deck.SubDeck.CardList.OfType<CardModel>().Select(Of)], Array.ConvertAll(roles, static role => role.Master.ProperIds), [.. active]);

        static EventFesCard Of(CardModel card)
        {
            var (heroine, propers) = (card.HeroineMaster, Array.ConvertAll(card.UnlockedProperList, static proper => proper.Id));
            var bonds = UserModelManager.Instance.GetHeroine(heroine.Id)?.BondsLevel ?? 0;
            return new(card.CardMasterId, heroine.Id, heroine.UnitId, card.CardMaster.Attribute, propers, bonds, card.Step, card.Overlimit);
        }
    }
}
