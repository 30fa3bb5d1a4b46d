using BRIO;
using Engine;

namespace LocalServer;

/// <summary>The state of a player's agency building: its machines, what hangs on its walls and what plays.</summary>
[SavedAs("Workshop")]
public sealed class Workshop
{
    public List<Machine> machines = [];
    public List<Place> posters = [];
    public List<Place> interiors = [];
    public List<int> posters_seen = [];
    public List<int> interiors_seen = [];
    public List<Place> songs = [];
    public List<int> records_seen = [];

    /// <summary>A machine. It is full until it is emptied for the first time.</summary>
    public sealed class Machine
    {
        public int id, level = 1;
        public long full_at; // in Unix seconds
    }

    /// <summary>A frame, a room or a slot of the music player, and what it was given.</summary>
    public sealed class Place { public int id, item; }

    public Machine Find(int id) => machines.Find(machine => machine.id == id) ?? new() { id = id };

    /// <summary>A machine, to be changed.</summary>
    public Machine Open(int id)
    {
        if (machines.Find(machine => machine.id == id) is not { } machine)
            machines.Add(machine = new() { id = id });
        return machine;
    }
}

/// <summary>The four machines of the building, by what they can do at each level.</summary>
internal sealed class Machines(World world)
{
    private const int Lp = 1, Rp = 2, Notes = 3, Coins = 4;

    public static readonly int[] All = [Lp, Rp, Notes, Coins];

    private readonly MachineLevelMasterModel[] levels = world.Master.MachineLevelMasterAsset.ModelList;
    private readonly long now = world.Time;

    /// <summary>The next level of a machine; nothing after the last.</summary>
    public MachineLevelMasterModel? NextOf(Workshop.Machine machine) => Array.Find(levels, row => (row.Id, row.Level) == (machine.id, machine.level + 1));

    private MachineLevelMasterModel LevelOf(Workshop.Machine machine) => Array.FindLast(levels, row => row.Id == machine.id && row.Level <= machine.level)!;

    /// <summary>Never longer than it takes to fill, whatever happened to the clock.</summary>
    private long LeftOf(Workshop.Machine machine) => Math.Clamp(machine.full_at - now, 0, LevelOf(machine).FillTime);

    public int CountIn(Workshop.Machine machine)
    {
        var can = LevelOf(machine);
        return (int)((can.FillTime - LeftOf(machine)) / can.Cycle);
    }

    public bool IsFull(Workshop.Machine machine) => machine.full_at <= now;

    /// <summary>The stamina that a machine makes, by its place among the player's; nothing for the others.</summary>
    public static int? StaminaOf(int id) => id is Lp or Rp ? id - 1 : null;

    /// <summary>Takes all of it out, or as much as there is room for. The piece in the works stays there.</summary>
    public Common.ItemData? Empty(Workshop.Machine machine, int room)
    {
        var (can, left, count) = (LevelOf(machine), LeftOf(machine), Math.Min(CountIn(machine), room));
        if (count == 0)
            return null;
        machine.full_at = now + left + (long)count * can.Cycle;
        return machine.id switch
        {
            Lp => Some(ItemType.Stamina, 1, count),
            Rp => Some(ItemType.Stamina, 2, count),
            Notes => Some(ItemType.CardExp, can.Quality, count),
            _ => Some(ItemType.Currency, 1, count),
        };
    }

    /// <summary>Raises a machine by a level. What is in it stays in it, and the piece in the works is as far as it was.</summary>
    public void Raise(Workshop.Machine machine)
    {
        var (could, left) = (LevelOf(machine), LeftOf(machine));
        machine.level++;
        var can = LevelOf(machine);
        machine.full_at = now + (long)(can.Most - could.Most) * can.Cycle + left * can.Cycle / could.Cycle;
    }

    public Api.CommonHousing.EquipmentData Describe(Workshop.Machine machine)
    {
        var (can, next) = (LevelOf(machine), NextOf(machine));
        return new()
        {
            id = machine.id, level = machine.level, production_complete_at = now + LeftOf(machine),
            production_cycle = can.Cycle, production_count = CountIn(machine), production_max = can.Most, reward_rank = can.Quality,
            next_level_info = next is null ? new() : new()
            {
                level = next.Level, need_rank = next.NeedRank, need_coin = next.Price,
                production_cycle = next.Cycle, production_max = next.Most, reward_rank = next.Quality,
            },
        };
    }
}

/// <summary>Empties machines for a player: stamina comes at once, all else by mail.</summary>
internal sealed class Collection(Call call)
{
    private readonly Machines machines = new(call.World);
    private readonly Purse purse = call.Account.Get<Purse>();
    private readonly PresentBox presents = call.Account.Get<PresentBox>();
    private readonly List<Common.ItemData> items = [];
    private readonly List<Common.StaminaData> staminas = [];

    public Common.ItemData[] Items => [.. items];
    public Common.StaminaData[] Staminas => [.. staminas];

    /// <summary>The player can't hold more: the rest stays where it is.</summary>
    public bool IsOverflow { get; private set; }

    public int PresentCount => presents.CountAt(call.World.Time);

    public void Take(Workshop.Machine machine)
    {
        var now = call.World.Time;
        if (Machines.StaminaOf(machine.id) is { } place)
            Drink(machine, place, now);
        else if (machines.Empty(machine, int.MaxValue) is { } item)
        {
            presents.PutTogether(item, "事務所の施設がつくりました", now);
            items.Add(item);
        }
    }

    private void Drink(Workshop.Machine machine, int place, long now)
    {
        var stamina = Stamina.At(purse.staminas[place], now);
        var room = Math.Max(0, ServerMaster.Values.stamina_list[place].recovery_limit - stamina.current);
        IsOverflow |= machines.CountIn(machine) > room;
        var taken = machines.Empty(machine, room);
        if (taken is not null)
            items.Add(taken);
        staminas.Add(purse.staminas[place] = Stamina.Add(stamina, taken?.quantity ?? 0));
    }
}
