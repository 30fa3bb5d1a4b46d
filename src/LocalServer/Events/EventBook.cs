namespace LocalServer;

/// <summary>How far a player is in the events that are on. Points, coins and tickets lie in their purse.</summary>
public sealed class EventBook
{
    public long end; // of the round, in Unix seconds
    public List<int> seen = []; // in the list of events
    public List<Part> parts = [];

    public sealed class Part
    {
        public int held; // the event
        public int reached; // points that have been rewarded
        public bool is_recording_open;
        public long added_until; // one more recording is open
        public int box = 1;
        public int[] drawn = []; // of each kind in the box
    }

    public Part Of(int held)
    {
        if (parts.Find(part => part.held == held) is not { } part)
            parts.Add(part = new Part { held = held });
        return part;
    }
}
