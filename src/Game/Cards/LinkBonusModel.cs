using System.Globalization;

namespace BRIO;

/// <summary>A bond between some heroines, which works while all of them stand in a deck. Lessons raise it.</summary>
public sealed class LinkBonusModel
{
    private int effectRate; // in tenths of a percent, as the server last knew the level

    /// <summary>A link bonus that is still locked.</summary>
    public LinkBonusModel(int id) : this(new Api.Common.LinkBonusData { id = id }) { }

    public LinkBonusModel(Api.Common.LinkBonusData data) => SetData(data);

    /// <summary>A copy that a lesson can raise.</summary>
    public LinkBonusModel(LinkBonusModel other)
    {
        (Id, IsUnlock, Level, Exp, UsedCount) = (other.Id, other.IsUnlock, other.Level, other.Exp, other.UsedCount);
        (Master, ExpMaster, effectRate) = (other.Master, other.ExpMaster, other.effectRate);
    }

    public int Id { get; private set; }
    public bool IsUnlock { get; private set; }
    public int Level { get; set; }
    public int Exp { get; private set; }

    /// <summary>How often it worked, as the results of lessons add it up.</summary>
    public int UsedCount { get; private set; }

    public LinkBonusMasterModel Master { get; private set; } = null!;
    public LinkBonusExpMasterModel ExpMaster { get; private set; } = null!;

    public string Name => Master.Name;
    public bool IsLevelMax => Level >= ExpMaster.MaxLevel;
    public int MaxExp => ExpMaster.NeedExpList.Max();

    /// <summary>How much of the way to the next level is done.</summary>
    public float Exp01
    {
        get
        {
            if (IsLevelMax)
                return 1;
            var last = Level > 0 ? ExpMaster.NeedExpList[Level - 1] : 0;
            return (float)(Exp - last) / (ExpMaster.NeedExpList[Level] - last);
        }
    }

    public void SetData(Api.Common.LinkBonusData data)
    {
        (Id, Level, Exp, UsedCount, IsUnlock) = (data.id, data.level, data.exp, 0, data.level > 0);
        Master = MasterModelManager.Instance.GetLinkBonus(Id)!;
        ExpMaster = MasterModelManager.Instance.GetLinkBonusExp(Master.ExpTableId)!;
        effectRate = SkillRate.At(Level, Master.InitialEffectRate, Master.GrowthEffectRate);
    }

    /// <summary>Raises its level too, but not its effect: that waits for the server.</summary>
    public void AddExp(int exp)
    {
        Exp = Math.Min(Exp + exp, MaxExp);
        SetLevel();
    }

    public void SetLevel() => Level = ExpMaster.NeedExpList.TakeWhile(need => need <= Exp).Count();
    public void AddUsedCount(int count) => UsedCount += count;

    /// <summary>Whether all that it needs are among these heroines.</summary>
    public bool IsHeroineComplete(int[] heroineIdList) => Array.TrueForAll(Master.HeroineIds, heroineIdList.Contains);

    /// <summary>In per cent. Recordings of its own attribute get more.</summary>
    public float GetEffectRate(AttributeType attr) =>
        effectRate * (attr == Master.Attribute ? MasterModelManager.Instance.RecordingLinkBonusEffectRate : 1) / 10;

    public string GetDescription(AttributeType attr) =>
        string.Format(Master.Description, GetEffectRate(attr).ToString("G7", CultureInfo.InvariantCulture));
}
