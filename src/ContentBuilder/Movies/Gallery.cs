using ContentBuilder.Pictures;
using SkiaSharp;

namespace ContentBuilder.Movies;

/// <summary>Pictures that movies show besides the heroines: the recipes whose path begins with <c>Film/</c>.</summary>
internal sealed class Gallery(string root)
{
    private readonly Lazy<Atelier> atelier = new(() => new Atelier(root, Source.All(root), []));

    /// <param name="View">The area of the picture that is seen, in its own design pixels.</param>
    /// <param name="Sharpness">Pixels for each design pixel.</param>
    public sealed record Piece(string Path, SKRect View, float Sharpness);

    public bool Has(string path) => atelier.Value.Recipes.Any(recipe => recipe.IsForMovies && recipe.Path == path);

    /// <summary>Changes with the pictures of a folder.</summary>
    public string Stamp(string folder) => string.Concat(atelier.Value.Recipes
        .Where(recipe => recipe.IsForMovies && recipe.Path.StartsWith(folder + "/", StringComparison.Ordinal)).Select(atelier.Value.StampOf));

    /// <summary>A WebP file. Any thread may ask.</summary>
    public byte[] Draw(Piece piece)
    {
        var (view, sharpness) = (piece.View, piece.Sharpness);
        using var surface = SKSurface.Create(new SKImageInfo((int)(view.Width * sharpness), (int)(view.Height * sharpness)));
        surface.Canvas.Scale(sharpness);
        surface.Canvas.Translate(-view.Left, -view.Top);
        atelier.Value.Draw(atelier.Value.Recipes.First(recipe => recipe.Path == piece.Path), surface.Canvas);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Webp, 82);
        return data.ToArray();
    }
}
