using Engine;
using BRIO;

namespace LocalServer;

/// <summary>The titles that a player has earned, and the two that they wear. One that was earned stays.</summary>
[SavedAs("Titles")]
public sealed class Titles
{
    public const int TakeOne = 6;
    internal const int First = 1;
    private const int Socks = 5; // a work

    public List<int> earned = [], seen = [];
    public int[] worn = [First, 0]; // the main one and the second; 0 for none

    /// <summary>What titles of the first kind are earned with. The others come as rewards.</summary>
    private static readonly Dictionary<int, Func<Call, bool>> Rules = new()
    {
        [First] = static _ => true,
        [2] = static call => Done(call, Work.Follow, 30),
        [3] = static call => Done(call, Work.Gift, 50),
        [4] = static call => Done(call, Work.Lesson, 100),
        [5] = static call => Done(call, Work.Recording, 100),
        [7] = static call => Done(call, Work.Fever, 30),
        [8] = static call => call.Account.Get<Standing>().heroines.TrueForAll(heroine => call.Account.Get<LessonBook>().chapters.Exists(chapter => chapter.heroine_id == heroine.id && chapter.progress > 0)),
        [9] = static call => call.Account.Get<Welcomed>().comeback_days > 0,
        [10] = static call => call.Account.Get<Purse>().items.Where(static item => (ItemType)item.type == ItemType.ActPiece).Sum(static item => item.quantity) >= 10_000,
        [11] = static call => Watched(call, 1),
        [12] = static call => Watched(call, 2),
        [13] = static call => Watched(call, 3),
        [14] = static call => Watched(call, 4),
        [15] = static call => Array.TrueForAll(call.World.Master.RecordingStageMasterAsset.ModelList, stage => stage.RecordingId != Socks || call.Account.Get<RecordingBook>().Find(stage) is { rank: > 0 }),
        [18] = static call => Done(call, Work.Scout, 1),
        [31] = static call => Shone(call, 1),
        [32] = static call => Shone(call, 2),
        [33] = static call => Heard(call, 3),
        [35] = static call => Shone(call, 5),
    };

    /// <summary>What those of the second kind grow with, by the table of conditions.</summary>
    private static readonly (int Id, Func<Call, bool> IsMet)[] Conditions =
    [
        (161, static call => Befriended(call, 4)), (162, static call => Befriended(call, 8)), (163, static call => Befriended(call, 16)),
        (171, static call => Trained(call, 1)), (172, static call => Trained(call, 5)), (173, static call => Trained(call, 20)),
    ];

    private static bool Done(Call call, Work work, int times) => call.Account.Get<Career>().Done(work) >= times;

    /// <summary>Whether the player has seen a work from its title to the names at the end.</summary>
    private static bool Watched(Call call, int work) => call.Account.Get<Theatre>().HasWatched(work, Theatre.Whole);

    /// <summary>Whether the player has made a recording of the best rank in an event.</summary>
    private static bool Shone(Call call, int held) => call.Account.Get<RecordingBook>().stages.Exists(stage => stage.rank == Studio.BestRank && Studio.IsOfEvent(stage, held));

    /// <summary>Whether the player has heard every evening of a live event.</summary>
    private static bool Heard(Call call, int held) => Array.TrueForAll(call.World.Master.BroadcastScheduleMasterAsset.ModelList,
        evening => evening.Id != held || call.Account.Get<StoryBook>().opened.Contains(evening.Address.AssetPath));

    private static bool Befriended(Call call, int heroines)
    {
        const int close = 5;
        return call.Account.Get<Standing>().heroines.Count(static heroine => heroine.bonds_level >= close) >= heroines;
    }

    private static bool Trained(Call call, int cards)
    {
        var master = call.World.Master;
        return call.Account.Get<CardBox>().cards.Count(card => card.level >= master.Rarity(master.Card(card.master_id).Rarity).MaxLevel) >= cards;
    }

    private static IEnumerable<(int Id, Func<Call, bool> IsMet)> ConditionsOf(int title) => Conditions.Where(condition => condition.Id / 10 == title);

    public bool HasNew => earned.Exists(id => !seen.Contains(id));

    internal void Begin() => (earned, seen) = ([First], [First]);

    internal void Advance(MasterAssets master, bool isAll)
    {
        earned = isAll ? [.. master.DegreeMasterAsset.ModelList.Select(static row => row.Id)] : [First, 3, 4, 8, 12, 18, 31, 33];
        seen = isAll ? [.. earned] : [.. earned[..^1]];
        worn = isAll ? [35, 17] : [4, 12];
    }

    /// <summary>Adds what has been earned since the last time.</summary>
    internal void Update(Call call)
    {
        foreach (var row in call.World.Master.DegreeMasterAsset.ModelList)
            if (!earned.Contains(row.Id) && IsEarned(call, row.Id))
                earned.Add(row.Id);
    }

    /// <summary>As a reward.</summary>
    internal void Earn(int id)
    {
        if (!earned.Contains(id))
            earned.Add(id);
    }

    private static bool IsEarned(Call call, int id) => Rules.TryGetValue(id, out var rule) && rule(call)
        || ConditionsOf(id).Any(condition => condition.IsMet(call));

    internal Common.DegreeData Tell(Call call, int id) => new() { id = id, level = ConditionsOf(id).Count(condition => condition.IsMet(call)) };

    internal Common.DegreeData[] Worn(Call call) => Array.ConvertAll(worn, id => id == 0 ? new() : Tell(call, id));

    internal Api.Degree.Answer.DegreeData[] All(Call call) => Array.ConvertAll(call.World.Master.DegreeMasterAsset.ModelList, row => new Api.Degree.Answer.DegreeData
    {
        id = row.Id, level = ConditionsOf(row.Id).Count(condition => condition.IsMet(call)), is_unlock = earned.Contains(row.Id) ? 1 : 0, is_new = earned.Contains(row.Id) && !seen.Contains(row.Id),
        unlock_condition_list = [.. ConditionsOf(row.Id).Select(condition => new Api.Degree.Answer.DegreeData.UnlockConditionData { id = condition.Id, is_unlock = condition.IsMet(call) ? 1 : 0 })],
    });
}

internal sealed class Degree() : Handler("degree")
{
    public override Api.Degree.Answer Answer(Call call)
    {
        var titles = call.Account.Get<Titles>();
        titles.Update(call);
        var all = titles.All(call);
        titles.seen = [.. titles.earned];
        return new() { setting_degree_list = titles.Worn(call), degree_list = all };
    }
}

/// <summary>A title is worn in one place: set in the other one, it leaves its old.</summary>
internal sealed class DegreeSet() : Handler<Api.DegreeSet.RequestBody>("degree/set")
{
    protected override Api.DegreeSet.Answer Answer(Call call, Api.DegreeSet.RequestBody asked)
    {
        var (titles, place, id) = (call.Account.Get<Titles>(), PlaceOf(asked.degree_type), asked.degree_id);
        if (!titles.earned.Contains(id))
            throw new Refusal(NetworkResultCode.DegreeIdInvalid, "この称号は、まだ持っていません");
        // The two change places.
        if (titles.worn[1 - place] == id)
            titles.worn[1 - place] = titles.worn[place];
        titles.worn[place] = id;
        return new() { setting_degree_list = titles.Worn(call) };
    }

    public static int PlaceOf(int type) => type is 1 or 2 ? type - 1
        : throw new Refusal(NetworkResultCode.DegreeTypeInvalid, "称号をつける場所が正しくありません");
}

internal sealed class DegreeRemove() : Handler<Api.DegreeRemove.RequestBody>("degree/remove")
{
    protected override Api.DegreeRemove.Answer Answer(Call call, Api.DegreeRemove.RequestBody asked)
    {
        var (titles, place) = (call.Account.Get<Titles>(), DegreeSet.PlaceOf(asked.degree_type));
        if (titles.worn[place] == 0)
            throw new Refusal(NetworkResultCode.DegreeShortEmpty, "称号は、もう外れています");
        titles.worn[place] = 0;
        return new() { setting_degree_list = titles.Worn(call) };
    }
}
