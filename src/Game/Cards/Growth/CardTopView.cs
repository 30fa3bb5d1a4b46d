/*
 * Shows the card menu's buttons and the ranked heroines, and hands taps to the presenter as
 * observables. SetHeroineInfo takes a list that is already sorted and pairs it with the icons by
 * position, so the view does no ranking itself. Each CardTopHeroineIcon fetches its number from
 * CardTopSceneModel.ValueOf, so that it fits the heading set for the same type.
 */
namespace BRIO.Menu.Card;

/// <summary>The buttons, and the heroines in front.</summary>
public sealed class CardTopView : Component
{
    [Authored] private Label label;
    [Authored] private SceneObject campaignBalloon;
    [Authored] private Button enhanceButton;
    [Authored] private Button cardListButton;
    [Authored] private Button portalButton;
    [Authored] private Button infoChangeButton;

    /// <summary>The best one first.</summary>
    [Authored] private CardTopHeroineIcon[] heroineIcons = [];
    [Authored] private SceneObject heroineRoot;

    public Observable<Unit> EnhanceAsObservable => enhanceButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> CardListAsObservable => cardListButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> PortalAsObservable => portalButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> InfoChangeAsObservable => infoChangeButton.Clicks.AsUnitObservable();

    public void ShowHeroine(bool show) => heroineRoot.Active = show;
    public void SetCampaign(bool isCampaign) => campaignBalloon.Active = isCampaign;

    public void SetHeroineInfo(HeroineModel[] models, CardTopInfoType type)
    {
        // Zip stops at the shorter side: heroines beyond the icons are left out, and icons beyond
        // the heroines keep what they showed.
        foreach (var (icon, heroine) in heroineIcons.Zip(models))
            icon.Init(heroine, type);
        label.Text = type switch
        {
            CardTopInfoType.Total => "総合ステータス",
            CardTopInfoType.BondsLevel => "絆レベル",
            CardTopInfoType.Level => "合計レベル",
            _ => $"{ParameterModel.GetAttributeString(CardTopSceneModel.AttributeOf(type))}総合",
        };
    }
}

/// <summary>A heroine in the ranking.</summary>
public sealed class CardTopHeroineIcon : Component
{
    [Authored] private Image icon;
    [Authored] private Label heroineName;
    [Authored] private Image heroineNamePlate;
    [Authored] private Label point;
    [Authored] private AttributeIcon attributeIcon;
    [Authored] private SceneObject layoutRoot;

    public void Init(HeroineModel heroine, CardTopInfoType type)
    {
        heroineName.Text = heroine.Master!.FullName;
        heroineNamePlate.Color = heroine.Master.ImageColor;
        var value = CardTopSceneModel.ValueOf(heroine, type);
        // Only the two level rankings get the small prefix. The format groups thousands and keeps
        // a zero: 12345 becomes 12,345 and 0 stays 0.
        point.Text = type is CardTopInfoType.BondsLevel or CardTopInfoType.Level ? $"<size=20>LV.</size>{value:#,0}" : $"{value:#,0}";
        attributeIcon.Init(CardTopSceneModel.AttributeOf(type));
        // Comes after the name and the number are set, because their lengths bear on the layout.
        LayoutQueue.Rebuild(layoutRoot);
        icon.Show(heroine.UpperBodyResourceCommand);
    }
}
