/*
 * Drives the player's requests for selling cards, recovering stamina, finishing a manual and
 * loading a player. In most tests a request is started without being awaited, so the test can look
 * at what was sent through Sent, answer it with Succeed or Fail, and let frames run before it
 * checks the user data. The checks depend on that order, since the answer reaches the models while
 * the frames run. Loading a whole player is tested against a ServerRun instead, and preloading a
 * manual's pages needs no answer.
 */
using BRIO;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Data;

public sealed class UserRequestTests : PlayerTest
{
    private CardSellResultItemModel[]? sold;

    /// <summary>
    /// Returns to the test at the first await and stores the result in sold once the sale is
    /// answered. A NetworkException leaves sold as it was, which is how the test tells a failed
    /// sale from a completed one.
    /// </summary>
    private async void Follow(Task<CardSellResultItemModel[]> sale)
    {
        try
        {
            sold = await sale;
        }
        catch (NetworkException)
        {
            // Nothing was sold.
        }
    }

    /// <summary>
    /// Gives the player a card whose spare copies carry the ids in copies; those ids are what a
    /// sale sends.
    /// </summary>
    private static CardModel Own(long id, int masterId, params long[] copies)
    {
        var data = Card(id, masterId);
        data.reserve_card_ids = copies;
        return User.AddCard(data);
    }

    [Fact]
    public void Copies_of_a_card_are_sold_for_coins_and_items()
    {
        var card = Own(1, 103, 11, 12, 13);
        User.SetItemQuantity(ItemTypeId.CurrencyCoin, 100);

        // Two of three copies are sold, so the first two ids, 11 and 12, are sent. After the
        // failure the card must still count 3 copies, because they are taken away on success and
        // not when sending.
        Follow(User.RequestCardSell(card, 2));
        Assert.Equal([11, 12], Sent<CardSell>().Request.card_ids);
        Fail();
        Run.Frames(2);
        Assert.Equal((3, null), (card.ReserveCount, sold));

        Follow(User.RequestCardSell(card, 2));
        Succeed("""{"item_list":[{"type":1,"id":1,"quantity":1100},{"type":8,"id":1,"quantity":4}],"present_count":6}""");
        Run.Frames(2);
        Assert.Equal([13], card.GetReserveCardIdList(-1));
        (ItemTypeId, int, int)[] amounts = [(ItemTypeId.CurrencyCoin, 100, 1100), (ItemTypeId.MemoryNote, 0, 0)];
        // Coins go from 100 to 1100 as answered. Memory notes get a line too, from 0 to 0,
        // although the answer does not mention them.
        Assert.Equal(amounts, sold!.Select(static line => (line.Item.TypeId, line.Before, line.After)));
        // The type 8 item has no line in the result, yet its quantity is stored with the player.
        Assert.Equal((4, 6), (User.GetItem(ItemType.CardExp, 1).Quantity, User.PresentCount));
    }

    [Fact]
    public void All_copies_of_some_cards_are_sold_together()
    {
        CardModel[] cards = [Own(1, 103, 11, 12), Own(2, 203, 21), Own(3, 301, 31), Own(4, 401, 41)];
        User.SetPresentCount(2);

        // These are master ids in descending order, but the copies go out as 11, 12, 21, 31. The
        // card with master id 401 is not named and keeps its copy.
        Follow(User.RequestCardSell([301, 203, 103]));
        Assert.Equal([11, 12, 21, 31], Sent<CardSell>().Request.card_ids);
        Succeed("""{"present_count":6}""");
        Run.Frames(2);

        Assert.Equal([0, 0, 0, 1], cards.Select(static card => card.ReserveCount));
        Assert.Equal([ItemTypeId.CurrencyCoin, ItemTypeId.MemoryNote], sold!.Select(static line => line.Item.TypeId));
        // The answered 6 is not taken over here, unlike in the sale of a single card, whose answer
        // also carried an item list.
        Assert.Equal(2, User.PresentCount);
    }

    [Fact]
    public void Stamina_is_paid_for_with_items_or_last_of_all_with_gems()
    {
        User.UpdateStamina(new Common.StaminaData { type = 1, current = 10 });
        StaminaRecoveryItemModel[] ways = [];
        _ = Ask();
        Succeed("""{"recovery_item_list":[{"item":{"type":6,"id":1,"quantity":3}},{"item":{"type":6,"id":2,"quantity":1}}]}""");
        Run.Frames(2);
        (ItemTypeId, int)[] costs = [(ItemTypeId.StaminaLP50, 1), (ItemTypeId.StaminaLP100, 1), (ItemTypeId.GemTotal, 50)];
        Assert.Equal(costs, ways.Select(static way => (way.Item.TypeId, way.CunsumeCount)));
        Assert.False(ways[2].IsItemQuantity);

        var stamina = User.GetStamina(StaminaType.Lesson)!;
        // An item is passed along even though gems pay. The request must then carry 0 and 0, and
        // the item must keep its quantity of 3.
        _ = User.RequestStaminaRecovery(stamina, StaminaRecoveryCostType.Gem, ways[0].Item, 1);
        Assert.Equal((0, 0), (Sent<PlayerStaminaRecovery>().Request.item_type, Sent<PlayerStaminaRecovery>().Request.item_id));
        Succeed("""{"stamina":{"type":1,"current":70},"free_gem":8}""");
        Run.Frames(2);
        Assert.Equal((70, 8, 3), (stamina.Current, ways[2].Item.Quantity, ways[0].Item.Quantity));

        _ = User.RequestStaminaRecovery(stamina, StaminaRecoveryCostType.Item, ways[0].Item, 2);
        Assert.Equal((6, 1), (Sent<PlayerStaminaRecovery>().Request.item_type, Sent<PlayerStaminaRecovery>().Request.item_id));
        Succeed("""{"stamina":{"type":1,"current":110},"free_gem":8,"update_item":{"type":6,"id":1,"quantity":1}}""");
        Run.Frames(2);
        // The ways fetched at the beginning show the new quantity, 3 down to 1, without being
        // asked for again.
        Assert.Equal((110, 1), (stamina.Current, ways[0].Item.Quantity));

        async Task Ask() => ways = await User.RequestRecoveryItemList(StaminaType.Lesson);
    }

    [Fact]
    public void Reading_about_recordings_ends_the_guide_to_them()
    {
        User.SetPlayerData(new Player.Answer
        {
            master = ServerValues,
            navigation_id_list = [2, 2],
            contents_unlock = new() { is_unlock_recording = true },
            manual_list = [new() { id = 101, image_list = [new(), new()] }, new() { id = 100, is_reading = true }],
        });
        var manual = User.ManualList[0];

        // One call sends two requests in turn, first the manual and then the guide. The task
        // therefore stays open after the first answer, though the manual already counts as read.
        var told = manual.RequestCompleted();
        Assert.True(Sent<PlayerManualCompleted>().IsForceRetry);
        Succeed();
        Run.Frames(2);
        Assert.Equal((false, true), (told.IsCompleted, manual.IsReading));
        Assert.Equal(2, Sent<PlayerNavigationCompleted>().Request.navigation_id);
        Succeed();
        Run.Frames(2);
        // The guide was listed twice as 2, and completing it takes away one entry.
        Assert.Equal((true, 1), (told.IsCompletedSuccessfully, User.NavigationList.Count));

        // Neither a manual already read nor one read before the tutorial has ended sends anything;
        // both tasks are complete at once.
        var again = manual.RequestCompleted();
        GameModel.IsTutorialEnd = false;
        var beginner = new ManualModel(new() { id = 101 }, isForceReading: false).RequestCompleted();
        Assert.Empty(Waiting);
        Assert.True(again.IsCompletedSuccessfully && beginner.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_new_player_can_be_known_whole()
    {
        using var server = new ServerRun();
        // Client and server share the same master data here, and it is set up before the player is
        // requested.
        Master.Setup(server.World.Master);
        server.LogIn();
        Playing.Await(server.Run, User.RequestPlayer());

        Assert.NotEmpty(User.CardList);
        Assert.Contains(User.LessonDeckList, static deck => deck.IsMain && deck.IsPossible);
        Assert.Contains(User.RecordingDeckList, static deck => deck.IsPossible);
        Assert.All([StaminaType.Lesson, StaminaType.Recoding], static type => Assert.InRange(User.GetStamina(type)!.RecoveryMax, 1, 999));
        Assert.False(User.IsNeedNavigationAny());
    }

    [Fact]
    public void A_manual_is_ready_in_the_frame_after_its_last_page()
    {
        var ready = 0;
        // The callback must not run inside Preload itself. Counting the calls also shows that two
        // pages lead to one call and not to one for each page.
        new ManualModel(new() { image_list = [new(), new()] }, false).Preload(() => ready++);
        Assert.Equal(0, ready);
        Run.Frames(3);
        Assert.Equal(1, ready);
    }
}
