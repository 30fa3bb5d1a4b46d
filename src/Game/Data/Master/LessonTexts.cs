using BRIO.Menu.Lesson.LessonAction;

namespace BRIO;

/// <summary>Lines of a heroine in a lesson, with the number of the voice to each text.</summary>
public sealed partial record LessonTalkMasterModel(
    int Id, int HeroineId, LessonActionConfig.LessonTalkTriggerType TriggerType, LessonActionConfig.LessonMode Mode,
    string GrateSuccessStr, int GrateSuccessVoice, string SuccessStr, int SuccessVoice,
    string FailureStr1, int FailureVoice1, string FailureStr2, int FailureVoice2);

/// <summary>Lines of a teacher in a lesson. The text "0" and the voice 0 mean silence.</summary>
public sealed partial record LessonTalkNpcMasterModel(
    int Id, int HeroineId, LessonActionConfig.LessonNpcTalkTriggerType TriggerType, int Weight, string Str, int Voice);

/// <summary>A line of the lesson's log, in up to four versions; "0" stands for none.</summary>
public sealed partial record LessonLogMasterModel(
    int Id, LessonActionConfig.LessonLogType Type,
    int TypeNum, // the case within the type
    string Str1, string Str2, string Str3, string Str4)
{
    /// <summary>Draws only if there is a choice: lessons are computed again from their seed, draw for draw.</summary>
    public string GetStr(ObjectiveRandom random)
    {
        var versions = new[] { Str1, Str2, Str3, Str4 }.Where(static text => text != "0").ToArray();
        return versions.Length == 1 ? versions[0] : versions[random.Range(0, versions.Length)];
    }
}

/// <summary>Why a heroine missed a turn: four reasons with their weights.</summary>
public sealed partial record LessonAbsenceLogMasterModel(
    int Id, int AbsenceRate1, string AbsenceStr1, int AbsenceRate2, string AbsenceStr2,
    int AbsenceRate3, string AbsenceStr3, int AbsenceRate4, string AbsenceStr4)
{
    public int GetWeightSum => AbsenceRate1 + AbsenceRate2 + AbsenceRate3 + AbsenceRate4;
}
