namespace BRIO.Menu.Checkin;

/// <summary>The town. A desktop does not walk, so the player says where they are.</summary>
public sealed class CheckinMapPopup : BasePopup
{
    [Authored] private CheckinMapPin[] pins = [];

    public void Init()
    {
        foreach (var pin in pins)
            pin.Init(() => Close());
    }
}

/// <summary>A place on the map, and the way there.</summary>
public sealed class CheckinMapPin : Component
{
    private const float Degrees = 100_000, Accuracy = 10;

    [Authored] private int placeId;
    [Authored] private Button button;
    [Authored] private Label nameText;
    [Authored] private SceneObject hereObj;

    /// <summary>None if the player is somewhere else.</summary>
    public static CheckinPlaceMasterModel? Here =>
        Array.Find(MasterModelManager.Instance.CheckinPlaceList, static place => FixOf(place) == Run.Platform.Location.Here);

    public void Init(Action onCome)
    {
        var place = Array.Find(MasterModelManager.Instance.CheckinPlaceList, place => place.Id == placeId)!;
        (nameText.Text, hereObj.Active) = (place.Name, place == Here);
        this.OnTap(button, () =>
        {
            Run.Platform.Location.Here = FixOf(place);
            onCome();
        });
    }

    private static LocationFix FixOf(CheckinPlaceMasterModel place) => new(place.Latitude / Degrees, place.Longitude / Degrees, Accuracy, Accuracy);
}
