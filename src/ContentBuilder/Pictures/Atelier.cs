using ContentBuilder.Heroines;
using ContentBuilder.Master;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>Makes all pictures of a content folder: from drawings and pictures that lie in it, and from recipes.</summary>
internal sealed class Atelier
{
    private const int LargePicture = 300_000;

    private readonly Cast cast;
    private readonly Palette palette = new();
    private readonly List<Source> files;

    public Atelier(string root, List<Source> sources, List<Mistake> mistakes)
    {
        cast = new Cast(System.IO.Path.Combine(root, "Heroines"));
        files = sources.FindAll(static source => source.Kind is ".svg" or ".png");
        var art = new List<Markup>();
        foreach (var source in sources.Where(static source => source.Kind == ".art"))
            try
            {
                art.Add(Markup.Read(File.ReadAllText(source.File), $"content/{source.Path}.art"));
            }
            catch (MarkupException e)
            {
                mistakes.AddRange(e.Mistakes);
            }
        foreach (var colour in art.SelectMany(static file => file.Children).Where(static child => child.Tag == "colours").SelectMany(static colours => colours.Attributes))
            palette[colour.Name] = Color.TryParse(colour.Value, out var value) ? value : throw new FormatException($"no colour '{colour.Value}'");
        var book = new RecipeBook(art, new Rows(root).Of);
        Recipes = book.Recipes;
        mistakes.AddRange(book.Mistakes);
    }

    public IReadOnlyList<Recipe> Recipes { get; }

    /// <summary>Every picture by its path. What has not changed comes from the cache.</summary>
    public Dictionary<string, Picture> Make(Cache cache, List<Mistake> mistakes)
    {
        var pictures = new Dictionary<string, Picture>();
        Parallel.ForEach(files, source => Keep(source.Path, new Mistake($"content/{source.Path}{source.Kind}", 1, ""), () => SvgDrawing.Build(source, cache)));
        Parallel.ForEach(Recipes, recipe => Keep(recipe.Path, new Mistake(recipe.Drawing.File, recipe.Drawing.Line, ""),
            () => new Picture(cache.Get(recipe.Stamp(cast), "picture", () => Draw(recipe)), recipe.Density, recipe.Drawing["border"] ?? "0")));
        return pictures;

        void Keep(string path, Mistake place, Func<Picture> make)
        {
            try
            {
                var picture = make();
                lock (pictures)
                    if (!pictures.TryAdd(path, picture))
                        mistakes.Add(place with { Text = $"there is a picture '{path}' already" });
            }
            catch (Exception e)
            {
                lock (pictures)
                    if (e is MarkupException known)
                        mistakes.AddRange(known.Mistakes);
                    else
                        mistakes.Add(place with { Text = e.Message });
            }
        }
    }

    /// <summary>Draws a recipe on a canvas in design pixels.</summary>
    public void Draw(Recipe recipe, SKCanvas canvas) => new Painter(cast, palette).Draw(canvas, recipe.Drawing);

    private byte[] Draw(Recipe recipe)
    {
        var size = recipe.Size;
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(size.Width * recipe.Density), (int)MathF.Ceiling(size.Height * recipe.Density)));
        surface.Canvas.Clear();
        surface.Canvas.Scale(recipe.Density);
        Draw(recipe, surface.Canvas);
        using var pixels = surface.PeekPixels();
        // Small pictures are read fastest as PNG; large ones take a fifth of the room as WebP.
        using var data = pixels.Width * pixels.Height < LargePicture
            ? pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.AllFilters, 6))
            : pixels.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, 90));
        return data!.ToArray();
    }
}
