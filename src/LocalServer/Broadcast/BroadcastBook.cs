using Engine;

namespace LocalServer;

/// <summary>The live shows that a player has heard, and their likes, event by event.</summary>
[SavedAs("BroadcastBook")]
public sealed class BroadcastBook
{
    public List<Season> seasons = [];

    internal Season? Find(Round round) => seasons.Find(season => (season.held, season.start) == (round.Id, round.StartAt));

    /// <summary>An event with its evenings. When it comes again, it begins anew.</summary>
    public sealed class Season
    {
        public int held; // the event
        public long start; // in Unix seconds
        public bool has_visited;
        public int rewarded; // likes that have brought what they bring
        public List<int> manuals_read = [];
        public List<Night> nights = [];

        public int Likes => nights.Sum(static night => night.Likes);
        public int LikesFor(int heroine) => nights.Sum(night => night.likes.Find(like => like.heroine == heroine)?.points ?? 0);

        /// <summary>What the player did on an evening; nothing is kept of it until it is opened.</summary>
        public Night Find(int evening) => nights.Find(night => night.evening == evening) ?? new() { evening = evening };

        /// <summary>An evening, to be changed.</summary>
        public Night Open(int evening)
        {
            if (nights.Find(night => night.evening == evening) is not { } night)
                nights.Add(night = new Night { evening = evening });
            return night;
        }
    }

    public sealed class Night
    {
        public int evening;
        public bool is_heard; // to its end, at least once
        public bool is_open; // it was granted, and its likes have not come yet
        public List<Like> likes = [];
        public List<Loan> loans = [];

        public int Likes => likes.Sum(static like => like.points);

        /// <summary>How many of the stamps that the evening lends the player has thrown.</summary>
        public int ThrownOf(int stamp) => loans.Find(loan => loan.stamp == stamp)?.thrown ?? 0;

        public void Throw(int stamp, int count)
        {
            if (loans.Find(loan => loan.stamp == stamp) is not { } loan)
                loans.Add(loan = new Loan { stamp = stamp });
            loan.thrown += count;
        }

        public void AddLikes(int heroine, int points)
        {
            if (likes.Find(like => like.heroine == heroine) is not { } like)
                likes.Add(like = new Like { heroine = heroine });
            like.points += points;
        }
    }

    public sealed class Loan
    {
        public int stamp;
        public int thrown;
    }

    public sealed class Like
    {
        public int heroine; // 0 for all of them
        public int points;
    }
}
