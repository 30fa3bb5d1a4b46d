using BRIO;
using BRIO.Menu.Recording;
using BRIO.Movie;
using BRIO.Sound;
using ContentBuilder;
using ContentBuilder.Master;
using Engine;
using Looks;
using Xunit;

namespace Game.Tests.Sound;

/// <summary>The sounds and movies that were built, asked for as the screens ask.</summary>
public sealed class ContentTests : IDisposable
{
    private static readonly int[] Heroines = [.. Enumerable.Range(1, 16)];

    private readonly Run run = new(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content) });

    public void Dispose() => run.Dispose();

    private static bool Has(CueSheetCommand sheet, params string[] cues)
    {
        sheet.LoadRequest(null);
        return Array.TrueForAll(cues, cue => SceneSoundManagerBase.IsCueName(sheet, cue));
    }

    private void Open()
    {
        GameManager.CreateInstance();
        CriSoundManager.CreateInstance();
        CriSoundManager.Instance.Initialize(GameManager.Instance.SaveData, GameManager.Instance.DownloadData);
        run.Until(() => CriSoundManager.IsInitialized);
    }

    [Fact]
    public void All_that_the_first_screens_play_is_there()
    {
        Open();
        var missing = new List<string>();
        foreach (var (sheet, cue) in Heroines.SelectMany(SoundCheck.LinesOf).Concat(SoundCheck.Effects))
            if (!Has(sheet, cue))
                missing.Add($"{sheet.CueSheetName}/{cue}");
        // The title, the home screen by day and by night, the menus.
        foreach (var song in new[] { 1, 2, 4, 6 })
            if (!Has(new CueSheetCommand(CueSheetType.Bgm, song)))
                missing.Add($"music {song}");
        Assert.Empty(missing);
    }

    [Fact]
    public void Every_role_has_a_line_for_each_cut_and_every_record_a_song()
    {
        Open();
        var master = MasterTables.Build(Path.Combine(AppContext.BaseDirectory, "../../../../../content")).Assets;
        var missing = new List<string>();
        foreach (var line in master.RecordingVoieMasterAsset.ModelList.Where(static line => line.VoiceId != 0))
            missing.AddRange(Heroines.Where(heroine => !Has(new CueSheetCommand(CueSheetType.Showing, heroine, line.CharaId), RecordingActionSceneSoundManager.CueOf(heroine, line)))
                .Select(heroine => $"{line.CharaId} by {heroine}: {line.VoiceId}"));
        missing.AddRange(master.HousingMusicMasterAsset.ModelList.Where(static record => !Has(new CueSheetCommand(CueSheetType.Bgm, record.Id))).Select(static record => record.Title));
        Assert.Empty(missing);
    }

    [Theory]
    [InlineData("logo")]
    [InlineData("opening")]
    public void Movies_play_to_their_end_with_sound(string name)
    {
        Run.Sound.Listener = new SoundListener();
        GameManager.CreateInstance();
        CriMovieManager.CreateInstance();
        CriMovieManager.Instance.Initialize(GameManager.Instance.SaveData, GameManager.Instance.DownloadData);
        run.Until(static () => CriMovieManager.IsInitialized);
        var player = new CriMovieControllerForUI(new CriMovieForUIParam([name], new SceneObject("Screen").Add<TextureImage>(), 1, loop: false, autoPlay: true));
        run.Until(() => player.IsPlayEnd, seconds: 180);
        Assert.InRange(Assert.Single(Run.Sound.Listener.Heard).Rms, 0.005f, 0.5f);
    }
}
