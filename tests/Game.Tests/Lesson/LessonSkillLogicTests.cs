using BRIO;
using BRIO.Menu.Lesson.LessonAction;
using Xunit;
using static BRIO.EffectLogic;

namespace Game.Tests.Lesson;

public class LessonSkillLogicTests
{
    public static TheoryData<float, (EffectLogic, int)[], int> Cases => new()
    {
        { 100, [], 100 },
        { 100, [(Multiplication, 200), (Addition, 50)], 180 }, // in its own order, not in that of the skills
        { 100, [(Addition, 50), (Multiplication, 200), (Division, 100)], 162 },
        { 100, [(Multiplication, 50)], 104 }, // 1.05 is a little less in single precision
        { 100, [(Multiplication, 25), (Multiplication, 25)], 104 }, // summed up before they multiply
        { 5, [(Multiplication, 500), (Division, 500)], 3 }, // 7.5 and 3.5, each rounded down
        { 10, [(Subtraction, 15), (Multiplication, 500)], -8 }, // down is away from zero here
        { 100, [(None, 50)], 100 },
    };

    [Theory]
    [MemberData(nameof(Cases))]
    public void Skills_change_a_value_in_steps_that_round_down(float value, (EffectLogic, int)[] skills, int expected) =>
        Assert.Equal(expected, LessonSkillLogic.CalculateSkillLogic(value, Array.ConvertAll(skills, static skill => new LessonActionPlaySkillModel(
            1, "", 1, 1, new LessonSkillEffectMasterModel(EffectType.GetTension, TargetType.All, 0, skill.Item2, 0, skill.Item1, 1), 1))));
}
