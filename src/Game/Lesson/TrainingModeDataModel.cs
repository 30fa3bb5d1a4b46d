namespace BRIO.Menu.Lesson;

/// <summary>How far a training is: its gauge for the fever, and the turns left.</summary>
public sealed class TrainingModeDataModel
{
    public TrainingModeDataModel() { }

    public TrainingModeDataModel(int feverPoint, int turnCount) => (FeverPoint, TurnCount) = (feverPoint, turnCount);

    [Stored] public int FeverPoint { get; private set; }
    [Stored] public int TurnCount { get; private set; }
}

/// <summary>How well the player knows a heroine, which lets her come to lessons more often.</summary>
public sealed class HeroineBondsDataModel
{
    [Stored] private int level;

    public HeroineBondsDataModel() { }

    public HeroineBondsDataModel(int charaId, int level) => (CharaId, this.level) = (charaId, level);

    [Stored] public int CharaId { get; private set; }
    public HeroineBondsLevelMasterModel? Master => MasterModelManager.Instance.GetHeroineBondsLevel(level);
}
