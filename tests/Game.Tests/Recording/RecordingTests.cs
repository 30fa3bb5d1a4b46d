/*
 * Drives recordings from the client's models or by taps on its screens, with a local server behind
 * them, and compares what both sides hold afterwards. The tests on models run LogIn, Prepare and
 * Record in this order: the server's account is set up, Session gets a stage, a deck and a guest,
 * and the start request fills Session.Result, which Replay reads. The account field reaches into
 * the server's own data, to change it behind the client's back or to check what was paid. The
 * tests on screens go from scene to scene with buttons and popups.
 */
using BRIO;
using BRIO.Menu.Mission;
using BRIO.Menu.Recording;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Recording;

/// <summary>Recordings of somebody who is some weeks in, against the server.</summary>
public sealed class RecordingTests : ScreenTest
{
    public RecordingTests() : base(SampleAccount.Weeks, downloads: false) { }

    private static RecordingModel Session => RecordingModel.Instance;
    /// <summary>
    /// Needs a recording that has been answered: without a Result this throws.
    /// </summary>
    private static RecordingActionSceneModel Replay => Session.Result!.ActionSceneModel;
    private static UserModelManager User => UserModelManager.Instance;

    private const int Wall = 1, Radio = 5;

    /// <summary>
    /// Set in LogIn's callback, so it stays null in the tests that go in by Playing.Enter alone.
    /// </summary>
    private Account account = null!;

    private void LogIn(int rp, Action<Account>? prepare = null) => Playing.LogIn(Run, World, account =>
    {
        this.account = account;
        // With 5 of 5 nothing has to recover and the time is 0; with fewer, the recovery lies 9000
        // seconds ahead of the server's clock.
        account.Get<Purse>().staminas[1] = new() { type = 2, current = rp, max = 5, recovery_at = rp < 5 ? World.Time + 9000 : 0 };
        prepare?.Invoke(account);
    });

    /// <summary>
    /// Turns a request with callbacks into a plain return value: frames run until the answer is
    /// there, and an error is thrown from its callback.
    /// </summary>
    private T Ask<T>(Action<Action<T>, ErrorDelegate> request) where T : class
    {
        T? answer = null;
        request(value => answer = value, static error => throw error);
        Run.Until(() => answer is not null);
        return answer!;
    }

    /// <summary>Chooses a stage, the first deck and a guest who fits it.</summary>
    private RecordingDeckModel Prepare(int chapter = 1, LevelType level = LevelType.Standard)
    {
        var product = Await(Session.RequestRecordingIndex())[0];
        var stage = product.GetChapter(chapter).LevelList.First(stage => stage.Level == level);
        // The order matters: the detail is requested for the stage set here, the guest has to fit
        // that stage, and the deck is read from the Preparation that results.
        Session.SetStage(product, product.GetChapter(chapter), stage);
        Await(Session.RequestDetail());
        InviteGuest();
        return Session.Preparation!.CurrentDeckModel;
    }

    private void Record(RecordingDeckModel deck) => Await(Session.RequestStart(deck));

    [Fact]
    public void Whoever_had_a_role_remembers_it_in_her_room_and_the_guest_does_not()
    {
        LogIn(rp: 5);
        var deck = Prepare();
        // The guest goes last, so that the check below can expect one more for each heroine of the
        // deck and the old count for her.
        int[] heroines = [.. deck.MainDeck.CardList.Select(static card => card!.HeroineMaster.Id), Session.SelectGuest!.GuestCard.HeroineMaster.Id];
        var before = Array.ConvertAll(heroines, Recordings);
        Record(deck);
        Assert.Equal([.. before[..^1].Select(static count => count + 1), before[^1]], heroines.Select(Recordings));

        int Recordings(int heroine) => Ask<PortalHeroineInfo>((done, failed) =>
        {
            // The command carries its own answer, so it is handed to done itself and its
            // ResponseData is read after that.
            var command = new PortalHeroineInfo(heroine);
            command.Play(() => done(command), failed);
        }).ResponseData.history.recording_count;
    }

    [Fact]
    public void The_next_recording_has_a_guest_already_and_orders_about_a_rank_are_done_or_not()
    {
        LogIn(rp: 5);
        Record(Prepare());
        var stage = Session.SelectStage!.Master;
        Session.ReleaseModel();

        // Requested again after the release, so that the rank and the orders come from the server
        // and not from the models of the recording.
        var product = Await(Session.RequestRecordingIndex())[0];
        var level = product.GetChapter(stage.ChapterId).GetLevel(stage.Level);
        // A clear at exactly rank B gives (1, 1) for the first order and (0, 1) for the second;
        // rank S gives (1, 1) twice. The order with mission 2 is not about a rank and is left out.
        Assert.Equal([(level.ClearRank >= RecordingClearRank.B ? 1 : 0, 1), (level.ClearRank == RecordingClearRank.S ? 1 : 0, 1)],
            level.OrderList.Where(static order => order.Master.MissionId != 2).Select(static order => (order.Progress, order.ProgressMax)));

        Session.SetStage(product, product.DefaultChapter, product.DefaultChapter.DefaultLevel);
        // Without a guest of its own choice, the detail request has to bring one, and she must not
        // be a heroine who already has a main role.
        Session.SetGuest(null);
        Await(Session.RequestDetail());
        Assert.True(Session.SelectGuest is not null && !Session.Preparation!.HasSameHeroineAsGuestInMain);
    }

    [Fact]
    public void The_server_gives_what_the_client_foretold_and_skills_only_add_to_it()
    {
        LogIn(rp: 5);
        foreach (var level in (LevelType[])[LevelType.Beginner, LevelType.Standard])
        {
            var deck = Prepare(level: level);
            // Taken before Record, so that the forecast below is made with the preparation and the
            // guest that went into this recording.
            var (model, guest) = (Session.Preparation!, Session.SelectGuest!.GuestCard);
            Record(deck);
            var foretold = model.Parameter.GetRecordingPoint(deck, guest, deck.GetLinkBonusRate(guest, model.Stage.Master.AttributeType));

            // One array for each turn, holding the main cast, the sub cast and the reserve one
            // after the other, so that sums over it miss nobody who earns points.
            RecordingActionSceneModel.CastActionModel[][] turns =
                [.. Replay.TurnList.Select(static turn => turn.MainCastList.Concat(turn.TotalSubCastList).Concat(turn.ReserveSubCastList).ToArray())];
            // The forecast knows no skills, so it is compared with the CutPoint sums; what skills
            // add shows up in TotalPoint alone.
            Assert.Equal(foretold, turns.Sum(static turn => turn.Sum(static action => action.CutPoint)));
            foreach (var turn in turns)
                foreach (var action in turn)
                {
                    // A skill can give points to others than its owner, so the skills of the whole
                    // turn are asked what they bring this one cast member. With a CutPoint of 100
                    // and skills worth 20 and 5 to her, TotalPoint has to be 125.
                    var skills = turn.SelectMany(static other => other.SkillList.Concat(other.TurnSkillList));
                    Assert.Equal(action.TotalPoint - action.CutPoint, skills.Sum(skill => skill.PointsFor(action.Cast)));
                }

            var log = Replay.Result.ResultLog;
            Assert.Equal(log.TotalPoint, Replay.TurnList.Sum(static turn => turn.TotalPoint));
            // The log splits the same total another way: one entry for each main card, and a
            // single sum for the sub cards.
            Assert.Equal(log.TotalPoint, log.MainDeckCardLogList.Sum(static card => card.TotalPoint) + log.SubCardPoint);
            // The rank's number equals the count of border lines reached, a total exactly on a
            // line included: with two of them reached, the rank is the one numbered 2.
            Assert.Equal((int)log.ClearRank, Replay.Result.BorderLinePoints.Count(border => log.TotalPoint >= border));
            Assert.Equal(Replay.CastList.Length, turns[0].Length);

            var report = RecordingActionLog.Report(Replay);
            Assert.All(turns.SelectMany(static turn => turn).Where(static action => action.Cast.Type != CastType.Sub),
                action => Assert.Contains($"[{action.Cast.CodeName}] {action.CutPoint}pt -> {action.TotalPoint}pt", report));
        }
    }

    [Fact]
    public void What_a_skill_promises_until_the_next_cut_helps_in_the_next_one_too_and_no_longer()
    {
        // Counts the lasting skills that were met. Without the check at the end, the test would
        // pass even if none had turned up in any take.
        var lasting = 0;
        for (var take = 0; take < 12; take++)
        {
            // Each take logs in anew with full stamina, so that twelve recordings can be paid for.
            LogIn(rp: 5);
            Record(Prepare());
            // Pairs each turn with the one after it: three turns give (1, 2) and (2, 3).
            foreach (var (before, turn) in Replay.TurnList.Zip(Replay.TurnList.Skip(1)))
                foreach (var action in turn.MainCastList)
                {
                    // The same cast member's skills in the turn before, cut down to those with an
                    // effect whose Turn is 2. The comparison below is exact, so a skill that
                    // stayed a turn too long would fail it as well.
                    var promised = before.MainCastList.First(other => other.Cast == action.Cast).SkillList
                        .Where(static skill => Array.Exists(skill.Master.EffectList, static effect => effect.Turn == 2));
                    Assert.Equal(promised.Select(static skill => skill.Master.Id), action.TurnSkillList.Select(static skill => skill.Master.Id));
                    foreach (var skill in action.TurnSkillList)
                    {
                        lasting++;
                        Assert.All(turn.MainCastList, other =>
                        {
                            var points = skill.PointsFor(other.Cast);
                            // At least, not exactly, because another lasting skill may add to the
                            // same cut.
                            Assert.True(points > 0 && other.TurnSkillAddedCutPoint >= other.CutPoint + points);
                        });
                    }
                }
        }
        Assert.NotEqual(0, lasting);
    }

    [Fact]
    public void Whoever_never_heard_that_a_deck_has_changed_records_with_the_cards_that_they_see()
    {
        LogIn(rp: 5);
        var deck = Prepare();
        var seen = deck.CardList;
        var cast = deck.GetHeroineIdList(Session.SelectGuest!.GuestCard.HeroineMaster.Id);
        // Neither in the deck nor of a heroine in the cast or the guest's, so that the change
        // itself is one that the server can accept.
        var other = User.CardList.First(card => !deck.IsBelong(card) && !cast.Contains(card.HeroineMaster.Id));
        // Cuts the answers to deck requests alone. The change is made on the server while the
        // client hears of a failure, and from then on the two disagree about the first card.
        Run.Web.Trouble = static address => address.Contains("/deck/") ? new WebTrouble { Cut = true } : null;
        var change = deck.RequestUpdate(0, other);
        Hand.Tap("OK");
        Run.Until(() => change.IsCompleted);
        Run.Web.Trouble = static _ => null;
        // The failed request must leave the client's deck as it was before the change.
        Assert.True(change.IsFaulted && deck.IsSameCardList(seen));
        Record(deck);
        // Place 0 is the one that was changed, so this tells whether the recording used the card
        // seen or the one stored by the lost request.
        Assert.Equal(seen[0]!.Id, Replay.TurnList[0].MainCastList[0].Cast.CardModel.Id);
        Assert.DoesNotContain(Complaints, static line => line.Contains("not in the cast"));
    }

    [Fact]
    public void A_recording_costs_and_brings_as_much_here_as_on_the_server()
    {
        LogIn(rp: 5);
        var deck = Prepare(level: LevelType.Beginner);
        // Boost 2 makes one recording count as three: stamina falls from 5 to 2, each reward is a
        // multiple of 3 and the daily mission moves on by 3.
        Session.SetBoost(2);
        Record(deck);

        var purse = account.Get<Purse>();
        Assert.Equal((2, 2), (User.GetStamina(StaminaType.Recoding)!.Current, purse.staminas[1].current));
        Assert.Equal(purse.currency, User.GetItem(ItemTypeId.CurrencyCoin).Quantity);
        Assert.All(Replay.Result.RewardList, static reward => Assert.Equal(0, reward.Quantity % 3));
        Assert.Equal(3, account.Get<MissionBook>().pages.Find(static page => page.kind == (int)MissionType.Daily)!.Done(Deed.Record));
    }

    /// <summary>Nobody has everybody in the cast, so somebody has to be there who can come.</summary>
    [Fact]
    public void Those_who_can_be_asked_bring_different_heroines()
    {
        LogIn(rp: 5, static account => account.Get<Standing>().rank = 1);
        Prepare();
        var heroines = Await(Session.RequestGuestList()).Select(static guest => guest.GuestCard.HeroineMaster.Id).ToArray();
        // The four main roles can rule out four heroines at most, so with five different ones
        // somebody is left who can come.
        Assert.True(heroines.Distinct().Count() > 4, string.Join(' ', heroines));
    }

    [Fact]
    public void The_radio_play_opens_with_the_lessons_of_any_teacher()
    {
        LogIn(rp: 5, static account => account.Get<LessonBook>().chapters = [new() { lesson_id = Radio, heroine_id = 102, chapter_no = 3, progress = 90 }]);
        var chapters = Await(Session.RequestRecordingIndex()).Single(static product => product.RecordingId == Radio).RecordingChapterList;
        // Chapter 3 alone was learnt, with one heroine, and it opens although chapter 1 stays
        // closed.
        Assert.Equal((false, true), (chapters[0].IsUnlock, chapters[2].IsUnlock));
    }

    /// <summary>The deck was changed from elsewhere. What can't be shown is left out, but counts, and nothing is lost.</summary>
    [Fact]
    public void A_card_that_only_the_server_knows_of_keeps_nobody_from_their_recording()
    {
        LogIn(rp: 5);
        var (deck, coins) = (Prepare(), User.GetItem(ItemTypeId.CurrencyCoin).Quantity);
        // Empty places are null in these lists; OfType drops them before the heroines are read.
        var cast = deck.MainDeck.CardList.Concat(deck.SubDeck.CardList).Append(Session.SelectGuest!.GuestCard);
        var taken = cast.OfType<CardModel>().Select(static card => card.HeroineMaster.Id).ToHashSet();
        // Written straight into the server's account, so the client still holds the old first card
        // when it starts.
        account.Get<CardBox>().recording_decks[0].main_card_ids[0] = User.CardList.First(card => !taken.Contains(card.HeroineMaster.Id)).Id;
        Record(deck);
        // The first role is the one that can't be shown, so each turn holds the main cast from the
        // second on.
        Assert.All(Replay.TurnList, turn => Assert.Equal(Replay.MainCastList[1..], turn.MainCastList.Select(static action => action.Cast)));
        // Her points are still part of the turns' totals; without them the sum would fall short of
        // the log.
        Assert.Equal(Replay.Result.ResultLog.TotalPoint, Replay.TurnList.Sum(static turn => turn.TotalPoint));
        Assert.True(User.GetItem(ItemTypeId.CurrencyCoin).Quantity > coins);
    }

    [Theory]
    [InlineData(302701, "closed")]
    [InlineData(302703, "tired")]
    [InlineData(300509, "twice")]
    [InlineData(390003, "card")]
    public void What_cannot_be_recorded_is_refused_and_costs_nothing(int error, string fault)
    {
        var rp = fault == "tired" ? 0 : 5;
        LogIn(rp);
        var deck = Prepare(level: LevelType.Beginner);
        var (guest, stage) = (Session.SelectGuest!, Session.SelectStage!.Master);
        if (fault == "twice")
        {
            var same = User.CardList.First(card => card.HeroineMaster.Id == guest.GuestCard.HeroineMaster.Id);
            // The guest's heroine now has a main role too, but only in the server's deck, so it is
            // the server that has to notice.
            account.Get<CardBox>().recording_decks[0].main_card_ids[0] = same.Id;
        }
        // A closed stage is asked for by its numbers, chapter 3 at level 3; the other cases name
        // the prepared stage at level 1.
        var (chapter, level) = fault == "closed" ? (3, 3) : (stage.ChapterId, 1);
        // One more than the guest's card id names a card that she did not offer.
        var (refused, guestCard) = (0, guest.GuestCard.Id + (fault == "card" ? 1 : 0));
        // Sent as a bare command instead of through Session.RequestStart, so that values can go
        // out that differ from the prepared ones.
        new RecordingStart(stage.RecordingId, chapter, level, deck.Id, guest.UserCode, guestCard, 0)
            .Play(static () => { }, exception => refused = exception.ErrorId);
        // The success callback does nothing, so a start that was wrongly accepted leaves refused
        // at 0 and the wait unfulfilled.
        Run.Until(() => refused != 0);
        Assert.Equal(error, refused);
        Assert.Equal(rp, account.Get<Purse>().staminas[1].current);
    }

    [Fact]
    public void From_home_through_the_replay_and_back()
    {
        LogIn(rp: 5, static account =>
        {
            account.Get<RecordingBook>().stages.Clear();
            account.Get<LessonBook>().chapters.RemoveAll(static chapter => chapter.lesson_id != Wall); // its anime can be shown
        });
        Playing.Enter(Run);
        Tap("recordingMenuButton", "recordingButton");
        Playing.Await(Run, SceneType.RecordingSelect);
        Tap("キャスティングへ");
        Playing.Await(Run, SceneType.RecordingPreparation);
        // Without a guest the recording can't be started; the same button works once she has been
        // called.
        Assert.False(Button("RecordingPreparation", "startButton").Interactable);
        Tap("guestIcon", "呼ぶ", "startButton");
        Playing.Await(Run, SceneType.RecordingAction);

        // Each role has a line for every cut, whoever speaks it.
        var sound = RecordingActionSceneSoundManager.Instance;
        foreach (var cast in Replay.MainCastList.Where(static cast => cast.Role is not null))
            Assert.All([1, 2, 3], turn => Assert.True(sound.PlayShowingVoice(cast.CardModel.HeroineMaster.Id, cast.GetVoiceMaster(turn)!).Exists()));

        // Held, it stands still; at three times the speed it comes to its end by itself.
        Tap("pauseButton");
        // Long enough that the replay would have left its first phase if the pause did not hold
        // it.
        Run.Frames(900);
        Assert.Equal(Phase.Start, Replay.State.CurrentPhase);
        Tap("pauseButton", "timeButton", "timeButton");
        var film = Run.Scenes.Find("RecordingAction")!.Roots[0].GetBelow<RecordingActionScreen>()!.Object.GetBelow<TextureImage>()!;
        // The film may take some frames to load, so both the image and its texture are waited for
        // before the replay is left to run on.
        Run.Until(() => film.Enabled && film.Texture is not null);
        Run.Until(static () => Replay.State.IsPlayResult, seconds: 120);
        Assert.Equal(Phase.RecordingEnd, Replay.State.CurrentPhase);
        Run.Frames(400);

        // Popups about the recording first, and then the theatre's news on the way back
        Tap("proceedButton");
        // The number of popups differs, so this goes on until the scene has changed.
        while (!SequenceManager.Instance.IsScene(SceneType.RecordingSelect))
        {
            Run.Frames(40);
            // The scene is asked again because it may have changed during the forty frames. A
            // popup over RecordingSelect is the news that is tapped away below and must stay open
            // until then.
            if (Popups.IsOpenPopup && !SequenceManager.Instance.IsScene(SceneType.RecordingSelect))
                Tap("closeButtonList");
        }
        Playing.Await(Run, SceneType.RecordingSelect);
        Run.Until(static () => Popups.IsOpenPopup);
        Tap("たのしみ！");
        Assert.True(User.ContentsLock.IsUnlockShowing);
        // Neither the triple speed nor the pause may outlast the replay, and its result has to be
        // let go.
        Assert.Equal((1f, false), (Run.Clock.Scale, Session.HasResult));
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_server_that_stops_leaves_the_player_where_they_were_and_a_recording_is_paid_once(bool standsStill)
    {
        Playing.Enter(Run);
        Go.To(SceneType.RecordingSelect);
        Playing.Await(Run, SceneType.RecordingSelect);
        foreach (var button in (string[])["キャスティングへ", "guestIcon"])
        {
            // First the tap that fails, then the same button again: after the trouble it must
            // still be there and work.
            TapInVain(button, standsStill);
            Tap(button);
        }
        Tap("呼ぶ");
        foreach (var button in (string[])["スキル", "みんなの収録"])
            TapInVain(button, standsStill);
        Assert.True(SequenceManager.Instance.IsScene(SceneType.RecordingPreparation));

        var (before, cost) = (Account.Get<Purse>().staminas[1].current, Session.Preparation!.GetCost());
        // The server has recorded, and only its answer gets lost.
        Run.Web.Trouble = static _ => new WebTrouble { Cut = true };
        Hand.Tap("収録スタート");
        // Answering the message sends the start once more, and the scene opens with the recording
        // that the server already has.
        AnswerTrouble();
        Playing.Await(Run, SceneType.RecordingAction);
        // With 5 before and a cost of 1 this must be 4; a second payment for the repeated request
        // would make it 3.
        Assert.Equal(before - cost, Account.Get<Purse>().staminas[1].current);
        Assert.Equal(before - cost, User.GetStamina(StaminaType.Recoding)!.Current);
    }

    /// <summary>With the replay, the way back to the works is gone too.</summary>
    [Fact]
    public void Who_can_get_back_to_no_recording_gets_home()
    {
        Playing.Enter(Run);
        Go.To(SceneType.RecordingSelect);
        Playing.Await(Run, SceneType.RecordingSelect);
        Tap("キャスティングへ", "guestIcon", "呼ぶ", "収録スタート", "結果へ");
        Run.Frames(300);
        // The next request is refused. It is queued just before the tap, so that it meets the way
        // back and nothing earlier.
        World.Refusals.Enqueue(new Refusal(303501, "…"));
        Tap("proceedButton");
        while (!SequenceManager.Instance.IsScene(SceneType.Home))
        {
            // What pops up here is not fixed, so the last button that can be pressed is taken
            // until home is reached.
            if (Popups.IsOpenPopup)
                Tap(Popups.Object.GetAllBelow<Button>().Last(static button => button.Interactable));
            Run.Frames(30);
        }
        Playing.Await(Run, SceneType.Home);
        // A way back that broke off must not leave the back button locked.
        Assert.True(UI.IsBackButtonEnable);
    }

    private static Button Button(string scene, string name) =>
        Run.Scenes.Find(scene)!.Roots[0].GetAllBelow<Button>().First(button => button.Object.Name == name);
}
