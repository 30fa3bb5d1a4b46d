/*
 * Flattens an event into a token with named text details and passes it to the platform's
 * statistics, provided Initialize has found a production or sandbox build.
 */
using Quill;

/// <summary>Reports milestones to the attribution service, from builds for players and their rehearsals.</summary>
public sealed class AdjustManager : SingletonClass<AdjustManager>
{
    /// <summary>
    /// False until Initialize has run; events tracked before that are dropped, not kept for later.
    /// </summary>
    private bool isStarted;

    public void Initialize() => isStarted = BasicConfig.Instance is { IsProduction: true } or { IsSandBox: true };

    public void TrackEvent(AdjustEvent? milestone)
    {
        if (!isStarted || milestone is null)
            return;
        IEnumerable<(string, string)> details = milestone.CallbackParameters.Select(static entry => (entry.Key, entry.Value));
        // Matches only when there is revenue. The invariant format writes 1.5 USD with a point in
        // every locale.
        if (milestone.Revenue is var (amount, currency))
            details = details.Append(("revenue", FormattableString.Invariant($"{amount} {currency}")));
        if (milestone.TransactionId.Length > 0)
            details = details.Append(("transaction", milestone.TransactionId));
        Run.Platform.Statistics.Event(milestone.Token, details);
    }

    public void TrackEvent(AdjustEvent?[] milestones)
    {
        foreach (var milestone in milestones)
            TrackEvent(milestone);
    }
}
