using BRIO;
using Engine;

namespace LocalServer;

/// <summary>What a player's agency building has come to: its machines, what hangs on its walls and what plays.</summary>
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

    /// <summary>One that nobody has emptied yet is full.</summary>
    public sealed class Machine
    {
        public int id, level = 1;
        public long full_at; // in Unix seconds
    }

    /// <summary>A frame, a room or a slot of the music player, and what it was given.</summary>
    public sealed class Place { public int id, item; }

    public Machine Find(int id) => machines.Find(machine => machine.id == id) ?? new() { id = id };

    /// <summary>The same, to be changed.</summary>
    public Machine Open(int id)
    {
        if (machines.Find(machine => machine.id == id) is not { } machine)
            machines.Add(machine = new() { id = id });
        return machine;
    }
}

/// <summary>What a machine can do at a level.</summary>
/// <param name="Cycle">Seconds for one piece.</param>
/// <param name="Most">Pieces that it can hold.</param>
/// <param name="Rank">How good they are; 0 where there is only one kind.</param>
internal readonly record struct MachineLevel(int Cycle, int Most, int Rank)
{
    public long FillTime => (long)Cycle * Most;
}

/// <summary>The four machines of the building.</summary>
internal static class Machines
{
    public const int LastLevel = 10;
    private const int Lp = 1, Rp = 2, Notes = 3, Coins = 4;

    public static readonly int[] All = [Lp, Rp, Notes, Coins];

    public static MachineLevel At(int id, int level) => id switch
    {
        Lp => new(360 - 12 * (level - 1), 10 + 2 * (level - 1), 0),
        Rp => new(7200 - 300 * (level - 1), 1 + level / 4, 0),
        Notes => new(1800 - 60 * (level - 1), 6 + level - 1, 1 + level / 6),
        _ => new(12 - level / 2, 300 + 100 * (level - 1), 0),
    };

    public static int CostOf(int level) => 600 * level * level;
    public static int RankFor(int level) => 3 * (level - 1);

    /// <summary>Never longer than it takes to fill, whatever happened to the clock.</summary>
    private static long LeftOf(Workshop.Machine machine, long now) => Math.Clamp(machine.full_at - now, 0, At(machine.id, machine.level).FillTime);

    public static int CountIn(Workshop.Machine machine, long now)
    {
        var can = At(machine.id, machine.level);
        return (int)((can.FillTime - LeftOf(machine, now)) / can.Cycle);
    }

    public static bool IsFull(Workshop.Machine machine, long now) => machine.full_at <= now;

    /// <summary>The stamina that a machine makes, by its place among the player's; nothing for the others.</summary>
    public static int? StaminaOf(int id) => id is Lp or Rp ? id - 1 : null;

    /// <summary>Takes all of it out, or as much as there is room for. The piece in the works stays there.</summary>
    public static Common.ItemData? Empty(Workshop.Machine machine, long now, int room)
    {
        var (can, left, count) = (At(machine.id, machine.level), LeftOf(machine, now), Math.Min(CountIn(machine, now), room));
        if (count == 0)
            return null;
        machine.full_at = now + left + (long)count * can.Cycle;
        return machine.id switch
        {
            Lp => Some(ItemType.Stamina, 1, count),
            Rp => Some(ItemType.Stamina, 2, count),
            Notes => Some(ItemType.CardExp, can.Rank, count),
            _ => Some(ItemType.Currency, 1, count),
        };
    }

    /// <summary>What is in it stays in it, and the piece in the works is as far as it was.</summary>
    public static void Raise(Workshop.Machine machine, long now)
    {
        var (could, left) = (At(machine.id, machine.level), LeftOf(machine, now));
        machine.level++;
        var can = At(machine.id, machine.level);
        machine.full_at = now + (long)(can.Most - could.Most) * can.Cycle + left * can.Cycle / could.Cycle;
    }

    public static Api.CommonHousing.EquipmentData Describe(Workshop.Machine machine, long now)
    {
        var (can, next) = (At(machine.id, machine.level), At(machine.id, machine.level + 1));
        return new()
        {
            id = machine.id, level = machine.level, production_complete_at = now + LeftOf(machine, now),
            production_cycle = can.Cycle, production_count = CountIn(machine, now), production_max = can.Most, reward_rank = can.Rank,
            next_level_info = machine.level >= LastLevel ? new() : new()
            {
                level = machine.level + 1, need_rank = RankFor(machine.level + 1), need_coin = CostOf(machine.level),
                production_cycle = next.Cycle, production_max = next.Most, reward_rank = next.Rank,
            },
        };
    }
}

/// <summary>Empties machines for a player: stamina comes at once, all else by mail.</summary>
internal sealed class Collection(Call call)
{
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
        else if (Machines.Empty(machine, now, int.MaxValue) is { } item)
        {
            presents.PutTogether(item, "事務所の施設がつくりました", now);
            items.Add(item);
        }
    }

    private void Drink(Workshop.Machine machine, int place, long now)
    {
        var stamina = Stamina.At(purse.staminas[place], now);
        var room = Math.Max(0, ServerMaster.Values.stamina_list[place].recovery_limit - stamina.current);
        IsOverflow |= Machines.CountIn(machine, now) > room;
        var taken = Machines.Empty(machine, now, room);
        if (taken is not null)
            items.Add(taken);
        staminas.Add(purse.staminas[place] = Stamina.Add(stamina, taken?.quantity ?? 0));
    }
}
