namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Applies the effects of skills to a value.</summary>
public static class LessonSkillLogic
{
    private static readonly EffectLogic[] Order =
        [EffectLogic.Addition, EffectLogic.Subtraction, EffectLogic.Multiplication, EffectLogic.Division];

    /// <summary>First adds, then subtracts, multiplies and divides, and rounds down after each of them.</summary>
    public static int CalculateSkillLogic(float beforeParam, LessonActionPlaySkillModel[] skillList)
    {
        foreach (var logic in Order)
            beforeParam = CalculateParam(beforeParam, Array.FindAll(skillList, skill => skill.MasterModel.Logic == logic));
        return (int)beforeParam;
    }

    /// <summary>Computes the effect of skills of one logic.</summary>
    public static int CalculateParam(float beforeParam, LessonActionPlaySkillModel[] skillList)
    {
        if (skillList.Length == 0)
            return (int)beforeParam;
        var sum = 0f;
        foreach (var skill in skillList)
            sum += skill.EffectRate;
        return (int)MathF.Floor(skillList[0].MasterModel.Logic switch
        {
            EffectLogic.Addition => beforeParam + sum,
            EffectLogic.Subtraction => beforeParam - sum,
            EffectLogic.Multiplication => (sum / 1000 + 1) * beforeParam,
            EffectLogic.Division => (sum / -1000 + 1) * beforeParam,
            _ => 0,
        });
    }
}
