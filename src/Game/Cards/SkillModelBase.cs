namespace BRIO;

public enum SkillType { Lesson, Recording }

/// <summary>A skill of a card. At level 0 it is still locked.</summary>
public abstract class SkillModelBase(int id, int expTableId)
{
    public int Id { get; } = id;
    public int Level { get; protected set; }

    /// <summary>The level up to which the card can bring it for now.</summary>
    public int LimitLevel { get; protected set; }

    public SkillLevelMasterModel LevelMaster { get; } = MasterModelManager.Instance.GetSkillLevel(expTableId)!;

    public int MaxLevel => LevelMaster.NextExpList.Length + 1;
    public bool IsUnlock => Level > 0;
    public bool IsLevelLimit => Level == LimitLevel;
    public bool IsLevelMax => Level == MaxLevel;

    public abstract SkillType Type { get; }
    public abstract string Name { get; }

    /// <summary>The effect of the skill, as rich text.</summary>
    public abstract string Description { get; }

    /// <summary>The effect a level higher, with the numbers that rise in another colour.</summary>
    public virtual string NextLevelDescription => "";

    /// <summary>The way to unlock the skill.</summary>
    public virtual string LockMessage => "";

    /// <summary>Made anew by each read; the reader releases it.</summary>
    public abstract ResourceCommand<Sprite> IconResourceCmd { get; }

    public void SetLevel(int level) => Level = level;
    public void SetLevel(int level, int limitLevel) => (Level, LimitLevel) = (level, limitLevel);

    protected int Clamped(int level) => Math.Clamp(level, 1, MaxLevel);

    /// <summary>A value at the next level, in the usual colour if it stays and in that of additions if it changes.</summary>
    /// <param name="value">The value of a level as text, in the usual colour or without any.</param>
    /// <param name="isSame">Whether it stays.</param>
    /// <param name="next">The next level.</param>
    protected static string Next(Func<int, bool, string> value, bool isSame, int next) =>
        isSame ? value(next, true) : UIManager.Instance.ColorPresetList.Paint(value(next, false), ColorPresetType.Addition);
}
