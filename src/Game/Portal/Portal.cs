/*
 * Runs the scene of a heroine's room and holds the model and the heroine controller that its
 * presenters share. Prepare notes whom to visit, loads the index and hands both to each presenter.
 * Before a presenter is shown, the current heroine's info is requested and, where that presenter
 * wants her, her Live2D model is loaded; OnPlayPresenterAnime then shows or hides her and puts her
 * in place. Items received meanwhile refresh the same model. The sound manager holds one voice
 * sheet at a time, which Load has to bring in before a cue can be played.
 */
using BRIO.Sound;

namespace BRIO.Menu.Portal;

/// <summary>The heroines' rooms: who to visit, and what can be done there. One heroine stays while the screens change around her.</summary>
public sealed class Portal : Screen<Destination>
{
    /// <summary>Opens the room of a heroine.</summary>
    public sealed record To(int HeroineId) : Destination(SceneType.Portal, 1);

    [Authored] private PortalPresenterBase[] portalPresenterList = [];
    [Authored] private PortalHeroineController heroine;
    [Authored] private ScreenShotController screenShot;
    private readonly PortalSceneModel model = new();

    protected override void Created()
    {
        base.Created();
        screenShot.Object.Active = false;
    }

    protected override async Task Prepare(Destination to)
    {
        if (to is To room)
        {
            // Kept in a static member, so a later arrival by a plain destination skips this branch
            // and finds the id still there.
            PortalSceneModel.VisitedHeroineId = room.HeroineId;
            // "Back" leads to the heroine who was visited last.
            Arrival = new(to.Scene, to.Presenter);
        }
        UserModelManager.Instance.FollowItems(this, OnItemUpdated);
        CriSoundManager.Instance.CreateSceneSoundManager<PortalSceneSoundManager>(this);
        await ScreenStep.Await(this, heroine.Init);
        // Awaited before the loop below, so that presenters are handed a model whose index has
        // been loaded.
        await model.RequestIndex();
        foreach (var presenter in portalPresenterList)
            presenter.SetData(model, heroine, screenShot);
    }

    /// <summary>All screens but the choice of a heroine find her ready.</summary>
    protected override void OnInitializePresenter(int presenterIndex, Action completedEvent, SequenceErrorDelegate errorEvent) => ScreenStep.Follow(async () =>
    {
        // Returning ends only this preparation; the base call that is passed along as the next
        // step still follows.
        if (presenterIndex == 0 || model.CurrentHeroine is not { } current)
            return;
        await current.RequestHeroineInfo(false);
        if (CurrentPresenter is PortalPresenterBase { IsShowLive2D: true })
            await ScreenStep.Await(this, ready => heroine.LoadLive2D(current, HeroineSizeType.Default, ready));
    }, () => base.OnInitializePresenter(presenterIndex, completedEvent, errorEvent), error => errorEvent(SequenceException.Of(error)));

    protected override void OnPlayPresenterAnime(int presenterIndex)
    {
        if (CurrentPresenter is not PortalPresenterBase presenter)
            return;
        heroine.Show(presenter.IsShowLive2D);
        if (presenter.IsShowLive2D)
            heroine.SetMotionSet(presenter.Live2dSettings.Direction);
        else
            heroine.Hush();
        // The position is passed on even when she is hidden.
        SetLive2dPosition(presenter.Live2dSettings.PositionTr);
    }

    public void SetLive2dPosition(SceneObject? target) => heroine.SetLive2dPosition(target);

    /// <summary>The player has received something while they are here.</summary>
    private void OnItemUpdated(ItemType[] added, ItemType[] updated)
    {
        // Only added items count here, not updated ones. A new gift, costume or voice refreshes
        // the index and the heroine's info; a new card alone refreshes only her info; anything
        // else requests nothing.
        var isForRooms = added.Any(static type => type is ItemType.PortalGift or ItemType.Costume or ItemType.Voice);
        if (isForRooms || added.Contains(ItemType.Card))
            this.Perform(async () =>
            {
                if (isForRooms)
                    await model.RequestIndex();
                // Read after the index has been refreshed, so that the info is requested for the
                // heroine the model names by then.
                if (model.CurrentHeroine is not { } current)
                    return;
                await current.RequestHeroineInfo(true);
                // Looked up after the requests, since the player may have changed screens while
                // they ran.
                if (CurrentPresenter is PortalPresenterBase presenter)
                    presenter.OnItemUpdated(added, updated);
            });
    }
}

/// <summary>The cues that a heroine's sheet for her room has for fixed occasions.</summary>
public enum PortalVoice
{
    /// <summary>
    /// The names themselves are sent as cue names by PlayVoice, so renaming a member asks the sheet
    /// for another cue.
    /// </summary>
    voice_portal_001, voice_portal_002, voice_portal_003, voice_portal_004, voice_portal_005, voice_portal_006, voice_portal_007,
    voice_portal_008, voice_portal_009, voice_portal_010, voice_portal_011, voice_portal_012, voice_portal_013, voice_portal_014,
    voice_portal_015, voice_portal_016, voice_portal_017, voice_portal_018, voice_portal_019,
}

public sealed class PortalSceneSoundManager : SceneSoundManagerBase
{
    private CueSheetCommand? voice;
    private int currentHeroineId;

    public static PortalSceneSoundManager? Instance => CriSoundManager.Find<PortalSceneSoundManager>();

    /// <summary>Takes the sheet of another heroine in the place of the last one.</summary>
    public void Load(int heroineId, Action? onCompleted)
    {
        // The sheet is in already, so the callback runs at once, before Load returns.
        if (heroineId == currentHeroineId)
        {
            onCompleted?.Invoke();
            return;
        }
        voice?.Release();
        voice = new CueSheetCommand(CueSheetType.PortalVoice, heroineId);
        Load(voice, () =>
        {
            // Set only once the sheet has loaded, so a load that never completes doesn't make the
            // next call for her take the short way out.
            currentHeroineId = heroineId;
            onCompleted?.Invoke();
        });
    }

    public void PlayVoice(PortalVoice voiceType) => Say(voiceType.ToString());
    /// <summary>
    /// The number is padded to three digits: 7 plays event_gift_007.
    /// </summary>
    public void PlayEventGiftVoice(int voiceId) => Say($"event_gift_{voiceId:D3}");

    private void Say(string cue)
    {
        // Before the first Load there is no sheet, and the request is dropped silently.
        if (voice is not null)
            PlayVoice(voice, cue);
    }
}
