using System.Collections.Concurrent;
using System.Xml.Linq;
using ContentBuilder.Heroines;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Movies;

/// <summary>The heroines as movies see them: what is written about them, and pictures of them.</summary>
internal sealed class Cast(string folder)
{
    private readonly Dictionary<string, XElement> pages = Directory.GetFiles(folder, "*.xml").Select(XElement.Load)
        .Where(static page => page.Name == "heroine").ToDictionary(static page => (string)page.Attribute("id")!);

    private readonly Lazy<Dictionary<int, Heroine>> heroines = new(() => new Studio(folder).Heroines().ToDictionary(static heroine => heroine.Id));
    private readonly ConcurrentDictionary<(int Id, int Costume), Lazy<CharacterModel>> models = new();

    /// <summary>An attribute of her description: her name, her colour.</summary>
    public string? Tell(string id, string what) => (string?)pages.GetValueOrDefault(id)?.Attribute(what);

    /// <param name="View">The area around her thighs that is seen, in design pixels.</param>
    /// <param name="Sharpness">Pixels for each design pixel.</param>
    public sealed record Still(int Id, int Costume, int Motion, int Expression, int Facing, float? Mouth, SKRect View, float Sharpness);

    /// <summary>A WebP file. Any thread may ask.</summary>
    public byte[] Draw(Still still)
    {
        var (view, sharpness) = (still.View, still.Sharpness);
        using var surface = SKSurface.Create(new SKImageInfo((int)(view.Width * sharpness), (int)(view.Height * sharpness)));
        surface.Canvas.Scale(sharpness);
        surface.Canvas.Translate(-view.Left, -view.Top);
        var model = models.GetOrAdd((still.Id, still.Costume), who => new Lazy<CharacterModel>(() => heroines.Value[who.Id].Build(who.Costume)));
        var portrait = new Portrait(model.Value, still.Motion, still.Expression, still.Facing)
        {
            Changes = still.Mouth is { } opening ? [(CharacterParameter.MouthOpen, opening)] : [],
        };
        portrait.Draw(surface.Canvas);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Webp, 82);
        return data.ToArray();
    }
}
