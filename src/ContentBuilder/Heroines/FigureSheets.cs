using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>Little figures in the midst of what they do.</summary>
internal sealed class FigureSheets(string root)
{
    public static readonly SKRect Room = new(-125, -345, 125, 25);

    public SkeletonMotions Motions { get; } = ReadMotions(Path.Combine(root, "Spine", "Motions.xml"));

    /// <param name="share">How much of the motion lies behind, from 0 to 1.</param>
    public Action<SKCanvas> Show(Skeleton skeleton, string name, float share) => canvas =>
    {
        var motion = Motions.Find(name) ?? throw new FormatException($"no motion '{name}'");
        var pose = new FigurePose(skeleton);
        var play = new FigurePlay(motion, true, 0);
        // Hair needs a moment to swing with it.
        var frames = (int)MathF.Round(motion.Length * 30 * (1 + share));
        for (var frame = 0; frame <= frames; frame++)
        {
            pose.Take([[play]], 1 / 30f);
            play.Time += 1 / 30f;
        }
        pose.Draw(canvas);
    };

    private static SkeletonMotions ReadMotions(string file)
    {
        var mistakes = new List<Mistake>();
        var motions = SkeletonMotions.Read(Markup.Read(File.ReadAllText(file), file), "Motions", mistakes);
        return mistakes.Count == 0 ? motions : throw new MarkupException(mistakes);
    }
}
