using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Mission;
using Page = LocalServer.MissionBook.Page;

namespace LocalServer;

/// <summary>The missions of one player as they stand now.</summary>
internal sealed class Missions(Call call)
{
    private const int Week = 7, Monday = 3; // days from the first Monday back to the first day
    private const int MostRewards = 100;

    private readonly Account account = call.Account;
    private readonly World world = call.World;
    private readonly MissionBook book = call.Account.Get<MissionBook>();
    private readonly MissionMasterModel[] all = call.World.Master.Missions();
    private readonly LadderPart[] ladder = call.World.Master.Ladder();

    /// <summary>The missions that the player sees: steps follow each other, and events come and go.</summary>
    private IEnumerable<MissionMasterModel> Open => all.Where(IsOpen);

    private IEnumerable<MissionMasterModel> Waiting => Open.Where(IsClear);

    private int DailyCleared => all.Count(row => row.Kind == MissionType.Daily && IsClear(row));

    /// <summary>None for an event that is not on.</summary>
    private Page? PageOf(MissionType kind, int held = 0) => book.pages.Find(page => (page.kind, page.held) == ((int)kind, held));
    private Page? PageOf(MissionMasterModel row) => PageOf(row.Kind, row.EventId);
    private bool IsOpen(MissionMasterModel row) => PageOf(row) is { } page && IsOpen(row, page);
    private bool IsClear(MissionMasterModel row) => PageOf(row)?.Done(row.Deed) >= row.Times;

    private static bool IsOpen(MissionMasterModel row, Page page) =>
        !page.received.Contains(row.Id) && (row.After == 0 || page.received.Contains(row.After));

    // Time and deeds

    /// <summary>The kinds of missions at present, and when each gives way to something new, in Unix seconds.</summary>
    private (MissionType Kind, int Event, long End)[] Present =>
    [
        (MissionType.Beginner, 0, 0), (MissionType.Daily, 0, World.StartOf(world.Day + 1)),
        (MissionType.Weekly, 0, World.StartOf((world.Day + Monday) / Week * Week + Week - Monday)), (MissionType.Total, 0, 0),
        .. world.Events.Where(round => round.IsHeld(world)).Select(static round => (MissionType.Event, round.Id, round.EndAt)),
    ];

    /// <summary>Closes the pages whose time is over and begins those of the present. A player who is here on a new day has come, and that counts.</summary>
    public void Settle()
    {
        var now = Present;
        foreach (var page in book.pages.FindAll(page => !now.Contains(((MissionType)page.kind, page.held, page.end))))
            Close(page);
        var begun = Array.FindAll(now, one => PageOf(one.Kind, one.Event) is null);
        book.pages.AddRange(begun.Select(static one => new Page { kind = (int)one.Kind, held = one.Event, end = one.End }));
        if (Array.Exists(begun, static one => one.Kind == MissionType.Daily))
            Count(Deed.Come, 1);
    }

    /// <summary>Rewards that were earned and not taken come into the present box.</summary>
    private void Close(Page page)
    {
        book.pages.Remove(page);
        var rows = all.Where(row => row.Kind == (MissionType)page.kind && (page.held == 0 || page.held == row.EventId));
        foreach (var row in rows.Where(row => IsOpen(row, page) && page.Done(row.Deed) >= row.Times))
        {
            call.Give(row.Reward.Item, $"課題「{row.Name}」のごほうび");
            GiveTitle(row);
        }
    }

    /// <param name="deed">The deed that was done.</param>
    /// <param name="times">How often it was done.</param>
    /// <param name="held">Only the missions of this event count it.</param>
    public void Count(Deed deed, int times, int held = 0)
    {
        if (times < 1)
            return;
        var (before, open) = (DailyCleared, Open.Where(row => !IsClear(row)).ToArray());
        foreach (var page in book.pages.Where(page => held == 0 || page.held == held))
            page.Add(deed, times);
        var cleared = Array.FindAll(open, IsClear);
        book.news.AddRange(cleared.Select(static row => row.Id));
        foreach (var round in world.Events.Where(static round => round.Row.EventType == EventType.GradeFes))
            FestivalEvent.CountMissions(call, all.Count(row => row.EventId == round.Id && IsClear(row)));
        // A finished mission of the day may clear another one.
        Count(Deed.FinishDaily, DailyCleared - before);
        Climb();
    }

    /// <summary>For developers: does what is left of it.</summary>
    public void Finish(int id)
    {
        var row = Array.Find(world.Master.MissionMasterAsset.ModelList, row => row.Id == id);
        if (row is null || PageOf(row) is not { } page)
            throw new Refusal(Refusal.BadInput, $"課題{id}は、いまはありません");
        Count(row.Deed, row.Times - page.Done(row.Deed), row.EventId);
    }

    // Rewards

    /// <summary>Gives the reward of a mission, but nothing if the player can't hold it.</summary>
    public Api.MissionGetReward.Answer Receive(int id)
    {
        var row = Waiting.FirstOrDefault(row => row.Id == id)
            ?? throw new Refusal(Refusal.BadInput, "この課題は、もう新しくなっています。\n課題をひらきなおしてください。");
        var handout = new Handout(account, world);
        if (!handout.Give(row.Reward.Item))
            return new() { present_count = call.PresentCount };
        Note(row);
        return new()
        {
            get_mission_id = id, get_item_list = RewardsOf(row), mission_list = [.. After([id])],
            item_get_result = handout.Result, present_count = call.PresentCount,
        };
    }

    /// <summary>Gives what the player can hold; without any, the answer names no mission.</summary>
    public Api.MissionGetRewardAll.Answer ReceiveAll()
    {
        var handout = new Handout(account, world);
        var waiting = Waiting.ToArray();
        var given = Array.FindAll(waiting, row => handout.Give(row.Reward.Item));
        Array.ForEach(given, Note);
        return new()
        {
            mission_group_list = given.Length == 0 ? [] : [.. waiting.Select(static row => row.Kind).Distinct().Select(GroupOf)],
            get_item_list =
            [
                .. from item in given.SelectMany(RewardsOf)
                   group item.quantity by (item.type, item.id) into same
                   select Some((ItemType)same.Key.type, same.Key.id, same.Sum()),
            ],
            item_get_result = handout.Result, present_count = call.PresentCount,
        };

        Api.MissionGetRewardAll.Answer.MissionGroupData GroupOf(MissionType kind)
        {
            int[] ids = [.. given.Where(row => row.Kind == kind).Select(static row => row.Id)];
            return new() { type = (int)kind, get_mission_id_list = ids, mission_list = [.. After(ids)] };
        }
    }

    private static Common.ItemData[] RewardsOf(MissionMasterModel row) =>
        row.Title == 0 ? [row.Reward.Item] : [row.Reward.Item, Some(ItemType.Degree, row.Title, 1)];

    private void GiveTitle(MissionMasterModel row)
    {
        if (row.Title != 0)
            account.Get<Titles>().Earn(row.Title);
    }

    private void Note(MissionMasterModel row)
    {
        GiveTitle(row);
        PageOf(row)!.received.Add(row.Id);
        book.rewards.Insert(0, new() { mission = row.Id, at = world.Time });
        if (book.rewards.Count > MostRewards)
            book.rewards.RemoveAt(MostRewards);
        if (row.Kind == MissionType.Daily && !Open.Any(static left => left.Kind == MissionType.Daily))
            book.daily_complete_at = world.Time;
    }

    /// <summary>The steps that follow.</summary>
    private IEnumerable<CommonMission.MissionData> After(int[] ids) => Open.Where(row => ids.Contains(row.After)).Select(Tell);

    // Answers for the player

    public Api.Mission.Answer Index => new()
    {
        mission_group_list =
        [
            .. from kind in Enum.GetValues<MissionType>()
               where kind != MissionType.Beginner
               select new Api.Mission.Answer.MissionGroupData { type = (int)kind, mission_list = [.. Open.Where(row => row.Kind == kind).Select(Tell)] },
        ],
    };

    /// <summary>The missions of an event, for its own screen.</summary>
    public CommonEvent.MissionData Of(int held)
    {
        // After the event there are none.
        if (PageOf(MissionType.Event, held) is null)
            return new();
        var rows = Array.FindAll(all, row => row.EventId == held);
        return new() { mission_count = rows.Length, clear_count = rows.Count(IsClear), mission_list = [.. rows.Where(IsOpen).Select(Tell)] };
    }

    private CommonMission.MissionData Tell(MissionMasterModel row) => Fill(new CommonMission.MissionData(), row);

    private T Fill<T>(T data, MissionMasterModel row) where T : CommonMission.MissionData
    {
        var page = PageOf(row) ?? new();
        (data.id, data.name, data.description, data.reward_item) = (row.Id, row.Name, row.Description, row.Reward.Item);
        (data.progress, data.progress_max, data.limit_at) = (Math.Min(row.Times, page.Done(row.Deed)), row.Times, page.end);
        (data.link_type, data.link_location, data.event_id) = ((int)row.Link.Type, row.Link.Location, row.EventId);
        data.has_degree = row.Title == 0 ? 0 : 1;
        if (row.EventId != 0)
            data.event_banner = Pictures.Banner(world, $"event_{row.EventId}", LinkType.Event, $"{row.EventId}");
        return data;
    }

    public IEnumerable<NoticeId> Notices
    {
        get
        {
            if (Waiting.Any())
                yield return NoticeId.MissionReword;
            if (Open.Any(row => row.Kind == MissionType.Daily && !IsClear(row)))
                yield return NoticeId.Mission;
            if (book.unseen.Count > 0)
                yield return NoticeId.BeginnerMission;
        }
    }

    // The ladder

    /// <summary>Puts into the box what the first steps have earned. The next part begins when all of one is done.</summary>
    private void Climb()
    {
        var received = PageOf(MissionType.Beginner)!.received;
        foreach (var part in ladder)
        {
            foreach (var row in part.Missions.Where(row => IsClear(row) && !received.Contains(row.Id)))
            {
                received.Add(row.Id);
                book.unseen.Add(row.Id);
                book.news.Add(row.Id);
                call.Give(row.Reward.Item, $"ビギナー課題「{row.Name}」のごほうび");
            }
            if (!Array.TrueForAll(part.Missions, IsClear))
                return;
            if (!received.Contains(part.Number))
            {
                received.Add(part.Number);
                call.Give(part.Reward, $"ビギナー課題 パート{part.Number} コンプリート！");
            }
        }
    }

    /// <summary>How far the player is, for the home screen. Who has seen everything is no beginner any more.</summary>
    public Api.Home.Answer.BeginnerMissionData Beginning
    {
        get
        {
            if (Array.Find(ladder, part => Array.Exists(part.Missions, row => book.unseen.Contains(row.Id) || !IsClear(row))) is not { } part)
                return new();
            return new()
            {
                part = part.Number, clear_count = part.Missions.Count(IsClear), mission_count = part.Missions.Length, complete_reward = part.Reward,
                is_reward = Array.Exists(part.Missions, row => book.unseen.Contains(row.Id)),
            };
        }
    }

    /// <summary>All parts. What is new in them has been seen then.</summary>
    public Api.MissionBeginnerList.Answer ShowLadder()
    {
        var answer = new Api.MissionBeginnerList.Answer
        {
            present_count = call.PresentCount,
            mission_group_list = Array.ConvertAll(ladder, part => new Api.MissionBeginnerList.Answer.MissionGroupData
            {
                difficulty = part.Number, complete_reward = part.Reward,
                mission_list = Array.ConvertAll(part.Missions, row =>
                    Fill(new Api.MissionBeginnerList.Answer.MissionGroupData.MissionData { is_get_reward = book.unseen.Contains(row.Id) }, row)),
            }),
        };
        book.unseen.Clear();
        return answer;
    }

    /// <summary>After some weeks the first steps are long done, and a few rewards wait.</summary>
    public static void Advance(MissionBook book, MasterAssets master, int days)
    {
        (Deed, int)[] done =
        [
            (Deed.Come, days), (Deed.TakePresent, 61), (Deed.Recover, 12), (Deed.OpenBox, 8), (Deed.Dress, 17), (Deed.ReadManual, 5),
            (Deed.FinishDaily, 64), (Deed.ChooseCards, 4), (Deed.Train, 21), (Deed.Learn, 190), (Deed.Record, 74),
        ];
        var (first, lasting) = (new Page { kind = (int)MissionType.Beginner }, new Page { kind = (int)MissionType.Total });
        foreach (var part in master.Ladder())
        {
            first.received.AddRange(part.Missions.Select(static row => row.Id).Append(part.Number));
            foreach (var row in part.Missions)
                first.Add(row.Deed, row.Times);
        }
        foreach (var (deed, times) in done)
        {
            lasting.Add(deed, times);
            var received = master.Missions().Where(row => (row.Kind, row.Deed) == (MissionType.Total, deed) && row.Times <= times / 2);
            lasting.received.AddRange(received.Select(static row => row.Id));
        }
        book.pages = [first, lasting];
    }
}
