/*
 * Asks the built content for what the game will ask for: cues in their sheets, spoken lines and
 * movies. The sound tests call Open before they touch a sheet, because sheets are loaded through
 * the running sound manager. They gather what is missing in a list, so that one failed run names
 * it all. The two tests about what heroines say read the sources through Situations and
 * MasterTables and need no sound manager. xUnit makes a new instance for each test, so each one
 * has its own Run and disposes it afterwards.
 */
using BRIO;
using BRIO.Menu.Lesson.LessonAction;
using BRIO.Menu.Recording;
using BRIO.Movie;
using BRIO.Sound;
using ContentBuilder;
using ContentBuilder.Heroines;
using ContentBuilder.Master;
using ContentBuilder.Sound;
using Engine;
using Looks;
using Xunit;

namespace Game.Tests.Sound;

/// <summary>The sounds and movies that were built, asked for as the screens ask.</summary>
public sealed class ContentTests : IDisposable
{
    private static readonly int[] Heroines = [.. Enumerable.Range(1, 16)];

    /// <summary>
    /// Five steps up lead from the output folder (bin, configuration, framework) to the root of the
    /// repository. The path breaks if the output folder gets deeper.
    /// </summary>
    private static readonly string Sources = Path.Combine(AppContext.BaseDirectory, "../../../../../content");

    private readonly Run run = new(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content) });

    public void Dispose() => run.Dispose();

    private static bool Has(CueSheetCommand sheet, params string[] cues)
    {
        // No callback is given and no frame runs before the cues are looked up, so this relies on
        // the load being over when the request returns.
        sheet.LoadRequest(null);
        return Array.TrueForAll(cues, cue => SceneSoundManagerBase.IsCueName(sheet, cue));
    }

    private void Open()
    {
        // GameManager comes first, since its SaveData and DownloadData are handed to the sound
        // manager. Initialization needs frames to finish, hence the wait.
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
        var master = MasterTables.Build(Sources).Assets;
        var missing = new List<string>();
        // Lines with VoiceId 0 are skipped. Each other line is asked for once per heroine, 16
        // times in all, because any of them may take the role CharaId.
        foreach (var line in master.RecordingVoieMasterAsset.ModelList.Where(static line => line.VoiceId != 0))
            foreach (var heroine in Heroines)
                if (!Has(new CueSheetCommand(CueSheetType.Showing, heroine, line.CharaId), RecordingActionSceneSoundManager.CueOf(heroine, line)))
                    missing.Add($"{line.CharaId} by {heroine}: {line.VoiceId}");
        foreach (var music in master.HousingMusicMasterAsset.ModelList)
            if (!Has(new CueSheetCommand(CueSheetType.Bgm, music.Id)))
                missing.Add(music.Title);
        Assert.Empty(missing);
    }

    /// <summary>At home somebody speaks every fifteen seconds; in rooms, over cards and in lessons, whenever the player does something.</summary>
    [Fact]
    public void Heroines_have_enough_to_say_for_a_minute()
    {
        (SituationType Type, int Lines)[] least =
        [
            (SituationType.Home, 5), (SituationType.HomeMorning, 3), (SituationType.HomeNoon, 3), (SituationType.HomeNight, 3), (SituationType.HomeMidNight, 3),
            (SituationType.PortalFirst, 3), (SituationType.PortalRank1, 5), (SituationType.PortalGift, 4), (SituationType.PortalGiftFavorite, 3),
            (SituationType.CardTop, 4), (SituationType.Gacha, 6),
        ];
        var heroines = Situations.Read(Sources, []);
        // Intersect keeps the order of the sources, so the ids 1 to 16 must all be there and in
        // ascending order. Other ids are ignored.
        Assert.Equal(Heroines, heroines.Select(static heroine => heroine.id).Intersect(Heroines));
        // Different messages are counted, not sets: six Gacha sets of which two share a message
        // count as five, and the heroine is reported. A situation she lacks altogether counts as
        // zero.
        Assert.Empty(from heroine in heroines.IntersectBy(Heroines, static heroine => heroine.id)
            from need in least
            where heroine.situationSets.Where(set => set.type == need.Type).DistinctBy(static set => set.message).Count() < need.Lines
            select (heroine.id, need.Type));
    }

    [Fact]
    public void In_lessons_everybody_says_what_stands_in_her_bubble_and_something_else_in_each_mode()
    {
        var files = Directory.GetFiles(Path.Combine(Sources, "Sound/Voices"), "*.voice");
        // The first three characters of the file name are the heroine's id, so "012" becomes 12.
        // Two files with the same number would make ToDictionary throw.
        var voices = files.ToDictionary(static file => int.Parse(Path.GetFileName(file)[..3]), static file =>
        {
            var lines = RecipeLine.Read(file, File.ReadAllText(file));
            // A cue belongs to the nearest "says" before it. From says A, voice_part_001, says B,
            // voice_part_002 come 001 with A and 002 with B.
            return lines.Index().Where(static line => line.Item.Word.StartsWith("voice_part_", StringComparison.Ordinal))
                .ToDictionary(static line => line.Item.Word, line => lines[..line.Index].FindLast(static before => before.Word == "says")!.Rest);
        });
        var talks = MasterTables.Build(Sources).Assets.LessonTalkMasterAsset.ModelList
            .Where(static talk => talk.TriggerType != LessonActionConfig.LessonTalkTriggerType.AllEnd);
        var said = talks.SelectMany(Lines).Where(static line => line.Voice != 0).ToArray();
        // Voice 7 is looked up as voice_part_007. A cue that does not exist yields null, which
        // differs from the bubble's text and so is reported as well.
        Assert.DoesNotContain(said, line => voices[line.HeroineId].GetValueOrDefault($"voice_part_{line.Voice:D3}") != line.Text);
        // The key holds the heroine too: two heroines may share a sentence, but one may not use it
        // for two results or in two talks.
        Assert.Empty(said.GroupBy(static line => (line.HeroineId, line.Text)).Where(static same => same.Count() > 1).Select(static same => same.Key));

        static (int HeroineId, int Voice, string Text)[] Lines(LessonTalkMasterModel talk) =>
        [
            (talk.HeroineId, talk.GrateSuccessVoice, talk.GrateSuccessStr), (talk.HeroineId, talk.SuccessVoice, talk.SuccessStr),
            (talk.HeroineId, talk.FailureVoice1, talk.FailureStr1), (talk.HeroineId, talk.FailureVoice2, talk.FailureStr2),
        ];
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
        // With autoPlay the movie starts by itself, so no call of Play follows.
        var player = new CriMovieControllerForUI(new CriMovieForUIParam([name], new SceneObject("Screen").Add<TextureImage>(), 1, loop: false, autoPlay: true));
        run.Until(() => player.IsPlayEnd, seconds: 180);
        // Exactly one sound must have been heard, and a silent track fails at the lower bound.
        Assert.InRange(Assert.Single(Run.Sound.Listener.Heard).Rms, 0.005f, 0.5f);
    }
}
