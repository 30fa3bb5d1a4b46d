/*
 * Compares what the client says about campaigns with what the account is really charged or given,
 * over days that World's clock skips through. TakeLesson and Record choose a stage and read its
 * shown price, and both hand the actual start to Pay, which measures the stamina taken and notes
 * the price in `seen`. The login callbacks fill `purse`, so it must run before anything is paid.
 * Two smaller tests cover when campaigns end and when rewards for spent stamina arrive.
 */
using BRIO;
using BRIO.Menu;
using BRIO.Menu.Event;
using BRIO.Menu.Lesson;
using BRIO.Menu.Recording;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Events;

public sealed class CampaignTests : ScreenTest
{
    private const int Championship = 2, Encore = 5;

    public CampaignTests() : base(SampleAccount.Everything, downloads: false) { }

    private static UserModelManager User => UserModelManager.Instance;
    private static LessonModel Lessons => LessonModel.Instance;
    private static RecordingModel Recordings => RecordingModel.Instance;

    /// <summary>
    /// The account's own purse, taken at login. Pay writes to it directly and reads from it what
    /// was spent.
    /// </summary>
    private Purse purse = null!;
    /// <summary>
    /// Being a set, it keeps a price that returns on several days once. Its end result tells
    /// whether each kind was met both reduced and at full price.
    /// </summary>
    private readonly HashSet<(CampaignContentsType Kind, int Product, int Boost, bool IsReduced)> seen = [];

    /// <summary>Each day of a fortnight in which everything is cheap at some time, and every kind of lesson and recording with each boost.</summary>
    [Fact]
    public void The_price_shown_is_the_price_taken()
    {
        World.GoTo(Championship);
        EventBook events = null!;
        Playing.LogIn(Run, World, account =>
        {
            (purse, events) = (account.Get<Purse>(), account.Get<EventBook>());
            // A fortnight of event recordings at every boost uses up tickets, so 1000 are given;
            // running out would stop the test for a reason that has nothing to do with prices.
            purse.Change((int)ItemType.EventRecordingTicket, Championship, 1000);
        });
        Await(EventModel.Instance.RequestTop(Championship));
        // Opened in the account by hand, since the event's recording is not there from the start
        // and is asked for on the first day already.
        events.parts.Find(static part => part.held == Championship)!.is_recording_open = true;
        for (var day = 0; day < 14; day++)
        {
            foreach (var type in (LessonType[])[LessonType.Main, LessonType.Week])
            {
                // Asked for again each day and for each type, because the prices and the open
                // lessons depend on the day.
                Await(Lessons.RequestLessonIndex(type));
                foreach (var product in (type == LessonType.Main ? Lessons.LessonDataList : Lessons.WeekLessonDataList).Where(static product => product.IsOpen))
                    TakeLesson(product);
            }
            Await(EventModel.Instance.RequestLessonSelect());
            TakeLesson(EventModel.Instance.LessonProduct!);

            Array.ForEach(Await(Recordings.RequestRecordingIndex()), work => Record(work, CampaignContentsType.NormalRecording));
            Await(EventModel.Instance.RequestRecordingSelect());
            Record(EventModel.Instance.RecordingProductList[0], CampaignContentsType.EventRecording);
            World.TimeOffset += 24 * 3600;
        }
        World.GoTo(Encore);
        for (var day = 0; day < 8; day++)
        {
            // The encore's recording is filed under Invalid, which keeps it apart from the normal
            // and the event recordings in `seen`.
            Record(Await(EventExtraRecordingModel.Request(Encore)).RecordingProduct, CampaignContentsType.Invalid);
            World.TimeOffset += 24 * 3600;
        }
        // Otherwise it has proved little.
        Assert.Equal(6, seen.DistinctBy(static price => price.Kind).Count());
        // Each price needs a partner with the same kind and boost but the other IsReduced. A
        // recording that was cheap at boost 1 and never at full price would fail here.
        Assert.All(seen, price => Assert.Contains(seen, other => (other.Kind, other.Boost, other.IsReduced) == (price.Kind, price.Boost, !price.IsReduced)));
    }

    /// <summary>What has no end teaches more for ever, and training runs through its last second.</summary>
    [Fact]
    public void Each_kind_of_campaign_ends_in_its_own_way()
    {
        var now = TimeManager.Instance.GetCurrentTime();
        // An end of 0 counts as no end just for the campaign on experience, which is entered as
        // NormalRecording; the others with 0 are over.
        Assert.Equal([CampaignContentsType.NormalRecording], ActiveUntil(0));
        // At the very second of the end, training and skill still run and the others have stopped.
        // One second later all six are active.
        Assert.Equal([CampaignContentsType.Training, CampaignContentsType.Skill], ActiveUntil(now));
        Assert.Equal(6, ActiveUntil(now + 1).Length);

        static CampaignContentsType[] ActiveUntil(long end)
        {
            // Every campaign gets the same end, and each has its own contents type, so the
            // returned array tells which ones treat that end as still running.
            var campaigns = new CampaignModel(new Common.CampaignData
            {
                drop_campaign_list = [new() { end_at = end, effect_list = [new() { contents_type = (int)CampaignContentsType.NormalLesson }] }],
                stamina_reduce_campaign_list = [new() { end_at = end, type = (int)CampaignContentsType.EventLesson }],
                week_lesson_open_campaign_list = [new() { end_at = end, type = (int)CampaignContentsType.WeekLesson }],
                exp_campaign_list = [new() { end_at = end, type = (int)CampaignContentsType.NormalRecording }],
                training_campaign = new() { name = "自主練", end_at = end }, skill_campaign = new() { name = "早口ことば", end_at = end },
            });
            // Asks for every value of the enum, in the enum's order, which is the order the
            // expected arrays must follow.
            return Array.FindAll(Enum.GetValues<CampaignContentsType>(), campaigns.CheckActive);
        }
    }

    [Fact]
    public void Stamina_that_is_spent_brings_each_reward_once()
    {
        const int campaign = 31;
        World.GoTo(campaign);
        Playing.LogIn(Run, World, account => purse = account.Get<Purse>());
        Await(Lessons.RequestLessonIndex(LessonType.Main));
        var news = new List<int>();
        for (var lesson = 0; lesson < 4; lesson++)
        {
            var product = Lessons.LessonDataList[0];
            TakeLesson(product);
            var heroine = product.LessonHeroineGroupList[0].HeroineId;
            // The lesson is reported with empty results; what counts here is the list of campaign
            // rewards in the answer.
            var result = new LessonResult(product.LessonId, heroine, 1, [0, 0, 0, 0], [], [], [], 0, [], [], 1, 1, new(), 0, new(), 0, [], 0);
            news.Add(Await(result.Send()).result.stamina_campaign.stamina_campaign_item_list.Length);
        }
        // The first reward is for 30.
        Assert.Equal([0, 0, 1, 0], news);
        var told = Await(EventModel.RequestCampaignTop(campaign));
        Assert.Equal((40, 100), (told.TotalPoint, told.GetNextReward()!.Point));
    }

    /// <summary>
    /// Takes stage 1 with the first heroine. The price is read from the stage before the start, as
    /// the player would see it.
    /// </summary>
    private void TakeLesson(LessonProductModel product)
    {
        var heroine = product.LessonHeroineGroupList[0].HeroineId;
        var stage = product.FindStage(heroine, 1)!;
        var (shown, isReduced) = (stage.GetStamina(), stage.IsStaminaReduce());
        Lessons.SetSelectLessonStageId(product.LessonType, product.Id, product.LessonId, 1, heroine);
        Lessons.Lesson.DeckId = User.LessonDeckList[0].Id;
        Pay(StaminaKind.Lesson, shown, (CampaignModel.GetContentsType(product), product.LessonId, 0, isReduced), () => Await(Lessons.Start()));
    }

    private void Record(RecordingProductModel product, CampaignContentsType kind)
    {
        // Locked levels are left out, and each open one is recorded once with every boost.
        foreach (var level in product.RecordingChapterList[0].LevelList.Where(static level => level.IsUnlock))
            for (var boost = 0; boost < Recordings.BoostList!.Length; boost++)
            {
                // Stage, boost, details and guest come in this order, because the cost is read
                // from the preparation that they lead to.
                Recordings.SetStage(product, product.RecordingChapterList[0], level);
                Recordings.SetBoost(boost);
                Await(Recordings.RequestDetail());
                InviteGuest();
                var cost = Recordings.Preparation!.GetCost();
                // The full price is the level's cost times the rate of the boost. A shown cost
                // below that product means that a campaign is at work: a cost of 10 at rate 3 is
                // reduced if it shows less than 30.
                Pay(StaminaKind.Recording, cost, (kind, product.Id, boost, cost < level.Cost * Recordings.BoostList[boost].Rate),
                    () => Await(Recordings.RequestStart(Recordings.Preparation!.CurrentDeckModel)));
            }
    }

    /// <summary>
    /// Fills the one kind of stamina to 100, plays and takes the difference as the price paid. With
    /// 88 left, 12 were taken, and 12 must have been shown.
    /// </summary>
    private void Pay(StaminaKind kind, int shown, (CampaignContentsType Kind, int Product, int Boost, bool IsReduced) price, Action play)
    {
        const int plenty = 100;
        // Kinds count from 1 and the array from 0. The entry is replaced before each play, so that
        // earlier costs can't empty it.
        purse.staminas[(int)kind - 1] = new() { type = (int)kind, current = plenty, max = plenty };
        play();
        // `price` stands on both sides only so that a failure names the product, boost and kind
        // concerned.
        Assert.Equal((price, shown), (price, plenty - purse.staminas[(int)kind - 1].current));
        seen.Add(price);
    }
}
