using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace Quill.Network;

/// <summary>
/// The one lesson that was begun and not yet closed, for a player whose game ended meanwhile. It holds the session, and with
/// the result also how the player stood before it.
/// </summary>
[SavedAs("Quill.Network.LessonSaveData")]
public sealed class LessonSaveData : JsonSaveData<LessonSaveData>
{
    /// <summary>Of the game that wrote it.</summary>
    [Stored] public string ClientVersion { get; private set; } = "";

    /// <summary>It is still played; otherwise its result waits to be seen.</summary>
    [Stored] public bool IsLesson { get; private set; }

    /// <summary>The server goes on with it by itself.</summary>
    [Stored] public bool IsAutoLesson { get; private set; }

    // The choice
    [Stored] public LessonType LessonType { get; private set; }
    [Stored] public int ProductId { get; private set; }
    [Stored] public int LessonId { get; private set; }
    [Stored] public int ChapterId { get; private set; }
    [Stored] public int HeroineId { get; private set; }
    [Stored] public long DeckId { get; private set; }
    [Stored] public int EventId { get; private set; }
    [Stored] public long EventEndAt { get; private set; }
    [Stored] public int[] StartDayOfWeekList { get; private set; } = [];
    [Stored] public LessonStageModel LessonStageModel { get; private set; } = new();
    [Stored] public HeroineBondsDataModel[] HeroineBondsList { get; private set; } = [];

    // How the lesson begins
    [Stored] public LessonLogicParameterModel LessonLogicParameter { get; private set; } = new();
    [Stored] public LessonMode LessonMode { get; private set; }
    [Stored] public ModeType ModeType { get; private set; }
    [Stored] public int Tension { get; private set; }
    [Stored] public TrainingModeDataModel TrainingModeData { get; private set; } = new();
    [Stored] public int TurnTotal { get; private set; }

    // The run that it belongs to
    [Stored] public int RepeatCount { get; private set; }
    [Stored] public int FeverTotalCount { get; private set; }
    [Stored] public int NowFeverCount { get; private set; }
    [Stored] public LessonBgm FeverBgmType { get; private set; } = LessonBgm.None;

    /// <summary>Trainings, fever games and those of the longest fever; then the same as they were with the last result.</summary>
    [Stored] public int[] Totals { get; private set; } = new int[6];
    [Stored] public UnlockedStories Stories { get; private set; } = new();
    [Stored] public Common.ItemData[] DropItems { get; private set; } = [];

    // The result
    [Stored] public CommonLesson.ResultData LessonResultResponse { get; private set; } = new();
    [Stored] public BeforeLesson Before { get; private set; } = new();

    public bool IsEvent => LessonType == LessonType.Event;

    public void SetLessonData(LessonModel session)
    {
        var lesson = session.LessonData!;
        (ClientVersion, IsLesson) = (NetworkManager.ClientVersion, true);
        (LessonType, EventEndAt, StartDayOfWeekList) = (lesson.LessonType, lesson.EventEndAt, lesson.StartDayOfWeekList);
        (ProductId, LessonId, ChapterId, HeroineId) = (session.ProductId, session.LessonId, session.ChapterId, session.HeroineId);
        (DeckId, EventId, LessonStageModel, HeroineBondsList) = (session.DeckId, session.EventId, session.SelectStageData!, session.HeroineBondsList);
        (LessonLogicParameter, LessonMode, ModeType) = (session.LessonLogicParameterData, session.LessonMode, session.ModeType);
        (Tension, TrainingModeData, TurnTotal) = (session.Tension, session.TrainingModeData, session.TurnTotal);
        (RepeatCount, FeverTotalCount) = (session.RepeatCount, session.FeverCount);
        (NowFeverCount, FeverBgmType) = (session.NowFeverCount, session.FeverBgmType);
        (Totals, Stories, DropItems) = (session.Totals, session.Stories, BeforeLesson.ItemsOf(session.DropItemList));
    }

    public void SetLessonResultResponseData(CommonLesson.ResultData resultData) => (LessonResultResponse, IsLesson) = (resultData, false);

    public void SetLessonResultData(LessonActionResultModel resultModel, IEnumerable<ItemModel> drops)
    {
        Before = new BeforeLesson(resultModel);
        DropItems = BeforeLesson.ItemsOf(drops);
    }

    public void SetAutoLesson(bool isAutoLesson) => IsAutoLesson = isAutoLesson;
    public void DeleteLessonResultResponse() => LessonResultResponse = new();
}

/// <summary>How the player stood before a lesson, which nobody can tell once its result has arrived.</summary>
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
        pieces = ItemsOf(result.BeforePieceList);
        links = Array.ConvertAll(result.BeforeLinkBonusList, static link => new Common.LinkBonusData { id = link.Id, level = link.Level, exp = link.Exp });
        cards = Array.ConvertAll(result.BeforeCardList, static card =>
            new Common.CardData { id = card.BaseCardModel.Id, level = card.Level, exp = card.Exp, intimacy = card.Intimacy });
    }

    /// <summary>Tells it to a result that is shown again.</summary>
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

    public static Common.ItemData[] ItemsOf(IEnumerable<ItemModel> items) =>
        [.. items.Select(static item => new Common.ItemData { type = (int)item.Type, id = item.Id, quantity = item.Quantity })];
}
