namespace BRIO.Menu.Recording;

/// <summary>Points of the three cuts, one after the other in a bar, and lines where the ranks begin.</summary>
public sealed class RecordingActionGauge : Component
{
    private const int Cuts = 3;

    /// <summary>For the ranks C, B and A; the full bar is an S.</summary>
    [Authored] private SceneObject[] borderLines = [];

    /// <summary>The last cut's first, so that it lies behind the others.</summary>
    [Authored] private Image[] cutGauges = [];

    private readonly int[] cutPoints = new int[Cuts];
    private int maxPoint;

    public void Initialize(RecordingActionSceneModel.ResultModel resultModel)
    {
        Initialize(resultModel.BorderLinePoints[^1]);
        for (var i = 0; i < borderLines.Length; i++)
        {
            borderLines[i].Active = true;
            borderLines[i].Place.Offset = borderLines[i].Place.Offset with { X = (float)resultModel.BorderLinePoints[i] / maxPoint * Place.Size.X };
        }
    }

    /// <summary>Shows a gauge without ranks.</summary>
    public void Initialize(int basicPoint)
    {
        maxPoint = Math.Max(1, basicPoint);
        foreach (var line in borderLines)
            line.Active = false;
        UpdateGauge();
    }

    public void SetPoint(int cut, int point)
    {
        cutPoints[cut - 1] = point;
        UpdateGauge();
    }

    public int GetTotalPoint() => cutPoints.Sum();

    private void UpdateGauge()
    {
        var sum = 0;
        for (var i = 0; i < cutGauges.Length; i++)
        {
            sum += cutPoints[i];
            cutGauges[^(i + 1)].FillAmount = (float)sum / maxPoint;
        }
    }
}
