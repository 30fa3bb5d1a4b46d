using Engine;
using BRIO;

namespace LocalServer;

/// <summary>The titles that a player has earned, and the two that they wear. One that was earned stays.</summary>
[SavedAs("Titles")]
public sealed class Titles
{
    public const int TakeOne = 6;
    internal const int First = 1;

    public List<int> earned = [], seen = [];
    public int[] worn = [First, 0]; // the main one and the second; 0 for none

    private static bool IsMet(Call call, TitleDeed deed, int times, int of)
    {
        var (account, master) = (call.Account, call.World.Master);
        return deed switch
        {
            TitleDeed.Begin => true,
            TitleDeed.Follow => Done(Work.Follow),
            TitleDeed.Give => Done(Work.Gift),
            TitleDeed.Learn => Done(Work.Lesson),
            TitleDeed.Record => Done(Work.Recording),
            TitleDeed.Fever => Done(Work.Fever),
            TitleDeed.Scout => Done(Work.Scout),
            TitleDeed.LearnWithAll => account.Get<Standing>().heroines.TrueForAll(heroine => account.Get<LessonBook>().chapters.Exists(chapter => chapter.heroine_id == heroine.id && chapter.progress > 0)),
            TitleDeed.Return => account.Get<Welcomed>().comeback_days > 0,
            TitleDeed.KeepPieces => account.Get<Purse>().items.Where(static item => (ItemType)item.type == ItemType.ActPiece).Sum(static item => item.quantity) >= times,
            TitleDeed.WatchWork => account.Get<Theatre>().HasWatched(of, Theatre.Whole),
            TitleDeed.RecordWork => Array.TrueForAll(master.RecordingStageMasterAsset.ModelList, stage => stage.RecordingId != of || account.Get<RecordingBook>().Find(stage) is { rank: > 0 }),
            TitleDeed.RecordBest => account.Get<RecordingBook>().stages.Exists(stage => stage.rank == Studio.BestRank && Studio.IsOfEvent(stage, of)),
            TitleDeed.HearAll => Array.TrueForAll(master.BroadcastScheduleMasterAsset.ModelList, evening => evening.Id != of || account.Get<StoryBook>().opened.Contains(evening.Address.AssetPath)),
            TitleDeed.Befriend => account.Get<Standing>().heroines.Count(heroine => heroine.bonds_level >= of) >= times,
            TitleDeed.Train => account.Get<CardBox>().cards.Count(card => card.level >= master.Rarity(master.Card(card.master_id).Rarity).MaxLevel) >= times,
            _ => false,
        };

        bool Done(Work work) => account.Get<Career>().Done(work) >= times;
    }

    private static bool IsMet(Call call, DegreeUnlockConditionMasterModel condition) => IsMet(call, condition.Deed, condition.Times, condition.Of);

    private static IEnumerable<DegreeUnlockConditionMasterModel> ConditionsOf(Call call, int title) => call.World.Master.DegreeUnlockConditionMasterAsset.ModelList.Where(condition => condition.TitleId == title);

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
            if (!earned.Contains(row.Id) && IsEarned(call, row))
                earned.Add(row.Id);
    }

    /// <summary>As a reward.</summary>
    internal void Earn(int id)
    {
        if (!earned.Contains(id))
            earned.Add(id);
    }

    private static bool IsEarned(Call call, DegreeMasterModel row) => IsMet(call, row.Deed, row.Times, row.Of) || ConditionsOf(call, row.Id).Any(condition => IsMet(call, condition));

    internal Common.DegreeData Tell(Call call, int id) => new() { id = id, level = ConditionsOf(call, id).Count(condition => IsMet(call, condition)) };

    internal Common.DegreeData[] Worn(Call call) => Array.ConvertAll(worn, id => id == 0 ? new() : Tell(call, id));

    internal Api.Degree.Answer.DegreeData[] All(Call call) => Array.ConvertAll(call.World.Master.DegreeMasterAsset.ModelList, row => new Api.Degree.Answer.DegreeData
    {
        id = row.Id, level = ConditionsOf(call, row.Id).Count(condition => IsMet(call, condition)), is_unlock = earned.Contains(row.Id) ? 1 : 0, is_new = earned.Contains(row.Id) && !seen.Contains(row.Id),
        unlock_condition_list = [.. ConditionsOf(call, row.Id).Select(condition => new Api.Degree.Answer.DegreeData.UnlockConditionData { id = condition.Id, is_unlock = IsMet(call, condition) ? 1 : 0 })],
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
