using Engine;
using BRIO;

namespace LocalServer;

/// <summary>The recordings of a player, and their ranks.</summary>
[SavedAs("RecordingBook")]
public sealed class RecordingBook
{
    public List<Stage> stages = [];
    public int boost_id;

    public sealed class Stage
    {
        public int recording_id, chapter_id, level;
        public int rank; // the best so far; 0 for never
        public int[] orders = []; // the best of each
        public bool has_reward; // that of rank S comes once

        public bool Is(RecordingStageMasterModel row) => (recording_id, chapter_id, level) == (Studio.NumberOf(row), row.ChapterId, (int)row.Level);
    }

    public Stage? Find(RecordingStageMasterModel row) => stages.Find(stage => stage.Is(row));

    public Stage Enter(RecordingStageMasterModel row, int orders)
    {
        if (Find(row) is not { } stage)
            stages.Add(stage = new() { recording_id = Studio.NumberOf(row), chapter_id = row.ChapterId, level = (int)row.Level });
        Array.Resize(ref stage.orders, orders);
        return stage;
    }
}
