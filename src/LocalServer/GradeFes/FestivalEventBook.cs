using Engine;

namespace LocalServer;

/// <summary>How far a player is in the event of the festival.</summary>
[SavedAs("FestivalEvent")]
public sealed class FestivalEventBook
{
    public long end; // of the event that all this belongs to, in Unix seconds; 0 for none yet
    public List<int> requests = []; // that the player has
    public List<int> achieved = []; // and has fulfilled
    public int best; // points of one recording, for the borders
    public int points; // of all recordings, for the level
    public int missions; // so many are done
    public List<Common.ItemData> news = []; // rewards for missions, until the player has heard of them
    public bool is_told; // the news are on the player's screen

    /// <summary>The player has gone on from the event's screen, and so has heard the news there.</summary>
    internal void GoOn()
    {
        if (is_told)
            (news, is_told) = ([], false);
    }
}
