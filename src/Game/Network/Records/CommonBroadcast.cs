namespace Quill.Network;

[Wire]
static partial class CommonBroadcast
{
    /// <summary>The broadcast of one day of its event.</summary>
    partial class BroadcastData
    {
        public int day_count; // from 1
        public int part_count;
        public int[] heroine_id_list;
        public int duration; // seconds
        public int good_count; // thousands
        public int broadcast_status;
        public bool is_new;
        public long start_at, end_at;
    }
}
