using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

// Lines of students and teachers in a turn
partial class LessonActionAnimationManager
{
    private const float BalloonDelay = 0.5f;

    /// <summary>The student who spoke at the beginning of the turn, and does so again at its end.</summary>
    private LessonActionStudentCharaController? voiceStudentChara;

    public static LessonTalkTriggerType GetTriggerType(TurnCategory category) => category switch
    {
        TurnCategory.VoiceTraining => LessonTalkTriggerType.VoiceTraining,
        TurnCategory.Reading => LessonTalkTriggerType.Reading,
        TurnCategory.Singing => LessonTalkTriggerType.Singing,
        TurnCategory.Etude => LessonTalkTriggerType.Etude,
        TurnCategory.Breath => LessonTalkTriggerType.Breath,
        TurnCategory.Gravure => LessonTalkTriggerType.Gravure,
        TurnCategory.Dancing => LessonTalkTriggerType.Dancing,
        _ => LessonTalkTriggerType.Running,
    };

    /// <summary>The teacher speaks at the end of a turn, and whenever the lesson goes better than before; answers whether she does.</summary>
    private bool LessonTalkNpcLogic(LessonNpcTalkTriggerType type)
    {
        if (voiceStudentChara.Exists())
            return false;
        if (type != LessonNpcTalkTriggerType.LessonEnd)
        {
            var before = turnIndex > 0 ? lessonPlayModelList[turnIndex - 1] : initLessonPlayModel;
            if (Now.LessonMode == LessonMode.Normal && before.ModeType < Now.ModeType)
                type = LessonNpcTalkTriggerType.Promotion;
        }
        return type != LessonNpcTalkTriggerType.None && SetLessonTalkNpc(type);
    }

    private bool SetLessonTalkNpc(LessonNpcTalkTriggerType type)
    {
        var lines = Array.FindAll(MasterModelManager.Instance.GetLessonTalkNpc(Teacher), line => line.TriggerType == type);
        var drawn = model.LogicRandom.Range(1, lines.Sum(static line => line.Weight) + 1);
        // A line that weighs nothing is never said.
        if (Array.Find(lines, line => line.Weight > 0 && (drawn -= line.Weight) <= 0) is not { Str: not "0", Voice: not 0 } said)
            return false;
        Sound.PlayPartVoice(Teacher, said.Voice);
        teacherCharaController.SetSpeechBalloon(said.Str, BalloonDelay);
        return true;
    }

    /// <summary>One of the best students speaks at the beginning of a turn, and the same one at its end.</summary>
    private void LessonTalkLogic(LessonTalkTriggerType type, float time)
    {
        if (type == LessonTalkTriggerType.LessonEnd)
        {
            if (voiceStudentChara.Exists())
                SetLessonTalk(type, voiceStudentChara, time);
            voiceStudentChara = null;
            return;
        }
        var best = Array.FindAll(charaControllerList, static student => student.Model.IsGreat);
        if (best.Length == 0)
            best = Array.FindAll(charaControllerList, static student => student.Model.IsSuccess);
        if (best.Length == 0)
            return;
        voiceStudentChara = best[Run.Random.Range(0, best.Length)];
        SetLessonTalk(type, voiceStudentChara, time);
    }

    private void SetLessonTalk(LessonTalkTriggerType type, LessonActionStudentCharaController student, float time)
    {
        var (isEnd, card) = (type == LessonTalkTriggerType.LessonEnd, student.Model);
        var isSecond = (isEnd || !card.IsSuccess) && model.LogicRandom.Range(1, 3) == 2;
        var talks = MasterModelManager.Instance.GetLessonTalk(card.HeroineId);
        if (Array.Find(talks, talk => (talk.TriggerType, talk.Mode) == (type, Now.LessonMode)) is not { } talk)
            return;
        var (said, voice) = (isEnd || !card.IsSuccess, card.IsGreat) switch
        {
            (true, _) => isSecond ? (talk.FailureStr2, talk.FailureVoice2) : (talk.FailureStr1, talk.FailureVoice1),
            (_, true) => (talk.GrateSuccessStr, talk.GrateSuccessVoice),
            _ => (talk.SuccessStr, talk.SuccessVoice),
        };
        Sound.PlayPartVoice(card.HeroineId, voice);
        // A skill that speaks up has her balloon.
        if (isEnd || !Now.IsJustTriggerSkillList.Exists(skill => skill.UniqueId == card.BaseCardModel.Id))
            student.SetSpeechBalloon(said, time);
    }
}
