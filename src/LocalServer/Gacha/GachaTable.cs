using BRIO;
using BRIO.Menu.Gacha;

namespace LocalServer;

internal static class GachaTable
{
    public const int ChoiceTicket = 1;

    /// <summary>All that pays for a draw or for another one.</summary>
    public static readonly (ItemType Type, int Id)[] Tickets =
    [
        (ItemType.GachaTicket, 1), (ItemType.GachaTicket, 2), (ItemType.GachaTicket, 99999), (ItemType.GachaChoice, ChoiceTicket),
        (ItemType.GachaReloadTicket, 1),
    ];

    public static GachaMasterModel[] Gachas(this MasterAssets master) =>
        Array.FindAll(master.GachaMasterAsset.ModelList, static row => row.Kind != GachaType.Tutorial);

    /// <summary>The first of all. It costs nothing, and can be drawn again until the player is content.</summary>
    public static GachaMasterModel Welcoming(this MasterAssets master) => master.GachaMasterAsset.ModelList.Get(static row => row.Kind == GachaType.Tutorial);

    public static GachaOfferMasterModel[] Offers(this MasterAssets master, GachaMasterModel gacha) =>
        Array.FindAll(master.GachaOfferMasterAsset.ModelList, offer => offer.GachaId == gacha.Id);

    /// <summary>The run of a gacha to which a day belongs.</summary>
    public static long RunAt(this GachaMasterModel gacha, long day) => gacha.Days == 0 ? 0 : day / gacha.Days;

    /// <summary>In Unix seconds; 0 for never.</summary>
    public static long EndAt(this GachaMasterModel gacha, long day) => gacha.Days == 0 ? 0 : World.StartOf((gacha.RunAt(day) + 1) * gacha.Days);
}
