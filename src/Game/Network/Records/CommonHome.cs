namespace Quill.Network;

[Wire]
static partial class CommonHome
{
    /// <summary>The gift of this login.</summary>
    partial class GetInfoData
    {
        public int bonus_index; // its place in the list of bonuses, from 1
        public Common.ItemData bonus_item;
    }
}
