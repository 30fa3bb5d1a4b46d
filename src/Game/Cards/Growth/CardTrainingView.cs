/*
 * Shows what a choice of notes would bring a card and what it costs, and lets the player set how
 * many notes of one kind to use. The view keeps no choice itself: its texts, gauge and buttons are
 * worked out from the training model and the selected items handed in, so SetMaterialData has to
 * run again after each change. Clicks leave it as observables for the caller to act on. The popup
 * sends each new slider value out through onUpdate and repeats it on its own copy of the icon, so
 * whoever opened it has to pass the count on to the view.
 */
using BRIO.Menu.Event;

namespace BRIO.Menu.Card;

/// <summary>The gain and the price of a choice of notes.</summary>
public sealed class CardTrainingView : Component
{
    [Authored] private Button autoSelectButton;
    [Authored] private Button resetButton;
    [Authored] private Button playButton;
    [Authored] private Label beforeLevel;
    [Authored] private Label afterLevel;
    [Authored] private Label getExp;
    [Authored] private Label remainExp;
    [Authored] private Label needCurrency;
    [Authored] private Label campaignMessage;
    [Authored] private SceneObject materialRoot;
    [Authored] private SceneObject animeRoot;
    [Authored] private SceneObject levelMaxObject;
    [Authored] private SceneObject statusFrameObject;
    [Authored] private Image expGauge;

    public SceneObject MaterialRoot => materialRoot;
    public SceneObject AnimeRoot => animeRoot;
    public Observable<Unit> AutoSelectAsObservble => autoSelectButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> ResetAsObservable => resetButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> PlayAsObservable => playButton.OnClickAsObservableWithTime(0.5f);

    public void SetMaterialData(CardTrainingModel model, ItemModel[] selected)
    {
        // Level and experience come from the model for this selection, while the card still holds
        // its level from before the training; comparing the two tells whether the level rises.
        var (card, level, exp) = (model.Target, model.GetLevel(selected), model.GetExp(selected));
        var (need, held) = (model.GetPrice(selected), model.Currency.Quantity);
        var reached = $"<size=20>LV.</size>{level}";
        if (level > card.Level)
            reached = UIManager.Instance.ColorPresetList.Paint(reached, ColorPresetType.AddtionBright);
        // The limit is added after the colouring, so only the reached level is painted and the
        // limit keeps the label's colour.
        afterLevel.Text = $"{reached}<size=20>/{card.LimitLevel}</size>";
        getExp.Text = $"{exp:#,0}";
        needCurrency.Text = $"{need:#,0}";
        // The price is compared with what is held: exactly enough, such as 500 held for a price of
        // 500, does not count as short, which agrees with the test for the play button below.
        needCurrency.Gradient = UIManager.Instance.ColorPresetList.GetSubstract(held < need, ColorPresetType.White);
        remainExp.Text = $"{model.GetRemainExp(exp):#,0}";
        expGauge.FillAmount = model.GetExpRate(exp);
        // Needs a card below its limit, enough currency and at least one item that is not empty.
        // An empty array, or one of only empty items, keeps the button off even at a price of 0.
        playButton.Interactable = !card.IsLevelLimit && held >= need && Array.Exists(selected, static item => !item.IsEmpty);
        // Depends on the model having material, not on the current selection, so it can stay on
        // while nothing is chosen.
        autoSelectButton.Interactable = model.HasMaterial;
    }

    public void SetBeforeLevel(CardModel card) => beforeLevel.Text = $"<size=20>LV.</size>{card.Level}<size=20>/{card.LimitLevel}</size>";

    public void SetLevelMax(bool isMax) => (levelMaxObject.Active, statusFrameObject.Active) = (isMax, !isMax);

    public void SetCampaignMessage(TrainingCampaignModel? campaign)
    {
        // The label is switched for both cases, so a message from an earlier call disappears when
        // null comes in; the rate is read only with a campaign.
        campaignMessage.Object.Active = campaign is not null;
        if (campaign is not null)
            campaignMessage.SetTextFormat(campaign.ExpRate);
    }
}

/// <summary>Notes of one kind: what one brings, and how many are chosen.</summary>
public sealed class CardTrainingMaterialIcon : Component
{
    [Authored] private BasicItemIcon itemIcon;
    [Authored] private SceneObject selectObject;
    [Authored] private SceneObject disableObject;
    [Authored] private Label selectCount;
    [Authored] private Label getExp;
    [Authored] private Color normalFontColor = Color.White;
    [Authored] private Color campaingFontColor = Color.White;

    public Observable<Unit> ClickAsObservable => itemIcon.ClickAsObservable;

    public void Init(ItemModel item, CardTrainingModel training)
    {
        getExp.Text = $"+{training.GetExpOne(item)}";
        getExp.Color = training.Campaign is null ? normalFontColor : campaingFontColor;
        itemIcon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: true, observeQuantity: false);
        // Clears the count of whatever the icon showed before. A caller with a count to show has
        // to call SetCount after Init, as the popup does.
        SetCount(0);
        disableObject.Active = item.IsEmpty;
    }

    /// <summary>
    /// A count of 0 also hides the selection mark.
    /// </summary>
    public void SetCount(int count)
    {
        selectCount.Text = $"{count}";
        selectObject.Active = count != 0;
    }
}

/// <summary>Asks how many notes of a kind to use. It lies over their icon, and what is chosen counts at once.</summary>
public sealed class CardTrainingItemSelectPopup : BasePopup
{
    private const int RepeatInterval = 4, FirstRepeat = 20;

    [Authored] private SceneObject movable;
    [Authored] private SceneObject material;
    [Authored] private Button plusButton;
    [Authored] private Button minusButton;
    [Authored] private Slider slider;
    [Authored] private Button closeButton;
    [Authored] private CardTrainingMaterialIcon icon;

    /// <summary>
    /// The slider gets its range before its value, and both before the subscription below. It takes
    /// whole numbers from 0 to max, so the casts to int lose nothing.
    /// </summary>
    public void Init(SceneObject parent, ItemModel item, int count, int max, CardTrainingModel model, Action<int> onUpdate)
    {
        (slider.WholeNumbers, slider.Minimum, slider.Maximum, slider.Value) = (true, 0, max, count);
        this.EachUpdate().Subscribe(_ =>
        {
            // The icon below can be destroyed while the popup is open; the popup then stays where
            // it last was.
            if (!parent.Exists())
                return;
            var place = parent.Place.WorldPosition;
            // Only the height follows the icon here, X and Z stay; the material takes over the
            // whole position.
            movable.Place.WorldPosition = movable.Place.WorldPosition with { Y = place.Y };
            material.Place.WorldPosition = place;
        }).AddTo(this);
        icon.Init(item, model);
        icon.SetCount(count);
        // The first value is skipped, so onUpdate hears only of those after it; the starting count
        // is put on the icon directly above.
        slider.Values.Skip(1).Subscribe(value =>
        {
            onUpdate((int)value);
            icon.SetCount((int)value);
        }).AddTo(this);
        plusButton.SetRepeat(() => Step(CommonSeType.Select, 1), RepeatInterval, FirstRepeat);
        minusButton.SetRepeat(() => Step(CommonSeType.Cancel, -1), RepeatInterval, FirstRepeat);
        this.OnTap(closeButton, () => Close());
    }

    /// <summary>
    /// Moves only the slider. The subscription in Init then passes the new value to onUpdate and
    /// the icon, so buttons and dragging share one path.
    /// </summary>
    private void Step(CommonSeType sound, int count)
    {
        Sound.CriSoundManager.CommonSeManager?.Play(sound);
        slider.Value += count;
    }
}
