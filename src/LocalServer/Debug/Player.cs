/*
 * Debug commands that write straight into a player's saved parts or into the world's clock. A
 * handler reads its values from the Call, changes what Account.Get returns in place, and answers
 * null or a short reply. For bonds and links the experience is clamped to the master table first
 * and the level is then counted from it, so that the two agree. The copy commands belong together:
 * the list hands out the numbers that the other accepts.
 */
using BRIO;

namespace LocalServer;

internal sealed class DebugBondsPoint() : Handler("debug/bonds_point")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        var (id, levels) = (call["heroine_id"].GetInt32(), call.World.Master.HeroineBondsLevelMasterAsset.ModelList);
        var heroine = call.Account.Get<Standing>().heroines.Find(heroine => heroine.id == id) ?? throw new Refusal(Refusal.BadInput, "ヒロインが見つかりません");
        // The last row's NextExp is the ceiling, so rows have to stand in rising order. A negative
        // add_point lowers the total, though not below 0.
        heroine.bonds_exp = Math.Clamp(heroine.bonds_exp + call["add_point"].GetInt32(), 0, levels[^1].NextExp);
        // Last throws when no row matches, so the table needs a row that 0 experience already
        // reaches.
        heroine.bonds_level = levels.Last(level => level.NextExp <= heroine.bonds_exp).Level;
        return null;
    }
}

/// <summary>Experience beside whole levels, as lessons bring it.</summary>
internal sealed class DebugLinkBonus() : Handler<Api.DebugLinkBonus.RequestBody>("debug/link_bonus")
{
    protected override Api.DebugLinkBonus.Answer Answer(Call call, Api.DebugLinkBonus.RequestBody asked)
    {
        var link = Raise(call, asked.link_bonus_id, asked.add_level, asked.add_exp);
        return new() { fuga = $"Lv.{link.level} ({link.exp})" };
    }

    public static Common.LinkBonusData Raise(Call call, int id, int levels, int more)
    {
        var master = call.World.Master;
        var link = call.Account.Get<CardBox>().link_bonuses.Find(link => link.id == id) ?? throw new Refusal(Refusal.BadInput, "リンクボーナスが見つかりません");
        var table = master.Link(id).ExpTableId;
        var needed = master.LinkBonusExpMasterAsset.ModelList.Get(row => row.Id == table).NeedExpList;
        var level = Math.Clamp(link.level + levels, 0, needed.Length);
        // An entry of NeedExpList is the total at which a level begins, and level 0 begins at 0. A
        // changed level starts from its own total, an unchanged one keeps what was earned. With
        // needs 100, 300, 600 and a link at level 1 with 150, one level and 50 more give 300 + 50
        // = 350, level 2; no level and 50 more give 200, still level 1.
        var exp = level == link.level ? link.exp : level == 0 ? 0 : needed[level - 1];
        link.exp = Math.Clamp(exp + more, 0, needed[^1]);
        link.level = needed.Count(need => need <= link.exp);
        return link;
    }
}

/// <summary>Links have two names.</summary>
internal sealed class DebugLinkSkill() : Handler<Api.DebugLinkSkill.RequestBody>("debug/link_skill")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.DebugLinkSkill.RequestBody asked)
    {
        DebugLinkBonus.Raise(call, asked.link_skill_id, asked.add_level, asked.add_exp);
        return null;
    }
}

/// <summary>The next stamp is the one after so many days.</summary>
internal sealed class DebugLoginDays() : Handler("debug/login_days")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        var welcomed = call.Account.Get<Welcomed>();
        (welcomed.login_days, welcomed.last_day) = (Math.Max(0, call["login_days"].GetInt32()), 0);
        return null;
    }
}

internal sealed class DebugCopyUserList() : Handler("debug/copy_user_list")
{
    public override bool OnlyLooks => true;

    public override Api.DebugCopyUserList.Answer Answer(Call call) => new()
    {
        timestamp = call.World.Time,
        user_list = Array.ConvertAll(Enum.GetValues<SampleAccount>(), static sample => new Api.DebugCopyUserList.Answer.UserData
        {
            copy_id = (int)sample + 1, name = $"{sample}",
        }),
    };
}

internal sealed class DebugCopyUser() : Handler("debug/copy_user")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        // Numbers start at 1 in the list, so copy_id 1 is the sample whose value is 0.
        var sample = (SampleAccount)(call["copy_id"].GetInt32() - 1);
        if (!Enum.IsDefined(sample))
            throw new Refusal(Refusal.BadInput, "このデータはありません");
        var account = call.Account;
        // The sample has been checked by now, so a wrong number erases nothing. Equip and Advance
        // have to follow the reset, which would wipe their work.
        account.ResetAllBut<Login>();
        NewPlayer.Equip(account, call.World);
        Samples.Advance(account, call.World, sample);
        return null;
    }
}

/// <summary>Puts the whole world ahead of its clock, or back.</summary>
internal sealed class DebugTimeOffset() : Handler("debug/time_offset")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        // The offset replaces the former one, so zeros bring the world back to its clock. 1 day, 2
        // hours and 30 minutes make 26 * 3600 + 1800 = 95400 seconds.
        call.World.TimeOffset = (call["offset_days"].GetInt32() * 24L + call["offset_time"].GetInt32()) * 3600 + call["offset_minutes"].GetInt32() * 60L;
        return null;
    }
}
