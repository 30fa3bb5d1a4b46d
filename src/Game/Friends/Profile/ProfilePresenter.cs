/*
 * Connects the buttons of the profile page to popups, the clipboard and the business card screen.
 * The rename and greeting popups change only the data, and the watches set up in Init carry the
 * new values to ProfileView. Counts, rank and dates are not watched, so UpdateView has to be
 * called after they are loaded again.
 */
using Quill;

namespace BRIO.Menu.Profile;

/// <summary>The player's own profile: name, greeting, titles and guest cards.</summary>
public sealed class ProfilePresenter : Component
{
    [Authored] private ProfileView view;
    [Authored] private ProfilePlyaerRenamePopup renamePopup;
    [Authored] private ProfileMessageUpdatePopup messagePopup;
    [Authored] private ProfilePlayerIdCopyPopup idCopyPopup;
    [Authored] private DegreeListPopup degreeListPopup;
    [Authored] private Home.HomeDeckPopup homeDeckPopup;
    [Authored] private GuestDeckPopup guestDeckPopup;

    public void Init(ProfileSceneModel model)
    {
        var user = UserModelManager.Instance;
        view.OnRenameAsObservable.Subscribe(_ => PopupManager.Instance.Open(renamePopup).Init(model)).AddTo(this);
        view.OnGreetingAsObservable.Subscribe(_ => PopupManager.Instance.Open(messagePopup).Init(model)).AddTo(this);
        view.OnPlayerIdCopyAsObservable.Subscribe(_ =>
        {
            PluginManager.SetClipBoard(user.UserCode);
            PopupManager.Instance.Open(idCopyPopup).Init();
        }).AddTo(this);
        view.OnCardChangeAsObservable.Subscribe(_ => PopupManager.Instance.Open(homeDeckPopup).Init(user.HomeDeck!, null)).AddTo(this);
        view.OnDegreeChangeAsObservable.Subscribe(_ => this.Perform(async () =>
        {
            // The popup is opened after the answer, so it finds the full list in the model. The
            // request also clears HasNewDegree, which the watch below passes to the badge.
            await model.RequestDegreeIndex();
            PopupManager.Instance.Open(degreeListPopup).Init(model);
        })).AddTo(this);
        view.GuestAsObservable.Subscribe(_ => PopupManager.Instance.Open(guestDeckPopup).Init(user.GuestDeck!)).AddTo(this);
        view.BusinessCardAsObservable.Subscribe(static _ => Go.To(SceneType.BusinessCard)).AddTo(this);

        this.Watch(() => user.UserName, view.SetPlayerName);
        this.Watch(() => model.Greeting, view.SetGreeting);
        // A missing or empty deck gives null, and the last picture then stays.
        this.Watch(() => user.HomeDeck?.CardList.FirstOrDefault(), card =>
        {
            if (card is not null)
                view.SetCardImage(card);
        });
        // Relies on the model putting in a new array for each change; writing into the old one
        // could go unnoticed.
        this.Watch(() => model.SettingDegreeList, view.SetDegree);
        this.Watch(() => model.HasNewDegree, view.SetDegreeBadge);
        UpdateView(model);
    }

    public void UpdateView(ProfileSceneModel model) => view.SetView(model);
}
