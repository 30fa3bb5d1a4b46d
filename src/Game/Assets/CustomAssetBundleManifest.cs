/*
 * Maps bundle names to what each bundle needs, its hash, its size and a platform flag, and turns
 * that map into a gzip file and back. The constructor that takes bytes and Save mirror each other:
 * a count, then names, dependency counts, dependency positions, hashes, sizes and flags, each as a
 * whole column. A change to one needs the same change in the other. Lookups and the walk in
 * GetAllDependencies work on the map alone.
 */
using System.IO.Compression;

namespace Quill.AssetBundle;

/// <summary>The catalogue of all bundles. Its names are in small letters and are found in any.</summary>
public sealed class CustomAssetBundleManifest
{
    public sealed record Info(string[] Dependencies, BundleHash Hash, long FileSize, bool ByPlatform);

    private readonly Dictionary<string, Info> infoDic = new(StringComparer.OrdinalIgnoreCase);

    public CustomAssetBundleManifest() { }

    /// <summary>Reads a catalogue file. A damaged one throws.</summary>
    public CustomAssetBundleManifest(byte[] data)
    {
        using var reader = new BinaryReader(new GZipStream(new MemoryStream(data), CompressionMode.Decompress));
        var names = Column(reader.ReadInt32(), reader.ReadString);
        var counts = Column(names.Length, reader.ReadInt32);
        // Dependencies are stored as positions in the name column: with the names a, b, c, the
        // numbers 2 and 0 mean c and a. A position outside the column throws.
        var dependencies = Array.ConvertAll(counts, count => Column(count, () => names[reader.ReadInt32()]));
        var hashes = Column(names.Length, () => BundleHash.TryParse(reader.ReadString(), out var hash) ? hash : throw new InvalidDataException("No hash"));
        var sizes = Column(names.Length, reader.ReadInt64);
        var flags = Column(names.Length, reader.ReadBoolean);
        for (var i = 0; i < names.Length; i++)
            infoDic.Add(names[i], new Info(dependencies[i], hashes[i], sizes[i], flags[i]));
    }

    public Info? Find(string bundleName) => infoDic.GetValueOrDefault(bundleName);

    /// <summary>All that a bundle needs, however far down the line, each once and after what it needs itself.</summary>
    public string[] GetAllDependencies(string bundleName)
    {
        // The bundle itself counts as entered, so a circle that leads back to it neither runs
        // forever nor lists it.
        var (entered, found) = (new HashSet<string>(StringComparer.OrdinalIgnoreCase) { bundleName }, new List<string>());
        Visit(bundleName);
        return [.. found];

        void Visit(string name)
        {
            foreach (var need in Find(name)?.Dependencies ?? [])
                if (entered.Add(need))
                {
                    // What a need requires goes in before it: if a needs b and b needs c, the
                    // result for a is c, b.
                    Visit(need);
                    found.Add(need);
                }
        }
    }

    public string[] GetAllAssetBundles() => [.. infoDic.Keys];

    public void Add(string bundleName, string[] dependencies, BundleHash hash, long fileSize, bool byPlatform) =>
        infoDic.Add(bundleName, new Info(dependencies, hash, fileSize, byPlatform));

    /// <summary>The catalogue as a file, column by column.</summary>
    public byte[] Save()
    {
        var file = new MemoryStream();
        using (var writer = new BinaryWriter(new GZipStream(file, CompressionLevel.Optimal)))
        {
            // Keys and Values run in the same order, so a name's place here is its row in each
            // column. A dependency that is not in the catalogue itself throws when its place is
            // looked up.
            var places = infoDic.Keys.Select(static (name, place) => (name, place)).ToDictionary(StringComparer.OrdinalIgnoreCase);
            Info[] all = [.. infoDic.Values];
            writer.Write(all.Length);
            Array.ForEach([.. infoDic.Keys], writer.Write);
            Array.ForEach(all, info => writer.Write(info.Dependencies.Length));
            Array.ForEach(all, info => Array.ForEach(info.Dependencies, need => writer.Write(places[need])));
            Array.ForEach(all, info => writer.Write(info.Hash.ToString()));
            Array.ForEach(all, info => writer.Write(info.FileSize));
            Array.ForEach(all, info => writer.Write(info.ByPlatform));
        }
        // Only after the writer is disposed, for until then the end of the compressed data is not
        // written.
        return file.ToArray();
    }

    private static T[] Column<T>(int count, Func<T> read)
    {
        // A damaged count must not take all memory before the file ends.
        var column = new List<T>();
        for (var i = 0; i < count; i++)
            column.Add(read());
        // A negative count skips the loop and is refused here. One that is too large has already
        // ended in the reader's exception.
        return count < 0 ? throw new InvalidDataException("A negative count") : [.. column];
    }
}
