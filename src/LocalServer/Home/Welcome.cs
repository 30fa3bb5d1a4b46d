using BRIO;

namespace LocalServer;

/// <summary>The scenes that players see on their way to the home screen, a little each day.</summary>
[Flags]
public enum Welcome
{
    Nothing, Cutins = 1, LoginBonus = 2, Greetings = 4, Appeals = 8, Guide = 16, Presents = 32, Loans = 128, All = 191,

    /// <summary>Whatever the day: all announcements, and a login bonus and a greeting of each kind.</summary>
    AtOnce = 64,
}

/// <summary>Which of it a player has seen. Nothing comes twice.</summary>
public sealed partial class Welcomed
{
    private const int NormalCutin = 1;

    /// <summary>Tells of the opening film. Whoever has been through the tutorial has seen that.</summary>
    internal const int Opening = 2;

    private static readonly (int Id, string Name, string[] Movies)[] AllCutins = [(1, "voices", []), (Opening, "movie", ["opening"])];

    public List<int> cutins = [];
    public List<int> greetings = []; // with their years
    public long last_cutin_day;
    public long last_meal; // two a day

    /// <summary>Gives a little something at lunch, from eleven, and at dinner, from six. Players are reminded of both.</summary>
    public void GiveMeal(Call call)
    {
        const int lunch = 11, dinner = 18;
        var (world, hour) = (call.World, call.World.Now.Hour);
        var (isDinner, meal) = (hour >= dinner, 2 * world.Day + (hour >= dinner ? 1 : 0));
        if (hour < lunch || last_meal == meal || !world.Welcome.HasFlag(Welcome.LoginBonus))
            return;
        last_meal = meal;
        var rule = world.Master.LoginRule();
        call.Give((isDinner ? rule.Dinner : rule.Lunch).Item, isDinner ? "ディナーボーナス" : "ランチボーナス");
    }

    /// <summary>Takes the next announcement; there is one a day.</summary>
    public Api.Home.Answer.CutinData[] TakeCutins(World world)
    {
        var isAll = world.Welcome.HasFlag(Welcome.AtOnce);
        if (!world.Welcome.HasFlag(Welcome.Cutins) || !isAll && last_cutin_day == world.Day)
            return [];
        var fresh = AllCutins.Where(cutin => !cutins.Contains(cutin.Id)).Take(isAll ? AllCutins.Length : 1).ToArray();
        if (fresh.Length == 0)
            return [];
        last_cutin_day = world.Day;
        cutins.AddRange(fresh.Select(static cutin => cutin.Id));
        return Array.ConvertAll(fresh, cutin => new Api.Home.Answer.CutinData
        {
            id = cutin.Id, type = NormalCutin, movie_path_list = cutin.Movies,
            background_banner = Pictures.Banner(world, $"cutin_{cutin.Name}"), logo_banner = Pictures.Banner(world, $"logo_{cutin.Name}"),
        });
    }

    /// <summary>Gives the greetings of this day. What they bring lies in the box.</summary>
    public Api.Home.Answer.SurpriseData[] GiveGreetings(Call call, int heroine)
    {
        var (world, today) = (call.World, call.World.Now);
        if (!world.Welcome.HasFlag(Welcome.Greetings))
            return [];
        var due = world.Welcome.HasFlag(Welcome.AtOnce)
            ? world.Master.GreetingMasterAsset.ModelList.DistinctBy(static greeting => greeting.Type)
            : world.Master.GreetingMasterAsset.ModelList.Where(greeting => greeting.IsOn(today));
        var fresh = due.Where(greeting => !greetings.Contains(greeting.KeyIn(today.Year))).ToArray();
        foreach (var greeting in fresh)
        {
            greetings.Add(greeting.KeyIn(today.Year));
            call.Give(greeting.Reward.Item, greeting.Title);
        }
        return Array.ConvertAll(fresh, greeting => greeting.By(heroine, world));
    }
}
