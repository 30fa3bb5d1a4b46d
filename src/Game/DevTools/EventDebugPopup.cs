/*
 * Opens three debug popups, one each for events, the festival and the broadcast, in which every
 * entry pairs a label with an action. Where a popup is shown with a number, entries that use it
 * receive it as their argument and the others discard it. Event entries go mostly through
 * EventModel, festival entries send API requests, and broadcast entries mostly set fields on
 * BroadcastDebug.
 */
using BRIO.Menu.Broadcast.Scenario;
using BRIO.Menu.Event;

namespace BRIO;

/// <summary>The developers' buttons for events.</summary>
internal static class EventDebugPopup
{
    public static void ShowEvent()
    {
        var model = EventModel.Instance;
        model.IsRequestTop = true;
        DebugPopup.Show("イベント", hasNumber: true,
            new("ポイントを増やす", model.RequestDebugEventPoint),
            new("チケットを増やす", model.RequestDebugEventTicket),
            new("コインを増やす", model.RequestDebugEventCoin),
            new("交換ポイントを増やす", model.RequestDebugEventExchange),
            new("レッスンを開放", _ => model.RequestDebugEventLessonOpen()),
            new("収録を開放", _ => model.RequestDebugEventRecordingOpen()),
            new("遊び方を未読に", () => GameManager.Instance.SaveData.DeleteIsEventTutorial(model.EventId)));
    }

    /// <summary>
    /// The held value goes out with all four requests. The edit request's second argument selects
    /// the change named by the label: 1 grants, 2 deletes, 3 marks unachieved.
    /// </summary>
    public static void ShowFestival(int held) => DebugPopup.Show("コンペ", hasNumber: false,
        new("ボーダーをもどす", _ => new Api.DebugEventfesBorderReset(held).Send()),
        new("フリーリクエストを入手", _ => new Api.DebugEventfesRequestEdit(held, 1).Send()),
        new("フリーリクエストを削除", _ => new Api.DebugEventfesRequestEdit(held, 2).Send()),
        new("リクエストを未達成に", _ => new Api.DebugEventfesRequestEdit(held, 3).Send()));

    /// <summary>
    /// Only the first entry sends a request; the rest change local state. A null OthersLogCount
    /// means the real count is used again.
    /// </summary>
    public static void ShowBroadcast() => DebugPopup.Show("放送", hasNumber: true,
        new("視聴をもどす", static _ => new Api.DebugEventBroadcastTimeReset().Send()),
        new("みんなのいいねの数", static count =>
        {
            BroadcastDebug.Instance.OthersLogCount = count;
            return Task.CompletedTask;
        }),
        new("みんなのいいねを本物に", static () => BroadcastDebug.Instance.OthersLogCount = null),
        new("デバッグ表示をかくす", static () => BroadcastDebug.Instance.ShowDebugUI = false),
        new("画面のボタンをかくす", static () => BroadcastDebug.Instance.ShowMainUI = false));
}
