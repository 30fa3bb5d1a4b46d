using BRIO.Menu.Event;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson;

/// <summary>A chapter of a heroine's lesson, as far as the player has come with it.</summary>
public sealed class LessonStageModel
{
    [Stored] private int stamina; // before campaigns

    /// <summary>Read back from a saved record.</summary>
    public LessonStageModel() { }

    public LessonStageModel(Api.CommonLesson.InfoData.LessonStageData data, int lessonId, bool isEvent)
    {
        (Id, HeroineId, ChapterNo, StateType, stamina) = (data.id, data.heroine_id, data.chapter_no, (StateType)data.state_type, data.stamina);
        (ClearProgress, StepProgress, Progress) = (data.clear_progress, data.step_progress, data.progress);
        (AttributeGroupId, UnlockLinkBonusId, IsNew) = (data.attribute_group_id, data.unlock_link_bonus_id, data.is_new);
        MissionList = Array.ConvertAll(data.mission_list, mission => new LessonMissionModel(mission, lessonId, HeroineId, ChapterNo, isEvent));
    }

    [Stored] public int Id { get; private set; }
    [Stored] public int HeroineId { get; private set; }
    [Stored] public int ChapterNo { get; private set; }
    [Stored] public StateType StateType { get; private set; }

    /// <summary>Turns, over all lessons, that clear it.</summary>
    [Stored] public int ClearProgress { get; private set; }

    /// <summary>Turns of one lesson.</summary>
    [Stored] public int StepProgress { get; private set; }

    /// <summary>Turns played.</summary>
    [Stored] public int Progress { get; private set; }
    [Stored] public int AttributeGroupId { get; private set; }

    /// <summary>0 for none.</summary>
    [Stored] public int UnlockLinkBonusId { get; private set; }
    [Stored] public bool IsNew { get; private set; }
    [Stored] public bool IsUnlock { get; private set; }
    [Stored] public LessonMissionModel[] MissionList { get; private set; } = [];
    [Stored] public StaminaReduceCampaignModel? StaminaReduceCapmaign { get; private set; }

    /// <summary>Open, and never played.</summary>
    public bool IsUntouched => IsUnlock && Progress == 0;

    /// <summary>The part of the chapter that has been learned, and the same in whole per cent.</summary>
    public float Mastery01 => Math.Clamp((float)Progress / ClearProgress, 0, 1);
    public int Mastery => (int)(Mastery01 * 100);

    public bool IsPlayedThrough => Progress >= ClearProgress;
    public bool IsClear => IsPlayedThrough && Array.TrueForAll(MissionList, static mission => mission.IsCompleted);

    public void SetIsUnlock(bool flg) => IsUnlock = flg;
    public void SetStaminaRedueCampaign(StaminaReduceCampaignModel? campaign) => StaminaReduceCapmaign = campaign;

    /// <summary>The stamina that a lesson costs now.</summary>
    public int GetStamina() => StaminaReduceCapmaign?.GetStamina(stamina) ?? stamina;
    public bool IsStaminaReduce() => GetStamina() < stamina;

    public void UpdateMissionList(Api.CommonLesson.MissionData[] missionList, int lessonId, bool isEvent) =>
        MissionList = Array.ConvertAll(missionList, mission => new LessonMissionModel(mission, lessonId, HeroineId, ChapterNo, isEvent));
}
