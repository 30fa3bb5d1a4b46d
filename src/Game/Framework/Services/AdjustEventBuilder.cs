/// <summary>Puts an event together, call by call.</summary>
public sealed class AdjustEventBuilder(string eventToken)
{
    /// <summary>
    /// Build hands out a copy of this, so adding to the builder or clearing it later leaves events
    /// already built as they were.
    /// </summary>
    private readonly Dictionary<string, string> callbackParameters = [];
    private string eventToken = eventToken;
    private double amount;
    private string currency = "";
    private string transactionId = "";

    public AdjustEventBuilder SetEventToken(string token)
    {
        eventToken = token;
        return this;
    }

    /// <summary>
    /// Takes the values as they come, since only Build judges them: an amount of 0 or below, or an
    /// empty currency, gives an event without revenue.
    /// </summary>
    public AdjustEventBuilder SetRevenue(double amount, string currency)
    {
        (this.amount, this.currency) = (amount, currency);
        return this;
    }

    public AdjustEventBuilder SetTransactionId(string id)
    {
        transactionId = id;
        return this;
    }

    /// <summary>Of two values for one key the first stays.</summary>
    public AdjustEventBuilder AddCallbackParameter(IEnumerable<KeyValuePair<string, string>> parameters)
    {
        // With a=1 and then a=2 the 1 stays, a warning is logged, and the remaining pairs still go
        // in.
        foreach (var (key, value) in parameters)
            if (!callbackParameters.TryAdd(key, value))
                Run.Log.Warning($"key[{key}] is duplicated!!");
        return this;
    }

    public AdjustEventBuilder ClearCallbackParameter()
    {
        callbackParameters.Clear();
        return this;
    }

    /// <summary>
    /// Answers null when the token is empty, so callers have to expect that.
    /// </summary>
    public AdjustEvent? Build()
    {
        if (eventToken.Length > 0)
            return new AdjustEvent(eventToken)
            {
                Revenue = amount > 0 && currency.Length > 0 ? (amount, currency) : null,
                TransactionId = transactionId,
                CallbackParameters = new Dictionary<string, string>(callbackParameters),
            };
        Run.Log.Warning("EventTokenがありません!!");
        return null;
    }
}
