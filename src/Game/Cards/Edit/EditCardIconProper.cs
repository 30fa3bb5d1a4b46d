/*
 * Builds a row of icons, one for each aptitude of a card, and colours them by role, event and
 * lock. Init may run again for another card or role: it replaces the icons of the last call.
 */
using BRIO.Menu.Recording;

namespace BRIO.Menu.Edit;

/// <summary>The aptitudes of a card, coloured by what a role asks for.</summary>
public sealed class EditCardIconProper : Component
{
    [Authored] private SceneObject root;
    [Authored] private EditCardIconProperIcon iconTemplate;
    private EditCardIconProperIcon[] iconList = [];

    public void Init(CardModel model, RecordingCastModel cast, RecordingEventModel? eventModel)
    {
        // One match with the role is enough to show the row, which then includes the card's other
        // aptitudes too.
        Object.Active = Array.Exists(model.ProperList, proper => cast.HasProper(proper.Id));
        if (!Object.Active)
            return;
        // Without this, the copies from the last call would stay beside the new ones.
        foreach (var icon in iconList)
            icon.Object.Destroy();
        iconList = Array.ConvertAll(model.ProperList, proper =>
        {
            var icon = iconTemplate.Copy(root);
            icon.Init(proper, cast, eventModel);
            return icon;
        });
    }
}

public sealed class EditCardIconProperIcon : Component
{
    private static readonly Color
        Special = "#f0b912".ToColor(), Wanted = "#1ce379".ToColor(), Other = "#d1d1d1".ToColor(),
        LockedSpecial = "#bf9822".ToColor(), LockedWanted = "#46AA75".ToColor(), LockedOther = "#858585".ToColor();

    [Authored] private Image icon;
    [Authored] private SceneObject lockIcon;

    public void Init(ProperModel proper, RecordingCastModel cast, RecordingEventModel? eventModel)
    {
        lockIcon.Active = !proper.IsUnlock;
        // No event means nothing is special. Special matters only for aptitudes that the role
        // wants: an unwanted one stays grey even if the event favours it.
        var isSpecial = eventModel?.CheckSpecialProper(proper.Id) == true;
        icon.Color = (cast.HasProper(proper.Id), proper.IsUnlock) switch
        {
            (true, true) => isSpecial ? Special : Wanted,
            (true, false) => isSpecial ? LockedSpecial : LockedWanted,
            (false, true) => Other,
            (false, false) => LockedOther,
        };
    }
}
