using BRIO.Menu.Recording;
using Quill.Network;

namespace BRIO;

/// <summary>The one recording of the tutorial. All about it came with its step.</summary>
internal sealed class TutorialRecordings : RecordingKind
{
    public override SceneType SelectScene => SceneType.RecordingPreparation;

    public override Task<CommonRecording.GuestData[]> GetGuests(RecordingModel chosen) => Task.FromResult(TutorialModel.Instance.GuestDataList);

    public override Task<RecordingPreparationSceneModel> Prepare(RecordingModel chosen) => Task.FromResult(chosen.Preparation!);

    /// <summary>The tutorial shows no recordings of others.</summary>
    public override Task<CommonRecording.SuccessInfoData[]> GetSuccesses(RecordingStageMasterModel stage) =>
        Task.FromResult<CommonRecording.SuccessInfoData[]>([]);

    public override async Task<RecordingResultModel> Record(RecordingModel chosen, RecordingDeckModel deck) =>
        new(await TutorialModel.Instance.RequestRecordingStart(), chosen, deck);
}
