using BRIO.Menu.Event;

namespace BRIO.Menu.Recording;

/// <summary>The bonus of an event for a recording.</summary>
public sealed class RecordingEventModel
{
    /// <param name="eventId">An event whose data has come from the server.</param>
    public RecordingEventModel(int eventId)
    {
        Info = MasterModelManager.Instance.GetEventInfo(eventId);
        ProperEffectList = Info?.RecordingProperList ?? [];
        EventBgCmd = new(ResourceType.EventSelectBg, eventId);
    }

    /// <summary>An event whose recordings cost tickets.</summary>
    public RecordingEventModel(int eventId, int ticketConsume) : this(eventId)
    {
        Ticket = UserModelManager.Instance.GetItem(ItemType.EventRecordingTicket, eventId);
        CostTicket = new(ItemType.EventRecordingTicket, eventId, ticketConsume);
    }

    public EventInfoModel? Info { get; }

    /// <summary>The player's own.</summary>
    public ItemModel? Ticket { get; }

    /// <summary>The tickets that a recording takes.</summary>
    public ItemModel? CostTicket { get; }

    /// <summary>The aptitudes that the event rewards.</summary>
    public RecordingEventProperModel[] ProperEffectList { get; }
    public ResourceCommand<Texture> EventBgCmd { get; }

    public bool IsProper => ProperEffectList.Length > 0;
    public bool CheckSpecialProper(int properId) => Array.Exists(ProperEffectList, proper => proper.Id == properId);

    /// <summary>The bonus for a card's aptitudes in a role, as far as that asks for them.</summary>
    public RecordingEventProperEffectModel GetProperParam(CardModel? card, int index, RecordingParameterModel parameter)
    {
        var role = parameter.CastList[index];
        return Sum(from proper in card?.UnlockedProperList ?? []
                   where role.HasProper(proper.Id)
                   let special = Array.Find(ProperEffectList, special => special.Id == proper.Id)
                   select special?.GetCurrentProperEffect(card!.Overlimit));
    }

    /// <summary>The bonus for the aptitudes of the whole cast.</summary>
    public RecordingEventProperEffectModel GetProperParamTotal(RecordingDeckModel deck, RecordingParameterModel parameter) =>
        Sum(deck.MainDeck.CardList.Select((card, i) => GetProperParam(card, i, parameter)));

    private static RecordingEventProperEffectModel Sum(IEnumerable<RecordingEventProperEffectModel?> effects) =>
        effects.OfType<RecordingEventProperEffectModel>().Aggregate(new RecordingEventProperEffectModel(0, 0, 0), static (sum, effect) => sum + effect);
}

/// <summary>An aptitude that an event rewards, the more often the card was improved, the more.</summary>
public sealed class RecordingEventProperModel(Api.CommonEvent.InfoData.ProperData data)
{
    public int Id => data.proper_id;
    public int DisplayType => data.display_type;
    public CardProperMasterModel? Master { get; } = MasterModelManager.Instance.GetProper(data.proper_id);

    /// <summary>The bonus for each number of improvements.</summary>
    public RecordingEventProperEffectModel[] EffectList { get; } =
        Array.ConvertAll(data.effect_list, static effect => new RecordingEventProperEffectModel(effect.overlimit, effect.point_value, effect.drop_value));

    public RecordingEventProperEffectModel? GetCurrentProperEffect(int overlimit) => Array.Find(EffectList, effect => effect.Overlimit == overlimit);

    /// <summary>The reward that the aptitudes raise.</summary>
    public string GetEffectName() => DisplayType switch
    {
        1 => "ガチャチケットのドロップ増加",
        2 => "ポイント増加",
        3 => "コイン増加",
        _ => "",
    };
}

/// <summary>More points and more finds, in tenths of a per cent.</summary>
public sealed record RecordingEventProperEffectModel(int Overlimit, int PointValue, int DropValue)
{
    public static RecordingEventProperEffectModel operator +(RecordingEventProperEffectModel sum, RecordingEventProperEffectModel effect) =>
        effect with { PointValue = sum.PointValue + effect.PointValue, DropValue = sum.DropValue + effect.DropValue };
}
