/*
 * Puts a small overlay with frame rate and memory over the game, one copy at a time. Create
 * requests the template and places a copy when it arrives; Release undoes this. The run-local
 * statics hold the copy, the request and its subscription between the two calls.
 */
using Quill;

namespace BRIO;

/// <summary>Frames a second and memory, in a corner of the running game.</summary>
public sealed class DebugProfiler : Component
{
    public const string AssetBundleName = "debug/debugprofiler";

    private const int MemoryInterval = 90;
    private const int TextInterval = 15;

    private static readonly RunLocal<DebugProfiler?> Live = new();
    private static readonly RunLocal<PrefabRequestCommand<DebugProfiler>?> Template = new();
    private static readonly RunLocal<IDisposable?> Loading = new();

    [Authored] private Label infoText;

    private readonly FrameRate rate = new();
    private readonly MemoryInfo memory = new();
    private int frame;

    public static bool IsShowing => Live.Value.Exists();

    public static void Create()
    {
        if (!QuillDebug.IsActiveLog || IsShowing)
            return;
        // Drops a request that is still under way, so two quick calls don't end in two copies.
        Loading.Value?.Dispose();
        Template.Value?.Release(false);
        Template.Value = new PrefabRequestCommand<DebugProfiler>(AssetBundleName);
        Loading.Value = Template.Value.RequestAsObservable().Subscribe(static template =>
        {
            Live.Value = template.Copy();
            Run.Scenes.Keep(Live.Value.Object);
        }, static end =>
        {
            if (end.IsFailure)
                Run.Log.Exception(end.Exception);
        });
    }

    public static void Release()
    {
        if (!IsShowing)
            return;
        // A live copy means that Create has filled all three statics, so none of them is null
        // here.
        Live.Value!.Object.Destroy();
        Template.Value!.Release(false);
        Loading.Value!.Dispose();
    }

    protected override void Updated()
    {
        rate.Count();
        // The counter goes up only in the second check, so both see the same number. Frame 0 meets
        // both, and as 90 is a multiple of 15, new memory figures are shown in the frame that
        // reads them.
        if (frame % MemoryInterval == 0)
            memory.UpdateMemoryInfo();
        if (frame++ % TextInterval == 0)
            infoText.Text = $"FPS: {rate.PerSecond:F2}\nUsed Memory(MB): {memory.UsedMemoryMB:0}";
    }
}

/// <summary>Counts frames and measures them twice a second.</summary>
public sealed class FrameRate
{
    private const float Interval = 0.5f;

    private int frameCount;
    private float prevTime = Run.Clock.RealTime;

    public float PerSecond { get; private set; }

    /// <summary>To be called in each frame; answers whether there is a new measurement.</summary>
    public bool Count()
    {
        frameCount++;
        var elapsed = Run.Clock.RealTime - prevTime;
        // Dividing by the time that really passed keeps the rate right when the interval
        // overshoots: 26 frames in 0.52 seconds give 50.
        if (elapsed < Interval)
            return false;
        (PerSecond, frameCount, prevTime) = (frameCount / elapsed, 0, Run.Clock.RealTime);
        return true;
    }
}
