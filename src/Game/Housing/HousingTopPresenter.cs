/*
 * Connects the models of the building with the buttons in its view. Init runs once, after
 * HousingSceneModel.RequestIndex, and binds machines, places, the music player and the button that
 * collects everything. The clicks then lead to the asynchronous methods below, which ask the
 * server first and open a popup or another scene with the answer.
 */
namespace BRIO.Menu.Housing;

/// <summary>What the player does in the building: take what was made, make machines better, hang posters.</summary>
public sealed class HousingTopPresenter : Component
{
    [Authored] private Button productionGetAllButton;
    [Authored] private HousingInteriorListPopup interiorListPopupPrefab;
    [Authored] private HousingEquipmentLevelupPopup equipmentLevelupPopupPrefab;
    [Authored] private ItemListGetPopup itemListGetPopupPrefab;
    [Authored] private ScrollRectScaler scaler;

    /// <summary>For developers.</summary>
    [Authored] private Label? debugText;

    /// <summary>
    /// A second call would subscribe to the same buttons again, and one click would then act twice.
    /// </summary>
    public void Init(HousingSceneModel model, HousingBuildingView buildingView)
    {
        // A machine for which the view has no button is passed over, as is a place without a frame
        // below.
        foreach (var equipment in model.EquipmentList)
            if (buildingView.GetEquipment(equipment.Id) is var button && button.Exists())
            {
                button.Init(equipment);
                button.LevelupAsObservable.Subscribe(_ => PopupManager.Instance.Open(equipmentLevelupPopupPrefab).Init(equipment)).AddTo(this);
            }
        foreach (var place in model.PosterList.Concat(model.InteriorList))
            if (buildingView.GetPlace(place) is var frame && frame.Exists())
            {
                frame.Init(place);
                frame.ClickAsObservable.Subscribe(_ => this.Perform(() => Furnish(place))).AddTo(this);
            }

        buildingView.SetMusicPlayerBadge(model.IsMusicNew);
        buildingView.MusicPlayerAsObservable.Subscribe(_ => this.Perform(OpenMusicPlayer)).AddTo(this);

        // One machine with something to take is enough. The button follows a collection by itself,
        // since that updates the machines in this same list.
        this.Watch(() => Array.Exists(model.EquipmentList, static equipment => equipment.IsGettable),
            isGettable => productionGetAllButton.Interactable = isGettable);
        this.OnTap(productionGetAllButton, () => Collect(model));
        // The notice goes as soon as no machine is at its maximum, which is also true of an empty
        // list.
        this.Once(() => !Array.Exists(model.EquipmentList, static equipment => equipment.IsProductionMax),
            static () => NoticeModel.Instance.Remove(NoticeId.HousingEquipment));
        // The inverse offsets the zoom: at a scale of 2 the production gets 0.5.
        this.Watch(() => scaler.Scale, scale => buildingView.SetProductionScale(1 / scale));
        // Only the debug clock may follow this return, as the rest of Init would be skipped
        // without the label.
        if (!debugText.Exists())
            return;
        debugText.Text = "";
        if (Quill.BasicConfig.Instance.IsDebugMode)
            this.Watch(static () => HousingScheduler.Instance.GetTimeString(), time => debugText.Text = time);
    }

    private static async Task OpenMusicPlayer()
    {
        // HasNoMusic tells something only after this request. The list it loads also spares
        // HousingMusicPlayer.Prepare a request of its own.
        await HousingMusicSceneModel.Instance.RequestMusicList();
        if (HousingMusicSceneModel.Instance.HasNoMusic)
            PopupManager.Instance.OpenOKSS("所持している楽曲がありません。", null);
        else
            Go.To(SceneType.HousingMusicPlayer);
    }

    private async Task Furnish(HousingInteriorModel place)
    {
        var choice = await HousingSceneModel.RequestChoice(place);
        PopupManager.Instance.Open(interiorListPopupPrefab).Init(place, choice);
    }

    private async Task Collect(HousingSceneModel model)
    {
        var result = await model.RequestEquipmentGetAll();
        if (result.IsEmpty)
            PopupManager.Instance.OpenOK("", result.Excuse, null);
        else
        {
            // The sentence about the present box appears if at least one item is not stamina; with
            // stamina alone it is left out.
            var isMailed = Array.Exists(result.GetItemList, static item => item.Type != ItemType.Stamina);
            PopupManager.Instance.Open(itemListGetPopupPrefab).Init(result.GetItemList,
                "生産アイテムを受け取りました。" + (isMailed ? "\n<size=22>LPとRPのほかは、プレゼントボックスに届きます。</size>" : ""),
                result.IsOverflow ? "一部、所持上限に達するため受け取れないものがありました。" : "", null);
        }
    }
}
