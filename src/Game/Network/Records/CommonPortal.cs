namespace Quill.Network;

[Wire]
static partial class CommonPortal
{
    /// <summary>The background chosen for a screen, with its look at each time of day. Manager 0 is none.</summary>
    partial class BackgroundDetailData
    {
        public int manager_id, background_id, noon_subtype_id, evening_subtype_id, night_subtype_id;
    }

    partial class BondsRewardData
    {
        public int achieve_level;
        public Common.ItemData item;
    }
}
