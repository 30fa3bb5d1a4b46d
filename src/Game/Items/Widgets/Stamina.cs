/*
 * Draws one kind of stamina from the model given to SetData and keeps nothing of it, so the
 * countdown moves only when SetData is called again. It doesn't call StaminaModel.Update either:
 * the points are as fresh as the caller has made them.
 */
namespace BRIO.Menu;

/// <summary>The gauge of one kind of stamina. Whoever shows it hands over the model again once a second.</summary>
public sealed class Stamina : Component
{
    [Authored] private Label nameText;
    [Authored] private Label current;
    [Authored] private Label max;
    [Authored] private Image gauge;
    [Authored] private Label recoveryTime;
    [Authored] private Button button;

    /// <summary>The width of a full gauge.</summary>
    [Authored] private float gaugeWidth = 108;
    [Authored] private Color lessonColor = Color.White;
    [Authored] private Color recordingColor = Color.White;

    public Observable<Unit> RecoveryAsObservale => button.OnClickAsObservableWithTime(0.5f);

    public void SetData(StaminaModel model)
    {
        nameText.Text = model.Name;
        nameText.Color = gauge.Color = model.Type == StaminaType.Lesson ? lessonColor : recordingColor;
        current.Text = $"{model.Current}";
        max.Text = $"/{model.Max}";
        // Items can lift Current above Max, so the ratio stops at 1. The cast avoids integer
        // division: 30 of 120 gives 0.25, or 27 of a width of 108. A Max of 0 leaves the gauge
        // empty instead of dividing by it.
        gauge.Place.Width = model.Max > 0 ? Math.Min((float)model.Current / model.Max, 1) * gaugeWidth : 0;
        recoveryTime.Text = TimeToNextPoint(model);
    }

    private static string TimeToNextPoint(StaminaModel model)
    {
        if (model.IsTimeRecoveryMax || model.Master is not { RecoverySeconds: > 0 and var interval })
            return "";
        // RecoveryAt is when the last point arrives, so the remainder is the wait for the next
        // one: at 300 seconds a point, 725 left gives 125, shown as 2:05.
        var left = (int)(model.RecoveryAt - TimeManager.Instance.GetCurrentTime()) % interval;
        return $"あと {left / 60}:{left % 60:00}";
    }
}
