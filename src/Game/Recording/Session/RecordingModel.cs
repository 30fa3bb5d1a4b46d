using BRIO.Menu.Event;
using Quill.Network;

namespace BRIO.Menu.Recording;

/// <summary>
/// The player's way into a recording: what they chose on each screen, and what the server made of it. Everything that the
/// server is asked about recordings goes through here.
/// </summary>
public sealed class RecordingModel : SingletonClass<RecordingModel>
{
    /// <summary>The work that the next choice begins with; 0 for the one of the last time.</summary>
    public int PreSelectedProductId { get; set; }

    /// <summary>What there is to prepare. Each stage that is chosen makes another.</summary>
    public RecordingPreparationSceneModel? Preparation { get; private set; }

    /// <summary>The last recording, until a screen has told what it opened.</summary>
    public RecordingResultModel? Result { get; private set; }
    public CampaignModel Campaign { get; private set; } = new(null);

    /// <summary>None if the server offers none.</summary>
    public RecordingBoostModel[]? BoostList { get; private set; }

    public RecordingDeckModel? SelectDeck { get; private set; }
    public RecordingProductModel? SelectProduct { get; private set; }
    public RecordingChapterModel? SelectChapter { get; private set; }
    public RecordingStageModel? SelectStage { get; private set; }
    public RecordingGuestModel? SelectGuest { get; private set; }
    public RecordingBoostModel? SelectBoost { get; private set; }

    public bool HasResult => Result is not null;
    public bool EnableBoost => SelectProduct?.EventRecordingType != EventRecordingType.Add && BoostList is not null;

    // Choosing

    public void SetStage(RecordingProductModel product, RecordingChapterModel chapter, RecordingStageModel stage) =>
        (SelectProduct, SelectChapter, SelectStage) = (product, chapter, stage);

    public void SetGuest(RecordingGuestModel? guest) => SelectGuest = guest;
    public void SetBoost(int index) => SelectBoost = BoostList![index];

    /// <summary>0 for one that is not in the list.</summary>
    public int GetBoostIndex() => Math.Max(0, Array.FindIndex(BoostList ?? [], boost => boost.Id == SelectBoost?.Id));

    /// <summary>A boost that was chosen stays; otherwise it is that of the last recording.</summary>
    public void SetBoostData(CommonRecording.BoostData? data)
    {
        if (data is not { setting_list.Length: > 0 })
        {
            BoostList = null;
            return;
        }
        BoostList = Array.ConvertAll(data.setting_list, static setting => new RecordingBoostModel(setting.boost_id, setting.rate));
        SelectBoost ??= Array.Find(BoostList, boost => boost.Id == data.prev_boost_id);
    }

    public void ClearResult() => Result = null;

    /// <summary>The player leaves the recording. Its result stays to be told.</summary>
    public void ReleaseModel() => (SelectProduct, SelectChapter, SelectStage, SelectGuest, SelectBoost) = (null, null, null, null, null);

    // Asking

    public void RequestRecordingIndex(Action<RecordingProductModel[]> onCompleted, ErrorDelegate onError)
    {
        var command = new Api.Recording();
        command.Play(() =>
        {
            var data = command.ResponseData;
            Campaign = new CampaignModel(data.campaign);
            SetBoostData(data.boost);
            onCompleted(Array.ConvertAll(data.product_list, static product => new RecordingProductModel(product, RecordingType.Normal)));
        }, onError);
    }

    public void RequestGuestList(Action<RecordingGuestModel[]> onCompleted, ErrorDelegate onError)
    {
        var (product, chapter, level) = (SelectProduct!, SelectChapter!.Id, (int)SelectStage!.Level);
        if (product.RecordingType == RecordingType.Event)
        {
            var command = new EventRecordingGuestList(product.RecordingId, chapter, level, (int)product.EventRecordingType);
            command.Play(() => Take(command.ResponseData.guest_list), onError);
        }
        else
        {
            var command = new RecordingGuestList(product.RecordingId, chapter, level);
            command.Play(() => Take(command.ResponseData.guest_list), onError);
        }

        void Take(CommonRecording.GuestData[] list) => onCompleted(Array.ConvertAll(list, static guest => new RecordingGuestModel(guest)));
    }

    /// <summary>Gets what was chosen ready to be prepared.</summary>
    public void RequestDetail(Action onCompleted, ErrorDelegate onError)
    {
        var (product, chapter, stage) = (SelectProduct!, SelectChapter!, SelectStage!);
        if (product.RecordingType == RecordingType.Event)
        {
            var ofEvent = new EventRecordingDetail(product.RecordingId, chapter.Id, (int)stage.Level, (int)product.EventRecordingType);
            ofEvent.Play(() =>
            {
                Preparation = new RecordingPreparationSceneModel(product, chapter, stage, ofEvent.ResponseData.cost,
                    EventModel.Instance.RecordingCampaign.FindStaminaReduce(CampaignContentsType.EventRecording), SelectBoost) { TicketConsume = ofEvent.ResponseData.ticket_consume };
                onCompleted();
            }, onError);
            return;
        }
        var command = new RecordingDetail(product.RecordingId, chapter.Id, (int)stage.Level);
        command.Play(() =>
        {
            Preparation = new RecordingPreparationSceneModel(product, chapter, stage, command.ResponseData.cost, Campaign.FindStaminaReduce(product), SelectBoost);
            onCompleted();
        }, onError);
    }

    /// <summary>How others mastered a stage.</summary>
    public void RequestSuccessList(RecordingStageModel stage, Action<RecordingSuccessModel[]> onCompleted, ErrorDelegate onError)
    {
        var master = stage.Master;
        if (master.EventId != 0)
        {
            var command = new EventRecordingSuccessList(master.EventId, master.ChapterId, (int)master.Level, (int)master.EventRecordingType);
            command.Play(() => Take(command.ResponseData.success_list), onError);
        }
        else
        {
            var command = new RecordingSuccessList(master.RecordingId, master.ChapterId, (int)master.Level);
            command.Play(() => Take(command.ResponseData.success_list), onError);
        }

        void Take(CommonRecording.SuccessInfoData[] list) => onCompleted(Array.ConvertAll(list,
            success => new RecordingSuccessModel(success.user_code, success.deck_name, stage, new RecordingResultLogModel(success.result_log, stage))));
    }

    /// <summary>Records. Whoever asked gives the player the rewards once the recording can be seen.</summary>
    public void RequestStart(RecordingDeckModel deck, Action<Action> onCompleted, ErrorDelegate onError)
    {
        SelectDeck = deck;
        var (stage, guest) = (SelectStage!, SelectGuest!);
        if (SelectProduct!.RecordingType == RecordingType.Event)
        {
            var ofEvent = new EventRecordingStart(SelectProduct.RecordingId, stage.Master.ChapterId, (int)stage.Master.Level, (int)SelectProduct.EventRecordingType, deck.Id,
                guest.UserCode, guest.GuestCard.Id, SelectBoost?.Id ?? 0);
            ofEvent.Play(() =>
            {
                var data = ofEvent.ResponseData;
                Result = new RecordingResultModel(data, SelectProduct, stage, deck, guest, SelectBoost);
                onCompleted(() => UpdateRewardItem(ItemModel.Create(data.start.result_info.reward_list)));
            }, onError);
            return;
        }
        var command = new RecordingStart(stage.Master.RecordingId, stage.Master.ChapterId, (int)stage.Master.Level, deck.Id,
            guest.UserCode, guest.GuestCard.Id, SelectBoost?.Id ?? 0);
        command.Play(() =>
        {
            var data = command.ResponseData;
            Result = new RecordingResultModel(data, SelectProduct!, stage, deck, guest, SelectBoost);
            onCompleted(() => UpdateRewardItem(ItemModel.Create(data.start.result_info.reward_list)));
        }, onError);
    }

    public static void UpdateRewardItem(ItemModel[] rewardList)
    {
        foreach (var item in rewardList)
            UserModelManager.Instance.AddItemQuantity(item);
    }
}
