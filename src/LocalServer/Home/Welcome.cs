using BRIO;

namespace LocalServer;

/// <summary>What players see on their way to the home screen.</summary>
[Flags]
public enum Welcome { Nothing, Cutins = 1, LoginBonus = 2, Greetings = 4, All = 7 }

/// <summary>Which of it a player has seen.</summary>
public sealed class Welcomed
{
    private const int Week = 7, Coins = 1000, Gems = 50;
    private const int Normal = 1; // kinds of login bonuses and of cut-ins

    public List<int> cutins = [];
    public List<int> greetings = [];
    public int login_days;
    public long last_day;

    /// <summary>For the first two events, one of them with the game's film.</summary>
    public Api.Home.Answer.CutinData[] Cutins(World world)
    {
        var events = world.HeldEvents.Take(2).Where(held => !cutins.Contains(held.Id)).ToArray();
        cutins.AddRange(events.Select(static held => held.Id));
        return [.. events.Select(held => new Api.Home.Answer.CutinData
        {
            id = held.Id, type = Normal, movie_path_list = held == world.HeldEvents[0] ? ["opening"] : [],
            background_banner = Pictures.Banner(world, $"cutin_{held.Id}"), logo_banner = Pictures.Banner(world, $"logo_{held.Id}"),
        })];
    }

    /// <summary>A stamp for each day on which the player comes. The sheet begins anew after a week.</summary>
    public Api.Home.Answer.LoginBonusData[] LoginBonus(World world, Purse purse)
    {
        if (last_day == world.Day)
            return [];
        last_day = world.Day;
        var place = login_days++ % Week;
        Common.ItemData[] sheet = [.. Enumerable.Range(1, Week).Select(static day => day % 3 == 0 || day == Week
            ? new Common.ItemData { type = (int)ItemType.Gem, id = 1, quantity = day == Week ? 2 * Gems : Gems }
            : new Common.ItemData { type = (int)ItemType.Currency, id = 1, quantity = day * Coins })];
        purse.Add(sheet[place]);
        return
        [
            new()
            {
                id = 1, type = Normal, name = "ログインボーナス", bonus_list = sheet, total_login_days = login_days,
                get_info = new() { bonus_index = place + 1, bonus_item = sheet[place] },
            },
        ];
    }

    /// <summary>One of each kind, with its presents.</summary>
    public Api.Home.Answer.SurpriseData[] Greetings(Purse purse, Common.HomeHeroineDeckData[] decks)
    {
        var heroine = decks.First(static deck => deck.is_main).heroine_list[0].id;
        Api.Home.Answer.SurpriseData[] all =
        [
            Greeting(3, "ようこそ", "マネージャーさん、はじめまして！\nきょうから、よろしくおねがいします。", heroine, new() { type = (int)ItemType.Gem, id = 1, quantity = 100 }),
            Greeting(2, "おくりもの", "いつもがんばっているマネージャーさんに、\nみんなからのおくりものです。", heroine, new() { type = (int)ItemType.Currency, id = 1, quantity = 5000 }),
            Greeting(1, "声の日", "きょうは声の日。\nいい声は、いいあいさつから。", heroine, new() { type = (int)ItemType.Currency, id = 2, quantity = 100 }),
        ];
        var fresh = all.Where(greeting => !greetings.Contains(greeting.type)).ToArray();
        foreach (var greeting in fresh)
        {
            greetings.Add(greeting.type);
            Array.ForEach(greeting.item_list, purse.Add);
        }
        return fresh;
    }

    private static Api.Home.Answer.SurpriseData Greeting(int type, string title, string message, int heroine, Common.ItemData present) => new()
    {
        type = type, title = title, message = message, item_list = [present], heroine_id = heroine, costume_id = 1, background_id = 4,
        voice = new() { cue_sheet_name = "voice/system/Voice_Shop", cue_name = "voice_shop_001" }, motion = new() { id = 1, face_id = 1 },
    };
}
