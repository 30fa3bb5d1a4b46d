namespace BRIO;

/// <summary>The aptitudes of a card, side by side.</summary>
public sealed class CardPropers : Component
{
    [Authored] private ProperIcon[] properList = [];

    public void Init(ProperModel[] modelList)
    {
        for (var i = 0; i < properList.Length; i++)
            properList[i].Init(modelList.ElementAtOrDefault(i), forceActive: false);
    }
}

/// <summary>An aptitude by its name, with a lock on those that are still to be learnt.</summary>
public sealed class ProperIcon : Component
{
    [Authored] private Label properName;
    [Authored] private SceneObject? lockedObject;

    public void Init(ProperModel? model, bool forceActive) => Show(model?.Master, isLocked: model?.IsUnlock == false && !forceActive);
    public void Init(CardProperMasterModel? master) => Show(master, isLocked: false);

    private void Show(CardProperMasterModel? master, bool isLocked)
    {
        Object.Active = master is not null;
        properName.Text = master?.Name ?? "";
        if (lockedObject.Exists())
            lockedObject.Active = isLocked;
    }
}
