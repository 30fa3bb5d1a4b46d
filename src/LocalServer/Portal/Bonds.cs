using Engine;
using BRIO;
using HeroineData = Quill.Network.Player.Answer.HeroineData;

namespace LocalServer;

/// <summary>The bonds of a player with the heroines, beside their levels.</summary>
[SavedAs("Bonds")]
public sealed class Bonds
{
    public List<Heart> hearts = [];

    public sealed class Heart
    {
        public int heroine_id;
        public int place; // where she receives the player; 0 is her own room
        public int gifts, favorites; // given so far
        public int lessons; // in which she practised, or which were hers
        public int recordings; // in which she had a role
        public List<Month> months = [];
        public List<int> muted = []; // what she shall not say at home
        public List<int> heard = []; // lines that the player has found since they were opened

        public int Points => months.Sum(static month => month.points);
        public int PointsIn(int month) => month == 0 ? Points : months.Find(own => own.at == month)?.points ?? 0;
    }

    /// <summary>Points of a month like 202604.</summary>
    public sealed class Month { public int at, points; }

    /// <summary>The bond with a heroine; nothing is kept of it until it is opened.</summary>
    public Heart Find(int heroine) => hearts.Find(heart => heart.heroine_id == heroine) ?? new() { heroine_id = heroine };

    /// <summary>The bond with a heroine, to be changed.</summary>
    public Heart Open(int heroine)
    {
        if (hearts.Find(heart => heart.heroine_id == heroine) is not { } heart)
            hearts.Add(heart = new() { heroine_id = heroine });
        return heart;
    }

    /// <param name="heroine">The heroine.</param>
    /// <param name="month">0 for all of them.</param>
    public int PointsFor(int heroine, int month) => Find(heroine).PointsIn(month);

    public static int MonthAt(World world)
    {
        var today = world.Now;
        return 100 * today.Year + today.Month;
    }

    /// <summary>The heroine whom a command is about.</summary>
    public static HeroineData Heroine(Call call, int id) =>
        call.Account.Get<Standing>().heroines.Find(heroine => heroine.id == id) ?? throw new Refusal(Refusal.BadInput, "声優が見つかりません");

    public void Count(int heroine, int month, int points)
    {
        var months = Open(heroine).months;
        if (months.Find(own => own.at == month) is not { } now)
            months.Add(now = new() { at = month });
        now.points += points;
    }

    /// <summary>Some weeks of gifts. The player has heard all that came with them but for one heroine.</summary>
    internal static void Advance(Account account, World world)
    {
        var (bonds, month) = (account.Get<Bonds>(), MonthAt(world));
        foreach (var heroine in account.Get<Standing>().heroines.Where(static heroine => heroine.bonds_exp > 0))
        {
            var heart = bonds.Open(heroine.id);
            (heart.gifts, heart.favorites) = (heroine.bonds_exp / 110, heroine.bonds_exp / 300);
            (heart.lessons, heart.recordings) = (heroine.bonds_level, heroine.bonds_level / 2);
            bonds.Count(heroine.id, month, heroine.bonds_exp);
            if (heroine.id != 4)
                heart.heard = [.. world.HomeLines.NewFor(heroine, heart)];
        }
    }
}

/// <summary>The rewards of bonds. Skill points are what the levels gave, less what the skills cost.</summary>
internal static class BondsRules
{
    public const int FirstRanking = 202604; // the month in which the agency opened
    private const int Heroines = 16; // the first gifts are liked by the heroines of their numbers
    private const int Letters = 100; // the letter to a heroine has her number and so much more

    /// <summary>The favourite food of each heroine, which all the others take too, and the letters to her, which nobody else gets.</summary>
    public static readonly Api.Portal.Answer.FavoriteMasterData[] Likes =
    [
        .. Enumerable.Range(1, Heroines).Select(static heroine => Like(heroine, heroine, PortalGiftFavoriteType.Generic)),
        .. Enumerable.Range(1, Heroines).Select(static heroine => Like(heroine, Letters + heroine, PortalGiftFavoriteType.Personal)),
    ];

    private static Api.Portal.Answer.FavoriteMasterData Like(int heroine, int gift, PortalGiftFavoriteType type) =>
        new() { item_id = gift, heroine_id = heroine, favorite_type = (int)type };

    /// <summary>The month that it is. A clock that was put back takes no ranking away.</summary>
    public static int LastRanking(World world) => Math.Max(FirstRanking, Bonds.MonthAt(world));

    public static Common.ItemData LetterTo(int heroine) => Some(ItemType.PortalGift, Letters + heroine, 1);

    /// <summary>Whether a gift is the heroine's favourite food.</summary>
    public static bool IsFavorite(int heroine, int gift) => gift == heroine;

    /// <summary>Whether a gift is a letter to somebody else.</summary>
    public static bool IsForAnother(int heroine, int gift) => gift is > Letters and <= Letters + Heroines && gift != Letters + heroine;

    public static int SkillPoints(HeroineData heroine, MasterAssets master)
    {
        var (rule, cost) = (master.BondsRule(), heroine.bonds_skill_list.Sum(skill => CostOf(skill.id, 0, skill.level, master)));
        return Math.Max(0, rule.SkillPoints + rule.MoreSkillPoints * (heroine.bonds_level - 1) - cost);
    }

    /// <summary>The points for a skill's levels above the first number up to the second.</summary>
    public static int CostOf(int skill, int from, int to, MasterAssets master)
    {
        var row = master.BondsSkill(skill);
        var costs = master.HeroineBondsSkillCostMasterAsset.ModelList.Where(cost => cost.Id == row.SkillCostId);
        return costs.Where(cost => cost.Level > from && cost.Level <= to).Sum(static cost => cost.CostPoint);
    }

    public static Common.ItemData RewardOf(int level, MasterAssets master) =>
        master.BondsRewardMasterAsset.ModelList.Get(row => row.Level == level).Reward.Item;
}
