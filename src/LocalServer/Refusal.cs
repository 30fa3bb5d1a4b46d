namespace LocalServer;

/// <summary>A command that is answered with an error. Whatever it changed so far is undone, unless it says otherwise.</summary>
/// <param name="id">Its hundred thousands say how the client takes it; 3 hands it to the screen that asked.</param>
/// <param name="message">The message for the player.</param>
public sealed class Refusal(int id, string message) : Exception(message)
{
    public const int Damaged = 200001;
    public const int TooLarge = 200002;
    public const int NotBuilt = 390001;
    public const int Failed = 390002;
    public const int BadInput = 390003;
    public const int NoDebug = 390004;
    public const int NoSession = 800001;
    public const int NoAccount = 900002;

    /// <summary>A refusal with a code that screens can tell apart.</summary>
    public Refusal(NetworkResultCode code, string message) : this((int)code, message) { }

    public int Id => id;

    /// <summary>Whether the changes of the command are kept, as the count of wrong passwords must be.</summary>
    public bool KeepsChanges { get; init; }
}
