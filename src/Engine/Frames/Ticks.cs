using R3;

namespace Engine;

/// <summary>
/// One phase of the frame: everything registered here gets one call a frame, until it answers that it is done.
/// Whatever registers during the phase has its first call in the next frame.
/// </summary>
public sealed class Ticks : FrameProvider
{
    private IFrameRunnerWorkItem?[] items = new IFrameRunnerWorkItem?[64];
    private int count;

    internal int Count => count;

    public override long GetFrameCount() => Run.Clock.Frame;

    public override void Register(IFrameRunnerWorkItem callback)
    {
        if (count == items.Length)
            Array.Resize(ref items, count * 2);
        items[count++] = callback;
    }

    internal void Step(long frame)
    {
        var end = count;
        var holes = 0;
        for (var i = 0; i < end; i++)
        {
            if (items[i] is { } item && MoveNext(item, frame))
                continue;
            items[i] = null;
            holes++;
        }
        if (holes > 0)
            Close(holes);
    }

    private static bool MoveNext(IFrameRunnerWorkItem item, long frame)
    {
        try
        {
            return item.MoveNext(frame);
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
            return false;
        }
    }

    private void Close(int holes)
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
            if (items[i] is { } item)
                items[kept++] = item;
        Array.Clear(items, kept, holes);
        count = kept;
    }
}
