using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Plays the timeline of a turn: its beginning, some of its middle parts by chance, and its end.</summary>
public sealed class LessonActionTurnAnimation : Component
{
    private const string StartLabel = "Start";
    private const string EndLabel = "End";

    [Authored] private TimelineJumpController jumpController;

    private LessonActionSceneModel model = null!;
    private LessonActionTurnAnimationAsset asset = null!;
    private int jumpsLeft;

    [Authored] public TimelinePlayer Director { get; private set; }

    public void Init(LessonActionSceneModel model, LessonActionTurnAnimationAsset asset)
    {
        (this.model, this.asset) = (model, asset);
        jumpController.onProcessJump = JumpLabel;
    }

    public void SetTimelineAnimation(LessonActionPlayModel playModel)
    {
        var turn = asset.Find(playModel.StageModel.NowTurnModel.Category);
        var isExtra = playModel is { LessonMode: LessonMode.Training, ModeType: ModeType.High };
        (Director.Timeline, Director.Time) = (isExtra && turn.ExtraTimelineAsset is { } extra ? extra : turn.TimelineAsset, 0);
        jumpsLeft = turn.LabelJumpCount;
    }

    /// <summary>Lets the timeline move the stage set.</summary>
    public void BindingBackground(Animator? background)
    {
        if (Director.Timeline?.Find("BG")?.Find("BGAnimation") is { } track)
            Director.Bind(track, background);
    }

    /// <summary>Ends with the timeline, at the latest when the player leaves.</summary>
    public Task Play()
    {
        var end = new TaskCompletionSource();
        Director.Stopped.Take(1).Subscribe(end, static (_, end) => end.TrySetResult()).AddTo(this);
        Director.Play();
        return end.Task;
    }

    /// <summary>Where to go on after a part of the timeline.</summary>
    public string JumpLabel(string nowLabel)
    {
        if (nowLabel == EndLabel || Director.Timeline?.Find("Jump Track") is not JumpTrack track)
            return "";
        string[] labels = [.. track.lavelList.Where(static label => label is not (StartLabel or EndLabel))];
        if (jumpsLeft == 0 || labels.Length == 0)
            return EndLabel;
        jumpsLeft--;
        return labels[model.AnimationRandom.Range(0, labels.Length)];
    }
}
