using BRIO;
using BRIO.Menu.Event;

namespace LocalServer;

/// <summary>A player in an event of points.</summary>
internal sealed class Fair
{
    private readonly Call call;
    private readonly Purse purse;

    private Fair(Call call, Round round) => (this.call, Round, purse, Part) = (call, round, call.Account.Get<Purse>(), PartOf(call, round));

    public Round Round { get; }
    public EventMasterModel Row => Round.Row;
    public EventBook.Part Part { get; }
    public EventRuleMasterModel Rule => call.World.Master.EventRule(Row.Id);
    public bool IsRanking => Row.EventType == EventType.Ranking;
    public bool HasBoxes => !IsRanking;
    public bool HasExchange => Row.EventType != EventType.Marathon;

    /// <summary>The item that playing brings beside the points: to draw from its boxes, or to exchange.</summary>
    public ItemType Coin => IsRanking ? ItemType.EventExchangePoint : ItemType.EventGachaCoin;

    /// <summary>Whether one more recording is open, for a while after one that could not be better.</summary>
    public bool HasAddedRecording => Part.added_until > call.World.Time;

    public int Points => purse.Find(ItemType.EventPoint, Row.Id).quantity;

    /// <summary>The event that the request names, as long as it gives out what it owes.</summary>
    public static Fair Of(Call call) => Find(call, call["event_id"].GetInt32()) ?? throw IsOver;

    /// <summary>The fair that the request names, as long as it can be played.</summary>
    public static Fair ToPlay(Call call) => Of(call) is var fair && fair.Round.IsHeld(call.World) ? fair : throw IsOver;

    /// <summary>The fair of an event; nothing if it is over.</summary>
    public static Fair? Find(Call call, int held) =>
        Array.Find(call.World.Events, round => round.Id == held && round.IsFair) is { } round ? new Fair(call, round) : null;

    public static Refusal IsOver => new(NetworkResultCode.EventNotOpen, "このイベントは終了しました");

    /// <summary>Opens one more recording for a while, if the event has one. Answers whether it is news.</summary>
    public bool AddRecording()
    {
        var stages = call.World.Master.EventRecordingStageMasterAsset.ModelList;
        if (HasAddedRecording || !Array.Exists(stages, stage => (stage.EventId, stage.StageEventType) == (Row.Id, EventRecordingType.Add)))
            return false;
        Part.added_until = Math.Min(call.World.Time + 3600 * Rule.AddedHours, Round.EndAt);
        return true;
    }

    /// <summary>The first lesson of an event opens its recording. Answers which event that is, if it was closed.</summary>
    public static int OpenRecording(Call call, int held)
    {
        if (Find(call, held) is not { Part.is_recording_open: false } fair)
            return 0;
        fair.Part.is_recording_open = true;
        return held;
    }

    // From one year to the next

    /// <summary>
    /// How far the player is in an event this year. Each listed event has a part from the first command that could change
    /// something on; before that, and for the others, the part is empty and is not kept.
    /// </summary>
    public static EventBook.Part PartOf(Call call, Round round) => call.Account.Get<EventBook>().parts.Find(part => part.held == round.Id) ?? new();

    /// <summary>Gives what places have brought in the events that have ended, closes those that are over, and begins those that have come.</summary>
    public static void Settle(Call call)
    {
        var (parts, rounds) = (call.Account.Get<EventBook>().parts, call.World.Events);
        foreach (var part in parts.Where(part => part.end <= call.World.Time && !part.is_ranked))
        {
            part.is_ranked = true;
            if (Array.Find(call.World.Master.EventMasterAsset.ModelList, row => row.Id == part.held) is { EventType: EventType.Ranking } row)
                FairRanking.Reward(call, row, part);
        }
        parts.RemoveAll(part => !Array.Exists(rounds, round => (round.Id, round.EndAt) == (part.held, part.end)));
        foreach (var round in rounds.Where(round => round.IsListed && !parts.Exists(part => part.held == round.Id)))
            Begin(call, round);
    }

    /// <summary>Nothing is left of the event's last time.</summary>
    private static void Begin(Call call, Round round)
    {
        call.Account.Get<Purse>().Find(ItemType.EventPoint, round.Id).quantity = 0;
        call.Account.Get<RecordingBook>().stages.RemoveAll(stage => Studio.IsOfEvent(stage, round.Id));
        call.Account.Get<LessonBook>().chapters.RemoveAll(chapter => chapter.lesson_id == LessonPlay.OfEvents + round.Id);
        call.Account.Get<EventBook>().parts.Add(new() { held = round.Id, start = round.StartAt, end = round.EndAt });
    }

    /// <summary>Puts a player who is some weeks in into the middle of the events that are on.</summary>
    public static void Advance(Account account, World world, bool isAll)
    {
        var purse = account.Get<Purse>();
        purse.items.RemoveAll(static item => item.type == (int)ItemType.EventPoint);
        foreach (var round in world.Events.Where(static round => round.IsFair))
        {
            account.Get<EventBook>().parts.Add(new() { held = round.Id, start = round.StartAt, end = round.EndAt });
            purse.Change((int)ItemType.EventPoint, round.Id, isAll ? 48_600 : 3_450);
        }
        purse.Change((int)ItemType.EventGachaCoin, 1, isAll ? 9_000 : 750);
    }

    // Rewards

    /// <summary>How many more points and coins the aptitudes of a cast bring, in tenths of a per cent.</summary>
    public (int Points, int Coins) RatesOf(Company company)
    {
        var fits = (from fit in company.Fits
                    join row in call.World.Master.EventProperMasterAsset.ModelList on (Row.Id, fit.Proper) equals (row.EventId, row.ProperId)
                    select (row, Times: 1 + fit.Card.overlimit)).ToArray();
        return (fits.Sum(static fit => fit.row.PointRate * fit.Times), fits.Sum(static fit => fit.row.CoinRate * fit.Times));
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
        var now = Points;
        var earned = call.World.Master.PointRewards(Row.Id).Between(Part.reached, now);
        foreach (var reward in earned)
            call.Give(reward.Reward.Item, $"「{Row.Name}」{reward.Point:#,0}ポイントのごほうび");
        foreach (var story in Stories.Where(story => story.UnlockPoint <= now))
            call.Account.Get<StoryBook>().Open(story.Address);
        Part.reached = Math.Max(Part.reached, now);
        return Array.ConvertAll(earned, static reward => reward.Reward.Item);
    }

    public IEnumerable<StoryEventMasterModel> Stories
    {
        get
        {
            var group = Array.Find(call.World.Master.StoryEventManagerMasterAsset.ModelList, group => group.EventId == Row.Id)?.Id;
            return call.World.Master.StoryEventMasterAsset.ModelList.Where(story => story.Id == group);
        }
    }

    /// <summary>The player's stock of an item of the event; nothing where the event has none.</summary>
    public Common.ItemData Own(ItemType type, int id) =>
        call.World.Master.Item(type, id) is null ? new() : purse.Find(type, id);
}
