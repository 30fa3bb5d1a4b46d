/*
 * Turns a developer's choices into flags on the session before a lesson begins. Init wires each
 * control: most start buttons set their own flag, close the popup and then call the start action,
 * while the April button has an action of its own. The toggle and the dropdowns write to the
 * session as soon as they change, so no start button has to collect them. The debugApiButton plays
 * a lesson and reports it without closing the panel.
 */
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonPreparation;

/// <summary>Lets developers begin the lesson that they want to see.</summary>
public sealed class LessonPreparationDebugPanel : BasePopup
{
    [Authored] private Button trainingModeStartButton;
    [Authored] private Button feverModeStartButton;
    [Authored] private Button highSpeedLessonStartButton;
    [Authored] private Button thousandLessonStartButton;
    [Authored] private Button aprilLessonStartButton;
    [Authored] private Button debugApiButton;
    [Authored] private Toggle animationSkipToggle;
    [Authored] private Dropdown lessonDesignationDropdown;
    [Authored] private Dropdown lessonProductionTypeDropdown;
    [Authored] private Dropdown lessonProductionNumberDropdown;
    [Authored] private Dropdown lessonCutInTypeDropdown;

    /// <param name="session">Keeps the developer's choices.</param>
    /// <param name="start">Begins the lesson as the player does.</param>
    /// <param name="startApril">Begins the lesson of the first of April.</param>
    public void Init(LessonModel session, Action start, Action startApril)
    {
        Begin(trainingModeStartButton, () => session.IsTrainingModeStart = true);
        Begin(feverModeStartButton, () => session.IsFeverModeStart = true);
        // Both values are set by one tap, so a high speed lesson also repeats.
        Begin(highSpeedLessonStartButton, () => (session.Lesson.RepeatMode, session.IsHighSpeedLesson) = (LessonModel.RepeatType.Repeat, true));
        Begin(thousandLessonStartButton, () => session.IsThousandLessonStart = true);
        this.OnTap(aprilLessonStartButton, () => Close(_ => startApril()));
        this.OnTap(debugApiButton, async () =>
        {
            await session.PlayDebugLesson();
            PopupManager.Instance.OpenOKSS("レッスンを1回すませました。", null);
        });
        animationSkipToggle.On = session.IsAnimationSkip;
        animationSkipToggle.Values.Subscribe(isOn => session.IsAnimationSkip = isOn).AddTo(this);
        Choose(lessonDesignationDropdown, session.DebugLessonCategory, value => session.DebugLessonCategory = value);
        Choose(lessonProductionTypeDropdown, session.DebugLessonProductionType, value => session.DebugLessonProductionType = value);
        // The first entry stands for -1, so the number is shown one place further on: -1 selects
        // entry 0 and 3 selects entry 4. The subscription below takes the 1 off again; the two
        // shifts must stay in step.
        lessonProductionNumberDropdown.Value = session.DebugLessonProductionNumber + 1;
        lessonProductionNumberDropdown.Values.Subscribe(index => session.DebugLessonProductionNumber = index - 1).AddTo(this);
        Choose(lessonCutInTypeDropdown, session.DebugLessonCutInType, value => session.DebugLessonCutInType = value);

        void Begin(Button button, Action prepare) => this.OnTap(button, () =>
        {
            // The flag is set before the popup closes, because start runs in the close callback
            // and must find it there.
            prepare();
            Close(_ => start());
        });
    }

    private void Choose<T>(Dropdown dropdown, T now, Action<T> choose) where T : struct, Enum
    {
        // GetValues and GetNames put the members in the same order, so a dropdown index finds the
        // right value even if the enum's numbers have gaps: with members 0, 5 and 9, the last is
        // entry 2.
        var values = Enum.GetValues<T>();
        dropdown.Options = Enum.GetNames<T>();
        dropdown.Value = Array.IndexOf(values, now);
        dropdown.Values.Subscribe(index => choose(values[index])).AddTo(this);
    }
}
