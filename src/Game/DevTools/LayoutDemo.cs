/*
 * Tries out transitions between two scenes and among four screens. LayoutDemo and LayoutDemo2 lead
 * to each other additively, while the presenters form a ring in which each passes its successor to
 * the base class. LayoutDemo2 also loads random characters, some placed in the scene and some
 * drawn to textures, and gathers them in one list. That list decides when initialising is
 * complete, receives the random motions, and is released at the end.
 */
using System.Numerics;
using Quill.AssetBundle;

namespace BRIO.Menu;

public enum LayoutDemoSceneType { DemoA, DemoB, DemoC, DemoD }

/// <summary>A scene for developers, to try how scenes and screens follow each other.</summary>
public sealed class LayoutDemo : SceneBase
{
    [Authored] private Button nextButton;

    protected override void OnStart() =>
        this.OnTap(nextButton, static () => SequenceManager.Instance.ChangeScene(SceneType.LayoutDemo2, SceneLoadMode.Additive, LoadType.Auto, null));
}

/// <summary>One of the demo's screens, which leads to the next.</summary>
public abstract class LayoutDemoPresenter(LayoutDemoSceneType next) : PresenterBase
{
    [Authored] private Button changeButton;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        // The screens close into a ring, A, B, C, D and back to A, because the last one names
        // DemoA.
        this.OnTap(changeButton, () => SequenceManager.Instance.ChangePresenter(next));
        // Nothing is loaded here, so completion is reported at once.
        completedEvent();
    }
}

public sealed class LayoutDemoPresenterA() : LayoutDemoPresenter(LayoutDemoSceneType.DemoB);
public sealed class LayoutDemoPresenterB() : LayoutDemoPresenter(LayoutDemoSceneType.DemoC);
public sealed class LayoutDemoPresenterC() : LayoutDemoPresenter(LayoutDemoSceneType.DemoD);
public sealed class LayoutDemoPresenterD() : LayoutDemoPresenter(LayoutDemoSceneType.DemoA);

/// <summary>The other one: heroines in the scene and in pictures of their own, of different sharpness.</summary>
public sealed class LayoutDemo2 : SceneBase
{
    private const int MotionCount = 22;
    private const int FacialCount = 7;

    [Authored] private Button nextButton;
    [Authored] private Button motionButton;
    [Authored] private Button bgChangeButton;
    [Authored] private Texture bgTex;
    [Authored] private SceneObject[] live2DTargets;
    [Authored] private TextureImage[] live2DImages;
    [Authored] private int[] charaIds = [];

    private readonly List<Live2DCharaController> charas = [];

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        foreach (var target in live2DTargets)
            Live2DManager.Instance.Instantiate(Draw(), 1, target, charas.Add).AddTo(this);
        for (var i = 0; i < live2DImages.Length; i++)
        {
            // A local per turn, so that each callback fills its own image whatever order the loads
            // finish in.
            var image = live2DImages[i];
            // The side doubles with each image: 512, 1024, 2048 and so on, which makes the
            // difference in sharpness visible.
            Live2DManager.Instance.LoadTexture(Draw(), 1, new Vector2(512 << i), chara =>
            {
                charas.Add(chara);
                image.Texture = chara.Texture;
            }).AddTo(this);
        }
        // Loads may finish in any order, so the scene counts as ready only when the list holds one
        // character for each target and each image.
        this.Once(() => charas.Count == live2DTargets.Length + live2DImages.Length, completedEvent);
    }

    protected override void OnStart()
    {
        nextButton.SetFilter(true, 0.35f);
        this.OnTap(nextButton, static () => SequenceManager.Instance.ChangeScene(SceneType.LayoutDemo, SceneLoadMode.Additive, LoadType.Auto, null));
        // The upper bound of Range is exclusive, hence the + 1: directions run from 1 to 3,
        // motions from 1 to 22 and expressions from 1 to 7, drawn separately for each character.
        this.OnTap(motionButton, () => charas.ForEach(static chara =>
            chara.PlayMotion((DirectionType)Run.Random.Range(1, 4), Run.Random.Range(1, MotionCount + 1), Run.Random.Range(1, FacialCount + 1))));
        this.OnTap(bgChangeButton, () => BackgroundManager.Instance.ChangeTexture(bgTex, IsBackgroundBlur, false, 0.3f, null, Run.Log.Exception));
    }

    /// <summary>
    /// Covers the characters in the scene and those drawn to textures, as both kinds were added to
    /// the list.
    /// </summary>
    protected override void Destroyed() => charas.ForEach(static chara => chara.Release());

    /// <summary>
    /// Needs at least one id; the same character may be drawn more than once.
    /// </summary>
    private int Draw() => charaIds[Run.Random.Range(0, charaIds.Length)];
}
