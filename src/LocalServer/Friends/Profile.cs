/*
 * Keeps the texts and the card layout with which a player presents themselves, and answers the
 * commands that show and change them. Texts sent by the player go through Profile.Read, which
 * gives back the text to store or throws before anything is assigned. The name is stored in
 * Standing, and the figures of the profile are gathered from Career, Titles and MissionBook.
 */
using Engine;
using BRIO;
using BRIO.Menu.Mission;

namespace LocalServer;

/// <summary>The profile with which a player presents themselves.</summary>
[SavedAs("Introduction")]
public sealed class Introduction
{
    public string greeting = "よろしくおねがいします！", comment = "いい声、おとどけします。";
    /// <summary>
    /// The defaults lie within what BusinesscardUpdate accepts: 0 to 10,000 for the position, 1,000
    /// to 20,000 for the scale, and 1 or 2 for the layout.
    /// </summary>
    public int x = 5000, y = 6000, scale = 8500, layout = 1;
}

internal sealed class Profile() : Handler("profile")
{
    public override Api.Profile.Answer Answer(Call call)
    {
        // Update comes first so that has_new_degree below also counts titles earned since the last
        // look.
        call.Account.Get<Titles>().Update(call);
        var detail = Career.Detail(call);
        // Without a page of the Total kind the count falls back to 1.
        var days = call.Account.Get<MissionBook>().pages.Find(static page => page.kind == (int)MissionType.Total)?.Done(Deed.Come) ?? 1;
        return new()
        {
            player_name = call.Account.Get<Standing>().name, greeting = detail.player_message, degree_list = detail.degree_list,
            card_count = detail.card_count, card_scenario_count = detail.card_scenario_count, link_skill_count = detail.link_skill_count,
            recording_count = detail.recording_count, showing_count = detail.showing_count, degree_count = detail.degree_count,
            start_at = call.Account.Get<Career>().started_at, play_count = days, has_new_degree = call.Account.Get<Titles>().HasNew,
        };
    }

    /// <summary>A text as players may write it. Nobody may pass for the staff, or lead others out of the game.</summary>
    public static string Read(string wanted, int max, NetworkResultCode refusal)
    {
        // The tests below run on what CheckNgCharAndName returns, not on the text as sent. If
        // nothing is left of it, it is refused too.
        var text = UserModelManager.CheckNgCharAndName(wanted, max);
        // A word counts anywhere in the text and in any letter case, so "HTTPS" is refused because
        // of "http".
        string[] banned = ["運営", "公式", "http", "www."];
        return text.Length > 0 && !Array.Exists(banned, word => text.Contains(word, StringComparison.OrdinalIgnoreCase)) ? text
            : throw new Refusal(refusal, "使えない文字か言葉が入っています。\n「運営」「公式」やアドレスは、さけてください。");
    }
}

internal sealed class ProfileRename() : Handler<Api.ProfileRename.RequestBody>("profile/rename")
{
    /// <summary>
    /// The chained assignment stores and answers the same checked text, which may differ from the
    /// one asked for.
    /// </summary>
    protected override Api.ProfileRename.Answer Answer(Call call, Api.ProfileRename.RequestBody asked) => new()
    {
        player_name = call.Account.Get<Standing>().name = Profile.Read(asked.player_name, UserModelManager.UserNameMax, NetworkResultCode.ProfileNameNgCheck),
    };
}

internal sealed class ProfileGreetingUpdate() : Handler<Api.ProfileGreetingUpdate.RequestBody>("profile/greeting_update")
{
    protected override Api.ProfileGreetingUpdate.Answer Answer(Call call, Api.ProfileGreetingUpdate.RequestBody asked)
    {
        var greeting = Profile.Read(asked.greeting, UserModelManager.UserMessageMax, NetworkResultCode.ProfileIntroductionNgCheck);
        return new() { greeting = call.Account.Get<Introduction>().greeting = greeting };
    }
}

internal sealed class Businesscard() : Handler("businesscard")
{
    public override bool OnlyLooks => true;

    public override Api.Businesscard.Answer Answer(Call call)
    {
        var card = call.Account.Get<Introduction>();
        return new()
        {
            card_position_x = card.x, card_position_y = card.y, card_scale = card.scale, comment = card.comment, layout_type = card.layout,
            degree_list = call.Account.Get<Titles>().Worn(call), grade = call.Account.Get<Career>().grade,
        };
    }
}

internal sealed class BusinesscardUpdate() : Handler<Api.BusinesscardUpdate.RequestBody>("businesscard/update")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.BusinesscardUpdate.RequestBody asked)
    {
        var card = call.Account.Get<Introduction>();
        // The comment goes first because it alone can be refused, and the card then stays as it
        // was. Numbers are pulled into range instead: an x of 12,000 is stored as 10,000, and a
        // layout other than 2 becomes 1.
        card.comment = Profile.Read(asked.comment, UserModelManager.BusinessCardMessageMax, NetworkResultCode.ProfileIntroductionNgCheck);
        (card.x, card.y) = (Math.Clamp(asked.card_position_x, 0, 10_000), Math.Clamp(asked.card_position_y, 0, 10_000));
        (card.scale, card.layout) = (Math.Clamp(asked.card_scale, 1000, 20_000), asked.layout_type == 2 ? 2 : 1);
        return null;
    }
}
