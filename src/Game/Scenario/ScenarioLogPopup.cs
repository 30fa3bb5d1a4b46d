/*
 * Fills a scrolling list with one row for each line in the scene model's log, and holds the story
 * while it is open. Init runs once the popup has been opened, since it ties the hold and the
 * silencing of voices to its closing. Each row shows its line and only reports taps on its voice
 * button; the popup plays the voice.
 */
namespace BRIO.Menu.Scenario;

/// <summary>All that was said so far, the newest line at the bottom. Voices can be heard again. The story stands still meanwhile.</summary>
public sealed class ScenarioLogPopup : BasePopup
{
    [Authored] private Label titleText;
    [Authored] private ScrollView scrollRect;
    [Authored] private ScenarioLogListItem listItem;

    private readonly ScrollAssistant<ScenarioLogListItem> scroll = new();

    public void Init(ScenarioSceneModel model)
    {
        ScenarioManager.Instance.HoldBehind(this);
        // Otherwise a voice played from the log could sound on into the story.
        AddCloseEvent(static _ => ScenarioSceneSoundManager.Instance.StopVoiceLog());
        titleText.Text = model.GetScenarioTitle();
        scroll.Init(scrollRect, listItem, true, false, true);
        scroll.Add(model.LogList.Count);
        scroll.ForLoop((row, index) =>
        {
            var line = model.LogList[index];
            row.Init(line);
            row.OnVoiceAsObservable.Subscribe(_ => ScenarioSceneSoundManager.Instance.PlayVoiceLog(line.VoiceId, line.VoiceCueName)).AddTo(row);
        });
        scrollRect.Object.Active = true;
        scrollRect.VerticalPosition = 0;
    }
}

public sealed class ScenarioLogListItem : Component
{
    private const int VoiceInterval = 15;

    /// <summary>The player's own face until another is set.</summary>
    [Authored] private Image heroineIconImage;
    [Authored] private NameField[] nameFieldList = [];
    [Authored] private Label messageText;
    [Authored] private Button voiceButton;
    [Authored] private SpriteList scenarioLogIcon;

    public sealed class NameField
    {
        public Label Text { get; init; } = null!;
        public Image Panel { get; init; } = null!;
    }

    public Observable<Unit> OnVoiceAsObservable => voiceButton.OnClickAsObservableWithFrame(VoiceInterval);

    public void Init(ScenarioLogModel model)
    {
        // With no speakers this is 0, and the icon is hidden. The player's -1 shows the icon but
        // leaves its picture alone.
        var speaker = model.LogHeroineList.ElementAtOrDefault(0)?.HeroineId ?? 0;
        heroineIconImage.Object.Active = speaker != 0;
        if (speaker > 0)
            heroineIconImage.Sprite = scenarioLogIcon.Get(speaker);
        // Goes by the plates, not the speakers: with two plates, a third speaker is dropped, and a
        // single one leaves the second plate a null name.
        for (var i = 0; i < nameFieldList.Length; i++)
        {
            var (field, name) = (nameFieldList[i], model.LogHeroineList.ElementAtOrDefault(i));
            ScenarioNamePlate.Show(field.Text, field.Panel, name?.Name, name?.FontColor ?? default, name?.ImageColor ?? default);
        }
        messageText.Text = model.Message;
        // Either a number or a cue name is enough: VoiceId 0 with a cue name still gets the
        // button, unless voices are off.
        voiceButton.Object.Active = ScenarioModel.Instance.IsVoice && (model.VoiceId >= 1 || model.VoiceCueName.Length > 0);
    }
}
