using BRIO.Menu.Event;

namespace BRIO.Menu.Card;

/// <summary>The card that grows, and what it can grow by. It remembers the last one, for whoever comes back.</summary>
public sealed class CardEnhanceModel : SingletonClass<CardEnhanceModel>
{
    private long selectedCardId;

    /// <summary>The tab that the player saw last.</summary>
    public int SelectedTabIndex { get; set; }

    /// <summary>The player's own card, so that it shows at once what answers change.</summary>
    public CardModel? Target { get; private set; }
    public CardTrainingModel? Training { get; private set; }
    public CardStepupModel? Stepup { get; private set; }
    public CardOverlimitModel? Overlimit { get; private set; }
    public CardSkillModel? Skill { get; private set; }
    public CampaignModel Campaign { get; private set; } = new();

    /// <summary>The parameters that the player would get for what is chosen.</summary>
    public ParameterModel? TrainingAfterParam { get; set; }

    /// <summary>Whether the card is seen beside its pages.</summary>
    public bool IsShowStatus { get; set; } = true;

    /// <summary>Off while an animation has yet to tell what has changed.</summary>
    public bool IsAllowChangeStatus { get; set; } = true;

    /// <summary>Takes a card to the pages. If it is there already, nothing is asked unless forced.</summary>
    public async Task RequestCardInfo(CardModel card, bool force = false)
    {
        if (!force && Target?.Id == card.Id)
            return;
        if (GameModel.IsTutorialEnd)
            SetData(card, await new Api.CardEnhanceInfo(card.Id).Send());
        else
            SetTutorialData(card, (await TutorialModel.Instance.RequestEnhanceInfo()).item_list);
    }

    /// <summary>Takes the last card again, or the first if that has gone.</summary>
    public Task RequestCardInfo(bool force = false) =>
        RequestCardInfo(UserModelManager.Instance.GetCard(selectedCardId) ?? UserModelManager.Instance.CardList[0], force);

    private void SetData(CardModel card, Api.CardEnhanceInfo.Answer data)
    {
        (selectedCardId, Target) = (card.Id, card);
        var materials = TakeAll(data.item_list, ItemType.CardExp, ItemType.Skill);
        Campaign = new CampaignModel(data.campaign);
        Stepup = new CardStepupModel(card, data);
        Training = new CardTrainingModel(card, Campaign.TrainingCampaign);
        Overlimit = new CardOverlimitModel(card, materials);
        Skill = new CardSkillModel(card, Campaign.SkillCampaign);
        ClearTrainingAfterParam();
    }

    /// <summary>The tutorial is about training and nothing else.</summary>
    private void SetTutorialData(CardModel card, Api.Common.ItemData[] items)
    {
        (selectedCardId, Target) = (card.Id, card);
        TakeAll(items, ItemType.CardExp);
        (Stepup, Training, Overlimit, Skill, Campaign) = (null, new CardTrainingModel(card, null), null, null, new CampaignModel());
    }

    /// <summary>Asks again what the card can grow by.</summary>
    public async Task RequestMaterialInfo()
    {
        if (Target is not { } card)
            return;
        var materials = TakeItems((await new Api.CardEnhanceInfo(card.Id).Send()).item_list);
        Stepup?.UpdateMaterialList();
        Overlimit?.UpdateMaterial(card, materials);
        Skill?.UpdateMaterialList();
    }

    /// <summary>Takes a list that names everything which the player has of these kinds.</summary>
    private static ItemModel[] TakeAll(Api.Common.ItemData[] list, params ReadOnlySpan<ItemType> kinds)
    {
        foreach (var kind in kinds)
            foreach (var item in MasterModelManager.Instance.GetItemList(kind))
                UserModelManager.Instance.SetItemQuantity(ItemModel.CreateTypeId(item.Type, item.Id), 0);
        return TakeItems(list);
    }

    private static ItemModel[] TakeItems(Api.Common.ItemData[] list) => [.. UserModelManager.Instance.SetItemData(list).OfType<ItemModel>()];

    public void ClearTrainingAfterParam() => TrainingAfterParam = Target?.Parameter;

    public void Clear() => Target = null;

    /// <summary>
    /// Says why a card did not grow. When a campaign has begun or ended meanwhile, what the player read before is no longer
    /// true: everything is asked again.
    /// </summary>
    public void ShowError(Api.NetworkException error, Action? reloaded) => PopupManager.Instance.Error(error, () =>
    {
        if (error.ErrorLevel == Api.ErrorLevel.Others && error.ErrorId == (int)Api.NetworkResultCode.EventCampaignMismatch)
            ScreenStep.Follow(() => RequestCardInfo(force: true), () => reloaded?.Invoke(), static again => PopupManager.Instance.ErrorCritical(again));
    });

    /// <summary>Opens a card's pages, the first one in front.</summary>
    /// <param name="card">The card.</param>
    /// <param name="leave">Closes what stands before them, and goes on.</param>
    public void Open(CardModel card, Action<Action> leave) => PopupManager.Instance.Perform(async () =>
    {
        await RequestCardInfo(card);
        SelectedTabIndex = 0;
        leave(static () => SequenceManager.Instance.ChangeScene(SceneType.CardEnhance, SceneLoadMode.Additive, Quill.AssetBundle.LoadType.Auto, null));
    });
}
