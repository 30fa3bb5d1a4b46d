/*
 * Lets the player put items into a practice of one skill and sends it. Taps change
 * selectedItemList, and UpdateList then derives the slots, the cost, the success rate and the
 * buttons from it. Play awaits the model's request and shows the animation for its result.
 * Afterwards the popup closes if the skill is at its level limit, or else it clears the choice and
 * redraws for another try.
 */
namespace BRIO.Menu.Card;

/// <summary>Practises one skill: up to ten items make it more or less likely that its level rises.</summary>
public sealed class CardSkillConfirmPopup : BasePopup
{
    /// <summary>The skill at one level.</summary>
    public sealed class SkillInfo
    {
        public Label Description = null!;
        public Label Level = null!;
    }

    /// <summary>
    /// One entry is one unit, so an item used three times stands here three times. The position in
    /// the list is the position of the slot.
    /// </summary>
    private readonly List<ItemModel> selectedItemList = [];

    [Authored] private Button playButton;
    [Authored] private Button resetButton;
    [Authored] private Button autoSelectButton;
    [Authored] private SkillIcon skillIcon;
    [Authored] private Label skillName;
    [Authored] private SkillInfo beforeSkill;
    [Authored] private SkillInfo afterSkill;
    [Authored] private Label playerCurrency;
    [Authored] private SceneObject playerCurrencyRoot;
    [Authored] private Label costCurrency;
    [Authored] private SceneObject costCurrencyRoot;
    [Authored] private Label successRate;
    [Authored] private Label selectCount;
    [Authored] private Label campaignMessage;
    [Authored] private CardSkillAnime anime;
    [Authored] private CardSkillMaterialIcon materialIcon;
    [Authored] private SceneObject selectedMaterialRoot;
    [Authored] private SceneObject playerMaterialRoot;
    private CardSkillMaterialIcon[] selectedMaterialList = [];
    private CardSkillMaterialIcon[] playerMaterialList = [];

    public void Init(SkillModelBase skill, CardSkillModel model)
    {
        skillIcon.Init(skill, isShowDetail: false, isShowLevel: false, forceUnlock: false, SkillIcon.LevelColor.Default);
        skillName.Text = skill.Name;
        selectedMaterialList = [.. Enumerable.Range(0, CardSkillModel.MaterialSelectMax).Select(i => Make(selectedMaterialRoot, () => Drop(i)))];
        // The item is looked up by index at the time of the tap, so a renewed MaterialList is
        // respected. The icons are made once, so they match the list by position.
        playerMaterialList = [.. model.MaterialList.Select((_, i) => Make(playerMaterialRoot, () => Choose(model.MaterialList[i])))];
        // Both icon arrays must exist by now, because this fills them.
        UpdateDisp(model, skill);

        this.OnTap(playButton, () => Play(model, skill));
        this.OnTap(resetButton, () => Select([]));
        this.OnTap(autoSelectButton, () => Select(model.GetAutoSelectMaterialList(skill)));
        this.Watch(static () => CardEnhanceModel.Instance.Campaign.SkillCampaign, campaign =>
        {
            campaignMessage.Object.Active = campaign is not null;
            if (campaign is not null)
                campaignMessage.SetTextFormat(campaign.ExpRate);
        });

        CardSkillMaterialIcon Make(SceneObject root, Action tapped)
        {
            var icon = materialIcon.Copy(root);
            icon.ClickAsObservable.Subscribe(_ => tapped()).AddTo(this);
            return icon;
        }

        // Replaces the whole choice. The items must come in a list of their own: selectedItemList
        // itself would be emptied before it is read.
        void Select(List<ItemModel> items)
        {
            selectedItemList.Clear();
            selectedItemList.AddRange(items);
            UpdateList(model, skill);
        }

        void Choose(ItemModel item)
        {
            // With 3 units owned and 3 chosen, a fourth tap does nothing. Nor does a tap once the
            // choice is full.
            if (IsFullSelect(model, skill) || GetSelectedCount(item) >= item.Quantity)
                return;
            Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Select);
            selectedItemList.Add(new ItemModel(item.TypeId, 1));
            UpdateList(model, skill);
        }

        // A tap on an empty slot is ignored. Later items move up: dropping index 1 of four puts
        // the items from 2 and 3 at 1 and 2.
        void Drop(int index)
        {
            if (index >= selectedItemList.Count)
                return;
            Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Cancel);
            selectedItemList.RemoveAt(index);
            UpdateList(model, skill);
        }
    }

    /// <summary>
    /// Reads the level and the coins anew, so it is called again after a practice, when both may
    /// have changed. A skill at level 4 shows 5 as its next level.
    /// </summary>
    public void UpdateDisp(CardSkillModel model, SkillModelBase skill)
    {
        (beforeSkill.Description.Text, afterSkill.Description.Text) = (skill.Description, skill.NextLevelDescription);
        beforeSkill.Level.Text = $"<size=24>LV.</size>{skill.Level}<size=24>/{skill.LimitLevel}</size>";
        var risen = UIManager.Instance.ColorPresetList.Paint(skill.Level + 1, ColorPresetType.Addition);
        afterSkill.Level.Text = $"<size=24>LV.</size>{risen}<size=24>/{skill.LimitLevel}</size>";
        playerCurrency.Text = $"{model.Currency.Quantity:#,0}";
        LayoutQueue.Rebuild(playerCurrencyRoot);
        UpdateList(model, skill);
    }

    /// <summary>
    /// Has to follow each change of selectedItemList, since nothing watches the list.
    /// </summary>
    public void UpdateList(CardSkillModel model, SkillModelBase skill)
    {
        var campaign = CardEnhanceModel.Instance.Campaign.SkillCampaign;
        // Slots beyond the chosen items get null, which draws them without an item.
        for (var i = 0; i < selectedMaterialList.Length; i++)
            selectedMaterialList[i].Init(selectedItemList.ElementAtOrDefault(i), null, isShowQuantity: false, 0);
        var isFull = IsFullSelect(model, skill);
        foreach (var (icon, item) in playerMaterialList.Zip(model.MaterialList))
        {
            // This is the rate that the item would give alone; the rate of the whole choice is
            // shown further down.
            icon.Init(item, campaign, isShowQuantity: true, model.GetSuccessRate(item, skill));
            icon.SetData(GetSelectedCount(item), item.IsEmpty, isFull);
        }
        var hasCurrency = model.HasCurrency(selectedItemList);
        costCurrency.Text = $"{model.GetNeedCurrency(selectedItemList):#,0}";
        costCurrency.Gradient = UIManager.Instance.ColorPresetList.GetSubstract(!hasCurrency, ColorPresetType.Special);
        LayoutQueue.Rebuild(costCurrencyRoot);
        successRate.Text = $"{model.GetSuccessRate(selectedItemList, skill):f2}<color=#626262><size=24>%</size></color>";
        selectCount.Text = $"<size=36>{selectedItemList.Count}</size>/{CardSkillModel.MaterialSelectMax}";
        playButton.Interactable = hasCurrency && selectedItemList.Count > 0;
    }

    /// <summary>
    /// Full by number or by chance: if three items already give 100, a fourth is refused although
    /// slots are left.
    /// </summary>
    public bool IsFullSelect(CardSkillModel model, SkillModelBase skill) =>
        selectedItemList.Count == CardSkillModel.MaterialSelectMax || model.GetSuccessRate(selectedItemList, skill) == 100;

    /// <summary>
    /// Counting entries is enough, as each stands for one unit.
    /// </summary>
    public int GetSelectedCount(ItemModel item) => selectedItemList.Count(chosen => chosen.TypeId == item.TypeId);

    private async Task Play(CardSkillModel model, SkillModelBase skill)
    {
        try
        {
            // The list is passed as it is, so it is cleared after the request and not before.
            // Whether a campaign is running is read at this moment.
            await model.RequestSkill(skill, selectedItemList, CardEnhanceModel.Instance.Campaign.SkillCampaign is not null);
        }
        catch (Api.NetworkException error)
        {
            // A failed request skips the animation, and the choice is cleared in the callback
            // given to ShowError. Other exceptions are not caught here.
            CardEnhanceModel.Instance.ShowError(error, () =>
            {
                selectedItemList.Clear();
                UpdateList(model, skill);
            });
            return;
        }
        // Held from the answer until the animation has ended, and released before the popup closes
        // or is redrawn.
        var block = UIManager.Instance.Block(this);
        anime.Play(model.Target, model.IsSucceeded, () =>
        {
            AppNotificationModel.Present();
            block.Dispose();
            // At the limit there is no next level to practise for. Otherwise the used items leave
            // the slots, also when the level did not rise.
            if (skill.IsLevelLimit)
            {
                Close();
                return;
            }
            selectedItemList.Clear();
            UpdateDisp(model, skill);
        });
    }
}
