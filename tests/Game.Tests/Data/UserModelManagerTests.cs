/*
 * Checks how UserModelManager takes in the server's answers and keeps the parts of the player's
 * data consistent. Most tests load a full answer, send a smaller one on top and look at what has
 * changed and what has stayed. An answer does not simply replace everything: missing or unknown
 * parts may be skipped, and objects handed out earlier are updated in place. The tables and the
 * manager come from PlayerTest.
 */
using BRIO;
using Quill.Network;
using Xunit;

namespace Game.Tests.Data;

public sealed class UserModelManagerTests : PlayerTest
{
    private static Common.ItemData Some(ItemType type, int id, int quantity) => new() { type = (int)type, id = id, quantity = quantity };
    private static int Held(ItemTypeId item) => User.GetItem(item).Quantity;

    [Fact]
    public void All_gems_are_always_the_sum()
    {
        User.SetTotalGem(5, 7);
        Assert.Equal((5, 7, 12), (Held(ItemTypeId.GemCharge), Held(ItemTypeId.GemFree), Held(ItemTypeId.GemTotal)));
        // Gem 1 is the free kind, and the quantity replaces the old one: 5 + 3 = 8.
        User.SetItemData(Some(ItemType.Gem, 1, 3));
        Assert.Equal(8, Held(ItemTypeId.GemTotal));
        // The total is computed and cannot be set, so the 100 is ignored.
        User.SetItemData(Some(ItemType.Gem, 3, 100));
        Assert.Equal(8, Held(ItemTypeId.GemTotal));
    }

    [Fact]
    public void A_song_is_no_item_of_the_player_unless_a_grant_lists_it()
    {
        // The caller gets a model with the quantity to show, but nothing is stored.
        Assert.Equal(4, User.SetItemData(Some(ItemType.Music, 1, 4))!.Quantity);
        Assert.Equal(0, User.GetItem(ItemType.Music, 1).Quantity);
        Assert.Null(User.SetItemData(Some(0, 1, 4)));

        User.Release();
        User.AddCard(Card(1, 101));
        var grant = new Common.ItemGetResultData.PlayerData
        {
            free_gem = 3, currency = 20, friend_point = 30, stamina_list = [new() { type = 1, current = 9 }],
            add_card_list = [Card(2, 101, 700)], item_list = [Some(ItemType.Music, 1, 1), Some(ItemType.MemoryNote, 1, 2)],
        };
        // This must be asked before the grant is taken in, for it compares with what the player
        // holds now. Gems and coins are not listed, as they come outside the item list.
        Assert.Equal([ItemType.Card, ItemType.Music, ItemType.MemoryNote], User.CheckNewItemType(grant));
        // Only the rows of item_list come back, in their order. The coins, gems and stamina of the
        // grant are stored without being returned.
        Assert.Equal([1, 2], User.SetItemGetResult(grant).Select(static item => item!.Quantity));
        Assert.Equal((1, 3, 20, 30, 9), (Held(ItemModel.CreateTypeId(ItemType.Music, 1)), Held(ItemTypeId.GemTotal), Held(ItemTypeId.CurrencyCoin),
            Held(ItemTypeId.CurrencyFriend), User.GetStamina(StaminaType.Lesson)!.Current));
        // A further copy of a card goes into the one that is there.
        Assert.Equal((1, 700), (User.CardCount, User.CardList[0].Parameter.Voice));
        Assert.Empty(User.CheckNewItemType(new() { item_list = [Some(ItemType.Music, 1, 1)] }));
    }

    /// <summary>
    /// Spaces at the start go, the wide Japanese one included, and so do symbols such as the sun.
    /// Spaces inside and at the end stay. What is longer than the limit is cut, so eleven letters
    /// become ten.
    /// </summary>
    [Theory]
    [InlineData("　 abc☀", 10, "abc")]
    [InlineData("abcdefghijk", 10, "abcdefghij")]
    [InlineData("🎀 声 優 ", 10, "声 優 ")]
    [InlineData("　", 10, "")]
    public void Written_texts_are_cleaned(string text, int max, string expected) => Assert.Equal(expected, UserModelManager.CheckNgCharAndName(text, max));

    /// <summary>
    /// Built anew at each use, so a test can change one answer without touching the next. Card 3
    /// has a master id that the tables do not hold, and deck 8 refers to it on purpose.
    /// </summary>
    private static Player.Answer Everything => new()
    {
        master = ServerValues,
        player = new()
        {
            rank = 5, exp = 30, next_exp = 120, currency = 100, free_gem = 2, charge_gem = 1, card_limit = 200,
            stamina_list = [new() { type = 1, current = 50 }],
        },
        card_list = [Card(1, 101), Card(2, 201), Card(3, 99999)],
        heroine_list = [new() { id = 1, bonds_level = 4 }],
        lesson_deck_list = [new() { id = 8, card_ids = [1, 3] }],
        home_deck = new() { card_ids = [2] },
        home_heroine_deck_list = [new() { id = 1 }, new() { id = 2, is_main = true }],
        link_bonus_list = [new() { id = 1 }, new() { id = 2 }],
        navigation_id_list = [1, 2],
        music_list = [new() { slot_id = 1 }, new() { slot_id = 2, music_id = 1 }],
        notice_id_list = [20],
        news_list = [new() { id = 7, ver = 1 }],
        present_count = 3,
    };

    [Fact]
    public void Everything_about_the_player_comes_at_once_and_fits_together()
    {
        User.SetPlayerData(Everything);
        var stamina = User.GetStamina(StaminaType.Lesson)!;

        // The rate is 30 of 120, and the gems are 2 free and 1 paid.
        Assert.Equal((5, 0.25f, 3, 200, 3), (User.Rank, User.ExpRate, Held(ItemTypeId.GemTotal), User.CardLimit, User.PresentCount));
        Assert.Equal(200, stamina.RecoveryMax);
        Assert.Same(User.GetCard(1), User.LessonDeckList[0].CardList[0]);
        // The tables do not know the third card, and all else can be played without it.
        Assert.Equal((2, null), (User.CardCount, User.LessonDeckList[0].CardList[1]));
        // The second deck is the current one because it is marked as main, not because of its
        // place.
        Assert.Equal((2L, true), (User.CurrentHomeHeroineDeck!.Id, User.IsChangeMusic));
        // A slot without a song keeps its place as 0.
        Assert.Equal([0, 1], User.MusicIds);
        // Only notice 20 was sent, which is NewDegree. UnreadNews is added by the client itself.
        Assert.Equal([NoticeId.NewDegree, NoticeId.UnreadNews], NoticeModel.Instance.NoticeIdList);

        var again = Everything;
        (again.navigation_id_list, again.player.stamina_list[0].current) = ([], 60);
        User.SetPlayerData(again);
        // An empty list of guided visits does not wipe out the old one. The stamina object was
        // fetched before the second answer and still shows 60, so screens may hold on to it.
        Assert.Equal((2, 60), (User.NavigationList.Count, stamina.Current));

        User.Release();
        Assert.Equal((0, 0, false), (User.Rank, User.CardCount, User.IsNeedNavigationAny()));
    }

    [Fact]
    public void Guided_visits_wait_until_their_part_of_the_game_is_open()
    {
        User.SetPlayerData(Everything);
        // The visit to Recording is in the list already, but that part of the game is not open
        // yet.
        Assert.Equal([true, false, false], new[] { NavigationId.Lesson, NavigationId.Recording, NavigationId.Showing }.Select(User.IsNeedNavigation));

        var result = new CommonLesson.ResultData { unlock_recording_id = 5 };
        // The same unlock counts only outside events, so this first call must change nothing.
        User.SetPlayerData(result, 8, isEvent: true);
        Assert.False(User.IsNeedNavigation(NavigationId.Recording));
        User.SetPlayerData(result, 8, isEvent: false);
        Assert.True(User.IsNeedNavigation(NavigationId.Recording));

        // An answer from home without an unlocked recording closes it again, so the visit stops
        // being due.
        User.SetPlayerData(new Home.Answer());
        Assert.False(User.IsNeedNavigation(NavigationId.Recording));
    }

    [Fact]
    public void A_lessons_result_changes_what_took_part_in_it()
    {
        User.SetPlayerData(Everything);
        var card = User.GetCard(1)!;

        // Deck 8 holds cards 1 and 3, so the new level of card 2 must not be taken over though the
        // answer sends it. Link bonus 77 is unknown to the player and is passed over.
        User.SetPlayerData(new CommonLesson.ResultData
        {
            rank = 6, follow_max = 12, lp = new() { type = 1, current = 20 }, rp = new() { type = 2, current = 4 },
            card_list = [Card(1, 101, level: 9), Card(2, 201, level: 9)],
            piece_list = [Some(ItemType.ActPiece, 2, 8)],
            drop_card_list = [new() { id = 9, master_id = 901, drop_rank = 1 }],
            link_bonus_list = [new() { id = 2, level = 1 }, new() { id = 77, level = 1 }],
            present_count = 4,
        }, deckId: 8, isEvent: false);

        Assert.Equal((6, 12, 4), (User.Rank, User.FollowMax, User.PresentCount));
        Assert.Equal((20, 4), (User.GetStamina(StaminaType.Lesson)!.Current, User.GetStamina(StaminaType.Recoding)!.Current));
        Assert.Equal((9, 1), (card.Level, User.GetCard(2)!.Level));
        // Two cards and the dropped one make three.
        Assert.Equal((3, 8), (User.CardCount, Held(ItemTypeId.ActPieceTechnic)));
        Assert.Equal([false, true], User.LinkBonusList.Select(static bonus => bonus.IsUnlock));

        // The tutorial's result does not take over the 50: the limit becomes 10. The number of
        // presents stays at 4 from the result before.
        User.SetPlayerData(new TutorialLessonResult.Answer { follow_max = 50 }, 8);
        Assert.Equal((10, 4), (User.FollowMax, User.PresentCount));
    }

    [Fact]
    public void The_tutorial_begins_with_what_it_gives()
    {
        // A full account is loaded first, so that anything the tutorial fails to clear would show
        // below.
        User.SetPlayerData(Everything);
        User.SetTutorialData(new Quill.Network.Tutorial.Answer { master = ServerValues, player = new() { rank = 1, exp = 9 }, card_list = [Card(5, 501)] });

        // The rank comes from the answer, but the experience stays at 30 despite the 9 that was
        // sent. The card limit goes to 100, and gems and coins to 0.
        Assert.Equal((1, 30, 100, 0, 0), (User.Rank, User.Exp, User.CardLimit, Held(ItemTypeId.GemTotal), Held(ItemTypeId.CurrencyCoin)));
        Assert.Equal([5], Ids(User.CardList));
        Assert.Null(User.HomeDeck);
        Assert.Null(User.CurrentHomeHeroineDeck);
        Assert.Null(User.GetStamina(StaminaType.Lesson));
        // The guided visits survive, unlike the decks and the stamina.
        Assert.Equal(2, User.NavigationList.Count);
    }
}
