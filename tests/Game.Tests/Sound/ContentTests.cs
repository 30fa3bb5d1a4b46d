using BRIO;
using BRIO.Movie;
using BRIO.Sound;
using ContentBuilder;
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

    [Fact]
    public void All_that_the_first_screens_play_is_there()
    {
        GameManager.CreateInstance();
        CriSoundManager.CreateInstance();
        CriSoundManager.Instance.Initialize(GameManager.Instance.SaveData, GameManager.Instance.DownloadData);
        run.Until(() => CriSoundManager.IsInitialized);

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
