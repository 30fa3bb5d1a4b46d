/*
 * Drives the deck edit screen by taps and drags, and compares what the labels say with the decks
 * that UserModelManager holds. The constructor enters the game and opens the Edit scene, so each
 * test begins there with the first deck shown. A test taps by object name or by visible text, runs
 * frames so that popups and requests can finish, and then reads Decks anew. Trouble with the
 * server is made either by emptying the account's decks or by setting Run.Web.Trouble.
 */
using BRIO;
using BRIO.Menu.Edit;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.AssetBundle;
using Xunit;

namespace Game.Tests.Cards;

/// <summary>Decks edited by hand, against the server. A player of some weeks has four whole lesson decks.</summary>
public sealed class DeckEditingTests : ScreenTest
{
    public DeckEditingTests() : base(SampleAccount.Weeks, downloads: false)
    {
        // The game has to be running before Open, which changes the scene inside it and waits for
        // the new one.
        Playing.Enter(Run);
        Open(SceneType.Edit);
    }

    /// <summary>
    /// Read from the manager at each use, because a fresh answer about the player replaces the deck
    /// objects; one kept in a local would go stale.
    /// </summary>
    private static LessonDeckModel[] Decks => UserModelManager.Instance.LessonDeckList;
    /// <summary>
    /// Works only while the Edit scene is loaded; otherwise the lookup finds nothing and the access
    /// throws.
    /// </summary>
    private SceneObject Scene => Run.Scenes.Find("Edit")!.Roots[0];

    /// <summary>
    /// Waits for the scene and then runs 20 more frames before anything is tapped.
    /// </summary>
    private void Open(SceneType scene)
    {
        SequenceManager.Instance.ChangeScene(scene, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(Run, scene);
        Run.Frames(20);
    }

    /// <summary>
    /// Takes the first label whose object has exactly this name; a missing one throws instead of
    /// giving an empty text.
    /// </summary>
    private string Text(string name) => Scene.GetAllBelow<Label>().Find(label => label.Object.Name == name)!.Text;
    private static T Top<T>() where T : Component => Popups.Object.GetBelow<T>()!;

    /// <summary>The list's icons, which follow the four places.</summary>
    private static EditCardIcon[] Icons(SceneObject popup) => [.. popup.GetBelow<ScrollView>()!.Object.GetAllBelow<EditCardIcon>()];

    /// <summary>
    /// The index counts from 0 through the scroll list of the popup that is open.
    /// </summary>
    private void TapIcon(int index)
    {
        Hand.Tap($"ScrollItem{index}");
        Run.Frames(3);
    }

    /// <summary>
    /// Each step builds on the one before: the second deck is edited, then named and made the main
    /// one, then fetched again, and finally filled by recommendation.
    /// </summary>
    [Fact]
    public void A_deck_is_edited_named_and_made_the_main_one_and_stays_so()
    {
        Tap("nextDeckButton");
        Run.Frames(20);
        Assert.Equal(Decks[1].Name, Text("deckName"));
        // The later comparison needs the old cards, so this relies on an edit giving the deck
        // another array instead of writing into this one.
        var before = Decks[1].CardList;

        // The first place is given up, and somebody else comes into it.
        Tap("まとめて編成");
        TapIcon(0);
        var popup = Top<EditDeckMultiSelectPopup>();
        Assert.False(popup.IsFullSelect());
        // Starting at 4 leaves icons 1 to 3 alone, whose places must stay as they are. An icon
        // that does not fill the gap just leads to the next.
        for (var i = 4; !popup.IsFullSelect(); i++)
            TapIcon(i);
        Tap("okButton");
        Run.Frames(30);
        var after = Decks[1].CardList;
        Assert.Equal(before[1..], after[1..]);
        Assert.NotSame(before[0], after[0]);
        Assert.Equal(4, after.DistinctBy(static card => card!.HeroineMaster.Id).Count());

        Tap("名前");
        // The text begins with a full-width space, which must be gone from the name that is shown.
        Top<TextInput>().Text = "　新しいなまえ";
        Tap("okButton", "メインにする");
        Run.Frames(20);
        Assert.Equal("新しいなまえ", Text("deckName"));

        // Fetching the player again shows that the server kept the changes. Cards are compared by
        // id from here on, since the objects may be new.
        Await(UserModelManager.Instance.RequestPlayer());
        Assert.Equal(("新しいなまえ", true, false), (Decks[1].Name, Decks[1].IsMain, Decks[0].IsMain));
        Assert.Equal(after.Select(static card => card!.Id), Decks[1].CardList.Select(static card => card!.Id));

        // The decks that came are other objects, and the screen goes on with them.
        Tap("おすすめ編成", "unit3", "編成する");
        Run.Frames(30);
        Assert.All(Decks[1].CardList, static card => Assert.Equal(3, card!.HeroineMaster.UnitId));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Pages_follow_the_finger_the_arrows_and_the_tabs()
    {
        Hand.Drag("cardList", new(-300, 0));
        Run.Frames(30);
        Assert.Equal(Decks[1].Name, Text("deckName"));
        Tap("tab4");
        Run.Frames(20);
        Assert.Equal(Decks[3].Name, Text("deckName"));
        // The four decks form a ring: next leads from index 3 to 0, and two steps back from 0 pass
        // 3 and end at 2.
        Tap("nextDeckButton");
        Assert.Equal(Decks[0].Name, Text("deckName"));
        Tap("prevDeckButton", "prevDeckButton");
        Assert.Equal(Decks[2].Name, Text("deckName"));
        Tap("recordingTab");
        Assert.Equal("収録編成", Text("title"));
        // The lesson tab comes back to the deck that was open before, index 2, and not to the
        // first.
        Tap("lessonTab");
        Assert.Equal(("レッスン編成", Decks[2].Name), (Text("title"), Text("deckName")));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void One_place_takes_a_card_of_the_deck_by_an_exchange_and_no_second_one_of_a_heroine()
    {
        var (a, b, c, d) = (Decks[0].CardList[0], Decks[0].CardList[1], Decks[0].CardList[2], Decks[0].CardList[3]);
        Tap("cardList");
        TapIcon(0);
        Tap("okButton");
        Run.Frames(20);
        var chosen = Decks[0].CardList[0];
        Assert.Contains(chosen, new[] { b, c, d });
        // The card that was replaced sits where the chosen one came from: if b was chosen, place 1
        // now holds a.
        Assert.Equal(a, Decks[0].CardList[Array.IndexOf(new[] { a, b, c, d }, chosen)]);

        Tap("cardList");
        Run.Frames(20);
        // The icons are collected once, but each flag is read only when its turn comes, after the
        // taps before it.
        foreach (var icon in Icons(Popups.Object).Where(static icon => icon.CheckMessage(EditCardIcon.MessageFlag.SameHeroine)))
            Hand.Tap(icon.Object.Name);
        // The button must not be tappable now. A hand with little patience gives up after 0.2
        // instead of holding up the test.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0.2f }.Tap("okButton"));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Recommended_decks_follow_the_choice()
    {
        Tap("おすすめ編成", "unit3", "編成する");
        Run.Frames(30);
        Assert.All(Decks[0].CardList, static card => Assert.Equal(3, card!.HeroineMaster.UnitId));

        Tap("おすすめ編成", "リンクボーナス");
        TapIcon(0);
        Tap("決定");
        // The name is read before the last tap, while the popup that shows it is still open; the
        // deck is then checked against the bonus of that name.
        var bonus = Top<EditRecommendSelectedLinkBonus>().Object.GetBelow<Label>()!.Text;
        Tap("編成する");
        Run.Frames(30);
        var chosen = Array.Find(UserModelManager.Instance.LinkBonusList, link => link.Name == bonus)!;
        Assert.True(Decks[0].IsLinkBonusActive(chosen));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void How_a_list_is_sorted_and_filtered_is_remembered_once_the_player_agrees()
    {
        // The first choice is given up with やめる and must leave no trace. In the second round レベル
        // takes the place of 好感度, so Level comes first and Rarity second.
        Tap("まとめて編成", "sortButton", "加入日", "やめる", "sortButton", "好感度", "レベル", "絞り込み", "★3", "決定");
        var sort = Top<CardListSortController>();
        Assert.Equal((SortType.Level, SortType.Rarity), (sort.Data.SortDataList[0].SortType, sort.Data.SortDataList[1].SortType));
        // ★3 alone sets bit 2, so the stored value is 4.
        Assert.Equal(1 << 2, sort.Data.FilterList[(int)FilterType.Rarity]);
        Tap("orderButton", "やめる", "まとめて編成");
        Run.Frames(20);

        // The popup was closed and opened again, so the controller has to be looked up anew. The
        // reversed order survives although the popup was left with やめる.
        var again = Top<CardListSortController>();
        Assert.Equal((SortType.Level, true, true), (again.Data.GetMainSortType(), again.Data.IsFiltered, again.Data.IsReverse));
        Assert.Contains(Popups.Object.GetAllBelow<Label>(), static label => label.Text == "レベル/フィルター");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Nobody_chosen_means_everybody()
    {
        var filter = Run.Assets.Find<Template>("Cards/Edit/HeroineFilter")!.Make<CardListSortTeamFilter>(Scene.GetBelow<Canvas>()!.Object);
        filter.Init([.. MasterModelManager.Instance.HeroineMasterList.Where(static heroine => heroine.Id <= 3)], [1, 2, 3]);
        // Taps the heroine's name, or すべて for an id without a heroine such as 0, and returns the
        // selection that results.
        int[] After(int heroine)
        {
            Hand.Tap(MasterModelManager.Instance.GetHeroine(heroine)?.FullName ?? "すべて");
            return filter.SelectedHeroineId;
        }
        // The calls depend on each other. From everybody, a tap on 2 leaves only 2; 3 joins; 2
        // leaves; and taking away 3, the last one, brings everybody back.
        Assert.Equal([2], After(2));
        Assert.Equal([2, 3], After(3));
        Assert.Equal([3], After(2));
        Assert.Equal([1, 2, 3], After(3));
        Assert.Equal([1], After(1));
        Assert.Equal([1, 2, 3], After(0));
    }

    [Fact]
    public void A_refused_deck_stays_as_it_was_and_can_be_changed_again()
    {
        var before = Decks[0].CardList;
        Tap("cardList");
        TapIcon(5);
        // Somebody who is not there any more
        Account.Get<CardBox>().lesson_decks.Clear();
        Tap("okButton");
        Run.Until(static () => Popups.Object.GetBelow<ErrorPopup>().Exists());
        Tap("OK");
        Assert.Equal(before, Decks[0].CardList);
        Tap("やめる");
        Run.Frames(20);
        Assert.False(Popups.IsOpenPopup);
        // A count of zero means that the refused request left no input block behind.
        Assert.Equal(0, UI.BlockCount);
    }

    [Theory]
    [InlineData("refuses")]
    [InlineData("stands still")]
    public void A_server_that_stops_leaves_a_dialog_and_the_choice(string how)
    {
        var trouble = how == "refuses" ? new WebTrouble { Status = 0 } : new WebTrouble { StallsAt = 0 };
        var before = Decks[0].CardList;
        Tap("cardList");
        TapIcon(0);
        Run.Web.Trouble = _ => trouble;
        Hand.Tap("決定");
        // The popup with the choice stays open below, so a second one is the dialog. The long
        // limit leaves time for a request that stands still.
        Run.Until(static () => Popups.Object.GetAllBelow<BasePopup>().Count > 1, seconds: 120);
        // The server has to work again before the dialog is answered, or the next attempt would
        // fail too.
        Run.Web.Trouble = static _ => null;
        Assert.Equal(before, Decks[0].CardList);
        Tap("okButton");
        Run.Frames(60);
        // If the choice is still open after the dialog, it is confirmed again; if it has closed,
        // the change has already gone through.
        if (Popups.IsOpenPopup)
            Tap("決定");
        Run.Until(static () => !Popups.IsOpenPopup);
        Assert.NotEqual(before, Decks[0].CardList);
        Assert.Equal(0, UI.BlockCount);
    }

    [Fact]
    public void The_cards_at_home_are_chosen_in_the_same_way()
    {
        // Home is opened on top of what the constructor did, and the card is compared by reference
        // with the one that was there before.
        Open(SceneType.Home);
        var before = UserModelManager.Instance.HomeDeck!.CardList[0];
        Tap("ようすを見る", "カード", "カードをえらぶ", "icons");
        TapIcon(6);
        Tap("決定");
        Run.Frames(20);
        Assert.NotSame(before, UserModelManager.Instance.HomeDeck!.CardList[0]);
        Assert.Empty(Complaints);
    }
}
