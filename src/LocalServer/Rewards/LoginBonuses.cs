using Engine;
using BRIO;
using BRIO.Menu.LoginBonus;
using LoginBonusData = Quill.Network.Home.Answer.LoginBonusData;

namespace LocalServer;

/// <summary>The gifts for coming, each kind on its occasion.</summary>
[SavedAs("Welcomed")]
public sealed partial class Welcomed
{
    private const int Fortnight = 14;
    private const int Birthday = 4000; // and the heroine's id
    private const int Thanked = 1; // the number of its story
    private const int DaysOfPass = 30;
    private const int DaysToTake = 7; // treats do not wait for ever

    public int login_days, comeback_days, event_days, pass_days;
    public long last_day, event_end, pass_end;

    /// <summary>Once a day. It waits in the box already when the player sees it.</summary>
    public LoginBonusData[] GiveLoginBonus(World world, PresentBox presents)
    {
        if (!world.Welcome.HasFlag(Welcome.LoginBonus) || last_day == world.Day)
            return [];
        var isAll = world.Welcome.HasFlag(Welcome.AtOnce);
        var isBack = isAll || last_day > 0 && world.Day - last_day >= Fortnight;
        (last_day, login_days) = (world.Day, login_days + 1);
        var week = SheetOf(LoginGifts.Week, world);
        var today = DateTimeOffset.FromUnixTimeSeconds(world.Time).ToOffset(TimeManager.UTCJapan);
        LoginBonusData[] bonuses =
        [
            .. Comeback(isBack, world),
            Sheet(LoginBonusType.Normal, "ログインボーナス", week, (login_days - 1) % week.Length + 1),
            .. SecondWeek(world, login_days - week.Length),
            .. isAll || IsRound(login_days) ? [Single(LoginBonusType.Total, $"通算ログイン{login_days}日", Some(ItemType.Gem, 1, 5 * login_days))] : Array.Empty<LoginBonusData>(),
            .. Birthdays(world, today, isAll),
            .. Event(world),
            .. OfPass(world),
            .. Season(world, today, isAll),
            .. CountDown(world, isAll),
            .. world.Master.LoginTreatMasterAsset.ModelList.Where(treat => isAll || treat.Day == today.Day).Select(treat =>
            {
                var bonus = Single(LoginBonusType.Simple, treat.Name, treat.Reward.Item);
                (bonus.banner, bonus.layout_id) = (Pictures.Banner(world, $"login_{treat.Picture}"), treat.Layout);
                return bonus;
            }),
        ];
        foreach (var bonus in bonuses)
        {
            bonus.total_login_days = login_days;
            presents.Put(bonus.get_info.bonus_item, bonus.type == (int)LoginBonusType.Normal ? $"ログインボーナス {login_days}日目" : bonus.name, world.Time,
                bonus.type == (int)LoginBonusType.Simple ? DaysToTake : 0);
        }
        return bonuses;
    }

    /// <summary>The sheet of the second week, which opens with a story.</summary>
    private static LoginBonusData[] SecondWeek(World world, int day)
    {
        var sheet = SheetOf(LoginGifts.SecondWeek, world);
        if (day < 1 || day > sheet.Length)
            return [];
        var bonus = Sheet(LoginBonusType.Scenario, "まいにち、ありがとう", sheet, day);
        (bonus.id, bonus.banner) = (Thanked, Pictures.Banner(world, "login_thanks"));
        return [bonus];
    }

    private static bool IsRound(int days) => days is 10 or 20 or 30 || days % 50 == 0;

    /// <summary>Begins on the day of the return, and goes on whenever the player comes.</summary>
    private LoginBonusData[] Comeback(bool isBack, World world)
    {
        var sheet = SheetOf(LoginGifts.Return, world);
        comeback_days = isBack ? 1 : comeback_days == 0 || comeback_days == sheet.Length ? 0 : comeback_days + 1;
        return comeback_days == 0 ? [] : [Sheet(LoginBonusType.Comeback, "おかえりなさいボーナス", sheet, comeback_days)];
    }

    private static IEnumerable<LoginBonusData> Birthdays(World world, DateTimeOffset today, bool isAll)
    {
        var heroines = world.Master.HeroineMasterAsset.ModelList.Where(static heroine => !heroine.IsNpc).ToArray();
        return heroines.Where((heroine, place) => isAll ? place == 0 : (heroine.BirthMonth, heroine.BirthDay) == (today.Month, today.Day)).Select(static heroine =>
        {
            var bonus = Single(LoginBonusType.Birthday, $"{heroine.FullName}の誕生日", Some(ItemType.PortalGift, heroine.Id, 3));
            bonus.id = Birthday + heroine.Id;
            return bonus;
        });
    }

    /// <summary>A sheet of its own for the event of points that ends next.</summary>
    private LoginBonusData[] Event(World world)
    {
        if (Array.Find(world.Events, round => round.IsFair && round.IsHeld(world)) is not { Row: var held } round)
            return [];
        if (event_end != round.EndAt)
            (event_end, event_days) = (round.EndAt, 0);
        var sheet = SheetOf(LoginGifts.Event, world);
        if (event_days == sheet.Length)
            return [];
        var bonus = Sheet(HasStory(world, held.Id) ? LoginBonusType.EventScenario : LoginBonusType.Event, $"「{held.Name}」ログインボーナス", sheet, ++event_days);
        (bonus.event_id, bonus.start_at, bonus.end_at) = (held.Id, round.StartAt, round.EndAt - 1);
        bonus.banner = Pictures.Banner(world, $"login_event_{held.Id}");
        return [bonus];
    }

    /// <summary>A monthly pass has come. It begins the next day, or when the one before it ends.</summary>
    public void Extend(int passes, World world) =>
        pass_end = Math.Max(pass_end, World.StartOf(world.Day + 1)) + (long)passes * DaysOfPass * Round.SecondsOfDay;

    private LoginBonusData[] OfPass(World world)
    {
        if (world.Time >= pass_end)
            return [];
        var sheet = SheetOf(LoginGifts.Pass, world);
        var bonus = Sheet(LoginBonusType.PurchaseLoginBonus, "月間パスポート", sheet, pass_days++ % sheet.Length + 1);
        (bonus.end_at, bonus.banner) = (pass_end - 1, Pictures.Banner(world, "login_pass"));
        return [bonus];
    }

    /// <summary>At the beginning of each month something that there is only in this season: sweets and coins take turns.</summary>
    private static IEnumerable<LoginBonusData> Season(World world, DateTimeOffset today, bool isAll)
    {
        const int day = 5;
        var type = today.Month % 2 == 0 ? ItemType.StaminaRecovery : ItemType.CoinGet;
        if (!isAll && today.Day != day || world.Master.ItemMasterAsset.ModelList.Where(row => row.Type == type && row.ExpireAt > world.Time).MinBy(static row => row.ExpireAt) is not { } row)
            return [];
        var bonus = Single(LoginBonusType.Simple, "季節のおすそわけ", Some(type, row.Id, 2));
        (bonus.banner, bonus.layout_id) = (Pictures.Banner(world, "login_season"), 1);
        return [bonus];
    }

    /// <summary>The last days before an event of points.</summary>
    private static IEnumerable<LoginBonusData> CountDown(World world, bool isAll)
    {
        const int days = 3;
        var next = Calendar.Coming(world).Where(static round => round.IsFair).MinBy(static round => round.StartAt);
        var left = next is null ? 0 : (int)((next.StartAt - World.StartOf(world.Day)) / Round.SecondsOfDay);
        if (next is null || left > days && !isAll)
            return [];
        var bonus = Single(LoginBonusType.CountDown, $"「{next.Row.Name}」まで、あと{left}日", Some(ItemType.EventGachaCoin, 1, 5));
        (bonus.banner, bonus.layout_id) = (Pictures.Banner(world, $"login_countdown_{Math.Min(left, days)}"), 2);
        return [bonus];
    }

    /// <summary>Whether the event has a first story that everybody may read: the first day of the sheet opens with it.</summary>
    private static bool HasStory(World world, int held) =>
        Array.Find(world.Master.StoryEventManagerMasterAsset.ModelList, stories => stories.EventId == held) is { } stories
        && Array.Find(world.Master.StoryEventMasterAsset.ModelList, story => story.Id == stories.Id) is { UnlockPoint: 0 } first && Content.Has(world, first.Address.AssetPath);

    private static LoginBonusData Single(LoginBonusType type, string name, Common.ItemData item) => Sheet(type, name, [item], 1);

    private static LoginBonusData Sheet(LoginBonusType type, string name, Common.ItemData[] sheet, int day) => new()
    {
        id = (int)type, type = (int)type, name = name, bonus_list = sheet, get_info = new() { bonus_index = day, bonus_item = sheet[day - 1] },
    };

    private static Common.ItemData[] SheetOf(LoginGifts gifts, World world) =>
        [.. from day in world.Master.LoginGiftMasterAsset.ModelList where day.Gifts == gifts orderby day.Day select day.Reward.Item];
}
