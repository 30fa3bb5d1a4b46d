using BRIO.Sound;

namespace BRIO.Title;

/// <summary>All voices of the catalogue, while the music is silent.</summary>
public sealed class TitleDebugVoiceTestPopup : BasePopup
{
    private const float FadeTime = 1;

    [Authored] private SceneObject scrollContent;
    [Authored] private TitleDebugVoiceTestItem item;

    public void Init()
    {
        var sound = CriSoundManager.Instance.CreateSceneSoundManager<TitleDebugSceneSoundManager>(this);
        sound.FadeBgm(0, FadeTime);
        foreach (var group in TitleDebugVoiceTreeModel.Grow(CriSoundManager.Instance.Manifest.ModelList.Select(static sheet => sheet.Name)))
            item.Copy(scrollContent).Init(group, item, sound);
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        if (CriSoundManager.IsValid)
            CriSoundManager.BgmManager.Fade(1, FadeTime, null);
    }
}

/// <summary>A part of the names of cue sheets, and what follows it.</summary>
/// <param name="Name">The part.</param>
/// <param name="CueSheetName">The whole name, if one ends here.</param>
/// <param name="Children">In the order of the catalogue.</param>
public sealed record TitleDebugVoiceTreeModel(string Name, string CueSheetName, TitleDebugVoiceTreeModel[] Children)
{
    private const string Voice = "voice";

    public static TitleDebugVoiceTreeModel[] Grow(IEnumerable<string> sheets) => Grow(sheets.Where(static name => name.Contains(Voice)), 1);

    /// <param name="sheets">Cue sheets whose names have the same parts so far.</param>
    /// <param name="depth">The number of those parts.</param>
    private static TitleDebugVoiceTreeModel[] Grow(IEnumerable<string> sheets, int depth) =>
    [
        .. from sheet in sheets
           let parts = sheet.Split('/')
           where parts.Length > depth
           group sheet by parts[depth] into same
           select new TitleDebugVoiceTreeModel(same.Key, same.FirstOrDefault(sheet => sheet.Split('/').Length == depth + 1) ?? "", Grow(same, depth + 1)),
    ];
}

/// <summary>A row: a group that unfolds, or the cues of a sheet, one after the other.</summary>
public sealed class TitleDebugVoiceTestItem : Component
{
    [Authored] private Label titleText;
    [Authored] private Label indexText;
    [Authored] private Button playButton;
    [Authored] private Button foldButton;
    [Authored] private Button nextButton;
    [Authored] private Button prevButton;
    [Authored] private SceneObject indexViewObject;
    [Authored] private SceneObject rows;

    private int index, count;

    public void Init(TitleDebugVoiceTreeModel model, TitleDebugVoiceTestItem template, TitleDebugSceneSoundManager sound)
    {
        titleText.Text = model.Name;
        (playButton.Object.Active, foldButton.Object.Active) = (model.CueSheetName.Length > 0, model.Children.Length > 0);
        this.OnTap(playButton, () => sound.LoadOnce(new CueSheetCommand(CueSheetType.None, model.CueSheetName), sheet => Play(sheet, sound)));
        this.OnTap(nextButton, () => Turn(1));
        this.OnTap(prevButton, () => Turn(-1));
        this.OnTap(foldButton, () =>
        {
            if (rows.Children.Count == 0)
                foreach (var child in model.Children)
                    template.Copy(rows).Init(child, template, sound);
            rows.Active = !rows.Active;
        });
    }

    /// <summary>Of several cues the tester sees the first time which one it is.</summary>
    private void Play(CueSheetCommand sheet, TitleDebugSceneSoundManager sound)
    {
        var isKnown = count > 0;
        count = Run.Sound.FindSheet(sheet.CueSheetName)?.Cues.Count ?? 0;
        if (count == 0)
            PopupManager.Instance.Error($"{sheet.CueSheetName}\nを再生できません。");
        else if (count == 1 || isKnown)
            sound.PlayVoice(sheet, index);
        indexViewObject.Active = count > 1;
        Turn(0);
    }

    private void Turn(int by)
    {
        if (count > 0)
            index = (index + by + count) % count;
        indexText.Text = $"{index}";
    }
}

public sealed class TitleDebugSceneSoundManager : SceneSoundManagerBase;
