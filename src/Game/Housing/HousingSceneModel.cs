/*
 * Loads the state of the building and keeps it for HousingTopPresenter, which binds its buttons to
 * these models. RequestIndex fills the lists and has to finish before they are of use.
 * RequestEquipmentGetAll then changes the loaded machines in place, while the choice of interiors
 * for a place is only returned and not kept here.
 */
namespace BRIO.Menu.Housing;

/// <summary>The building as the server knows it.</summary>
public sealed class HousingSceneModel
{
    public HousingHeroineModel[] HeroineList { get; private set; } = [];
    public HousingEquipmentModel[] EquipmentList { get; private set; } = [];

    /// <summary>The furniture of the rooms.</summary>
    public HousingInteriorModel[] InteriorList { get; private set; } = [];

    /// <summary>The posters in the frames.</summary>
    public HousingInteriorModel[] PosterList { get; private set; } = [];

    /// <summary>There are records that the player has not looked at.</summary>
    public bool IsMusicNew { get; private set; }

    /// <summary>
    /// The lists are replaced by new objects after the answer has come; until then the old ones
    /// stay. Whoever still holds a model from an earlier call no longer sees later changes.
    /// </summary>
    public async Task RequestIndex()
    {
        var data = await new Api.Housing().Send();
        UserModelManager.Instance.SetItemQuantity(ItemTypeId.CurrencyCoin, data.coin);
        HeroineList = Array.ConvertAll(data.heroine_list, static heroine => new HousingHeroineModel(heroine));
        EquipmentList = Array.ConvertAll(data.equipment_list, static equipment => new HousingEquipmentModel(equipment));
        InteriorList = Array.ConvertAll(data.interior_list, static interior => new HousingInteriorModel(interior));
        PosterList = Array.ConvertAll(data.poster_list, static poster => new HousingInteriorModel(poster));
        IsMusicNew = data.is_music_new;
    }

    /// <summary>The interiors that the player can put into a place.</summary>
    public static Task<HousingInteriorModel[]> RequestChoice(HousingInteriorModel place) =>
        place.Item.Type == ItemType.HousingInterior ? RequestInteriorList(place) : RequestPosterList();

    private static async Task<HousingInteriorModel[]> RequestInteriorList(HousingInteriorModel target)
    {
        var data = await new Api.HousingInteriorList(target.PlaceId).Send();
        if (data.is_new_completed)
            NoticeModel.Instance.Remove(NoticeId.HousingNewInterior);
        return Array.ConvertAll(data.interior_list, static interior => new HousingInteriorModel(interior));
    }

    /// <summary>
    /// The request names no place, so the choice is asked for in the same way whichever frame was
    /// clicked.
    /// </summary>
    private static async Task<HousingInteriorModel[]> RequestPosterList() =>
        Array.ConvertAll((await new Api.HousingPosterList().Send()).poster_list, static poster => new HousingInteriorModel(poster));

    /// <summary>Empties all machines.</summary>
    public async Task<HousingEquipmentProductionResultModel> RequestEquipmentGetAll()
    {
        var data = await new Api.HousingEquipmentGetAll().Send();
        // The known models are updated rather than replaced, because buttons and watches hold on
        // to them. Machines are matched by id, and unknown ones are skipped: with 1 and 2 known,
        // an answer for 2 and 3 changes only 2.
        foreach (var equipment in data.equipment_list)
            Array.Find(EquipmentList, known => known.Id == equipment.id)?.SetData(equipment);
        UserModelManager.Instance.UpdateStamina(data.stamina_list);
        UserModelManager.Instance.SetPresentCount(data.present_count);
        AppNotificationModel.Add(data.app_notification);
        return new(data.item_list, data.is_overflow);
    }
}
