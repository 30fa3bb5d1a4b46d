/*
 * Holds the state of a card's board and answers what the player can afford on it. The board
 * consists of steps and these of panels, and each panel looks up its own cost and effect in the
 * master data. RequestStepPanel sends a purchase, then brings the stock, the card and the panels
 * in line with the answer. The affordability checks compare full prices, coins included, with
 * MaterialList.
 */
namespace BRIO.Menu.Card;

/// <summary>A card's board: steps of panels, each of which is learnt for good.</summary>
public sealed class CardStepupModel
{
    public CardStepupModel(CardModel card, Api.CardEnhanceInfo.Answer data)
    {
        (Target, Id) = (card, card.CardMaster.StepId);
        UpdateMaterialList();
        Master = MasterModelManager.Instance.GetStepup(Id)!;
        // Only the present step can be partly learnt, so its panels come from the server's data.
        // Any other step is wholly learnt or wholly locked: with card.Step at 2, entries 0 and 1
        // are learnt and later ones are locked.
        StepList = [.. Master.StepList.Select((step, i) => step.Step == card.StepId
            ? new CardStepupStepModel(card, step.Step, data.step_panel_list)
            : new CardStepupStepModel(card, step.Step, isReleased: i < card.Step, Master))];
        SubstituteCost = ItemModel.Create(data.step_substitute_cost);
    }

    public CardModel Target { get; }
    /// <summary>
    /// The board's id. It comes from the card's master data and is not the card's own StepId, which
    /// names the step in progress.
    /// </summary>
    public int Id { get; }
    public StepupMasterModel Master { get; }
    public CardStepupStepModel[] StepList { get; }
    public ItemModel[] MaterialList { get; private set; } = [];

    /// <summary>Pays for all that is left of the present step.</summary>
    public ItemModel? SubstituteCost { get; private set; }

    /// <summary>Whether the last panels have completed a step.</summary>
    public bool IsStepup { get; private set; }
    public bool IsCompleted => Array.TrueForAll(StepList, static step => step.IsCompleted);

    /// <summary>
    /// CapedStep is used as an index from 0, so it must stay below the number of steps.
    /// </summary>
    public CardStepupStepModel CurrentStep => StepList[Target.CapedStep];

    public void UpdateMaterialList()
    {
        var user = UserModelManager.Instance;
        // HasMaterial knows of no other stock: a cost of a type outside these three kinds counts
        // as not owned.
        MaterialList = [.. user.GetItemList(ItemType.Stepup), .. user.GetItemList(ItemType.Currency), .. user.GetItemList(ItemType.ActPiece)];
    }

    /// <summary>Whether the player can pay all of it together. Badges ask in every frame.</summary>
    public bool HasMaterial(ItemModel[] itemList)
    {
        foreach (var cost in itemList)
        {
            // Stays 0 when the player has none of the item, so any positive cost then fails.
            var left = 0;
            foreach (var own in MaterialList)
                if (own.TypeId == cost.TypeId)
                    left = own.Quantity;
            // Takes off all costs of the same type, not just this one. With 5 owned and two costs
            // of 3, left is -1 and the answer is false, though each alone could be paid.
            foreach (var other in itemList)
                if (other.TypeId == cost.TypeId)
                    left -= other.Quantity;
            if (left < 0)
                return false;
        }
        return true;
    }

    public bool HasMaterialSingle(CardStepupPanelModel panel) => HasMaterial(panel.FullCost);
    /// <summary>
    /// Looks at each panel by itself, so it may hold for two panels that can't be paid for
    /// together.
    /// </summary>
    public bool HasUnlockablePanel(CardStepupStepModel step) => Array.Exists(step.PanelList, panel => !panel.IsUnlock && HasMaterialSingle(panel));

    /// <summary>The panels that the player can pay for together, taken in their order.</summary>
    public CardStepupPanelModel[] GetUnlockablePanelList(CardStepupStepModel step)
    {
        List<CardStepupPanelModel> panels = [];
        // A panel that is too dear is passed over and later ones still get their chance. With 100
        // coins and prices of 60, 50 and 30, the first and third are taken.
        foreach (var panel in step.LockedPanelList)
            if (HasMaterial([.. panels.SelectMany(static chosen => chosen.FullCost), .. panel.FullCost]))
                panels.Add(panel);
        return [.. panels];
    }

    /// <summary>
    /// Without a substitute cost the answer is false.
    /// </summary>
    public bool HasStepReleaseItem() => SubstituteCost is { } cost && UserModelManager.Instance.GetItem(cost.TypeId).Quantity >= cost.Quantity;

    /// <summary>
    /// A finished board is ruled out first, before its current step is looked at.
    /// </summary>
    public bool IsPanelReleasable() => !Target.IsStepMax && (HasUnlockablePanel(CurrentStep) || HasStepReleaseItem());

    /// <summary>The parameters that these panels add.</summary>
    public ParameterModel GetPanelListEffectParam(IEnumerable<CardStepupPanelModel> panelList)
    {
        var sum = new ParameterModel();
        foreach (var panel in panelList)
            sum.AddAttr(panel.EffectMaster.AttributeType, panel.EffectMaster.AttributeParam);
        return sum;
    }

    public ParameterModel GetEffectAllParam(CardStepupPanelModel panel)
    {
        var value = panel.EffectMaster.AttributeParam;
        // The one value counts for all four parameters, so 50 becomes 50, 50, 50 and 50.
        return new(value, value, value, value);
    }

    public async Task RequestStepPanel(CardStepupPanelModel[] panelList, bool isSubstitute)
    {
        // Panel ids only count within a step, so panelList must come from the card's present step.
        var data = await new Api.CardStepPanel(Target.Id, Target.StepId, Array.ConvertAll(panelList, static panel => panel.Id), isSubstitute ? 1 : 0).Send();
        // The old step has to be read before SetData overwrites it, or IsStepup could never become
        // true.
        var (user, before) = (UserModelManager.Instance, Target.Step);
        user.SetItemQuantity(ItemTypeId.CurrencyCoin, data.currency);
        user.SetItemData(data.item_list);
        SubstituteCost = ItemModel.Create(data.step_substitute_cost);
        Target.SetData(data.card);
        CardEnhanceModel.Instance.ClearTrainingAfterParam();
        IsStepup = Target.Step != before;
        // Marks just the panels that were passed in, also when the substitute item paid.
        foreach (var panel in panelList)
            panel.SetUnlock();
        AppNotificationModel.AddTemprary(data.app_notification);
    }
}

/// <summary>One step of a board.</summary>
public sealed class CardStepupStepModel
{
    /// <summary>The step that is worked on.</summary>
    public CardStepupStepModel(CardModel card, int stepId, Api.CardEnhanceInfo.Answer.StepPanelData[] panels) =>
        (Id, PanelList) = (stepId, Array.ConvertAll(panels, panel => new CardStepupPanelModel(card, stepId, panel.panel_id, panel.is_unlock)));

    /// <summary>
    /// For a step that isn't in progress: its panels are numbered from 1 to PanelCount and all
    /// share one state.
    /// </summary>
    public CardStepupStepModel(CardModel card, int stepId, bool isReleased, StepupMasterModel master) =>
        (Id, PanelList) = (stepId, [.. Enumerable.Range(1, master.PanelCount).Select(panel => new CardStepupPanelModel(card, stepId, panel, isReleased))]);

    public int Id { get; }
    public CardStepupPanelModel[] PanelList { get; }
    /// <summary>
    /// Searched anew at each read, so it follows SetUnlock. An array taken earlier does not.
    /// </summary>
    public CardStepupPanelModel[] LockedPanelList => Array.FindAll(PanelList, static panel => !panel.IsUnlock);
    public bool IsCompleted => Array.TrueForAll(PanelList, static panel => panel.IsUnlock);
    public bool IsUnlockAny => Array.Exists(PanelList, static panel => panel.IsUnlock);
}

/// <summary>One panel of a step, and what it costs this card.</summary>
public sealed class CardStepupPanelModel
{
    public CardStepupPanelModel(CardModel card, int stepId, int panelId, bool unlock)
    {
        (Id, IsUnlock) = (panelId, unlock);
        var tables = MasterModelManager.Instance;
        // The panel's row is found by board, step and place, and names the rows for cost and
        // effect. The lookups must therefore run in this order.
        Master = tables.GetStepPanel(card.CardMaster.StepId, stepId, panelId)!;
        CostMaster = tables.GetStepPanelCost(Master.CostId)!;
        EffectMaster = tables.GetStepPanelEffect(Master.EffectId)!;
        // The items depend on the heroine's unit, so the same panel can cost two cards different
        // things.
        CostItemList = Array.ConvertAll(CostMaster.CostItemModels, cost => cost.GetCostItem(card.HeroineMaster.UnitId));
        // Must come last, since CostCurrency reads CostMaster and the list takes in CostItemList.
        FullCost = [CostCurrency, .. CostItemList];
    }

    /// <summary>The panel's place in the step, from 1.</summary>
    public int Id { get; }
    public bool IsUnlock { get; private set; }
    public StepPanelMasterModel Master { get; }
    public StepPanelCostMasterModel CostMaster { get; }
    /// <summary>
    /// The meaning of its AttributeParam depends on the panel type: an amount to add, a rise of the
    /// level limit, or a place in the card's aptitude list.
    /// </summary>
    public StepPanelEffectMasterModel EffectMaster { get; }

    public ItemModel CostCurrency => new(ItemTypeId.CurrencyCoin, CostMaster.CostCoin);
    public ItemModel[] CostItemList { get; }
    public ItemModel[] FullCost { get; }

    public bool IsParam => EffectMaster.IsParamPanel;
    public bool IsParamAll => EffectMaster.PanelType == StepPanelType.ParamAll;
    public bool IsSkill => EffectMaster.PanelType == StepPanelType.Skill;
    public bool IsProper => EffectMaster.PanelType == StepPanelType.Proper;

    /// <summary>The aptitude that it teaches.</summary>
    public ProperModel? GetProper(CardModel target)
    {
        // The parameter counts from 1, so 2 picks index 1 of the card's list. Another kind of
        // panel, or a place outside the list, gives 0 and thus null.
        var id = IsProper ? target.CardMaster.AdditionalProperIdList.ElementAtOrDefault(EffectMaster.AttributeParam - 1) : 0;
        return id > 0 ? new ProperModel(id, true) : null;
    }

    /// <summary>
    /// Changes only this object; the server has already been asked by the time RequestStepPanel
    /// calls it.
    /// </summary>
    public void SetUnlock() => IsUnlock = true;
}
