using BRIO.Sound;

namespace BRIO.Menu.Lesson;

/// <summary>Tells that the lessons for a work are open now, and is gone.</summary>
public sealed class LessonSelectContentsRelease : Component
{
    [Authored] private Animator anim;
    [Authored] private Label lessonNameText;

    public void Init(LessonProductModel model, Action completeEvent)
    {
        lessonNameText.Text = $"{model.Master?.Name}\n解放";
        anim.PlayAsObservable("LessonContentsRelease").Subscribe(static _ => { }, _ =>
        {
            completeEvent();
            Object.Destroy();
        }).AddTo(this);
    }

    /// <summary>The animation calls it.</summary>
    public void PlaySound() => CriSoundManager.CommonSeManager?.Play(CommonSeType.ContentsUnlock);
}
