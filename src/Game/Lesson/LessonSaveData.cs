using BRIO;
using BRIO.Menu;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace Quill.Network;

/// <summary>
/// The lesson that the player has chosen, plays or has just finished, with the run of lessons that it belongs to. It tells how
/// the lesson begins: from that its turns come out the same whenever they are computed. From the start to the last look at the
/// result it is saved, for a player whose game ends meanwhile.
/// </summary>
[SavedAs("Quill.Network.LessonSaveData")]
public sealed class LessonSaveData : JsonSaveData<LessonSaveData>
{
    /// <summary>The version of the game that wrote the record.</summary>
    [Stored] public string ClientVersion { get; private set; } = "";

    /// <summary>The lesson is still played; otherwise its result waits to be seen.</summary>
    [Stored] public bool IsLesson { get; private set; }

    /// <summary>The server goes on with the lesson by itself (おまかせ).</summary>
    [Stored] public bool IsAutoLesson { get; set; }

    /// <summary>The turn that the player sees, from 0.</summary>
    [Stored] public int Turn { get; set; }

    // The choice
    [Stored] public LessonType LessonType { get; private set; }
    [Stored] public int ProductId { get; private set; }

    /// <summary>The number of the lesson; for lessons of an event it is the event's.</summary>
    [Stored] public int LessonId { get; private set; }
    [Stored] public int ChapterId { get; private set; }
    [Stored] public int HeroineId { get; private set; }
    [Stored] public long DeckId { get; set; }
    [Stored] public int EventId { get; set; }
    [Stored] public long EventEndAt { get; private set; }
    [Stored] public int[] StartDayOfWeekList { get; private set; } = [];
    [Stored] public LessonStageModel LessonStageModel { get; set; } = new();

    /// <summary>Empty, or all heroines.</summary>
    [Stored] public HeroineBondsDataModel[] HeroineBondsList { get; set; } = [];

    // The beginning of the lesson
    [Stored] public LessonLogicParameterModel LessonLogicParameter { get; set; } = new();
    [Stored] public LessonMode LessonMode { get; private set; } = LessonMode.Normal;
    [Stored] public ModeType ModeType { get; private set; } = ModeType.Low;
    [Stored] public int Tension { get; private set; }
    [Stored] public TrainingModeDataModel TrainingModeData { get; private set; } = new();

    /// <summary>Turns done in the chapter before it.</summary>
    [Stored] public int TurnTotal { get; set; }

    // The run that it belongs to
    [Stored] public LessonModel.RepeatType RepeatMode { get; set; }
    [Stored] public int RepeatCount { get; private set; }

    /// <summary>Games of the present fever, all its stretches together.</summary>
    [Stored] public int FeverTotalCount { get; private set; }

    /// <summary>The next of them, from 1; 0 without a fever.</summary>
    [Stored] public int NowFeverCount { get; private set; }
    [Stored] public LessonBgm FeverBgmType { get; private set; } = LessonBgm.None;

    /// <summary>The numbers of <see cref="Counts"/>.</summary>
    [Stored] public int[] Totals { get; private set; } = new int[3];
    [Stored] public UnlockedStories Stories { get; set; } = new();
    [Stored] public Common.ItemData[] DropItems { get; private set; } = [];

    // The result
    [Stored] public CommonLesson.ResultData LessonResultResponse { get; private set; } = new();
    [Stored] public BeforeLesson Before { get; private set; } = new();

    public bool IsEvent => LessonType == LessonType.Event;

    /// <summary>The counts of the lessons before it.</summary>
    public LessonCounts Counts
    {
        get => new(Totals[0], Totals[1], Totals[2]);
        private set => Totals = [value.Trainings, value.FeverGames, value.LongestFever];
    }

    public void Choose(LessonProductModel? product, int productId, int lessonId, int chapterId, int heroineId)
    {
        (ProductId, LessonId, ChapterId, HeroineId) = (productId, lessonId, chapterId, heroineId);
        if (product is not null)
            (LessonType, EventEndAt, StartDayOfWeekList) = (product.LessonType, product.EventEndAt, product.StartDayOfWeekList);
    }

    /// <summary>Takes over the state that the lesson before has left.</summary>
    public void SetBeginning(LessonMode lessonMode, ModeType modeType, int tension, TrainingModeDataModel training) =>
        (LessonMode, ModeType, Tension, TrainingModeData) = (lessonMode, modeType, tension, training);

    /// <summary>The first lesson of a run.</summary>
    public void BeginRun() => (RepeatCount, NowFeverCount, FeverTotalCount, Counts, DropItems) = (1, 0, 0, default, []);

    /// <summary>The next lesson of the run begins as this one has ended.</summary>
    public void GoOnFrom(LessonActionSceneModel ended)
    {
        SetBeginning(ended.LessonMode, ended.ModeType, ended.Tension, new TrainingModeDataModel(ended.FeverRatePoint, ended.TrainingPoint));
        LessonLogicParameter.SetFeverMode((int)ended.FeverType, ended.FeverGamePoint);
        LessonLogicParameter.SetGot(ended.DropRequestList);
        (FeverTotalCount, NowFeverCount, FeverBgmType, Counts) = (ended.FeverCount, ended.NowFeverCount, ended.FeverBgmType, ended.Counts);
    }

    public void AddRepeatCount(int lessons) => RepeatCount = Math.Min(RepeatCount + lessons, LessonModel.RepeatCountMax);

    public void AddDrop(int type, int id, int quantity)
    {
        if (Array.Find(DropItems, item => (item.type, item.id) == (type, id)) is { } same)
            same.quantity += quantity;
        else
            DropItems = [.. DropItems, new() { type = type, id = id, quantity = quantity }];
    }

    // Saving

    /// <summary>The lesson is played from now on, and saved with that.</summary>
    public void Begin(int turn = 0)
    {
        (ClientVersion, IsLesson, IsAutoLesson, Turn, LessonResultResponse) = (NetworkManager.ClientVersion, true, false, turn, new());
        Save();
    }

    /// <summary>The lesson is over, but the player has not seen its result.</summary>
    public void End(CommonLesson.ResultData result, BeforeLesson before)
    {
        (LessonResultResponse, Before, IsLesson) = (result, before, false);
        Save();
    }

    /// <summary>A beginner begins anew.</summary>
    public void Save()
    {
        if (GameModel.IsTutorialEnd)
            Save(0);
    }
}

/// <summary>The player's standing before a lesson, which nobody can tell once its result has arrived.</summary>
public sealed class BeforeLesson
{
    [Stored] private int rank, exp, nextExp, lpMax, rpMax, followMax, subCastMax, subCastMaxAfter, turnTotal;
    [Stored] private Common.ItemData[] pieces = [];
    [Stored] private Common.LinkBonusData[] links = [];
    [Stored] private Common.CardData[] cards = []; // only what lessons change

    public BeforeLesson() { }

    public BeforeLesson(LessonActionResultModel result)
    {
        (rank, exp, nextExp, turnTotal) = (result.BeforeUserRank, result.BeforeUserExp, result.BeforeNextExp, result.BeforeTurnTotal);
        (lpMax, rpMax, followMax) = (result.BeforeLpMax, result.BeforeRpMax, result.BeforeFollowMax);
        (subCastMax, subCastMaxAfter) = (result.BeforeSubCastMax, result.SubCastMax);
        pieces = Array.ConvertAll(result.BeforePieceList, static piece =>
            new Common.ItemData { type = (int)piece.Type, id = piece.Id, quantity = piece.Quantity });
        links = Array.ConvertAll(result.BeforeLinkBonusList, static link => new Common.LinkBonusData { id = link.Id, level = link.Level, exp = link.Exp });
        cards = Array.ConvertAll(result.BeforeCardList, static card =>
            new Common.CardData { id = card.BaseCardModel.Id, level = card.Level, exp = card.Exp, intimacy = card.Intimacy });
    }

    /// <summary>Tells the standing to a result that is shown again.</summary>
    public void Restore(LessonActionResultModel result)
    {
        (result.BeforeUserRank, result.BeforeUserExp, result.BeforeNextExp, result.BeforeTurnTotal) = (rank, exp, nextExp, turnTotal);
        (result.BeforeLpMax, result.BeforeRpMax, result.BeforeFollowMax) = (lpMax, rpMax, followMax);
        (result.BeforeSubCastMax, result.SubCastMax) = (subCastMax, subCastMaxAfter);
        result.BeforePieceList = ItemModel.Create(pieces);
        result.SetBeforeLinkBonusList(links.Select(static link => new LinkBonusModel(link)));
        result.BeforeCardList =
        [
            .. from card in cards
               let own = UserModelManager.Instance.GetCard(card.id)
               where own is not null
               select new LessonActionCardModel(new CardModel(own) { Level = card.level, Exp = card.exp, Intimacy = card.intimacy }),
        ];
    }
}
