using BRIO.Menu.Scenario;

namespace BRIO;

/// <summary>A story as it is played: its script, and what has to be there before it begins.</summary>
public sealed class ScenarioAsset : DataAsset
{
    private Script script;

    private ScenarioAsset() : this(new Script()) { }

    public ScenarioAsset(Script script) => this.script = script;

    /// <summary>The steps, in their order.</summary>
    public ScenarioParentCommandModel[] MainCommands => script.mainCommands;
    public Heroine[] Heroines => script.heroines;
    public Background[] Backgrounds => script.backgrounds;
    public int[] BgmIds => script.bgmIds;
    public string[] MovieNames => script.movieNames;

    public bool IsCorrect => script.mainCommands.Length > 0;

    protected override void Read(byte[] packed) => script = Json.Read<Script>(packed);

    public static byte[] Pack(Script script) => Json.WriteBytes(script);

    /// <summary>The story as it is stored.</summary>
    public sealed class Script
    {
        public ScenarioParentCommandModel[] mainCommands = [];
        public Heroine[] heroines = [];
        public Background[] backgrounds = [];
        public int[] bgmIds = [];
        public string[] movieNames = [];
    }

    /// <summary>A heroine who appears in the story.</summary>
    public struct Heroine(int dataId, int heroineId, int costumeId)
    {
        /// <summary>The number by which commands name the heroine.</summary>
        public int dataId = dataId;
        public int heroineId = heroineId;
        public int costumeId = costumeId;
    }

    /// <summary>A place where it happens.</summary>
    public struct Background(int backgroundId, int backgroundSubId)
    {
        public int id = backgroundId;
        public int subId = backgroundSubId;
    }
}
