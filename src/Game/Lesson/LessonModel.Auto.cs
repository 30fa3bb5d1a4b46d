using BRIO.Menu.Lesson.LessonAction;
using BRIO.Menu.Lesson.LessonPreparation;
using Quill.Network;

namespace BRIO.Menu.Lesson;

// How the session hands a lesson to the server, and takes back what came of it
partial class LessonModel
{
    /// <summary>Takes down that the server goes on.</summary>
    internal static void SaveAutoLesson() => Save(static data => data.SetAutoLesson(true));

    /// <summary>Chooses the links that can learn something, as the preparation of the lesson did.</summary>
    public void FindLinkBonuses()
    {
        var preparation = new LessonPreparationSceneModel(SelectStageData!);
        preparation.SetLessonableLinkBonusList(FindDeck());
        preparation.SetDeck(FindDeck());
    }

    internal void SetAutoLessonResumeData(LessonAutoModel autoModel)
    {
        (LessonId, HeroineId, ChapterId, DeckId) = (autoModel.LessonId, autoModel.CharacterId, autoModel.ChapterNo, autoModel.DeckId);
        if (autoModel.StageType == LessonAutoModel.LessonStageType.Event)
            EventId = autoModel.LessonId;
        RepeatMode = RepeatType.None;
        FindLinkBonuses();
    }

    /// <summary>Lets the next lesson begin as this one ended.</summary>
    public void UpdateLessonModel(LessonActionSceneModel sceneModel)
    {
        (LessonMode, ModeType, Tension) = (sceneModel.LessonMode, sceneModel.ModeType, sceneModel.Tension);
        TrainingModeData = new TrainingModeDataModel(sceneModel.FeverRatePoint, sceneModel.TrainingPoint);
        LessonLogicParameterData.SetFeverMode((int)sceneModel.FeverType, sceneModel.FeverGamePoint);
        NowFeverCount = sceneModel.NowFeverCount;
        LinkBonusList = [.. sceneModel.LinkBonusList.Where(static bonus => !bonus.IsLevelMax).Select(static bonus => new LinkBonusModel(bonus))];
    }

    internal void SetLessonResultResponseData(LessonAutoResult.Answer data)
    {
        foreach (var item in data.drop_item_list)
            AddDrop(item.type, item.id, item.quantity);
        if (data.drop_request_list.Length > 0)
            DropRequestList = [.. ItemModel.Create(data.drop_request_list)];

        ResultModel = new LessonActionResultModel();
        ResultModel.Init(data, ProductId, LessonId, ChapterId, HeroineId, LessonData!.IsEvent);
        ResultModel.TurnTotal = data.progress;
        SelectStageData!.UpdateMissionList(data.mission_list, LessonId, LessonData.IsEvent);
        Stories.Add(data);
        // The links of the session have learnt already what the player's own learn only now.
        FindLinkBonuses();
        SetResultModelWithPieces();
        Reward(data.rank, () => User.SetPlayerData(data, DeckId, LessonData.IsEvent), data.app_notification);
        FindLinkBonuses();
    }

    /// <summary>Where the answer does not tell what the player had.</summary>
    private void SetResultModelWithPieces()
    {
        SetResultModel();
        ResultModel!.BeforePieceList = [.. Enumerable.Range(1, 4).Select(static id => new ItemModel(ItemType.ActPiece, id, User.GetItem(ItemType.ActPiece, id).Quantity))];
    }
}
