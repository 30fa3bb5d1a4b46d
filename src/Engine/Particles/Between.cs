namespace Engine;

/// <summary>A number that is drawn anew each time, from one bound to the other. Written as one or two numbers.</summary>
public readonly record struct Between(float Low, float High)
{
    public static implicit operator Between(float always) => new(always, always);

    internal float Draw(SeededRandom random) => random.Range(Low, High);

    internal static Between? Read(string text) => ValueText.Numbers(text) switch
    {
        [var low, var high] => new Between(low, high),
        [var always] => new Between(always, always),
        _ => null,
    };
}
