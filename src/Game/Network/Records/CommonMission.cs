/*
 * Declares the wire record of a mission; the generated reader takes its public field names and
 * order as keys, so renaming or moving one changes the format.
 */
namespace Quill.Network;

[Wire]
static partial class CommonMission
{
    partial class MissionData
    {
        public int id;
        public string name, description;
        public long limit_at;
        public int progress, progress_max;
        public Common.ItemData reward_item;
        public int has_degree; // 1: a title comes with the reward
        public int link_type;
        public string link_location;
        public int event_id;
        public Common.BannerData event_banner;
    }
}
