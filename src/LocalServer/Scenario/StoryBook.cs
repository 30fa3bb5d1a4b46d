using BRIO;

namespace LocalServer;

/// <summary>The stories that a player has read to their ends, and how they read them.</summary>
public sealed class StoryBook
{
    public List<Entry> read = [];

    public sealed class Entry
    {
        public string story = "";
        public long at, seconds;
        public bool was_skipped;
    }

    public bool HasRead(string story) => read.Exists(entry => entry.story == story);
}

/// <summary>The end of a story of one kind. What it brings, it brings once.</summary>
/// <param name="path">The command.</param>
/// <param name="alreadyRead">How the client knows that the story has been read before.</param>
/// <param name="idFields">The fields of the request that name the story.</param>
internal abstract class StoryClear(string path, int alreadyRead, params string[] idFields) : Handler(path)
{
    /// <summary>Those of stories without a design of their own.</summary>
    private const int UsualGems = 20;

    /// <summary>What reading it brings; none if there is no such story, or it is still closed to this player.</summary>
    protected abstract (string Title, Common.ItemData[] Rewards)? Find(Call call, int[] ids);

    protected (Common.ItemData[] Rewards, int PresentCount) Read(Call call)
    {
        var ids = Array.ConvertAll(idFields, field => call[field].GetInt32());
        var (title, rewards) = Find(call, ids) ?? throw new Refusal(Refusal.BadInput, "このお話は、まだ読めません");
        var (book, name, presents, now) = (call.Account.Get<StoryBook>(), $"{Path} {string.Join(' ', ids)}", call.Account.Get<PresentBox>(), call.World.Time);
        if (book.HasRead(name))
            throw new Refusal(alreadyRead, "このお話は、もう読みました");
        book.read.Add(new StoryBook.Entry { story = name, at = now, seconds = call["kpi_time"].GetInt64(), was_skipped = call["kpi_skip"].GetInt32() != 0 });
        foreach (var reward in rewards)
            if ((ItemType)reward.type == ItemType.Costume)
                Hang(call.Account.Get<Wardrobe>(), reward.id);
            else
                presents.Put(reward, $"「{title}」を読んだお礼です", now);
        return (rewards, presents.CountAt(now));
    }

    private static void Hang(Wardrobe wardrobe, int costume)
    {
        if (wardrobe.owned.Contains(costume))
            return;
        wardrobe.owned.Add(costume);
        wardrobe.unseen.Add(costume);
    }

    protected static (string, Common.ItemData[])? Usual(string? title) => title is null ? null : (title, [Some(ItemType.Gem, 1, UsualGems)]);

    protected static Common.ItemData Some(ItemType type, int id, int quantity) => new() { type = (int)type, id = id, quantity = quantity };
}
