namespace BRIO.Menu.Portal;

/// <summary>
/// All that the rooms know of one heroine, and what can be asked for her. A request that fails tells the player so, unless its
/// caller takes the error, and leaves everything as it was.
/// </summary>
public sealed class PortalHeroineModel
{
    private readonly HeroineModel heroineModel;
    private bool isLoaded;

    public PortalHeroineModel(Api.Portal.Answer.HeroineData data, PortalFavoriteGiftMasterModel[] favoriteGiftMasterList)
    {
        Id = data.heroine_id;
        heroineModel = UserModelManager.Instance.GetHeroine(Id)!;
        Master = MasterModelManager.Instance.GetHeroine(Id)!;
        Gift = new PortalGiftModel(Id);
        SetData(data, favoriteGiftMasterList);
    }

    public int Id { get; }
    public HeroineMasterModel Master { get; }
    public int BondsLevel => heroineModel.BondsLevel;
    public ResourceCommand<Sprite> UpperBodyResourceCommand => heroineModel.UpperBodyResourceCommand;

    // What the player has not looked at yet
    public bool HasNewCostume { get; private set; }
    public bool HasNewVoice { get; private set; }
    public bool HasBadge => HasNewCostume || HasNewVoice;

    public PortalGiftModel Gift { get; }

    // Known once the heroine's room was entered
    public int CostumeId { get; private set; }
    public PortalBondsModel? Bonds { get; private set; }
    public PortalHistoryModel? History { get; private set; }
    public PortalBackgroundDetailModel? BackgroundDetail { get; private set; }

    // Known once they were asked for
    public PortalCostumeModel[] CostumeList { get; private set; } = [];
    public PortalVoiceListModel? Voice { get; private set; }

    /// <summary>There are more places than a page shows.</summary>
    public PortalBackgroundModel[] InUseFirst(PortalBackgroundModel[] backgrounds) =>
        [.. backgrounds.OrderByDescending(background => background.ManagerId == BackgroundDetail?.ManagerId)];

    public void SetData(Api.Portal.Answer.HeroineData data, PortalFavoriteGiftMasterModel[] favoriteGiftMasterList)
    {
        (HasNewCostume, HasNewVoice) = (data.has_new_costume, data.has_new_voice);
        Gift.SetFavorites(favoriteGiftMasterList);
    }

    public void RequestHeroineInfo(bool isForceLoad, Action? onCompleted, Api.ErrorDelegate? onError = null)
    {
        if (isLoaded && !isForceLoad)
        {
            onCompleted?.Invoke();
            return;
        }
        var command = new Api.PortalHeroineInfo(Id);
        command.Play(() =>
        {
            var data = command.ResponseData;
            isLoaded = true;
            if (Bonds is { } bonds)
                bonds.SetData(data.bonds);
            else
                Bonds = new PortalBondsModel(Id, data.bonds);
            History = new PortalHistoryModel(data.history);
            BackgroundDetail = new PortalBackgroundDetailModel(data.background_detail);
            CostumeId = data.costume_id;
            Gift.SetData(data.gift);
            onCompleted?.Invoke();
        }, onError ?? PortalSceneModel.Tell);
    }

    /// <param name="gift">With the number to give.</param>
    /// <param name="onCompleted">Gets what came of it. What the missions say to it waits until somebody lets it through.</param>
    /// <param name="onError">Nothing was given.</param>
    public void RequestGift(ItemModel gift, Action<PortalGiftResultModel>? onCompleted, Api.ErrorDelegate onError)
    {
        var beforeLevel = BondsLevel;
        var command = new Api.PortalGift(Id, gift.Id, gift.Quantity);
        command.Play(() =>
        {
            var (data, user) = (command.ResponseData, UserModelManager.Instance);
            Bonds!.SetData(data);
            user.SetItemData(data.gift_item_list);
            Gift.SetGift(Gift.GiftList);
            user.SetPresentCount(data.present_count);
            AppNotificationModel.AddTemprary(data.app_notification);
            onCompleted?.Invoke(new PortalGiftResultModel(data, beforeLevel, gift.Id, Gift.IsFavorite(gift.Id)));
        }, onError);
    }

    /// <summary>Makes the planned levels of the bonds skills true.</summary>
    public void RequestSkillUpdate(Action? onCompleted)
    {
        var raised = Array.FindAll(Bonds!.BondsSkillList, static skill => skill.TargetLevel > skill.Level);
        var command = new Api.PortalSkillUpdate(Id, Array.ConvertAll(raised, static skill => skill.Skill.Id), Array.ConvertAll(raised, static skill => skill.TargetLevel - skill.Level));
        command.Play(() =>
        {
            Bonds.SetData(command.ResponseData);
            AppNotificationModel.Add(command.ResponseData.app_notification);
            onCompleted?.Invoke();
        }, PortalSceneModel.Tell);
    }

    public void RequestSkillReset(Action? onCompleted)
    {
        var command = new Api.PortalSkillReset(Id);
        command.Play(() =>
        {
            UserModelManager.Instance.SetItemData(command.ResponseData.update_item);
            Bonds!.ResetSkill(command.ResponseData.skill_point);
            AppNotificationModel.Add(command.ResponseData.app_notification);
            onCompleted?.Invoke();
        }, PortalSceneModel.Tell);
    }

    public void RequestCostumeList(Action? onCompleted, Api.ErrorDelegate? onError = null)
    {
        var command = new Api.PortalCostumeList(Id);
        command.Play(() =>
        {
            CostumeList = Array.ConvertAll(command.ResponseData.costume_list, static costume => new PortalCostumeModel(costume));
            HasNewCostume = false;
            onCompleted?.Invoke();
        }, onError ?? PortalSceneModel.Tell);
    }

    public void RequestCostumeUpdate(int costumeId, Action? onCompleted) => new Api.PortalCostumeUpdate(Id, costumeId).Play(() =>
    {
        CostumeId = costumeId;
        onCompleted?.Invoke();
    }, PortalSceneModel.Tell);

    public void RequestVoiceList(Action? onCompleted, Api.ErrorDelegate? onError = null)
    {
        var command = new Api.PortalVoiceList(Id);
        command.Play(() =>
        {
            Voice = new PortalVoiceListModel(Id, command.ResponseData);
            HasNewVoice = false;
            onCompleted?.Invoke();
        }, onError ?? PortalSceneModel.Tell);
    }

    public void RequestPortalBackgroundUpdate(int managerId, Action? onCompleted)
    {
        var command = new Api.PortalBackgroundUpdate(Id, managerId);
        command.Play(() =>
        {
            BackgroundDetail = new PortalBackgroundDetailModel(command.ResponseData.background_detail);
            onCompleted?.Invoke();
        }, PortalSceneModel.Tell);
    }
}
