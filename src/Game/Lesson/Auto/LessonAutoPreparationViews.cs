using BRIO.Menu.Lesson;

namespace BRIO;

/// <summary>Covers the whole screen, and keeps touches from what lies below.</summary>
[Needs(typeof(CanvasAspectRevision))]
[Needs(typeof(Group))]
public abstract class LessonAutoPreparationView : Component;

/// <summary>Counts down to the moment in which the game steps back.</summary>
public sealed class LessonAutoStartPreparationView : LessonAutoPreparationView
{
    private const int Count = 3;
    private const float PopScale = 1.4f;
    private const float PopTime = 0.3f;

    [Authored] private Label countDownText;
    [Authored] private SceneObject blackBord;

    /// <summary>The countdown goes on also while the lesson is held.</summary>
    public void Init(Action completeEvent)
    {
        for (var passed = 1; passed <= Count; passed++)
        {
            var left = Count - passed;
            this.AfterFrames(passed * GameModel.FrameRate, () =>
            {
                countDownText.Text = $"{left}";
                countDownText.Place.Scale = new(PopScale, PopScale, 1);
                countDownText.ScaleTo(1, PopTime).InRealTime();
                if (left == 0)
                    completeEvent();
            });
        }
    }

    /// <summary>Removes everything that could shine through when the view fades.</summary>
    public void BlackBordActive()
    {
        foreach (var part in Object.Children)
            part.Active = part == blackBord;
    }
}

/// <summary>Tells how far the way back is.</summary>
public sealed class LessonAutoResumePreparationView : LessonAutoPreparationView
{
    [Authored] private Label percentText;
    [Authored] private Image progressBar;

    protected override void Started() => this.Watch(static () => LessonAutoModel.Instance.LessonAutoProgress, progress =>
    {
        var rate = (float)progress / LessonAutoModel.ProgressMax;
        (progressBar.FillAmount, percentText.Text) = (rate, $"{rate * 100:F1}%");
    });
}

/// <summary>Lets a pattern drift, unless the game is held.</summary>
[Needs(typeof(TextureImage))]
public sealed class LessonFrameLoop : Component
{
    /// <summary>Widths of its texture in each frame.</summary>
    [Authored] private float speed = -0.03f;

    protected override void Updated()
    {
        if (Run.Clock.Scale == 0)
            return;
        var image = Get<TextureImage>()!;
        image.Source = image.Source with { X = (image.Source.X + speed) % 1 };
    }
}
