/*
 * Plays the animation for a finished step or board and ties the game's reactions to it. Play
 * stores the callbacks and starts the clip; the clip then calls the public On methods at its own
 * moments to update panels, move the character and make sounds. When it ends, the object is
 * hidden, the status display is restored and onCompleted runs.
 */
namespace BRIO.Menu.Card;

/// <summary>A step is done, or the whole board, and she is glad of it.</summary>
public sealed class CardStepupAnime : Component
{
    [Authored] private Animator anime;
    [Authored] private TextureImage[] live2DImages = [];
    [Authored] private Label currentStepText;
    [Authored] private Label nextStepText;
    private CardStepupModel model = null!;
    private Live2DCharaController? live2D;
    private Action? onPanelUpdate;
    private Action? onShowLive2D;

    protected override void Created() => anime.Object.Active = false;

    /// <summary>
    /// Call this after the card has moved on, because the texts count back from its present step: a
    /// StepId of 3 shows 2 and 3.
    /// </summary>
    public void Play(bool isCompleted, CardStepupModel model, Live2DCharaController? live2D, Action onPanelUpdate, Action onShowLive2D, Action onCompleted)
    {
        (this.model, this.live2D, this.onPanelUpdate, this.onShowLive2D) = (model, live2D, onPanelUpdate, onShowLive2D);
        (currentStepText.Text, nextStepText.Text) = ($"{model.Target.StepId - 1}", $"{model.Target.StepId}");
        // Without a living character the images are cleared, so that none keeps an old texture.
        foreach (var image in live2DImages)
            image.Texture = live2D.Exists() ? live2D.Texture : null;
        anime.Object.Active = true;
        // Values are ignored and only the end of the stream matters. If this component is
        // destroyed first, the subscription goes with it and onCompleted isn't called.
        anime.PlayAsObservable(isCompleted ? "Complete" : "Stepup").Subscribe(static _ => { }, _ =>
        {
            anime.Object.Active = false;
            // An animation that was cut off may have left her card hidden.
            OnStatusShow();
            onCompleted();
        }).AddTo(this);
    }

    // Called by the animation

    public void OnPlayLive2DMotion()
    {
        this.AfterFrames(1, () =>
        {
            // Checked inside the delayed call, because the character may be gone by the next
            // frame.
            if (live2D.Exists())
                live2D.PlayMotion(DirectionType.Center, model.IsCompleted ? MotionSetType.Smile2 : MotionSetType.Smile1, 0);
        });
        // The scene may have no sound manager, in which case the step passes without a voice.
        if (CardEnhanceSceneSoundManager.Instance is var sound && sound.Exists())
            sound.PlayStepupVoice(model.Target);
    }

    /// <summary>
    /// Does nothing until Play has stored a callback.
    /// </summary>
    public void OnPanelUpdate() => onPanelUpdate?.Invoke();
    public void OnStatusShow() => CardEnhanceModel.Instance.IsShowStatus = true;
    public void OnStatusHide() => CardEnhanceModel.Instance.IsShowStatus = false;
    public void OnShowLive2D() => onShowLive2D?.Invoke();
    public void OnPlayStepupSE() => Play(CardEnhanceSe.chara_004);
    public void OnPlayPanelSE() => Play(CardEnhanceSe.chara_003);

    private static void Play(CardEnhanceSe effect)
    {
        if (CardEnhanceSceneSoundManager.Instance is var sound && sound.Exists())
            sound.PlaySe(effect);
    }
}
