namespace BRIO;

/// <summary>A wish for the decks of a festival: who has it and fulfils it gets more points.</summary>
public sealed class EventFesRequestModel(Api.CommonEvent.EventfesRequestData data)
{
    public enum Status { DontHave, NotAchieved, Achieved }

    public int Id { get; } = data.id;
    public string Name { get; } = data.name;
    public string Description { get; } = data.description;

    /// <summary>How many per cent more it gives.</summary>
    public int EffectValue { get; } = data.effect_value;

    public Status FesStatus { get; } = (Status)data.status;
    public ItemModel? Reward { get; } = ItemModel.Create(data.reward);

    public bool IsObtained => FesStatus != Status.DontHave;
}
