/*
 * Runs the screen of the beginners' missions. Prepare fetches the list, loads the teacher's voice
 * and then sets up the presenter, which reads the groups at once and needs the sound manager
 * whenever she speaks. OnStart then either plays the rewards that wait or lets her greet the
 * player.
 */
using BRIO.Sound;

namespace BRIO.Menu.Mission;

/// <summary>The first steps in the agency. A teacher goes through them with the player, and stamps what is done.</summary>
public sealed class BeginnerMission : Screen<Destination>
{
    private readonly BeginnerMissionSceneModel model = new();

    [Authored] private BeginnerMissionPresenter presenter;

    protected override async Task Prepare(Destination to)
    {
        await model.RequestList();
        await ScreenStep.Await(this, CriSoundManager.Instance.CreateSceneSoundManager<BeginnerMissionSceneSoundManager>(this).Load);
        await ScreenStep.Await(this, ready => presenter.Init(model, ready));
    }

    protected override void OnStart()
    {
        // The presenter has opened on this same index, but left its rewards for this method to
        // play.
        var index = model.GetFirstGroupIndex();
        var group = model.GroupList[index];
        if (group.IsGetReward)
        {
            // Notifications come only after the rewards, as the end of that chain.
            presenter.PlayRewardAnimation(index, group, AppNotificationModel.Present);
            return;
        }
        AppNotificationModel.Present();
        presenter.Greet();
    }
}

/// <summary>Her lines, under the names of their cues.</summary>
public enum BeginnerMissionVoice { Invalid, voice_beginner_001, voice_beginner_002, voice_beginner_003, voice_beginner_004 }

public sealed class BeginnerMissionSceneSoundManager : SceneSoundManagerBase
{
    private readonly CueSheetCommand voice = new(CueSheetType.BeginnerVoice);

    public void Load(Action completedEvent) => Load(voice, completedEvent);
    public void PlayVoice(BeginnerMissionVoice cue) => PlayVoice(voice, cue.ToString());
}
