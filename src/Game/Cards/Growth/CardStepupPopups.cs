/*
 * Presents a single panel: one popup shows its effect and price before it is learnt, the other
 * tells what it gave afterwards. The first sets up its contents from the model and the player's
 * stock, and enables its button only if the purchase is possible. It leaves the purchase itself to
 * the callback. Both choose their wording by the kind of panel, and small helper types here hold
 * the labels and material icons.
 */
namespace BRIO.Menu.Card;

/// <summary>A value before and after.</summary>
public sealed class CardStepupChange
{
    public Label Before = null!;
    public Label After = null!;
}

/// <summary>One material: how many the player has, of how many it takes.</summary>
public sealed class CardStepupMaterialIcon : Component
{
    [Authored] private BasicItemIcon icon;
    [Authored] private Label text;

    public void Init(ItemModel cost)
    {
        icon.Init(cost, ShowDetailType.LongPress, showFrame: true, showQuantity: false, observeQuantity: true);
        var own = UserModelManager.Instance.GetItem(cost.TypeId).Quantity;
        // Red marks a shortage: 3 of 5 has a red 3, while 5 of 5 is plain. The text is written
        // once and doesn't follow later changes of the stock.
        text.Text = own < cost.Quantity ? $"<color=red>{own}</color>/{cost.Quantity}" : $"{own}/{cost.Quantity}";
    }
}

/// <summary>Asks whether to learn one panel.</summary>
public sealed class CardStepupPanelPopup : BasePopup
{
    public sealed class ParamInfo
    {
        public SceneObject Root = null!;
        public AttributeIcon BeforeIcon = null!;
        public Label BeforeParam = null!;
        public AttributeIcon AfterIcon = null!;
        public Label AfterParam = null!;
        public Label Description = null!;
    }

    public sealed class ProperInfo
    {
        public SceneObject Root = null!;
        public ProperIcon Icon = null!;
        public Label Description = null!;
    }

    public sealed class SkillInfo
    {
        public SceneObject Root = null!;
        public Label Before = null!;
        public Label After = null!;
        public Label Description = null!;
    }

    [Authored] private Button okButton;
    [Authored] private Image panelImage;
    [Authored] private CardStepupPanelLooks panelSpriteList;
    [Authored] private ParamInfo param;
    [Authored] private SceneObject paramAll;

    /// <summary>Voice, technic, mental and charisma.</summary>
    [Authored] private CardStepupChange[] paramAllList = [];
    [Authored] private ProperInfo proper;
    [Authored] private SkillInfo skill;
    [Authored] private CardStepupMaterialIcon materialIcon;
    [Authored] private SceneObject iconRoot;
    [Authored] private AttributeIcon attrIcon;
    [Authored] private Label costActPiece;
    [Authored] private Label playerActPiece;
    [Authored] private Label costCoin;
    [Authored] private Label playerCoin;
    [Authored] private SceneObject lockedObject;

    /// <summary>
    /// The popup also opens for a step that isn't reached yet. It then shows the effect and price
    /// under the lock mark, with the button disabled. Material icons are added each time, so call
    /// this once for each opened popup.
    /// </summary>
    public void Init(CardStepupModel model, CardStepupPanelModel panel, bool isLockStep, Action onPlay)
    {
        lockedObject.Active = isLockStep;
        panelImage.Sprite = panelSpriteList.Get(panel).Sprite;
        ShowEffect(model, panel);
        ShowCost(panel);
        // HasMaterialSingle checks the full price, coins as well as items.
        okButton.Interactable = !isLockStep && model.HasMaterialSingle(panel);
        // The tap goes straight to the caller's action, without a second question.
        this.OnTap(okButton, onPlay);
    }

    private void ShowEffect(CardStepupModel model, CardStepupPanelModel panel)
    {
        var (card, effect) = (model.Target, panel.EffectMaster);
        (param.Root.Active, paramAll.Active, proper.Root.Active, skill.Root.Active) = (panel.IsParam, panel.IsParamAll, panel.IsProper, panel.IsSkill);
        if (panel.IsParam)
        {
            // The present value, before the panel is learnt. With 1200 now and an effect of 50,
            // the labels show 1200 and 1250.
            var now = card.Parameter.GetAttributeParam(effect.AttributeType);
            param.BeforeIcon.Init(effect.AttributeType);
            param.AfterIcon.Init(effect.AttributeType);
            (param.BeforeParam.Text, param.AfterParam.Text) = ($"{now}", $"{now + effect.AttributeParam}");
            param.Description.Text = $"{ParameterModel.GetAttributeString(effect.AttributeType)}が{effect.AttributeParam}アップ";
        }
        else if (panel.IsParamAll)
        {
            var (before, after) = (card.Parameter.ToArray(), (card.Parameter + model.GetEffectAllParam(panel)).ToArray());
            // Rows and values are matched by index, so paramAllList must keep the order of
            // ParameterModel.ToArray.
            for (var i = 0; i < paramAllList.Length; i++)
                (paramAllList[i].Before.Text, paramAllList[i].After.Text) = ($"({before[i]})", $"{after[i]}");
        }
        else if (panel.GetProper(card) is { } aptitude)
        {
            proper.Icon.Init(aptitude, forceActive: true);
            proper.Description.Text = $"適性「{aptitude.Master?.Name}」が追加されます。";
        }
        else if (panel.IsSkill)
        {
            (skill.Before.Text, skill.After.Text) = ($"{card.LessonSkill.LimitLevel}", $"{card.LessonSkill.LimitLevel + effect.AttributeParam}");
            skill.Description.Text = $"各スキルのレベル上限が{effect.AttributeParam}上昇します。";
        }
    }

    private void ShowCost(CardStepupPanelModel panel)
    {
        // Act pieces are skipped because they have labels of their own, filled below.
        foreach (var cost in panel.CostItemList)
            if (cost.Type != ItemType.ActPiece)
                materialIcon.Copy(iconRoot).Init(cost);
        // Only the first act piece is shown, so a panel is expected to cost no more than one kind.
        if (Array.Find(panel.CostItemList, static cost => cost.Type == ItemType.ActPiece) is { } piece)
        {
            // The piece's Id is used directly as an attribute, so the two numberings have to
            // agree.
            attrIcon.Init((AttributeType)piece.Id);
            Show(costActPiece, playerActPiece, piece);
        }
        SetCurrency(panel);
    }

    /// <summary>
    /// Only rewrites the coin labels, so it can be called again when the player's coins change.
    /// ShowCost can't, as it would add the icons a second time.
    /// </summary>
    public void SetCurrency(CardStepupPanelModel panel) => Show(costCoin, playerCoin, panel.CostCurrency);

    private static void Show(Label price, Label purse, ItemModel cost)
    {
        // Reads the stock at the time of the call; the labels stay as they are until the next one.
        var own = UserModelManager.Instance.GetItem(cost.TypeId).Quantity;
        (price.Text, purse.Text) = ($"{cost.Quantity:#,0}", $"{own:#,0}");
        // Having exactly the price is not a shortage: 1000 coins for a cost of 1000 give false
        // here.
        purse.Gradient = UIManager.Instance.ColorPresetList.GetSubstract(own < cost.Quantity, ColorPresetType.Main);
    }
}

/// <summary>Tells what a panel has given.</summary>
public sealed class CardStepupPanelDetailPopup : BasePopup
{
    [Authored] private Image panelImage;
    [Authored] private CardStepupPanelLooks panelSpriteList;
    [Authored] private ProperIcon properIcon;
    [Authored] private Label description;

    /// <summary>
    /// Reads only the panel's effect and not the card's parameters, which may already include it.
    /// </summary>
    public void Init(CardStepupModel model, CardStepupPanelModel panel)
    {
        var (effect, aptitude) = (panel.EffectMaster, panel.GetProper(model.Target));
        panelImage.Sprite = panelSpriteList.Get(panel).Sprite;
        // The aptitude is null for a panel that doesn't teach one, and the icon is given that
        // null.
        properIcon.Init(aptitude, forceActive: true);
        // The first three kinds are tested by their flags, and the last arm is left for aptitude
        // panels. If no aptitude is found, the name in the sentence stays empty.
        description.Text = panel switch
        {
            { IsParam: true } => $"{ParameterModel.GetAttributeString(effect.AttributeType)}が{effect.AttributeParam}アップしました。",
            { IsParamAll: true } => $"全ステータスが{effect.AttributeParam}アップしました。",
            { IsSkill: true } => $"各スキルのレベル上限が{effect.AttributeParam}上昇しました。",
            _ => $"適性「{aptitude?.Master?.Name}」が追加されました。",
        };
    }
}
