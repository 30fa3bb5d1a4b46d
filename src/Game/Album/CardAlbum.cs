/*
 * Lists the cards that the server names, with the player's own first and blanks for the rest.
 * Prepare wires the buttons and the item notices, then Refresh fetches the cards and hands over to
 * UpdateList. A change of filter or of the acquisition switch only runs UpdateList on the cards
 * already held, whereas a newly added card fetches them again.
 */
namespace BRIO.Menu.Album;

/// <summary>All cards that there are. Those that the player does not have yet are blanks.</summary>
public sealed class CardAlbum : Screen<Destination>
{
    private const int FirstIcons = 30;

    /// <summary>The sorting and the filters stay chosen as long as the program runs.</summary>
    private static readonly RunLocal<CardListSortData> Chosen = new(static () => new CardListSortData("", SortControllerType.CardAlbum));

    private readonly ScrollAssistant<CardIcon> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private CardIcon cardIcon;
    [Authored] private Sprite emptySprite;
    [Authored] private Label count;
    [Authored] private TabButtonBase acquisitionButton;
    [Authored] private TabButtonBase filterButton;
    [Authored] private CardAlbumFilterPopup filterPopup;
    [Authored] private SceneObject noneObject;
    private Entry[] cards = [];
    private bool isAcquisitionOnly;

    /// <summary>
    /// Keeps ownership beside the model, as the server reports both together.
    /// </summary>
    private sealed record Entry(CardModel Card, bool IsAcquisition);

    protected override Task Prepare(Destination to)
    {
        acquisitionButton.ClickAsObservableWithTime.Subscribe(_ =>
        {
            isAcquisitionOnly = !isAcquisitionOnly;
            UpdateList();
        }).AddTo(this);
        // The popup gets the present choice and hands back the new one through the callback, which
        // stores it before the list is rebuilt from it.
        filterButton.ClickAsObservableWithTime.Subscribe(_ => PopupManager.Instance.Open(filterPopup).Init(Chosen.Value, chosen =>
        {
            Chosen.Value = chosen;
            UpdateList();
        })).AddTo(this);
        UserModelManager.Instance.FollowItems(this, OnItemUpdated);
        return Refresh();
    }

    private async Task Refresh()
    {
        cards = Array.ConvertAll((await new Api.AlbumCardList().Send()).card_list, static card =>
            new Entry(new CardModel(card.card_master_id, isMax: true, card.is_blooming, isChangeImage: card.is_blooming), card.is_acquisition));
        UpdateList();
    }

    private void UpdateList()
    {
        var (own, data) = (cards.Where(static card => card.IsAcquisition).Select(static card => card.Card).ToHashSet(), Chosen.Value);
        // Counts before any filter, so the figures stay the same while the list below gets
        // shorter.
        count.Text = $"{own.Count}<size=22>/{cards.Length}</size>";
        acquisitionButton.SetOn(isAcquisitionOnly);
        filterButton.SetOn(data.IsFiltered);
        var chosen = cards.Select(static card => card.Card).Where(card => !isAcquisitionOnly || own.Contains(card));
        // True sorts above false, and OrderByDescending is stable, so owned cards come first and
        // both halves keep the order that CardSort gave them.
        CardModel[] shown = [.. CardSort.Do([.. chosen], data).OrderByDescending(own.Contains)];
        noneObject.Active = shown.Length == 0;
        scroll.Init(scrollRect, cardIcon);
        // Works on the sorted array of this call, so an index means a place in the list and not in
        // the server's answer.
        scroll.Load(shown.Length, FirstIcons, (icon, i) =>
        {
            if (own.Contains(shown[i]))
                icon.Init(shown[i], ShowDetailType.Click, isNeedFade: true);
            else
                icon.SetBlank(emptySprite);
        });
    }

    /// <summary>A card may have come out of the present box.</summary>
    private void OnItemUpdated(ItemType[] added, ItemType[] updated)
    {
        // Merely updated items are ignored; only an addition leads to a new request.
        if (added.Contains(ItemType.Card))
            this.Perform(Refresh);
    }
}
