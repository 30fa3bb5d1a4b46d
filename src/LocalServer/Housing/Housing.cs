namespace LocalServer;

/// <summary>Who is in the agency building, and in which clothes.</summary>
internal sealed class Housing() : Handler<Api.Housing.RequestBody>("housing")
{
    protected override Api.Housing.Answer Answer(Call call, Api.Housing.RequestBody asked)
    {
        var wardrobe = call.Account.Get<Wardrobe>();
        return new()
        {
            coin = call.Account.Get<Purse>().currency,
            heroine_list = [.. call.Account.Get<Standing>().heroines.Select(heroine => new Api.Housing.Answer.HeroineData
            {
                id = heroine.id, costume_id = wardrobe.WornBy(heroine.id), total_bonds_point = call.Account.Get<Bonds>().PointsFor(heroine.id, 0),
            })],
        };
    }
}
