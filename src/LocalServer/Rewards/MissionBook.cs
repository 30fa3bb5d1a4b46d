using Engine;
using BRIO;

namespace LocalServer;

/// <summary>The deeds of a player for the missions of each kind, and which rewards they have had.</summary>
[SavedAs("MissionBook")]
public sealed class MissionBook
{
    public List<Page> pages = [];
    public List<Reward> rewards = [];
    public List<int> unseen = []; // missions for beginners whose rewards the player has yet to see
    public List<int> news = []; // missions that were done, and of which the player has yet to hear
    public long daily_complete_at; // the last reward of a day was taken

    /// <summary>The progress in one kind of missions, or those of an event, until they begin anew.</summary>
    public sealed class Page
    {
        public int kind, held;
        public long end; // 0 for never
        public int[] done = []; // by the number of the deed
        public List<int> received = [];

        public int Done(Deed deed) => (int)deed < done.Length ? done[(int)deed] : 0;

        public void Add(Deed deed, int times)
        {
            if ((int)deed >= done.Length)
                Array.Resize(ref done, (int)deed + 1);
            done[(int)deed] = (int)Math.Min(int.MaxValue, done[(int)deed] + (long)times);
        }
    }

    public sealed class Reward
    {
        public int mission;
        public long at;
    }
}
