using BRIO.Menu.Broadcast;
using BRIO.Menu.Broadcast.Scenario;
using Quill.Network;

namespace BRIO.Menu.Home;

// The broadcast that was on when the game ended
partial class Home
{
    [Authored] private HomeLessonReturnPopup homeBroadcastReturnPopupPrefab;

    /// <param name="onCompleted">Not called if the player goes back to the broadcast.</param>
    private void PlayBroadcastProcess(Action onCompleted)
    {
        if (!BroadcastSaveData.IsExist(0))
        {
            onCompleted();
            return;
        }
        var record = BroadcastSaveData.Load(0);
        if (record.ClientVersion != NetworkManager.ClientVersion || HomeModel.Instance.GetEventInfoModel(record.EventId) is not { IsEventHeld: true })
            Forget();
        else
            PopupManager.Instance.Open(homeBroadcastReturnPopupPrefab).Init(() => SequenceManager.Instance.ChangeScene(new BroadcastScenario.To(new BroadcastScenarioModel(record), new BroadcastTop.To(record.EventId))), Forget);

        void Forget()
        {
            BroadcastSaveData.Delete(0);
            onCompleted();
        }
    }
}
