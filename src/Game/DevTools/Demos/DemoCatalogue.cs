using System.Text.RegularExpressions;
using BRIO.Sound;

namespace BRIO;

/// <summary>Heroines, costumes and little figures for the demos, as the catalogues of this game list them.</summary>
internal static partial class DemoCatalogue
{
    // Models are listed without gaps.
    private const int MostCostumes = 24;

    /// <summary>The heroines and the teachers.</summary>
    public static readonly int[] Cast = [.. Enumerable.Range(1, 16), 101, 102, 103];

    /// <summary>The backgrounds, with the numbers of their variations.</summary>
    public static (int Id, int[] SubIds)[] Backgrounds =>
    [
        .. AssetManager.Instance.GetAllAssetBundles().Select(static name => BackgroundName().Match(name)).Where(static name => name.Success)
            .Select(static name => (Id: int.Parse(name.Groups[1].ValueSpan), Sub: int.Parse(name.Groups[2].ValueSpan)))
            .GroupBy(static one => one.Id, static one => one.Sub).OrderBy(static one => one.Key).Select(static one => (one.Key, one.Order().ToArray())),
    ];

    public static int[] Music =>
    [
        .. CriSoundManager.Instance.Manifest.ModelList.Select(static sheet => MusicName().Match(sheet.Name)).Where(static name => name.Success)
            .Select(static name => int.Parse(name.Groups[1].ValueSpan)).Order(),
    ];

    /// <summary>The costumes of a heroine in which there is a model or a little figure of her.</summary>
    public static int[] Costumes(ResourceType type, int heroine) =>
        [.. Enumerable.Range(1, MostCostumes).Where(costume => AssetManager.Instance.IsListed(ResourcePaths.Of(type, [heroine, costume])))];

    [GeneratedRegex(@"^backgrounds/background(\d{3})_(\d+)$", RegexOptions.IgnoreCase)]
    private static partial Regex BackgroundName();

    [GeneratedRegex(@"^bgm/BGM_(\d+)$", RegexOptions.IgnoreCase)]
    private static partial Regex MusicName();
}
