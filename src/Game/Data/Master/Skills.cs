namespace BRIO;

/// <summary>How an effect changes a value: by an amount, or by thousandths of it.</summary>
public enum EffectLogic { None, Addition, Subtraction, Multiplication, Division }

/// <summary>The condition on which a lesson skill fires.</summary>
public enum FunctionType { None, LessonMode, UnitId, HeroineId, FeverContinue, LinkBonus }

/// <summary>The cards that an effect of a lesson skill reaches.</summary>
public enum TargetType { Self = 1, All, UnitId, HeroineId }

/// <summary>The value that an effect of a lesson skill changes.</summary>
public enum EffectType
{
    None, SuccessRate, GreatSuccessRate, GetTension, GetPiece, GetCardExp, GetIntimacy, AddPiece, AddPresentBox, PlusFeverGame,
    FeverContinue, LinkBonusExpUp,
}

/// <summary>Whether a recording skill is of the main or of the sub cast.</summary>
public enum RecordingSkillType { Main = 1, Sub }

/// <summary>The value that an effect of a recording skill raises.</summary>
public enum RecordingEffectType
{
    None, Voice, Technic, Mental, Charisma, All, Draw, Lucky, Transfer, SubVoice, SubTechnic, SubMental, SubCharisma, SubAll,
}

/// <summary>The experience that each further level of a skill takes.</summary>
public sealed partial record SkillLevelMasterModel(int Id, int[] NextExpList)
{
    public int GetNextExp(int level) => NextExpList[level - 1];

    /// <summary>The chance of the next level, in per cent.</summary>
    /// <param name="level">The present one.</param>
    /// <param name="exp">The experience that is spent on it.</param>
    /// <param name="expRate">The factor of a campaign on the chance.</param>
    public float GetSuccessRate(int level, int exp, float expRate) => MathF.Min(100, expRate * ((float)exp / GetNextExp(level) * 100));
}

/// <summary>A card's skill in lessons. Its description takes the rate and then the effects.</summary>
public sealed partial record LessonSkillMasterModel(
    int Id, string Name, FunctionType FunctionType, int FunctionParam,
    int InitialTriggerRate, int GrowthTriggerRate, // in thousandths: at level 1, and for each level above
    LessonSkillEffectMasterModel[] EffectList, int ExpTableId, string Description, int IconId)
{
    public int GetTriggerRate(int level) => Math.Clamp(SkillRate.At(level, InitialTriggerRate, GrowthTriggerRate), 0, 1000);
}

public sealed partial record LessonSkillEffectMasterModel(
    EffectType Id, TargetType TargetType,
    int TargetParam, // the unit or heroine; for pieces their kind
    int InitialRate, int GrowthRate, EffectLogic Logic,
    int Turn) // how many turns it lasts
{
    public int GetEffectRate(int level) => SkillRate.At(level, InitialRate, GrowthRate);

    public string GetEffectRateString(int level, bool isColorChange) =>
        Id == EffectType.None ? "" : SkillRate.Text(GetEffectRate(level), Logic, isColorChange);
}

/// <summary>A card's skill in recordings. Its description takes the rate, the effects and the options of the effects.</summary>
public sealed partial record RecordingSkillMasterModel(
    int Id, string Name, RecordingSkillType SkillType,
    int FunctionType, int FunctionParam, int FunctionType2, int FunctionParam2, // two conditions, for the server
    int InitialTriggerRate, int GrowthTriggerRate, // in thousandths: at level 1, and for each level above
    ActorSkillEffectMasterModel[] EffectList, int ExpTableId, string Description, int IconId, string ShortDescription)
{
    public int GetTriggerRate(int level) => Math.Clamp(SkillRate.At(level, InitialTriggerRate, GrowthTriggerRate), 0, 1000);

    public string GetTriggerRateString(int level, bool isColorChange) => SkillRate.Wrap($"{GetTriggerRate(level) / 10f}", isColorChange);

    public string GetDescription(int level) => string.Format(Description,
    [
        GetTriggerRateString(level, true),
        .. EffectList.Select(effect => effect.GetEffectRateString(level, true)),
        .. EffectList.Select(effect => effect.GetOptionEffectRateString(level, true)),
    ]);

    /// <param name="effects">The values that the server played the effects with, in their order.</param>
    public string GetShortDescription(int[] effects) => effects.Length == 0
        ? ShortDescription
        : string.Format(ShortDescription, [.. effects.Select((rate, i) => EffectList[i].GetBasicRateString(rate, false))]);
}

public sealed partial record ActorSkillEffectMasterModel(
    RecordingEffectType EffectType, int TargetType, int TargetParam, // whom it reaches, for the server
    int InitialEffectRate, int GrowthEffectRate,
    int OptionEffectRate, // thousandths of the effect
    EffectLogic Logic, int Turn)
{
    public int GetEffectRate(int level) => SkillRate.At(level, InitialEffectRate, GrowthEffectRate);

    public string GetEffectRateString(int level, bool isColorChange) => GetRateString(GetEffectRate(level), isColorChange);

    public string GetOptionEffectRateString(int level, bool isColorChange) =>
        GetRateString((int)(GetEffectRate(level) * OptionEffectRate / 1000f), isColorChange);

    public string GetBasicRateString(int rate, bool isColorChange) => SkillRate.Text(rate, Logic, isColorChange);

    /// <summary>Luck gives something between half of it and all.</summary>
    public string GetRateString(int rate, bool isColorChange)
    {
        if (EffectType == RecordingEffectType.None)
            return "";
        if (EffectType != RecordingEffectType.Lucky || Logic == EffectLogic.None)
            return GetBasicRateString(rate, isColorChange);
        return SkillRate.Wrap($"{SkillRate.Text((int)(rate * 0.5f), Logic, false)}～{SkillRate.Text(rate, Logic, false)}", isColorChange);
    }
}

internal static class SkillRate
{
    public static int At(int level, int initial, int growth) => initial + growth * (Math.Max(1, level) - 1);

    /// <summary>An amount as it is, thousandths in per cent.</summary>
    public static string Text(int rate, EffectLogic logic, bool isColorChange) => logic switch
    {
        EffectLogic.Addition or EffectLogic.Subtraction => Wrap($"{rate}", isColorChange),
        EffectLogic.Multiplication or EffectLogic.Division => Wrap($"{rate / 10f}", isColorChange),
        _ => "",
    };

    public static string Wrap(string text, bool isColorChange) => isColorChange ? $"<color=#2B6DB0>{text}</color>" : text;
}
