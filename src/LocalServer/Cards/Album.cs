namespace LocalServer;

internal sealed class AlbumCardList() : Handler("album/card_list")
{
    public override bool OnlyLooks => true;

    public override Api.AlbumCardList.Answer Answer(Call call)
    {
        var own = call.Account.Get<CardBox>().cards;
        return new()
        {
            card_list = Array.ConvertAll(call.World.Master.CardMasterAsset.ModelList, row => new Api.AlbumCardList.Answer.CardData
            {
                card_master_id = row.Id, is_acquisition = own.Exists(card => card.master_id == row.Id),
                is_blooming = own.Exists(card => card.master_id == row.Id && card.is_blooming),
            }),
        };
    }
}
