/*
 * Keeps one spoken line for the log: its speakers, its text and what is needed to play its voice
 * again. Both public constructors meet in the private one, which puts the player's name into the
 * text. Each speaker takes colours while being constructed.
 */
namespace BRIO.Menu.Scenario;

/// <summary>A line that was said.</summary>
public sealed class ScenarioLogModel
{
    /// <summary>
    /// The name is kept as given, so it may differ from the one in her master record.
    /// </summary>
    public ScenarioLogModel(int heroineId, int voiceId, string name, string message, string cueName)
        : this([new ScenarioLogHeroineModel(heroineId, name)], voiceId, message, cueName) { }

    public ScenarioLogModel(int[] heroineIds, int voiceId, string message, string cueName)
        : this(Array.ConvertAll(heroineIds, static id => new ScenarioLogHeroineModel(id)), voiceId, message, cueName) { }

    private ScenarioLogModel(ScenarioLogHeroineModel[] speakers, int voiceId, string message, string cueName) =>
        (LogHeroineList, VoiceId, Message, VoiceCueName) = (speakers, voiceId, ScenarioMessage.WithUserName(message), cueName);

    public ScenarioLogHeroineModel[] LogHeroineList { get; set; }
    public int VoiceId { get; set; }
    public string VoiceCueName { get; set; }
    public string Message { get; set; }
}

/// <summary>The speaker of a line in the log.</summary>
public sealed class ScenarioLogHeroineModel
{
    private static readonly Color MobColor = new(0.12f, 0.6f, 0.62f);
    private static readonly Color ManagerColor = new(0.7f, 0.7f, 0.7f);

    public ScenarioLogHeroineModel(int heroineId) : this(heroineId, MasterModelManager.Instance.GetHeroine(heroineId)?.FullName ?? "") { }

    /// <param name="heroineId">0 for somebody who is no heroine, -1 for the player.</param>
    /// <param name="name">As it is shown.</param>
    public ScenarioLogHeroineModel(int heroineId, string name)
    {
        (HeroineId, Name) = (heroineId, name);
        SetColor();
    }

    public int HeroineId { get; set; }
    public string Name { get; set; }
    public Color FontColor { get; set; }
    public Color ImageColor { get; set; }

    /// <summary>
    /// Reads HeroineId, so that is set first; changing it later leaves the colours until this is
    /// called again. A number from 1 up takes its master's colours; without a master record it gets
    /// MobColor, as 0 does.
    /// </summary>
    public void SetColor() => (FontColor, ImageColor) = HeroineId >= 1 && MasterModelManager.Instance.GetHeroine(HeroineId) is { } master
        ? (master.FontColor, master.ImageColor) : (Color.White, HeroineId == -1 ? ManagerColor : MobColor);
}
