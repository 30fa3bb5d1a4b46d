using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>A piece of the stage set of a turn. The better the turn goes, the more happens on it.</summary>
public sealed class LessonActionBgBase : Component
{
    public enum EffectOrder { Front = 1, Back, Frontmost }

    public sealed class EffectData
    {
        /// <summary>An effect whose animator starts on the trigger Play.</summary>
        public Template EffectObj { get; init; } = null!;
        public EffectOrder EffectOrder { get; init; } = EffectOrder.Front;
    }

    [Authored] private EffectData[] highModeEffectList = [];
    [Authored] private EffectData[] normalModeEffectList = [];
    [Authored] private EffectData[] lowModeEffectList = [];
    [Authored] private SceneObject frontEffectContent;
    [Authored] private SceneObject backEffectContent;

    private readonly List<SceneObject> effects = [];

    /// <summary>Stands before the students.</summary>
    [Authored] public bool IsForeground { get; private set; }

    /// <summary>The animator that the turn's timeline moves.</summary>
    [Authored] public Animator? Animator { get; private set; }

    /// <summary>Chooses one of the effects for this staging.</summary>
    /// <param name="type">The staging of the turn.</param>
    /// <param name="frontmostContent">The object for effects over everybody.</param>
    public void Init(LessonProductionType type, SceneObject frontmostContent)
    {
        var list = type switch
        {
            LessonProductionType.ProductionC => highModeEffectList,
            LessonProductionType.ProductionB => normalModeEffectList,
            LessonProductionType.ProductionA => lowModeEffectList,
            _ => [],
        };
        if (list.Length == 0)
            return;
        var (drawn, wanted) = (LessonModel.Instance.AnimationRandom.Range(0, list.Length), LessonModel.Instance.DebugLessonProductionNumber);
        var chosen = list[wanted < 0 ? drawn : Math.Min(wanted, list.Length - 1)];
        effects.Add(chosen.EffectObj.Make(chosen.EffectOrder switch
        {
            EffectOrder.Frontmost => frontmostContent,
            EffectOrder.Back => backEffectContent,
            _ => frontEffectContent,
        }));
    }

    public void Play()
    {
        foreach (var effect in effects)
            if (effect.Get<Animator>() is var animator && animator.Exists())
                animator.Trigger("Play");
    }

    protected override void Destroyed() => effects.ForEach(static effect => effect.Destroy());
}
