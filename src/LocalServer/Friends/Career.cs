using Engine;

namespace LocalServer;

/// <summary>The deeds that make a career. Accounts know them by their numbers.</summary>
internal enum Work { Lesson, Recording, Showing, Story, Scout, Gift, Follow, Fever }

/// <summary>The deeds of a player since they came, for the profile and for titles.</summary>
[SavedAs("Career")]
public sealed class Career
{
    /// <summary>The commands that count once each. Lessons and recordings, of which one may stand for many, count themselves.</summary>
    private static readonly Dictionary<string, Work> Works = new(Paths.Draws.Select(static draw => KeyValuePair.Create(draw, Work.Scout)))
    {
        [Paths.Of<Api.ShowingStart>()] = Work.Showing,
        [Paths.Of<Api.StoryCardClear>()] = Work.Story,
        [Paths.Of<Api.PortalGift>()] = Work.Gift,
        [Paths.Of<Api.FriendFollow>()] = Work.Follow,
    };

    public long started_at; // when the player came, in Unix seconds
    public int grade = 1; // in the festival, from 1 to 7
    public int[] done = [];

    internal int Done(Work work) => (int)work < done.Length ? done[(int)work] : 0;

    /// <summary>Remembers a command that was carried out.</summary>
    internal static void Note(string command, Call call)
    {
        if (Works.TryGetValue(command, out var work))
            call.Account.Get<Career>().Add(work, 1);
    }

    internal void Add(Work work, int times)
    {
        if ((int)work >= done.Length)
            Array.Resize(ref done, (int)work + 1);
        done[(int)work] += times;
    }

    internal void Advance(World world, bool isAll)
    {
        started_at = world.Time - (long)TimeSpan.FromDays(isAll ? 400 : 23).TotalSeconds;
        (grade, done) = (isAll ? 7 : 3, isAll ? [2841, 1630, 412, 96, 300, 512, 38] : [126, 58, 9, 7, 14, 31, 12]);
    }

    /// <summary>The player as others see them.</summary>
    internal static CommonFriend.FriendDetailData Detail(Call call)
    {
        var (career, titles, box) = (call.Account.Get<Career>(), call.Account.Get<Titles>(), call.Account.Get<CardBox>());
        return new()
        {
            gradefes_rank = career.grade, player_message = call.Account.Get<Introduction>().greeting,
            card_count = box.cards.Count, card_scenario_count = career.Done(Work.Story),
            link_skill_count = box.link_bonuses.Count(static link => link.level > 0),
            recording_count = career.Done(Work.Recording), showing_count = career.Done(Work.Showing), degree_count = titles.earned.Count,
            guest_card_list = [.. box.guest_deck.Select(id => box.cards.Find(card => card.id == id)).OfType<Common.CardData>()],
            degree_list = titles.Worn(call), possession_degree_list = [.. titles.earned.Select(id => Titles.Tell(call, id))],
            last_login_at = call.World.Accounts.LoginAt(call.Account),
        };
    }
}
