namespace BRIO.Menu.Edit;

/// <summary>The deck editor: decks for lessons, and decks for recordings.</summary>
public sealed class Edit : Screen<Destination>
{
    private static readonly string[] Titles = ["レッスン編成", "収録編成"];

    [Authored] private TabManager tab;
    [Authored] private Label title;

    protected override Task Prepare(Destination to)
    {
        tab.OnStart<Component>(GetPresenterIndex(CurrentPresenter!.GetType()), static (index, _, _) => SequenceManager.Instance.ChangePresenter(index));
        return Task.CompletedTask;
    }

    // "Back" leads from one screen to the other, too.
    protected override void OnPlayPresenterAnime(int presenterIndex)
    {
        title.Text = Titles[presenterIndex];
        tab.ChangePage(presenterIndex);
    }
}

/// <summary>The decks send their changes themselves, so that nothing is left to do for the scene.</summary>
public static class EditModel
{
    public static void RequestLessonDeckUpdate(Action? onCompleted) => onCompleted?.Invoke();
    public static void RequestRecordingDeckUpdate(Action? onCompleted) => onCompleted?.Invoke();
}
