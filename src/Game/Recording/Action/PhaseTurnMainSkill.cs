/*
 * Fills and animates the panel that names a fired skill, and the full-screen show of a heroine's
 * own skill. PhaseTurnMain copies a panel, calls Init, may push it behind a newer one with
 * StepBack, and ends it with PlayOut. PhaseTurnMainHeroineSkill keeps a single panel and refills
 * it through Show alone, since it brings its own animation and voice.
 */
using static BRIO.Menu.Recording.RecordingActionSceneModel;

namespace BRIO.Menu.Recording;

/// <summary>Tells of a skill that fires.</summary>
public sealed class PhaseTurnMainSkill : Component
{
    private static readonly int[] MainVoices = [22, 24], SubVoices = [21, 23];
    private const float StepTime = 0.2f;
    private const int StepWidth = 20;

    [Authored] private Animator anime;
    [Authored] private SceneObject? movable;

    /// <summary>Lies over it when another one stands before it.</summary>
    [Authored] private Group? grayScaleCanvas;
    [Authored] private Image icon;
    [Authored] private Label heroineName;
    [Authored] private Label skillName;
    [Authored] private Label level;
    [Authored] private Label description;

    public void Init(CastModel cast, SkillModel skill)
    {
        Show(cast, skill);
        anime.Play("In");
        // Guests count as main here; only supporters get the other pair of voices, with no named
        // voice beside it.
        var isMain = cast.Type != CastType.Sub;
        RecordingActionSceneSoundManager.Instance.PlayRamdomVoice(cast.CardModel.HeroineMaster.Id,
            isMain ? MainVoices : SubVoices, isMain ? [RecordingVoice.voice_recording_rank_abc_001] : []);
    }

    public void Show(CastModel cast, SkillModel skill)
    {
        icon.Show(new(ResourceType.RecordingSkill, skill.Master.IconId), isFadeIn: false);
        heroineName.Text = cast.CardModel.HeroineMaster.FullName;
        (skillName.Text, level.Text, description.Text) = (skill.Master.Name, $"LV.{skill.Level}", skill.Description);
    }

    /// <summary>Makes room for the next one.</summary>
    public void StepBack()
    {
        // Both parts are optional, and a panel that lacks either stays as it is.
        if (!movable.Exists() || !grayScaleCanvas.Exists())
            return;
        grayScaleCanvas.FadeTo(1, StepTime);
        movable.ScaleTo(0.9f, StepTime);
        movable.MoveTo(new(Run.Random.Range(-StepWidth, StepWidth), -25), StepTime);
    }

    /// <summary>The skill's panel leaves, and is destroyed.</summary>
    public void PlayOut()
    {
        anime.Play("Out");
        // The panel goes only when the animation has ended, so callers carry on at once and must
        // not use it again.
        anime.WaitForAction("Out", Object.Destroy);
    }
}

/// <summary>A heroine's own skill has the whole screen for a moment.</summary>
public sealed class PhaseTurnMainHeroineSkill : Component
{
    private static readonly int[] PartVoices = [22, 24];

    [Authored] private Animator anime;
    [Authored] private RecordingActionChara heroine;
    [Authored] private PhaseTurnMainSkill skillPanel;
    [Authored] private Image band;

    /// <summary>
    /// Ends when the animation has run once. Without a Live2D figure the heroine's place stays
    /// empty, and the rest plays as usual.
    /// </summary>
    public async Task Play(CastActionModel action, SkillModel skill, Live2DCharaController? live2d)
    {
        var (cast, sound) = (action.Cast, RecordingActionSceneSoundManager.Instance);
        skillPanel.Show(cast, skill);
        band.Color = cast.CardModel.HeroineMaster.ImageColor;
        heroine.Show(live2d);
        // Has to follow Show, because the motion goes to the figure set there and is dropped while
        // there is none.
        heroine.PlayMotion(MotionSetType.Smile2);
        sound.PlaySe(RecordingSe.recording_011);
        Speak(action);
        await anime.ShowOnce();
        heroine.Hide();
    }

    /// <summary>The line of her role; where it has none, something of her own.</summary>
    private void Speak(CastActionModel action)
    {
        var (sound, id) = (RecordingActionSceneSoundManager.Instance, action.Cast.CardModel.HeroineMaster.Id);
        var line = action.VoiceMaster;
        var voice = line is null ? null : sound.PlayShowingVoice(id, line);
        // True when the role has no line as well as when its voice did not come. Beyond this test
        // line cannot be null, since the voice came from it.
        if (!voice.Exists())
            sound.PlayRamdomVoice(id, PartVoices, [RecordingVoice.voice_recording_rank_s_001]);
        else if (line!.IsNeedStop)
            this.After(line.PlayTime, voice.Stop);
    }
}
