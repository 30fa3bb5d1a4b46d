using System.Globalization;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The outcome of a lesson, as the server wants to hear it. The turns gather it.</summary>
public sealed class LessonActionResultRequestModel
{
    public LessonActionResultRequestModel(LessonActionSceneModel sceneModel)
    {
        var stage = sceneModel.LessonStageModel;
        (LessonId, CharacterId, ChapterNo) = (stage.Id, stage.HeroineId, stage.ChapterNo);
        (StartLessonCount, EndLessonCount) = (sceneModel.StartLessonCount, sceneModel.EndLessonCount);
        foreach (var card in sceneModel.CardModelList)
            CardResultList.Add(card.BaseCardModel.Id, new LessonActionCardResultModel(card.BaseCardModel.Id));
        foreach (var bonus in sceneModel.LinkBonusList)
            LinkBonusResultList.Add(bonus.Id, new LinkBonusModel(bonus.Id));
    }

    public int LessonId { get; }
    public int CharacterId { get; }
    public int ChapterNo { get; }

    /// <summary>The pieces of each of the four kinds, in the order of their ids.</summary>
    public int[] DropPieces { get; private set; } = [];
    public List<LessonRewardItemModel> DropItemList { get; private set; } = [];
    public List<LessonRewardItemModel> DropEventItemList { get; private set; } = [];
    public List<LessonDropRequestModel> DropRequestList { get; private set; } = [];

    /// <summary>The gains of each card of the deck, in its order.</summary>
    public OrderedDictionary<long, LessonActionCardResultModel> CardResultList { get; } = [];

    /// <summary>The gains of each link bonus alone, as if it had begun locked.</summary>
    public OrderedDictionary<int, LinkBonusModel> LinkBonusResultList { get; } = [];

    // The state at the end of the lesson
    public int Tension { get; private set; }
    public LessonMode LessonMode { get; private set; }
    public ModeType ModeType { get; private set; }
    public int TrainingModeFeverPoint { get; private set; }
    public int TrainingModeTurnCount { get; private set; }
    public int FeverModeType { get; private set; }
    public int FeverModeTurnCount { get; private set; }

    /// <summary>Trainings that began.</summary>
    public int TrainingModeCount { get; private set; }

    /// <summary>Fevers that began or went on.</summary>
    public int FeverModeCount { get; private set; }

    // The first and the last lesson that were computed from the same, where lessons went on while the player was away
    public int StartLessonCount { get; }
    public int EndLessonCount { get; }

    // Numbers with commas between them

    /// <summary>Reward and quantity; each drop by itself.</summary>
    public string[] DropItemStringList => [.. DropItemList.Select(static item => Text($"{item.Id},{item.Quantity}"))];
    public string[] DropEventItemStringList => [.. DropEventItemList.Select(static item => Text($"{item.Id},{item.Quantity}"))];

    /// <summary>Request and event.</summary>
    public string[] DropRequestStringList => [.. DropRequestList.Select(static request => Text($"{request.Id},{request.EventId}"))];

    /// <summary>Card, experience, intimacy and how often its skill fired.</summary>
    public string[] CardResultStringList =>
        [.. CardResultList.Values.Select(static card => Text($"{card.Id},{card.Exp},{card.Intimacy},{card.LessonSkillCount}"))];

    /// <summary>Link bonus, experience and how often it worked; only those that did.</summary>
    public string[] LinkBonusResultStringList =>
        [.. LinkBonusResultList.Values.Where(static bonus => bonus.UsedCount > 0).Select(static bonus => Text($"{bonus.Id},{bonus.Exp},{bonus.UsedCount}"))];

    public void AddCardExp(long id, int exp) => CardResultList[id].AddExp(exp);
    public void AddCardIntimacy(long id, int intimacy) => CardResultList[id].AddIntimacy(intimacy);
    public void LessonSkillCountUp(long id) => CardResultList[id].LessonSkillCountUp();

    public void AddLinkBonusExp(int id, int exp)
    {
        LinkBonusResultList[id].AddExp(exp);
        LinkBonusResultList[id].AddUsedCount(1);
    }

    public void TrainigModeCountUp() => TrainingModeCount++;
    public void FeverModeCountUp() => FeverModeCount++;

    /// <summary>Takes down how the lesson stands after its last turn.</summary>
    public void SetResultData(LessonActionSceneModel sceneModel)
    {
        DropPieces = Array.ConvertAll(sceneModel.ObtainPieceList, static piece => piece.Quantity);
        (DropItemList, DropEventItemList, DropRequestList) = (sceneModel.DropItemList, sceneModel.DropEventItemList, sceneModel.DropRequestList);
        (Tension, LessonMode, ModeType) = (sceneModel.Tension, sceneModel.LessonMode, sceneModel.ModeType);
        (TrainingModeFeverPoint, TrainingModeTurnCount) = (sceneModel.FeverRatePoint, sceneModel.TrainingPoint);
        (FeverModeType, FeverModeTurnCount) = ((int)sceneModel.FeverType, sceneModel.FeverGamePoint);
    }

    private static string Text(FormattableString numbers) => numbers.ToString(CultureInfo.InvariantCulture);
}
