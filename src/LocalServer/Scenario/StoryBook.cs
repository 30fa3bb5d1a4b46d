using Engine;
using BRIO;
using BRIO.Menu.Scenario;

namespace LocalServer;

/// <summary>The stories that a player has read to their ends, and how they read them. Each is known by where its script is.</summary>
[SavedAs("StoryBook")]
public sealed class StoryBook
{
    public List<Entry> read = [];

    /// <summary>Stories that stay open for other reasons than the player's rank, cards and links: a key, an event, an evening that was heard.</summary>
    public List<string> opened = [];

    /// <summary>The stories of the main story that the player has been told of.</summary>
    public List<string> announced = [];

    public sealed class Entry
    {
        public string story = "";
        public long at, seconds;
        public bool was_skipped;
    }

    public bool HasRead(ScenarioAddress story) => read.Exists(entry => entry.story == story.AssetPath);

    /// <summary>Notes that a story was read to its end.</summary>
    internal void Read(ScenarioAddress story, long at) => read.Add(new() { story = story.AssetPath, at = at });

    internal void Open(ScenarioAddress story)
    {
        if (!opened.Contains(story.AssetPath))
            opened.Add(story.AssetPath);
    }

    /// <returns>The stories that are news to the player.</returns>
    internal StoryMainMasterModel[] Announce(IEnumerable<StoryMainMasterModel> stories)
    {
        // A story that is open from the first day on is no news.
        StoryMainMasterModel[] news = [.. stories.Where(story => story.UnlockRank > 0 && !announced.Contains(story.Address.AssetPath))];
        announced.AddRange(news.Select(static story => story.Address.AssetPath));
        return news;
    }
}

/// <summary>The end of a story of one kind. What it brings, it brings once.</summary>
/// <param name="path">The command.</param>
/// <param name="alreadyRead">How the client knows that the story has been read before.</param>
/// <param name="notOpen">And that it can't be read yet.</param>
/// <param name="idFields">The fields of the request that name the story.</param>
internal abstract class StoryClear<TStory>(string path, NetworkResultCode alreadyRead, NetworkResultCode notOpen, params string[] idFields)
    : Handler(path) where TStory : class, IStoryMaster
{
    /// <summary>The stories of this kind that the player may read.</summary>
    protected abstract TStory[] From(OpenStories open);

    protected abstract bool Is(Call call, TStory story, int[] ids);

    /// <summary>The rewards of a story.</summary>
    protected virtual Common.ItemData[] Rewards(TStory story, MasterAssets master) => [Some(ItemType.Gem, 1, master.StoryRule().Gems)];

    protected (Common.ItemData[] Rewards, int PresentCount) Read(Call call)
    {
        var ids = Array.ConvertAll(idFields, field => call[field].GetInt32());
        var story = Array.Find(From(OpenStories.Of(call)), story => Is(call, story, ids)) ?? throw new Refusal(notOpen, "このお話は、まだ読めません");
        var book = call.Account.Get<StoryBook>();
        if (book.HasRead(story.Address))
            throw new Refusal(alreadyRead, "このお話は、もう読みました");
        book.read.Add(new StoryBook.Entry
        {
            story = story.Address.AssetPath, at = call.World.Time, seconds = call["kpi_time"].GetInt64(), was_skipped = call["kpi_skip"].GetInt32() != 0,
        });
        var rewards = Rewards(story, call.World.Master);
        foreach (var reward in rewards)
            if ((ItemType)reward.type == ItemType.Costume)
                call.Account.Get<Wardrobe>().Hang(reward.id);
            else
                call.Give(reward, $"「{story.Title}」を読んだお礼です");
        return (rewards, call.PresentCount);
    }
}
