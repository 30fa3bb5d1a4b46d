using BRIO.Menu.Recording;

namespace BRIO.Menu.GradeFes;

/// <summary>How a recording came to its points for the borders, and what is missing to the next one.</summary>
public sealed class EventFesRecordingResultBorderPopup : BasePopup
{
    private const string AssetBundleName = "GradeFes/EventFesRecordingResultBorderPopup";

    [Authored] private Label recordingPointText;
    [Authored] private Label requestBonusText;
    [Authored] private Label totalPointText;
    [Authored] private Label currentBorderText;
    [Authored] private SceneObject toNextObj;
    [Authored] private Label toNextPointText;

    /// <param name="model">The result of the recording.</param>
    /// <param name="recordingScore">The recording's own points.</param>
    /// <param name="next">None after the last.</param>
    public static void Create(RecordingEventFesBorderResultModel model, int recordingScore, EventFesBorderModel? next) =>
        OpenFromAssetBundle<EventFesRecordingResultBorderPopup>(AssetBundleName, popup => popup.Init(model, recordingScore, next));

    private void Init(RecordingEventFesBorderResultModel model, int recordingScore, EventFesBorderModel? next)
    {
        recordingPointText.Text = Points(recordingScore);
        requestBonusText.Text = "+" + Points(model.RequestBonusScore);
        totalPointText.Text = Points(model.TotalBorderScore);
        toNextObj.Active = next is not null;
        currentBorderText.Text = next is null ? EventFesInfoModel.BorderCompletedString : Points(next.BorderValue);
        toNextPointText.Text = next is null ? "" : Points(next.BorderValue - model.TotalBorderScore);

        static string Points(int value) => $"{value:#,0}<size=20>Pt</size>";
    }
}

/// <summary>All requests that a recording fulfilled.</summary>
public sealed class EventFesRecordingResultRequestPopup : BasePopup
{
    private const string AssetBundleName = "GradeFes/EventFesRecordingResultRequestPopup";

    [Authored] private ScrollView scrollRect;
    [Authored] private EventFesRequestListItem listItem;

    public static void Create(EventFesRequestModel[] models) =>
        OpenFromAssetBundle<EventFesRecordingResultRequestPopup>(AssetBundleName, popup => popup.Init(models));

    private void Init(EventFesRequestModel[] models)
    {
        foreach (var request in models)
            listItem.Copy(scrollRect.Content).Init(request);
    }
}

/// <summary>
/// The animation for a border that a recording has passed, with the leader of its cast. It is a part of the result, so that it
/// need not be loaded.
/// </summary>
public sealed class EventFesRecordingResultBorderClear : Component
{
    [Authored] private RecordingActionChara live2DImage;
    [Authored] private Animator animator;

    /// <param name="live2dChara">The leader.</param>
    /// <param name="heroineId">Her number.</param>
    public void Play(Live2DCharaController? live2dChara, int heroineId)
    {
        Object.Active = true;
        live2DImage.Show(live2dChara);
        live2DImage.PlaySituation(heroineId, SituationType.RecordingRankS);
        animator.Play("Show");
    }

    protected override void Deactivated() => live2DImage.Hide();
}
