namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The words in which lessons are told.</summary>
public static class LessonActionConfig
{
    public enum LessonMode { Normal = 1, Training, Fever }

    /// <summary>How well the normal mode goes.</summary>
    public enum ModeType { Low = 1, Middle, High }

    public enum FeverType { None, FeverA, FeverB, FeverC }

    /// <summary>What a card's heroine is to the heroine of the lesson.</summary>
    public enum LessonAffinity { None, Person, MyTeam, OtherTeam }

    public enum LessonLogType { None, Join, GrateSuccess, Message, DropItem, LinkBonus, ModeChange, PieceDrop, ManagerMessage }

    public enum LessonProductionTriggerType
    {
        None, TrainingModeStart, LinkGrateSuccess, RareItemDrop, LessonGrateSuccess, LinkSuccess, NormalItemDrop, ModeGratePromotion,
        ModePromotion, LessonSuccess, ModeDemotion, SuperRareItemDrop,
    }

    public enum LessonTalkTriggerType { AllEnd = 1, LessonEnd, Running, VoiceTraining, Reading, Singing, Etude, Breath, Gravure, Dancing }

    public enum LessonNpcTalkTriggerType { None, AllEnd, LessonEnd, Promotion }
}

/// <summary>A stream of random numbers that a lesson has for itself, so that its seed gives the same lesson again.</summary>
public sealed class ObjectiveRandom(int seed)
{
    private readonly SeededRandom random = new(seed);

    /// <summary>From <paramref name="min"/> up, below <paramref name="max"/>.</summary>
    public int Range(int min, int max) => random.Range(min, max);
}
