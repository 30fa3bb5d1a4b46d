/*
 * Keeps a player's presents from the moment a reward is put by until it is taken, and then a
 * history of thirty days. Put appends to the waiting list; present/get calls Take, which moves
 * what the player can hold into the taken list through a Handout. The two list handlers only read,
 * and share the type filter and the paging in Present. Every reader passes in the current time,
 * because expired presents can still lie in the list.
 */
using Engine;
using System.Text.Json;
using BRIO;

namespace LocalServer;

/// <summary>What waits until its player takes it, and what they took.</summary>
[SavedAs("PresentBox")]
public sealed class PresentBox
{
    public const int PageSize = 20;
    public const int Most = 500; // more are not listed
    private static readonly long Month = (long)TimeSpan.FromDays(30).TotalSeconds;

    /// <summary>
    /// Rises by one with each Put, so that sorting by id is sorting by arrival.
    /// </summary>
    public long last_id;
    public List<Api.Present.Answer.PresentData> waiting = [];
    public List<Api.PresentHistory.Answer.HistoryData> taken = [];

    /// <param name="item">One kind of item.</param>
    /// <param name="reason">What the player reads beside it.</param>
    /// <param name="now">In Unix seconds.</param>
    /// <param name="days">How long it waits; 0 for ever.</param>
    public void Put(Common.ItemData item, string reason, long now, int days = 0)
    {
        // Expired presents are swept out here; until the next Put they stay stored and are merely
        // skipped.
        waiting.RemoveAll(present => IsOver(present, now));
        // With 7 days and a now of 1,000,000, limit_at is 1,604,800. A limit_at of 0 is what
        // IsOver reads as no limit.
        waiting.Add(new() { id = ++last_id, item = item, description = reason, get_at = now, limit_at = days == 0 ? 0 : now + (long)TimeSpan.FromDays(days).TotalSeconds });
    }

    public int CountAt(long now) => waiting.Count(present => !IsOver(present, now));
    public Api.Present.Answer.PresentData[] WaitingAt(long now) => [.. waiting.Where(present => !IsOver(present, now))];
    public Api.PresentHistory.Answer.HistoryData[] TakenBy(long now) => [.. taken.Where(entry => entry.received_at > now - Month)];

    private static bool IsOver(Api.Present.Answer.PresentData present, long now) => present.limit_at != 0 && present.limit_at <= now;

    /// <summary>Gives those of them that are still there and that the player can hold.</summary>
    public Api.PresentGet.Answer Take(long[] ids, Account account, World world)
    {
        // One handout collects everything given for item_get_result, and one reading of the clock
        // judges all the presents alike.
        var (handout, now) = (new Handout(account, world), world.Time);
        var answer = new Api.PresentGet.Answer();
        List<long> given = [];
        // A repeated id would be gone at its second turn and would wrongly set is_expired.
        foreach (var id in ids.Distinct())
        {
            // An id that is unknown or was already taken is reported just like one whose time is
            // over.
            if (waiting.Find(present => present.id == id) is not { } present || IsOver(present, now))
                answer.is_expired = true;
            else if (!handout.Give(present.item))
                answer.is_limit_over = true;
            else
            {
                // Reached only after Give has said yes, so a present that does not fit stays in
                // the waiting list for another try.
                given.Add(id);
                waiting.Remove(present);
                taken.Add(new() { id = id, item = present.item, description = present.description, received_at = now });
            }
        }
        // The history is cut to the last thirty days at each call, even if nothing was given.
        taken = [.. TakenBy(now)];
        (answer.get_present_ids, answer.present_count, answer.item_get_result) = ([.. given], CountAt(now), handout.Result);
        return answer;
    }
}

internal sealed class Present() : Handler("present")
{
    private const int HasLimit = 1, HasNone = 2; // kinds of periods
    private const int Ascending = 1;

    public override bool OnlyLooks => true;

    public override Api.Present.Answer Answer(Call call)
    {
        var all = call.Account.Get<PresentBox>().WaitingAt(call.World.Time);
        var (period, types) = (call["period_filter"].GetInt32(), TypesOf(call["type_filter"]));
        // Period 1 keeps presents with a limit, 2 those without, and any other number lets both
        // through.
        var fitting = all.Where(present => Fits(types, present.item) && (period == HasLimit ? present.limit_at != 0 : period != HasNone || present.limit_at == 0)).ToArray();
        return new()
        {
            present_count = all.Length, total_count = fitting.Length, max_count = PresentBox.Most, page_count = PresentBox.PageSize,
            present_list = PageOf(call, call["sort_order"].GetInt32() == Ascending ? fitting.OrderBy(static present => present.id) : fitting.OrderByDescending(static present => present.id)),
        };
    }

    public static int[] TypesOf(JsonElement list) => [.. list.EnumerateArray().Select(static type => type.GetInt32())];

    /// <summary>Without any kinds, all fit.</summary>
    public static bool Fits(int[] types, Common.ItemData item) => types.Length == 0 || types.Contains(item.type);

    /// <summary>
    /// The cap comes before the skip: page 25 holds entries 481 to 500 and page 26 is empty,
    /// however long the list is. A page below 1 is read as page 1.
    /// </summary>
    public static T[] PageOf<T>(Call call, IEnumerable<T> list) =>
        [.. list.Take(PresentBox.Most).Skip((Math.Max(1, call["page"].GetInt32()) - 1) * PresentBox.PageSize).Take(PresentBox.PageSize)];
}

internal sealed class PresentGet() : Handler("present/get")
{
    public override Api.PresentGet.Answer Answer(Call call) =>
        call.Account.Get<PresentBox>().Take([.. call["present_ids"].EnumerateArray().Select(static id => id.GetInt64())], call.Account, call.World);
}

internal sealed class PresentHistory() : Handler("present/history")
{
    public override bool OnlyLooks => true;

    public override Api.PresentHistory.Answer Answer(Call call)
    {
        var types = Present.TypesOf(call["type_filter"]);
        // TakenBy leaves out what is older than thirty days, even if no later Take has pruned it
        // yet.
        var fitting = call.Account.Get<PresentBox>().TakenBy(call.World.Time).Where(entry => Present.Fits(types, entry.item)).ToArray();
        return new()
        {
            total_count = fitting.Length, max_count = PresentBox.Most, page_count = PresentBox.PageSize,
            history_list = Present.PageOf(call, fitting.OrderByDescending(static entry => entry.received_at)),
        };
    }
}
