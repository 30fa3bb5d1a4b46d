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
        var held = HomeModel.Instance.GetEventInfoModel(record.EventId);
        if (held is { IsEventHeld: true } && record.ClientVersion == NetworkManager.ClientVersion)
            PopupManager.Instance.Open(homeBroadcastReturnPopupPrefab).Init(GoBack, Forget);
        else if (held is { IsAccept: true } && record.HeroinePoints.Count > 0)
            ScreenStep.Follow(() => SendLikes(new(record)), onCompleted, error => PopupManager.Instance.Tell(error, onCompleted));
        else
            Forget();

        void GoBack() => Go.To(new BroadcastScenario.To(new BroadcastScenarioModel(record), new BroadcastTop.To(record.EventId)));

        void Forget()
        {
            BroadcastSaveData.Delete(0);
            onCompleted();
        }
    }

    /// <summary>Sends the likes of a broadcast in which nobody can go on. If the server can't be reached, they wait for the next visit.</summary>
    private async Task SendLikes(BroadcastScenarioModel play)
    {
        try
        {
            var answer = await play.SendLikes(isForceRetry: false);
            var rewards = string.Concat(ItemModel.Create(answer.get_item_list).Select(static item => $"\n{item.Name}×{item.Quantity}"));
            await ScreenStep.Await(this, done => PopupManager.Instance.OpenOK("", $"放送のとちゅうでおくった\nいいね{play.TotalGoodPoint:#,0}Ptが、とどきました。"
                + (rewards == "" ? "" : $"\n\n達成報酬をプレゼントボックスに送りました。{rewards}"), done));
        }
        catch (NetworkException error) when (error.ErrorLevel == ErrorLevel.Others)
        {
            // Likes that the server has refused, it would refuse again.
            BroadcastSaveData.Delete(0);
            throw;
        }
    }
}
