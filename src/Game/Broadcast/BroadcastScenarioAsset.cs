using BRIO.Menu.Scenario;

namespace BRIO;

/// <summary>A part of a broadcast: what happens, and when, along its one voice.</summary>
public sealed class BroadcastScenarioAsset : DataAsset
{
    private Script script;

    private BroadcastScenarioAsset() : this(new Script()) { }

    public BroadcastScenarioAsset(Script script) => this.script = script;

    /// <summary>In the order of their moments.</summary>
    public Moment[] MainCommands => script.mainCommands;
    public ScenarioAsset.Heroine[] Heroines => script.heroines;
    public ScenarioAsset.Background[] Backgrounds => script.backgrounds;
    public int[] BgmIds => script.bgmIds;

    /// <summary>The seconds for which the part is on air.</summary>
    public float Length => script.length;

    public bool IsCorrect => script.mainCommands.Length > 0;

    protected override void Read(byte[] packed) => script = Json.Read<Script>(packed);

    public static byte[] Pack(Script script) => Json.WriteBytes(script);

    /// <summary>The part as it is stored.</summary>
    public sealed class Script
    {
        public Moment[] mainCommands = [];
        public ScenarioAsset.Heroine[] heroines = [];
        public ScenarioAsset.Background[] backgrounds = [];
        public int[] bgmIds = [];
        public float length;
    }

    /// <summary>A command, and the seconds from the beginning of the part after which it comes.</summary>
    public struct Moment(float startTime, ScenarioCommandModel command)
    {
        public float startTime = startTime;
        public ScenarioCommandModel command = command;
    }
}
