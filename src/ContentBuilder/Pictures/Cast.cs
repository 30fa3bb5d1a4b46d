/*
 * Gives the picture code its character models and a hash of the descriptions behind them. Both are
 * worked out when first asked for and then kept, so a hash once taken no longer follows changes in
 * the folder.
 */
using System.Collections.Concurrent;
using System.Security.Cryptography;
using ContentBuilder.Heroines;
using Engine;

namespace ContentBuilder.Pictures;

/// <summary>The heroines as they stand in pictures, each built once for each of her costumes.</summary>
internal sealed class Cast(string folder)
{
    private readonly Lazy<Dictionary<int, Heroine>> heroines = new(() => new Studio(folder).Heroines().ToDictionary(static heroine => heroine.Id));
    private readonly ConcurrentDictionary<(int, int), Lazy<CharacterModel>> models = new();
    private readonly ConcurrentDictionary<string, byte[]> stamps = new();

    public CharacterModel Model(int id, int costume)
    {
        // A FormatException, because Painter.DrawAll catches that kind and adds the place of the
        // element that asked.
        if (!heroines.Value.TryGetValue(id, out var heroine) || !heroine.Costumes.Contains(costume))
            throw new FormatException($"no heroine {id} in costume {costume}");
        // GetOrAdd may run its factory on several threads at once; the Lazy lets one of them build
        // while the others wait.
        return models.GetOrAdd((id, costume), _ => new(() => heroine.Build(costume, extras: "grips"))).Value;
    }

    /// <summary>Changes with her description and with what all heroines share.</summary>
    public byte[] Stamp(string id) =>
        stamps.GetOrAdd(id, _ => SHA256.HashData([.. Shared(), .. File.ReadAllBytes(Path.Combine(folder, $"{int.Parse(id):000}.xml"))]));

    /// <summary>
    /// Sorted by path, since the order of enumeration is not fixed and would change the hash.
    /// </summary>
    private byte[] Shared() => stamps.GetOrAdd("", _ => SHA256.HashData([.. Directory.EnumerateFiles(folder, "*.xml", SearchOption.AllDirectories)
        .Where(static file => !char.IsDigit(Path.GetFileName(file)[0])).Order(StringComparer.Ordinal).SelectMany(File.ReadAllBytes)]));
}
