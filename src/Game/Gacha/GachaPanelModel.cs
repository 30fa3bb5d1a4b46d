using System.Globalization;

namespace BRIO.Menu.Gacha;

/// <summary>A card below a board of panels, which draws open one after the other.</summary>
public sealed class GachaPanelModel(Api.CommonGacha.PanelData data)
{
    public GachaPanelRewardModel[] RewardList { get; } = Array.ConvertAll(data.panel_reward_list, static reward =>
        new GachaPanelRewardModel(reward.id, new ItemModel(reward.item), reward.is_unlocked));

    /// <summary>The card that all panels together bring.</summary>
    public CardModel? SelectedCard { get; } = data.selected_card_master_id == 0 ? null : Show(data.selected_card_master_id);

    /// <summary>The cards to choose from.</summary>
    public CardModel[] CardList { get; } = Array.ConvertAll(data.card_master_id_list, Show);

    public GachaPanelLotteryModel[] LotteryList { get; } = Array.ConvertAll(data.panel_lottery_list, static entry =>
        new GachaPanelLotteryModel(entry.panel_count, entry.rate));

    public bool IsNeedCardSelect => SelectedCard is null;

    /// <summary>Whether the next draw may open the last panels.</summary>
    public bool IsNearlyOpen => RewardList.Count(static reward => !reward.IsUnlocked) is var closed
        && Array.Exists(LotteryList, entry => entry.PanelCount >= closed);

    public ResourceCommand<Sprite>? CardResourceCmd => SelectedCard?.CardBNoChangeResourceCmd;

    public static GachaPanelModel? Create(Api.CommonGacha.PanelData? data) =>
        data is null or { panel_reward_list.Length: 0 } ? null : new GachaPanelModel(data);

    /// <summary>Where on the board the reward of this id lies, -1 if it does not.</summary>
    public int GetPanelIndex(int id) => Array.FindIndex(RewardList, reward => reward.Id == id);

    private static CardModel Show(int id) => new(id, 0, isMax: true, isReserve: false);
}

public sealed record GachaPanelRewardModel(int Id, ItemModel Item, bool IsUnlocked);

/// <param name="PanelCount">The number of panels that a draw opens.</param>
/// <param name="Rate">The chance of that, in tenths of a percent.</param>
public sealed record GachaPanelLotteryModel(int PanelCount, int Rate)
{
    public string RateString => (Rate / 10f).ToString("f1", CultureInfo.InvariantCulture);
}

/// <summary>The panels that a draw has opened.</summary>
public sealed class GachaPanelResultModel
{
    public GachaPanelResultModel(GachaPanelModel panel, Api.GachaPanelPlay.Answer.PanelResultData data)
    {
        Panel = panel;
        UnlockPanelIndexList = [.. data.unlock_panel_id_list.Select(panel.GetPanelIndex).Where(static index => index >= 0)];
        RewardList = Array.ConvertAll(UnlockPanelIndexList, index => panel.RewardList[index].Item);
        Gift = ItemModel.Create(data.gift_item);
        if (data.card_master_id == 0)
            return;
        Card = new CardModel(data.card_master_id, 0, isMax: false, isReserve: false);
        // The card is the player's already, and new if there is no copy of it.
        IsNewCard = UserModelManager.Instance.GetCardFromMasterId(data.card_master_id) is not { HasReserve: true };
    }

    /// <summary>The board as it was before.</summary>
    public GachaPanelModel Panel { get; }

    public int[] UnlockPanelIndexList { get; }
    public ItemModel[] RewardList { get; }

    /// <summary>The card below, if these were the last panels.</summary>
    public CardModel? Card { get; }

    public bool IsNewCard { get; }
    public ItemModel? Gift { get; }
}
