/*
 * Measures a dialog's opening and closing over the home screen and compares it with the parts it
 * can't do without. Each round times three things with the same number of frames: the screen
 * alone, the whole dialog, and only the animation of a dialog that is already open. The last and
 * the first together are the bare cost, and the middle values of all rounds are compared.
 */
using System.Diagnostics;
using BRIO;
using Engine;
using Looks;

namespace Benchmarks;

/// <summary>What a dialog costs beyond its animation, over a finished screen that is drawn in each frame.</summary>
internal static class PopupFigures
{
    private const int Rounds = 15;
    private const int Opening = 12, Closing = 12;
    private const float Frame = 1000 / 30f;

    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run(new RunOptions { ContentFolder = Look.Content });
        Run.Log.Printer = static _ => { };
        Look.Open(run, "Home");
        var (ours, bare) = (new double[Rounds], new double[Rounds]);
        // The three rounds below zero warm the code up and are not recorded.
        for (var i = -3; i < Rounds; i++)
        {
            // While a dialog comes and goes, one sees the screen move. It rests only behind the whole blur.
            var screen = Time(run, static () => { }, static () => { });
            var own = Time(run, Open, Close);
            Open();
            // Thirty frames let the dialog come to rest, so that its own opening does not run into
            // the animation timed next.
            run.Frames(30);
            var animator = PopupManager.Instance.Object.GetBelow<OKPopup>()!.Get<Animator>()!;
            var animation = Time(run, () => animator.Play("ScaleIn"), () => animator.Play("ScaleOut"));
            Close();
            run.Frames(30);
            if (i >= 0)
                (ours[i], bare[i]) = (own, screen + animation);
        }
        var alone = Figure.Middle(bare);
        // The dialog may cost two frames more than its parts: 2 * 33.3, about 67 ms.
        yield return new Figure("A dialog that opens and closes over a screen", Figure.Middle(ours), alone, alone + 2 * Frame, "ms");

        static void Open() => PopupManager.Instance.OpenOK("お知らせ", "レッスンの予約を受けつけました。", null);
        static void Close() => PopupManager.Instance.CloseTop(null, false);
    }

    /// <summary>
    /// Covers the two calls as well as the 24 frames, each of which is drawn, so work done at once
    /// inside open or close counts too.
    /// </summary>
    private static double Time(Run run, Action open, Action close)
    {
        var clock = Stopwatch.StartNew();
        open();
        Draw(Opening);
        close();
        Draw(Closing);
        return clock.Elapsed.TotalMilliseconds;

        void Draw(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                run.Frames(1);
                Run.Drawing.Picture().Dispose();
            }
        }
    }
}
