using System.IO.Compression;

namespace Engine;

/// <summary>
/// Assets packed into one file: a zip archive whose manifest says what is in it and which other bundles it needs.
/// Reading one touches no run, so it can be done beside the frame loop.
/// </summary>
public sealed class Bundle : IDisposable
{
    internal const string ManifestName = "bundle.xml";

    /// <summary>The ending of pictures in any format that can be decoded.</summary>
    internal const string PictureEnding = ".picture";

    private readonly List<Texture> textures = [];

    private Bundle() { }

    public required string Name { get; init; }

    /// <summary>All bundles that must be open before this one's assets can be built, however far down the line.</summary>
    public required IReadOnlyList<string> Needs { get; init; }

    /// <summary>
    /// An asset by its name, which is the last part of its path, whatever its case. Without a name, the one that the bundle is
    /// named after.
    /// </summary>
    public T? Find<T>(string name = "") where T : Asset
    {
        if (name.Length == 0)
            name = Asset.NameOf(Name);
        return All<T>().FirstOrDefault(asset => asset.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>The same where the type is not known to be an asset's.</summary>
    public Asset? Find(Type type, string name = "")
    {
        if (name.Length == 0)
            name = Asset.NameOf(Name);
        var named = Paths.Where(path => Asset.NameOf(path).Equals(name, StringComparison.OrdinalIgnoreCase));
        return named.Select(path => Run.Assets.Find(type, path)).FirstOrDefault(static asset => asset is not null);
    }

    /// <summary>All assets of this type.</summary>
    public IEnumerable<T> All<T>() where T : Asset => Paths.Select(static path => Run.Assets.Find<T>(path)).OfType<T>();

    /// <summary>Under which its assets are found.</summary>
    internal IEnumerable<string> Paths =>
        Assets.Select(static asset => asset.Path).Concat(Files.Select(static file => Engine.Assets.KeyOf(file.Path, file.Markup))).Distinct();

    internal List<(string Path, Asset Asset)> Assets { get; } = [];
    internal List<(string Path, Markup Markup)> Files { get; } = [];

    /// <summary>The name of the bundle in a file, whose own name has lost its capitals.</summary>
    public static string NameOf(string file)
    {
        using var archive = ZipFile.OpenRead(file);
        return Markup.Read(Text(archive, ManifestName), ManifestName)["name"]!;
    }

    /// <summary>The name of a packed bundle, and the names of those that it needs.</summary>
    public static (string Name, string[] Needs) HeadOf(byte[] packed)
    {
        using var archive = new ZipArchive(new MemoryStream(packed), ZipArchiveMode.Read);
        var manifest = Markup.Read(Text(archive, ManifestName), ManifestName);
        return (manifest["name"]!, (manifest["needs"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }

    /// <param name="stream">The file.</param>
    /// <param name="isAhead">Makes ready what would hold up the frame that first shows it. A stepped run has no frames to hold up.</param>
    public static Bundle Read(Stream stream, bool isAhead = false)
    {
        using var archive = new ZipArchive(stream, ZipArchiveMode.Read);
        var manifest = Markup.Read(Text(archive, ManifestName), ManifestName);
        var bundle = new Bundle
        {
            Name = manifest["name"] ?? throw new InvalidDataException("A bundle without a name"),
            Needs = (manifest["needs"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries),
        };
        foreach (var entry in manifest.Children)
        {
            var path = entry["path"]!;
            if (entry.Tag == "markup")
                bundle.Files.Add((path, PackedMarkup.Read(Entry(archive, path + ".xml"))));
            else if (entry.Tag == "sprite")
                bundle.Assets.Add((path, bundle.ReadSprite(archive, entry, path, isAhead)));
            else if (entry.Tag == "data")
                bundle.Assets.Add((path, ReadData(archive, entry, path)));
            else if (entry.Tag == "character")
                bundle.Assets.Add((path, ReadDrawn(archive, entry.Tag, path, CharacterFile.Read)));
            else if (entry.Tag == "skeleton")
                bundle.Assets.Add((path, ReadDrawn(archive, entry.Tag, path, SkeletonFile.Read)));
            else if (entry.Tag == "text")
                bundle.Assets.Add((path, new TextAsset { Name = Asset.NameOf(path), Text = Text(archive, path + ".txt") }));
        }
        return bundle;
    }

    private Sprite ReadSprite(ZipArchive archive, Markup entry, string path, bool isAhead)
    {
        var texture = PackedPictures.Read(Entry(archive, path + PictureEnding), isAhead);
        textures.Add(texture);
        return new Sprite(texture, (float)ValueText.Read(typeof(float), entry["density"] ?? "1")!)
        {
            Name = Asset.NameOf(path),
            Border = (Insets)ValueText.Read(typeof(Insets), entry["border"] ?? "0")!,
        };
    }

    private static DataAsset ReadData(ZipArchive archive, Markup entry, string path)
    {
        var asset = DataAsset.Read(entry["class"] ?? "", Unpack(archive, path + ".data").ToArray());
        asset.Name = Asset.NameOf(path);
        return asset;
    }

    private static Asset ReadDrawn(ZipArchive archive, string kind, string path, Func<Stream, Asset> read)
    {
        try
        {
            var asset = read(Unpack(archive, $"{path}.{kind}"));
            asset.Name = Asset.NameOf(path);
            return asset;
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            throw new InvalidDataException($"{path} is no {kind}, or damaged: {e.Message}", e);
        }
    }

    private static MemoryStream Unpack(ZipArchive archive, string name)
    {
        using var packed = Open(archive, name);
        var memory = new MemoryStream((int)Entry(archive, name).Length);
        packed.CopyTo(memory);
        memory.Position = 0;
        return memory;
    }

    private static string Text(ZipArchive archive, string name)
    {
        using var reader = new StreamReader(Open(archive, name));
        return reader.ReadToEnd();
    }

    private static ZipArchiveEntry Entry(ZipArchive archive, string name) => archive.GetEntry(name) ?? throw new InvalidDataException($"{name} is missing");

    private static Stream Open(ZipArchive archive, string name) => Entry(archive, name).Open();

    /// <summary>Frees the pictures; whoever still shows one shows nothing.</summary>
    public void Dispose()
    {
        foreach (var texture in textures)
            texture.Dispose();
    }
}
