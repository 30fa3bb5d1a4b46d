/*
 * Keeps the state of one heroine and sends the requests that change it, passing the answers on to
 * its own parts and to the shared user data. Construction brings the badges and favourites.
 * RequestHeroineInfo must have succeeded before bonds, history, background or costume are used;
 * giving gifts and changing skills rely on the bonds it creates. Costumes and voices have requests
 * of their own, which also clear their badges.
 */
namespace BRIO.Menu.Portal;

/// <summary>
/// All that the rooms know of one heroine, and what can be asked for her. A request that fails leaves everything as it was.
/// </summary>
public sealed class PortalHeroineModel
{
    private readonly HeroineModel heroineModel;
    /// <summary>
    /// Set only after an answer has arrived, so after a failure the next call asks again.
    /// </summary>
    private bool isLoaded;

    public PortalHeroineModel(Api.Portal.Answer.HeroineData data, PortalFavoriteGiftMasterModel[] favoriteGiftMasterList)
    {
        Id = data.heroine_id;
        // The id must be known both to the user's data and to the master data; neither lookup is
        // checked.
        heroineModel = UserModelManager.Instance.GetHeroine(Id)!;
        Master = MasterModelManager.Instance.GetHeroine(Id)!;
        Gift = new PortalGiftModel(Id);
        // Comes last because SetData hands the favourites to Gift, which must exist by then.
        SetData(data, favoriteGiftMasterList);
    }

    public int Id { get; }
    public HeroineMasterModel Master { get; }
    /// <summary>
    /// Read from the user's heroine and not from Bonds, so it is available before her room was
    /// entered.
    /// </summary>
    public int BondsLevel => heroineModel.BondsLevel;
    public ResourceCommand<Sprite> UpperBodyResourceCommand => heroineModel.UpperBodyResourceCommand;

    // News that the player has not looked at yet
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

    /// <summary>The rooms in use come first: there are more than a page shows.</summary>
    public PortalBackgroundModel[] InUseFirst(PortalBackgroundModel[] backgrounds) =>
        [.. backgrounds.OrderByDescending(background => background.ManagerId == BackgroundDetail?.ManagerId)];

    public void SetData(Api.Portal.Answer.HeroineData data, PortalFavoriteGiftMasterModel[] favoriteGiftMasterList)
    {
        (HasNewCostume, HasNewVoice) = (data.has_new_costume, data.has_new_voice);
        Gift.SetFavorites(favoriteGiftMasterList);
    }

    public async Task RequestHeroineInfo(bool isForceLoad)
    {
        if (isLoaded && !isForceLoad)
            return;
        var data = await new Api.PortalHeroineInfo(Id).Send();
        isLoaded = true;
        // Bonds that exist are refilled, not replaced: PortalMainPresenter keeps a reference to
        // them and would otherwise go on showing the old object. History and background are made
        // anew each time.
        if (Bonds is { } bonds)
            bonds.SetData(data.bonds);
        else
            Bonds = new PortalBondsModel(Id, data.bonds);
        History = new PortalHistoryModel(data.history);
        BackgroundDetail = new PortalBackgroundDetailModel(data.background_detail);
        CostumeId = data.costume_id;
        Gift.SetData(data.gift);
    }

    /// <summary>Gives her something. What the missions say to it waits until somebody lets it through.</summary>
    /// <param name="gift">With the number to give.</param>
    public async Task<PortalGiftResultModel> RequestGift(ItemModel gift)
    {
        // Read before the request, so that the result carries the level from before the gift.
        var beforeLevel = BondsLevel;
        var (data, user) = (await new Api.PortalGift(Id, gift.Id, gift.Quantity).Send(), UserModelManager.Instance);
        Bonds!.SetData(data);
        user.SetItemData(data.gift_item_list);
        // The list is the same, but it is set again after the stock has changed, so the order of
        // these two lines matters.
        Gift.SetGift(Gift.GiftList);
        user.SetPresentCount(data.present_count);
        AppNotificationModel.AddTemprary(data.app_notification);
        return new(data, beforeLevel, gift.Id, Gift.IsFavorite(gift.Id));
    }

    /// <summary>Makes the planned levels of the bonds skills true.</summary>
    public async Task RequestSkillUpdate()
    {
        // Only skills planned above their present level are sent. The two arrays run in parallel,
        // and the levels are increases: a skill at 3 planned for 5 sends 2.
        var raised = Array.FindAll(Bonds!.BondsSkillList, static skill => skill.TargetLevel > skill.Level);
        var ids = Array.ConvertAll(raised, static skill => skill.Skill.Id);
        var levels = Array.ConvertAll(raised, static skill => skill.TargetLevel - skill.Level);
        var data = await new Api.PortalSkillUpdate(Id, ids, levels).Send();
        Bonds.SetData(data);
        AppNotificationModel.Add(data.app_notification);
    }

    public async Task RequestSkillReset()
    {
        var data = await new Api.PortalSkillReset(Id).Send();
        // The answer brings both the changed items and the skill points, so the stock is updated
        // along with the bonds.
        UserModelManager.Instance.SetItemData(data.update_item);
        Bonds!.ResetSkill(data.skill_point);
        AppNotificationModel.Add(data.app_notification);
    }

    public async Task RequestCostumeList()
    {
        CostumeList = Array.ConvertAll((await new Api.PortalCostumeList(Id).Send()).costume_list, static costume => new PortalCostumeModel(costume));
        // Fetching the list counts as having looked at it, but only once the answer is here.
        HasNewCostume = false;
    }

    public async Task RequestCostumeUpdate(int costumeId)
    {
        await new Api.PortalCostumeUpdate(Id, costumeId).Send();
        // Changes only after the server has accepted it. LoadLive2D compares this value with the
        // costume it loaded and so notices the change.
        CostumeId = costumeId;
    }

    public async Task RequestVoiceList()
    {
        Voice = new PortalVoiceListModel(Id, await new Api.PortalVoiceList(Id).Send());
        HasNewVoice = false;
    }

    /// <summary>
    /// The new detail comes from the answer, not from the id sent. InUseFirst sorts by it from then
    /// on.
    /// </summary>
    public async Task RequestPortalBackgroundUpdate(int managerId) =>
        BackgroundDetail = new PortalBackgroundDetailModel((await new Api.PortalBackgroundUpdate(Id, managerId).Send()).background_detail);
}
