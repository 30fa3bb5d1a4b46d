/*
 * Visits a local server's home day after day by moving its clock, and checks which login bonuses
 * each visit brings and that they reach the present box. Home is the visit: it grants what is due
 * and lists it, and a second call on the same day lists nothing. The constructor starts a server
 * and logs in, so each test has a world of its own, and the user code kept from there finds the
 * account in it.
 */
using BRIO;
using BRIO.Menu.LoginBonus;
using LocalServer;
using Xunit;
using Api = Quill.Network;

namespace Game.Tests.Rewards;

/// <summary>What the server grants for coming, and when.</summary>
public sealed class LoginBonusServerTests : IDisposable
{
    private const int Day = 24 * 3600;

    private readonly ServerRun run = new(welcome: Welcome.LoginBonus);

    private readonly long code;

    public LoginBonusServerTests() => code = long.Parse(run.LogIn().ResponseData.user_code);

    public void Dispose() => run.Dispose();

    private Api.Home.Answer Home() => run.Play(new Api.Home()).ResponseData;

    private DateTime Today => TimeManager.GetDateTimeFromUnixTime(run.World.Time).Date;

    [Fact]
    public void Each_kind_comes_on_its_occasion()
    {
        var seen = new List<(LoginBonusType Type, int Number, DateTime Day, Api.Home.Answer.LoginBonusData Bonus)>();
        // AddRange runs the lazy Select at once, while number and Today still belong to this
        // visit; the clock moves on after that.
        for (var number = 1; number <= 365; number++, run.World.TimeOffset += Day)
            seen.AddRange(Home().login_bonus_list.Select(bonus => ((LoginBonusType)bonus.type, number, Today, bonus)));

        var days = Of(LoginBonusType.Normal).Select(static one => one.Bonus.get_info.bonus_index);
        // The index goes round in sevens: visits 1 to 7 bring 1 to 7, and visit 8 brings 1 again.
        Assert.Equal(Enumerable.Range(0, 365).Select(static day => day % 7 + 1), days);
        Assert.Equal([10, 20, 30, 50, 100, 150, 200, 250, 300, 350], Of(LoginBonusType.Total).Select(static one => one.Number));
        Assert.All(Of(LoginBonusType.Simple), static one => Assert.Contains(one.Day.Day, new[] { 5, 25, 29 }));
        // Of a season's things every month brings one, with time to use it.
        Assert.Equal(12, Of(LoginBonusType.Simple).Count(static one => one.Day.Day == 5));
        Assert.All(Of(LoginBonusType.Simple).Where(static one => one.Day.Day == 5), one =>
        {
            var item = one.Bonus.get_info.bonus_item;
            var row = run.World.Master.ItemMasterAsset.ModelList.Single(row => ((int)row.Type, row.Id) == (item.type, item.id));
            // The item must last more than seven days from midnight of the day it is given, taken
            // at UTC+9.
            Assert.True(row.ExpireAt > new DateTimeOffset(one.Day, TimeSpan.FromHours(9)).ToUnixTimeSeconds() + 7 * Day);
        });
        Assert.All(Of(LoginBonusType.CountDown), static one => Assert.Matches("あと[123]日", one.Bonus.name));
        var birthdays = run.World.Master.HeroineMasterAsset.ModelList.Where(static heroine => !heroine.IsNpc)
            .Select(static heroine => (heroine.Id, heroine.BirthMonth, heroine.BirthDay));
        // The last three digits of the bonus id are the heroine's id, so an id that ends in 102
        // belongs to heroine 102. Both sides are sorted, for the visits come in calendar order and
        // the heroines do not.
        Assert.Equal(birthdays.Order(), Of(LoginBonusType.Birthday).Select(static one => (one.Bonus.id % 1000, one.Day.Month, one.Day.Day)).Order());
        Assert.Equal(Enumerable.Range(8, 7), Of(LoginBonusType.Scenario).Select(static one => one.Number));
        Assert.NotEmpty(Of(LoginBonusType.EventScenario));
        // Bonuses with the same end belong to one round, whichever of the two types they have.
        // Their indexes must count up from 1 without a gap: 1, 2, 3 for a round of three.
        Assert.All(Of(LoginBonusType.Event).Concat(Of(LoginBonusType.EventScenario)).GroupBy(static one => one.Bonus.end_at), static round =>
            Assert.Equal(Enumerable.Range(1, round.Count()), round.Select(static one => one.Bonus.get_info.bonus_index)));
        // Whoever comes daily was never away.
        Assert.Empty(Of(LoginBonusType.Comeback));

        IEnumerable<(LoginBonusType Type, int Number, DateTime Day, Api.Home.Answer.LoginBonusData Bonus)> Of(LoginBonusType type) =>
            seen.Where(one => one.Type == type);
    }

    [Fact]
    public void Who_was_away_for_two_weeks_is_welcomed_back_for_five_days()
    {
        Home();
        run.World.TimeOffset += 13 * Day;
        // Thirteen days are one too few; the fourteen that follow are counted from this visit.
        Assert.Equal(0, ComebackDay());
        run.World.TimeOffset += 14 * Day;
        foreach (var day in new[] { 1, 2, 3, 4, 5, 0 })
        {
            Assert.Equal(day, ComebackDay());
            // Three days pass between the visits, so the welcome moves on by visits and not by
            // days, and a short absence does not end it.
            run.World.TimeOffset += 3 * Day;
        }

        // The bonus index starts at 1, so 0 can stand for no welcome at all.
        int ComebackDay() => Array.Find(Home().login_bonus_list, static bonus => bonus.type == (int)LoginBonusType.Comeback)?.get_info.bonus_index ?? 0;
    }

    [Fact]
    public void A_monthly_pass_brings_something_on_thirty_days()
    {
        // Uses up today's visit before the pass is there, so that the count starts on the
        // following day.
        run.Play(new Api.Home());
        run.World.Accounts.Find(code)!.Get<PresentBox>().Put(new() { type = (int)ItemType.Pass, id = 1, quantity = 1 }, "", run.World.Time);
        // The pass takes effect when it is fetched from the box; last_id is the present just put
        // in.
        run.Play(new Api.PresentGet([run.World.Accounts.Find(code)!.Get<PresentBox>().last_id]));
        var days = 0;
        for (var day = 1; day <= 40; day++)
        {
            run.World.TimeOffset += Day;
            days += Home().login_bonus_list.Count(static bonus => bonus.type == (int)LoginBonusType.PurchaseLoginBonus);
        }
        // Forty visits with the pass bring thirty bonuses, so it runs out by itself.
        Assert.Equal(30, days);
    }

    [Fact]
    public void What_is_shown_lies_in_the_box_once()
    {
        var home = Home();
        Assert.NotEmpty(home.login_bonus_list);
        // Sorted on both sides, as the box need not keep the order of the list.
        Assert.Equal(home.login_bonus_list.Select(static bonus => bonus.get_info.bonus_item.id).Order(), InBox().Order());
        Assert.Empty(Home().login_bonus_list);
        Assert.Equal(home.login_bonus_list.Length, InBox().Length);

        // Chosen by their description, so that presents from elsewhere don't count.
        int[] InBox() => [.. run.Play(new Api.Present(1, 0, 0, [])).ResponseData.present_list
            .Where(static present => present.description.Contains("ログインボーナス")).Select(static present => present.item.id)];
    }
}
