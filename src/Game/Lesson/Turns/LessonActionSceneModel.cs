using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>
/// The state of a lesson. The turn engine takes it from the first turn to the last before any is shown; then it tells the
/// lesson's scene how to play. The beginning of the lesson stays in <see cref="Lesson"/>.
/// </summary>
public sealed class LessonActionSceneModel
{
    // The lesson
    public Api.LessonSaveData Lesson { get; private set; } = null!;
    public LessonProductModel LessonData { get; private set; } = null!;
    public LessonStageModel LessonStageModel => Lesson.LessonStageModel;
    public HeroineMasterModel HeroineMaster { get; private set; } = null!;
    public LessonAttributeMasterModel[] AttributeMasterList { get; private set; } = [];

    // The modes
    public LessonMode LessonMode { get; private set; }
    public ModeType ModeType { get; private set; }
    public FeverType FeverType { get; private set; }
    public int Tension { get; private set; }

    /// <summary>The tension reached its end in this turn.</summary>
    public bool BecomeTensionMax { get; private set; }

    /// <summary>Turns left of the training.</summary>
    public int TrainingPoint { get; private set; }

    /// <summary>The points that the training has gathered for the fever.</summary>
    public int FeverRatePoint { get; private set; }
    public int FeverRatePointMax { get; private set; }

    /// <summary>Turns left of the fever, which are called games.</summary>
    public int FeverGamePoint { get; private set; }

    /// <summary>Games that skills have added since the last turn was taken down.</summary>
    public int AddFeverGamePoint { get; private set; }

    /// <summary>The next game of the fever, from 1; 0 without one.</summary>
    public int NowFeverCount { get; private set; }

    /// <summary>Games of the fever, all its stretches together.</summary>
    public int FeverCount { get; private set; }
    public LessonBgm FeverBgmType { get; set; }

    // The stage, the deck and the gains
    public LessonActionStageModel StageModel { get; private set; } = null!;
    public LessonActionCardModel[] CardModelList { get; private set; } = [];

    /// <summary>Copies, which the lesson raises.</summary>
    public List<LinkBonusModel> LinkBonusList { get; private set; } = [];

    /// <summary>The pieces found so far: an entry for each kind, in the order of their ids.</summary>
    public ItemModel[] ObtainPieceList { get; private set; } = [];
    public List<LessonRewardItemModel> DropItemList { get; private set; } = [];
    public List<LessonRewardItemModel> DropEventItemList { get; private set; } = [];
    public List<LessonDropRequestModel> DropRequestList { get; private set; } = [];
    public LessonActionResultRequestModel ResultRequestModel { get; private set; } = null!;

    // The session's own streams
    public ObjectiveRandom LogicRandom { get; private set; } = null!;
    public ObjectiveRandom AnimationRandom { get; private set; } = null!;

    // The playback
    public bool IsPause { get; set; }
    public bool CanPause { get; set; }
    public bool IsAutoLessonPause { get; set; }
    public LessonActionOption.LessonSpeedSettings SpeedType { get; set; }

    /// <summary>The counts of the run of lessons, up to the present turn.</summary>
    public LessonCounts Counts { get; private set; }

    // The first and the last lesson that were computed from the same, where lessons went on while the player was away
    public int StartLessonCount { get; private set; }
    public int EndLessonCount { get; private set; }

    /// <summary>Stands everything where the session says that the lesson begins.</summary>
    public void Init(LessonModel lessonModel)
    {
        var master = MasterModelManager.Instance;
        var lesson = Lesson = lessonModel.Lesson;
        LessonData = lessonModel.LessonData!;
        HeroineMaster = master.GetHeroine(lesson.HeroineId)!;
        AttributeMasterList = master.GetLessonAttributeList(LessonStageModel.AttributeGroupId)!;

        (LessonMode, ModeType, Tension, BecomeTensionMax) = (lesson.LessonMode, lesson.ModeType, lesson.Tension, false);
        (TrainingPoint, FeverRatePoint) = (lesson.TrainingModeData.TurnCount, lesson.TrainingModeData.FeverPoint);
        var fever = lesson.LessonLogicParameter.FeverMode;
        (FeverType, FeverGamePoint, AddFeverGamePoint, NowFeverCount) = (fever.Type, fever.TurnCount, 0, lesson.NowFeverCount);
        (FeverCount, FeverBgmType, Counts) = (lesson.FeverTotalCount, lesson.FeverBgmType, lesson.Counts);
        FeverRatePointMax = master.GetLessonFever().Max(static row => row.Threshold);

        StageModel = new LessonActionStageModel(lesson);
        LinkBonusList = [.. lessonModel.LinkBonusList.Where(static bonus => !bonus.IsLevelMax).Select(static bonus => new LinkBonusModel(bonus))];
        CardModelList = Array.ConvertAll(lessonModel.FindDeck().CardList, static card => new LessonActionCardModel(card!));
        (LogicRandom, AnimationRandom) = (lessonModel.LogicRandom, lessonModel.AnimationRandom);
        ObtainPieceList = [.. Enumerable.Range(1, 4).Select(static id => new ItemModel(ItemType.ActPiece, id, 0))];
        (DropItemList, DropEventItemList, DropRequestList) = ([], [], []);
        ResultRequestModel = new LessonActionResultRequestModel(this);
        BeginAsDeveloperWants(lessonModel);
    }

    public void Init(LessonModel lessonModel, int startLessonCount, int endLessonCount)
    {
        (StartLessonCount, EndLessonCount) = (startLessonCount, endLessonCount);
        Init(lessonModel);
    }

    private void BeginAsDeveloperWants(LessonModel lessonModel)
    {
        if (!lessonModel.IsTrainingModeStart && !lessonModel.IsFeverModeStart)
            return;
        (ModeType, TrainingPoint, FeverRatePoint) = (ModeType.High, 0, 0);
        if (lessonModel.IsFeverModeStart)
            (LessonMode, Tension, FeverType, FeverGamePoint) = (LessonMode.Fever, 0, FeverType.FeverA, 5);
        else
            (LessonMode, Tension) = (LessonMode.Normal, TensionMax);
        lessonModel.IsTrainingModeStart = lessonModel.IsFeverModeStart = false;
    }

    public void InitSpeed() => SpeedType = GameManager.Instance.SaveData.LessonActionOption.SpeedSettings;

    public void SwitchingSpeedType() =>
        SpeedType = (LessonActionOption.LessonSpeedSettings)(((int)SpeedType + 1) % Enum.GetValues<LessonActionOption.LessonSpeedSettings>().Length);

    // Changes by the turns

    public void AddTension(int tension)
    {
        Tension += tension;
        BecomeTensionMax |= Tension >= TensionMax;
    }

    public void InitTension() => (BecomeTensionMax, Tension) = (false, 0);
    public void AddFeverRatePoint(int point) => FeverRatePoint = Math.Min(FeverRatePoint + point, FeverRatePointMax);
    public void SetFeverRatePoint(int point) => FeverRatePoint = point;
    public void SetTrainingPoint(int point) => TrainingPoint = point;
    public void TrainingPointCountDown() => TrainingPoint--;
    public void ModeTypeChange(ModeType modeType) => ModeType = modeType;
    public void LessonModeChange(LessonMode lessonMode) => LessonMode = lessonMode;
    public void SetFeverType(FeverType feverType) => FeverType = feverType;

    /// <summary>Begins a stretch of so many games.</summary>
    public void SetFeverGamePoint(int point)
    {
        FeverGamePoint = point;
        FeverCount += point;
    }

    /// <summary>Lengthens the stretch.</summary>
    public void AddFeverGameCount(int point)
    {
        FeverGamePoint += point;
        AddFeverGamePoint += point;
        FeverCount += point;
    }

    /// <summary>A game has been played.</summary>
    public void FeverGameCountCountDown()
    {
        FeverGamePoint--;
        Counts = Counts with { FeverGames = Counts.FeverGames + 1, LongestFever = Math.Max(Counts.LongestFever, NowFeverCount) };
    }

    /// <summary>A training begins.</summary>
    public void CountTraining()
    {
        ResultRequestModel.TrainigModeCountUp();
        Counts = Counts with { Trainings = Counts.Trainings + 1 };
    }

    public void ResetFeverCount() => FeverCount = 0;
    public void ResetAddFeverGameCount() => AddFeverGamePoint = 0;
    public void SetNowFeverCount(int count) => NowFeverCount = count;
    public void NowFeverCountUp() => NowFeverCount++;

    public void AddPiece(List<ItemModel> pieceModelList)
    {
        foreach (var piece in pieceModelList)
            Array.Find(ObtainPieceList, own => own.TypeId == piece.TypeId)?.AddQuantity(piece.Quantity);
    }
}
