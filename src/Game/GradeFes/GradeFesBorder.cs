namespace BRIO.Menu.GradeFes;

/// <summary>The players of a grade from the last to the first, who of them goes down and up, and where the player is among them.</summary>
public sealed class GradeFesBorder : Component
{
    /// <summary>So near to a border the player's face can't keep still.</summary>
    private const int NearBorder = 5;

    /// <summary>The player's mark would cover the words if it stood more to the left than this. Then the words move to the right.</summary>
    private const float WidthOfWords = 300, RightSide = 384;

    private const string Invitation = "収録すると、順位がつきます。";

    [Authored] private SceneObject gaugeFrame;
    [Authored] private Image keepGauge;
    [Authored] private Image demotionGauge;
    [Authored] private SceneObject marker;
    [Authored] private Image markerImage;
    [Authored] private Animator markerAnimator;
    [Authored] private Label leftLabel;
    [Authored] private Label rightLabel;

    // The grades at both ends
    [Authored] private Image lowerGrade;
    [Authored] private Image higherGrade;

    [Authored] private SceneObject words;
    [Authored] private SceneObject restObj;
    [Authored] private Label restText;
    [Authored] private SceneObject insideObj;

    /// <summary>Shown where no place is missing to the next grade.</summary>
    [Authored] private Label hintText;

    /// <summary>Stands alone in the panel as long as there are no borders.</summary>
    [Authored] private Label waitingText;
    private float target;

    public void Init(GradeFesModel model, SpriteList gradeIcons, SpriteList seasonResultIcons)
    {
        var (border, player) = (model.Border, model.Player);
        gaugeFrame.Active = words.Active = border.IsValid;
        waitingText.Object.Active = !border.IsValid;
        waitingText.Text = player.Score == 0 ? Invitation : $"昇格と降格の目安は、{GradeFesBorderModel.LeastPlayers}人そろうと出ます。";
        if (!border.IsValid)
            return;
        var (width, up, down) = (gaugeFrame.Place.Width, border.PromotionRankPercentage, border.DemotionRankPercentage);
        keepGauge.Place.Size = keepGauge.Place.Size with { X = width * (1000 - up) / 1000 };
        demotionGauge.Place.Size = demotionGauge.Place.Size with { X = width * down / 1000 };
        leftLabel.Text = down != 0 ? "<color=#241be4ff>降格</color>" : "<color=#12a151ff>残留</color>";
        rightLabel.Text = up != 0 ? "<color=#dc4901ff>昇格</color>" : "<color=#12a151ff>残留</color>";
        (lowerGrade.Object.Active, higherGrade.Object.Active) = (down != 0, up != 0);
        (lowerGrade.Sprite, higherGrade.Sprite) = (gradeIcons.Get(player.Grade - 1), gradeIcons.Get(player.Grade + 1));

        markerImage.Sprite = seasonResultIcons.Get(player.SeasonResultType);
        target = width * border.MyRankPercentage / 100;
        MoveMarker(target);
        if (up != 0 && IsNear(100 - up / 10) || down != 0 && IsNear(down / 10))
            markerAnimator.Play("Hop");

        // The places that are missing, as long as anything can be done about them
        var rest = player.Ranking - border.PromotionRank;
        var isRunning = up != 0 && player.Score > 0 && model.OpenStatus == GradeFesModel.OpenStatusType.Open;
        (restObj.Active, insideObj.Active) = (isRunning && rest > 0, isRunning && rest <= 0);
        marker.Active = player.Score > 0;
        words.Place.Offset = new(marker.Active && target < WidthOfWords ? RightSide : 0, 0);
        hintText.Text = model.OpenStatus == GradeFesModel.OpenStatusType.Aggregating ? "結果は、まもなく発表します。"
            : player.Score == 0 ? Invitation : up == 0 ? "いちばん上のクラスです！" : "";
        restText.Text = $"{rest:#,0}<size=24>位</size>";

        bool IsNear(int place) => player.Score > 0 && Math.Abs(border.MyRankPercentage - place) <= NearBorder;
    }

    /// <summary>The player's face runs to its place.</summary>
    public void Play(float seconds)
    {
        if (IsActive)
            this.NumberCountAsObservable(0, target, seconds).Subscribe(MoveMarker, _ => MoveMarker(target)).AddTo(this);
    }

    private void MoveMarker(float x) => marker.Place.Offset = marker.Place.Offset with { X = x };
}
