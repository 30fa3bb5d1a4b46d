/*
 * Follows card enhancement in the tutorial, with the test answering each request in the server's
 * place. The order is fixed: a request is made, Sent checks its type, Succeed answers it, and two
 * frames let the model take the answer in.
 */
using BRIO;
using BRIO.Menu.Card;
using Game.Tests.Data;
using Quill.Network;
using Xunit;

namespace Game.Tests.Cards;

public sealed class CardEnhanceModelTests : PlayerTest
{
    private static readonly ItemTypeId Book = ItemModel.CreateTypeId(ItemType.CardExp, 1);

    private static CardEnhanceModel Model => CardEnhanceModel.Instance;

    [Fact]
    public void The_tutorial_only_trains_and_takes_all_it_gave()
    {
        GameModel.IsTutorialEnd = false;
        var card = User.AddCard(Card(1, 103));
        _ = Model.RequestCardInfo(card);
        Sent<TutorialEnhanceInfo>();
        Succeed("""{"item_list":[{"type":8,"id":1,"quantity":3}]}""");
        Run.Frames(2);
        Assert.True(Model is { Stepup: null, Overlimit: null, Skill: null, Training: not null });

        var training = Model.Training!.RequestTraining([new ItemModel(Book, 1)], false);
        Sent<TutorialTraining>();
        Succeed("""{"card":{"id":1,"master_id":103,"level":4,"exp":30}}""");
        Run.Frames(2);
        // One of the three books was offered and the answer names no items, yet none is left: the
        // tutorial uses up its whole gift.
        Assert.Equal((true, 4, 0), (training.IsCompletedSuccessfully, card.Level, User.GetItem(Book).Quantity));
    }
}
