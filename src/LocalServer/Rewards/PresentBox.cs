using Engine;
using BRIO;

namespace LocalServer;

/// <summary>The presents that wait until their player takes them, and those that were taken.</summary>
[SavedAs("PresentBox")]
public sealed class PresentBox
{
    /// <summary>「まとめて受け取る」 takes a page: hardly anybody needs a second tap.</summary>
    public const int PageSize = 100;
    public const int Most = 500; // more are not listed
    private static readonly long Month = (long)TimeSpan.FromDays(30).TotalSeconds;

    public long last_id;
    public List<Api.Present.Answer.PresentData> waiting = [];
    public List<Api.PresentHistory.Answer.HistoryData> taken = [];

    /// <param name="item">One kind of item.</param>
    /// <param name="reason">The words beside the present.</param>
    /// <param name="now">In Unix seconds.</param>
    /// <param name="days">The days for which the present waits; 0 for ever.</param>
    public void Put(Common.ItemData item, string reason, long now, int days = 0)
    {
        var limit = days == 0 ? 0 : now + (long)TimeSpan.FromDays(days).TotalSeconds;
        waiting.RemoveAll(present => IsOver(present, now));
        waiting.Add(new() { id = ++last_id, item = item, description = reason, get_at = now, limit_at = limit });
    }

    /// <summary>Joins what waits of the same for the same reason, up to an amount for which there is soon room again.</summary>
    public void PutTogether(Common.ItemData item, string reason, long now)
    {
        const int most = 1_000;
        var same = waiting.Find(present => (present.item.type, present.item.id, present.description, present.limit_at) == (item.type, item.id, reason, 0)
            && present.item.quantity + item.quantity <= most);
        if (same is null)
            Put(item, reason, now);
        else
            same.item = Some((ItemType)item.type, item.id, same.item.quantity + item.quantity);
    }

    public int CountAt(long now) => waiting.Count(present => !IsOver(present, now));
    public Api.Present.Answer.PresentData[] WaitingAt(long now) => [.. waiting.Where(present => !IsOver(present, now))];
    public Api.PresentHistory.Answer.HistoryData[] TakenBy(long now) => [.. taken.Where(entry => entry.received_at > now - Month)];

    private static bool IsOver(Api.Present.Answer.PresentData present, long now) => present.limit_at != 0 && present.limit_at <= now;

    /// <summary>Gives those of them that are still there and that the player can hold.</summary>
    public Api.PresentGet.Answer Take(long[] ids, Account account, World world)
    {
        var (handout, now) = (new Handout(account, world), world.Time);
        var answer = new Api.PresentGet.Answer();
        List<long> given = [];
        foreach (var id in ids.Distinct())
        {
            if (waiting.Find(present => present.id == id) is not { } present || IsOver(present, now))
                answer.is_expired = true;
            else if (!handout.Give(present.item))
                answer.is_limit_over = true;
            else
            {
                given.Add(id);
                waiting.Remove(present);
                taken.Add(new() { id = id, item = present.item, description = present.description, received_at = now });
            }
        }
        taken = [.. TakenBy(now)];
        (answer.get_present_ids, answer.present_count, answer.item_get_result) = ([.. given], CountAt(now), handout.Result);
        return answer;
    }
}

internal sealed class Present() : Handler<Api.Present.RequestBody>("present")
{
    private const int HasLimit = 1, HasNone = 2; // kinds of periods
    private const int Ascending = 1;

    protected override Api.Present.Answer Answer(Call call, Api.Present.RequestBody asked)
    {
        var all = call.Account.Get<PresentBox>().WaitingAt(call.World.Time);
        var fitting = Array.FindAll(all, present => Fits(asked.type_filter, present.item) && FitsIn(present.limit_at));
        var sorted = asked.sort_order == Ascending ? fitting.OrderBy(static present => present.id) : fitting.OrderByDescending(static present => present.id);
        return new()
        {
            present_count = all.Length, total_count = fitting.Length, max_count = PresentBox.Most, page_count = PresentBox.PageSize,
            present_list = PageOf(asked.page, sorted),
        };

        bool FitsIn(long limit) => asked.period_filter switch { HasLimit => limit != 0, HasNone => limit == 0, _ => true };
    }

    /// <summary>Whether an item is of one of the kinds; without any kinds, all fit.</summary>
    public static bool Fits(int[] types, Common.ItemData item) => types.Length == 0 || types.Contains(item.type);

    /// <summary>The presents of a page, counted from 1.</summary>
    public static T[] PageOf<T>(int page, IEnumerable<T> list)
    {
        var first = (Math.Clamp(page, 1, PresentBox.Most) - 1) * PresentBox.PageSize;
        return [.. list.Take(PresentBox.Most).Skip(first).Take(PresentBox.PageSize)];
    }
}

internal sealed class PresentGet() : Handler<Api.PresentGet.RequestBody>("present/get")
{
    protected override Api.PresentGet.Answer Answer(Call call, Api.PresentGet.RequestBody asked) =>
        call.Account.Get<PresentBox>().Take(asked.present_ids, call.Account, call.World);
}

internal sealed class PresentHistory() : Handler<Api.PresentHistory.RequestBody>("present/history")
{
    public override bool OnlyLooks => true;

    protected override Api.PresentHistory.Answer Answer(Call call, Api.PresentHistory.RequestBody asked)
    {
        var fitting = call.Account.Get<PresentBox>().TakenBy(call.World.Time).Where(entry => Present.Fits(asked.type_filter, entry.item)).ToArray();
        return new()
        {
            total_count = fitting.Length, max_count = PresentBox.Most, page_count = PresentBox.PageSize,
            history_list = Present.PageOf(asked.page, fitting.OrderByDescending(static entry => entry.received_at)),
        };
    }
}
