/*
 * Plays the title, the announcement of a cut and the end of a cut as separate phases with one
 * contract. Init comes first and hands over the model and the loaded resources; Play then returns
 * a task that lasts as long as the phase's animation, run by ShowOnce. The title is filled in once
 * by Init, while the two phases of a cut read Model.CurrentTurn in Play, so the turn must be set
 * before they are played.
 */
namespace BRIO.Menu.Recording;

/// <summary>A part of the replay.</summary>
public abstract class RecordingPhaseBase : Component
{
    protected RecordingActionSceneModel Model { get; private set; } = null!;
    protected RecordingActionResource Resource { get; private set; } = null!;

    protected static RecordingActionSceneSoundManager Sound => RecordingActionSceneSoundManager.Instance;

    /// <summary>
    /// Model and Resource are null until this has run, so an override calls it before anything
    /// else.
    /// </summary>
    public virtual void Init(RecordingActionSceneModel model, RecordingActionResource resource) => (Model, Resource) = (model, resource);

    /// <summary>Ends when it has been seen, or by a cancellation when the replay is broken off.</summary>
    public abstract Task Play();
}

/// <summary>The title of what is recorded, and the link bonuses that help.</summary>
public sealed class PhaseStart : RecordingPhaseBase
{
    [Authored] private Animator anime;
    [Authored] private Image bgImage;
    [Authored] private Image logoImage;
    [Authored] private Label chapterText;
    [Authored] private Label titleText;
    [Authored] private Label levelText;
    [Authored] private SceneObject linkBonusRoot;
    [Authored] private SceneObject linkBonusListRoot;
    [Authored] private RecordingActionLinkBonus linkBonus;

    public override void Init(RecordingActionSceneModel model, RecordingActionResource resource)
    {
        base.Init(model, resource);
        var stage = model.Stage.Master;
        // Read only once, so the resources must have been loaded by now; a place that failed to
        // load leaves null here.
        bgImage.Sprite = resource.ChapterBackgrounds[0];
        logoImage.Show(new(ResourceType.AnimLogoB, model.Product.Master?.LocationId ?? 0), isFadeIn: false);
        (chapterText.Text, titleText.Text, levelText.Text) = (model.Stage.Heading, stage.SubName, model.Stage.GetLevelString());
        linkBonusRoot.Active = model.LinkBonusList.Length > 0;
        // Each bonus fills its own copy of linkBonus. Of six bonuses the first four are shown.
        foreach (var bonus in model.LinkBonusList.Take(RecordingActionLinkBonus.Most))
            linkBonus.Copy(linkBonusListRoot).SetData(bonus);
    }

    public override Task Play() => anime.ShowOnce();
}

/// <summary>A link bonus by its heroines.</summary>
public sealed class RecordingActionLinkBonus : Component
{
    /// <summary>The number of heroines who have room.</summary>
    public const int Most = 4;

    [Authored] private Image[] cardIcons = [];
    [Authored] private Label linkBonusName;
    [Authored] private SpriteList iconSpriteList;

    public void SetData(LinkBonusModel model)
    {
        linkBonusName.Text = model.Name;
        for (var i = 0; i < cardIcons.Length; i++)
        {
            // Icons without a heroine are hidden: with two ids, icons 0 and 1 stay on and the rest
            // go off. Ids beyond the last icon are not shown.
            cardIcons[i].Object.Active = i < model.Master.HeroineIds.Length;
            if (i < model.Master.HeroineIds.Length)
                cardIcons[i].Sprite = iconSpriteList.Get(model.Master.HeroineIds[i]);
        }
    }
}

/// <summary>Announces a cut.</summary>
public sealed class PhaseTurnLabel : RecordingPhaseBase
{
    [Authored] private Animator anime;
    [Authored] private Label cutText;
    [Authored] private AttributeIcon attributeIcon;
    [Authored] private Label attributeName;
    [Authored] private Image band;

    /// <summary>The background of the phase.</summary>
    [Authored] private Image bgImage;

    /// <summary>In the order of the attributes.</summary>
    [Authored] private Color[] bandColors = [];

    public override Task Play()
    {
        var turn = Model.CurrentTurn;
        cutText.Text = $"CUT {turn.Turn}";
        attributeIcon.Init(turn.AttributeType);
        attributeName.Text = ParameterModel.GetAttributeString(turn.AttributeType);
        bgImage.Sprite = Resource.PlaceOf(turn);
        // Attribute values start at 1 and the colours at 0, so attribute 1 takes bandColors[0].
        // There must be a colour for each attribute that a turn can have.
        band.Color = bandColors[(int)turn.AttributeType - 1];
        Sound.PlaySe(RecordingSe.recording_001);
        // Takes the turn's number as it is, from 1; the sound manager subtracts the 1. Nobody
        // waits for the voice: the phase ends with its animation.
        Sound.PlayCutVoice(turn.Turn);
        return anime.ShowOnce();
    }
}

/// <summary>The end of a cut: the best of its cast, and its points.</summary>
public sealed class PhaseTurnEnd : RecordingPhaseBase
{
    private const int PraiseVoice = 21;
    /// <summary>
    /// In seconds. Counting takes ReplayMotion.CountTime, another 0.5, so the full sum stands after
    /// about one second; a shorter animation would end the phase before that.
    /// </summary>
    private const float CountDelay = 0.5f;

    [Authored] private Animator anime;
    [Authored] private RecordingActionGauge gauge;
    [Authored] private AttributeIcon attrIcon;
    [Authored] private Label cut;
    [Authored] private Label point;
    [Authored] private Label bestName;
    [Authored] private RecordingActionChara heroine;

    public override void Init(RecordingActionSceneModel model, RecordingActionResource resource)
    {
        base.Init(model, resource);
        gauge.Initialize(model.Result);
    }

    public override async Task Play()
    {
        // Kept in locals, so that the delayed steps below stay with this cut even if CurrentTurn
        // changes meanwhile.
        var (turn, best) = (Model.CurrentTurn, Model.CurrentTurn.Best.Cast);
        attrIcon.Init(turn.AttributeType);
        (cut.Text, point.Text, bestName.Text) = ($"CUT {turn.Turn}", "0", best.CardModel.HeroineMaster.FullName);
        heroine.Show(Resource.HeroineOf(best));
        this.After(CountDelay, () =>
        {
            // The state gets the whole sum at once; only the label and the gauge count up to it.
            Model.State.CurrentPoint = turn.TotalPoint;
            Sound.PlaySe(RecordingSe.recording_005);
            Sound.PlayPartVoice(best.CardModel.HeroineMaster.Id, PraiseVoice);
            heroine.PlayMotion(MotionSetType.Smile2);
            // Fractions are cut off on the way, and the last call brings the exact sum: 12345
            // points show 6172 at half time and 12345 at the end.
            this.CountUp(turn.TotalPoint, value =>
            {
                point.Text = $"{value:#,0}";
                gauge.SetPoint(turn.Turn, value);
            });
        });
        // Throws if the replay is broken off, so Hide is reached only when the animation has been
        // seen through.
        await anime.ShowOnce();
        heroine.Hide();
    }
}
