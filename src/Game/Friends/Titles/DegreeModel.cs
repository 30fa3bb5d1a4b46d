namespace BRIO;

/// <summary>A title that a player can earn and wear.</summary>
public sealed class DegreeModel
{
    /// <summary>A title as somebody wears it.</summary>
    public DegreeModel(Api.Common.DegreeData data, bool isUnlock) : this(data.id)
    {
        (Level, IsUnlock) = (data.level, isUnlock);
        if (Master.UnlockType == DegreeUnlockType.Growth)
            ResourceCmd = new(ResourceType.DegreeGrowth, Id, Level);
    }

    public DegreeModel(int id)
    {
        (Id, ResourceCmd) = (id, new(ResourceType.Degree, id));
        Master = MasterModelManager.Instance.GetDegree(id) ?? new(id, DegreeType.Normal, "", "", DegreeUnlockType.Normal, TitleDeed.Reward, 0, 0);
    }

    /// <summary>A title in the list of all, with how far the player is on the way to it.</summary>
    public DegreeModel(Api.Degree.Answer.DegreeData data) : this(data, data.is_unlock == 1)
    {
        IsNew = data.is_new;
        if (Master.UnlockType == DegreeUnlockType.Growth)
            UnlockConditionList = Array.ConvertAll(data.unlock_condition_list, static condition => new DegreeUnlockConditionModel(condition));
    }

    /// <summary>A title; nothing for an empty place.</summary>
    public static DegreeModel? Create(Api.Common.DegreeData? data, bool isUnlock) => data is null or { id: 0 } ? null : new(data, isUnlock);

    public int Id { get; }

    /// <summary>The level of a title that grows.</summary>
    public int Level { get; }
    public bool IsUnlock { get; } = true;
    public bool IsNew { get; }
    public DegreeMasterModel Master { get; }

    /// <summary>Only titles that grow have some.</summary>
    public DegreeUnlockConditionModel[] UnlockConditionList { get; } = [];

    /// <summary>The picture of the title's plate; whoever shows it loads and releases it.</summary>
    public ResourceCommand<Sprite> ResourceCmd { get; }
}

/// <summary>Something that makes a title grow.</summary>
public sealed class DegreeUnlockConditionModel(Api.Degree.Answer.DegreeData.UnlockConditionData data)
{
    public int Id => data.id;
    public bool IsUnlock => data.is_unlock == 1;
    public DegreeUnlockConditionMasterModel? Master { get; } = MasterModelManager.Instance.GetDegreeUnlockCondition(data.id);
}
