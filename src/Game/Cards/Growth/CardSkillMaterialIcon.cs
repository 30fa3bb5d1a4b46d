/*
 * Draws one material cell, holding either an item or an empty slot. Init sets up the fixed part,
 * the icon and the rate, and clears both marks. SetData then draws how many are chosen, so it has
 * to come after Init and again whenever the choice changes.
 */
using BRIO.Menu.Event;

namespace BRIO.Menu.Card;

/// <summary>An item for practising: one that is chosen, or a kind to choose from.</summary>
public sealed class CardSkillMaterialIcon : Component
{
    [Authored] private BasicItemIcon icon;
    [Authored] private Label rate;
    [Authored] private SceneObject disableObject;
    [Authored] private SceneObject selectedObject;
    [Authored] private Label selectedcount;
    [Authored] private SceneObject emptyObject;
    [Authored] private Color normalFontColor = Color.White;
    [Authored] private Color campaingFontColor = Color.White;

    public Observable<Unit> ClickAsObservable => icon.ClickAsObservable;

    public void Init(ItemModel? item, SkillCampaignModel? campaign, bool isShowQuantity, float rate)
    {
        emptyObject.Active = item is null;
        icon.Object.Active = item is not null;
        selectedObject.Active = disableObject.Active = false;
        // A rate of 0 leaves the label blank, while 12.5 is written as 12.50.
        this.rate.Text = rate == 0 ? "" : $"<size=16>＋</size>{rate:f2}<size=14>%</size>";
        this.rate.Color = campaign is null ? normalFontColor : campaingFontColor;
        if (item is not null)
            icon.Init(item, ShowDetailType.LongPress, showFrame: true, isShowQuantity, observeQuantity: false);
    }

    public void SetData(int count, bool isEmpty, bool isFullSelect)
    {
        selectedObject.Active = count > 0;
        selectedcount.Text = count.ToShortString();
        // Shaded only while none of it is chosen: with a full selection, a cell with count 0 is
        // shaded and one with count 3 is not.
        disableObject.Active = (isEmpty || isFullSelect) && count == 0;
    }
}
