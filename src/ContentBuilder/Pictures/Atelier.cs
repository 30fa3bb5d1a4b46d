/*
 * Turns drawings, PNG files and recipes into encoded pictures, each under its path. The
 * constructor reads the .art files, fills the palette from their colours and has RecipeBook make
 * the recipes. Make then works in parallel, first on the files, then on recipes that stand alone,
 * then on those cut from another picture, and notes failures as mistakes. The public Draw paints a
 * single recipe straight onto a given canvas, without cache or encoding.
 */
using System.Collections.Concurrent;
using ContentBuilder.Heroines;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>Makes all pictures of a content folder: from drawings and pictures that lie in it, and from recipes.</summary>
internal sealed class Atelier
{
    /// <summary>In pixels: a PNG of such a picture is never worth its size.</summary>
    private const int LargePicture = 300_000;

    private readonly Cast cast;
    /// <summary>
    /// Filled only in the constructor, before the threads of Make hand it to their painters.
    /// </summary>
    private readonly Palette palette = new();
    private readonly List<Source> files;

    public Atelier(string root, List<Source> sources, List<Mistake> mistakes)
    {
        cast = new Cast(Path.Combine(root, "Heroines"));
        files = sources.FindAll(static source => source.Kind is ".svg" or ".png");
        var art = new List<Markup>();
        foreach (var source in sources.Where(static source => source.Kind == ".art"))
            try
            {
                art.Add(Markup.Read(File.ReadAllText(source.File), $"content/{source.Path}.art"));
            }
            catch (MarkupException e)
            {
                // A broken .art file is left out, and the others still give their colours and
                // recipes.
                mistakes.AddRange(e.Mistakes);
            }
        foreach (var colours in art.SelectMany(static file => file.Children).Where(static child => child.Tag == "colours"))
            foreach (var (name, value) in colours.Attributes)
                if (Color.TryParse(value, out var colour))
                    palette[name] = colour;
                else
                    mistakes.Add(new Mistake(colours.File, colours.Line, $"no colour '{value}'"));
        Recipes = new RecipeBook(art, new Rows(root).Of, mistakes).Recipes;
    }

    /// <summary>
    /// Holds the recipes for movies too, which Make passes over.
    /// </summary>
    public IReadOnlyList<Recipe> Recipes { get; }

    /// <summary>Every picture by its path. What has not changed comes from the cache.</summary>
    public Dictionary<string, Picture> Make(Cache cache, List<Mistake> mistakes)
    {
        // A plain dictionary, so it is touched only under the lock on the stamps while threads
        // run. The same lock guards the list of mistakes.
        var pictures = new Dictionary<string, Picture>();
        var stamps = new ConcurrentDictionary<string, string>();
        var recipes = Recipes.Where(static recipe => !recipe.IsForMovies).ToList();
        Progress.Expect("picture", files.Count + recipes.Count);
        // Finished before any recipe starts, so when a file and a recipe claim the same path, the
        // file's picture stays and the mistake points at the recipe.
        Parallel.ForEach(files, source => Keep(source.Path, new Mistake($"content/{source.Path}{source.Kind}", 1, ""), () => SvgDrawing.Build(source, cache)));
        // Pieces of other pictures come after these. Each thread takes one at a time: some are drawn for seconds.
        foreach (var group in recipes.GroupBy(static recipe => recipe.Whole is not null).OrderBy(static group => group.Key).ToList())
            Parallel.ForEach(Partitioner.Create(group, EnumerablePartitionerOptions.NoBuffering), recipe => Keep(recipe.Path, recipe.Place, () =>
            {
                var drawing = recipe.Drawing();
                // A missing whole throws, and Keep turns that into a mistake at the recipe's
                // place. The whole must not be a piece itself: it would be made in the same group,
                // with no order between them.
                var whole = recipe.Whole is { } name ? Find(name) ?? throw new FormatException($"there is no picture '{name}'") : null;
                // The stamp of the whole goes into that of the piece, so a change in the whole has
                // the piece cut again even if its own recipe is the same.
                var stamp = stamps[recipe.Path] = Recipe.Stamp(drawing, cast, whole is null ? "" : stamps[recipe.Whole!]);
                // Only the encoded bytes go through the cache; density and border are taken from
                // the recipe each time.
                return new Picture(cache.Get(stamp, "picture", () => Draw(recipe, drawing, whole)), recipe.Density, recipe.Border);
            }));
        return pictures;

        // Other pictures are added meanwhile.
        Picture? Find(string name)
        {
            // A dictionary must not be read while another thread adds to it.
            lock (stamps)
                return pictures.GetValueOrDefault(name);
        }

        void Keep(string path, Mistake place, Func<Picture> make)
        {
            try
            {
                // Runs outside the lock, so that threads wait for each other only while they store
                // a result.
                var picture = make();
                lock (stamps)
                    if (!pictures.TryAdd(path, picture))
                        mistakes.Add(place with { Text = $"there is a picture '{path}' already" });
            }
            catch (Exception e) when (e is not OutOfMemoryException)
            {
                // A MarkupException brings mistakes with places of their own; any other gives its
                // message to the place of this picture. The remaining pictures are still made.
                lock (stamps)
                    mistakes.AddRange(e is MarkupException known ? known.Mistakes : [place with { Text = e.Message }]);
            }
        }
    }

    /// <summary>Changes with all that is in the picture.</summary>
    public string StampOf(Recipe recipe) => Recipe.Stamp(recipe.Drawing(), cast);

    /// <summary>Draws a recipe on a canvas in design pixels.</summary>
    public void Draw(Recipe recipe, SKCanvas canvas)
    {
        // A piece is painted by drawing its whole, moved and scaled so that the piece's corner
        // lies at the origin. With From (100, 50) and Scale 2, the point (110, 60) lands on (20,
        // 20). The canvas keeps this change afterwards.
        if (recipe.Whole is { } whole)
        {
            canvas.Scale(recipe.Scale);
            canvas.Translate(-recipe.From.X, -recipe.From.Y);
            recipe = Recipes.First(other => other.Path == whole);
        }
        // A new painter for each call, so threads that draw at once do not share one.
        new Painter(cast, palette).Draw(canvas, recipe.Drawing());
    }

    private byte[] Draw(Recipe recipe, Markup drawing, Picture? whole)
    {
        // The size is in design pixels: 300 x 200 at density 1.5 gives a surface of 450 x 300.
        var (size, density) = (recipe.Size, recipe.Density);
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Round(size.Width * density), (int)MathF.Round(size.Height * density)));
        surface.Canvas.Clear();
        surface.Canvas.Scale(density);
        if (whole is null)
            new Painter(cast, palette).Draw(surface.Canvas, drawing);
        else
            Cut(surface.Canvas, recipe, whole);
        // This is a view of the surface's own memory, so it must be encoded before the surface is
        // disposed.
        using var pixels = surface.PeekPixels();
        return Encode(pixels, recipe.Path.StartsWith("image/", StringComparison.Ordinal), recipe.IsExact);
    }

    /// <summary>A PNG is read about twice as fast, so it may be twice as large, as icons are. Pictures for pages are always one.</summary>
    private static byte[] Encode(SKPixmap pixels, bool isForPages, bool isExact)
    {
        // The limit counts pixels, not bytes: 500 x 599 = 299,500 is still tried as PNG, 500 x 600
        // = 300,000 is not, unless it is for pages.
        using var png = isForPages || pixels.Width * pixels.Height < LargePicture
            ? pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.AllFilters, 6))
            : null;
        var compression = isExact ? SKWebpEncoderCompression.Lossless : SKWebpEncoderCompression.Lossy;
        using var webp = isForPages ? null : pixels.Encode(new SKWebpEncoderOptions(compression, 90));
        // One of the two is there in each case: PNG is left out only for large pictures that are
        // not for pages, and those have WebP. If WebP takes 10 KB, a PNG of 20 KB is chosen and
        // one of 21 KB is not.
        return (webp is null || png is not null && png.Size <= 2 * webp.Size ? png : webp)!.ToArray();
    }

    /// <summary>
    /// Takes the piece from the finished picture instead of painting the whole again. What lies
    /// outside the piece falls beyond the edges of the surface.
    /// </summary>
    private static void Cut(SKCanvas canvas, Recipe recipe, Picture whole)
    {
        using var image = SKImage.FromEncodedData(whole.File);
        // Turns pixels of the whole into design pixels of the piece. For a whole of density 2,
        // with Scale 1 and From (100, 50), the image is drawn at (-200, -100) and halved, so that
        // point comes to the origin.
        canvas.Scale(recipe.Scale / whole.Density);
        var (from, sampling) = (recipe.From, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        canvas.DrawImage(image, -from.X * whole.Density, -from.Y * whole.Density, sampling);
    }
}
