/*
 * Shows the player's profile and passes its button clicks on as observables. SetView fills rank,
 * ID, dates and counts in one go, from the scene model and UserModelManager. Name, greeting, card
 * picture, titles and badge have setters of their own, which ProfilePresenter calls from its
 * watches. The view keeps no data, so what it shows is what was last handed to it.
 */
namespace BRIO.Menu.Profile;

public sealed class ProfileView : Component
{
    /// <summary>
    /// Shared by all the buttons of the page.
    /// </summary>
    private const float ClickInterval = 0.5f;

    [Authored] private Label rankText;
    [Authored] private Label nameText;
    [Authored] private Label greetingText;
    [Authored] private Label playerIdText;
    [Authored] private CardA card;
    [Authored] private Label startText;
    [Authored] private Label playCountText;
    [Authored] private Label cardCountText;
    [Authored] private Label scenarioCountText;
    [Authored] private Label linkSkillCountText;
    [Authored] private Label recordingCountText;
    [Authored] private Label showingCountText;
    [Authored] private Label degreeCountText;
    /// <summary>
    /// Filled in the order of the worn titles, the main one first and then the second.
    /// </summary>
    [Authored] private DegreeIcon[] degreeIcons = [];
    /// <summary>
    /// Follows the model's HasNewDegree, which is cleared once the list of titles has been loaded.
    /// </summary>
    [Authored] private BadgeIcon degreeBadge;
    [Authored] private Button renameButton;
    [Authored] private Button greetingButton;
    [Authored] private Button playerIdCopyButton;
    [Authored] private Button cardChangeButton;
    [Authored] private Button degreeChangeButton;
    [Authored] private Button guestButton;
    [Authored] private Button businessCardButton;

    /// <summary>
    /// Each read of these properties builds a new observable, so a caller subscribes once and keeps
    /// that subscription; the presenter does so in Init.
    /// </summary>
    public Observable<Unit> OnRenameAsObservable => renameButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> OnGreetingAsObservable => greetingButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> OnPlayerIdCopyAsObservable => playerIdCopyButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> OnCardChangeAsObservable => cardChangeButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> OnDegreeChangeAsObservable => degreeChangeButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> GuestAsObservable => guestButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> BusinessCardAsObservable => businessCardButton.OnClickAsObservableWithTime(ClickInterval);

    /// <summary>Fills the facts that do not change while the player looks at them.</summary>
    public void SetView(ProfileSceneModel model)
    {
        (rankText.Text, playerIdText.Text) = ($"{UserModelManager.Instance.Rank}", UserModelManager.Instance.UserCode);
        (startText.Text, playCountText.Text) = ($"{model.StartAt:yyyy/MM/dd}", $"{model.PlayCount}");
        (cardCountText.Text, scenarioCountText.Text, linkSkillCountText.Text) = ($"{model.CardCount}", $"{model.ScenarioCount}", $"{model.LinkSkillCount}");
        (recordingCountText.Text, showingCountText.Text, degreeCountText.Text) = ($"{model.RecordingCount}", $"{model.ShowingCount}", $"{model.DegreeCount}");
    }

    /// <summary>
    /// Kept apart from SetView so that a rename shows at once, without loading the profile again.
    /// </summary>
    public void SetPlayerName(string name) => nameText.Text = name;
    public void SetGreeting(string text) => greetingText.Text = text;
    public void SetCardImage(CardModel model) => card.Init(model, isFadeIn: false);
    public void SetDegreeBadge(bool isNew) => degreeBadge.SetBadge(isNew);

    public void SetDegree(DegreeModel?[] list)
    {
        // Zip stops at the shorter side. With two icons and a list of one, the second icon keeps
        // what it showed before, so an empty place has to come as null in the list to be cleared.
        foreach (var (icon, degree) in degreeIcons.Zip(list))
            icon.Init(degree, isNeedFade: true, DegreeEmptyType.Empty);
    }
}
