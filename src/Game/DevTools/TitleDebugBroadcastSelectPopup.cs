/*
 * Asks for an event, a day, a part and the number of parts, and starts a broadcast from them. Init
 * fills the inputs from the preferences and binds both buttons to PlayBroadcast, which checks the
 * input, saves it, builds the model and passes it on once the popup closes. Both go by Fields,
 * whose order decides which number is which.
 */
using BRIO.Menu.Broadcast.Scenario;
using BRIO.Menu.Scenario;
using Quill.AssetBundle;

namespace BRIO.Title;

/// <summary>A part of a broadcast, or all of them, without waiting for its evening.</summary>
public sealed class TitleDebugBroadcastSelectPopup : BasePopup
{
    [Authored] private TextInput eventIdInputField;
    [Authored] private TextInput dayCountInputField;
    [Authored] private TextInput partNumberInputField;
    [Authored] private TextInput partCountInputField;
    [Authored] private Toggle showDebugUiToggle;
    [Authored] private Toggle showMainUiToggle;
    [Authored] private Toggle historyModeToggle;
    [Authored] private Button playIndividualButton;
    [Authored] private Button playAllButton;

    /// <summary>The fields of the popup. What was typed is there again the next time.</summary>
    private (string Key, TextInput Input, string First, string Meaning)[] Fields =>
    [
        ("BroadcastTestEventId", eventIdInputField, "", "イベントID"), ("BroadcastTestDayCount", dayCountInputField, "1", "何日目"),
        ("BroadcastTestPartNumber", partNumberInputField, "1", "パート番号"), ("BroadcastTestPartCount", partCountInputField, "3", "パート数"),
    ];

    /// <param name="broadcastStartAction">Goes there.</param>
    /// <param name="back">The scene after the broadcast.</param>
    public void Init(Action<Destination> broadcastStartAction, SceneType back)
    {
        // The first value serves only while the key has not been saved.
        foreach (var (key, input, first, _) in Fields)
            input.Text = Run.Preferences.Has(key) ? Run.Preferences.Get(key) : first;
        // Several rows of the schedule can share an id, so ids 1, 1 and 2 become the hint "1・2".
        var events = MasterModelManager.Instance.BroadcastScheduleMasterList.Select(static evening => evening.Id).Distinct();
        eventIdInputField.Placeholder = string.Join("・", events);
        this.OnTap(playIndividualButton, () => PlayBroadcast(isAll: false, Start));
        this.OnTap(playAllButton, () => PlayBroadcast(isAll: true, Start));

        void Start(BroadcastScenarioModel play) => broadcastStartAction(new BroadcastScenario.To(play, new(back)));
    }

    private void PlayBroadcast(bool isAll, Action<BroadcastScenarioModel> start)
    {
        // Filled by position in Fields: event, day, part, number of parts. Each must be 1 or more,
        // even the part number when the whole broadcast is played and that number is not used.
        var numbers = new int[Fields.Length];
        for (var i = 0; i < numbers.Length; i++)
            if (!int.TryParse(Fields[i].Input.Text, out numbers[i]) || numbers[i] < 1)
            {
                PopupManager.Instance.Error($"「{Fields[i].Meaning}」に1以上の番号を入力してください。");
                return;
            }
        // Playing everything begins at part 1, whatever was typed.
        var (held, day, part, count) = (numbers[0], numbers[1], isAll ? 1 : numbers[2], numbers[3]);
        // Part 4 of 3 is refused without a look at the assets. The number of parts belongs to the
        // address, so a wrong one finds no asset either.
        if (part > count || !AssetManager.Instance.IsListed(new ScenarioAddress(ScenarioType.Broadcast, count, held, day).AssetPath))
        {
            PopupManager.Instance.Error("アセット読み込みエラーです。\nパート数などを確認してください。");
            return;
        }
        // Saved only after all checks, so refused input does not come back the next time.
        foreach (var (key, input, _, _) in Fields)
            Run.Preferences.Set(key, input.Text);
        Run.Preferences.Flush();
        var play = new BroadcastScenarioModel(new BroadcastSaveData(held, day, part, count), isAll, historyModeToggle.On);
        (BroadcastDebug.Instance.ShowDebugUI, BroadcastDebug.Instance.ShowMainUI) = (showDebugUiToggle.On, showMainUiToggle.On);
        Close(_ => start(play));
    }
}
