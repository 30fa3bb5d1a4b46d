namespace BRIO;

/// <summary>All that is said and pointed at in the tutorial and the guides, and what has to be on the device for it.</summary>
public sealed class TutorialAsset : DataAsset
{
    /// <summary>The scripts of the tutorial, by its steps and their parts.</summary>
    [Authored] public TutorialScenarioData[] ScenarioList { get; private set; } = [];

    /// <summary>The scripts of guides, by the guides and the places where they begin.</summary>
    [Authored] public TutorialScenarioData[] NavigationList { get; private set; } = [];

    [Authored] public string[] AssetBundles { get; private set; } = [];
    [Authored] public string[] CueSheets { get; private set; } = [];
}

public sealed class TutorialScenarioData
{
    public int Id, SubId;
    public TutorialCommandData[] CommandList = [];
}

public enum TutorialCommandType
{
    None,

    /// <summary>For a tap, or with <see cref="TutorialCommandData.CommandId"/> 2 for <see cref="TutorialCommandData.Time"/> seconds.</summary>
    Wait,

    /// <summary>How she stands, looks, and to where: 3 left, 2 right.</summary>
    Motion,
    Message,

    /// <summary>
    /// Points at the object of this name until it is tapped. <see cref="TutorialCommandData.MotionId"/> 1 is for round ones, 3 leaves
    /// the light on.
    /// </summary>
    Button,

    /// <summary>1 shows who speaks, 2 hides her; 3 darkens the screen, 4 lights it again.</summary>
    ChangeDisp,
    NameEdit,

    /// <summary>Opens the manual of this number.</summary>
    Manual,

    /// <summary>1 goes on with the tutorial, 0 goes to the scene that <see cref="TutorialCommandData.Message"/> names.</summary>
    Scene,

    /// <summary>The next step.</summary>
    Progress,

    /// <summary>The next part of the step.</summary>
    SubProgress,

    /// <summary>This guide is never shown again.</summary>
    NavigationEnd,
    CompleteProcess = 99,
    End,
}

public sealed class TutorialCommandData
{
    public TutorialCommandType Type;
    public string Message = "", ButtonName = "";
    public int CommandId;
    public float Time;
    public int MotionId, FaceId, DirectionId, VoiceId, HeroineId;
}
