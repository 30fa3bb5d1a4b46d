/*
 * Fills the tables Heroine and HeroineCostume from markup files. AddTo collects the shared
 * costumes first, then Add writes a row for each heroine and one for each costume she can wear.
 * Mistakes are gathered in the source instead of thrown, so one bad file doesn't hide those in
 * others.
 */
using System.Globalization;
using Engine;

namespace ContentBuilder.Master;

/// <summary>Rows of the tables about heroines, out of the files in which they are drawn.</summary>
internal static class HeroineRows
{
    /// <summary>The last day of each sign, by month.</summary>
    private static readonly (int LastDay, string Sign)[] Zodiac =
    [
        (19, "やぎ座"), (18, "みずがめ座"), (20, "うお座"), (19, "おひつじ座"), (20, "おうし座"), (21, "ふたご座"),
        (22, "かに座"), (22, "しし座"), (22, "おとめ座"), (23, "てんびん座"), (22, "さそり座"), (21, "いて座"),
    ];

    public static void AddTo(TableSource source, string folder)
    {
        source.Tables["Heroine"] = [];
        source.Tables["HeroineCostume"] = [];
        // The list is gone through again for each heroine. Without ToList the files would be read
        // each time, and their mistakes reported again.
        var shared = Read(source, folder, "Parts/*.xml").SelectMany(static file => file.Children).Where(static part => part.Tag == "costume").ToList();
        // Files with longer names, such as Motions.xml, don't match this pattern.
        foreach (var heroine in Read(source, folder, "???.xml"))
            Add(source, heroine, shared);
    }

    /// <summary>
    /// Runs only as the caller goes through it. A folder that isn't there gives no files and no
    /// mistake.
    /// </summary>
    private static IEnumerable<Markup> Read(TableSource source, string folder, string pattern)
    {
        var place = Path.Combine(folder, Path.GetDirectoryName(pattern)!);
        string[] files = Directory.Exists(place) ? Directory.GetFiles(place, Path.GetFileName(pattern)) : [];
        // The file system promises no order; sorting keeps the rows in the same order everywhere.
        foreach (var file in files.Order(StringComparer.Ordinal))
        {
            // Declared outside because C# allows no yield return inside a try that has a catch.
            Markup markup;
            try
            {
                markup = Markup.Read(File.ReadAllText(file), $"content/Heroines/{Path.GetRelativePath(folder, file)}");
            }
            catch (MarkupException e)
            {
                source.Mistakes.AddRange(e.Mistakes);
                continue;
            }
            yield return markup;
        }
    }

    private static void Add(TableSource source, Markup heroine, List<Markup> shared)
    {
        // Without a readable birthday she gets no row at all, and none for her costumes either.
        if (heroine.Children.FirstOrDefault(static part => part.Tag == "profile") is not { } profile
            || !DateTime.TryParseExact(profile["birthday"], "MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var birthday))
        {
            source.Mistakes.Add(new Mistake(heroine.File, heroine.Line, "needs a profile with a birthday like 04-12"));
            return;
        }
        source.Tables["Heroine"].Add(Row(heroine, new()
        {
            ["id"] = heroine["id"], ["unitId"] = heroine["unit"], ["isNpc"] = heroine["unit"] is null ? "yes" : null,
            ["firstName"] = heroine["family"], ["firstNameReading"] = heroine["familyReading"],
            ["lastName"] = heroine["given"], ["lastNameReading"] = heroine["givenReading"],
            ["age"] = heroine["age"] + "歳", ["height"] = heroine["height"], ["imageColor"] = heroine["colour"],
            ["birthMonth"] = $"{birthday.Month}", ["birthDay"] = $"{birthday.Day}", ["zodiacSign"] = SignOf(birthday),
            ["bloodType"] = profile["blood"] + "型", ["birthplace"] = profile["birthplace"], ["hobby"] = profile["hobby"],
            ["favorite"] = profile["likes"], ["unFavorite"] = profile["dislikes"],
        }));
        // A costume without a unit fits every unit, but a heroine without one gets no shared
        // costumes.
        var hers = shared.Where(costume => heroine["unit"] is { } unit && (costume["unit"] ?? unit) == unit);
        // Her own costumes count only if they have a name. The id is written as a formula: heroine
        // 12 and costume 3 give 1203, which stays unique while costume numbers are below 100.
        foreach (var costume in heroine.Children.Where(static part => part.Tag == "costume" && part["name"] is not null).Concat(hers))
            source.Tables["HeroineCostume"].Add(Row(costume, new()
            {
                ["heroineId"] = heroine["id"], ["costumeId"] = costume["id"], ["name"] = costume["name"], ["id"] = "=100 * heroineId + costumeId",
            }));
    }

    /// <summary>
    /// Keeps the place in the markup, so that a mistake in the row can be traced to it. A missing
    /// value becomes "-".
    /// </summary>
    private static SourceRow Row(Markup place, Dictionary<string, string?> cells) =>
        new(place.File, place.Line, cells.ToDictionary(static cell => cell.Key, static cell => cell.Value ?? "-"));

    /// <summary>
    /// Months count from 1 and the array from 0, so day.Month is already the index of the next
    /// sign: January 19 gives entry 0, January 20 entry 1, and December 22 wraps round to 0.
    /// </summary>
    private static string SignOf(DateTime day) =>
        Zodiac[day.Day <= Zodiac[day.Month - 1].LastDay ? day.Month - 1 : day.Month % 12].Sign;
}
