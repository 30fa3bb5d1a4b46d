/*
 * Runs the limit break page: the presenter holds the chosen materials, the view draws them with
 * the price and the gain, and the icon draws a single material or an empty place. Tapping an icon
 * opens the popup, which writes into the presenter's array and calls Show. The play button sends
 * that array through the model, plays the animation and then starts again with empty places. A
 * change of model or tab also resets the choice, whereas a change of level or items just redraws
 * it.
 */
namespace BRIO.Menu.Card;

/// <summary>The page on which a card goes beyond its limit.</summary>
public sealed class CardOverlimitPresenter : CardEnhancePagePresenterBase
{
    [Authored] private CardOverlimitView view;
    [Authored] private CardOverlimitMaterialSelectPopup materialSelectPopup;
    [Authored] private CardOverlimitAnime animeTemplate;

    /// <summary>A place for each material that is needed.</summary>
    private CardOverlimitMaterialModel[] selectedMaterialList = [];

    /// <summary>
    /// The null-forgiving operator means that the page's methods need Enhance.Overlimit to be set
    /// before they run.
    /// </summary>
    private static CardOverlimitModel Model => Enhance.Overlimit!;

    protected override void OnInitialize(Action onCompleted)
    {
        // Another model means another card, so places counted for the old one are dropped. A new
        // level in the next watch keeps the choice.
        this.Watch(static () => Enhance.Overlimit, _ => Reset());
        this.Watch(static () => Model.Target.Level, _ => Show());
        view.PlayAsObservable.Subscribe(_ => Break()).AddTo(this);
        // A filled place is tapped through its item icon and an empty one through its empty
        // button. Both lead to the same popup, which edits the whole choice and not just the
        // tapped place.
        foreach (var icon in view.MaterialList)
            icon.ClickAsObservable.Merge(icon.EmptyAsObservable).Subscribe(_ => ShowMaterialSelect(Model)).AddTo(this);
        this.Watch(() => IsOverlimitOk(Model), isOk => view.IsPlayButtonEnable = isOk);
        onCompleted();
    }

    public override void OnChangeTab()
    {
        base.OnChangeTab();
        Reset();
    }

    public override void OnItemUpdated() => Show();

    private void Reset()
    {
        // The number of places comes from NeedCount, which is 0 when the card has no row for its
        // present limit.
        selectedMaterialList = Model.CreateEmptyMaterialList();
        Show();
    }

    private void Show() => view.SetData(Model, selectedMaterialList);

    /// <summary>
    /// The check for the last limit is needed by itself: without a price row there are no places
    /// and the price is 0, so TrueForAll on the empty array and HasCurrency both hold.
    /// </summary>
    public bool IsOverlimitOk(CardOverlimitModel model) =>
        Array.TrueForAll(selectedMaterialList, static material => !material.IsEmpty) && model.HasCurrency() && !model.Target.IsOverlimitMax;

    /// <summary>
    /// The popup gets the array itself, not a copy. Its OK fills these same objects, and Show then
    /// draws them.
    /// </summary>
    public void ShowMaterialSelect(CardOverlimitModel model) => PopupManager.Instance.Open(materialSelectPopup).Init(model, selectedMaterialList, Show);

    private void Break() => Grow(async () =>
    {
        // The model has already updated the target, the price rows and the material list when this
        // returns. If it throws, neither the block nor the copy of the animation has been made, so
        // nothing is left to release.
        await Model.RequestOverlimit(selectedMaterialList);
        var block = UIManager.Instance.Block(this);
        var anime = animeTemplate.Copy(view.AnimeRoot);
        anime.Play(Model.Target, () =>
        {
            // The materials were used up, so new places are made, counted from the row for the
            // raised limit.
            Reset();
            onUpdateCardStatus();
        }, () =>
        {
            block.Dispose();
            AppNotificationModel.Present();
            anime.Object.Destroy();
        });
    });
}

/// <summary>The price and the gain of the next limit break.</summary>
public sealed class CardOverlimitView : Component
{
    private static readonly Color TooExpensive = "#df261d".ToColor();

    [Authored] private Button playButton;
    [Authored] private OverlimitIcons overlimit;
    [Authored] private Label beforeLevel;
    [Authored] private Label afterLevel;
    [Authored] private Label needCurrency;
    [Authored] private SceneObject skillRoot;
    [Authored] private SkillIcon unlockSkillIcon;
    [Authored] private Label unlockSkill;
    [Authored] private CardOverlimitMaterialIcon[] materialList = [];
    [Authored] private SceneObject imageChangeObject;
    [Authored] private SceneObject imageChangeIcon;
    [Authored] private SceneObject needObject;
    [Authored] private SceneObject maxObject;
    [Authored] private SceneObject animeRoot;

    public CardOverlimitMaterialIcon[] MaterialList => materialList;
    public SceneObject AnimeRoot => animeRoot;
    public bool IsPlayButtonEnable { set => playButton.Interactable = value; }
    public Observable<Unit> PlayAsObservable => playButton.OnClickAsObservableWithTime(0.5f);

    public void SetData(CardOverlimitModel model, CardOverlimitMaterialModel[] selectedMaterialList)
    {
        var card = model.Target;
        overlimit.Init(card);
        beforeLevel.Text = $"<size=24>LV.</size>{card.Level}<size=24>/{card.LimitLevel}</size>";
        // A limit break raises the maximum and not the level: 40/40 with a next MaxLevel of 50
        // becomes 40/50. Without a next row the text before is repeated, so beforeLevel has to be
        // set first.
        afterLevel.Text = model.NextMaster is { } next
            ? $"<size=24>LV.</size>{card.Level}<size=24>/{UIManager.Instance.ColorPresetList.Paint(next.MaxLevel, ColorPresetType.AddtionBright)}</size>"
            : beforeLevel.Text;
        needCurrency.Text = card.IsOverlimitMax ? "0" : $"{model.NeedCurrency:#,0}";
        // At the last limit there is nothing to pay, so the text stays white however few coins
        // there are.
        needCurrency.Color = card.IsOverlimitMax || model.HasCurrency() ? Color.White : TooExpensive;
        for (var i = 0; i < materialList.Length; i++)
        {
            // With five icons and two places, the last three icons are hidden. The check of Active
            // below then keeps the index within selectedMaterialList.
            materialList[i].Object.Active = !card.IsOverlimitMax && i < selectedMaterialList.Length;
            if (materialList[i].Object.Active)
                materialList[i].Init(selectedMaterialList[i], isSelect: false, isFullSelect: false);
        }
        // Null at the last limit, or when the next limit break opens no skill; the whole skill
        // block is then hidden.
        var skill = model.GetUnlockSkill();
        skillRoot.Active = skill is not null;
        if (skill is not null)
        {
            unlockSkill.Text = skill.Name;
            unlockSkillIcon.Init(skill, isShowDetail: true, isShowLevel: false, forceUnlock: true, SkillIcon.LevelColor.Default);
        }
        imageChangeObject.Active = card.IsNextBlooming;
        imageChangeIcon.Active = !card.IsBlooming;
        (maxObject.Active, needObject.Active) = (card.IsOverlimitMax, !card.IsOverlimitMax);
    }
}

/// <summary>A copy, a bell, or a place for one.</summary>
public sealed class CardOverlimitMaterialIcon : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private SceneObject disableObject;
    [Authored] private Label disableReason;
    [Authored] private SceneObject emptyObject;
    [Authored] private SceneObject selectObject;
    [Authored] private Button emptyButton;

    public Observable<Unit> EmptyAsObservable => emptyButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> ClickAsObservable => itemIcon.ClickAsObservableWithTime;

    public void Init(CardOverlimitMaterialModel material, bool isSelect, bool isFullSelect)
    {
        // An empty place matches neither branch. The item icon keeps what it drew before, so it is
        // switched off further down.
        if (material.Item is { } item)
            itemIcon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        else if (material.Card is { } card)
            itemIcon.Init(card, ShowDetailType.LongPress);
        var isInDeck = material.Card?.IsBelong() == true;
        // A card in a deck is disabled whether or not the choice is full. The full choice counts
        // just for places that hold something, as && binds before ||.
        disableObject.Active = isInDeck || isFullSelect && !material.IsEmpty;
        disableReason.Text = isInDeck ? "編成中" : "";
        itemIcon.Object.Active = !material.IsEmpty;
        emptyObject.Active = material.IsEmpty;
        selectObject.Active = isSelect;
    }
}
