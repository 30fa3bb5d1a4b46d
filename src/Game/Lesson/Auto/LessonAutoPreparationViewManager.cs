namespace BRIO;

/// <summary>The views that cover the screen while lessons go on by themselves, and while the player comes back to them.</summary>
public sealed class LessonAutoPreparationViewList : DataAsset
{
    [Authored] public LessonAutoStartPreparationView LessonAutoStartView { get; private set; }
    [Authored] public LessonAutoResumePreparationView LessonAutoResumeView { get; private set; }
}

/// <summary>
/// Shows those covers, one at a time. They stay while scenes change beneath them. Where they can't be had, everything goes on
/// without them.
/// </summary>
public sealed class LessonAutoPreparationViewManager : SingletonComponent<LessonAutoPreparationViewManager>
{
    private const string ListName = "Lesson/LessonAuto/LessonAutoPreparationViewList";
    private const float OpenTime = 0.5f;
    private const float CloseTime = 0.7f;

    private AssetRequestCommand<LessonAutoPreparationViewList>? lessonAutoViewCommand;
    private LessonAutoPreparationViewList? lessonAutoViewList;
    private LessonAutoPreparationView? lessonAutoView;

    public void Initialize(Action completeEvent)
    {
        if (lessonAutoViewList is not null)
        {
            completeEvent();
            return;
        }
        lessonAutoViewCommand = new AssetRequestCommand<LessonAutoPreparationViewList>(ListName);
        lessonAutoViewCommand.RequestAsObservable().Subscribe(list => lessonAutoViewList = list, _ => completeEvent()).AddTo(this);
    }

    /// <param name="completeEvent">Called when it has counted down.</param>
    public void OpenStartView(Action completeEvent)
    {
        if (lessonAutoViewList is null)
            completeEvent();
        else
            Open(lessonAutoViewList.LessonAutoStartView).Init(completeEvent);
    }

    public void OpenResumeView()
    {
        if (lessonAutoViewList is not null)
            Open(lessonAutoViewList.LessonAutoResumeView);
    }

    /// <summary>Hides all views until the player is back.</summary>
    public void StartViewBlack()
    {
        if (lessonAutoView is LessonAutoStartPreparationView view && view.Exists())
            view.BlackBordActive();
    }

    public void Close()
    {
        if (!lessonAutoView.Exists())
            return;
        var view = lessonAutoView;
        lessonAutoView = null;
        view.Get<Group>()!.FadeTo(0, CloseTime).InRealTime().Then(view.Object.Destroy);
    }

    /// <summary>Takes away what shows, if anything does: everything starts over.</summary>
    public static void Clear()
    {
        if (IsValid)
            Instance.Release();
    }

    public void Release()
    {
        if (lessonAutoView.Exists())
            lessonAutoView.Object.Destroy();
        lessonAutoViewCommand?.Release(false);
        (lessonAutoView, lessonAutoViewList, lessonAutoViewCommand) = (null, null, null);
    }

    private T Open<T>(T template) where T : LessonAutoPreparationView
    {
        var view = template.Copy(Object);
        lessonAutoView = view;
        var all = view.Get<Group>()!;
        all.Alpha = 0;
        all.FadeTo(1, OpenTime).InRealTime();
        return view;
    }
}
