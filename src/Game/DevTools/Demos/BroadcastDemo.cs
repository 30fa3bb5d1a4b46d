/*
 * Puts up a button for each heroine in Cast and, for the one chosen, a button for each row of her
 * system voice table. ChangeHeroine asks for the model and rebuilds the reaction buttons without
 * waiting for it; React then starts voice, motion, expression and lip sync from one row together.
 * From there Updated counts voiceCounter down and feeds the loudness to the mouth until the count
 * reaches zero. The sound manager has to exist before the first ChangeHeroine, because EndVoice
 * uses it when a model arrives. A further button logs in and gives the screen over to a whole
 * broadcast.
 */
using System.Numerics;
using BRIO.Menu.Broadcast.Scenario;
using BRIO.Sound;
using BRIO.Title;
using Voice = BRIO.BroadcastSystemVoiceMasterModel;

namespace BRIO.BroadcastDemo;

/// <summary>A scene for developers: each heroine says what she says to the likes of a broadcast's audience, and moves as the tables want it.</summary>
public sealed class BroadcastDemo : SceneBase
{
    private const int FirstHeroine = 3;
    private const int CostumeId = 1;
    private const float Scale = 1.5f;
    private const float FadeTime = 0.3f;

    private static readonly int[] Cast = [.. Enumerable.Range(1, 16)];
    private static readonly Vector2 TextureSize = new(1000, 750);

    [Authored] private TextureImage live2dImage;
    [Authored] private Button heroineOrgButton;
    [Authored] private SceneObject heroineHolderTr;
    [Authored] private SpriteList heroineSpriteList;
    [Authored] private Button reactionOrgButton;
    [Authored] private SceneObject reactionHolderTr;
    [Authored] private Label reactionVoiceLengthText;
    [Authored] private Button playBroadcastButton;

    private BroadcastScenarioSceneSoundManager sound = null!;
    private Live2DCharaController? live2DCharaController;
    /// <summary>
    /// The latest model request, disposed before the next one is made and when the scene goes.
    /// </summary>
    private IDisposable? loading;
    /// <summary>
    /// Both in seconds: this one keeps the full length for the label, while voiceCounter falls from
    /// it to 0.
    /// </summary>
    private float voiceLength;
    private float voiceCounter;

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        sound = CriSoundManager.Instance.CreateSceneSoundManager<BroadcastScenarioSceneSoundManager>(this);
        sound.LoadForDemo(Cast);
        foreach (var id in Cast)
        {
            var button = heroineOrgButton.Copy(heroineHolderTr);
            button.Image!.Sprite = heroineSpriteList.Get(id);
            // A heroine without voice rows keeps her button, but it can't be tapped, as her
            // reaction list would be empty.
            button.Interactable = MasterModelManager.Instance.GetBroadcastSystemVoiceData(id).Length > 0;
            this.OnTap(button, () => ChangeHeroine(id));
        }
        this.OnTap(playBroadcastButton, async () =>
        {
            // The popup opens only after both calls have ended in this order; if one throws, it
            // stays closed.
            await LoginManager.Instance.Login();
            await LoginManager.Instance.TutorialEnd();
            ChooseBroadcast();
        });
        // The model is still loading when completedEvent is called, so React and Updated have to
        // check that there is one.
        ChangeHeroine(FirstHeroine);
        completedEvent();
    }

    private void ChooseBroadcast() => BasePopup.OpenFromAssetBundle<TitleDebugBroadcastSelectPopup>(
        "Debug/" + nameof(TitleDebugBroadcastSelectPopup), popup => popup.Init(HandOver, SceneType.BroadcastDemo));

    /// <summary>Opens a whole broadcast in the place of this scene, to which it leads back.</summary>
    private void HandOver(Destination to) => TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime, () =>
    {
        // The scene changes in the callback of the fade in, and the fade out starts in the
        // callback of the change.
        Hide();
        SequenceManager.Instance.ChangeScene(to, static _ => TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime));
    });

    protected override void Destroyed()
    {
        loading?.Dispose();
        if (live2DCharaController.Exists())
            live2DCharaController.Release();
    }

    private void ChangeHeroine(int heroineId)
    {
        loading?.Dispose();
        loading = Live2DManager.Instance.LoadTexture(heroineId, CostumeId, TextureSize, chara =>
        {
            // The old model is released only now, so it stays in view while the new one loads.
            if (live2DCharaController.Exists())
                live2DCharaController.Release();
            live2DCharaController = chara;
            (live2dImage.Texture, live2dImage.Object.Active) = (chara.Texture, true);
            chara.SetScale(Scale, true, false);
            chara.Pose(DirectionType.Center, 1, 1);
            // Without this the count of the last voice would go on and move the new model's mouth.
            EndVoice();
        });
        foreach (var old in reactionHolderTr.Children)
            old.Destroy();
        foreach (var voice in MasterModelManager.Instance.GetBroadcastSystemVoiceData(heroineId).OrderBy(static voice => voice.VoiceId))
        {
            var button = reactionOrgButton.Copy(reactionHolderTr);
            button.Text = $"{voice.VoiceId}";
            this.OnTap(button, () => React(voice));
        }
    }

    /// <summary>A new reaction takes the place of the last one at once.</summary>
    private void React(Voice voice)
    {
        if (!live2DCharaController.Exists())
            return;
        sound.PlaySystemVoice(voice.HeroineId, voice.VoiceId);
        voiceLength = voiceCounter = sound.SystemVoiceLength(voice.HeroineId, voice.VoiceId);
        live2DCharaController.PlayMotion(DirectionType.Center, voice.MotionId, voice.FacialId);
        live2DCharaController.IsEyeClose = voice.CloseEye;
        // A voice of length 0 gets no lip sync, since Updated returns at once for it and would not
        // switch it off.
        live2DCharaController.SetLipSync(voiceLength > 0, voice.LipSpeed, voice.MouthScale);
    }

    protected override void Updated()
    {
        if (voiceCounter <= 0 || !live2DCharaController.Exists())
            return;
        // Held at 0 so that the comparison below is met exactly once: with 0.01 left and a frame
        // of 0.016 the count becomes 0, not -0.006, lip sync ends in that frame, and the next
        // frame returns early.
        voiceCounter = Math.Max(0, voiceCounter - Run.Clock.Delta);
        reactionVoiceLengthText.Text = $"{voiceCounter:f2} / {voiceLength:f2} (s)";
        live2DCharaController.LipSyncRate = CriSoundManager.Instance.GetRms<BroadcastScenarioSceneSoundManager>();
        if (voiceCounter == 0)
            live2DCharaController.SetLipSync(false, 0, 0);
    }

    private void EndVoice()
    {
        sound.Stop(bgmStop: false);
        voiceCounter = 0;
    }
}
