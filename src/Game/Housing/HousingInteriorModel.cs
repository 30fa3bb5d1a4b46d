/*
 * Lets the player exchange the interiors and posters of the building. One model class serves two
 * roles: an occupied place, with its PlaceId, and a choice from a list, with place 0.
 * HousingInteriorListPopup shows the choices and passes the tapped one to RequestUpdate of the
 * current place, which tells the server first and then takes over the item. HousingInteriorButton
 * watches that item's TypeId to show the picture, so popup and button need no link besides the
 * shared model.
 */
namespace BRIO.Menu.Housing;

public enum PosterPlaceId { Invalid, Poster1, Poster2 }

public enum InteriorPlaceId { Invalid, Lesson, PresidentRoom }

/// <summary>A place of the building that the player furnishes with what stands there now, or something that can be put there.</summary>
public sealed class HousingInteriorModel
{
    private HousingInteriorModel(ItemType type, int id, int placeId, bool isNew)
    {
        (Item, PlaceId, IsNew) = (new ItemModel(type, id, 0), placeId, isNew);
        // Reads Item, so it has to run after the assignment.
        RefreshResource();
    }

    public HousingInteriorModel(Api.Housing.Answer.InteriorData data) : this(ItemType.HousingInterior, data.interior_id, data.place_id, false) { }
    public HousingInteriorModel(Api.HousingInteriorList.Answer.InteriorData data) : this(ItemType.HousingInterior, data.id, 0, data.is_new) { }
    public HousingInteriorModel(Api.Housing.Answer.PosterData data) : this(ItemType.HousingPoster, data.poster_id, data.place_id, false) { }
    public HousingInteriorModel(Api.HousingPosterList.Answer.PosterData data) : this(ItemType.HousingPoster, data.id, 0, data.is_new) { }

    public ItemModel Item { get; private set; }

    /// <summary>0 for something that can be chosen.</summary>
    public int PlaceId { get; }

    public bool IsNew { get; }

    /// <summary>The interior's picture. Whoever loads it gives it back.</summary>
    public ResourceCommand<Sprite> ResourceCmd { get; private set; } = null!;

    /// <summary>
    /// Both views cast the same number, so 1 reads as Lesson here and as Poster1 below; Item.Type
    /// tells which one applies.
    /// </summary>
    public InteriorPlaceId InteriorPlaceId => (InteriorPlaceId)PlaceId;
    public PosterPlaceId PosterPlaceId => (PosterPlaceId)PlaceId;

    /// <summary>
    /// The command is built from Item as it is now and doesn't follow later changes, so each change
    /// of Item needs another call.
    /// </summary>
    public void RefreshResource() =>
        ResourceCmd = new(Item.Type == ItemType.HousingInterior ? ResourceType.HousingInterior : ResourceType.HousingPoster, Item.Id);

    /// <summary>Puts something else into this place.</summary>
    public async Task RequestUpdate(HousingInteriorModel newInterior)
    {
        // The kind of this place selects the request, and of the new item only the id is sent, so
        // newInterior has to be of the same kind.
        if (Item.Type == ItemType.HousingInterior)
            await new Api.HousingInteriorUpdate(PlaceId, newInterior.Item.Id).Send();
        else
            await new Api.HousingPosterUpdate(PlaceId, newInterior.Item.Id).Send();
        // Reached only once sending has succeeded; an exception leaves the old item and its
        // picture command in place.
        Item = newInterior.Item;
        RefreshResource();
    }
}

/// <summary>A place in the building, with the picture of what is there.</summary>
public sealed class HousingInteriorButton : Component
{
    [Authored] private Button button;
    [Authored] private Image image;

    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f);

    public void Init(HousingInteriorModel model) => this.Watch(() => model.Item.TypeId, _ => image.Show(model.ResourceCmd, ended: image.SetNativeSize));
}

/// <summary>Chooses what hangs in a place.</summary>
public sealed class HousingInteriorListPopup : BasePopup
{
    private readonly ScrollAssistant<HousingInteriorListItem> scroll = new();
    [Authored] private HousingInteriorListItem itemPrefab;
    [Authored] private ScrollView scrollRect;

    public void Init(HousingInteriorModel current, HousingInteriorModel[] interiorList)
    {
        scroll.Init(scrollRect, itemPrefab);
        scroll.Load(interiorList.Length, (row, i) =>
        {
            row.Init(interiorList[i]);
            row.SetAsObservable.Subscribe(_ => this.Perform(async () =>
            {
                await current.RequestUpdate(interiorList[i]);
                // The popup may be gone before the answer arrives; the place has been updated all
                // the same.
                if (this.Exists())
                    Close();
            })).AddTo(row);
        });
    }
}

public sealed class HousingInteriorListItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label title;
    [Authored] private Label description;
    [Authored] private SceneObject newBadge;
    [Authored] private Button setButton;

    public Observable<Unit> SetAsObservable => setButton.OnClickAsObservableWithTime(0.5f);

    public void Init(HousingInteriorModel model)
    {
        itemIcon.Init(model.Item, ShowDetailType.None, showFrame: false, showQuantity: false);
        (title.Text, description.Text) = (model.Item.Name, model.Item.Master?.Description ?? "");
        newBadge.Active = model.IsNew;
    }
}
