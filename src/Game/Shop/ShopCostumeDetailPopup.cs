/*
 * Shows a costume in two forms, a Live2D heroine and a spine figure, each with a button for a
 * random motion. Init fills the popup, starts both loads and wires the buttons, so a tap can come
 * before its model has arrived, and the handlers check for that. Voices go through the shared
 * exchange sound manager, which is looked up and not created here; so the popup silences it both
 * on opening and on being destroyed.
 */
using BRIO.Menu.Exchange;
using BRIO.Sound;

namespace BRIO.Menu.Shop;

/// <summary>A heroine tries a costume on: as she is, and as a little figure.</summary>
public sealed class ShopCostumeDetailPopup : BasePopup
{
    private static readonly MotionSetType[] Live2dMotionSets =
        [MotionSetType.Normal, MotionSetType.Smile1, MotionSetType.Sad, MotionSetType.Anger1, MotionSetType.Surprise2, MotionSetType.Bow];
    private static readonly SpineMotionType[] SpineMotionTypes =
        [SpineMotionType.Walk, SpineMotionType.Run, SpineMotionType.Jump, SpineMotionType.Suprise, SpineMotionType.Dance];

    /// <summary>
    /// Holds the motion list that goes with the latest voice. Assigning a new value disposes the
    /// one before, so two lists never run together.
    /// </summary>
    private readonly SerialDisposable live2dMotionDisposable = new();
    [Authored] private Label title;
    [Authored] private Label description;
    [Authored] private TalkingHeroine heroine;
    [Authored] private SceneObject spineRoot;
    [Authored] private Image live2dBgImage;
    [Authored] private Image spineBgImage;
    [Authored] private Button live2dMotionButton;
    [Authored] private Button spineMotionButton;
    [Authored] private Button voiceButton;

    private Figure? figure;

    private static ExchangeSceneSoundManager? Sound => ExchangeSceneSoundManager.Instance;

    public void Init(ExchangeCostumeGroupModel group, ExchangeCostumeProductModel product)
    {
        (title.Text, description.Text) = (product.Name, product.Description);
        live2dMotionDisposable.AddTo(this);
        Hush();
        live2dBgImage.Show(new ResourceCommand<Sprite>(ResourceType.ExchangeCostumeLive2dBg, group.Live2dBgId));
        spineBgImage.Show(new ResourceCommand<Sprite>(ResourceType.ExchangeCostumeSpineBg, group.SpineBgId));
        heroine.Load(product.HeroineId, product.CostumeId, static () => CriSoundManager.Instance.GetRms<ExchangeSceneSoundManager>(), static () => { });
        LoadFigure(new ResourceCommand<Figure>(ResourceType.CommonSpine, product.HeroineId, product.CostumeId));

        this.OnTap(live2dMotionButton, () =>
        {
            // While a voice plays, the heroine keeps the motions that belong to it and the tap is
            // ignored.
            if (!heroine.Chara.Exists() || (Sound is var sound && sound.Exists() && sound.IsVoicePlaying))
                return;
            // Ends a motion list left from an earlier voice, which could otherwise go on over the
            // single motion.
            live2dMotionDisposable.Disposable = null;
            heroine.Chara.PlayMotion(DirectionType.Center, AnyOf(Live2dMotionSets), 0);
        });
        this.OnTap(spineMotionButton, () => Move(AnyOf(SpineMotionTypes)));
        // Without voices the button is hidden, because AnyOf would index into an empty array.
        voiceButton.Object.Active = product.VoiceModels.Length > 0;
        this.OnTap(voiceButton, () => Say(AnyOf(product.VoiceModels)));
    }

    private static T AnyOf<T>(T[] all) => all[Run.Random.Range(0, all.Length)];

    private void LoadFigure(ResourceCommand<Figure> command)
    {
        command.LoadPrefab(Object, template =>
        {
            figure = template.Copy(spineRoot);
            // She stands in the popup, not on a stage.
            figure.Canvas.OwnOrder = false;
            figure.Object.SetLayer(Object.Layer);
            // Waiting is not among SpineMotionTypes, so after the first tap on the motion button
            // the figure doesn't come back to it.
            Move(SpineMotionType.Wait);
        });
        // Registered outside the load callback, so the prefab is released with the popup even if
        // it closes before the figure arrives.
        Disposable.Create(command.ReleasePrefab).AddTo(this);
    }

    private void Move(SpineMotionType motion)
    {
        if (figure.Exists())
            figure.Play(SpineMotionName.Get(motion, isLeft: true, isBack: false), loop: true);
    }

    private void Say(VoiceModel voice)
    {
        var sound = Sound;
        if (!sound.Exists())
            return;
        sound.LoadSituationVoice(voice, () =>
        {
            // The popup may have closed while the voice was loading; then neither voice nor motion
            // starts.
            if (!this.Exists())
                return;
            sound.PlaySituationVoice(voice);
            var situations = Live2DManager.Instance.SituationAsset;
            // The voice has already started here, so a missing heroine or situation costs only the
            // motions.
            if (heroine.Chara.Exists() && situations.Exists() && situations.Get(voice) is { IsInvalid: false } situation)
                live2dMotionDisposable.Disposable = heroine.Chara.PlayMotionList(DirectionType.Center, situation.motionSetList);
        });
    }

    private static void Hush()
    {
        if (Sound is var sound && sound.Exists())
            sound.Stop(false);
    }

    protected override void Destroyed()
    {
        Hush();
        base.Destroyed();
    }
}
