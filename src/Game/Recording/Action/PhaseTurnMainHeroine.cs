using System.Numerics;

namespace BRIO.Menu.Recording;

/// <summary>A heroine of the cast as a little figure in the studio.</summary>
public sealed class PhaseTurnMainHeroine : Component
{
    private const float BubbleLean = 0.14f;
    private const float BubbleHeight = 66;
    private const float BubbleMargins = 70;

    [Authored] private SceneObject spineRoot;
    [Authored] private SceneObject pointRoot;
    [Authored] private PhaseTurnMainHeroinePoint point;
    [Authored] private Particles skillEffect;

    /// <summary>Her speech bubble.</summary>
    [Authored] private Animator messageAnime;
    [Authored] private Label message;

    /// <summary>A light on her while she shows what she alone can.</summary>
    [Authored] private SceneObject heroineSkillEffect;
    [Authored] private float moveTime = 0.35f;
    private Figure figure = null!;

    /// <param name="template">Her figure; none if it could not be loaded.</param>
    /// <param name="place">The place where she waits.</param>
    public void Init(Figure? template, SceneObject place)
    {
        figure = template.Exists() ? template.Copy(spineRoot) : new SceneObject("Nobody") { Parent = spineRoot }.Add<Figure>();
        var spot = place.Place;
        (Place.AnchorMin, Place.AnchorMax, Place.Offset, Place.Scale) = (spot.AnchorMin, spot.AnchorMax, spot.Offset, spot.Scale);
        PlayLoop(SpineMotionType.Wait, isLeft: false);
    }

    public void PlayLoop(SpineMotionType motion, bool isLeft = true) => figure.Play(SpineMotionName.Get(motion, isLeft, isBack: false), loop: true);

    /// <summary>Plays a motion once; then the heroine waits again.</summary>
    public void PlayOnce(SpineMotionType motion)
    {
        figure.Play(SpineMotionName.Get(motion, isLeft: false, isBack: false));
        figure.Queue(SpineMotionName.Get(SpineMotionType.Wait, isLeft: false, isBack: false), loop: true);
    }

    /// <summary>She jumps there. Who stands farther down stands before the others.</summary>
    public Task MoveTo(SceneObject place, bool isLeft)
    {
        figure.Play(SpineMotionName.Get(SpineMotionType.Jump, isLeft, isBack: false));
        figure.Queue(SpineMotionName.Get(SpineMotionType.Wait, isLeft, isBack: false), loop: true);
        this.MoveWorldTo(place.Place.WorldPosition, moveTime);
        this.ScaleTo(place.Place.Scale.X, moveTime);
        return this.Seconds(moveTime);
    }

    /// <param name="text">Her words.</param>
    /// <param name="floor">Neighbours speak at different heights.</param>
    public void PlayMessage(string text, int floor)
    {
        message.Text = text;
        // Towards the middle, and in a narrow window as far as it takes.
        var bubble = messageAnime.Place;
        bubble.Offset += new Vector2(-Place.Position.X * BubbleLean, floor * BubbleHeight);
        bubble.OffsetX += Object.GetAbove<Canvas>()!.Camera!.AsideIntoView(bubble, message.PreferredSize.X + BubbleMargins);
        messageAnime.Object.Active = true;
        messageAnime.PlayAsObservable("Main").Subscribe(static _ => { }, _ => messageAnime.Object.Active = false).AddTo(this);
    }

    public void ShowHeroineSkillEffect(bool isShow) => heroineSkillEffect.Active = isShow;

    public void ShowPoint(string text, AttributeType attribute)
    {
        point.Copy(pointRoot).Play(text, attribute);
        skillEffect.Play();
    }
}

/// <summary>Points that she gets. They rise and fade.</summary>
public sealed class PhaseTurnMainHeroinePoint : Component
{
    [Authored] private Label text;

    public void Play(string value, AttributeType attribute)
    {
        text.Text = value;
        if (attribute != AttributeType.Unknown)
            text.OutlineColor = ParameterModel.GetAttributeColor(attribute);
        var anime = Get<Animator>()!;
        anime.Play("In");
        anime.DestroyWhenFinished("In");
    }
}
