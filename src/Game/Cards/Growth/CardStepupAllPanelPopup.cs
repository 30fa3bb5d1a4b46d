/*
 * Shows what a group of panels gives and costs before they are learnt together. The price is
 * either the sum of the panels' own costs or the single substitute item of the model. Init fills
 * in the effects, then the price, then ties the button to onPlay. A substitute payment asks a
 * second question first, and onPlay runs only after a yes.
 */
namespace BRIO.Menu.Card;

/// <summary>Asks whether to learn several panels at once.</summary>
public sealed class CardStepupAllPanelPopup : BasePopup
{
    /// <summary>
    /// Paired by position with actPieceList, so both must keep the same order.
    /// </summary>
    private static readonly ItemTypeId[] Pieces =
        [ItemTypeId.ActPieceVoice, ItemTypeId.ActPieceTechnic, ItemTypeId.ActPieceMental, ItemTypeId.ActPieceCharisma];

    public sealed class SkillInfo
    {
        public SceneObject Root = null!;
        public Label Before = null!;
        public Label After = null!;
    }

    /// <summary>One part of the price, and how much of it the player has.</summary>
    public sealed class Price
    {
        public SceneObject Root = null!;
        public Label Cost = null!;
        public Label Player = null!;
    }

    [Authored] private Button okButton;
    [Authored] private SceneObject param;
    /// <summary>
    /// Filled by index from ParameterModel.ToArray, so the rows must stand in the order of that
    /// array.
    /// </summary>
    [Authored] private CardStepupChange[] paramList = [];
    [Authored] private SkillInfo skill;
    [Authored] private SceneObject proper;
    [Authored] private ProperIcon[] properList = [];
    [Authored] private CardStepupMaterialIcon materialIcon;
    [Authored] private SceneObject iconRoot;
    [Authored] private SceneObject priceList;

    /// <summary>Voice, technic, mental and charisma.</summary>
    [Authored] private Price[] actPieceList = [];
    [Authored] private Price currency;

    /// <summary>
    /// With isSubstitute set, the model must have a SubstituteCost. Icons are added to iconRoot and
    /// not cleared, so call this once for each opened popup.
    /// </summary>
    public void Init(CardStepupModel model, CardStepupStepModel step, CardStepupPanelModel[] panelList, bool isSubstitute, Action onPlay)
    {
        ShowEffects(model, panelList);
        ItemModel[] costs = isSubstitute
            ? [model.SubstituteCost!]
            : ItemModel.Total(panelList.SelectMany(static panel => panel.CostItemList));
        // Act pieces are left out here because they have rows of their own below.
        foreach (var cost in costs)
            if (cost.Type != ItemType.ActPiece)
                materialIcon.Copy(iconRoot).Init(cost);
        // Find takes the first entry of a piece, so costs must hold no more than one for each
        // type. A piece that isn't in the price counts as 0, which hides its row.
        foreach (var (piece, row) in Pieces.Zip(actPieceList))
            Show(row, piece, Array.Find(costs, cost => cost.TypeId == piece)?.Quantity ?? 0);
        priceList.Active = !isSubstitute;
        // Coins are kept apart from CostItemList, so they are summed on their own.
        Show(currency, ItemTypeId.CurrencyCoin, isSubstitute ? 0 : panelList.Sum(static panel => panel.CostCurrency.Quantity));
        this.OnTap(okButton, () =>
        {
            if (isSubstitute)
                Confirm(model.SubstituteCost!, step, onPlay);
            else
                onPlay();
        });
    }

    private void ShowEffects(CardStepupModel model, CardStepupPanelModel[] panelList)
    {
        var card = model.Target;
        param.Active = Array.Exists(panelList, static panel => panel.IsParam || panel.IsParamAll);
        var (before, after) = (card.Parameter.ToArray(), (card.Parameter + model.GetPanelListEffectParam(panelList)).ToArray());
        for (var i = 0; i < paramList.Length; i++)
            (paramList[i].Before.Text, paramList[i].After.Text) = ($"{before[i]}", $"{after[i]}");
        // For a skill panel the parameter is the rise of the level limit. Panels of 1 and 2 with a
        // limit of 10 show 10 before and 13 after.
        var limits = panelList.Where(static panel => panel.IsSkill).Sum(static panel => panel.EffectMaster.AttributeParam);
        skill.Root.Active = limits > 0;
        (skill.Before.Text, skill.After.Text) = ($"{card.LessonSkill.LimitLevel}", $"{card.LessonSkill.LimitLevel + limits}");
        var propers = Array.FindAll(panelList, static panel => panel.IsProper);
        proper.Active = propers.Length > 0;
        // Icons beyond the number of aptitude panels are given null.
        for (var i = 0; i < properList.Length; i++)
            properList[i].Init(propers.ElementAtOrDefault(i)?.GetProper(card), forceActive: true);
    }

    private static void Show(Price row, ItemTypeId typeId, int cost)
    {
        // A part that costs nothing is hidden. Larger numbers are grouped, so 12345 reads 12,345.
        row.Root.Active = cost > 0;
        (row.Cost.Text, row.Player.Text) = ($"{cost:#,0}", $"{UserModelManager.Instance.GetItem(typeId).Quantity:#,0}");
    }

    private static void Confirm(ItemModel cost, CardStepupStepModel step, Action onPlay)
    {
        var question = $"「{cost.Name}」を{Warn(cost.Quantity)}個使用して\nステップ{step.Id}のすべてのパネルを習得します。\nよろしいですか？";
        // Adds a warning when part of the step has been learnt before, since the one item pays for
        // the step as a whole.
        if (step.IsUnlockAny)
            question += $"\n\n{Warn("※このステップにはすでに習得しているパネルがあります。")}";
        PopupManager.Instance.OpenYesNo("確認", question, onPlay, null, isClosePushOutSide: false);

        // Takes an object so that both the quantity and the sentence can be coloured.
        static string Warn(object text) => UIManager.Instance.ColorPresetList.Paint(text, ColorPresetType.Warning);
    }
}
