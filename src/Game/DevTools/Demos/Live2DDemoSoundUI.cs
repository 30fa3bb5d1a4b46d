/*
 * Plays one piece of music through the shared BgmManager and effects through a sound manager of
 * its own. Initialize has to be called once before use: it loads the effect sheets, fills the
 * pickers and connects the buttons. Music is loaded on each choice, while effects are looked up in
 * the sheets loaded at the start.
 */
using BRIO.Sound;

namespace BRIO.Menu;

/// <summary>Plays any music and any effect.</summary>
public sealed class Live2DDemoSoundUI : Component
{
    private sealed class DemoSoundManager : SceneSoundManagerBase;

    /// <summary>
    /// The order counts: the dropdown's index is used for this table and for sheets alike.
    /// </summary>
    private static readonly (CueSheetType Type, string Name)[] SeTypes =
    [
        (CueSheetType.CommonSe, "共通"), (CueSheetType.LessonSe, "レッスン"), (CueSheetType.CharaSe, "キャラ"),
        (CueSheetType.RecordingSe, "レコーディング"), (CueSheetType.GachaSe, "ガチャ"), (CueSheetType.ScenarioSe, "シナリオ"),
    ];

    [Authored] private Label titleText;
    [Authored] private DemoPicker bgm;
    [Authored] private Button playOrPauseButton;
    [Authored] private Dropdown seTypeDropDown;
    [Authored] private DemoPicker se;
    [Authored] private Button playSeButton;

    private readonly CueSheetCommand[] sheets = Array.ConvertAll(SeTypes, static one => new CueSheetCommand(one.Type));
    private DemoSoundManager sound = null!;
    private int[] music = [];
    private bool isPlayBgm;
    private bool isLoadingBgm;

    public void Initialize()
    {
        sound = CriSoundManager.Instance.CreateSceneSoundManager<DemoSoundManager>(this);
        // ListEffects is the callback of the load, as the cue names can only be read from loaded
        // sheets.
        sound.Load(sheets, ListEffects);
        music = DemoCatalogue.Music;
        bgm.Offer(music.Select(static id => $"BGM_{id:D3}"));
        bgm.Indexes.Skip(1).Subscribe(_ =>
        {
            if (isPlayBgm)
                PlayBgm();
        }).AddTo(this);
        this.OnTap(playOrPauseButton, () =>
        {
            isPlayBgm = !isPlayBgm;
            if (isPlayBgm)
                PlayBgm();
            else
                sound.Stop(bgmStop: true);
        });
        this.Watch(() => isPlayBgm, isPlaying => playOrPauseButton.Text = isPlaying ? "■" : "▶");
        // Three cases: stopped, wanted but still loading, and playing with the number of the
        // piece.
        this.Watch(() => !isPlayBgm ? "BGM" : isLoadingBgm ? "BGM (ロード中...)" : $"BGM (再生 : BGM_{music[bgm.Index]:D3})", text => titleText.Text = text);

        seTypeDropDown.Options = Array.ConvertAll(SeTypes, static one => one.Name);
        seTypeDropDown.Values.Skip(1).Subscribe(_ => ListEffects()).AddTo(this);
        // Stepping with the side buttons plays the effect at once; choosing from the dropdown only
        // selects it.
        se.Stepped = PlaySe;
        this.OnTap(playSeButton, PlaySe);
    }

    private void PlayBgm()
    {
        var wanted = music[bgm.Index];
        isLoadingBgm = true;
        CriSoundManager.BgmManager.Load(wanted, sheet =>
        {
            // Loads may end after another choice. If 5 is chosen and then 7, the sheet of 5 is
            // released here, and isLoadingBgm stays true until 7 arrives.
            if (!this.Exists() || wanted != music[bgm.Index])
            {
                sheet.Release();
                return;
            }
            isLoadingBgm = false;
            // Stopped while loading: the sheet is given back unplayed.
            if (isPlayBgm)
                CriSoundManager.BgmManager.Play(sheet, null, 1, 1, true);
            else
                sheet.Release();
        });
    }

    private void ListEffects()
    {
        // A sheet that is not found gives an empty list.
        se.Offer(Run.Sound.FindSheet(sheets[seTypeDropDown.Value].CueSheetName)?.Cues.Select(static cue => cue.Name) ?? []);
        se.Index = 0;
    }

    private void PlaySe()
    {
        var sheet = sheets[seTypeDropDown.Value];
        if (Run.Sound.FindSheet(sheet.CueSheetName)?.Find(se.Index) is { } cue)
            sound.PlaySe(sheet, cue.Name);
    }
}
