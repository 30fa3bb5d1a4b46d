using BRIO.Menu.Event;
using Quill.Network;

namespace BRIO.Menu.Recording;

/// <summary>
/// The player's way into a recording: what they chose on each screen, and what the server made of it. Everything that the
/// server is asked about recordings goes through here.
/// </summary>
public sealed partial class RecordingModel : SingletonClass<RecordingModel>
{
    /// <summary>The preparation of the chosen stage.</summary>
    public RecordingPreparationSceneModel? Preparation { get; private set; }

    /// <summary>The last recording, until a screen has told what it opened.</summary>
    public RecordingResultModel? Result { get; private set; }
    public CampaignModel Campaign { get; private set; } = new();

    /// <summary>The boosts to choose from; none if the server offers none.</summary>
    public RecordingBoostModel[]? BoostList { get; private set; }

    public RecordingDeckModel? SelectDeck { get; private set; }
    public RecordingProductModel? SelectProduct { get; private set; }
    public RecordingChapterModel? SelectChapter { get; private set; }
    public RecordingStageModel? SelectStage { get; private set; }
    public RecordingGuestModel? SelectGuest { get; private set; }
    public RecordingBoostModel? SelectBoost { get; private set; }

    /// <summary>The manager whose card came along last.</summary>
    private string lastGuest = "";

    public bool HasResult => Result is not null;
    public bool EnableBoost => SelectProduct is not { IsAddRecording: true } && BoostList is not null;
    private RecordingKind Kind => RecordingKind.Of(SelectProduct!.RecordingType);

    // Choosing

    /// <param name="product">The work.</param>
    /// <param name="chapter">None at the festival.</param>
    /// <param name="stage">The level.</param>
    public void SetStage(RecordingProductModel product, RecordingChapterModel? chapter, RecordingStageModel stage) =>
        (SelectProduct, SelectChapter, SelectStage) = (product, chapter, stage);

    public void SetGuest(RecordingGuestModel? guest)
    {
        SelectGuest = guest;
        lastGuest = guest?.UserCode ?? lastGuest;
    }

    public void SetBoost(int index) => SelectBoost = BoostList![index];

    /// <summary>The place of the chosen boost in the list; 0 if it is not there.</summary>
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

    /// <summary>Sets the campaign that makes the works of a list cheaper, and how many recordings may count as one.</summary>
    public void SetOffer(CampaignModel campaign, CommonRecording.BoostData? boost)
    {
        Campaign = campaign;
        SetBoostData(boost);
    }

    /// <summary>The first campaign that makes the chosen work cheaper.</summary>
    public StaminaReduceCampaignModel? GetStaminaReduceCampaign() => Campaign.GetStaminaReduce(SelectProduct!);

    /// <summary>Adds rewards to what the player has.</summary>
    public static void UpdateRewardItem(ItemModel[] rewardList) =>
        Array.ForEach(rewardList, static reward => UserModelManager.Instance.AddItemQuantity(reward));

    public void ClearResult() => Result = null;

    /// <summary>The player leaves the recording. Its result stays to be told.</summary>
    public void ReleaseModel() => (SelectProduct, SelectChapter, SelectStage, SelectGuest, SelectBoost) = (null, null, null, null, null);

    // Asking

    /// <summary>Gets the works. In the tutorial that is a single one, which is chosen at once.</summary>
    public async Task<RecordingProductModel[]> RequestRecordingIndex()
    {
        if (!GameModel.IsTutorialEnd)
            return [await RequestTutorial()];
        var data = await new Api.Recording().Send();
        SetOffer(new CampaignModel(data.campaign), data.boost);
        return Array.ConvertAll(data.product_list, static product => new RecordingProductModel(product, RecordingType.Normal));
    }

    /// <summary>The tutorial's recording is the first level of a work, without a price.</summary>
    private async Task<RecordingProductModel> RequestTutorial()
    {
        var product = new RecordingProductModel((await TutorialModel.Instance.RequestRecording()).product, RecordingType.Normal);
        SetStage(product, product.DefaultChapter, product.DefaultChapter.DefaultLevel);
        if (TutorialModel.Instance is { Progress: TutorialProgress.Recording, SubProgress: 1 } tutorial)
            SetGuest(tutorial.GuestList.FirstOrDefault());
        (Campaign, BoostList, SelectBoost) = (new CampaignModel(), null, null);
        Preparation = new RecordingPreparationSceneModel(this, 0, null);
        return product;
    }

    public async Task<RecordingGuestModel[]> RequestGuestList() => Array.ConvertAll(await Kind.GetGuests(this), static guest => new RecordingGuestModel(guest));

    /// <summary>Gets what was chosen ready to be prepared.</summary>
    public async Task RequestDetail()
    {
        if (!EnableBoost)
            SelectBoost = null;
        var preparation = await Kind.Prepare(this);
        if (SelectGuest is null && lastGuest.Length > 0)
            SelectGuest = FindGuest(preparation, await RequestGuestList());
        Preparation = preparation;
    }

    /// <summary>A guest for a player who has called one before: the same manager if they lend a card again, or else the best.</summary>
    private RecordingGuestModel? FindGuest(RecordingPreparationSceneModel preparation, RecordingGuestModel[] guests)
    {
        foreach (var guest in guests)
            guest.SetRecordingTotalPoint(preparation.Stage.Master);
        return guests.Where(guest => !preparation.HasSameHeroineInCurrentMainDeck(guest.GuestCard.HeroineMaster.Id))
            .OrderByDescending(guest => guest.UserCode == lastGuest).ThenByDescending(static guest => guest.RecordingTotalPoint).FirstOrDefault();
    }

    /// <summary>Asks for recordings in which others mastered a stage.</summary>
    public async Task<RecordingSuccessModel[]> RequestSuccessList(RecordingStageModel stage) =>
        Array.ConvertAll(await Kind.GetSuccesses(stage.Master), success =>
            new RecordingSuccessModel(success.user_code, success.deck_name, stage, new RecordingResultLogModel(success.result_log, stage)));

    /// <summary>Why skills of a deck won't work in the chosen stage.</summary>
    public async Task<RecordingSkillInfoModel> RequestSkillInfo(RecordingDeckModel deck)
    {
        var (stage, season) = (SelectStage!.Master, (SelectStage as GradeFes.GradeFesStageModel)?.Festival.Season.Id ?? 0);
        var command = new RecordingSkillInfo((int)SelectProduct!.RecordingType, stage.RecordingId, stage.EventId, season,
            stage.ChapterId, (int)stage.Level, deck.Id, SelectGuest?.UserCode ?? "", SelectGuest?.GuestCard.Id ?? 0);
        return new(await command.Send());
    }

    /// <summary>Records. What it brought belongs to the player at once.</summary>
    public async Task RequestStart(RecordingDeckModel deck)
    {
        SelectDeck = deck;
        await deck.Settle();
        Result = await Kind.Record(this, deck);
        UpdateRewardItem(Result.ActionSceneModel.Result.RewardList);
        RecordingActionLog.Write(Result.ActionSceneModel);
    }
}
