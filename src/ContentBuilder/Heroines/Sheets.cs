/*
 * Draws contact sheets of heroines into a PNG file, as a command-line tool. Draw reads the wish,
 * picks heroines and costume, and lets one method for each kind of sheet describe its tiles. These
 * methods hand Grid a count, a view and a function from tile number to drawing action; Grid alone
 * owns the canvas and calls the actions in rising order. Most tiles stand for themselves, but Film
 * carries one figure from tile to tile and depends on that order.
 */
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>Pictures that show heroines side by side, for the eye that judges them.</summary>
internal static class Sheets
{
    /// <summary>
    /// Printed for a wish that is too short and for an unknown sheet; its names have to match those
    /// in the switch of Draw.
    /// </summary>
    private const string Help = """
        ContentBuilder heroines SHEET out.png [COSTUME [NUMBER...]]
          lineup        all heroines from head to feet
          silhouettes   the same filled in: nobody may be mistaken for another
          portraits     their faces, large; or only those with these numbers
          icons         their faces, small
          figures       the little ones, from three sides
          dances        what the little figure of the first number does, in eight moments; or only the motions with the others
          backs         the same from behind
          expressions   every expression of one heroine
          motions       every motion of one heroine in three facings
          film          one heroine on her way through these motions, every tenth of a second
          poses         all heroines in the motions with these numbers
          close         the heroine of the first number in the motions of the others, large enough to judge a sleeve
        """;

    private static readonly SKColor Paper = new(0xFFEEF5F6), Ink = new(0xFF3B4A57);

    /// <summary>
    /// Returns 0 after writing the file and 2 after printing the help. The content folder is looked
    /// up from the working directory.
    /// </summary>
    public static int Draw(string[] wish)
    {
        var studio = new Studio("content/Heroines");
        var all = studio.Heroines();
        if (wish is not [var sheet, var file, .. var numbers])
        {
            Console.Error.WriteLine(Help);
            return 2;
        }
        var costume = numbers.Length > 0 ? int.Parse(numbers[0]) : 1;
        // The costume comes before these: "close out.png 1 3 5 8" is costume 1, heroine 3 and
        // motions 5 and 8.
        int[] chosen = [.. numbers.Skip(1).Select(int.Parse)];
        // Behind the first number, these two take motions.
        var ids = sheet is "close" or "film" ? chosen[..1] : chosen;
        // Without numbers, only ids below 100 are shown; higher ones have to be asked for. The
        // order is that of the studio, not that of the numbers.
        var heroines = Array.FindAll(all, heroine => ids.Length == 0 ? heroine.Id < 100 : ids.Contains(heroine.Id));
        // Built only when a sheet calls for it, so the other sheets don't need a first heroine.
        CharacterModel One() => heroines[0].Build(costume);
        var picture = sheet switch
        {
            "lineup" => Grid(heroines.Length, 8, new SKRect(-175, -680, 175, 400), 1, i => Show(heroines[i].Build(costume), 1, 1, 0)),
            "silhouettes" => Grid(heroines.Length, 16, new SKRect(-175, -680, 175, 400), 0.56f, i => Fill(Show(heroines[i].Build(costume), 1, 1, 0))),
            "portraits" => Grid(heroines.Length, 4, new SKRect(-180, -690, 180, -270), 2, i => Show(heroines[i].Build(costume), 1, 1, 0)),
            "icons" => Grid(heroines.Length, 8, new SKRect(0, 0, 200, 200), 1, i => Icon(heroines[i].Build(costume))),
            "figures" => Figures(heroines, costume),
            "dances" => Dances(all, costume, "02", chosen),
            "backs" => Dances(all, costume, "03", chosen),
            "expressions" => Expressions(One()),
            "motions" => Motions(One()),
            "film" => Film(One(), chosen[1..]),
            "close" => Close(One(), chosen[1..]),
            "poses" => Poses([.. all.Where(heroine => heroine.Id < 100).Select(heroine => heroine.Build(costume))], chosen),
            _ => null,
        };
        // Null stands for a sheet name that the switch doesn't know.
        if (picture is null)
        {
            Console.Error.WriteLine(Help);
            return 2;
        }
        using var data = picture.Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(file, data.ToArray());
        return 0;
    }

    /// <summary>
    /// Place 0 is left out, so tile i shows expression i + 1. The numbers have to run without gaps,
    /// since the title reads each name.
    /// </summary>
    private static SKImage Expressions(CharacterModel model) =>
        Grid(model.Expressions.Count - 1, 5, new SKRect(-165, -670, 165, -310), 1.2f,
            i => Show(model, 1, i + 1, 0), i => $"{i + 1} {model.Expressions[i + 1]!.Name}");

    /// <summary>
    /// Three tiles in a row belong to one motion: tile 7 is motion 3 in facing 1. Twelve columns
    /// keep the threes together, and only the first of them has a title.
    /// </summary>
    private static SKImage Motions(CharacterModel model) =>
        Grid((model.Motions.Count - 1) * 3, 12, new SKRect(-215, -690, 215, 0), 0.62f,
            i => Show(model, i / 3 + 1, 1, i % 3), i => i % 3 == 0 ? $"{i / 3 + 1} {model.Motions[i / 3 + 1]!.Name}" : "");

    /// <summary>
    /// A column for each heroine and a row for each motion. Expression and facing merely change
    /// with the tile: with five heroines, tile 7 is the third one in the second motion, with
    /// expression 8 and facing 1.
    /// </summary>
    private static SKImage Poses(CharacterModel[] models, int[] motions) =>
        Grid(models.Length * motions.Length, models.Length, new SKRect(-190, -690, 190, 10), 0.52f,
            i => Show(models[i % models.Length], motions[i / models.Length], 1 + i % 10, i % 3));

    private static SKImage Close(CharacterModel model, int[] motions) =>
        Grid(motions.Length, 4, new SKRect(-230, -690, 230, -180), 1.6f, i => Show(model, motions[i], 1, i % 3));

    private static SKImage Figures(Heroine[] heroines, int costume)
    {
        var sheets = new FigureSheets("content");
        var skeletons = Array.ConvertAll(heroines, heroine => new Figurine(heroine, costume).Build());
        // The motion's name starts with the view, so three tiles show 01_001_wait, 02_001_wait and
        // 03_001_wait.
        return Grid(skeletons.Length * 3, 12, FigureSheets.Room, 1, i => sheets.Show(skeletons[i / 3], $"0{i % 3 + 1}_001_wait", 0));
    }

    private static SKImage Dances(Heroine[] all, int costume, string view, int[] numbers)
    {
        const int Moments = 8;
        var sheets = new FigureSheets("content");
        var skeleton = new Figurine(Array.Find(all, heroine => heroine.Id == numbers.FirstOrDefault(1))!, costume).Build();
        // Names look like 02_001_wait: the view in front, the motion's number in the characters 3
        // to 5. With fewer than two numbers there is no choice of motions, and the view alone
        // decides.
        bool IsWanted(string motion) => motion.StartsWith(view) && (numbers.Length < 2 || numbers.AsSpan(1).Contains(int.Parse(motion[3..6])));
        string[] motions = [.. sheets.Motions.All.Select(static motion => motion.Name).Where(IsWanted)];
        // Each motion gets eight tiles, at 0, 0.125 and so on to 0.875. Beyond eight motions, two
        // share a row.
        return Grid(motions.Length * Moments, motions.Length > 8 ? Moments * 2 : Moments, FigureSheets.Room, 0.8f,
            i => sheets.Show(skeleton, motions[i / Moments], i % Moments / (float)Moments), i => i % Moments == 0 ? motions[i / Moments] : "");
    }

    private static SKImage Film(CharacterModel model, int[] motions)
    {
        // Shared by all tiles and disposed only after Grid has returned, by which time the actions
        // have run.
        using var figure = new CharacterFigure(model);
        var (player, reflexes) = (new CharacterPlayer(), new CharacterReflexes(1));
        // Gives the player a pose to start from before the first motion is played.
        player.Pose(model.Motions[1]!.CenterLoop, model.Expressions[1]);
        return Grid(motions.Length * 14, 14, new SKRect(-190, -690, 190, 10), 0.6f, i => canvas =>
        {
            // Every fourteenth tile starts the next motion, which then has 1.4 seconds before
            // another takes over from wherever she is.
            if (i % 14 == 0)
            {
                var next = model.Motions[motions[i / 14]]!;
                // Motions alternate between the centre and the right, so the film shows turns as
                // well, and the expressions go round from 1 to 10.
                player.Play(i / 14 % 2 == 0 ? next.Center : next.Right, i / 14 % 2 == 0 ? next.CenterLoop : next.RightLoop, model.Expressions[1 + i / 14 % 10]);
            }
            // Three frames of a thirtieth make the tenth of a second between tiles. The player
            // writes the parameters first, the reflexes work on the figure next, and Evaluate
            // comes last to take in both.
            for (var frame = 0; frame < 3; frame++)
            {
                player.Advance(1 / 30f, figure.Parameters);
                reflexes.Apply(1 / 30f, figure);
                figure.Evaluate(1 / 30f);
            }
            figure.Draw(canvas);
        });
    }

    private static Action<SKCanvas> Show(CharacterModel model, int motion, int expression, int facing) =>
        new Portrait(model, motion, expression, facing).Draw;

    /// <summary>
    /// The icon's 200 pixels match the view that Draw gives this sheet, so it fills its tile.
    /// </summary>
    private static Action<SKCanvas> Icon(CharacterModel model) => canvas => canvas.DrawImage(new Portrait(model).Icon(200), 0, 0, SKSamplingOptions.Default);

    private static Action<SKCanvas> Fill(Action<SKCanvas> show) => canvas =>
    {
        // SrcIn keeps the alpha of what was drawn and replaces its colour. The filter works on the
        // finished layer at Restore, so overlapping parts melt into one shape.
        using var ink = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(Ink, SKBlendMode.SrcIn) };
        canvas.SaveLayer(ink);
        show(canvas);
        canvas.Restore();
    };

    private static SKImage Grid(int count, int columns, SKRect view, float scale, Func<int, Action<SKCanvas>> show, Func<int, string>? title = null)
    {
        // A short list doesn't leave empty columns. The count has to be above zero, because
        // columns divides below.
        columns = Math.Min(columns, count);
        float wide = view.Width * scale, tall = view.Height * scale;
        // Rows are rounded up: nine tiles in eight columns take two.
        using var surface = SKSurface.Create(new SKImageInfo((int)(wide * columns), (int)(tall * ((count + columns - 1) / columns))));
        var canvas = surface.Canvas;
        canvas.Clear(Paper);
        using var font = new SKFont(Pictures.Typeface.Of(500), 14);
        using var ink = new SKPaint { Color = Ink, IsAntialias = true };
        for (var i = 0; i < count; i++)
        {
            canvas.Save();
            canvas.Translate(wide * (i % columns), tall * (i / columns));
            canvas.ClipRect(new SKRect(0, 0, wide, tall));
            // The inner save holds scale and origin for the tile alone; the title is drawn after
            // its restore, in plain pixels but still inside the clip.
            canvas.Save();
            canvas.Scale(scale);
            // Brings the upper left corner of the view to the corner of the tile.
            canvas.Translate(-view.Left, -view.Top);
            show(i)(canvas);
            canvas.Restore();
            if (title is not null)
                canvas.DrawText(title(i), 8, 18, SKTextAlign.Left, font, ink);
            canvas.Restore();
        }
        return surface.Snapshot();
    }
}
