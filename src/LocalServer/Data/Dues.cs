namespace LocalServer;

/// <summary>What time brings to a player: the ends of events and seasons with all that they owe, and a new day's beginnings.</summary>
internal static class Dues
{
    /// <summary>
    /// Settles what has become due since the player's last command, once, however long they were away. Every command that may
    /// change something begins with it. What only looks tells of the player as they were.
    /// </summary>
    public static void Settle(Call call)
    {
        // The presents of each come into the box in this order.
        Fair.Settle(call);
        new Festival(call).Settle();
        FestivalEvent.Settle(call);
        LiveShow.Settle(call);
        Slope.Settle(call);
        new Missions(call).Settle();
    }
}
