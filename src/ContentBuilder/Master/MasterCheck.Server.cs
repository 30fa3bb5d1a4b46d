/*
 * Checks the tables behind events, gifts, gachas, missions, titles, outings, festivals and
 * campaigns for rows that point at nothing or hold numbers that can't work. Run calls the check
 * methods in turn; they report through the shared blame and return nothing. A rule for a row is a
 * lambda that gives null when the row is in order and otherwise a message, and longer rules are
 * chained with ?: and ?? so that the first failure speaks for the row. Days, Item and Items answer
 * the same way, so they fit into those chains.
 */
using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Mission;

namespace ContentBuilder.Master;

// Tables that only the server reads: events, missions, shops and all that brings something
partial class MasterCheck
{
    private void Events()
    {
        blame.Refer(master.EventMasterAsset.ModelList, static row => row.ProductId, products);
        blame.Refer(master.CalendarMasterAsset.ModelList, static row => row.EventId, events);
        // Days tests the month before it asks for the length of that month, as
        // DateTime.DaysInMonth throws outside 1 to 12. It measures by a common year, so 2/28
        // passes and 2/29 is reported. A span below 1 day is reported too.
        blame.Each(master.CalendarMasterAsset.ModelList, static row => Days(row.Month, row.Day, row.Days));
        blame.Have(master.EventRuleMasterAsset.ModelList, static row => row.EventId, [0]);
        blame.Each(master.EventRuleMasterAsset.ModelList, static row => row.PointsForCoin < 1 || row.CoinsForDraw < 1 ? "nothing would have a price" : null);
        blame.Refer(master.EventProperMasterAsset.ModelList, static row => row.EventId, events);
        blame.Refer(master.EventProperMasterAsset.ModelList, static row => row.ProperId, propers);
        blame.Refer(master.EventPointRewardMasterAsset.ModelList, static row => row.EventId, events);
        blame.Each(master.EventPointRewardMasterAsset.ModelList, row => Item(row.Reward));
        blame.Refer(master.EventPlaceRewardMasterAsset.ModelList, static row => row.EventId, events);
        blame.Each(master.EventPlaceRewardMasterAsset.ModelList, row => Items(row.Rewards));
        blame.Refer(master.EventBoxMasterAsset.ModelList, static row => row.EventId, events);
        blame.Each(master.EventBoxMasterAsset.ModelList, row => Item(row.Reward));
    }

    private void LiveShows()
    {
        blame.HaveRules(master.BroadcastRuleMasterAsset.ModelList, "live shows");
        blame.Each(master.BroadcastRuleMasterAsset.ModelList, row =>
            row.Combo < 1 || row.LoopPoints < 1 ? "nothing to reach" : Items([row.Stamps, row.Tickets, row.LoopReward]));
        blame.Unique(master.BroadcastStampMasterAsset.ModelList, static row => row.Id);
        blame.Have(master.BroadcastStampMasterAsset.ModelList, static row => row.Id, [BroadcastStampMasterModel.OfHeroine]);
        // A stamp needs an item of type Broadcast with the same id, so adding a stamp means adding
        // that item too. Rows with IsOfHeroine set are let off.
        blame.Each(master.BroadcastStampMasterAsset.ModelList, row => row.IsOfHeroine ? null : Item(ItemType.Broadcast, row.Id));
    }

    /// <summary>Checks drops of lessons, contents of boxes and login gifts.</summary>
    private void Gifts()
    {
        var units = Ids(master.HeroineMasterAsset.ModelList, static row => row.UnitId);
        blame.Unique(master.DropMasterAsset.ModelList, static row => row.Id);
        blame.Refer(master.DropMasterAsset.ModelList, static row => row.EventId, events);
        blame.Refer(master.DropMasterAsset.ModelList, static row => row.UnitId, units);
        blame.Refer(master.LessonMasterAsset.ModelList, static row => row.UnitId, units);
        // Array.TrueForAll is true for an empty array, so a lesson that lists no days passes; a 0
        // or an 8 among them fails.
        blame.Each(master.LessonMasterAsset.ModelList, static row => Array.TrueForAll(row.Days, static day => day is >= 1 and <= 7) ? null : "days: 1 to 7");
        blame.Unique(master.LessonOrderMasterAsset.ModelList, static row => (row.ChapterId, row.MissionId));
        blame.Each(master.LessonOrderMasterAsset.ModelList, row => Item(row.Reward));
        // Only chapter and mission number decide the match. Missions of different products or
        // heroines with the same pair share one row of LessonOrder, which the unique check above
        // keeps single.
        blame.Each(master.LessonMissionMasterAsset.ModelList, row => Array.Exists(master.LessonOrderMasterAsset.ModelList, order =>
            (order.ChapterId, order.MissionId) == (row.ChapterId, row.MissionId)) ? null : "missionId: no reward in LessonOrder");
        blame.Unique(master.LessonChapterMasterAsset.ModelList, static row => row.Id);
        // Ordinary and event stages draw on the same chapter table, so their chapter ids are
        // joined into one list of demands.
        blame.Have(master.LessonChapterMasterAsset.ModelList, static row => row.Id,
            master.LessonStageMasterAsset.ModelList.Concat(master.EventLessonStageMasterAsset.ModelList).Select(static stage => stage.ChapterId));
        blame.Each(master.LessonChapterMasterAsset.ModelList, row => row.MinPieces > row.MaxPieces ? "minPieces: more than maxPieces" : Item(row.Reward));
        blame.HaveRules(master.RankRuleMasterAsset.ModelList, "ranks");
        blame.Each(master.RankRuleMasterAsset.ModelList, static row => row.Exp < 1 || row.MoreExp < 0 ? "ranks would never end" : null);
        blame.Have(master.RankRewardMasterAsset.ModelList, static row => row.Rank, [2]); // nobody has to reach the first
        blame.Each(master.RankRewardMasterAsset.ModelList, row => Item(row.Reward));
        // A tutorial drop is let off the weight, but its reward is still checked. At other times a
        // weight of 0 gives the message and the reward isn't looked at.
        blame.Each(master.DropMasterAsset.ModelList, row => row.Time != DropTime.Tutorial && row.Weight < 1 ? "weight: it would never fall" : Item(row.Reward));
        // The box itself must be an item, then its content must not be a card or a degree, and
        // last the content must exist with a quantity of at least 1. Cards and degrees could pass
        // Item, which is why they are turned away before it.
        blame.Each(master.BoxItemMasterAsset.ModelList, row => Item(row.BoxType, row.BoxId)
            ?? (row.Item.Type is ItemType.Card or ItemType.Degree ? "item: it has no place in a bag" : Item(row.Item)));
        blame.Have(master.BoxItemMasterAsset.ModelList, static row => ItemModel.CreateTypeId(row.BoxType, row.BoxId),
            from item in master.ItemMasterAsset.ModelList
            where item.Type is ItemType.FixedItemBox or ItemType.RandomItemBox or ItemType.ItemChoice
            select item.TypeId);
        // The number of rows of a kind sets the days it must have, so n rows have to fill days 1
        // to n once each. Days 1, 2 and 4 are 3 rows and demand day 3, which is missing; so do
        // days 1, 2 and 2. Math.Max keeps day 1 in demand for a kind without rows, which would
        // otherwise ask for nothing.
        blame.Have(master.LoginGiftMasterAsset.ModelList, static row => (row.Gifts, row.Day),
            from gifts in Enum.GetValues<LoginGifts>()
            let days = master.LoginGiftMasterAsset.ModelList.Count(row => row.Gifts == gifts)
            from day in Enumerable.Range(1, Math.Max(1, days))
            select (gifts, day));
        blame.Each(master.LoginGiftMasterAsset.ModelList, row => Item(row.Reward));
        blame.Each(master.LoginTreatMasterAsset.ModelList, row => row.Day is < 1 or > 31 ? "day: no month has it" : Item(row.Reward));
        blame.HaveRules(master.LoginRuleMasterAsset.ModelList, "players who come");
        blame.Each(master.LoginRuleMasterAsset.ModelList, row => Items([row.Lunch, row.Dinner, row.CountDown]));
        blame.Each(master.StartGiftMasterAsset.ModelList, row => Item(row.Reward));
        blame.Unique(master.GreetingMasterAsset.ModelList, static row => row.Id);
        var costumes = Ids(master.HeroineCostumeMasterAsset.ModelList, static row => row.CostumeId);
        blame.Refer(master.GreetingMasterAsset.ModelList, static row => row.CostumeId, costumes);
        blame.Each(master.GreetingMasterAsset.ModelList, row => Days(row.Month, row.Day, row.Days) ?? Item(row.Reward));
        blame.Unique(master.MachineLevelMasterAsset.ModelList, static row => (row.Id, row.Level));
        // Equipment must have its level 1; higher levels are not demanded, so a machine with a
        // single level is complete.
        blame.Have(master.MachineLevelMasterAsset.ModelList, static row => (row.Id, row.Level),
            from machine in master.HousingEquipmentMasterAsset.ModelList select (machine.Id, 1));
        blame.Each(master.MachineLevelMasterAsset.ModelList, row =>
            row.Cycle < 1 || row.Most < 1 ? "it makes nothing" : row.Quality > 0 ? Item(ItemType.CardExp, row.Quality) : null);
    }

    private void Gachas()
    {
        var gachas = Ids(master.GachaMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.GachaMasterAsset.ModelList, static row => row.Id);
        blame.Refer(master.GachaMasterAsset.ModelList, static row => row.CounterId, Ids(master.CounterMasterAsset.ModelList, static row => row.Id));
        blame.ReferAll(master.GachaMasterAsset.ModelList, static row => row.Pickups, cards);
        // The list pattern turns away a list that isn't three long before Sum runs. The three must
        // then make exactly 1000: 30, 170 and 800 pass, while 30, 170 and 700 make 900 and are
        // reported. A gacha with good rates still needs at least one offer that carries its id.
        blame.Each(master.GachaMasterAsset.ModelList, row => row.Rates is not [_, _, _] || row.Rates.Sum() != 1000 ? "rates: three, which add up to 1000"
            : Array.Exists(master.GachaOfferMasterAsset.ModelList, offer => offer.GachaId == row.Id) ? null : "nothing is offered there");
        blame.Unique(master.GachaOfferMasterAsset.ModelList, static row => row.Id);
        blame.Refer(master.GachaOfferMasterAsset.ModelList, static row => row.GachaId, gachas);
        blame.Each(master.GachaOfferMasterAsset.ModelList, row =>
            row.Cards < 1 ? "cards: how many?" : row.Ticket != 0 ? Item(ItemType.GachaTicket, row.Ticket) : Items(row.Bonus));
        blame.Refer(master.GachaStampMasterAsset.ModelList, static row => row.GachaId, gachas);
        blame.Each(master.GachaStampMasterAsset.ModelList, row => Item(row.Reward));
        blame.Unique(master.GachaPanelMasterAsset.ModelList, static row => row.Id);
        blame.Have(master.GachaPanelMasterAsset.ModelList, static row => row.Id, [0]);
        blame.Each(master.GachaPanelMasterAsset.ModelList, row => Item(row.Reward));
        blame.Each(master.GachaPanelChanceMasterAsset.ModelList, static row => row.Panels < 1 || row.Rate < 1 ? "it would never happen" : null);
    }

    private void Missions()
    {
        // ToDictionary throws on a repeated key, so DistinctBy keeps the first row of each id and
        // the checks go on; the unique rule on the next line is what reports the repetition.
        var missions = master.MissionMasterAsset.ModelList.DistinctBy(static row => row.Id).ToDictionary(static row => row.Id);
        blame.Unique(master.MissionMasterAsset.ModelList, static row => row.Id);
        blame.Refer(master.MissionMasterAsset.ModelList, static row => row.EventId, events);
        blame.Refer(master.MissionMasterAsset.ModelList, static row => row.Title, Ids(master.DegreeMasterAsset.ModelList, static row => row.Id));
        blame.Refer(master.MissionMasterAsset.ModelList, static row => row.Part, Ids(master.MissionPartMasterAsset.ModelList, static row => row.Id));
        // The two lines with != demand that both sides agree, so an event mission without an event
        // fails just like another kind with one. For After, a step that asks for 5 before one that
        // asks for 10 passes, as 5 < 10; a step that also asks for 10 fails. A missing step gives
        // null, null < 10 is false, and the ! turns that into the message too, where a plain >=
        // would let it through.
        blame.Each(master.MissionMasterAsset.ModelList, row => !Enum.IsDefined(row.Kind) ? "id: its first digit names no kind"
            : (row.Kind == MissionType.Event) != (row.EventId != 0) ? "id: those of events are numbered from 50000 to 59999"
            : (row.Kind == MissionType.Beginner) != (row.Part != 0) ? "part: the first steps have one, numbered from 10000 to 19999"
            : row.Times < 1 ? "times: how often?"
            : row.After != 0 && !(missions.GetValueOrDefault(row.After)?.Times < row.Times) ? $"times: step {row.After} must be there and ask for less"
            : Item(row.Reward));
        blame.Unique(master.MissionPartMasterAsset.ModelList, static row => row.Id);
        blame.Each(master.MissionPartMasterAsset.ModelList, row => Item(row.Reward));
    }

    private void Titles()
    {
        var grown = Ids(master.DegreeUnlockConditionMasterAsset.ModelList, static row => row.TitleId);
        // Title answers first, so a Growth title with a bad deed hears of the deed and not of the
        // missing growth.
        blame.Each(master.DegreeMasterAsset.ModelList, row => Title(row.Deed, row.Times, row.Of)
            ?? (row.UnlockType == DegreeUnlockType.Growth && !grown.Contains(row.Id) ? "nothing makes it grow" : null));
        var titles = Ids(master.DegreeMasterAsset.ModelList, static row => row.Id);
        blame.Refer(master.DegreeUnlockConditionMasterAsset.ModelList, static row => row.TitleId, titles);
        blame.Each(master.DegreeUnlockConditionMasterAsset.ModelList, row => Title(row.Deed, row.Times, row.Of));

        // The meaning of the last number hangs on the deed: a product id for the first two, an
        // event id for the next two. Four deeds need neither number and pass as they are. Any
        // other deed, one added to the enum later included, falls to the last line and must ask
        // for at least 1 time.
        string? Title(TitleDeed deed, int times, int of) => deed switch
        {
            TitleDeed.WatchWork or TitleDeed.RecordWork => products.Contains(of) ? null : $"of: there is no work {of}",
            TitleDeed.RecordBest or TitleDeed.HearAll => events.Contains(of) ? null : $"of: there is no event {of}",
            TitleDeed.Reward or TitleDeed.Begin or TitleDeed.LearnWithAll or TitleDeed.Return => null,
            _ => times < 1 ? "times: how often?" : null,
        };
    }

    private void Outings()
    {
        blame.Unique(master.CounterMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.WareMasterAsset.ModelList, static row => row.Id);
        blame.Refer(master.WareMasterAsset.ModelList, static row => row.CounterId, Ids(master.CounterMasterAsset.ModelList, static row => row.Id));
        blame.Each(master.WareMasterAsset.ModelList, row => Item(row.Item));
        blame.Unique(master.BundleMasterAsset.ModelList, static row => row.Id);
        blame.Each(master.BundleMasterAsset.ModelList, row => Items(row.Items));
        blame.Unique(master.RackMasterAsset.ModelList, static row => row.Id);
        blame.ReferAll(master.RackMasterAsset.ModelList, static row => row.HeroineIds, heroines);
        // Taken from CostumeId and not from the row's Id. CostumeId is unique only together with
        // its heroine, so a match tells that some heroine has the costume, not which one.
        var costumes = Ids(master.HeroineCostumeMasterAsset.ModelList, static row => row.CostumeId);
        blame.ReferAll(master.RackMasterAsset.ModelList, static row => row.CostumeIds, costumes);
        blame.Unique(master.CheckinPlaceMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.CheckinMasterAsset.ModelList, static row => row.Id);
        // Two check-ins can't begin on the same day of the year. Their length isn't part of the
        // key, so this says nothing about spans that overlap.
        blame.Unique(master.CheckinMasterAsset.ModelList, static row => (row.Month, row.Day));
        blame.Refer(master.CheckinMasterAsset.ModelList, static row => row.PlaceId, Ids(master.CheckinPlaceMasterAsset.ModelList, static row => row.Id));
        blame.Refer(master.CheckinMasterAsset.ModelList, static row => row.HeroineId, heroines);
        blame.Each(master.CheckinMasterAsset.ModelList, row => Days(row.Month, row.Day, row.Days) ?? Items(row.Rewards));
    }

    /// <summary>Days that come again each year.</summary>
    private static string? Days(int month, int day, int days) =>
        month is < 1 or > 12 || day < 1 || day > DateTime.DaysInMonth(CommonYear, month) ? $"{month}/{day} is not in every year"
        : days < 1 ? "days: it must last" : null;

    private void Festival()
    {
        blame.Have(master.GradeFesGradeMasterAsset.ModelList, static row => row.Id, Enumerable.Range(1, Grades));
        // Both reward lists are joined so that one call covers them. Grade 1 can't have a demotion
        // rate above 0 and grade 7, the value of Grades, no promotion rate above 0; the grades
        // between may have both.
        blame.Each(master.GradeFesGradeMasterAsset.ModelList, row => Items([.. row.Rewards, .. row.FirstRewards])
            ?? (row.Id == 1 && row.DemotionRate > 0 ? "demotionRate: nothing lies below"
            : row.Id == Grades && row.PromotionRate > 0 ? "promotionRate: nothing lies above"
            : null));
        blame.Have(master.EventFesRuleMasterAsset.ModelList, static row => row.EventId,
            from held in master.EventMasterAsset.ModelList where held.EventType == EventType.GradeFes select held.Id);
        blame.Unique(master.EventFesRequestMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.EventFesBorderMasterAsset.ModelList, static row => row.Id);
        blame.Refer(master.EventFesRequestMasterAsset.ModelList, static row => row.EventId, events);
        blame.Refer(master.EventFesBorderMasterAsset.ModelList, static row => row.EventId, events);
        blame.Refer(master.EventFesLevelMasterAsset.ModelList, static row => row.EventId, events);
        blame.Refer(master.EventFesMissionRewardMasterAsset.ModelList, static row => row.EventId, events);
        blame.Each(master.EventFesRequestMasterAsset.ModelList, row =>
            row.Effect == EventFesRequestModel.EffectType.None ? "effect: what does it ask for?" : Item(row.Reward));
        blame.Each(master.EventFesBorderMasterAsset.ModelList, row => row.Value < 1 ? "value: nothing to reach" : Items(row.Rewards));
        blame.Each(master.EventFesLevelMasterAsset.ModelList, row => row.Border < 1 ? "border: nothing to reach" : Item(row.Reward));
        blame.Each(master.EventFesMissionRewardMasterAsset.ModelList, row => Item(row.Reward));
    }

    private void Campaigns()
    {
        blame.Refer(master.CampaignMasterAsset.ModelList, static row => row.EventId, events);
        // Relational operators bind tighter than ==, so (EventId != 0) is compared with
        // (Weekdays.Length > 0), and equal answers are reported: an event with weekdays gives true
        // == true, neither gives false == false. For StaminaReduce, the rate times the least cost
        // must exceed 500. With a least cost of 5, rate 100 makes 500 and is reported, while 101
        // makes 505 and passes. The cheapest stage is enough to test, as dearer ones give a larger
        // product.
        blame.Each(master.CampaignMasterAsset.ModelList, row => (row.EventId != 0) == row.Weekdays.Length > 0 ? "needs either weekdays or an event"
            : Array.Exists(row.Weekdays, static day => day is < 1 or > 7) ? "weekdays: from 1 for Monday to 7"
            : row.Kind switch
            {
                CampaignKind.StaminaReduce when row.Rate * LeastCost(row.Target) <= 500 => "rate: something would cost nothing",
                CampaignKind.Coin when !IsRecording(row.Target) => "target: only recordings are paid",
                CampaignKind.TypePiece or CampaignKind.DropUp or CampaignKind.Exp when !IsLesson(row.Target) => "target: must be lessons",
                _ => null,
            });

        static bool IsRecording(CampaignContentsType target) => target is CampaignContentsType.NormalRecording or CampaignContentsType.EventRecording;
        // A range over the numbers of the enum: members between NormalLesson and EventLesson count
        // as lessons, so their order matters when one is added or moved.
        static bool IsLesson(CampaignContentsType target) => target is >= CampaignContentsType.NormalLesson and <= CampaignContentsType.EventLesson;

        // Called only from the StaminaReduce case. Ordinary and weekly lessons share one stage
        // table and event lessons have their own; Min needs at least one row in the table it
        // reads. Other targets count as 1, so their rate must be above 500.
        int LeastCost(CampaignContentsType target) => target switch
        {
            CampaignContentsType.NormalLesson or CampaignContentsType.WeekLesson => master.LessonStageMasterAsset.ModelList.Min(static stage => stage.Stamina),
            CampaignContentsType.EventLesson => master.EventLessonStageMasterAsset.ModelList.Min(static stage => stage.Stamina),
            _ => 1,
        };
    }
}
