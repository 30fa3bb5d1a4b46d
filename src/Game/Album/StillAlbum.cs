/*
 * Fetches the stills once when the screen is prepared, shows how many the player has, and fills a
 * scrolling list with an icon for each. StillAlbumIcon decides how an entry looks and whether it
 * can be pressed, while the screen opens the enlarged picture.
 */
namespace BRIO.Menu.Album;

/// <summary>All pictures that stories show. Of those that the player has not come across yet, only the titles can be read.</summary>
public sealed class StillAlbum : Screen<Destination>
{
    private readonly ScrollAssistant<StillAlbumIcon> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private StillAlbumIcon stillIcon;
    [Authored] private StillPopup stillPopup;
    [Authored] private Label count;

    protected override async Task Prepare(Destination to)
    {
        var stills = (await new Api.AlbumStillList().Send()).still_list;
        count.Text = $"{stills.Count(static still => still.is_acquisition)}<size=22>/{stills.Length}</size>";
        scroll.Init(scrollRect, stillIcon);
        scroll.Load(stills.Length, (icon, i) =>
        {
            icon.Init(stills[i].still_master_id, stills[i].is_acquisition);
            // Only acquired stills get a handler, and it is tied to the icon's lifetime.
            if (stills[i].is_acquisition)
                icon.ClickAsObservable.Subscribe(_ => Enlarge(stills[i].still_master_id)).AddTo(icon);
        });

        // Same still id as the icon, but the StillB resource in place of the list's StillA.
        void Enlarge(int still) => PopupManager.Instance.Open(stillPopup).Init(new ResourceCommand<Sprite>(ResourceType.StillB, still));
    }
}

public sealed class StillAlbumIcon : Component
{
    [Authored] private Button button;
    [Authored] private Image image;
    [Authored] private Label stillName;
    [Authored] private Sprite noAcquisitionSprite;

    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f);

    public void Init(int still, bool isAcquisition)
    {
        // A still without master data gets an empty title instead of failing.
        stillName.Text = MasterModelManager.Instance.GetStoryStill(still)?.Title ?? "";
        button.Interactable = isAcquisition;
        if (isAcquisition)
            image.Show(new(ResourceType.StillA, still));
        else
            image.Sprite = noAcquisitionSprite;
    }
}
