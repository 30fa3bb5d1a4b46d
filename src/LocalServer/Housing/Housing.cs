/*
 * Shows the agency building and lets a player empty and raise its machines. The saved state lies
 * in Workshop; Machines, made anew in each handler, works out counts and times from it, and
 * Collection moves what was made into the purse or the present box. Looking goes through
 * Workshop.Find, which saves nothing, while changes need Workshop.Open, directly or by way of
 * Known.
 */
using BRIO;

namespace LocalServer;

/// <summary>The agency building: the heroines in it, what they wear, machines and furniture.</summary>
internal sealed class Housing() : Handler<Api.Housing.RequestBody>("housing")
{
    public override bool OnlyLooks => true;

    protected override Api.Housing.Answer Answer(Call call, Api.Housing.RequestBody asked)
    {
        var (wardrobe, workshop, machines) = (call.Account.Get<Wardrobe>(), call.Account.Get<Workshop>(), new Machines(call.World));
        // A machine, frame or room without a saved entry still appears: Find makes up a machine of
        // level 1, and Walls falls back to the first posters and interiors.
        return new()
        {
            coin = call.Account.Get<Purse>().currency,
            heroine_list =
            [
                .. call.Account.Get<Standing>().heroines.Select(heroine => new Api.Housing.Answer.HeroineData
                {
                    id = heroine.id, costume_id = wardrobe.WornBy(heroine.id), total_bonds_point = call.Account.Get<Bonds>().PointsFor(heroine.id, 0),
                }),
                .. call.World.Master.HeroineMasterAsset.ModelList.Where(static heroine => heroine.IsNpc)
                    .Select(static teacher => new Api.Housing.Answer.HeroineData { id = teacher.Id, costume_id = 1 }),
            ],
            equipment_list = Array.ConvertAll(Machines.All, id => machines.Describe(workshop.Find(id))),
            poster_list = Array.ConvertAll(Walls.Frames, frame =>
                new Api.Housing.Answer.PosterData { place_id = frame, poster_id = Walls.PosterAt(workshop, frame) }),
            interior_list = Array.ConvertAll(Walls.Rooms, room =>
                new Api.Housing.Answer.InteriorData { place_id = room, interior_id = Walls.InteriorAt(workshop, room) }),
            is_music_new = Jukebox.NewRecordsOf(call).Any(),
        };
    }
}

internal sealed class HousingEquipmentGet() : Handler<Api.HousingEquipmentGet.RequestBody>("housing/equipment_get")
{
    protected override Api.HousingEquipmentGet.Answer Answer(Call call, Api.HousingEquipmentGet.RequestBody asked)
    {
        // Known may refuse, so it runs before anything is collected. Take then moves full_at, so
        // the completion time has to be described after it.
        var (machine, collection) = (Known(call, asked.equipment_id), new Collection(call));
        collection.Take(machine);
        return new()
        {
            stamina = collection.Staminas.FirstOrDefault() ?? new(), item_list = collection.Items, is_overflow = collection.IsOverflow,
            present_count = collection.PresentCount, production_complete_at = new Machines(call.World).Describe(machine).production_complete_at,
        };
    }

    /// <summary>
    /// The number is checked before Open, which would otherwise add a machine of any number to the
    /// saved list.
    /// </summary>
    public static Workshop.Machine Known(Call call, int id) => Machines.All.Contains(id) ? call.Account.Get<Workshop>().Open(id)
        : throw new Refusal(NetworkResultCode.HousingEquipmentNotRelease, "この施設は、まだありません。");
}

internal sealed class HousingEquipmentGetAll() : Handler<Api.HousingEquipmentGetAll.RequestBody>("housing/equipment_get_all")
{
    protected override Api.HousingEquipmentGetAll.Answer Answer(Call call, Api.HousingEquipmentGetAll.RequestBody asked)
    {
        var (machines, collection) = (new Machines(call.World), new Collection(call));
        // Only whole pieces count: with 3600 seconds to fill, 1500 left and a cycle of 600, there
        // are 3. A stamina machine passes even if the player has no room; the answer then reports
        // the overflow.
        var filled = Array.FindAll(Array.ConvertAll(Machines.All, call.Account.Get<Workshop>().Open), machine => machines.CountIn(machine) > 0);
        if (filled.Length == 0)
            throw new Refusal(NetworkResultCode.HousingNotProduction, "受け取ることが出来る\n生産アイテムがありませんでした。");
        Array.ForEach(filled, collection.Take);
        return new()
        {
            stamina_list = collection.Staminas, item_list = collection.Items, is_overflow = collection.IsOverflow, present_count = collection.PresentCount,
            equipment_list = Array.ConvertAll(filled, machine => new Api.HousingEquipmentGetAll.Answer.EquipmentData
            {
                id = machine.id, production_complete_at = machines.Describe(machine).production_complete_at,
            }),
        };
    }
}

internal sealed class HousingEquipmentLevelup() : Handler<Api.HousingEquipmentLevelup.RequestBody>("housing/equipment_levelup")
{
    protected override Api.HousingEquipmentLevelup.Answer Answer(Call call, Api.HousingEquipmentLevelup.RequestBody asked)
    {
        var (machine, machines, purse) = (HousingEquipmentGet.Known(call, asked.equipment_id), new Machines(call.World), call.Account.Get<Purse>());
        // NextOf finds no row after the last level. Both refusals come before Pay, and Pay before
        // Raise, so that a failure on the way leaves the level as it was.
        var next = machines.NextOf(machine) ?? throw new Refusal(Refusal.BadInput, "これ以上強化できません。");
        if (call.Account.Get<Standing>().rank < next.NeedRank)
            throw new Refusal(Refusal.BadInput, $"マネージャーランク{next.NeedRank}から施設LVアップ出来ます。");
        purse.Pay(next.Price);
        // Going from 10 pieces of 600 seconds to 12 of 500, with 1500 seconds left, Raise sets the
        // wait to 2 * 500 + 1500 * 500 / 600 = 2250 seconds.
        machines.Raise(machine);
        return new() { equipment = machines.Describe(machine), coin = purse.currency };
    }
}
