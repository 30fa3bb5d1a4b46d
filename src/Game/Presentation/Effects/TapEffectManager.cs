using System.Numerics;
using Quill;

namespace BRIO;

/// <summary>Answers each touch with a spark, and a moving finger with a trail. They lie over everything and are never hit.</summary>
public sealed class TapEffectManager : SingletonComponent<TapEffectManager>
{
    private const int TapEffectCount = 20;

    /// <summary>A finger that has moved so far, in design pixels, draws a trail.</summary>
    private const float DragDistance = 22;

    [Authored] private Canvas targetCanvas;
    [Authored] private Particles dragEffect;
    [Authored] private TapEffect tapEffect;

    private readonly List<TapEffect> tapEffectList = [];
    private Vector2 startDragPos;
    private bool isDrag;

    public void Initialize()
    {
        isDrag = false;
        LoadTapEffect(TapEffectCount);
        dragEffect.Stop();
    }

    public void LoadTapEffect(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var effect = tapEffect.Copy(targetCanvas.Object);
            effect.Object.Active = false;
            tapEffectList.Add(effect);
        }
    }

    /// <summary>Shows nothing when all effects are busy.</summary>
    public void PlayTapEffect(Vector2 position)
    {
        var idle = tapEffectList.Find(static effect => !effect.Object.Active);
        if (!idle.Exists())
            return;
        idle.Place.WorldPosition = new Vector3(position, 0);
        idle.Object.Active = true;
    }

    protected override void Updated()
    {
        if (InputManager.IsBeganSingleTap)
        {
            foreach (var position in InputManager.TapPositions)
                PlayTapEffect(startDragPos = ToWorld(position));
            MoveDragEffect(startDragPos);
        }
        if (!InputManager.IsSingleTap)
        {
            if (isDrag)
                dragEffect.Stop();
            isDrag = false;
            return;
        }
        var finger = ToWorld(InputManager.SinglePosition);
        if (!isDrag && Vector2.Distance(startDragPos, finger) < DragDistance)
            return;
        MoveDragEffect(finger);
        if (!isDrag)
            dragEffect.Play();
        isDrag = true;
    }

    private Vector2 ToWorld(Vector2 position) => targetCanvas.Camera!.ToWorld(position);

    private void MoveDragEffect(Vector2 position) => dragEffect.Place.WorldPosition = new Vector3(position, 0);
}

/// <summary>Plays whenever it is switched on, and switches itself off when it is over.</summary>
[Needs(typeof(Particles))]
public sealed class TapEffect : Component
{
    private Particles particle = null!;

    protected override void Created() => particle = Get<Particles>()!;

    protected override void LateUpdated()
    {
        if (!particle.IsPlaying)
            Object.Active = false;
    }
}
