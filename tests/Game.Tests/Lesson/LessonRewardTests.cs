/*
 * Asks the server for the drop list of the stages of chapter 1 and checks that the Stepup items
 * that step panels cost are among those drops, compared as pairs of type and id.
 */
using BRIO;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Lesson;

public sealed class LessonRewardTests
{
    [Fact]
    public void Every_heroine_can_step_up_with_what_lessons_drop()
    {
        using var run = new ServerRun(account: SampleAccount.New);
        run.LogIn();
        var master = run.World.Master;
        var drops = master.LessonStageMasterAsset.ModelList.Where(static stage => stage.ChapterId == 1)
            .SelectMany(stage => run.Play(new LessonDropList(1, stage.LessonId, stage.CharacterId, stage.ChapterId)).ResponseData.drop_list)
            .Select(static drop => (drop.type, drop.id)).ToHashSet();
        // Costs of other item types are filtered out beforehand.
        Assert.All(master.StepPanelCostItemMasterAsset.ModelList.Where(static cost => cost.ItemType == ItemType.Stepup),
            cost => Assert.Contains(((int)cost.ItemType, cost.ItemId), drops));
    }
}
