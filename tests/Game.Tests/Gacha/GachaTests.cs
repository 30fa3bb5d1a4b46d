/*
 * Plays scouting by hand, with the game's screens in front and a server behind, and compares what
 * the player sees with the account. Open prepares the account, logs in and follows a link to one
 * gacha; Skip passes the animation and stops at the result popup. Where chance would get in the
 * way, the tests set the server's or the model's state themselves before going on.
 */
using BRIO;
using BRIO.Menu.Gacha;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Gacha;

/// <summary>Scouting, played by hand against the server.</summary>
public sealed class GachaTests : ScreenTest
{
    private const int Winter = 2, Platinum = 3, Panels = 6;

    private static int Gems => UserModelManager.Instance.GetItem(ItemTypeId.GemTotal).Quantity;
    /// <summary>
    /// Looks only below the first root of the scene, and the scene must be loaded.
    /// </summary>
    private static T[] On<T>(string scene = "Gacha") where T : Component => [.. Run.Scenes.Find(scene)!.Roots[0].GetAllBelow<T>()];

    /// <summary>
    /// The purse gets 800 gems, 500 free and 300 charged, on which the sums in the tests rest. The
    /// prepare action runs after that and can still change it.
    /// </summary>
    private void Open(int gacha, Action<Purse>? prepare = null)
    {
        Playing.LogIn(Run, World, account =>
        {
            var purse = account.Get<Purse>();
            (purse.free_gem, purse.charge_gem) = (500, 300);
            account.Get<Standing>().manuals_read = [(int)ManualId.PanelGacha, (int)ManualId.PlatinumMetalGacha];
            prepare?.Invoke(purse);
        });
        Playing.Enter(Run);
        LinkModel.DoLink(LinkType.Gacha, $"{gacha}", null);
        Playing.Await(Run, SceneType.Gacha);
    }

    /// <summary>
    /// Call it right after a draw was confirmed. It waits for the animation, skips it and returns
    /// once the result popup is open and has had some frames to settle.
    /// </summary>
    private void Skip()
    {
        Playing.Await(Run, SceneType.GachaAnime);
        Tap("スキップ");
        Playing.Await(Run, SceneType.Gacha);
        Run.Until(static () => Popups.IsOpenPopup);
        Run.Frames(20);
    }

    [Fact]
    public void The_exchange_that_belongs_to_a_gacha_opens_on_its_own_page()
    {
        Open(Winter);
        Tap("exchangeButton");
        Playing.Await(Run, SceneType.Exchange);
        Hand.See("思い出ノート交換所");
    }

    [Fact]
    public void A_draw_whose_answer_gets_lost_is_paid_for_once()
    {
        Open(Winter);
        // Only addresses with default_play are troubled, so the rest of the game keeps talking to
        // the server.
        Tap("10回スカウト");
        // The server has drawn, but nobody hears of it.
        Run.Web.Trouble = static address => address.Contains("default_play") ? new WebTrouble { Cut = true } : null;
        Tap("スカウト！");
        Hand.See("[3]\n通信エラーが発生しました");
        // The trouble must end before OK is tapped, because that sends the request again.
        Run.Web.Trouble = static _ => null;
        Tap("OK");
        Skip();
        var cards = Popups.Object.GetAllBelow<GachaResultCardIcon>();
        // 800 - 500 = 300 gems are left, and the server's history below has ten entries: the
        // repeated request neither paid nor drew again.
        Assert.Equal((10, 300), (cards.Count, Gems));
        Assert.Equal(10, Account.Get<GachaBook>().history.Count);
        Assert.All(Account.Get<GachaBook>().history, static entry => Assert.NotNull(UserModelManager.Instance.GetCardFromMasterId(entry.card_master_id)));
        Assert.Equal(Account.Get<CardBox>().cards.Count, UserModelManager.Instance.CardCount);

        // The gems are not enough for another draw, until a present is opened elsewhere.
        Tap("もう一度！");
        Hand.See("所持しているジェムが\n不足しています。");
        Assert.DoesNotContain(Popups.Object.GetAllBelow<Button>(), static button => button.Object.Name == "okButton");
        // The gems change while the popup is open, and two frames later it must offer the draw
        // without being opened anew.
        UserModelManager.Instance.SetTotalGem(300, 200);
        Run.Frames(2);
        Hand.See("スカウト！");
    }

    [Fact]
    public void Cards_are_the_players_even_if_they_never_decided()
    {
        Open(Platinum, static purse => purse.Change((int)ItemType.GachaReloadTicket, 1, 2));
        Tap("10回（引き直しOK）", "スカウト！");
        Skip();
        // Back must not close the result, as the choice to draw again is still needed on the next
        // line.
        Hand.Press(Key.Back);
        Tap("引き直す", "okButton");
        Playing.Await(Run, SceneType.GachaAnime);
        // The first draw cost 600 of the 800 gems, the second one of the two tickets.
        Assert.Equal((1, 200), (UserModelManager.Instance.GetItem(ItemTypeId.GachaReloadTicket).Quantity, Gems));
        // The cards are noted while the draw is still open on the server, since the restart
        // settles it.
        var drawn = Account.Get<GachaBook>().open.cards;

        // The game restarts without a decision. On entering again the player is told that the
        // cards were settled, and they must all be there.
        GameManager.Instance.Restart();
        Run.Until(static () => SequenceManager.IsValid && SequenceManager.Instance.IsScene(SceneType.Title), seconds: 60);
        Playing.Enter(Run);
        Hand.See("中断されたプラチナスカウトの\n結果が確定されました。");
        Assert.All(drawn, static card => Assert.NotNull(UserModelManager.Instance.GetCardFromMasterId(card)));
        Tap("OK", "OK");
        Assert.False(Popups.IsOpenPopup);
    }

    [Fact]
    public void All_panels_together_bring_the_card_below_with_a_scene_of_its_own()
    {
        Open(Panels);
        // Eleven of the twelve panels are opened directly on the server, so a few draws are sure
        // to finish the sheet. The client knows nothing of it until the index is requested and the
        // presenter is set up again.
        Account.Get<GachaBook>().panel_card = 1303;
        Account.Get<GachaBook>().panels = [.. Enumerable.Range(1, 11)];
        Await(GachaModel.Instance.RequestIndex(new(Panels)));
        On<GachaPresenter>()[0].Init();
        Run.Frames(30);
        Tap("5回スカウト", "スカウト！");
        Skip();
        Assert.Equal(5, Popups.Object.GetAllBelow<GachaResultCardIcon>().Count);
        Tap("OK");
        Hand.See("パネル解放報酬をプレゼントに送りました。");
        Tap("OK");
        // The card below the panels comes with an animation of its own, hence a second Skip, after
        // which the popup shows that single card.
        Skip();
        Assert.Single(Popups.Object.GetAllBelow<GachaResultCardIcon>());
        Hand.See("えらんだカードが、事務所に来てくれました。");
        Assert.Equal("［満月しっぽのセレナーデ］宮古たまき", UserModelManager.Instance.GetCardFromMasterId(1303)!.FullName);
        Tap("OK");
        Assert.False(Popups.IsOpenPopup);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_chosen_card_waits_among_the_presents()
    {
        Open(21, static purse => purse.Change((int)ItemType.GachaChoice, 1, 1));
        // Gacha 21 is the last row of the ticket page, and its last button is the one that opens
        // the choice. The list is scrolled there first so that the button can be reached.
        var row = On<GachaTicketListItem>()[^1].Object;
        Hand.ScrollTo(row.Parent!);
        Run.Frames(10);
        Tap(row.GetAllBelow<Button>()[^1]);
        Tap("えらぶ", "スカウト！");
        Skip();
        Hand.See("えらんだカードは、プレゼントで待っています。");
        Assert.Single(Account.Get<PresentBox>().waiting, static present => present.item is { type: (int)ItemType.Card, id: 103 });
    }

    /// <summary>Who comes for the first time is seen in full, save for the most common cards.</summary>
    [Theory]
    [InlineData(101, true, true)]
    [InlineData(102, true, false)]
    [InlineData(102, false, true)]
    [InlineData(103, true, false)]
    [InlineData(103, false, true)]
    public void Players_can_hurry_who_they_know(int card, bool isNew, bool canHurry)
    {
        Open(Winter);
        var gacha = GachaModel.Instance.GachaList[0];
        // A real draw gives a complete result; only its first card is then replaced by the one
        // under test, which spares waiting for luck.
        Await(GachaModel.Instance.RequestPlay(gacha, gacha.PackageList[0]));
        var drawn = GachaModel.Instance.Result!.GetCardList;
        drawn[0] = new GachaResultCardModel(card, isNew);
        GachaPresenter.GoToAnime();
        Playing.Await(Run, SceneType.GachaAnime);
        Run.Until(static () => On<GachaAnimeStageCard>("GachaAnime").Length > 0);
        Run.Frames(20);
        var begin = Run.Clock.Frame;
        Assert.Equal(canHurry, On<GachaAnimeStageCard>("GachaAnime")[0].IsSkipable);
        // Taps go on every eight frames until the game is back. A tap is made only while the scene
        // is there, touch is enabled and a card is on stage, since the scene can vanish between
        // two rounds.
        while (!SequenceManager.Instance.IsScene(SceneType.Gacha))
        {
            if (Run.Scenes.Find("GachaAnime") is not null && UI.IsTouchEnabled && On<GachaAnimeStageCard>("GachaAnime").Length > 0)
                Hand.Tap("nextButton");
            Run.Frames(8);
        }
        // A card that can be hurried is over in under 130 frames with these taps; one that must be
        // seen in full takes longer in spite of them.
        Assert.Equal(canHurry, Run.Clock.Frame - begin < 130);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Tickets_share_the_last_page()
    {
        Open(12, static purse => purse.Change((int)ItemType.GachaTicket, 2, 1));
        var list = GachaModel.Instance.GachaList;
        // The four ticket gachas don't appear by themselves but are gathered in one entry, 99999,
        // which a link to any single one, here 12, opens.
        Assert.Equal([2, 3, 4, 5, 6, 1, 7, 99999], list.Select(static gacha => gacha.Id));
        Assert.Equal([11, 12, 13, 21], list[^1].GachaDataList!.Select(static gacha => gacha.Id));
        Assert.Equal(99999, On<GachaPresenter>()[0].CurrentGachaId);
        // The purse holds one ticket, and only the row of gacha 12 can be played with it.
        Assert.Equal([false, true, false, false], On<GachaTicketListItem>()[..4].Select(static row => Part<Button>(row, "playButton").Interactable));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Whoever_can_be_drawn_has_her_voices_and_the_rarest_cards_a_film()
    {
        var cards = Array.ConvertAll(World.Master.CardMasterAsset.ModelList, static card => new GachaResultCardModel(card.Id, true));
        // Some cards have no voice command of their own kind; OfType leaves the nulls out.
        CueSheetCommand[] voices = [.. cards.Select(static card => card.VoiceCmd), .. cards.Select(static card => card.CardVoiceCmd).OfType<CueSheetCommand>()];
        var films = cards.Where(static card => card.CardVoiceCmd is not null).Select(static card => GachaAnimeStageRare4First.GetMovieName(card.CardMasterId));
        string[] sheets = Array.ConvertAll(voices, static voice => voice.CueSheetName);
        // Asks for the download size of all these sheets and films by name. A size above zero
        // shows that something was found, and the empty Complaints that nothing was objected to.
        Assert.True(DownloadManager.Instance.GetRestDownloadSize(new([], sheets, [.. films], false, false, false, DownloadViewMode.Main)) > 0);
        Assert.Empty(Complaints);
    }
}
