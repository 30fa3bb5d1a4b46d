namespace LocalServer;

internal sealed class Home() : Handler("home")
{
    public override bool OnlyLooks => true;

    public override Api.Home.Answer Answer(Call call)
    {
        var (standing, purse, box) = (call.Account.Get<Standing>(), call.Account.Get<Purse>(), call.Account.Get<CardBox>());
        return new()
        {
            player = new()
            {
                stamina_list = purse.StaminasAt(call.World.Time),
                charge_gem = purse.charge_gem,
                free_gem = purse.free_gem,
                rank = standing.rank,
                exp = standing.exp,
                next_exp = standing.NextExp,
                currency = purse.currency,
            },
            home_deck = box.home_deck,
            home_heroine_deck_list = [.. box.home_heroine_decks],
            contents_unlock = new()
            {
                is_unlock_recording = standing.unlocked.is_unlock_recording,
                is_unlock_showing = standing.unlocked.is_unlock_showing,
                is_unlock_credit = standing.unlocked.is_unlock_credit,
                is_unlock_gradefes = standing.unlocked.is_unlock_gradefes,
            },
        };
    }
}
