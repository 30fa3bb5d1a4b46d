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

    /// <summary>Counts the days on which a player of some weeks has come. The event's sheet still lacks a stamp.</summary>
    public void Advance(int days, World world)
    {
        login_days = days;
        if (HeldFair(world) is not { } round)
            return;
        var passed = (int)((World.StartOf(world.Day) - round.StartAt) / Round.SecondsOfDay);
        (event_end, event_days) = (round.EndAt, Math.Clamp(passed, 0, Math.Min(days, SheetOf(LoginGifts.Event, world).Length - 1)));
    }

    /// <summary>Gives the bonuses of the day, once. They wait in the box already when the player sees them.</summary>
    public LoginBonusData[] GiveLoginBonus(Call call)
    {
        var world = call.World;
        if (!world.Welcome.HasFlag(Welcome.LoginBonus) || last_day == world.Day)
            return [];
        var isAll = world.Welcome.HasFlag(Welcome.AtOnce);
        var isBack = isAll || last_day > 0 && world.Day - last_day >= Fortnight;
        (last_day, login_days) = (world.Day, login_days + 1);
        var week = SheetOf(LoginGifts.Week, world);
        LoginBonusData[] bonuses =
        [
            .. Comeback(isBack, world),
            Sheet(LoginBonusType.Normal, "ログインボーナス", week, (login_days - 1) % week.Length + 1),
            .. SecondWeek(world, login_days - week.Length),
            .. Total(world, isAll),
            .. Birthdays(world, isAll),
            .. Event(world),
            .. OfPass(world),
            .. Season(world, isAll),
            .. CountDown(world, isAll),
            .. Treats(world, isAll),
        ];
        foreach (var bonus in bonuses)
        {
            var reason = bonus.type == (int)LoginBonusType.Normal ? $"ログインボーナス {login_days}日目" : bonus.name;
            var days = bonus.type == (int)LoginBonusType.Simple ? DaysToTake : 0;
            bonus.total_login_days = login_days;
            call.Account.Get<PresentBox>().Put(bonus.get_info.bonus_item, reason, world.Time, days);
        }
        return bonuses;
    }

    /// <summary>Something small on certain days of the month.</summary>
    private static IEnumerable<LoginBonusData> Treats(World world, bool isAll) =>
        world.Master.LoginTreatMasterAsset.ModelList.Where(treat => isAll || treat.Day == world.Now.Day).Select(treat =>
        {
            var bonus = Single(LoginBonusType.Simple, treat.Name, treat.Reward.Item);
            (bonus.banner, bonus.layout_id) = (Pictures.Banner(world, $"login_{treat.Picture}"), treat.Layout);
            return bonus;
        });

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

    /// <summary>Gems on round days, the more the later.</summary>
    private LoginBonusData[] Total(World world, bool isAll)
    {
        var isRound = login_days is 10 or 20 or 30 || login_days % 50 == 0;
        var gems = Some(ItemType.Gem, 1, world.Master.LoginRule().GemsForDay * login_days);
        return isAll || isRound ? [Single(LoginBonusType.Total, $"通算ログイン{login_days}日", gems)] : [];
    }

    /// <summary>Begins on the day of the return, and goes on whenever the player comes.</summary>
    private LoginBonusData[] Comeback(bool isBack, World world)
    {
        var sheet = SheetOf(LoginGifts.Return, world);
        comeback_days = isBack ? 1 : comeback_days == 0 || comeback_days == sheet.Length ? 0 : comeback_days + 1;
        return comeback_days == 0 ? [] : [Sheet(LoginBonusType.Comeback, "おかえりなさいボーナス", sheet, comeback_days)];
    }

    private static IEnumerable<LoginBonusData> Birthdays(World world, bool isAll)
    {
        var today = (world.Now.Month, world.Now.Day);
        var heroines = Array.FindAll(world.Master.HeroineMasterAsset.ModelList, static heroine => !heroine.IsNpc);
        var celebrated = isAll ? heroines[..1] : Array.FindAll(heroines, heroine => (heroine.BirthMonth, heroine.BirthDay) == today);
        return celebrated.Select(heroine =>
        {
            var gifts = Some(ItemType.PortalGift, heroine.Id, world.Master.LoginRule().BirthdayGifts);
            var bonus = Single(LoginBonusType.Birthday, $"{heroine.FullName}の誕生日", gifts);
            bonus.id = Birthday + heroine.Id;
            return bonus;
        });
    }

    private static Round? HeldFair(World world) => Array.Find(world.Events, round => round.IsFair && round.IsHeld(world));

    /// <summary>Whether the player has had the login bonus of an event, which says that it is on.</summary>
    internal bool HasStampOf(Round round) => round.IsFair && event_end == round.EndAt && event_days > 0;

    /// <summary>A sheet of its own for the event of points that ends next. A short event has no places that nobody could reach.</summary>
    private LoginBonusData[] Event(World world)
    {
        if (HeldFair(world) is not { Row: var held } round)
            return [];
        if (event_end != round.EndAt)
            (event_end, event_days) = (round.EndAt, 0);
        var days = (int)((round.EndAt - round.StartAt) / Round.SecondsOfDay);
        Common.ItemData[] sheet = [.. SheetOf(LoginGifts.Event, world).Take(days)];
        if (event_days == sheet.Length)
            return [];
        var type = HasStory(world, held.Id) ? LoginBonusType.EventScenario : LoginBonusType.Event;
        var bonus = Sheet(type, $"「{held.Name}」ログインボーナス", sheet, ++event_days);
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
    private static IEnumerable<LoginBonusData> Season(World world, bool isAll)
    {
        const int day = 5;
        var type = world.Now.Month % 2 == 0 ? ItemType.StaminaRecovery : ItemType.CoinGet;
        var lasting = world.Master.ItemMasterAsset.ModelList.Where(row => row.Type == type && row.ExpireAt > world.Time);
        if (!isAll && world.Now.Day != day || lasting.MinBy(static row => row.ExpireAt) is not { } next)
            return [];
        var bonus = Single(LoginBonusType.Simple, "季節のおすそわけ", Some(type, next.Id, world.Master.LoginRule().SeasonGifts));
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
        var bonus = Single(LoginBonusType.CountDown, $"「{next.Row.Name}」まで、あと{left}日", world.Master.LoginRule().CountDown.Item);
        (bonus.banner, bonus.layout_id) = (Pictures.Banner(world, $"login_countdown_{Math.Min(left, days)}"), 2);
        return [bonus];
    }

    /// <summary>Whether the event has a first story that everybody may read: the first day of the sheet opens with it.</summary>
    private static bool HasStory(World world, int held)
    {
        var stories = Array.Find(world.Master.StoryEventManagerMasterAsset.ModelList, stories => stories.EventId == held);
        var first = Array.Find(world.Master.StoryEventMasterAsset.ModelList, story => story.Id == stories?.Id);
        return first is { UnlockPoint: 0 } && Content.Has(world, first.Address.AssetPath);
    }

    private static LoginBonusData Single(LoginBonusType type, string name, Common.ItemData item) => Sheet(type, name, [item], 1);

    private static LoginBonusData Sheet(LoginBonusType type, string name, Common.ItemData[] sheet, int day) => new()
    {
        id = (int)type, type = (int)type, name = name, bonus_list = sheet, get_info = new() { bonus_index = day, bonus_item = sheet[day - 1] },
    };

    private static Common.ItemData[] SheetOf(LoginGifts gifts, World world) =>
        [.. from day in world.Master.LoginGiftMasterAsset.ModelList where day.Gifts == gifts orderby day.Day select day.Reward.Item];
}
