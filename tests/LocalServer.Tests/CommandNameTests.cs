/*
 * Checks that the command names written in some of the server's source files belong to commands
 * that the server knows. The names are read from the source text by a pattern and then sent to a
 * real server by a logged-in player.
 */
using System.Text.RegularExpressions;
using BRIO;
using ContentBuilder.Master;
using Xunit;

namespace LocalServer.Tests;

public sealed class CommandNameTests
{
    private static readonly string Root = Path.Combine(AppContext.BaseDirectory, "../../../../..");

    /// <summary>Missions, careers and the history of gems follow commands by their names. One that no handler has would never count.</summary>
    [Theory]
    [InlineData("Rewards/Deed.cs")]
    [InlineData("Friends/Career.cs")]
    [InlineData("Shop/GemDiary.cs")]
    public async Task Each_command_that_is_noted_exists(string file)
    {
        // Finds quoted names with a slash, such as "deck/lesson_rename", but not a single word
        // like "home". The assertion below keeps the test from passing when the pattern finds
        // nothing.
        var names = Regex.Matches(File.ReadAllText(Path.Combine(Root, "src/LocalServer", file)), "\"([a-z]+/[a-z_]+)\"").Select(static name => name.Groups[1].Value).Distinct().ToList();
        Assert.NotEmpty(names);
        using var server = new GameServer();
        var client = new BareClient(server.Open(new WorldOptions { Master = MasterTables.Build(Path.Combine(Root, "content")).Assets, Log = static _ => { } }));
        await client.Begin();
        // The commands are sent without their fields, so many may be refused. Only NotBuilt counts
        // as a failure, as it is the answer for a name without a handler.
        foreach (var name in names)
            Assert.True((await client.Send(name)).Result != Refusal.NotBuilt, $"No handler has the name {name}");
    }
}
