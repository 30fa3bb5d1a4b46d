namespace LocalServer;

public enum StaminaKind { Lesson = 1, Recording = 2 }

/// <summary>Stamina comes back by itself, a point at a time; what items gave beyond the maximum stays.</summary>
internal static class Stamina
{
    private const long SecondsOfDay = 24 * 3600;

    public static int MaxOf(StaminaKind kind) => kind == StaminaKind.Lesson ? 100 : 5;

    public static Common.StaminaData New(StaminaKind kind) => new() { type = (int)kind, current = MaxOf(kind), max = MaxOf(kind) };

    /// <summary>Takes points off. They come back with time, from now on.</summary>
    public static Common.StaminaData Spend(Common.StaminaData stamina, int amount, long now)
    {
        var left = stamina.current - amount;
        var (begin, missing) = (stamina.current < stamina.max ? stamina.recovery_at : now, Math.Min(amount, stamina.max - left));
        return new()
        {
            type = stamina.type,
            current = left,
            max = stamina.max,
            recovery_at = left >= stamina.max ? 0 : begin + (long)missing * SecondsOf(stamina),
            recovery_count = stamina.recovery_count,
            recovery_reset_at = stamina.recovery_reset_at,
        };
    }

    /// <summary>Adds points. A gauge that refills by itself is full so much sooner.</summary>
    public static Common.StaminaData Add(Common.StaminaData stamina, int points) => new()
    {
        type = stamina.type, current = stamina.current + points, max = stamina.max,
        recovery_at = stamina.current + points >= stamina.max ? 0 : stamina.recovery_at - (long)points * SecondsOf(stamina),
        recovery_count = stamina.recovery_count, recovery_reset_at = stamina.recovery_reset_at,
    };

    private static int SecondsOf(Common.StaminaData stamina) => ServerMaster.Values.stamina_list[stamina.type - 1].recovery_seconds;

    /// <summary>The record as it stands at a time. A clock that was put back takes nothing away, and no prices of a day to come stay.</summary>
    public static Common.StaminaData At(Common.StaminaData stamina, long now)
    {
        var (missing, seconds, isAhead) = (Math.Max(0, stamina.max - stamina.current), SecondsOf(stamina), stamina.recovery_reset_at > now + SecondsOfDay);
        if (missing == 0 && !isAhead)
            return stamina;
        var left = Math.Clamp(stamina.recovery_at - now, 0, missing * (long)seconds);
        return new()
        {
            type = stamina.type,
            current = stamina.current + (int)((missing * (long)seconds - left) / seconds),
            max = stamina.max,
            recovery_at = Math.Min(stamina.recovery_at, now + left),
            recovery_count = isAhead ? 0 : stamina.recovery_count,
            recovery_reset_at = isAhead ? 0 : stamina.recovery_reset_at,
        };
    }
}
