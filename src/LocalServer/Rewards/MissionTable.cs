using BRIO;
using BRIO.Menu.Mission;

namespace LocalServer;

/// <summary>A part of the first steps.</summary>
internal sealed record LadderPart(int Number, Common.ItemData Reward, MissionMasterModel[] Missions);

internal static class MissionTable
{
    /// <summary>The missions that players find in their lists.</summary>
    public static MissionMasterModel[] Missions(this MasterAssets master) =>
        [.. master.MissionMasterAsset.ModelList.Where(static row => row.Kind != MissionType.Beginner).OrderBy(static row => row.Kind)];

    /// <summary>The first steps.</summary>
    public static LadderPart[] Ladder(this MasterAssets master) => Array.ConvertAll(master.MissionPartMasterAsset.ModelList,
        part => new LadderPart(part.Id, part.Reward.Item, Array.FindAll(master.MissionMasterAsset.ModelList, row => row.Part == part.Id)));
}
