namespace BRIO;

public enum CardDetailType
{
    Normal,

    /// <summary>A copy that the player holds inside a card, and can sell.</summary>
    Reserve,
}

/// <summary>All about a card, on three pages: the card itself, its skills, and who she is.</summary>
public sealed class CardDetailPopup : BasePopup
{
    private const int ProfileTab = 2;

    [Authored] private TabManager tab;
    [Authored] private SceneObject maxStatusObject;

    public void Init(CardModel model, CardDetailType type)
    {
        DebugButton.Add(Object, "スカウト演出", () => Menu.Gacha.GachaModel.Instance.DebugGachaAnime(model.CardMasterId));
        tab.OnStart<CardDetailPageBase>(0, (index, page, open) =>
        {
            maxStatusObject.Active = model.IsMax && index != ProfileTab;
            open();
            if (page.Exists())
                page.OnChangeTab(model, type);
        }, isCallFirstSelect: true);
    }
}

/// <summary>A page that is filled when it is first seen.</summary>
public abstract class CardDetailPageBase : Component
{
    private bool isInit;

    public void OnChangeTab(CardModel model, CardDetailType type)
    {
        if (isInit)
            return;
        isInit = true;
        Init(model, type);
    }

    public abstract void Init(CardModel model, CardDetailType type);
}
