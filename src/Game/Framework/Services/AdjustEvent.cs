/// <summary>A milestone as the attribution service is told of it.</summary>
public sealed record AdjustEvent(string Token)
{
    public (double Amount, string Currency)? Revenue { get; init; }
    public string TransactionId { get; init; } = "";
    public IReadOnlyDictionary<string, string> CallbackParameters { get; init; } = new Dictionary<string, string>();
}
