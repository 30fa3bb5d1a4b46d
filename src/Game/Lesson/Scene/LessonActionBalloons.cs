namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>A balloon with the words of somebody on the stage. It goes by itself.</summary>
public sealed class LessonActionCharaBalloon : Component
{
    private const string State = "SpineCharaBalloonAnim";
    private const float Margin = 40;

    [Authored] private Image balloon;
    [Authored] private Image[] tails = [];
    [Authored] private Label balloonText;
    [Authored] private Animator anim;

    public void View(string balloonStr, float delay)
    {
        var least = balloon.Place.Width;
        balloonText.Text = balloonStr;
        balloonText.Place.Width = balloonText.PreferredSize.X;
        balloon.Place.Width = MathF.Max(least, balloonText.Place.Width) + Margin;
        this.After(delay, () => anim.PlayAsObservable(State).Subscribe(static _ => { }, _ => Object.Destroy()).AddTo(this));
    }

    /// <summary>Moves aside at the edges of a narrow window, wherever she runs; its tail stays above her.</summary>
    protected override void Updated()
    {
        var camera = Object.GetAbove<Canvas>()!.Camera!;
        var half = balloon.Place.Width / 2;
        var (left, right) = (camera.ToLocal(default, Place).X + half, camera.ToLocal(new(Run.Screen.Width, 0), Place).X - half);
        if (left > right)
            return;
        var aside = Math.Clamp(0, left, right);
        var reach = Math.Max(0, half - Margin);
        balloon.Place.OffsetX = aside;
        foreach (var tail in tails)
            tail.Place.OffsetX = -Math.Clamp(aside, -reach, reach);
    }
}

/// <summary>The skill that has just begun to work. It goes by itself.</summary>
public sealed class LessonActionSkillBalloon : Component
{
    [Authored] private Image skillIcon;

    /// <summary>The icons for the effects of skills in their order, and for the kinds of pieces.</summary>
    [Authored] private SpriteList skillIconSprites;
    [Authored] private SpriteList pieceSkillIconSprites;

    public void Init(LessonActionPlaySkillModel skillModel)
    {
        var effect = skillModel.MasterModel;
        skillIcon.Sprite = effect.Id == EffectType.AddPiece ? pieceSkillIconSprites.Get(effect.TargetParam) : skillIconSprites.Get(effect.Id);
        Get<Animator>()!.EndAsObservable().Subscribe(static _ => { }, _ => Object.Destroy()).AddTo(this);
    }
}
