namespace BRIO.Menu.Housing;

/// <summary>What the server knows of the building.</summary>
public sealed class HousingSceneModel
{
    public HousingHeroineModel[] HeroineList { get; private set; } = [];
    public HousingEquipmentModel[] EquipmentList { get; private set; } = [];

    /// <summary>What hangs in the frames.</summary>
    public HousingInteriorModel[] PosterList { get; private set; } = [];

    /// <summary>There are records that the player has not looked at.</summary>
    public bool IsMusicNew { get; private set; }

    public async Task RequestIndex()
    {
        var data = await new Api.Housing().Send();
        UserModelManager.Instance.SetItemQuantity(ItemTypeId.CurrencyCoin, data.coin);
        HeroineList = Array.ConvertAll(data.heroine_list, static heroine => new HousingHeroineModel(heroine));
        EquipmentList = Array.ConvertAll(data.equipment_list, static equipment => new HousingEquipmentModel(equipment));
        PosterList = Array.ConvertAll(data.poster_list, static poster => new HousingInteriorModel(poster));
        IsMusicNew = data.is_music_new;
    }

    /// <summary>The posters that the player has.</summary>
    public static void RequestPosterList(Action<HousingInteriorModel[]> onComplete)
    {
        var command = new Api.HousingPosterList();
        command.Play(() => onComplete(Array.ConvertAll(command.ResponseData.poster_list, static poster => new HousingInteriorModel(poster))),
            static error => PopupManager.Instance.ErrorCritical(error));
    }

    /// <summary>Empties all machines.</summary>
    public void RequestEquipmentGetAll(Action<HousingEquipmentProductionResultModel> onComplete)
    {
        var command = new Api.HousingEquipmentGetAll();
        command.Play(() =>
        {
            var data = command.ResponseData;
            foreach (var equipment in data.equipment_list)
                Array.Find(EquipmentList, known => known.Id == equipment.id)?.SetData(equipment);
            UserModelManager.Instance.UpdateStamina(data.stamina_list);
            UserModelManager.Instance.SetPresentCount(data.present_count);
            AppNotificationModel.Add(data.app_notification);
            onComplete(new(data.item_list, data.is_overflow));
        }, static error =>
        {
            if (error.ErrorId == (int)Api.NetworkResultCode.HousingNotProduction)
                PopupManager.Instance.OpenOK("", error.Message, null);
            else
                PopupManager.Instance.ErrorCritical(error);
        });
    }
}
