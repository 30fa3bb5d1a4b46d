using BRIO.Menu.Recording;

namespace BRIO.Menu.GradeFes;

/// <summary>The stage of a season, which all record at the same level.</summary>
/// <param name="data">The stage as the server tells of it.</param>
/// <param name="festival">The season that it belongs to.</param>
public sealed class GradeFesStageModel(Api.Gradefes.Answer.GradefesStageData data, GradeFesModel festival) : RecordingStageModel(data)
{
    public GradeFesModel Festival => festival;
    public override string Heading => "演技祭";
    public override string GetLevelString() => $"クラス{GradeFesModel.GetGradeString(festival.Player.Grade)}";
    public DateTime EndAt { get; } = TimeManager.GetDateTimeFromUnixTime(data.end_at);
}
