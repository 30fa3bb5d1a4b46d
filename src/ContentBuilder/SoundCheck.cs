/*
 * Compares the cues that the sources call for with the cue sheets already written, and collects a
 * Mistake for each gap. Run loads the sheets first, then checks the shared effects, the XML
 * markup, and the stories and broadcasts, which all report into one list. Needs are mostly stated
 * as pairs of sheet and cue and looked up by Check; music named in markup only needs its sheet to
 * exist.
 */
using BRIO;
using BRIO.Menu.Scenario;
using BRIO.Sound;
using ContentBuilder.Scenario;
using Engine;
using SituationSet = BRIO.SituationAsset.SituationSet;

namespace ContentBuilder;

/// <summary>The screens from the start to the home screen have all that they play, with every heroine.</summary>
internal sealed class SoundCheck
{
    /// <summary>
    /// LinesOf turns each of these into a cue, so a value added here is at once required of every
    /// heroine it is asked about.
    /// </summary>
    private static readonly SituationType[] Situations =
    [
        SituationType.LoginBonus, SituationType.Home, SituationType.HomeMorning, SituationType.HomeNoon, SituationType.HomeNight,
        SituationType.HomeMidNight, SituationType.HomeNotice, SituationType.HomeEvent, SituationType.CardTop, SituationType.PortalFirst,
    ];

    /// <summary>
    /// The key is the path below the sound folder without its extension. A lookup succeeds only
    /// where that equals a command's CueSheetName.
    /// </summary>
    private readonly Dictionary<string, CueSheet> sheets;
    /// <summary>
    /// Story.All and Broadcast.All get this same list, so what they add is returned along with the
    /// missing sounds.
    /// </summary>
    private readonly List<Mistake> mistakes = [];

    private SoundCheck(string output) =>
        sheets = Source.All(Path.Combine(output, "sound")).ToDictionary(static file => file.Path, static file => CueSheet.Read(file.Path, file.File));

    /// <param name="root">The sources, which say who is there and what is to be played.</param>
    /// <param name="output">Where the cue sheets were written.</param>
    public static List<Mistake> Run(string root, string output)
    {
        var check = new SoundCheck(output);
        check.CheckEffects(new Mistake("content/Sound/Effects", 1, ""));
        // The text is searched before it is parsed, so files with neither marker are skipped. A
        // new rule in CheckMarkup for another tag or attribute needs its marker here too.
        foreach (var source in Source.All(root).Where(static source => source.Kind == ".xml"))
            if (File.ReadAllText(source.File) is var text && (text.Contains("<heroine ") || text.Contains("bgmId=", StringComparison.OrdinalIgnoreCase)))
                check.CheckMarkup(Markup.Read(text, $"content/{source.Path}.xml"));
        check.CheckStories(root);
        return check.mistakes;
    }

    /// <summary>The least that a heroine has to say.</summary>
    public static IEnumerable<(CueSheetCommand Sheet, string Cue)> LinesOf(int heroine) =>
    [
        .. Enum.GetNames<TitleVoice>().Select(cue => (new CueSheetCommand(CueSheetType.TitleVoice, heroine), cue)),
        .. Situations.Select(situation => new VoiceModel(heroine, new SituationSet(situation, 1)))
            .Select(static line => (line.CreateCueSheetCommand()!, line.CreateCueName())),
        (new CueSheetCommand(CueSheetType.CardStepupVoice), $"voice_stepup_{heroine:D3}"),
        (new CueSheetCommand(CueSheetType.CardOverlimit), $"voice_limitbreak_{heroine:D3}"),
        (new CueSheetCommand(CueSheetType.LoginVoice, heroine), "voice_login_002"),
        .. Enum.GetValues<BroadcastSystemVoiceMasterModel.ReactionType>().Where(static reaction => reaction > 0)
            .Select(reaction => (new CueSheetCommand(CueSheetType.BroadCastSystem, heroine), $"broadcast_sys_{heroine:D3}_{(int)reaction:D3}")),
        .. Heroines.Situations.BonusLines(heroine).Select(static line => (line.Sheet, line.Cue)),
    ];

    /// <summary>Sound effects that all screens share.</summary>
    public static IEnumerable<(CueSheetCommand Sheet, string Cue)> Effects =>
        Enum.GetValues<CommonSeType>().Select(static type => $"common_{(int)type:D3}").Concat(Enum.GetNames<CommonSeCueName>()).Distinct()
            .Select(static cue => (new CueSheetCommand(CueSheetType.CommonSe), cue));

    /// <summary>
    /// Names are checked first, then numbers: an effect called SE_012 would be sought as
    /// common_012, and its number in the sheet must equal the enum value. A name that the sheet
    /// lacks is passed over in the second step.
    /// </summary>
    private void CheckEffects(Mistake place)
    {
        Check(place, Effects);
        var sheet = sheets.GetValueOrDefault(new CueSheetCommand(CueSheetType.CommonSe).CueSheetName);
        // Some screens play effects by number.
        foreach (var effect in Enum.GetValues<BRIOSoundProject.Cue>())
            if (sheet?.Find(effect.ToString().Replace("SE_", "common_")) is { } cue && cue.Number != (int)effect)
                mistakes.Add(place with { Text = $"'{cue}' is number {cue.Number} of its sheet, and must be {(int)effect}" });
    }

    private void CheckStories(string root)
    {
        // A step counts as a command itself, followed by its SubCommands.
        foreach (var story in Story.All(root, mistakes))
            CheckScript(story.File, story.Script.bgmIds, story.Script.mainCommands.SelectMany(static step => step.SubCommands.Prepend(step)));
        foreach (var part in Broadcast.All(root, mistakes))
            CheckScript(part.File, part.Script.bgmIds, part.Script.mainCommands.Select(static moment => moment.command));
    }

    private void CheckScript(string file, int[] songs, IEnumerable<ScenarioCommandModel> commands)
    {
        var place = new Mistake(file, 1, "");
        // Song 7 needs the cue 007 in its own sheet, not just the sheet.
        Check(place, songs.Select(static song => (new CueSheetCommand(CueSheetType.Bgm, song), $"{song:D3}")));
        // A loop counts only while IsActive is set; SetSe counts either way. Id 7 becomes
        // scenario_007.
        Check(place, commands.Where(static command => command is { CommandType: CommandType.SetSe } or { CommandType: CommandType.SetSeLoop, IsActive: true })
            .Select(static command => (new CueSheetCommand(CueSheetType.ScenarioSe), $"scenario_{command.Id:D3}")));
    }

    private void CheckMarkup(Markup element)
    {
        var place = new Mistake(element.File, element.Line, "");
        // Teachers belong to no unit, and greet nobody.
        if (element.Tag == "heroine" && element["unit"] is not null && int.TryParse(element["id"], out var heroine))
            Check(place, LinesOf(heroine));
        // The ending is compared without regard to case, so a longer name such as homeBgmId counts
        // too. Zero, negative numbers and text that is no number ask for no music.
        foreach (var (name, value) in element.Attributes)
            if (name.EndsWith("bgmId", StringComparison.OrdinalIgnoreCase) && int.TryParse(value, out var song) && song > 0 && !IsThere(song))
                mistakes.Add(place with { Text = $"there is no music {song}" });
        foreach (var child in element.Children)
            CheckMarkup(child);
    }

    private bool IsThere(int song) => sheets.ContainsKey(new CueSheetCommand(CueSheetType.Bgm, song).CueSheetName);

    private void Check(Mistake place, IEnumerable<(CueSheetCommand Sheet, string Cue)> needed)
    {
        // A missing sheet and a missing cue give the same message, and a cue needed in two places
        // is reported for both.
        foreach (var (sheet, cue) in needed)
            if (sheets.GetValueOrDefault(sheet.CueSheetName)?.Find(cue) is null)
                mistakes.Add(place with { Text = $"there is no sound '{sheet.CueSheetName}/{cue}'" });
    }
}
