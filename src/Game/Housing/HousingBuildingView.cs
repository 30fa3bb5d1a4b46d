/*
 * Finds the buttons of posters, interiors and machines by the ids authored beside them, so that
 * callers needn't know how a building is laid out. The lookups give null both when a building has
 * no such place and when the place has no button, and callers must reckon with that. Beyond this
 * it passes on taps on the music player, its badge, and the scale of what hangs over the machines.
 */
namespace BRIO.Menu.Housing;

/// <summary>The things in the building that can be touched.</summary>
public sealed class HousingBuildingView : Component
{
    public sealed class Poster
    {
        public PosterPlaceId PlaceId { get; set; }
        public HousingInteriorButton? InteriorButton { get; set; }
    }

    public sealed class Interior
    {
        public InteriorPlaceId PlaceId { get; set; }
        public HousingInteriorButton? InteriorButton { get; set; }
    }

    public sealed class Equipment
    {
        public EquipmentId Id { get; set; }
        public HousingEquipmentButton? EquipmenButton { get; set; }
    }

    /// <summary>
    /// If an id stands in a list twice, the first entry is the one found.
    /// </summary>
    [Authored] private Poster[] posterList = [];
    [Authored] private Interior[] interiorList = [];
    [Authored] private Equipment[] equipmentList = [];
    [Authored] private Button musicPlayerButton;
    [Authored] private BadgeIcon musicPlayerBadgeIcon;

    public Observable<Unit> MusicPlayerAsObservable => musicPlayerButton.OnClickAsObservableWithTime(0.5f);

    public HousingEquipmentButton? GetEquipment(int id) => Array.Find(equipmentList, equipment => (int)equipment.Id == id)?.EquipmenButton;
    /// <summary>
    /// GetPlace comes here for any item whose type isn't HousingInterior.
    /// </summary>
    public HousingInteriorButton? GetPoster(PosterPlaceId placeId) => Array.Find(posterList, poster => poster.PlaceId == placeId)?.InteriorButton;

    public void SetMusicPlayerBadge(bool isNew) => musicPlayerBadgeIcon.SetBadge(isNew);

    public HousingInteriorButton? GetInterior(InteriorPlaceId placeId) => Array.Find(interiorList, interior => interior.PlaceId == placeId)?.InteriorButton;

    /// <summary>The button of the place where an interior hangs or stands.</summary>
    public HousingInteriorButton? GetPlace(HousingInteriorModel model) =>
        model.Item.Type == ItemType.HousingInterior ? GetInterior(model.InteriorPlaceId) : GetPoster(model.PosterPlaceId);

    /// <summary>Keeps what hangs over the machines as large on the screen from far as from near.</summary>
    public void SetProductionScale(float scale)
    {
        foreach (var equipment in equipmentList)
            if (equipment.EquipmenButton is var button && button.Exists())
                button.SetProductionScale(scale);
    }
}
