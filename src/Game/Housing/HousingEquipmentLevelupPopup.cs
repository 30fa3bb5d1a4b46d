/*
 * Shows a machine's present values beside those of its next level and lets the player buy that
 * level. Init ties the popup to one model, which RequestLevelup changes in place, so the same
 * object can be displayed again after every purchase. UpdateDisp fills the labels when the popup
 * is set up and again once a request has succeeded, and takes the message and the button's state
 * from the model's LevelupInfo.
 */
namespace BRIO.Menu.Housing;

/// <summary>Makes a machine better for coins, as often as the player likes.</summary>
public sealed class HousingEquipmentLevelupPopup : BasePopup
{
    private const string None = "---";

    [Authored] private Label equipmentName;
    [Authored] private Label equipmentDescription;
    [Authored] private Label level;
    [Authored] private Label cycle;
    [Authored] private Label max;
    [Authored] private Label rewardRank;
    [Authored] private Label nextLevel;
    [Authored] private Label nextCycle;
    [Authored] private Label nextMax;
    [Authored] private Label nextRewardRank;
    [Authored] private Label cost;
    [Authored] private Label housingCoin;
    [Authored] private Label message;
    [Authored] private Image icon;
    [Authored] private SpriteList spriteList;
    [Authored] private SceneObject rewardRankObject;
    [Authored] private SceneObject animeRoot;
    [Authored] private Animator anime;
    [Authored] private Button okButton;

    private static ColorPresetList Colors => UIManager.Instance.ColorPresetList;

    public void Init(HousingEquipmentModel model)
    {
        animeRoot.Active = false;
        UpdateDisp(model);
        this.OnTap(okButton, () => Levelup(model));
    }

    private async Task Levelup(HousingEquipmentModel model)
    {
        await model.RequestLevelup();
        // The popup can be closed while the request runs. The model already holds the new level by
        // then, so only the animation and the labels are skipped.
        if (!this.Exists())
            return;
        PlayLevelupAnime();
        UpdateDisp(model);
    }

    public void UpdateDisp(HousingEquipmentModel model)
    {
        (equipmentName.Text, equipmentDescription.Text) = (model.Master?.Name ?? "", model.Master?.Description ?? "");
        icon.Sprite = spriteList.Get(model.Id);
        level.Text = $"LV.{model.Level}";
        SetCycle(cycle, model.ProductionCycle);
        max.Text = $"{model.ProductionMax}";
        rewardRank.Text = $"{model.RewardRank}";
        rewardRankObject.Active = model.HasRewardRank;
        var coins = UserModelManager.Instance.GetItem(ItemTypeId.CurrencyCoin).Quantity;
        housingCoin.Text = $"{coins:#,0}";
        if (model.LevelupInfo is { } next)
        {
            nextLevel.Text = $"LV.{next.Level}";
            SetCycle(nextCycle, next.ProductionCycle);
            Show(nextMax, $"{next.ProductionMax:#,0}", next.ProductionMax > model.ProductionMax);
            Show(nextRewardRank, $"{next.RewardRank}", next.RewardRank > model.RewardRank);
            cost.Text = $"{next.NeedCoin:#,0}";
            housingCoin.Gradient = Colors.GetSubstract(coins < next.NeedCoin, ColorPresetType.Main);
        }
        else
        {
            // When a purchase has just reached the last level, these labels still hold the text
            // and colour from before it, so each is overwritten, gradient included.
            foreach (var label in new[] { nextLevel, nextCycle, nextMax, nextRewardRank, cost })
                Show(label, None, isMore: false);
        }
        SetMessage(model.LevelupInfo);
        okButton.Interactable = model.IsLevelupOK;
    }

    private static void Show(Label label, string text, bool isMore) => (label.Text, label.Gradient) = (text, Colors.GetAddtion(isMore, ColorPresetType.Main));

    public static void SetCycle(Label text, long cycle) => text.Text = TextOf(cycle);

    /// <summary>
    /// Two units at most: from 3600 seconds on the seconds are dropped, below that there are no
    /// hours. 5400 gives 1時間30分, 3661 gives 1時間01分 and 90 gives 1分30秒.
    /// </summary>
    public static string TextOf(long cycle) => cycle >= 3600 ? $"{cycle / 3600}時間{cycle / 60 % 60:00}分" : $"{cycle / 60 % 60}分{cycle % 60:00}秒";

    /// <summary>
    /// The first matching case wins, so a player who lacks both rank and coins reads about the
    /// rank. The last case is reached only when both are enough, the same condition that enables
    /// the button.
    /// </summary>
    public void SetMessage(HousingEquipmentLevelupModel? info)
    {
        (message.Text, var type) = info switch
        {
            null => ("これ以上強化できません。", ColorPresetType.Substract),
            { HasRank: false } => ($"マネージャーランク{info.NeedUserRank}から施設LVアップ出来ます。", ColorPresetType.Substract),
            { HasCoin: false } => ("コインが不足しています。", ColorPresetType.Substract),
            _ => ("コインを使用して施設を強化します。", ColorPresetType.Special),
        };
        message.Gradient = Colors.Get(type);
    }

    public void PlayLevelupAnime()
    {
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Facility);
        animeRoot.Active = true;
        // Bound to the popup, so the subscription ends with it.
        anime.PlayAsObservable("LVUPIconAnim").Subscribe(_ => animeRoot.Active = false).AddTo(this);
    }
}
