using BRIO.Sound;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>An order of the chapter, and the stamp that it gets when it has been met.</summary>
public sealed class LessonActionResultMission : Component
{
    [Authored] private Label nameText;
    [Authored] private Image progress;
    [Authored] private Label progressText;
    [Authored] private Animator clearAnimator;

    /// <summary>An order that this lesson has met waits for its stamp.</summary>
    public void Init(LessonActionMissionModel model)
    {
        var (target, reached) = (model.ClearProgress, Math.Min(model.ClearProgress, model.Progress));
        nameText.Text = model.MissionMaster?.Name ?? "";
        (progress.FillAmount, progressText.Text) = (reached == 0 ? 0 : (float)reached / target, $"{reached}/{target}");
        clearAnimator.Play(model.IsServerCompleted && !model.IsJustComplete ? "Cleard" : "None");
    }

    public void Stamp()
    {
        CriSoundManager.CommonSeManager?.Play(CommonSeType.Stamp);
        clearAnimator.Play("Clear");
    }

    public void StampAtOnce() => clearAnimator.Play("Cleard");
}
