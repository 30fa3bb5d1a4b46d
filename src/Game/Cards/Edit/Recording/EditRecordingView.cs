/*
 * Shows the name, link skill badge and main state of one recording deck, and offers the buttons
 * around it as streams of taps. It keeps no deck: the caller passes one to SetData whenever what
 * is shown may have changed, and decides what a tap does.
 */
namespace BRIO.Menu.Edit;

/// <summary>Buttons and labels around the pages of recording decks.</summary>
public sealed class EditRecordingView : Component
{
    private const float TapTime = 0.5f;

    [Authored] private Label deckName;
    [Authored] private SceneObject mainObject;
    [Authored] private BadgeIcon linkSkillBadge;
    [Authored] private Button linkSkillButton;
    [Authored] private Button recommendedButton;
    [Authored] private Button renameButton;
    [Authored] private Button prevDeckButton;
    [Authored] private Button nextDeckButton;
    [Authored] private Button multiSelectButton;
    [Authored] private Button changeDispButton;
    [Authored] private Button guestEditButton;
    [Authored] private Button mainButton;

    public int LinkSkillBadge { set => linkSkillBadge.SetBadgeNum(value); }

    public Observable<Unit> PrevDeckAsObservable => Taps(prevDeckButton);
    public Observable<Unit> NextDeckAsObservable => Taps(nextDeckButton);
    public Observable<Unit> MultiSelectAsObservable => Taps(multiSelectButton);
    /// <summary>
    /// Built on the raw clicks and not on TapTime, unlike the other streams here.
    /// </summary>
    public Observable<Unit> ChangeDispAsObservable => changeDispButton.Clicks.AsUnitObservable();
    public Observable<Unit> GuestEditAsObservable => Taps(guestEditButton);
    public Observable<Unit> LinkSkillAsObservable => Taps(linkSkillButton);
    public Observable<Unit> RenameAsObservable => Taps(renameButton);
    public Observable<Unit> MainAsObservable => Taps(mainButton);
    public Observable<Unit> RecommendedAsObservable => Taps(recommendedButton);

    public void SetData(RecordingDeckModel model)
    {
        deckName.Text = model.Name;
        // Counted with the same arguments that the presenter gives the link bonus popup.
        LinkSkillBadge = model.GetActiveLinkBonusList(null, AttributeType.Unknown).Length;
        mainObject.Active = model.IsMain;
        // The text depends on IsMain, but whether the button can be tapped depends on IsPossible
        // alone, for a main deck too.
        mainButton.Text = model.IsMain ? "メインから外す" : "メインにする";
        mainButton.Interactable = model.IsPossible;
    }

    private static Observable<Unit> Taps(Button button) => button.OnClickAsObservableWithTime(TapTime);
}
