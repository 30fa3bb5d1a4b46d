using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;

namespace Game.Tests.Lesson;

/// <summary>A player at home who is some weeks in, and who can watch a lesson to its end.</summary>
public abstract class LessonScreenTest : ScreenTest
{
    protected LessonScreenTest() : base(SampleAccount.Weeks, downloads: false) => Playing.Enter(Run);

    protected static LessonModel Session => LessonModel.Instance;
    protected static SceneObject Scene => Run.Scenes.Find("LessonAction")!.Roots[0];
    protected static LessonActionInGame Stage => Scene.GetBelow<LessonActionInGame>()!;

    protected void AwaitTurn(int turn) => Run.Until(() => Stage.TurnIndex >= turn, seconds: 120);

    /// <summary>Taps whatever asks for it until there is a button.</summary>
    protected void TapThrough(string button)
    {
        Run.Until(() =>
        {
            var way = Array.Find((string[])[button, "closeButtonList", "touchButton"], static name => Find(name).Exists());
            if (way is not null && way != button && UI.IsTouchEnabled)
                Hand.Tap(Find(way)!);
            return way == button;
        }, seconds: 120);
        Run.Until(static () => UI.IsTouchEnabled);
        Hand.Tap(button);
        Run.Frames(2);
    }

    protected void End()
    {
        TapThrough("returnButton");
        // The lesson may have ended in the midst of a fever.
        if (Find("okButton").Exists())
            Hand.Tap("okButton");
    }

    private static Button? Find(string name)
    {
        var screen = Popups.IsOpenPopup ? Popups.Object : Scene.Child("Result")!;
        return screen.GetAllBelow<Button>().Find(button => button.Object.Name == name && button.Interactable && IsSeen(button));
    }

    private static bool IsSeen(Button button) => button.Object.GetAbove<Group>() is var group && !(group.Exists() && group.Alpha == 0);
}
