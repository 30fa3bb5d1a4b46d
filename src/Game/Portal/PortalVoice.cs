/*
 * Lists the current heroine's voice lines, with buttons to play one, to switch its use and to read
 * how it is unlocked. Refresh fetches the list from the server and then rebuilds the rows and the
 * count, both when the page opens and when a voice is gained while it is open. Switching a line
 * needs no rebuild, because each row watches the setting in its own model.
 */
namespace BRIO.Menu.Portal;

/// <summary>The page of a heroine's lines: to hear them again, and to choose what she says at home.</summary>
public sealed class PortalVoicePresenter : PortalPresenterBase
{
    private readonly ScrollAssistant<PortalVoiceListItem> scroll = new();
    [Authored] private PortalVoiceView view;
    [Authored] private PortalVoiceListItem listItem;
    [Authored] private PortalVoiceDetailPopup detailPopup;

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent) => ScreenStep.Follow(Refresh, completedEvent, errorEvent);

    private async Task Refresh()
    {
        await Current.RequestVoiceList();
        UpdateList();
    }

    public override void OnItemUpdated(ItemType[] added, ItemType[] updated)
    {
        // A new voice can change locks and counts, which the models take from the server's answer,
        // so the whole list is fetched again.
        if (added.Contains(ItemType.Voice))
            this.Perform(Refresh);
    }

    private void UpdateList()
    {
        // Relies on Refresh having awaited the request first, as the list is taken to be there.
        var voices = Current.Voice!;
        scroll.Init(view.ScrollRect, listItem);
        scroll.Load(voices.TotalCount, (row, i) =>
        {
            var voice = voices.VoiceList[i];
            row.Init(voice);
            // The model changes its setting only after the server has answered, so the row shows
            // the old state until then.
            row.SettingAsObservable.Subscribe(_ => this.Perform(() => voices.RequestSetting(voice))).AddTo(row);
            row.DetailAsObservable.Subscribe(_ => PopupManager.Instance.Open(detailPopup).Init(voice)).AddTo(row);
            row.PlayAsObservable.Subscribe(_ => Heroine.PlaySituation(voice.Line, Live2dSettings.Direction)).AddTo(row);
        });
        view.SetVoiceCount(voices);
    }
}

public sealed class PortalVoiceView : Component
{
    [Authored] private ScrollView scrollRect;
    [Authored] private Label voiceCount;

    public ScrollView ScrollRect => scrollRect;

    public void SetVoiceCount(PortalVoiceListModel model) => voiceCount.Text = $"解放数 {model.UnlockCount}/{model.TotalCount}";
}

public sealed class PortalVoiceListItem : Component
{
    private const float TapTime = 0.5f;

    private static readonly Color Open = "#13A0A1ff".ToColor(), Locked = "#b5b5b5ff".ToColor();

    [Authored] private Label nameText;
    [Authored] private SceneObject onObject;
    [Authored] private SceneObject offObject;
    [Authored] private SceneObject lockedObject;
    [Authored] private BadgeIcon badge;
    [Authored] private Button playButton;
    [Authored] private Button settingButton;
    [Authored] private Button detailButton;

    public Observable<Unit> PlayAsObservable => playButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> SettingAsObservable => settingButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> DetailAsObservable => detailButton.OnClickAsObservableWithTime(TapTime);

    public void Init(PortalVoiceModel model)
    {
        (nameText.Text, nameText.Color) = (model.Name, model.IsUnlocked ? Open : Locked);
        playButton.Interactable = model.IsUnlocked;
        lockedObject.Active = !model.IsUnlocked;
        badge.SetBadge(model.IsNew);
        // The setting is the one value here that the model lets others change, so the rest is set
        // once.
        this.Watch(() => model.SettingType, type =>
        {
            settingButton.Object.Active = type != VoiceSettingType.Invalid;
            settingButton.Interactable = model.IsUnlocked && type != VoiceSettingType.Invalid;
            // An unlocked line shows On or Off by its setting, and neither for Invalid. A locked
            // one shows Off even if its setting is On, and its button cannot be pressed.
            onObject.Active = model.IsUnlocked && type == VoiceSettingType.On;
            offObject.Active = !model.IsUnlocked || type == VoiceSettingType.Off;
        });
    }
}

/// <summary>The way to open a line.</summary>
public sealed class PortalVoiceDetailPopup : BasePopup
{
    [Authored] private Label nameText;
    [Authored] private Label conditionText;

    /// <summary>
    /// Opens for locked and unlocked lines alike, since the row does not tie its detail button to
    /// the lock.
    /// </summary>
    public void Init(PortalVoiceModel model) => (nameText.Text, conditionText.Text) = (model.Name, model.UnlockCondition);
}
