namespace BRIO;

/// <summary>When the stock of an equipment in the agency building will be full.</summary>
public sealed class CompleteTimeModel(Api.Player.Answer.CompleteTimeInfoData.HousingEquipmentData data)
{
    public int Id { get; } = data.id;
    public long CompleteAt { get; private set; } = data.complete_at;
    public bool IsCompleted => TimeManager.Instance.GetCurrentTime() >= CompleteAt;

    public void SetCompleteTime(long completeAt) => CompleteAt = completeAt;
}
