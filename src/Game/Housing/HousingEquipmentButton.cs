/*
 * Shows what a machine has made and lets the player take it. Init ties the widgets to the model by
 * watches, so changes in the model reach the screen without further calls. A tap on the bubble
 * runs Collect, which asks the model and then shows either its excuse or one rising effect for
 * each item. Taps for a level-up are only passed on through LevelupAsObservable, for the owner to
 * act on.
 */
using System.Numerics;

namespace BRIO.Menu.Housing;

/// <summary>The bubbles of a machine, by how full it is.</summary>
public sealed class HousingEquipmentAsset
{
    public Sprite? DefaultSprite { get; set; }
    public Sprite? GettableSprite { get; set; }
    public Sprite? FullSprite { get; set; }

    /// <summary>
    /// States other than Collectable and Full share the default bubble.
    /// </summary>
    public Sprite? Get(ProductionState state) => state switch
    {
        ProductionState.Collectable => GettableSprite,
        ProductionState.Full => FullSprite,
        _ => DefaultSprite,
    };
}

/// <summary>A machine in the building: what it has made hangs over it, ready to be taken, and a touch on itself makes it better.</summary>
public sealed class HousingEquipmentButton : Component
{
    [Authored] private Button levelupButton;
    [Authored] private Button collectButton;
    [Authored] private Image image;
    [Authored] private HousingEquipmentAsset asset = new();
    [Authored] private Image productionGauge;
    [Authored] private Label productionCount;
    [Authored] private SceneObject levelupBadge;
    [Authored] private Button levelupBadgeButton;
    [Authored] private SceneObject productionRoot;
    [Authored] private HousingEquipmentProductionEffect effectPrefab;

    /// <summary>Seconds between two things that come out.</summary>
    [Authored] private float effectInterval = 0.2f;

    public Observable<Unit> LevelupAsObservable =>
        Observable.Merge(levelupButton.OnClickAsObservableWithTime(0.5f), levelupBadgeButton.OnClickAsObservableWithTime(0.5f));

    public void Init(HousingEquipmentModel model)
    {
        // Count and maximum are watched as a pair, since a new maximum changes the gauge even when
        // the count stays the same.
        this.Watch(() => (model.ProductionCount, model.ProductionMax), _ => UpdateProductionCount(model));
        this.Watch(() => model.ProductionState, state => (image.Color, image.Sprite) = (Color.White, asset.Get(state)));
        this.OnTap(collectButton, () => Collect(model));
        this.Watch(() => model.IsLevelupOK, isOk => levelupBadge.Active = isOk);
        // Has the model look at its production once a second; what changes there is picked up by
        // the watches above. The timer ends with this component.
        Observable.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ => model.CheckProduction()).AddTo(this);
    }

    public void UpdateProductionCount(HousingEquipmentModel model)
    {
        productionGauge.FillAmount = model.ProductionRate;
        productionCount.Text = model.IsProductionMax ? "Max" : $"{model.ProductionCount}";
        // With nothing to take the button is gone, so it can't be tapped.
        collectButton.Object.Active = model.IsGettable;
    }

    public void SetProductionScale(float scale) => productionRoot.Place.Scale = new Vector3(scale, scale, 0);

    private async Task Collect(HousingEquipmentModel model)
    {
        var result = await model.RequestGet();
        // The player may have left the building while the request was under way, and then there is
        // nothing left to show it on.
        if (!this.Exists())
            return;
        if (result.IsEmpty)
        {
            PopupManager.Instance.OpenOK("", result.Excuse, null);
            return;
        }
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Decide);
        for (var i = 0; i < result.GetItemList.Length; i++)
        {
            var item = result.GetItemList[i];
            // The items come out one after another: with 0.2 seconds between them, three start at
            // 0, 0.2 and 0.4. Each turn has its own item variable, so the delayed call still finds
            // the right one.
            this.After(effectInterval * i, () => effectPrefab.Copy(productionRoot).Init(item));
        }
    }
}

/// <summary>Something that comes out of a machine, and rises.</summary>
public sealed class HousingEquipmentProductionEffect : Component
{
    [Authored] private Image image;
    [Authored] private Label stamina;
    [Authored] private Label productionCount;

    /// <summary>Says that it waits in the present box; stamina comes at once.</summary>
    [Authored] private SceneObject destination;
    [Authored] private float endPos = 30;
    [Authored] private float duration = 2;

    public void Init(ItemModel item)
    {
        // The text also decides the rest: only for items that are neither kind of stamina is it
        // empty, and then icon and destination are shown instead.
        stamina.Text = item.TypeId switch { ItemTypeId.StaminaLP => "LP", ItemTypeId.StaminaRP => "RP", _ => "" };
        image.Object.Active = destination.Active = stamina.Text == "";
        if (image.Object.Active)
            image.Show(item.IconResourceCmd);
        productionCount.Text = $"＋{item.Quantity}";
        // The effect removes itself once it has risen, so whoever copies it needn't keep track of
        // it.
        this.MoveLocalYTo(endPos, duration).Then(Object.Destroy);
    }
}
