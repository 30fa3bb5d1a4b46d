using BRIO;
using BRIO.Menu.Event;

namespace LocalServer;

/// <summary>A player in an event of points.</summary>
internal sealed class Fair
{
    private readonly Call call;
    private readonly Purse purse;

    private Fair(Call call, EventMasterModel row)
    {
        (this.call, Row, purse) = (call, row, call.Account.Get<Purse>());
        Part = BookOf(call).Of(row.Id);
    }

    public EventMasterModel Row { get; }
    public EventBook.Part Part { get; }
    public bool IsRanking => Row.EventType == (int)EventType.Ranking;
    /// <summary>For a while after a recording that could not be better.</summary>
    public bool HasAddedRecording => Part.added_until > call.World.Time;

    /// <summary>Answers whether it is news.</summary>
    public bool AddRecording()
    {
        if (HasAddedRecording || !Array.Exists(call.World.Master.EventRecordingStageMasterAsset.ModelList, stage => stage.EventId == Row.Id && stage.StageEventType == EventRecordingType.Add))
            return false;
        Part.added_until = call.World.Time + FairTable.SecondsOfAddedRecording;
        return true;
    }

    public int Points => purse.Find(ItemType.EventPoint, Row.Id).quantity;

    /// <summary>Some weeks in, a player is in the middle of it.</summary>
    public static void Advance(Purse purse, bool isAll)
    {
        foreach (var points in purse.items.Where(static item => item.type == (int)ItemType.EventPoint))
            points.quantity = isAll ? 48_600 : 3_450;
        purse.Change((int)ItemType.EventGachaCoin, 1, isAll ? 9_000 : 750);
    }

    /// <summary>The first lesson of an event opens its recording. Answers which work that is, if it was closed.</summary>
    public static int OpenRecording(Call call, int held)
    {
        var part = BookOf(call).Of(held);
        if (part.is_recording_open)
            return 0;
        part.is_recording_open = true;
        return held;
    }

    /// <summary>The event that the request names.</summary>
    public static Fair Of(Call call)
    {
        var id = call["event_id"].GetInt32();
        return Array.Find(call.World.HeldEvents, row => row.Id == id && (EventType)row.EventType is EventType.Marathon or EventType.Ranking or EventType.Scenarioless) is { } row
            ? new Fair(call, row) : throw new Refusal((int)NetworkResultCode.EventNotOpen, "このイベントは終了しました");
    }

    /// <summary>The book of this round. With a new one, all begin again.</summary>
    public static EventBook BookOf(Call call)
    {
        var (book, end) = (call.Account.Get<EventBook>(), Events.EndAt(call.World));
        if (book.end == end)
            return book;
        if (book.end != 0)
        {
            foreach (var row in call.World.HeldEvents.Where(static row => row.EventType == (int)EventType.Ranking))
                FairRanking.Reward(call, row);
            foreach (var points in call.Account.Get<Purse>().items.Where(static item => item.type == (int)ItemType.EventPoint))
                points.quantity = 0;
        }
        (book.end, book.seen, book.parts) = (end, [], []);
        return book;
    }

    /// <summary>Adds points, and puts into the box what they earn.</summary>
    public Common.ItemData[] AddPoints(int points)
    {
        purse.Change((int)ItemType.EventPoint, Row.Id, points);
        return Reach();
    }

    /// <summary>Gives what the points have earned and have not brought yet: things and stories.</summary>
    public Common.ItemData[] Reach()
    {
        var (now, presents, stories) = (Points, call.Account.Get<PresentBox>(), call.Account.Get<StoryBook>());
        var earned = FairTable.Rewards.Where(reward => reward.Points > Part.reached && reward.Points <= now).ToArray();
        foreach (var (at, item) in earned)
            presents.Put(item, $"「{Row.Name}」{at:#,0}ポイントのごほうび", call.World.Time);
        foreach (var story in Stories.Where(story => story.UnlockPoint <= now && !stories.opened.Contains(story.Address.AssetPath)))
            stories.opened.Add(story.Address.AssetPath);
        Part.reached = Math.Max(Part.reached, now);
        return [.. earned.Select(static reward => reward.Item)];
    }

    public IEnumerable<StoryEventMasterModel> Stories
    {
        get
        {
            var group = Array.Find(call.World.Master.StoryEventManagerMasterAsset.ModelList, group => group.EventId == Row.Id)?.Id;
            return call.World.Master.StoryEventMasterAsset.ModelList.Where(story => story.Id == group);
        }
    }

    /// <summary>What an item of the event's is to the player; nothing where the event has none.</summary>
    public Common.ItemData Own(ItemType type, int id) =>
        Array.Exists(call.World.Master.ItemMasterAsset.ModelList, row => row.Type == type && row.Id == id) ? purse.Find(type, id) : new();
}
