namespace BRIO;

/// <summary>A script for developers, called by its asset's name. Each line is a command.</summary>
public sealed class DebugCommandData : DataAsset
{
    private static readonly char[] LineEnds = ['\n', '\r'];

    [Authored] private string category = "";
    [Authored] private string description = "";
    [Authored] private bool enableButton = true;

    /// <summary>Scripts that expect arguments are called by others only.</summary>
    [Authored] private int argCount;
    [Authored] private string command = "";
    [Authored] private int loopCount;
    [Authored] private string loopCommand = "";

    public string Category => category.Length > 0 ? category : "その他";
    public string Description => description;
    public bool HasButton => enableButton && argCount == 0;

    /// <summary>The body, and after it the loop's, as often as that is repeated.</summary>
    private string Text => command + string.Concat(Enumerable.Repeat("\n" + loopCommand, loopCount));

    public string[] CommandList => Text.Split(LineEnds, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
}
