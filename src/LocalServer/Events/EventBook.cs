using Engine;

namespace LocalServer;

/// <summary>How far a player is in the events that they have seen. Points, coins and tickets lie in their purse.</summary>
[SavedAs("EventBook")]
public sealed class EventBook
{
    public List<Part> parts = [];
    public List<long> met = []; // when the outings began on which the player has found somebody

    /// <summary>An event, this year's time.</summary>
    public sealed class Part
    {
        public int held; // the event
        public long start, end; // in Unix seconds
        public bool is_seen; // in the list of events
        public bool is_ranked; // what the player's place brought has been given

        public int reached; // points that have been rewarded
        public int spent, told; // stamina, and how much the player knows of
        public bool is_recording_open;
        public long added_until; // one more recording is open
        public int box = 1;
        public int[] drawn = []; // of each kind in the box
    }
}
