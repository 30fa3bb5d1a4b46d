using BRIO.Sound;

namespace BRIO.Menu.Mission;

/// <summary>The first steps in the agency. A teacher goes through them with the player, and stamps what is done.</summary>
public sealed class BeginnerMission : SceneBase
{
    private readonly BeginnerMissionSceneModel model = new();

    [Authored] private BeginnerMissionPresenter presenter;

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent) => model.RequestList(
        () => CriSoundManager.Instance.CreateSceneSoundManager<BeginnerMissionSceneSoundManager>().Load(() => presenter.Init(model, completedEvent)),
        error => errorEvent(new SequenceException(error)));

    protected override void OnStart()
    {
        var index = model.GetFirstGroupIndex();
        var group = model.GroupList[index];
        if (group.IsGetReward)
        {
            presenter.PlayRewardAnimation(index, group, AppNotificationModel.Present);
            return;
        }
        AppNotificationModel.Present();
        presenter.Greet();
    }

    protected override void OnRelease()
    {
        if (CriSoundManager.IsValid)
            CriSoundManager.Instance.ReleaseSceneSoundManager<BeginnerMissionSceneSoundManager>();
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
