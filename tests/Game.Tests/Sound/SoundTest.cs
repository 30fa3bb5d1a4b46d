using BRIO;
using BRIO.Movie;
using BRIO.Sound;
using ContentBuilder;
using ContentBuilder.Sound;
using Engine;
using Game.Tests.Framework;

namespace Game.Tests.Sound;

/// <summary>A run with the game's sound and movies, some short sheets, and an ear.</summary>
public abstract class SoundTest : IDisposable
{
    private static readonly EncodedCue[] Effects =
        [Tone("common_001", 0.2), Tone("common_002", 0.2), Tone("common_003", 0.2), Tone("common_004", 0.2), Tone("common_006", 0.2)];
    private static readonly EncodedCue[] Song = [Tone("song", 3)];
    private static readonly EncodedCue[] Voices = [Tone("voice_title_002", 0.5), Tone("voice_home_morning_001", 1), Tone("voice_home_night_001", 1)];

    protected string Folder { get; } = Directory.CreateTempSubdirectory("sounds").FullName;
    protected Run Run { get; }
    protected List<string> Log { get; } = [];

    protected SoundTest()
    {
        Write("se/SE_Common", Effects);
        foreach (var song in new[] { 1, 2, 3 })
            Write($"bgm/BGM_{song:D3}", Song);
        foreach (var heroine in Enumerable.Range(1, 16))
            Write($"voice/system/title/Voice_Title_{heroine:D3}", Voices);
        Write("voice/system/home/Voice_Home_001", Voices);
        Write("voice/system/home/Voice_Home_002", Voices);
        Directory.CreateDirectory(Path.Combine(Folder, "movie"));
        WriteMovie("logo", 0.5);
        WriteMovie("opening", 1);
        MediaCatalogue.Write(Folder);

        Run = new Run(new RunOptions { ContentFolder = Folder });
        Run.Log.Printer = line => Log.Add(line.Text);
        Run.Sound.Listener = new SoundListener();
        Run.Assets.Add("Config/Quill.Basic.Config", Markup.Read("""
            <asset class="Quill.BasicConfig" isDebugMode="false" encryptHashKey="0123456789abcdef"/>
            """, "Config"));
        GameManager.CreateInstance();
        // Every volume at its half, so that both directions can be heard.
        foreach (var type in Enum.GetValues<SoundVolumeType>())
            Settings.SetSoundVolume(type, type == SoundVolumeType.Master ? 100 : 50);
    }

    protected static UserSaveData Settings => GameManager.Instance.SaveData;
    protected static CriSoundManager Manager => CriSoundManager.Instance;
    protected static BGMManager Music => CriSoundManager.BgmManager;

    /// <summary>Every sheet comes with the program, unless a test says otherwise before.</summary>
    protected void Start()
    {
        CriSoundManager.CreateInstance();
        CriSoundManager.Instance.Initialize(Settings, GameManager.Instance.DownloadData);
        CriMovieManager.CreateInstance();
        CriMovieManager.Instance.Initialize(Settings, GameManager.Instance.DownloadData);
        Run.Until(() => CriSoundManager.IsInitialized && CriMovieManager.IsInitialized && CriSoundManager.CommonSeManager!.IsInitialized);
    }

    protected void Seconds(double seconds) => Run.Frames((int)Math.Round(seconds * 30));

    protected static IReadOnlyList<HeardCue> Heard => Run.Sound.Listener!.Heard;

    protected static string[] HeardNames => [.. Heard.Select(static cue => cue.Cue.ToString())];

    protected static bool IsHeld(string sheet) => Run.Sound.FindSheet(sheet) is not null;

    private void Write(string sheet, params EncodedCue[] cues)
    {
        var file = Path.Combine(Folder, "sound", sheet + ".acb");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, CueSheetWriter.Sheet(cues));
    }

    private void WriteMovie(string name, double seconds)
    {
        var (width, height, length) = (64, 36, seconds * 30);
        var layer = $$"""{"ty":1,"ip":0,"op":{{length}},"st":0,"sw":{{width}},"sh":{{height}},"sc":"#ff0000","ks":{} }""";
        var picture = $$"""{"v":"5.7.0","fr":30,"ip":0,"op":{{length}},"w":{{width}},"h":{{height}},"layers":[{{layer}} ] }""";
        var sound = Tone(name, seconds);
        var head = $"movie\npicture {picture.Length}\nsound {sound.Frames} {sound.Data.Length}\npoint 0.2 1 shine -\n\n";
        byte[] movie = [.. System.Text.Encoding.UTF8.GetBytes(head + picture), .. sound.Data];
        File.WriteAllBytes(Path.Combine(Folder, "movie", name + ".usm"), movie);
    }

    private static EncodedCue Tone(string name, double seconds)
    {
        var samples = new float[(int)(seconds * 48000)];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = 0.4f * MathF.Sin(i * 220 * MathF.Tau / 48000);
        return EncodedCue.Encode(name, [samples], samples.Length);
    }

    public void Dispose()
    {
        Run.Dispose();
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
