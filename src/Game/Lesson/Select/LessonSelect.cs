using Quill.AssetBundle;

namespace BRIO.Menu.Lesson;

/// <summary>Where a lesson is chosen.</summary>
public sealed class LessonSelect : SceneBase
{
    /// <summary>Goes there, to lessons of this kind.</summary>
    public static void Open(LessonType type)
    {
        LessonSelectSceneModel.SetLessonType(type);
        SequenceManager.Instance.ChangeScene(SceneType.LessonSelect, SceneLoadMode.Additive, LoadType.Auto, null);
    }

    protected override void OnStart() => ((LessonSelectPresenter)CurrentPresenter!).PopupView(static () => TutorialManager.Guide(NavigationId.Recording, 2));
}
