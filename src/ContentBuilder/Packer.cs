/*
 * Reads a content folder, checks it as a whole and writes it out as zip bundles. Build sorts the
 * sources into files, characters, pictures and texts, keyed by path without an ending; the later
 * steps read these, so they must be filled before Check runs. Check builds the templates and
 * learns what each refers to. BundleOf then gives each path a home, Closure follows the references
 * from bundle to bundle, and Pack turns the result into bytes. Mistakes gather in one list, and
 * while it holds any, no bundle is written or deleted.
 */
using System.Globalization;
using System.IO.Compression;
using System.Security;
using System.Text;
using BRIO;
using ContentBuilder.Heroines;
using ContentBuilder.Master;
using ContentBuilder.Pictures;
using ContentBuilder.Scenario;
using Engine;

namespace ContentBuilder;

/// <summary>Builds all bundles of a content folder and checks that they hold together.</summary>
/// <remarks>
/// Each markup file is a bundle of its own, named by its path; a scene's is <c>Scenes/</c> and its name. Pictures in a folder
/// that is named like a markup file go with it. Folders listed in <c>bundles.xml</c> are packed whole.
/// </remarks>
internal sealed class Packer(string root, string output)
{
    /// <summary>
    /// Lies beside the output folder, not in it, so the search for old bundles at the end of Build
    /// does not reach it.
    /// </summary>
    private readonly Cache cache = new(Path.Combine(output, "..", "cache"));
    private readonly List<Mistake> mistakes = [];

    private readonly Dictionary<string, Markup> files = [];
    private Dictionary<string, DrawnHeroine> characters = [];
    private Dictionary<string, Picture> pictures = [];
    private Dictionary<string, Source> texts = [];

    /// <summary>Builds all bundles. Answers with the mistakes in the content; without any, all bundles were written.</summary>
    public List<Mistake> Build()
    {
        var sources = Source.All(root);
        // Runs before the list is cut down below, so it gets the sources in Heroines and Pages
        // too.
        mistakes.AddRange(LineCheck.Run(sources));
        var folders = sources.Where(static source => source.Path == "bundles").SelectMany(source => ReadMarkup(source)?.Children ?? [])
            .Select(static pack => pack["folder"]).OfType<string>().ToList();
        // Heroines are drawn by recipe; what is written about them is no template.
        sources.RemoveAll(static source => source.Path == "bundles" || source.Path.Split('/')[0] is "Heroines" or "Pages");

        characters = HeroineModels.Make(Path.Combine(root, "Heroines"), cache, mistakes);
        pictures = new Atelier(root, sources, mistakes).Make(cache, mistakes);

        // Pictures of this folder are sent to players one by one, by their address.
        var loose = pictures.Where(static picture => picture.Key.StartsWith("image/", StringComparison.Ordinal)).ToList();
        foreach (var (path, picture) in loose)
        {
            // Taken out before Check and the grouping, so such a picture is in no bundle. The loop
            // runs over a copy because the dictionary changes meanwhile.
            pictures.Remove(path);
            // Written at once, even if mistakes found later keep the bundles from being written.
            WriteIfNew(Path.Combine(output, path + ".png"), picture.File);
        }

        foreach (var source in sources.Where(static source => source.Kind == ".xml"))
            if (ReadMarkup(source) is { } file)
                files[source.Path] = file;

        // Comes after the files that were read, so a drawn heroine replaces a markup file of the
        // same path. Pack prefers her template in the same way.
        foreach (var (path, drawn) in characters)
            files[path] = Markup.Read(drawn.Template, $"content/{path}.xml");

        // Tables and sounds are written as text too; others make something of those.
        texts = sources.Where(static source => source.Kind == ".txt" && source.Path.Split('/')[0] is not ("Master" or "Event" or "Sound"))
            .ToDictionary(static source => source.Path);
        // Also sorts the mistakes found so far and drops repeated ones; those of the checks below
        // are added behind them in the order of the checks.
        var needs = Check();
        mistakes.AddRange(ThemeCheck.Run(files.Values));
        // Null where there is no Master folder: then PictureCheck and SceneCheck are left out, and
        // no bundle of tables is written.
        var tables = Directory.Exists(Path.Combine(root, "Master")) ? MasterTables.Build(root) : null;
        mistakes.AddRange(tables?.Mistakes ?? []);
        if (tables is not null)
        {
            mistakes.AddRange(PictureCheck.Run(tables, pictures.Keys));
            mistakes.AddRange(SceneCheck.Run(files));
        }
        // Situations, stories and broadcasts are read even after earlier mistakes, so one run
        // reports theirs as well.
        var situations = Situations.Read(root, mistakes);
        var stories = Story.All(root, mistakes);
        var broadcasts = Broadcast.All(root, mistakes);
        if (mistakes.Count > 0)
            return mistakes;

        // Pictures come in the order in which they were finished; a bundle has the same bytes each time.
        var paths = files.Keys.Concat(pictures.Keys).Concat(texts.Keys).Distinct().Order(StringComparer.Ordinal);
        // GroupBy keeps the sorted order, so the paths within each bundle are sorted too, and Pack
        // puts them into the archive in that order.
        var bundles = paths.GroupBy(path => BundleOf(path, folders)).ToDictionary(static group => group.Key, static group => group.ToList());
        var homes = bundles.SelectMany(static bundle => bundle.Value.Select(path => (path, bundle.Key))).ToDictionary();
        var written = new HashSet<string>();
        var closures = bundles.Keys.ToDictionary(static name => name, name => Closure(name, bundles, homes, needs));
        foreach (var (name, content) in bundles)
            Write(name, Pack(name, content, closures[name]));
        var spares = string.Join('\n', Spares.Among(bundles, files, closures));
        Write(BundleShelf.SparesName, Pack(BundleShelf.SparesName, "text", "txt", Encoding.UTF8.GetBytes(spares)));
        if (tables is not null)
            Write(MasterTables.AssetName, Pack(MasterTables.AssetName, MasterTables.AssetClass, tables.Packed));
        if (situations.Length > 0)
            Write(Live2DManager.SituationAssetName, Pack(Live2DManager.SituationAssetName, typeof(SituationAsset).FullName!, SituationAsset.Pack(situations)));
        foreach (var story in stories)
            Write(story.AssetPath, Pack(story.AssetPath, typeof(ScenarioAsset).FullName!, ScenarioAsset.Pack(story.Script)));
        foreach (var part in broadcasts)
            Write(part.AssetPath, Pack(part.AssetPath, typeof(BroadcastScenarioAsset).FullName!, BroadcastScenarioAsset.Pack(part.Script)));
        // Has to come after the last Write: a bundle that is not in the set by now is deleted,
        // unless MediaCatalogue claims it.
        foreach (var old in Directory.GetFiles(output, "*" + BundleShelf.Extension, SearchOption.AllDirectories))
            if (!written.Contains(Path.GetFullPath(old)) && !MediaCatalogue.IsOne(old))
                File.Delete(old);
        // Reached only by a build without mistakes, since one with mistakes has returned above.
        cache.Sweep();
        return mistakes;

        void Write(string name, byte[] bundle)
        {
            // The file name is in lower case while the manifest keeps the name as it is:
            // "Scenes/Intro" lies in "scenes/intro" with the extension added. Names that differ
            // only in case would share one file.
            var file = Path.Combine(output, name.ToLowerInvariant() + BundleShelf.Extension);
            // Noted even when the bytes are unchanged and nothing is written; otherwise the
            // clean-up would delete a bundle that is still valid. Full paths make both sides
            // comparable.
            written.Add(Path.GetFullPath(file));
            WriteIfNew(file, bundle);
        }
    }

    /// <summary>
    /// Null means that the file could not be read as markup and its mistakes are noted. Callers
    /// skip it and go on, so one broken file does not hide the mistakes in the others.
    /// </summary>
    private Markup? ReadMarkup(Source source)
    {
        try
        {
            return Markup.Read(File.ReadAllText(source.File), $"content/{source.Path}.xml");
        }
        catch (MarkupException e)
        {
            mistakes.AddRange(e.Mistakes);
            return null;
        }
    }

    /// <summary>
    /// Leaves a file with equal bytes untouched, along with its time of change. This works for
    /// bundles because Pack gives equal bytes for equal content.
    /// </summary>
    private static void WriteIfNew(string file, byte[] bytes)
    {
        if (!File.Exists(file) || !File.ReadAllBytes(file).AsSpan().SequenceEqual(bytes))
            Files.Write(file, bytes);
    }

    /// <summary>Builds every template once, and learns from it what each file refers to.</summary>
    private Dictionary<string, HashSet<string>> Check()
    {
        // Paths are compared without regard to case, here and in the sets of needs, so a reference
        // spelled in two ways counts once.
        var needs = new Dictionary<string, HashSet<string>>(StringComparer.OrdinalIgnoreCase);
        using var run = new Run();
        // Every file is built in its own turn; what another one trips over on the way is not said twice.
        Run.Log.Printer = static _ => { };
        foreach (var path in pictures.Keys)
            Run.Assets.Add(path, Sprite.Unseen(path));
        foreach (var path in texts.Keys)
            Run.Assets.Add(path, new TextAsset { Text = "" });
        // Nobody looks at the assets here: one stands for all.
        var somebody = new Dictionary<string, Asset>();
        // A heroine without a file gets no asset here, only her template below. The first file of
        // each kind is parsed and registered for the others of that kind too, whose own bytes are
        // not read.
        foreach (var (path, drawn) in characters)
            if (drawn.File is { } file)
            {
                var stream = new MemoryStream(file);
                if (!somebody.TryGetValue(drawn.Kind, out var one))
                    somebody[drawn.Kind] = one = drawn.Kind == "character" ? CharacterFile.Read(stream) : SkeletonFile.Read(stream);
                Run.Assets.Add(path, one);
            }
        // All files are registered before the first one is built, so a template can refer to
        // another whatever their order.
        foreach (var (path, file) in files)
            Run.Assets.Add(path, file);
        foreach (var (path, file) in files)
        {
            if (file.Tag == "theme")
            {
                foreach (var style in file.Children.Where(static entry => !Assets.IsNamedValue(entry)))
                    CheckStyle(style);
                // A theme gets no entry in the needs; Closure takes a missing entry as no needs.
                continue;
            }
            // Stored before the build fills it, so a file that fails halfway keeps the references
            // it had asked for until then.
            var asked = needs[path] = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
            // Brings names into the form of the keys: "content/Scenes/Intro.xml" becomes
            // "Scenes/Intro". Names without that beginning stay as they are.
            Run.Assets.Asked = name => asked.Add(name.StartsWith("content/") ? Path.ChangeExtension(name["content/".Length..], null) : name);
            try
            {
                Run.Assets.Build(file, path, mistakes);
            }
            catch (MarkupException e)
            {
                mistakes.AddRange(e.Mistakes);
            }
        }
        // Templates that many build on report their mistakes each time.
        var once = mistakes.Distinct().OrderBy(static mistake => mistake.File, StringComparer.Ordinal).ThenBy(static mistake => mistake.Line).ToList();
        // The sorted list is already a copy, so emptying this one loses nothing.
        mistakes.Clear();
        mistakes.AddRange(once);
        return needs;
    }

    /// <summary>Dresses a widget in it, whether any screen does so or not.</summary>
    private void CheckStyle(Markup style)
    {
        if (style.Tag != "style" || style["for"] is not { } tag)
        {
            mistakes.Add(new Mistake(style.File, style.Line, "expected a style here, for a kind of widget"));
            return;
        }
        // Builds an empty widget of the kind that the style is for: a style for "button" named
        // "big" is tried as a button with style="big", and one without a name as a button without
        // attributes.
        Run.Assets.Build(new Markup
        {
            File = style.File, Line = style.Line, Tag = tag, Attributes = style["name"] is { } name ? [("style", name)] : [], Children = [],
        }, $"a {tag} in its style", mistakes);
    }

    /// <summary>
    /// The first rule that fits wins: the file's own bundle attribute, its being a scene, a markup
    /// file named like the folder it lies in, a listed folder, and last a bundle of its own.
    /// </summary>
    private string BundleOf(string path, List<string> folders)
    {
        if (files.TryGetValue(path, out var file))
        {
            if (file["bundle"] is { } own)
                return own;
            // Only the last part of the path counts: "Scenes/Town/Gate" is looked up as "Gate".
            // Without a slash the index is -1 + 1 = 0, which takes the whole path.
            if (file.Tag == "scene")
                return Scenes.PathOf(path[(path.LastIndexOf('/') + 1)..]);
        }
        // With a markup file "Cards/Hero", the picture "Cards/Hero/face" goes wherever that file
        // goes. Only the folder directly above is tried, and the path gets shorter with each call,
        // so the recursion ends.
        if (path.LastIndexOf('/') is > 0 and var end && files.ContainsKey(path[..end]))
            return BundleOf(path[..end], folders);
        // The slash keeps a folder "Cards" from taking "Cards2/x". Where listed folders overlap,
        // the first in the list wins.
        return folders.Find(folder => path.StartsWith(folder + "/", StringComparison.Ordinal)) ?? path;
    }

    /// <param name="homes">The bundle that each path is in.</param>
    /// <param name="needs">The paths that each path refers to.</param>
    private static List<string> Closure(
        string name, Dictionary<string, List<string>> bundles, Dictionary<string, string> homes, Dictionary<string, HashSet<string>> needs)
    {
        // Bundles reached so far, directly or through others, without the one asked about. A
        // bundle is pushed only when it is new here, so circles end: if A and B need each other, A
        // gets B and B gets A.
        var found = new HashSet<string>();
        var open = new Stack<string>([name]);
        while (open.TryPop(out var bundle))
            foreach (var path in bundles[bundle])
                foreach (var need in needs.GetValueOrDefault(path) ?? [])
                    if (homes.TryGetValue(need, out var home) && home != name && found.Add(home))
                        open.Push(home);
        // Sorted because a set promises no order, and the list goes into the manifest, whose bytes
        // must not vary.
        return [.. found.Order(StringComparer.Ordinal)];
    }

    /// <summary>
    /// One path can be markup, heroine, text and picture at once, so the cases below are not
    /// exclusive. Each adds a line to the manifest together with its entry in the archive.
    /// </summary>
    private byte[] Pack(string name, List<string> paths, List<string> needs)
    {
        var manifest = new StringBuilder($"<bundle name=\"{name}\" needs=\"{string.Join(' ', needs)}\">\n");
        using var memory = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block must end before the
        // bytes are taken from memory.
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var path in paths)
            {
                if (files.ContainsKey(path))
                {
                    manifest.Append($"<markup path=\"{SecurityElement.Escape(path)}\"/>\n");
                    // A heroine's template was made in this run and comes from memory; other
                    // markup is copied from disk byte for byte, not written anew from what was
                    // parsed.
                    Put(archive, path + ".xml", characters.TryGetValue(path, out var made) ? Encoding.UTF8.GetBytes(made.Template)
                        : File.ReadAllBytes(Path.Combine(root, path + ".xml")), CompressionLevel.Optimal);
                }
                if (characters.TryGetValue(path, out var drawn) && drawn.File is { } file)
                {
                    // The kind serves as both the tag and the file ending: a "character" gets a
                    // character element and an entry ending in ".character".
                    manifest.Append($"<{drawn.Kind} path=\"{path}\"/>\n");
                    Put(archive, $"{path}.{drawn.Kind}", file, CompressionLevel.Optimal);
                }
                if (texts.TryGetValue(path, out var text))
                {
                    manifest.Append($"<text path=\"{SecurityElement.Escape(path)}\"/>\n");
                    Put(archive, path + ".txt", File.ReadAllBytes(text.File), CompressionLevel.Optimal);
                }
                if (pictures.TryGetValue(path, out var picture))
                {
                    manifest.Append($"<sprite path=\"{SecurityElement.Escape(path)}\" ");
                    // The invariant culture keeps a density of 1.5 from becoming "1,5" on a
                    // machine with other settings.
                    manifest.Append(CultureInfo.InvariantCulture, $"density=\"{picture.Density}\" border=\"{picture.Border}\"/>\n");
                    Put(archive, path + Bundle.PictureEnding, picture.File, CompressionLevel.NoCompression);
                }
            }
            // Comes last because the loop above is still adding lines to the manifest until here.
            Put(archive, Bundle.ManifestName, Encoding.UTF8.GetBytes(manifest.Append("</bundle>").ToString()), CompressionLevel.Optimal);
        }
        return memory.ToArray();
    }

    /// <summary>A bundle with nothing but one data asset.</summary>
    internal static byte[] Pack(string name, string type, byte[] data) => Pack(name, $"data class=\"{type}\"", "data", data);

    /// <summary>
    /// The kind goes into the tag as it stands and may bring attributes along: `data class="X"`
    /// gives an element with that class and the path. Such a manifest lists no needs.
    /// </summary>
    private static byte[] Pack(string name, string kind, string ending, byte[] data)
    {
        using var memory = new MemoryStream();
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            Put(archive, $"{name}.{ending}", data, CompressionLevel.Optimal);
            Put(archive, Bundle.ManifestName, Encoding.UTF8.GetBytes($"<bundle name=\"{name}\"><{kind} path=\"{name}\"/></bundle>"), CompressionLevel.Optimal);
        }
        return memory.ToArray();
    }

    private static void Put(ZipArchive archive, string name, byte[] bytes, CompressionLevel level)
    {
        var entry = archive.CreateEntry(name, level);
        // The same content gives the same bytes on any day.
        entry.LastWriteTime = new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);
        // The time must be set before this, as an entry cannot be changed once it is opened for
        // writing. The stream closes with the method, since an archive being created allows one
        // open entry at a time.
        using var stream = entry.Open();
        stream.Write(bytes);
    }
}
