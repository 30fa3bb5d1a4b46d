using System.Diagnostics;
using System.Globalization;
using BRIO;
using BRIO.Menu.Scenario;
using Engine;
using LocalServer;
using Looks;
using R3;

namespace Benchmarks;

/// <summary>
/// What an hour of play leaves in the memory of a process that does nothing else: all places of the menus in turn, home between
/// them, and now and then some pages of a story. Time runs as fast as it can.
/// </summary>
internal static class MemoryFigures
{
    public const string Hour = "--hour";

    private const float Length = 3600;
    private const int Stay = 15;
    private const int Story = 180;

    private static readonly SceneType[] Places =
    [
        SceneType.CardTop, SceneType.CardAlbum, SceneType.Portal, SceneType.Gacha, SceneType.StillAlbum, SceneType.LessonSelect,
        SceneType.RecordingSelect, SceneType.Story, SceneType.Housing, SceneType.ShowingPreparation, SceneType.Item, SceneType.Shop,
        SceneType.Exchange, SceneType.GradeFesTop, SceneType.Profile, SceneType.Friend,
    ];

    public static IEnumerable<Figure> Measure()
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, Hour) { RedirectStandardOutput = true, RedirectStandardError = true };
        // Like the program that players start.
        start.Environment["DOTNET_GCConserveMemory"] = "7";
        using var process = Process.Start(start)!;
        process.ErrorDataReceived += static (_, _) => { };
        process.BeginErrorReadLine();
        var size = process.StandardOutput.ReadToEnd();
        yield return new Figure("The process's memory after an hour of play", double.Parse(size, CultureInfo.InvariantCulture), null, 500, "MB");
    }

    public static int Play()
    {
        var device = Directory.CreateTempSubdirectory("brio-hour-");
        try
        {
            using var run = new Run(new RunOptions { Stepped = false, ContentFolder = Look.Content, DataFolder = device.FullName });
            Run.Log.Printer = static _ => { };
            ResourcesConfig.UseOwnContent();
            using var frame = Run.Drawing.NewFrame(Run.Drawing.NewSurface(1334, 750));
            Observable.EveryUpdate(run.EndOfFrame).Subscribe(_ =>
            {
                // What is done beside the frames takes real time.
                if (Run.Errands.Count > 0)
                    Thread.Sleep(10);
                if (Run.Clock.Frame % Run.Clock.FrameRate == 0)
                    frame.Draw(null);
            });
            Playing.Start(run, SceneType.Title, SampleAccount.Everything);
            Playing.Enter(run);
            var stories = Looks.Scenario.All.ToArray();
            GameManager.Instance.SaveData.IsAutoMode = true;
            for (var visits = 1; Run.Clock.RealTime < Length; visits++)
            {
                Visit(Places[visits % Places.Length]);
                Visit(SceneType.Home);
                if (visits % 4 != 0)
                    continue;
                Looks.Scenario.Read(stories[visits % stories.Length].Address, isDebug: true);
                run.Until(static () => ScenarioManager.IsValid);
                run.Frames(Story * Run.Clock.FrameRate);
                Visit(SceneType.Home);
            }
            // The hour was short, and what is free goes back to the system every ten seconds.
            Thread.Sleep(11_000);
            Console.WriteLine((Environment.WorkingSet / 1e6).ToString(CultureInfo.InvariantCulture));
            return 0;

            void Visit(SceneType place)
            {
                Go.To(place);
                Playing.Await(run, place);
                run.Frames(Stay * Run.Clock.FrameRate);
                PopupManager.Instance.CloseAll(static () => { });
                run.Frames(Run.Clock.FrameRate);
            }
        }
        finally
        {
            device.Delete(recursive: true);
        }
    }
}
