namespace Quill.Network;

[Wire]
static partial class CommonHousing
{
    /// <summary>Equipment that produces items until its store is full.</summary>
    partial class EquipmentData
    {
        public int id, level;
        public long production_complete_at; // full
        public int production_cycle; // seconds for one unit
        public int production_count; // ready when the answer was made
        public int production_max, reward_rank;
        public NextLevelInfoData next_level_info; // level 0: this is the last

        partial class NextLevelInfoData
        {
            public int level, need_rank, need_coin, production_cycle, production_max, reward_rank;
        }
    }
}
