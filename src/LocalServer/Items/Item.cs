namespace LocalServer;

internal sealed class Item() : Handler("item")
{
    public override bool OnlyLooks => true;

    public override Api.Item.Answer Answer(Call call) => new() { item_list = call.Account.Get<Purse>().AllItems };
}
