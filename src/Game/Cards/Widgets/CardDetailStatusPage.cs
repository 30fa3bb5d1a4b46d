/*
 * Shows a card's picture, progress and skills, and wires the buttons that act on it. Init first
 * lets SetButtonState choose the buttons for the kind of page, then subscribes the taps and fills
 * the widgets. A page of type Reserve offers selling, while the others offer the large picture and
 * the change of image. Sell looks the player's own card up again at the tap, so it judges by the
 * state of that moment.
 */
using BRIO.Menu.Card;

namespace BRIO;

/// <summary>The card, how far it has come, and what the player can do with it.</summary>
public sealed class CardDetailStatusPage : CardDetailPageBase
{
    [Authored] private CardA card;
    [Authored] private StillPopup stillPopup;
    [Authored] private Button scaleButton;
    [Authored] private Button changeImageButton;
    [Authored] private Button sellButton;
    [Authored] private Button enhanceButton;
    [Authored] private SceneObject sellButtonDisableImage;
    [Authored] private AttributeIcon attribute;
    [Authored] private Label cardName;
    [Authored] private Label cardAlias;
    [Authored] private Label level;
    [Authored] private CardParameters parameters;
    [Authored] private OverlimitIcons overlimitIcons;
    [Authored] private IntimacyIcons intimacy;
    [Authored] private StepIcons stepIcons;
    [Authored] private CardPropers propers;
    [Authored] private MainCardSkill mainSkill;
    [Authored] private SkillIcon skillIcon;
    [Authored] private SceneObject actorSkillRoot;
    [Authored] private CardSellReservePopup? cardSellReservePopup;

    public override void Init(CardModel model, CardDetailType type)
    {
        SetButtonState(model, type);
        this.OnTap(scaleButton, () => PopupManager.Instance.Open(stillPopup).Init(model));
        this.OnTap(changeImageButton, model.RequestImageChange);
        this.OnTap(sellButton, () => Sell(model));
        // Checked once, at Init: the card must be the player's and not a reserve, and the button
        // stays away while the CardEnhance scene is the current one.
        enhanceButton.Object.Active = model is { IsMine: true, IsReserve: false } && SequenceManager.Instance.CurrentSceneType != SceneType.CardEnhance;
        this.OnTap(enhanceButton, () => Enhance(model));
        // No other line here draws the card, so this watch carries the first picture as well as
        // the later ones.
        this.Watch(() => model.IsChangeImage, _ => card.Init(model, isFadeIn: true));

        attribute.Init(model);
        cardName.Text = model.CardMaster.HasAlias ? model.HeroineMaster.FullName : " " + model.HeroineMaster.FullName;
        cardAlias.Text = model.CardMaster.HasAlias ? model.CardMaster.Alias : "";
        parameters.Init(model.Parameter);
        level.Text = $"{model.Level}/<size=24>{model.LimitLevel}</size>";
        overlimitIcons.Init(model);
        intimacy.Init(model);
        stepIcons.Init(model);
        propers.Init(model.ProperList);
        mainSkill.Init(model.MainSkill);
        // Keeps this order: the main skills after the first, the sub skills, the lesson skill.
        // With main skills A and B, sub skill C and lesson skill D, the icons are B, C, D, while
        // mainSkill has the card's MainSkill.
        SkillModelBase[] others = [.. model.SkillsOf(RecordingSkillType.Main).Skip(1), .. model.SkillsOf(RecordingSkillType.Sub), model.LessonSkill];
        foreach (var skill in others)
            skillIcon.Copy(actorSkillRoot).Init(skill, isShowDetail: true, isShowLevel: true, forceUnlock: false, SkillIcon.LevelColor.Default);
    }

    public void SetButtonState(CardModel model, CardDetailType type)
    {
        var isReserve = type == CardDetailType.Reserve;
        sellButton.Object.Active = isReserve;
        changeImageButton.Object.Active = scaleButton.Object.Active = !isReserve;
        changeImageButton.Interactable = model.IsBlooming;
        // Elsewhere the sell button is hidden, so its state needs no watch.
        if (!isReserve)
            return;
        var own = UserModelManager.Instance.GetCardFromMasterId(model.CardMasterId);
        // Two conditions, because the button can look disabled and still take a tap. A card with a
        // reserve but a limit not fully broken has CanSell false and HasReserve true: the disabled
        // image shows, yet a tap reaches Sell, which tells the player what is missing. With no
        // reserve, or no card of the player's own, both are false and the tap is off too.
        this.Watch(() => (CanSell: own is { IsOverlimitMax: true, HasReserve: true }, HasReserve: own?.HasReserve == true), state =>
        {
            sellButtonDisableImage.Active = !state.CanSell;
            sellButton.Interactable = state.HasReserve;
        });
    }

    private void Sell(CardModel model)
    {
        if (UserModelManager.Instance.GetCardFromMasterId(model.CardMasterId) is not { } own)
            return;
        // Comes before the reserve check, so that the player gets the reason instead of a tap
        // without effect.
        if (!own.IsOverlimitMax)
            PopupManager.Instance.OpenOKSS("退所させるには\n最大まで限界突破する必要があります。", null);
        else if (own.HasReserve && cardSellReservePopup.Exists())
            PopupManager.Instance.Open(cardSellReservePopup).Init(model);
    }

    private static void Enhance(CardModel model) => CardEnhanceModel.Instance.Open(model, PopupManager.Instance.CloseAll);
}
