/*
 * Shows the player's record with a heroine and her cards. The model wraps the server's answer, the
 * presenter gives it to the view for the labels and to a scroll list for the cards, and each icon
 * draws a card or a blank. The list is built on entering the screen and again when a card is
 * added. The heroine's room data must be loaded before, as there is no history without it.
 */
namespace BRIO.Menu.Portal;

/// <summary>The history of the player and a heroine, and which of her cards they have.</summary>
public sealed class PortalHistoryModel(Api.PortalHeroineInfo.Answer.HistoryData data)
{
    /// <summary>
    /// The counts read straight from the answer, whereas CardList is converted once with the model,
    /// so scrolling does not build cards again.
    /// </summary>
    public int LessonCount => data.lesson_count;
    public int RecordingCount => data.recording_count;
    public int BrowsingEpisodeCount => data.browsing_episode_count;
    public int BrowsingEpisodeMax => data.browsing_episode_max;
    public int RegisteredBooksCount => data.registered_books_count;
    public int RegisteredBooksMax => data.registered_books_max;

    /// <summary>The cards of the heroine, as they look in the end, and whether the player has them.</summary>
    public (CardModel Card, bool IsOwned)[] CardList { get; } = Array.ConvertAll(data.card_list, static card =>
        (new CardModel(card.card_master_id, isMax: true, card.is_blooming, card.is_blooming), card.is_acquisition));
}

public sealed class PortalHistoryPresenter : PortalPresenterBase
{
    private readonly ScrollAssistant<PortalHistoryCardIcon> scroll = new();
    [Authored] private PortalHistoryView view;
    [Authored] private PortalHistoryCardIcon cardIcon;

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        UpdateList(Current);
        completedEvent();
    }

    public override void OnItemUpdated(ItemType[] added, ItemType[] updated)
    {
        // A card that is merely updated changes nothing here. Ownership is read from History, so
        // that must have been refreshed before this call for a new card to appear.
        if (added.Contains(ItemType.Card))
            UpdateList(Current);
    }

    private void UpdateList(PortalHeroineModel heroine)
    {
        view.SetData(heroine);
        // The scroll callback holds on to this array, so its indices keep matching the length
        // given to Load even if History is replaced meanwhile.
        var cards = heroine.History!.CardList;
        scroll.Init(view.ScrollRect, cardIcon);
        scroll.Load(cards.Length, (icon, i) => icon.Init(cards[i].Card, cards[i].IsOwned));
    }
}

public sealed class PortalHistoryView : Component
{
    [Authored] private Label heroineName;
    [Authored] private Image namePlate;
    [Authored] private Label lessonCount;
    [Authored] private Label recordingCount;
    [Authored] private Label episodeCount;
    [Authored] private Label booksCount;
    [Authored] private ScrollView scrollRect;

    public ScrollView ScrollRect => scrollRect;

    public void SetData(PortalHeroineModel model)
    {
        var history = model.History!;
        (heroineName.Text, heroineName.Color, namePlate.Color) = (model.Master.FullName, model.Master.FontColor, model.Master.ImageColor);
        lessonCount.Text = $"{history.LessonCount:#,0}回";
        recordingCount.Text = $"{history.RecordingCount:#,0}回";
        // Shows 12 of 40 as 12/40 with the maximum in smaller type. Unlike the counts above, these
        // get no thousands separator, where 1234 lessons read 1,234.
        episodeCount.Text = $"{history.BrowsingEpisodeCount}<size=24>/{history.BrowsingEpisodeMax}</size>";
        booksCount.Text = $"{history.RegisteredBooksCount}<size=24>/{history.RegisteredBooksMax}</size>";
    }
}

/// <summary>A card, or the place for one that the player does not have yet.</summary>
public sealed class PortalHistoryCardIcon : Component
{
    [Authored] private CardIcon cardIcon;
    [Authored] private Sprite? blankSprite;

    public void Init(CardModel model, bool hasCard)
    {
        // Only a card the player has offers its details on a long press.
        if (hasCard)
            cardIcon.Init(model, ShowDetailType.LongPress, isNeedFade: true);
        else
            cardIcon.SetBlank(blankSprite);
    }
}
