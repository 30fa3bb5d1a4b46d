/*
 * Gives derived tests a fresh Run and gathers the text of its log lines in Log. The run is made by
 * a field initializer, so it stands before the constructor hooks its printer and before a derived
 * constructor calls Configure.
 */
using Engine;

namespace Game.Tests.Framework;

/// <summary>A stepped run with a build configuration, and what it logs.</summary>
public abstract class FrameworkTest : IDisposable
{
    protected const string Key = "0123456789abcdef and more";

    protected Run Run { get; } = new();
    protected List<string> Log { get; } = [];

    protected FrameworkTest() => Run.Log.Printer = line => Log.Add(line.Text);

    /// <summary>
    /// Adds the configuration asset to the assets of the current run, so a test that opens another
    /// run has to call it again there.
    /// </summary>
    protected static void Configure(string attributes) =>
        Run.Assets.Add("Config/Quill.Basic.Config", Markup.Read($"""<asset class="Quill.BasicConfig" {attributes}/>""", "Config"));

    public void Dispose()
    {
        Run.Dispose();
        GC.SuppressFinalize(this);
    }
}
