using Engine;

namespace LocalServer;

/// <summary>The scores of a player at the festival.</summary>
[SavedAs("GradeFes")]
public sealed class FestivalBook
{
    public Entry now = new(), last = new(); // the season that the player recorded in, and the one before
    public int best_grade = 1; // to reach a grade is rewarded once
    public Api.Gradefes.Answer.ResultData result = new(); // of a season that the player has yet to hear of
    public bool is_told; // the result is on the player's screen

    /// <summary>The player has gone on from the festival's screen, and so has heard the result there.</summary>
    internal void GoOn()
    {
        if (is_told)
            (result, is_told) = (new(), false);
    }

    /// <summary>The score of a player in a season that is still known, as long as that was in this grade.</summary>
    internal int ScoreIn(Season season, int grade) =>
        Array.Find([now, last], entry => (entry.season, entry.grade) == (season.Id, grade))?.score ?? 0;

    /// <summary>A season; number 0 for none.</summary>
    public sealed class Entry
    {
        public int season, grade;
        public int score; // the best recording
        public int rank; // and how well that was
        public bool has_reward; // that of rank S comes once
    }
}
