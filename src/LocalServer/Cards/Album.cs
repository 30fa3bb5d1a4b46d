/*
 * Shows what the player has collected, cards and pictures of stories, and single cards in detail.
 * The two lists go through the whole master table and mark what is owned or read, so the client
 * also receives the entries that are still missing.
 */
namespace LocalServer;

internal sealed class AlbumCardList() : Handler("album/card_list")
{
    public override bool OnlyLooks => true;

    public override Api.AlbumCardList.Answer Answer(Call call)
    {
        // A player can own several cards of one row; a single one in bloom is enough to mark the
        // row as blooming.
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

/// <summary>The pictures of the stories that the player has read.</summary>
internal sealed class AlbumStillList() : Handler<Api.AlbumStillList.RequestBody>("album/still_list")
{
    public override bool OnlyLooks => true;

    protected override Api.AlbumStillList.Answer Answer(Call call, Api.AlbumStillList.RequestBody asked)
    {
        // Stories are saved by their address, while stills name only its last part: "a/b/c" is
        // compared as "c". The set makes the lookup for each still cheap.
        var read = call.Account.Get<StoryBook>().read.Select(static entry => System.IO.Path.GetFileName(entry.story)).ToHashSet();
        return new()
        {
            still_list = Array.ConvertAll(call.World.Master.StoryStillMasterAsset.ModelList, still => new Api.AlbumStillList.Answer.StillData
            {
                still_master_id = still.Id, is_acquisition = read.Contains(still.Story),
            }),
        };
    }
}

/// <summary>A card of the player's, or one that another manager shows.</summary>
internal sealed class CardDetail() : Handler<Api.CardDetail.RequestBody>("card/detail")
{
    public override bool OnlyLooks => true;

    /// <summary>
    /// The code is compared as text with the player's own number. For anybody else only the cards
    /// in their guest list can be found, and the refusal belongs to that branch alone.
    /// </summary>
    protected override Api.CardDetail.Answer Answer(Call call, Api.CardDetail.RequestBody asked) => new()
    {
        card = asked.user_code == $"{call.Account.Id}" ? call.Account.Get<CardBox>().Find(asked.card_id)
            : Array.Find(Managers.Find(call, asked.user_code).Detail(call).guest_card_list, card => card.id == asked.card_id)
            ?? throw new Refusal(NetworkResultCode.CardNotHave, "カードが見つかりません"),
    };
}
