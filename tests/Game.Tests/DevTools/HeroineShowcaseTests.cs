/*
 * Runs the gallery's heroine page on the content folder found above the test binaries, and steers
 * it with a Hand and with raw pointer input. The constructor puts a SoundListener in place before
 * the page opens and returns once the heroine has a model, which the tests rely on. Afterwards
 * they advance the frames themselves and judge her by her reflexes, and the sound by what the
 * listener has heard.
 */
using Engine;
using Looks;
using Xunit;

namespace Game.Tests.DevTools;

/// <summary>Plays the gallery's living page as a person does, with the built content.</summary>
public sealed class HeroineShowcaseTests : IDisposable
{
    private readonly Run run = new(new RunOptions { ContentFolder = Path.Combine(FindRoot(AppContext.BaseDirectory), Look.Content) });
    private readonly Hand hand;
    private readonly Character heroine;

    public HeroineShowcaseTests()
    {
        Run.Sound.Listener = new SoundListener();
        Look.Open(run, "Gallery/Heroines");
        hand = new Hand(run);
        heroine = Run.Scenes.Active.Roots[0].GetBelow<Character>()!;
        run.Until(() => heroine.Model is not null);
    }

    public void Dispose() => run.Dispose();

    /// <summary>
    /// Climbs one folder at a time until it meets Brio.slnx. The topmost folder has no parent, so a
    /// start outside the repository ends in an exception.
    /// </summary>
    private static string FindRoot(string folder) =>
        File.Exists(Path.Combine(folder, "Brio.slnx")) ? folder : FindRoot(Path.GetDirectoryName(folder)!);

    [Fact]
    public void She_changes_looks_at_the_pointer_and_speaks_with_her_own_voice()
    {
        hand.Tap("names");
        hand.Tap("汐月澪");
        hand.Tap("じぶんの服");
        run.Until(() => heroine.Model!.Name == "002_002");

        Run.Input.Move(new System.Numerics.Vector2(1300, 700));
        run.Frames(2);
        // Ceiling turns whatever is above 0 and at most 1 into 1, so this asks for the direction
        // of her gaze and not for an exact value.
        Assert.Equal((1, 1), (MathF.Ceiling(heroine.Reflexes.Gaze!.Value.X), MathF.Ceiling(heroine.Reflexes.Gaze.Value.Y)));

        hand.Tap("話しかける");
        // ToList makes the lazy query run here: 90 single frames, with the mouth read after each.
        var mouths = Enumerable.Range(0, 90).Select(_ =>
        {
            run.Frames(1);
            return heroine.Reflexes.Mouth;
        }).ToList();
        Assert.Equal("voice/system/home/Voice_Home_002", Assert.Single(Run.Sound.Listener!.Heard).Cue.Sheet);
        Assert.True(mouths.Max() > 0.4f, $"her mouth opens no wider than {mouths.Max()}");
        // From its widest moment on, the mouth must nearly close again; one that stays open fails.
        Assert.Contains(mouths.Skip(mouths.IndexOf(mouths.Max())), static mouth => mouth < 0.15f);
    }

    [Fact]
    public void Music_fades_over_a_movie_plays_and_a_page_is_read()
    {
        hand.Tap("昼の事務所");
        run.Frames(90);
        hand.Tap("レッスン");
        run.Frames(90);
        var (first, second) = (Run.Sound.Listener!.Heard[0], Run.Sound.Listener.Heard[1]);
        // The end of the first piece minus the start of the second is their overlap in seconds.
        Assert.InRange(first.Start + first.Length - second.Start, 0.8, 1.7);

        hand.Tap("ムービー");
        var film = Run.Scenes.Active.Roots[0].GetBelow<FilmPlayer>()!;
        run.Until(() => film.State == FilmState.Playing);
        hand.Tap("とじる");

        var read = new List<string>();
        var page = Run.Scenes.Active.Roots[0].GetBelow<WebPage>(inactiveToo: true)!;
        using var loads = R3.ObservableSubscribeExtensions.Subscribe(page.Loaded, loaded => read.Add(loaded.Address));
        hand.Tap("お知らせ");
        run.Until(() => read.Count == 1);
        run.Frames(2);
        // The first of the list.
        Run.Input.Down(new System.Numerics.Vector2(700, 570));
        // Frames pass between pressing and letting go, so that the two don't fall into the same
        // frame.
        run.Frames(2);
        Run.Input.Up(new System.Numerics.Vector2(700, 570));
        run.Until(() => read.Count == 2);
        Assert.Contains("news?id=", read[1]);
    }
}
