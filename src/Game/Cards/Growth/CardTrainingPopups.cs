/*
 * Sums up a training in two popups, one with the forecast for a choice of notes and one with the
 * outcome. The first computes everything from the chosen items through CardTrainingModel and
 * changes nothing itself. The second compares the card with the Before values that RequestTraining
 * stores, so it belongs after a training. Both build their level text with TextOf.
 */
namespace BRIO.Menu.Card;

/// <summary>Sums up a training before it is done, for whoever wants to ask first.</summary>
public sealed class CardTrainingConfirmPopup : BasePopup
{
    [Authored] private CardIcon cardIcon;
    [Authored] private Label heroineName;
    [Authored] private Label cardName;
    [Authored] private Label beforeLevel;
    [Authored] private Label afterLevel;
    [Authored] private Image expGauge;
    [Authored] private Label getExp;
    [Authored] private CardTrainingMaterialIcon materialIcon;
    [Authored] private SceneObject materialRoot;
    [Authored] private Label playerCurrency;
    [Authored] private Label needCurrency;
    [Authored] private Button okButton;

    public void Init(CardTrainingModel model, ItemModel[] selectedMaterialList, Action onOk)
    {
        var (card, level, exp) = (model.Target, model.GetLevel(selectedMaterialList), model.GetExp(selectedMaterialList));
        cardIcon.Init(card, ShowDetailType.LongPress, isNeedFade: false);
        (heroineName.Text, cardName.Text) = (card.HeroineMaster.FullName, card.CardMaster.HasAlias ? card.CardMaster.Alias : "");
        beforeLevel.Text = $"LV.{card.Level}/{card.LimitLevel}";
        afterLevel.Text = TextOf(level, card.LimitLevel, isRisen: level > card.Level);
        // Only X is scaled. GetExpRate gives 0 once the highest level for now is reached, so the
        // gauge is then empty, not full.
        expGauge.Place.Scale = expGauge.Place.Scale with { X = model.GetExpRate(exp) };
        getExp.Text = $"{exp}";
        foreach (var item in selectedMaterialList)
        {
            var icon = materialIcon.Copy(materialRoot);
            icon.Init(item, model);
        }
        playerCurrency.Text = $"{model.Currency.Quantity:#,0}";
        // The price stops at the limit while the experience shown above does not: with 500 left
        // and notes worth 800, the popup shows 800 but the coins for 500.
        needCurrency.Text = $"{model.GetPrice(selectedMaterialList):#,0}";
        // onOk is handed to Close and so runs only by way of this button.
        this.OnTap(okButton, () => Close(_ => onOk()));
    }

    internal static string Risen(string text) => UIManager.Instance.ColorPresetList.Paint(text, ColorPresetType.Addition);

    internal static string TextOf(int level, int limit, bool isRisen) =>
        (isRisen ? Risen($"LV.<size=30>{level}</size>") : $"LV.<size=30>{level}</size>") + $"/{limit}";
}

/// <summary>Sums up the last training.</summary>
public sealed class CardTrainingResultPopup : BasePopup
{
    [Authored] private CardIcon cardIcon;
    [Authored] private Label level;
    [Authored] private Image expGauge;
    [Authored] private Label getExp;
    [Authored] private Label vital;
    [Authored] private Label unique;
    [Authored] private Label mental;
    [Authored] private Label talent;

    public void Init(CardTrainingModel model)
    {
        var card = model.Target;
        cardIcon.Init(card, ShowDetailType.LongPress, isNeedFade: false);
        level.Text = CardTrainingConfirmPopup.TextOf(card.Level, card.LimitLevel, isRisen: model.BeforeLevel < card.Level);
        expGauge.Place.Scale = expGauge.Place.Scale with { X = model.GetExpRate(0) };
        // What the card really gained, taken from its experience before and after, not from the
        // worth of the notes.
        getExp.Text = $"{card.Exp - model.BeforeExp}";
        // Paired by position, so the labels must stand in the order of ParameterModel.ToArray. A
        // value that went from 100 to 120 reads 120 (+20), and an unchanged one has no addition.
        foreach (var (label, now, before) in ((Label[])[vital, unique, mental, talent]).Zip(card.Parameter.ToArray(), model.BeforeParameter.ToArray()))
            label.Text = now == before ? $"{now}" : now + CardTrainingConfirmPopup.Risen($"<size=22> (+{now - before})</size>");
    }
}
