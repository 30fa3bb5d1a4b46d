namespace BRIO.Menu.Recording;

/// <summary>A heroine of the main cast and her points in the cut.</summary>
public sealed class PhaseTurnMainMainCastIcon : Component
{
    [Authored] private Image icon;
    [Authored] private Label castName;
    [Authored] private Label pointText;
    [Authored] private SceneObject highlightObject;
    [Authored] private AttributeIcon attr;
    private IDisposable? count;
    private int currentPoint;
    private int targetPoint;

    public void Init(CastModel model)
    {
        icon.Show(model.CardModel.CardCResourceCmd, isFadeIn: false);
        attr.Init(model.CardModel);
        (castName.Text, highlightObject.Active) = (model.Type == CastType.Guest ? "ゲスト" : model.CastName, false);
    }

    public void SetPoint(int point)
    {
        count?.Dispose();
        Show(targetPoint = point);
    }

    /// <summary>Counts on from the points that are shown, to all that she has.</summary>
    public void AddPoint(int addPoint)
    {
        targetPoint += addPoint;
        count?.Dispose();
        var start = currentPoint;
        count = this.CountupAsObservable(ReplayMotion.CountTime)
            .Subscribe(progress => Show((int)(start + (targetPoint - start) * progress)), _ => Show(targetPoint)).AddTo(this);
    }

    public void SetHighlight(bool isHighlight) => highlightObject.Active = isHighlight;

    private void Show(int point) => pointText.Text = $"{currentPoint = point:#,0}";
}

/// <summary>A heroine who supports the cast. She is dim until she steps in.</summary>
public sealed class PhaseTurnMainSubCastIcon : Component
{
    [Authored] private Image cardIcon;
    [Authored] private SceneObject disableImage;
    [Authored] private Animator anime;

    public bool IsEnable { get; private set; }

    /// <summary>A place for nobody is hidden.</summary>
    public void Init(CastModel? model)
    {
        Object.Active = model is not null;
        if (model is not null)
            cardIcon.Show(model.CardModel.CardCResourceCmd, isFadeIn: false);
    }

    public void SetEnable(bool isEnable) => (IsEnable, disableImage.Active) = (isEnable, !isEnable);
    public void SetHighlight(bool isHighlight) => anime.Play(isHighlight ? "SkillIn" : "SkillOut");
}

/// <summary>The cut that is recorded, and the points of those before it.</summary>
public sealed class RecordingActionCutInfo : Component
{
    [Authored] private AttributeIcon attributeIcon;
    [Authored] private Label cutText;
    [Authored] private Label point;
    [Authored] private RecordingActionGauge gauge;
    private RecordingActionSceneModel model = null!;

    public void Init(RecordingActionSceneModel model)
    {
        this.model = model;
        gauge.Initialize(model.Result);
        // The end of the cut sets them.
        this.Watch(() => model.State.CurrentPoint, points =>
        {
            if (points > 0)
                this.CountUp(points, value => ShowPoint(model.State.CurrentTurn, value));
        });
    }

    public void SetCutInfo(RecordingActionSceneModel.TurnModel turn)
    {
        attributeIcon.Init(turn.AttributeType);
        cutText.Text = $"CUT {turn.Turn}";
        foreach (var done in model.TurnList.Take(turn.Turn - 1))
            gauge.SetPoint(done.Turn, done.TotalPoint);
        ShowPoint(turn.Turn, 0);
    }

    private void ShowPoint(int cut, int points)
    {
        gauge.SetPoint(cut, points);
        point.Text = $"{gauge.GetTotalPoint():#,0}";
    }
}
