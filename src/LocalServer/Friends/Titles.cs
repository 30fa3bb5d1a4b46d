/*
 * Keeps the titles that a player has earned, seen and wears, and answers the commands that list,
 * set and take them off. Feats judges the conditions; Update writes its verdict into earned, so a
 * new title shows up only after Update or Earn has run. HasNew compares earned with seen, and the
 * degree command makes the two equal once it has told what is new.
 */
using Engine;
using BRIO;

namespace LocalServer;

/// <summary>The titles that a player has earned, and the two that they wear. One that was earned stays.</summary>
[SavedAs("Titles")]
public sealed class Titles
{
    public const int TakeOne = 6;
    internal const int First = 1;

    /// <summary>
    /// Update and Earn look before they add, so they put no id in twice.
    /// </summary>
    public List<int> earned = [], seen = [];
    /// <summary>
    /// The index is degree_type - 1. The array keeps its two entries, as DegreeSet reaches the
    /// other place by 1 - place.
    /// </summary>
    public int[] worn = [First, 0]; // the main one and the second; 0 for none

    public bool HasNew => earned.Exists(id => !seen.Contains(id));

    /// <summary>
    /// The first title counts as seen, so a beginner has nothing new.
    /// </summary>
    internal void Begin() => (earned, seen) = ([First], [First]);

    internal void Advance(MasterAssets master, bool isAll)
    {
        earned = isAll ? [.. master.DegreeMasterAsset.ModelList.Select(static row => row.Id)] : [First, 3, 4, 8, 12, 18, 31, 33];
        // The last title is left out, so that in the short list 33 is still new and HasNew is
        // true.
        seen = isAll ? [.. earned] : [.. earned[..^1]];
        worn = isAll ? [35, 17] : [4, 12];
    }

    /// <summary>Adds what has been earned since the last time.</summary>
    internal void Update(Call call)
    {
        var feats = new Feats(call);
        // Titles already earned are not judged again, so one stays even if its condition no longer
        // holds.
        foreach (var row in call.World.Master.DegreeMasterAsset.ModelList)
            if (!earned.Contains(row.Id) && feats.Earns(row))
                earned.Add(row.Id);
    }

    /// <summary>Adds a title that is a reward.</summary>
    internal void Earn(int id)
    {
        if (!earned.Contains(id))
            earned.Add(id);
    }

    internal static Common.DegreeData Tell(Call call, int id) => new() { id = id, level = new Feats(call).LevelOf(id) };

    /// <summary>
    /// An empty place gives an empty entry instead of being skipped, so the main title stays first.
    /// </summary>
    internal Common.DegreeData[] Worn(Call call) => Array.ConvertAll(worn, id => id == 0 ? new() : Tell(call, id));

    internal Api.Degree.Answer.DegreeData[] All(Call call)
    {
        var feats = new Feats(call);
        return Array.ConvertAll(call.World.Master.DegreeMasterAsset.ModelList, row => new Api.Degree.Answer.DegreeData
        {
            id = row.Id, level = feats.LevelOf(row.Id), is_unlock = earned.Contains(row.Id) ? 1 : 0, is_new = earned.Contains(row.Id) && !seen.Contains(row.Id),
            unlock_condition_list =
            [
                .. from condition in feats.ConditionsOf(row.Id)
                   select new Api.Degree.Answer.DegreeData.UnlockConditionData { id = condition.Id, is_unlock = feats.IsMet(condition) ? 1 : 0 },
            ],
        });
    }
}

internal sealed class Degree() : Handler("degree")
{
    public override Api.Degree.Answer Answer(Call call)
    {
        var titles = call.Account.Get<Titles>();
        titles.Update(call);
        var all = titles.All(call);
        // This must follow All, which would otherwise report no title as new. The copy keeps later
        // additions to earned out of seen.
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
        // With [4, 12] worn, setting 12 as the main title first moves 4 to the second place and
        // then gives [12, 4]. Setting 8 gives [8, 12]. The exchange has to come before this line,
        // which overwrites the old title.
        titles.worn[place] = id;
        return new() { setting_degree_list = titles.Worn(call) };
    }

    /// <summary>
    /// Turns type 1 or 2 into index 0 or 1; others are refused before they can index the array.
    /// </summary>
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
        // The other place is left alone, so a second title can be worn without a main one.
        titles.worn[place] = 0;
        return new() { setting_degree_list = titles.Worn(call) };
    }
}
