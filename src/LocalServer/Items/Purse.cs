namespace LocalServer;

/// <summary>What a player can spend.</summary>
public sealed class Purse
{
    public int currency, friend_point, charge_gem, free_gem;
    public List<Common.ItemData> items = [];
    public Common.StaminaData[] staminas = [Stamina.New(StaminaKind.Lesson), Stamina.New(StaminaKind.Recording)];

    public Common.StaminaData[] StaminasAt(long now) => [.. staminas.Select(stamina => Stamina.At(stamina, now))];
}
