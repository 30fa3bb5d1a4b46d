/*
 * Lets the player try settings on a copy and stores them on request. Init copies the save data
 * into a TempOptionParam, and the sliders and tabs then read and write that copy. The change
 * button writes it back with ApplySettings and closes, while the cancel buttons just close. Either
 * way the close event sets the music and effect volumes from the save data, which keeps new values
 * after ApplySettings and undoes the preview otherwise. Init has to run first, as the other
 * methods rely on the fields that it fills.
 */
using BRIO.Sound;
using PushSettingType = BRIO.UserSaveData.PushSettingType;
using TextSpeedState = BRIO.UserSaveData.TextSpeedState;

namespace BRIO;

/// <summary>
/// Volumes, notifications, power saving, the window and the speed of texts. They can be heard and seen at once, and are kept only by
/// the button that says so.
/// </summary>
public sealed class OptionPopup : BasePopup
{
    private const string TemplateText = "ストーリー中はこの速度で表示されます。";

    /// <summary>The settings that the player is choosing.</summary>
    public sealed class TempOptionParam(UserSaveData saveData)
    {
        /// <summary>
        /// Spread into new arrays, so that moving a slider or a tab leaves the arrays of the save
        /// data alone. With shared arrays, cancelling would have nothing to go back to.
        /// </summary>
        public int[] SoundVolumes { get; } = [.. saveData.SoundVolumes];
        public bool[] PushSettings { get; } = [.. saveData.PushSettings];
        public TextSpeedState TextSpeed { get; set; } = (TextSpeedState)saveData.TextSpeedId;
        public bool PowerSaving { get; set; } = saveData.PowerSaving;
        /// <summary>
        /// Read from the screen itself and not from the save data; ApplySettings writes it back to
        /// the same place.
        /// </summary>
        public bool FullScreen { get; set; } = Run.Screen.FullScreen;

        /// <summary>
        /// The number of the enum member is the position in the array, so both must keep the same
        /// order. ApplySettings relies on this too when it casts the position back.
        /// </summary>
        public int this[SoundVolumeType type] { get => SoundVolumes[(int)type]; set => SoundVolumes[(int)type] = value; }

        /// <summary>As loud as this kind of sound is with the master's volume, from 0 to 1.</summary>
        public float Loudness(SoundVolumeType type) => this[type] / 100f * this[SoundVolumeType.Master] / 100f;
    }

    [Authored] private Button changeButton;
    [Authored] private Button[] cancelButtons = [];
    [Authored] private Slider masterVolumeSlider;
    [Authored] private Slider bgmVolumeSlider;
    [Authored] private Slider seVolumeSlider;
    [Authored] private Slider voiceVolumeSlider;
    [Authored] private Button volumeDefaultButton;

    // Two tabs each: on and off.
    [Authored] private TabManager lpNotifyTabManager;
    [Authored] private TabManager rpNotifyTabManager;
    [Authored] private TabManager housingNotifyTabManager;
    [Authored] private TabManager daylyNotifyTabManager;
    [Authored] private TabManager powerSavingTabManager;
    [Authored] private TabManager fullScreenTabManager;
    [Authored] private TabManager textSpeedTabManager;
    [Authored] private Label sampleSpeedText;

    /// <summary>
    /// Null until Init has run.
    /// </summary>
    private TempOptionParam tempOptionParam = null!;
    /// <summary>
    /// The sample text that is being written, kept so that ShowText can stop it before it starts
    /// another.
    /// </summary>
    private IDisposable? disposableSampleText;
    private OptionSceneSoundManager sceneSoundManager = null!;

    public void Init(UserSaveData saveData, Action? closeEvent)
    {
        // Made for this popup and used for the voice sample. The close event releases it, so the
        // two calls belong together.
        sceneSoundManager = CriSoundManager.Instance.CreateSceneSoundManager<OptionSceneSoundManager>(this);
        tempOptionParam = new TempOptionParam(saveData);
        InitSoundSettings(tempOptionParam);
        InitNotifySettings(tempOptionParam);
        InitProductionSettings(tempOptionParam);
        // The settings are stored before the popup closes, because the close event reads the
        // volumes from the save data.
        this.OnTap(changeButton, () =>
        {
            ApplySettings();
            Close();
        });
        foreach (var button in cancelButtons)
            this.OnTap(button, () => Close());
        // The popup can also be closed by the back key.
        AddCloseEvent(_ =>
        {
            // Runs after a confirmed change as well. The save data then hold the new volumes, so
            // this call sets those and takes nothing back.
            CancelVolumeSettings();
            CriSoundManager.Instance.ReleaseSceneSoundManager<OptionSceneSoundManager>();
            GameManager.Instance.UpdateQuality();
            closeEvent?.Invoke();
        });
    }

    // Sound

    public void InitSoundSettings(TempOptionParam param)
    {
        Bind(masterVolumeSlider, SoundVolumeType.Master);
        Bind(bgmVolumeSlider, SoundVolumeType.Bgm);
        Bind(seVolumeSlider, SoundVolumeType.Se);
        Bind(voiceVolumeSlider, SoundVolumeType.Voice);
        // Watches the product and not the slider, so that the master's slider changes the music as
        // well. With the master at 50 and the music at 80, Loudness gives 80 / 100 * 50 / 100 =
        // 0.4.
        this.Watch(() => param.Loudness(SoundVolumeType.Bgm), CriSoundManager.BgmManager.SetVolume);
        // Effects and voices need a sample to be judged by. It hangs on Ups and not on Values, so
        // that a drag does not start a sample for each value on its way.
        seVolumeSlider.Ups.Subscribe(_ =>
        {
            CriSoundManager.CommonSeManager?.SetVolume(param.Loudness(SoundVolumeType.Se));
            CriSoundManager.CommonSeManager?.Play(0);
        }).AddTo(this);
        voiceVolumeSlider.Ups.Subscribe(_ =>
        {
            // Set on the popup's own sound manager, which the close event releases.
            // CancelVolumeSettings therefore deals with the music and the effects alone.
            sceneSoundManager.SetVoiceVolume(param.Loudness(SoundVolumeType.Voice));
            sceneSoundManager.Play(new CueSheetCommand(CueSheetType.CommonSe), nameof(CommonSeCueName.common_voice));
        }).AddTo(this);
        this.OnTap(volumeDefaultButton, SetDefaultVolume);

        // Ties a slider to its volume both ways: a move goes into the copy, and a change of the
        // copy moves the slider, which SetDefaultVolume needs. The copy holds whole numbers, so
        // 42.7 would be kept as 42.
        void Bind(Slider slider, SoundVolumeType type)
        {
            slider.Value = param[type];
            slider.Values.Subscribe(value => UpdateTempSoundVolume(type, (int)value)).AddTo(this);
            this.Watch(() => param[type], value => slider.Value = value);
        }
    }

    public void UpdateTempSoundVolume(SoundVolumeType type, int value) => tempOptionParam[type] = value;

    public void SetDefaultVolume()
    {
        // Changes the copy alone. The watches set up in InitSoundSettings then move the sliders
        // and the music, and nothing is stored before ApplySettings.
        tempOptionParam[SoundVolumeType.Master] = UserSaveData.DefaultMasterVolume;
        tempOptionParam[SoundVolumeType.Bgm] = UserSaveData.DefaultBgmVolume;
        tempOptionParam[SoundVolumeType.Se] = UserSaveData.DefaultSeVolume;
        tempOptionParam[SoundVolumeType.Voice] = UserSaveData.DefaultVoiceVolume;
    }

    // Switches

    public void InitNotifySettings(TempOptionParam param)
    {
        Bind(lpNotifyTabManager, PushSettingType.LP);
        Bind(rpNotifyTabManager, PushSettingType.RP);
        Bind(housingNotifyTabManager, PushSettingType.Housing);
        Bind(daylyNotifyTabManager, PushSettingType.Daily);

        void Bind(TabManager tabs, PushSettingType type) => Switch(tabs, param.PushSettings[(int)type], isOn => param.PushSettings[(int)type] = isOn);
    }

    public void InitProductionSettings(TempOptionParam param)
    {
        Switch(powerSavingTabManager, param.PowerSaving, isOn => param.PowerSaving = isOn);
        Switch(fullScreenTabManager, param.FullScreen, isOn => param.FullScreen = isOn);
        // Here the index of the tab is the number of the TextSpeedState, so the tabs must stand in
        // the order of the enum. The choice is shown at once by writing the sample.
        textSpeedTabManager.OnStart<Component>((int)param.TextSpeed, (index, _, change) =>
        {
            change();
            param.TextSpeed = (TextSpeedState)index;
            ShowText(param.TextSpeed);
        });
    }

    /// <summary>
    /// Tab 0 means on and tab 1 means off, in both directions: true starts at tab 0, and choosing
    /// tab 1 calls set(false).
    /// </summary>
    private static void Switch(TabManager tabs, bool isOn, Action<bool> set) => tabs.OnStart<Component>(isOn ? 0 : 1, (index, _, change) =>
    {
        change();
        set(index == 0);
    });

    /// <summary>Writes a sentence as fast as stories will.</summary>
    public void ShowText(TextSpeedState state)
    {
        // Without this, the timer of the speed chosen before would go on writing to the same
        // label.
        disposableSampleText?.Dispose();
        sampleSpeedText.Text = "";
        // Bulk has no pace: the label stays empty for a frame and then gets the whole sentence, so
        // no interval is asked for.
        if (state == TextSpeedState.Bulk)
        {
            disposableSampleText = this.AfterFrames(1, () => sampleSpeedText.Text = TemplateText);
            return;
        }
        var interval = TimeSpan.FromSeconds(UserSaveData.GetTextSpeed(state));
        // The first tick comes at once. The sentence has 19 characters, so the ticks count from 0
        // to 18 and show that many of them; the last character appears only through the handler
        // for the end, which writes the whole sentence.
        disposableSampleText = Observable.Timer(TimeSpan.Zero, interval).Take(TemplateText.Length).Index()
            .Subscribe(count => sampleSpeedText.Text = TemplateText[..count], _ => sampleSpeedText.Text = TemplateText)
            .AddTo(this);
    }

    // The end

    public void ApplySettings()
    {
        var saveData = GameManager.Instance.SaveData;
        // Goes by position, which is the number of the enum member, as in the indexer of
        // TempOptionParam.
        for (var i = 0; i < tempOptionParam.SoundVolumes.Length; i++)
            saveData.SetSoundVolume((SoundVolumeType)i, tempOptionParam.SoundVolumes[i]);
        for (var i = 0; i < tempOptionParam.PushSettings.Length; i++)
            saveData.SetPushSetting((PushSettingType)i, tempOptionParam.PushSettings[i]);
        saveData.SetPowerSaving(tempOptionParam.PowerSaving);
        saveData.SetTextSpeed((int)tempOptionParam.TextSpeed);
        saveData.IsDirty = true;
        // The window changes only here; choosing a tab has no effect on it before.
        Run.Screen.FullScreen = tempOptionParam.FullScreen;
    }

    /// <summary>Takes the volumes back to those that are stored.</summary>
    public void CancelVolumeSettings()
    {
        var saveData = GameManager.Instance.SaveData;
        CriSoundManager.BgmManager.SetVolume(saveData.BgmVolumeValue01);
        CriSoundManager.CommonSeManager?.SetVolume(saveData.SeVolumeValue01);
    }
}
