/*
 * Sends the commands of a lesson and writes their answers into the session's own properties. A
 * list answer offers lessons, a start sets up the run, a result builds ResultModel and rewards the
 * player, and a retry either sets up the next run or closes the lesson. Until the tutorial has
 * ended, TutorialModel asks for the list and the start instead. What must outlive the game goes
 * through Save into slot 0 of LessonSaveData, from which SetLessonSaveData and SetResultModel
 * bring back a lesson or its result.
 */
using BRIO.Menu.Event;
using BRIO.Menu.Lesson.LessonAction;
using Quill.Network;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson;

// What the session asks the server, and what it makes of the answers
partial class LessonModel
{
    /// <summary>
    /// Reward compares the ranks before and after a lesson with this one.
    /// </summary>
    private const int AdvancedRank = 30;

    private static UserModelManager User => UserModelManager.Instance;
    /// <summary>
    /// Looks the stage up by lesson, heroine and chapter at each use, in the events' master data or
    /// the usual ones. A lesson must have been chosen, and its stage must exist there.
    /// </summary>
    private LessonStageMasterModel StageMaster => (LessonData!.IsEvent
        ? MasterModelManager.Instance.GetEventLessonStage(LessonId, HeroineId, ChapterId)
        : MasterModelManager.Instance.GetLessonStage(LessonId, HeroineId, ChapterId))!;

    /// <summary>
    /// The six counts as one array, so that they can be cleared together and taken back from a
    /// save.
    /// </summary>
    internal int[] Totals
    {
        // The order has to match the setter below; otherwise counts would change places when a
        // saved array is put back.
        get => [TotalTrainingCount, TotalFeverGameCount, TotalFeverMaxGameCount, BeforeTotalTrainingCount, BeforeTotalFeverGameCount, BeforeTotalFeverMaxGameCount];
        // Needs at least six numbers; a shorter array throws.
        private set => (TotalTrainingCount, TotalFeverGameCount, TotalFeverMaxGameCount, BeforeTotalTrainingCount, BeforeTotalFeverGameCount, BeforeTotalFeverMaxGameCount) =
            (value[0], value[1], value[2], value[3], value[4], value[5]);
    }

    /// <summary>Gets the lessons of a kind. Whoever looks at them has given up the one under way.</summary>
    public void RequestLessonIndex(LessonType lessonType, Action? onCompleted, ErrorDelegate onError)
    {
        // In the tutorial no command is sent from here. TutorialModel asks, and the answer goes to
        // the overload that also chooses the lesson.
        if (!GameModel.IsTutorialEnd)
        {
            TutorialModel.Instance.RequestLesson(answer =>
            {
                SetLessonResponseData(answer);
                LessonSaveData.Delete(0);
                onCompleted?.Invoke();
            });
            return;
        }
        var command = new Api.Lesson((int)lessonType);
        command.Play(() =>
        {
            // Runs when the answer has come, so a request that fails leaves the lists, EventId and
            // the saved lesson untouched. onCompleted comes last and finds the session up to date.
            SetLessonResponseData(lessonType, command.ResponseData);
            EventId = 0;
            LessonSaveData.Delete(0);
            onCompleted?.Invoke();
        }, onError);
    }

    public void SetLessonResponseData(LessonType lessonType, Api.Lesson.Answer data)
    {
        // A list answer that still says Fever is taken as Normal, so a new lesson does not begin
        // in the middle of a fever.
        SetBeginning(data.lesson_mode == (int)LessonMode.Fever ? (int)LessonMode.Normal : data.lesson_mode, data.mode_type, data.tension, data.training_mode);
        (LessonDropContentType, LessonDropContentParamList) = ((DropContentType)data.drop_content_type, data.drop_content_param_list);
        // The lessons and the session share one CampaignModel. The 0 stands where an event's
        // lesson has its end time.
        var (lessons, campaigns) = (Array.ConvertAll(data.lesson_list, info => new LessonProductModel(lessonType, info, 0)), new CampaignModel(data.campaign));
        Array.ForEach(lessons, lesson => lesson.SetCampaign(campaigns));
        // Week has a campaign of its own, while Main and Event write to the same one. The lists of
        // the other kinds stay as they are.
        switch (lessonType)
        {
            case LessonType.Main: (LessonDataList, NormalCampaign) = (lessons, campaigns); break;
            case LessonType.Week: (WeekLessonDataList, WeekCampaign) = (lessons, campaigns); break;
            case LessonType.Event: (EventLessonDataList, NormalCampaign) = (lessons, campaigns); break;
        }
        HeroineBondsList = BondsOf(data.heroine_bonds_list);
        RequestModel = new LessonRequestModel(data);
    }

    /// <summary>The lesson of an event, which its own screen asked for.</summary>
    public LessonProductModel SetLessonResponseData(EventLessonSelectList.Answer data, int productId, long endAt)
    {
        SetBeginning(data.lesson_mode, data.mode_type, data.tension, data.training_mode);
        // The list has exactly one lesson, so the one that gets the campaign below is also the one
        // returned.
        EventLessonDataList = [new LessonProductModel(LessonType.Event, productId, data.lesson_info, endAt)];
        (NormalCampaign, WeekCampaign) = (new(data.campaign), new(null));
        EventLessonDataList[0].SetCampaign(NormalCampaign);
        HeroineBondsList = BondsOf(data.heroine_bonds_list);
        RequestModel = new LessonRequestModel(data);
        return EventLessonDataList[0];
    }

    /// <summary>The tutorial's only lesson, which is chosen at once.</summary>
    public void SetLessonResponseData(TutorialLesson.Answer data)
    {
        SetBeginning(data.lesson_mode, data.mode_type, data.tension, data.training_mode);
        var lesson = new LessonProductModel(LessonType.Main, data.lesson, 0);
        (LessonDataList, NormalCampaign, WeekCampaign) = ([lesson], new(null), new(null));
        // Takes the first chapter of the first heroine; the answer must have both, or the index
        // throws.
        var chapter = lesson.LessonHeroineGroupList[0].ChapterList[0];
        SetSelectLessonStageId(LessonType.Main, lesson.Id, lesson.LessonId, chapter.ChapterNo, chapter.HeroineId);
    }

    private static HeroineBondsDataModel[] BondsOf(CommonLesson.HeroineBondsData[] list) =>
        Array.ConvertAll(list, static bonds => new HeroineBondsDataModel(bonds.chara_id, bonds.level));

    /// <summary>What a chapter can drop.</summary>
    public void RequestLessonDropList(LessonType lessonType, int lessonId, int heroineId, int chapterId, Action<LessonDropList.Answer>? onCompleted, ErrorDelegate onError)
    {
        // Event lessons send 2; Main and Week both send 1.
        var command = new LessonDropList(lessonType == LessonType.Event ? 2 : 1, lessonId, heroineId, chapterId);
        // The answer goes straight to the caller, and the session keeps nothing of it.
        command.Play(() => onCompleted?.Invoke(command.ResponseData), onError);
    }

    /// <summary>Begins the chosen lesson.</summary>
    public void RequestLessonStart(Action? onCompleted, ErrorDelegate onError)
    {
        // TutorialModel sends the tutorial's start. Its answer has a type of its own and therefore
        // an overload of its own.
        if (!GameModel.IsTutorialEnd)
        {
            TutorialModel.Instance.RequestLessonStart(answer =>
            {
                SetLessonStartResponseData(answer);
                onCompleted?.Invoke();
            });
            return;
        }
        if (LessonData!.IsEvent)
        {
            // Whatever comes of it, the event is not as it was.
            EventModel.Instance.IsRequestTop = true;
            var command = new EventLessonStart(LessonId, HeroineId, ChapterId, DeckId);
            // The answer is passed as a function, because ResponseData is to be read after the
            // command has been played, not now.
            Play(command, () => command.ResponseData.start);
        }
        else
        {
            var command = new LessonStart(LessonId, HeroineId, ChapterId, DeckId);
            Play(command, () => command.ResponseData.start);
        }

        // Serves both commands, which differ in the type of their answer. The last handler is for
        // an error that comes along with an answer: it takes the answer all the same, but shows
        // the error and does not call onCompleted.
        void Play(CommandBase command, Func<CommonLesson.StartData> answer) => command.Play(() =>
        {
            SetLessonStartResponseData(answer());
            onCompleted?.Invoke();
        }, onError, isForceRetry: false, exception =>
        {
            SetLessonStartResponseData(answer());
            // The lesson has begun on the server, so it is written down before the critical error
            // is shown and can be taken up later.
            Save(data => data.SetLessonData(this));
            PopupManager.Instance.ErrorCritical(exception);
        });
    }

    /// <summary>
    /// Clears what the run before has gathered: no drops, no fevers under way, a first repeat and
    /// six counts of 0. The stamina is set to what the server says is left.
    /// </summary>
    public void SetLessonStartResponseData(CommonLesson.StartData data)
    {
        (DropItemList, RepeatCount, NowFeverCount, Totals) = ([], 1, 0, new int[6]);
        Begin(new LessonLogicParameterModel(data));
        User.UpdateStamina(data.lp);
        AppNotificationModel.AddTemprary(data.app_notification);
    }

    /// <summary>The tutorial's lesson begins, which nobody repeats or comes back to.</summary>
    public void SetLessonStartResponseData(TutorialLessonStart.Answer data) => Begin(new LessonLogicParameterModel(data));

    private void Begin(LessonLogicParameterModel parameters)
    {
        SetLessonLogicParameter(parameters);
        // Counts on from the progress that the chosen stage has reached. The lesson must be chosen
        // and must have a stage for this heroine and chapter.
        TurnTotal = LessonData!.FindStage(HeroineId, ChapterId)!.Progress;
    }

    /// <summary>For developers: the server alone plays the chosen lesson, and the player has what it brings.</summary>
    public async Task PlayDebugLesson()
    {
        // Start, result and close must reach the server in this order. The outcome is an empty
        // one: four piece counts of 0, no items, no turns, and the session's present mode and
        // tension.
        if (LessonData!.IsEvent)
        {
            await new EventLessonStart(LessonId, HeroineId, ChapterId, DeckId).Send();
            await new EventLessonResult(LessonId, HeroineId, ChapterId, new int[4], [], [], Tension, [], [], (int)LessonMode, (int)ModeType, new(), 0, new(), 0).Send();
            await new EventLessonRetry(0, 0, 0, 0, 0).Send();
            EventModel.Instance.IsRequestTop = true;
        }
        else
        {
            await new LessonStart(LessonId, HeroineId, ChapterId, DeckId).Send();
            await new LessonResult(LessonId, HeroineId, ChapterId, new int[4], [], [], [], Tension, [], [], (int)LessonMode, (int)ModeType, new(), 0, new(), 0, [], 0).Send();
            await new LessonRetry(0, 0, 0, 0, 0).Send();
        }
        // The answers above were not taken into the session, so the player's data is fetched
        // whole.
        User.SetPlayerData(await new Player().Send());
    }

    /// <summary>Reports a lesson that was played. It is sent until it arrives.</summary>
    public void RequestLessonResult(LessonActionResultRequestModel requestModel, Action onCompleted, ErrorDelegate onError)
    {
        var outcome = requestModel;
        // The two commands take different arguments: the event's has no list of event items, no
        // campaign ids and no start time.
        if (LessonData!.IsEvent)
        {
            var command = new EventLessonResult(outcome.LessonId, outcome.CharacterId, outcome.ChapterNo, outcome.DropPieces,
                outcome.DropItemStringList, outcome.DropRequestStringList, outcome.Tension, outcome.CardResultStringList,
                outcome.LinkBonusResultStringList, (int)outcome.LessonMode, (int)outcome.ModeType,
                new() { fever_point = outcome.TrainingModeFeverPoint, turn_count = outcome.TrainingModeTurnCount }, outcome.TrainingModeCount,
                new() { type = outcome.FeverModeType, turn_count = outcome.FeverModeTurnCount }, outcome.FeverModeCount);
            Play(command, () => command.ResponseData.result);
        }
        else
        {
            var command = Report(outcome);
            Play(command, () => command.ResponseData.result);
        }

        // The player has already played what this reports, so it is sent with isForceRetry. Both
        // handlers take the result, but onCompleted follows only where no error came with it.
        void Play(CommandBase command, Func<CommonLesson.ResultData> answer) => command.Play(() =>
        {
            Take(answer());
            onCompleted();
        }, onError, isForceRetry: true, exception =>
        {
            Take(answer());
            PopupManager.Instance.ErrorCritical(exception);
        });

        // The training count is added after the result is taken, so an attempt without an answer
        // does not count.
        void Take(CommonLesson.ResultData result)
        {
            SetLessonResultResponseData(result);
            AddTotalTrainingCount(outcome.TrainingModeCount);
            SetBeforeTotalData();
        }
    }

    /// <summary>What the server is told of a lesson that belongs to no event.</summary>
    public LessonResult Report(LessonActionResultRequestModel outcome) => new(
        outcome.LessonId, outcome.CharacterId, outcome.ChapterNo, outcome.DropPieces,
        outcome.DropItemStringList, outcome.DropEventItemStringList, outcome.DropRequestStringList, outcome.Tension,
        outcome.CardResultStringList, outcome.LinkBonusResultStringList, (int)outcome.LessonMode, (int)outcome.ModeType,
        new() { fever_point = outcome.TrainingModeFeverPoint, turn_count = outcome.TrainingModeTurnCount }, outcome.TrainingModeCount,
        new() { type = outcome.FeverModeType, turn_count = outcome.FeverModeTurnCount }, outcome.FeverModeCount,
        LessonLogicParameterData.CampaignEventIdList, LessonLogicParameterData.LessonStartAt);

    /// <summary>First takes down how the player stands, and only then gives them what the lesson brought.</summary>
    public void SetLessonResultResponseData(CommonLesson.ResultData data)
    {
        foreach (var item in data.drop_item_list)
            AddDrop(item.type, item.id, item.quantity);
        // Pieces come as totals from before and after: 12 and then 15 give a drop of 3. Without an
        // entry from before there is no difference to add, and equal totals are passed over.
        foreach (var piece in data.piece_list)
            if (Array.Find(data.before_piece_list, before => (before.type, before.id) == (piece.type, piece.id)) is { } before && before.quantity != piece.quantity)
                AddDrop(piece.type, piece.id, piece.quantity - before.quantity);

        // Makes the ResultModel that the next two steps fill and save.
        InitResultModel(data);
        SetResultModel();
        // Stands between SetResultModel and Reward, so that the save holds the figures from before
        // the reward. SetResultModel(LessonSaveData) needs them to show the result again.
        Save(saved =>
        {
            saved.SetLessonResultResponseData(data);
            saved.SetLessonResultData(ResultModel!, DropItemList);
        });

        Reward(data.rank, () => User.SetPlayerData(data, DeckId, LessonData!.IsEvent), data.app_notification);
    }

    private static void Reward(int rank, Action give, Common.AppNotificationData notifications)
    {
        // Must be read before give() changes User.Rank. From 29 to 30 the event is tracked; a
        // player who had 30 already does not set it off again.
        if (User.Rank < AdvancedRank && rank >= AdvancedRank)
            AdjustManager.Instance.TrackEvent(AdjustEventParam.GetEvent(AdjustEventName.PLAYER_LEVEL_30));
        give();
        AppNotificationModel.AddTemprary(notifications);
    }

    /// <summary>The result of the tutorial's lesson, which the tutorial asked for.</summary>
    public void SetLessonResultResponseData(TutorialLessonResult.Answer data)
    {
        ResultModel = new LessonActionResultModel();
        ResultModel.Init(data, ProductId);
        ResultModel.TurnTotal = TurnTotalAfterLesson;
        // Reads the pieces and figures the player has now, so SetPlayerData has to wait until the
        // end.
        SetResultModelWithPieces();
        // Overwrites the User.FollowMax that SetResultModel has just put in, so the two lines
        // can't change places.
        ResultModel.BeforeFollowMax = data.follow_max;
        User.SetPlayerData(data, DeckId);
    }

    /// <summary>
    /// Keeps one entry for each type and id: a drop of 2 and another of 3 of the same item become
    /// one entry of 5.
    /// </summary>
    private void AddDrop(int type, int id, int quantity)
    {
        var typeId = ItemModel.CreateTypeId((ItemType)type, id);
        if (DropItemList.Find(item => item.TypeId == typeId) is { } same)
            same.AddQuantity(quantity);
        else
            DropItemList.Add(new ItemModel(typeId, quantity));
    }

    /// <summary>
    /// Used for a fresh answer and for a saved one alike, so it leaves the player's data alone.
    /// </summary>
    private void InitResultModel(CommonLesson.ResultData data)
    {
        ResultModel = new LessonActionResultModel();
        ResultModel.Init(data, ProductId, LessonId, ChapterId, HeroineId, LessonData!.IsEvent);
        SelectStageData!.UpdateMissionList(data.mission_list, LessonId, LessonData.IsEvent);
        // 0 stands for no unlocked recording, and outside an event the id is not looked at.
        if (LessonData.IsEvent && ResultModel.UnlockRecordingId != 0)
            EventModel.Instance.UpdateUnlockRecording();
        // Puts the new progress in the result alone. TurnTotal keeps the old value, which
        // SetResultModel still needs and a retry moves on.
        ResultModel.TurnTotal = TurnTotalAfterLesson;
        Stories.Add(data);
    }

    /// <summary>
    /// Adds the length of the stage, but not beyond its goal: 95 and a Length of 10 with a
    /// ClearProgress of 100 make 100.
    /// </summary>
    private int TurnTotalAfterLesson => Math.Min(TurnTotal + StageMaster.Length, StageMaster.ClearProgress);

    /// <summary>
    /// Takes the player's side of the comparison from User, so it must run before the reward. The
    /// later sub cast limit comes from the rank in the result, which Init must have filled. A
    /// missing stamina gives a maximum of 0.
    /// </summary>
    private void SetResultModel()
    {
        var result = ResultModel!;
        (result.BeforeUserRank, result.BeforeUserExp, result.BeforeNextExp) = (User.Rank, User.Exp, User.NextExp);
        (result.BeforeTurnTotal, result.BeforeFollowMax) = (TurnTotal, User.FollowMax);
        result.SetBeforeLinkBonusList(LinkBonusList);
        result.BeforeCardList = Array.ConvertAll(FindDeck().CardList, static card => new LessonActionCardModel(new CardModel(card!)));
        (result.BeforeLpMax, result.BeforeRpMax) = (User.GetStamina(StaminaType.Lesson)?.Max ?? 0, User.GetStamina(StaminaType.Recoding)?.Max ?? 0);
        (result.BeforeSubCastMax, result.SubCastMax) =
            (RecordingSubDeckModel.GetSubCardLimit(User.Rank), RecordingSubDeckModel.GetSubCardLimit(result.UserRank));
    }

    /// <summary>Plays the same chapter once more, or closes the lesson. It is sent until it arrives.</summary>
    public void RequestLessonRetry(bool isRetry, LessonType type, Action? onCompleted, ErrorDelegate onError)
    {
        // The tutorial's lesson has nothing to repeat or close on the server, so the caller simply
        // goes on.
        if (!GameModel.IsTutorialEnd)
        {
            onCompleted?.Invoke();
            return;
        }
        // To repeat, the flag is 1 and the ids are those of the session. To close, default makes
        // all five numbers 0.
        var (flag, lesson, heroine, chapter, deck) = isRetry ? (1, LessonId, HeroineId, ChapterId, DeckId) : default;
        // Goes by the type the caller gives, not by LessonData as the start and the result do.
        if (type == LessonType.Event)
        {
            var command = new EventLessonRetry(flag, lesson, heroine, chapter, deck);
            Play(command, () => command.ResponseData.retry);
        }
        else
        {
            var command = new LessonRetry(flag, lesson, heroine, chapter, deck);
            Play(command, () => command.ResponseData.retry);
        }

        void Play(CommandBase command, Func<CommonLesson.RetryData> answer) => command.Play(() =>
        {
            Take(answer());
            onCompleted?.Invoke();
        }, onError, isForceRetry: true, exception =>
        {
            Take(answer());
            PopupManager.Instance.ErrorCritical(exception);
        });

        // When closing, the answer's content is not used; its arrival is what allows the save to
        // be deleted.
        void Take(CommonLesson.RetryData retry)
        {
            if (isRetry)
                SetLessonRetryResponseData(retry);
            else
                LessonSaveData.Delete(0);
        }
    }

    public void SetLessonRetryResponseData(CommonLesson.RetryData data)
    {
        // Comes before the new beginning, because it finishes the count of the lesson that ended.
        // It may run once for each answer.
        TurnTotal = TurnTotalAfterLesson;
        SetLessonLogicParameter(new LessonLogicParameterModel(data));
        SetBeginning(data.lesson_mode, data.mode_type, data.tension, data.training_mode);
        AutoCountUp();
        // A link that has just been opened stands with the others.
        FindLinkBonuses();
        User.UpdateStamina(data.start.lp);
        // One save for both changes: the new run goes in and the old result goes out, so the two
        // are not stored side by side.
        Save(saved =>
        {
            saved.SetLessonData(this);
            saved.DeleteLessonResultResponse();
        });
    }

    /// <summary>Takes up the lesson that was under way when the game ended. Its turns come out the same.</summary>
    public void SetLessonSaveData(LessonSaveData saveData)
    {
        (ProductId, LessonId, HeroineId, ChapterId) = (saveData.ProductId, saveData.LessonId, saveData.HeroineId, saveData.ChapterId);
        (DeckId, EventId, HeroineBondsList) = (saveData.DeckId, saveData.EventId, saveData.HeroineBondsList);
        // EventModel has to know which event the lesson belongs to; other lessons leave it as it
        // is.
        if (saveData.IsEvent)
            EventModel.Instance.SetEventId(saveData.EventId);
        // Uses the ProductId and LessonId set above, so those lines must stay ahead of it. The
        // product comes from the save and not from a list answer.
        LessonData = new LessonProductModel(saveData.StartDayOfWeekList, ProductId, LessonId, saveData.LessonType, saveData.EventEndAt);
        SelectStageData = saveData.LessonStageModel;
        SetLessonLogicParameter(saveData.LessonLogicParameter);
        (LessonMode, ModeType, Tension) = (saveData.LessonMode, saveData.ModeType, saveData.Tension);
        (TrainingModeData, TurnTotal, RepeatCount) = (saveData.TrainingModeData, saveData.TurnTotal, saveData.RepeatCount);
        (FeverCount, NowFeverCount, FeverBgmType) = (saveData.FeverTotalCount, saveData.NowFeverCount, saveData.FeverBgmType);
        (Totals, Stories, DropItemList) = (saveData.Totals, saveData.Stories, [.. ItemModel.Create(saveData.DropItems)]);
    }

    /// <summary>Shows the result again that was not seen to its end.</summary>
    public void SetResultModel(LessonSaveData saveData)
    {
        // Builds the result from the saved answer without rewarding anyone. InitResultModel reads
        // the session, so SetLessonSaveData has to come first after a restart.
        InitResultModel(saveData.LessonResultResponse);
        // User may hold the reward by now, so the figures from before come out of the save.
        saveData.Before.Restore(ResultModel!);
    }

    private void SetBeginning(int lessonMode, int modeType, int tension, CommonLesson.TrainingModeData training)
    {
        (LessonMode, ModeType, Tension) = ((LessonMode)lessonMode, (ModeType)modeType, tension);
        TrainingModeData = new TrainingModeDataModel(training.fever_point, training.turn_count);
    }

    /// <summary>
    /// Loads slot 0, lets the caller change it and writes it back, so whatever the change does not
    /// touch stays as it was saved. Each call loads anew; a change made to the data after the
    /// callback is not written.
    /// </summary>
    private static void Save(Action<LessonSaveData> change)
    {
        var data = LessonSaveData.Load(0);
        change(data);
        data.Save(0);
    }
}
