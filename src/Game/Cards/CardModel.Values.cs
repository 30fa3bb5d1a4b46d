namespace BRIO;

// Values that follow from a card's state and rows. Lists are made anew by each read.
partial class CardModel
{
    public string FullName => (CardMaster.HasAlias ? CardMaster.Alias : "") + HeroineMaster.FullName;
    public int CostumeId => CardMaster.GetCostumeId(IsChangeImage);

    /// <summary>The price of a copy of the card.</summary>
    public CardSellMasterModel? SellMaster => RarityMaster.GetSell(CardMaster.SellType);

    /// <summary>The highest level before the next limit break.</summary>
    public int LimitLevel => RarityMaster.GetLevelLimit(Overlimit);

    /// <summary>All the experience up to that level.</summary>
    public int LimitLevelExp => RarityMaster.GetTotalExpTable()[LimitLevel];
    public bool IsLevelLimit => Level == LimitLevel;
    public bool IsLevelMax => Level == RarityMaster.MaxLevel;
    public bool IsOverlimitMax => Overlimit == RarityMaster.MaxOverlimit;

    /// <summary>Whether the next limit break makes it bloom.</summary>
    public bool IsNextBlooming => Overlimit == 2;

    public int IntimacyRank => RarityMaster.NextFavorPoint == 0 ? 0 : Intimacy / RarityMaster.NextFavorPoint;

    /// <summary>The rank with what is reached of the next one.</summary>
    public float IntimacyRate => (float)Intimacy / RarityMaster.NextFavorPoint;
    public bool IsIntimacyMax => IntimacyRank == RarityMaster.MaxIntimacyRank;

    public bool IsStepMax => Step == MaxStep;

    /// <summary>The step that is worked on.</summary>
    public int StepId => Math.Min(Step + 1, MaxStep);
    public int CapedStep => Math.Min(Step, MaxStep - 1);

    public RecordingSkillModel MainSkill => RecordingSkillList[0];
    public RecordingSkillModel[] RecordingMainSkillList => Array.FindAll(SkillsOf(RecordingSkillType.Main), static skill => skill.IsUnlock);
    public RecordingSkillModel[] RecordingSubSkillList => Array.FindAll(SkillsOf(RecordingSkillType.Sub), static skill => skill.IsUnlock);
    public RecordingSkillModel[] UnlockedRecordingSkillList => Array.FindAll(RecordingSkillList, static skill => skill.IsUnlock);
    public ProperModel[] UnlockedProperList => Array.FindAll(ProperList, static proper => proper.IsUnlock);

    /// <summary>The recording skills of one kind, locked ones included.</summary>
    public RecordingSkillModel[] SkillsOf(RecordingSkillType type) => Array.FindAll(RecordingSkillList, skill => skill.Master.SkillType == type);

    /// <summary>Whether this is the step that is shown as the present one; the last one stays so once it is done.</summary>
    public bool IsCurrentStep(int step) => step == Step || step == CapedStep;

    public bool IsEnhanced() =>
        Level > 1 || Overlimit > 0 || Step > 0 || LessonSkill.Level > 1 || Array.Exists(RecordingSkillList, static skill => skill.Level > 1);

    public bool IsProperCheck(int properId) => Array.Exists(ProperList, proper => proper.Id == properId);

    /// <summary>By how much the card does better in a role, for those of its aptitudes that the role asks for.</summary>
    public float GetRecordingProperRate(int[] characterProperIds)
    {
        var count = 0;
        foreach (var proper in ProperList)
            if (proper.IsUnlock && characterProperIds.Contains(proper.Id))
                count++;
        foreach (var effect in MasterModelManager.Instance.RecordingProperEffectMasterList)
            if (effect.MatchCount == count)
                return 1 + effect.EffectRate;
        return 1;
    }

    /// <summary>The parameters of a card without its board at a level, from the first to the highest on a curve.</summary>
    public ParameterModel CalcParameter(int level) =>
        CardMaster.GetParameter(level, RarityMaster.MaxLevel, MasterModelManager.Instance.TrainingCoefficient);

    /// <summary>The parameters that the card would have at another level. What its board added stays.</summary>
    public ParameterModel GetParameterFromLevel(int level) => Parameter - CalcParameter(Level) + CalcParameter(level);

    /// <summary>The parameters with the highest level and the whole board.</summary>
    public ParameterModel GetMaxParameter()
    {
        var master = MasterModelManager.Instance;
        var board = master.GetStepup(CardMaster.StepId)!;
        var sum = board.StepList.Aggregate(CardMaster.FinalParameter, static (sum, step) => sum + step.Parameter);
        foreach (var panel in master.StepupPanelMasterList)
            if (panel.StepupId == board.Id && master.GetStepPanelEffect(panel.EffectId) is { } effect)
                sum.AddAttr(effect.AttributeType, effect.AttributeParam);
        return sum;
    }

    /// <summary>The parameters that the player's bonds with the heroine add in recordings.</summary>
    public ParameterModel GetBondsSkillAdditiveParamter()
    {
        var sum = new ParameterModel();
        foreach (var skill in UserModelManager.Instance.GetHeroine(HeroineMaster.Id)?.BondsSkillList ?? [])
            sum.AddAttr(skill.AttributeType, skill.EffectValue);
        return sum;
    }

    public bool IsBelong() => Enum.GetValues<DeckType>().Any(IsBelong);

    /// <summary>Whether any of the player's decks of this kind holds it. Guest and festival decks do not count.</summary>
    public bool IsBelong(DeckType type)
    {
        var user = UserModelManager.Instance;
        return type switch
        {
            DeckType.Home => user.HomeDeck?.IsBelong(this) == true,
            DeckType.Lesson => user.LessonDeckList.Any(deck => deck.IsBelong(this)),
            DeckType.Recording => user.RecordingDeckList.Any(deck => deck.IsBelong(this)),
            _ => false,
        };
    }

    public string GetAttributeString() => CardMaster.Attribute switch
    {
        AttributeType.Voice => "バイタル",
        AttributeType.Technic => "ユニーク",
        AttributeType.Mental => "メンタル",
        AttributeType.Charisma => "タレント",
        _ => "",
    };
}
