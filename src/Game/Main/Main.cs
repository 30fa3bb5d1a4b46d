/*
 * Sets up the menu's lasting frame and decides which scene comes first. Prepare readies the
 * header; OnStart then clears the old scenes, connects the header's buttons and opens either the
 * default scene or the lesson that was left running on the server. Later scene changes reach the
 * header through ChangeSubScene.
 */
using BRIO.Menu.Lesson;
using Quill.AssetBundle;

namespace BRIO.Menu;

/// <summary>The frame of everything after the log-in: header and sub menu stay while the scenes beneath them come and go.</summary>
public sealed class Main : Screen<Destination>
{
    private const float ViewTime = 0.5f;

    [Authored] private MenuHeader header;
    [Authored] private SubMenu subMenu;

    protected override Task Prepare(Destination to)
    {
        header.Initialize();
        this.Watch(() => subMenu.IsIconChange, header.ChangeSubMenuButtonSprite);
        return Task.CompletedTask;
    }

    protected override void OnStart()
    {
        // Has to come before a first scene is opened further down, or that scene would be released
        // as well.
        SequenceManager.Instance.ReleaseAll();
        // Bind checks for the tutorial's end at each click, so these buttons start to work once it
        // is over, without being bound again.
        Bind(header.HomeAsObservable, GoHome);
        Bind(header.BackAsObservable, SequenceManager.Instance.Back);
        Bind(header.SubMenuAsObservable, subMenu.Switch);
        Bind(header.ManualAsObservalbe, ShowManualPopup);
        subMenu.Initialize();
        if (Api.LessonSaveData.Load(0).IsAutoLesson)
            ResumeAutoLesson();
        else
            OpenFirstScreen();
    }

    private static void OpenFirstScreen()
    {
        var (first, presenterIndex) = (SceneConfig.DefaultSubSceneType, SceneConfig.DefaultSubScenePresenterIndex);
        SequenceManager.Instance.ChangeScene(first, presenterIndex, false, SceneLoadMode.Additive, LoadType.Auto, null);
    }

    /// <summary>A player who left a lesson to the server comes back to it first.</summary>
    private static void ResumeAutoLesson()
    {
        (LessonModel.Instance.IsAutoLessonResume, LessonAutoModel.Instance.LessonAutoProgress) = (true, 0);
        // The instance must exist before the next line uses it. The lesson's scene is opened only
        // in the callback, when the view is ready.
        LessonAutoPreparationViewManager.CreateInstance();
        LessonAutoPreparationViewManager.Instance.Initialize(static () =>
        {
            LessonAutoPreparationViewManager.Instance.OpenResumeView();
            TransitionManager.Instance.FadeOut(TransitionType.Normal, ViewTime);
            SequenceManager.Instance.ChangeScene(SceneType.LessonAction, SceneLoadMode.Additive, LoadType.Auto, null);
        });
    }

    public override void ChangeSubScene(SceneBase subScene) => header.ChangeScene(subScene);

    /// <summary>
    /// Passing true opens the manual even if the player has read it, since here they ask for it.
    /// </summary>
    public void ShowManualPopup() => ManualPopup.Show(ManualModel.GetSceneManual(SequenceManager.Instance.CurrentSceneType), true, null);

    private void GoHome()
    {
        // Switch toggles, so without this check a closed sub menu would open on the way home.
        if (subMenu.IsShowing)
            subMenu.Switch();
        SequenceManager.Instance.ChangeScene(SceneType.Home, SceneLoadMode.Additive, LoadType.Auto, null);
    }

    /// <summary>In the tutorial only its own way leads on.</summary>
    private void Bind(Observable<Unit> clicks, Action action) => clicks.Where(static _ => GameModel.IsTutorialEnd).Subscribe(_ => action()).AddTo(this);
}
