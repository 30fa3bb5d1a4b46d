/*
 * Builds the instruments from recipe lines, where the line's word picks the kind, the next one
 * names it and the others are settings.
 */
namespace ContentBuilder.Sound;

/// <summary>All instruments, by the names under which recipes ask for them.</summary>
internal static class Band
{
    public static Dictionary<string, Instrument> Read(List<RecipeLine> lines)
    {
        var band = new Dictionary<string, Instrument>();
        foreach (var line in lines)
        {
            if (line.Words is not [var name, .. var settings])
                throw line.Wrong("an instrument needs a name");
            // Fill receives a new instrument and its settings; a name that comes twice keeps the
            // later one.
            band[name] = line.Fill<Instrument>(line.Word switch
            {
                "struck" => new Struck(),
                "plucked" => new Plucked(),
                "held" => new Held(),
                "drum" => new Drum(),
                _ => throw line.Wrong($"'{line.Word}' is no kind of instrument"),
            }, settings);
        }
        return band;
    }
}
