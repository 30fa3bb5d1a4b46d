using BRIO.Menu.Recording;

namespace BRIO.Menu.GradeFes;

/// <summary>What is recorded in a season, once and for all at the same level.</summary>
/// <param name="data">What the server tells.</param>
/// <param name="seasonId">The season.</param>
/// <param name="player">How they stand in it.</param>
public sealed class GradeFesStageModel(Api.Gradefes.Answer.GradefesStageData data, int seasonId, GradeFesPlayerModel player) : RecordingStageModel(data)
{
    public int SeasonId => seasonId;
    public GradeFesPlayerModel Player => player;
    public RecordingProductModel Product { get; } = new(data.product_id);
    public override string Heading => "演技祭";
    public override string GetLevelString() => $"クラス{GradeFesModel.GetGradeString(player.Grade)}";
    public DateTime EndAt { get; } = TimeManager.GetDateTimeFromUnixTime(data.end_at);
}
