namespace BRIO.Menu.Scenario;

public enum CommandType
{
    None, Start, End, CharaCreate, HeroineMessage, ManagerMessage, MobMessage, Select, Wait, ChangeScene, MultiHeroineMessage, CharaShow,
    CharaHide, CharaMove, CharaMotion, CharaAutoEye, CharaEyeControl, CharaEyeClose, CharaHideAll,
    ViewEffect = 21, ViewEffectLoop, SetSe, SetSeLoop, SetBgm, Still, WindowView, Jump, SetVoice, SetMovie, SetTelop, SetOverlay,
    SetLipSync = 101, SetMultiLipSync, CharaWaveFace, CharaImageEdit, SubTitle, PlayLongVoice,
}

/// <summary>How the scene changes to another place.</summary>
public enum TransitionType { None, FadeBlack, FadeWhite, Switch, CrossFade, Dissolve }

public enum EndAnimeType { ToBeContinued = 1, End }

/// <summary>
/// One command of a story. All commands share these fields, and each reads only its own; what they mean to it, the command's class
/// tells.
/// </summary>
public class ScenarioCommandModel
{
    [Stored] private int index;
    [Stored] private CommandType commandType;
    [Stored] private int id;
    [Stored] private float time;
    [Stored] private int[] values = [];
    [Stored] private float[] rates = [];
    [Stored] private bool isActive;
    [Stored] private CommandParam[] commandParams = [];
    [Stored] private string name = "";
    [Stored] private string message = "";
    [Stored] private string voieCueName = "";
    [Stored] private float fadeTime;
    [Stored] private SelectParam[] selectParams = [];
    [Stored] private MultiHeroineParam[] multiHeroineParams = [];

    /// <summary>The command's own number in the script, by which jumps and choices find it.</summary>
    public int Index { get => index; init => index = value; }
    public CommandType CommandType { get => commandType; init => commandType = value; }
    public int Id { get => id; init => id = value; }

    /// <summary>In seconds.</summary>
    public float Time { get => time; init => time = value; }
    public int[] Values { get => values; init => values = value; }
    public float[] Rates { get => rates; init => rates = value; }
    public bool IsActive { get => isActive; init => isActive = value; }

    /// <summary>The steps of a heroine, one after another.</summary>
    public CommandParam[] CommandParams { get => commandParams; init => commandParams = value; }
    public string Name { get => name; init => name = value; }
    public string Message { get => message; init => message = value; }
    public string VoiceCueName { get => voieCueName; init => voieCueName = value; }
    public float FadeTime { get => fadeTime; init => fadeTime = value; }
    public SelectParam[] SelectParams { get => selectParams; init => selectParams = value; }

    /// <summary>The speakers of a line that several say together.</summary>
    public MultiHeroineParam[] MultiHeroineParams { get => multiHeroineParams; init => multiHeroineParams = value; }

    /// <summary>Whether the command itself starts those that accompany it, once the moment has come.</summary>
    public bool IsSubCommandManual => commandType == CommandType.ChangeScene;

    /// <summary>Where the play can be taken up again; 0 for nowhere.</summary>
    public int SavePoint => Value(4);

    /// <summary>A value by its place; 0 where the command has none.</summary>
    public int Value(int place) => place < values.Length ? values[place] : 0;

    public float Rate(int place, float missing = 0) => place < rates.Length ? rates[place] : missing;

    public struct CommandParam
    {
        /// <summary>Seconds from the start of the command.</summary>
        public float time;
        public int[] values;
        public float rate;

        public CommandParam(float time, int[] values) => (this.time, this.values) = (time, values);

        /// <param name="time">Seconds from the start of the command.</param>
        /// <param name="rates">The first stands for a whole number.</param>
        public CommandParam(float time, float[] rates) => (this.time, values, rate) = (time, [(int)rates[0]], rates.ElementAtOrDefault(1));

        public readonly int Value(int place) => values.ElementAtOrDefault(place);
    }

    public struct SelectParam(int index, string message)
    {
        /// <summary>The command that the choice leads to.</summary>
        public int index = index;
        public string message = message;
    }

    public struct MultiHeroineParam(int id, float[] rates)
    {
        public int id = id;
        public float[] rates = rates;

        public readonly float Rate(int place, float missing) => place < rates.Length ? rates[place] : missing;
    }
}

/// <summary>A step of the script, and what happens alongside it.</summary>
public sealed class ScenarioParentCommandModel : ScenarioCommandModel
{
    [Stored] private ScenarioCommandModel[] subCommands = [];

    public ScenarioCommandModel[] SubCommands { get => subCommands; init => subCommands = value; }
    public bool IsSubCommand => subCommands.Length > 0;
}

/// <summary>Where heroines can stand, by number.</summary>
public sealed class ScenarioConfigAssets : DataAsset
{
    [Authored] private float[] positionX = [];

    public float GetUnitX(int positionId) => positionX[positionId];
}
