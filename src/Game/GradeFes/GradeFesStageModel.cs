using BRIO.Menu.Recording;

namespace BRIO.Menu.GradeFes;

/// <summary>What is recorded in a season, once and for all at the same level.</summary>
/// <param name="data">What the server tells.</param>
/// <param name="seasonId">The season.</param>
/// <param name="grade">The player's.</param>
public sealed class GradeFesStageModel(Api.Gradefes.Answer.GradefesStageData data, int seasonId, int grade) : RecordingStageModel(data)
{
    public int SeasonId => seasonId;
    public int Grade => grade;
    public RecordingProductModel Product { get; } = new(data.product_id);
    public DateTime EndAt { get; } = TimeManager.GetDateTimeFromUnixTime(data.end_at);
}
