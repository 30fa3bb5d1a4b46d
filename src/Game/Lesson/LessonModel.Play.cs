/*
 * Carries a lesson from one server answer to the next, with the state of the run kept in Lesson. A
 * list answer fills the lessons to choose from; Start, Report, Repeat and Close then go to a
 * LessonKind, which sends the command and, for the first three, hands the answer back to the
 * matching method here. The order matters: the result is reckoned from the TurnTotal that the
 * beginning set, and a repeat moves it on. The result methods read the player's old figures from
 * User before SetPlayerData replaces them.
 */
using BRIO.Menu.Event;
using BRIO.Menu.Lesson.LessonAction;
using Quill.Network;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson;

// The way of a lesson, from the choice to the last look at its result: what the server answers changes the session
partial class LessonModel
{
    /// <summary>
    /// The player's rank at which Reward tracks an event, once it is reached or passed.
    /// </summary>
    private const int AdvancedRank = 30;

    /// <summary>Begins the chosen lesson, for its price.</summary>
    public Task Start() => Start(Kind);

    /// <summary>
    /// Takes the kind from its caller, so that a lesson can begin as one that LessonKind.Of does
    /// not answer, such as AprilLessons.
    /// </summary>
    internal async Task Start(LessonKind kind)
    {
        // The deck has to settle first, because the command names it by its id. If this fails, no
        // start is sent.
        await FindDeck().Settle();
        await kind.Start(this);
    }

    /// <summary>Reports a lesson that was played, and takes what it has brought.</summary>
    public Task Report(LessonActionResultRequestModel outcome) => Kind.Report(this, outcome);

    /// <summary>Begins the same chapter once more, as the lesson before has ended.</summary>
    public Task Repeat(LessonActionSceneModel ended)
    {
        // Lesson takes over the ended scene before the request goes out. The answer then sets
        // mode, tension and training anew in SetLessonRetryResponseData.
        Lesson.GoOnFrom(ended);
        return Kind.Repeat(this);
    }

    /// <summary>The player has seen the result, and goes.</summary>
    public Task Close() => Kind.Close();

    private static UserModelManager User => UserModelManager.Instance;
    /// <summary>
    /// Found anew at each use, so the end of the tutorial or another LessonType counts from the
    /// next call on.
    /// </summary>
    internal LessonKind Kind => LessonKind.Of(Lesson.LessonType);

    /// <summary>
    /// Progress stops at the goal: with a TurnTotal of 90, a StepProgress of 20 and a ClearProgress
    /// of 100 this is 100, not 110. It is right only while Lesson.TurnTotal still holds the value
    /// from before the lesson.
    /// </summary>
    private int TurnTotalAfterLesson => Math.Min(Lesson.TurnTotal + Lesson.LessonStageModel.StepProgress, Lesson.LessonStageModel.ClearProgress);

    // Choosing

    /// <summary>Gets the lessons of a kind. Whoever looks at them has given up the one under way.</summary>
    public async Task RequestLessonIndex(LessonType lessonType)
    {
        // The answer is awaited before anything changes, so a request that fails leaves the lists
        // and the saved lesson as they were.
        SetLessonResponseData(lessonType, await new Api.Lesson((int)lessonType).Send());
        Lesson.EventId = 0;
        LessonSaveData.Delete(0);
    }

    public void SetLessonResponseData(LessonType lessonType, Api.Lesson.Answer data)
    {
        // A fever does not reach into a newly chosen lesson: Fever becomes Normal here, and other
        // modes stay as the server sent them.
        SetBeginning(data.lesson_mode == (int)LessonMode.Fever ? (int)LessonMode.Normal : data.lesson_mode, data.mode_type, data.tension, data.training_mode);
        (LessonDropContentType, LessonDropContentParamList) = ((DropContentType)data.drop_content_type, data.drop_content_param_list);
        // One CampaignModel serves all lessons of the answer and is also kept as the campaign of
        // their kind.
        var (lessons, campaigns) = (Array.ConvertAll(data.lesson_list, info => new LessonProductModel(lessonType, info, 0)), new CampaignModel(data.campaign));
        Array.ForEach(lessons, lesson => lesson.SetCampaign(campaigns));
        // Replaces the list of the kind that was asked for and leaves the others. Main and Event
        // share NormalCampaign, so the later answer of the two wins.
        switch (lessonType)
        {
            case LessonType.Main: (LessonDataList, NormalCampaign) = (lessons, campaigns); break;
            case LessonType.Week: (WeekLessonDataList, WeekCampaign) = (lessons, campaigns); break;
            case LessonType.Event: (EventLessonDataList, NormalCampaign) = (lessons, campaigns); break;
        }
        Lesson.HeroineBondsList = BondsOf(data.heroine_bonds_list);
        RequestModel = new LessonRequestModel(data);
    }

    /// <summary>The lesson of an event, which its own screen asked for.</summary>
    public LessonProductModel SetLessonResponseData(EventLessonSelectList.Answer data, int productId, long endAt)
    {
        SetBeginning(data.lesson_mode, data.mode_type, data.tension, data.training_mode);
        EventLessonDataList = [new LessonProductModel(LessonType.Event, productId, data.lesson_info, endAt)];
        (NormalCampaign, WeekCampaign) = (new(data.campaign), new(null));
        EventLessonDataList[0].SetCampaign(NormalCampaign);
        Lesson.HeroineBondsList = BondsOf(data.heroine_bonds_list);
        RequestModel = new LessonRequestModel(data);
        return EventLessonDataList[0];
    }

    /// <summary>The tutorial's only lesson, which is chosen at once.</summary>
    public void SetLessonResponseData(TutorialLesson.Answer data)
    {
        SetBeginning(data.lesson_mode, data.mode_type, data.tension, data.training_mode);
        var lesson = new LessonProductModel(LessonType.Main, data.lesson, 0);
        (LessonDataList, NormalCampaign, WeekCampaign) = ([lesson], new(null), new(null));
        // The tutorial needs at least one heroine group with one chapter in the answer; the first
        // of each is taken.
        var chapter = lesson.LessonHeroineGroupList[0].ChapterList[0];
        SetSelectLessonStageId(LessonType.Main, lesson.Id, lesson.LessonId, chapter.ChapterNo, chapter.HeroineId);
    }

    private void SetBeginning(int lessonMode, int modeType, int tension, CommonLesson.TrainingModeData training) =>
        Lesson.SetBeginning((LessonMode)lessonMode, (ModeType)modeType, tension, new TrainingModeDataModel(training.fever_point, training.turn_count));

    private static HeroineBondsDataModel[] BondsOf(CommonLesson.HeroineBondsData[] list) =>
        Array.ConvertAll(list, static bonds => new HeroineBondsDataModel(bonds.chara_id, bonds.level));

    // Beginning

    public void SetLessonStartResponseData(CommonLesson.StartData data)
    {
        // Belongs to a first start. A repeat calls AddRepeatCount instead, and the tutorial's
        // start does neither.
        Lesson.BeginRun();
        Begin(new LessonLogicParameterModel(data));
        User.UpdateStamina(data.lp);
        AppNotificationModel.AddTemprary(data.app_notification);
    }

    public void SetLessonStartResponseData(TutorialLessonStart.Answer data) => Begin(new LessonLogicParameterModel(data));

    /// <summary>
    /// Shared by the usual and the tutorial's start. Turns count on from the progress the stage has
    /// already: with a Progress of 40, TurnTotal begins at 40. Lesson.Begin comes last, when
    /// parameters and TurnTotal are in place.
    /// </summary>
    private void Begin(LessonLogicParameterModel parameters)
    {
        SetLessonLogicParameter(parameters);
        Lesson.TurnTotal = Lesson.LessonStageModel.Progress;
        Lesson.Begin();
    }

    /// <summary>Takes up the lesson that was under way when the game ended. Its turns come out the same.</summary>
    public void TakeUp(LessonSaveData saved)
    {
        // Has to come first, since the steps below, FindLinkBonuses among them, read Lesson.
        Lesson = saved;
        if (saved.IsEvent)
            EventModel.Instance.SetEventId(saved.EventId);
        // The product is built from what was saved, without asking the server for the list again.
        LessonData = new LessonProductModel(saved.StartDayOfWeekList, saved.ProductId, saved.LessonId, saved.LessonType, saved.EventEndAt);
        SetLessonLogicParameter(saved.LessonLogicParameter);
        LessonSelectSceneModel.Choose(saved.LessonType, saved.ProductId, saved.HeroineId);
        FindLinkBonuses();
    }

    /// <summary>Chooses the links that can learn something, as the preparation of the lesson did.</summary>
    public void FindLinkBonuses()
    {
        // The preparation is dropped afterwards; it is used for what its two calls leave behind.
        var preparation = new LessonPreparation.LessonPreparationSceneModel(Lesson.LessonStageModel);
        preparation.SetLessonableLinkBonusList(FindDeck());
        preparation.SetDeck(FindDeck());
    }

    // Ending

    /// <summary>First takes down how the player stands, and only then gives them what the lesson brought.</summary>
    public void SetLessonResultResponseData(CommonLesson.ResultData data)
    {
        foreach (var item in data.drop_item_list)
            Lesson.AddDrop(item.type, item.id, item.quantity);
        foreach (var piece in data.piece_list)
        {
            // The answer tells how many pieces there are now, so the drop is the difference: 5
            // before and 8 after add 3. A piece that is missing from the earlier list, or has not
            // changed, adds nothing.
            var before = Array.Find(data.before_piece_list, before => (before.type, before.id) == (piece.type, piece.id));
            if (before is not null && before.quantity != piece.quantity)
                Lesson.AddDrop(piece.type, piece.id, piece.quantity - before.quantity);
        }

        InitResultModel(data);
        Lesson.Stories.Add(data);
        // Needs the ResultModel that InitResultModel has just made, and a User that Reward has not
        // changed yet.
        SetResultModel();
        // Hands over the answer together with the earlier figures, because User no longer has
        // those after the next line.
        Lesson.End(data, new BeforeLesson(ResultModel!));
        Reward(data.rank, () => User.SetPlayerData(data, Lesson.DeckId, Lesson.IsEvent), data.app_notification);
    }

    public void SetLessonResultResponseData(TutorialLessonResult.Answer data)
    {
        ResultModel = new LessonActionResultModel();
        ResultModel.Init(data, Lesson.ProductId);
        ResultModel.TurnTotal = TurnTotalAfterLesson;
        SetResultModelWithPieces();
        // SetResultModel has put in User.FollowMax; the tutorial's answer brings its own figure,
        // which must be written after that.
        ResultModel.BeforeFollowMax = data.follow_max;
        User.SetPlayerData(data, Lesson.DeckId);
    }

    /// <summary>The result again that was not seen to its end.</summary>
    public void RestoreResult()
    {
        // Gives the player nothing again. The earlier figures come from Lesson.Before, because
        // User may already hold what the lesson brought.
        InitResultModel(Lesson.LessonResultResponse);
        Lesson.Before.Restore(ResultModel!);
    }

    private void InitResultModel(CommonLesson.ResultData data)
    {
        ResultModel = new LessonActionResultModel();
        ResultModel.Init(data, Lesson.ProductId, Lesson.LessonId, Lesson.ChapterId, Lesson.HeroineId, Lesson.IsEvent);
        Lesson.LessonStageModel.UpdateMissionList(data.mission_list, Lesson.LessonId, Lesson.IsEvent);
        // An id of 0 means that no recording was unlocked.
        if (Lesson.IsEvent && ResultModel.UnlockRecordingId != 0)
            EventModel.Instance.UpdateUnlockRecording();
        ResultModel.TurnTotal = TurnTotalAfterLesson;
    }

    /// <summary>
    /// Reads User, the deck and the links as they are at this moment, so it must run before
    /// SetPlayerData. ResultModel must have had its Init, since the new SubCastMax follows from
    /// result.UserRank. A stamina the player does not have counts as 0.
    /// </summary>
    private void SetResultModel()
    {
        var result = ResultModel!;
        (result.BeforeUserRank, result.BeforeUserExp, result.BeforeNextExp) = (User.Rank, User.Exp, User.NextExp);
        (result.BeforeTurnTotal, result.BeforeFollowMax) = (Lesson.TurnTotal, User.FollowMax);
        result.SetBeforeLinkBonusList(LinkBonusList);
        result.BeforeCardList = Array.ConvertAll(FindDeck().CardList, static card => new LessonActionCardModel(new CardModel(card!)));
        (result.BeforeLpMax, result.BeforeRpMax) = (User.GetStamina(StaminaType.Lesson)?.Max ?? 0, User.GetStamina(StaminaType.Recoding)?.Max ?? 0);
        (result.BeforeSubCastMax, result.SubCastMax) =
            (RecordingSubDeckModel.GetSubCardLimit(User.Rank), RecordingSubDeckModel.GetSubCardLimit(result.UserRank));
    }

    /// <summary>Where the answer does not tell what the player had.</summary>
    private void SetResultModelWithPieces()
    {
        SetResultModel();
        var pieces = from id in Enumerable.Range(1, 4)
                     select new ItemModel(ItemType.ActPiece, id, User.GetItem(ItemType.ActPiece, id).Quantity);
        // The query runs here, at once. Left unread until after SetPlayerData, it would give the
        // new quantities of pieces 1 to 4.
        ResultModel!.BeforePieceList = [.. pieces];
    }

    private static void Reward(int rank, Action give, Common.AppNotificationData notifications)
    {
        // Compares the old rank with the new one, so it must stand before give(). Going from 29 to
        // 31 tracks the event; going from 30 to 31 does not.
        if (User.Rank < AdvancedRank && rank >= AdvancedRank)
            AdjustManager.Instance.TrackEvent(AdjustEventParam.GetEvent(AdjustEventName.PLAYER_LEVEL_30));
        give();
        AppNotificationModel.AddTemprary(notifications);
    }

    // Going on

    public void SetLessonRetryResponseData(CommonLesson.RetryData data)
    {
        // Moves TurnTotal on by the lesson that has ended, so a second call for the same answer
        // would count it twice.
        Lesson.TurnTotal = TurnTotalAfterLesson;
        SetLessonLogicParameter(new LessonLogicParameterModel(data));
        SetBeginning(data.lesson_mode, data.mode_type, data.tension, data.training_mode);
        Lesson.AddRepeatCount(1);
        // A link that has just been opened stands with the others.
        FindLinkBonuses();
        User.UpdateStamina(data.start.lp);
        Lesson.Begin();
    }

    /// <summary>For developers: a lesson that nobody sees.</summary>
    public async Task PlayDebugLesson()
    {
        // The steps depend on each other: Init reads the session that Start has filled, Execute
        // plays up to TurnMax turns, and Report sends what they left in the state. An error ends
        // the chain, and Close is then not reached.
        await Start();
        var state = new LessonActionSceneModel();
        state.Init(this);
        LessonActionLogic.Execute(state, state.StageModel.TurnMax);
        await Report(state.ResultRequestModel);
        await Close();
    }

    // While the player is away

    internal void SetAutoLessonResumeData(LessonAutoModel autoModel)
    {
        Lesson.Choose(null, Lesson.ProductId, autoModel.LessonId, autoModel.ChapterNo, autoModel.CharacterId);
        Lesson.DeckId = autoModel.DeckId;
        if (autoModel.StageType == LessonAutoModel.LessonStageType.Event)
            Lesson.EventId = autoModel.LessonId;
        Lesson.RepeatMode = RepeatType.None;
        // Comes last, because it works from the stage and the deck chosen above.
        FindLinkBonuses();
    }

    /// <summary>Lets the next lesson begin as this one has ended.</summary>
    public void GoOnFrom(LessonActionSceneModel ended)
    {
        Lesson.GoOnFrom(ended);
        // Links at their highest level drop out, since they have nothing left to learn.
        LinkBonusList = [.. ended.LinkBonusList.Where(static bonus => !bonus.IsLevelMax).Select(static bonus => new LinkBonusModel(bonus))];
    }

    internal void SetLessonResultResponseData(LessonAutoResult.Answer data)
    {
        foreach (var item in data.drop_item_list)
            Lesson.AddDrop(item.type, item.id, item.quantity);
        // The pieces are taken from LessonAutoModel and added whole, where the usual result has to
        // work out differences.
        foreach (var piece in LessonAutoModel.Instance.Pieces)
            Lesson.AddDrop((int)piece.Type, piece.Id, piece.Quantity);
        DropRequestList = [.. ItemModel.Create(data.drop_request_list)];

        ResultModel = new LessonActionResultModel();
        ResultModel.Init(data, Lesson.ProductId, Lesson.LessonId, Lesson.ChapterId, Lesson.HeroineId, Lesson.IsEvent);
        // The server sends the progress ready-made here, so TurnTotalAfterLesson is not used.
        ResultModel.TurnTotal = data.progress;
        Lesson.LessonStageModel.UpdateMissionList(data.mission_list, Lesson.LessonId, Lesson.IsEvent);
        Lesson.Stories.Add(data);
        // The links of the session have learnt already what the player's own learn only now.
        FindLinkBonuses();
        SetResultModelWithPieces();
        Reward(data.rank, () => User.SetPlayerData(data, Lesson.DeckId, Lesson.IsEvent), data.app_notification);
        FindLinkBonuses();
    }
}
