/*
 * Describes one heroine from the server's data joined with her master record, and gives the code
 * that walks and draws her the costume, the routes and the command that loads her figure.
 */
namespace BRIO.Menu.Housing;

/// <summary>A heroine who is in the building today.</summary>
public sealed class HousingHeroineModel
{
    private const int PlainCostume = 1;

    public HousingHeroineModel(Api.Housing.Answer.HeroineData data)
    {
        (Id, CostumeId, TotalBondsPoint) = (data.id, data.costume_id, data.total_bonds_point);
        // Must precede the check below, since IsNpc reads Master. A heroine without a master
        // record doesn't count as an NPC and keeps the server's costume.
        Master = MasterModelManager.Instance.GetHeroine(Id);
        if (IsNpc)
            CostumeId = PlainCostume;
    }

    public int Id { get; }
    public int CostumeId { get; }
    public int LessonCostumeId => 2;
    public int TotalBondsPoint { get; }
    public HeroineMasterModel? Master { get; }

    /// <summary>The staff wear the same wherever they are.</summary>
    public bool IsNpc => Master?.IsNpc ?? false;

    public HousingHeroineActionMaster ActionMaster { get; private set; } = new();

    public void SetActionMaster(HousingHeroineActionMaster master) => ActionMaster = master;
    public int GetRouteId(AreaType area, int day) => ActionMaster.Route.GetRouteId(area, day);
    public ResourceCommand<Figure> GetSpineCmd(int costumeId) => new(ResourceType.CommonSpine, Id, costumeId);
}
