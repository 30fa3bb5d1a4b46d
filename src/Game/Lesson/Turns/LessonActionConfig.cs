namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The words and the fixed numbers in which lessons are told.</summary>
public static class LessonActionConfig
{
    /// <summary>At so much tension the normal mode turns into a training.</summary>
    public const int TensionMax = 1000;

    /// <summary>Turns of a training.</summary>
    public const int TrainingPoint = 5;

    public const int FeverContinueRateMax = 1000;

    /// <summary>The factor of a great success on a card's experience and intimacy.</summary>
    public const float GrateSuccessMagnification = 3;

    /// <summary>From so many games on a fever has the music of its work.</summary>
    public const int FeverBgmChangeGamePoint = 100;

    /// <summary>Seconds before a popup closes by itself while lessons repeat.</summary>
    public const float RepeatModeSkipSec = 3;

    /// <summary>From this number on partners are in no unit, and get on with everybody.</summary>
    private const int FirstTeacher = 101;

    // How wide the names of unlocked stories may be

    public const int UnlockCharaStoryNameWidthMax = 450;
    public const int UnlockStoryNameWidthMax = 574;

    public enum LessonMode { Normal = 1, Training, Fever }

    /// <summary>The state of the normal mode.</summary>
    public enum ModeType { Low = 1, Middle, High }

    public enum FeverType { None, FeverA, FeverB, FeverC }

    /// <summary>The relation of a card's heroine to the heroine of the lesson.</summary>
    public enum LessonAffinity { None, Person, MyTeam, OtherTeam }

    public enum LessonLogType { None, Join, GrateSuccess, Message, DropItem, LinkBonus, ModeChange, PieceDrop, ManagerMessage }

    public enum LessonProductionTriggerType
    {
        None, TrainingModeStart, LinkGrateSuccess, RareItemDrop, LessonGrateSuccess, LinkSuccess, NormalItemDrop, ModeGratePromotion,
        ModePromotion, LessonSuccess, ModeDemotion, SuperRareItemDrop,
    }

    /// <summary>The staging of a turn.</summary>
    public enum LessonProductionType { ProductionNone, ProductionA, ProductionB, ProductionC, ProductionCutIn }

    /// <summary>Whether a stage has a heroine as partner.</summary>
    public enum StateType { Normal = 1, NonePartner }

    public enum LessonTalkTriggerType { AllEnd = 1, LessonEnd, Running, VoiceTraining, Reading, Singing, Etude, Breath, Gravure, Dancing }

    public enum LessonNpcTalkTriggerType { None, AllEnd, LessonEnd, Promotion }

    /// <summary>A cut-in that a developer wants to see.</summary>
    public enum DebugLessonCutInType
    {
        None, TrainingJudgmentA, TrainingJudgmentB, TrainingJudgmentC, TrainingStartA, TrainingStartB, TrainingStartC, TrainingEnd,
        FeverStartA, FeverStartB, FeverStartC, FeverKeepA, FeverKeepB, FeverKeepC, FeverEnd, FeverResult,
    }

    public static LessonAffinity GetAffinity(HeroineMasterModel heroine, int partnerId) =>
        heroine.Id == partnerId ? LessonAffinity.Person
        : partnerId >= FirstTeacher || heroine.IsSameUnit(partnerId) ? LessonAffinity.MyTeam
        : LessonAffinity.OtherTeam;

    public static float GetRepeatModeSkipSec(float speed) => RepeatModeSkipSec / speed;

    /// <summary>The teacher who leads a turn, or the turn after it; 0 for none.</summary>
    public static int GetNpcId(LessonActionPlayModel playModel, bool isNext)
    {
        var (mode, normal, fever) = isNext
            ? (playModel.NextLessonMode, playModel.NextModeType, playModel.NextFeverType)
            : (playModel.LessonMode, playModel.ModeType, playModel.FeverType);
        return (mode == LessonMode.Fever ? (int)fever : (int)normal) is >= 1 and <= 3 and var grade ? 104 - grade : 0;
    }
}

/// <summary>How a heroine took part in a turn; more is better.</summary>
public enum JoinState { None, Join, Great }

/// <summary>The exercise of a turn.</summary>
public enum TurnCategory
{
    None, Running = 101, VoiceTraining = 102, Reading = 201, Singing = 202, Etude = 301, Breath = 302, Gravure = 401, Dancing = 402,
}

/// <summary>The music of a turn, by its number.</summary>
public enum LessonBgm
{
    None = -1, UnitA = 21, UnitB, UnitC, UnitD, Normal = 109, Special = 110, BgmFever = 111,
    Product1 = 301, Product2, Product3, Product4, Product5,
}
