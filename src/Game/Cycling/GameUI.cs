/*
 * Shows the running score and height of a ride, and a short flash for each line crossed. Init ties
 * it to a ride: watches on the model refresh the totals, while the Scored event calls Show for the
 * gain and the combo.
 */
using BRIO.Menu.Cycling;

namespace BRIO.AprilFool;

/// <summary>Points and height while she rides, and what each line brings.</summary>
public sealed class GameUI : Component
{
    /// <summary>
    /// Compared with TotalCombo, so the second line in a row shows only its gain and the third also
    /// the combo.
    /// </summary>
    private const int ShownCombo = 3;

    private const float WeakLight = 0.15f;

    [Authored] private Label scoreText;
    [Authored] private Label maxHeightText;

    /// <summary>Plates behind points and height, which light up when the run beats the player's best.</summary>
    [Authored] private Graphic pointHighScoreBase;
    [Authored] private Graphic heightHighScoreBase;
    [Authored] private SceneObject combo;
    [Authored] private Group comboGroup;
    [Authored] private Label comboValueText;
    [Authored] private Label gain;

    private IDisposable? watches;

    public void Init(CyclingRun ride, GameConfig config)
    {
        // Ends both watches of an earlier Init, which would otherwise go on writing to the same
        // labels.
        watches?.Dispose();
        var model = ride.Model;
        watches = new CompositeDisposable(
            this.Watch(() => model.TotalScore, score =>
                (scoreText.Text, pointHighScoreBase.Alpha) = ($"{score}", LightFor(score > CyclingModel.Instance.BestScore))),
            this.Watch(() => model.MaxHeight, height =>
                (maxHeightText.Text, heightHighScoreBase.Alpha) = ($"{height}<size=26> m</size>", LightFor(height > CyclingModel.Instance.BestHeight))));
        (comboGroup.Alpha, gain.Alpha) = (0, 0);
        ride.Scored += Show;

        static float LightFor(bool isBest) => isBest ? 1 : WeakLight;
    }

    private void Show(ScoreGetInfo info)
    {
        // Tweens of the previous gain would go on moving and fading the label after its reset.
        gain.StopTweens();
        (gain.Text, gain.Alpha, gain.Place.OffsetY) = ($"+{info.Score}", 1, 0);
        gain.MoveYTo(60, 0.8f);
        gain.FadeTo(0, 0.3f, 0.6f);
        if (info.TotalCombo < ShownCombo)
            return;
        comboGroup.StopTweens();
        comboValueText.Text = $"{info.TotalCombo}";
        (comboGroup.Alpha, combo.Place.Zoom) = (1, 1.6f);
        combo.ScaleTo(1, 0.18f);
        comboGroup.FadeTo(0, 0.2f, 0.8f);
    }
}
