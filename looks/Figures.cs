/*
 * Puts a cast of 19 figures on a stage and turns button names into commands for them. Open loads
 * the scene before the constructor runs, as the room field reads the active scene's root, and then
 * waits until all figures stand. Call loads them, Stand places each as it arrives, and the last
 * one starts the motion; a change of costume takes the same path.
 */
using System.Numerics;
using BRIO;
using Engine;
using R3;

namespace Looks;

/// <summary>All little figures side by side, with buttons to try out what they can do.</summary>
public sealed class Figures
{
    // Teachers have one costume only and stand at the back.
    private static readonly int[] Cast = [101, 102, 103, .. Enumerable.Range(1, 16)];
    private static readonly SpineMotionType[] Motions = Enum.GetValues<SpineMotionType>()[1..];

    private readonly SceneObject room = Run.Scenes.Active.Roots[0];
    private readonly List<Figure> figures = [];
    private SpineMotionType motion = SpineMotionType.Wait;
    private int view = 2, costume = 1;

    [Look("Figures/All")] public static void All(Run run) => Open(run);
    [Look("Figures/Dance")] public static void Dance(Run run) => Open(run).Do(SpineMotionType.Dance);
    [Look("Figures/Show")] public static void Show(Run run) => Open(run).Do("Show");
    [Look("Figures/ShowTime")] public static void ShowTime(Run run) => Open(run).Perform();
    [Look("Figures/Backs")] public static void Backs(Run run) => Open(run).Do("View 03");

    private static Figures Open(Run run)
    {
        Look.OpenScene(run, "FigureStage");
        var stage = new Figures();
        run.Until(() => stage.figures.Count == Cast.Length);
        return stage;
    }

    private Figures()
    {
        // The button's name is the command, such as "View 03"; a name whose first word the switch
        // doesn't know does nothing.
        foreach (var button in room.GetAllBelow<Button>())
            button.Clicks.Subscribe(_ => Do(button.Object.Name));
        Call();
    }

    private void Do(string wish)
    {
        var at = Array.IndexOf(Motions, motion);
        switch (wish.Split(' ')[0])
        {
            case "Next": Do(Motions[(at + 1) % Motions.Length]); break;
            // Adding Length - 1 steps back without a negative remainder: from 0 of 10 it gives 9.
            case "Back": Do(Motions[(at + Motions.Length - 1) % Motions.Length]); break;
            // '3' - '0' is 3, so "View 03" sets view 3; the current motion is then played again to
            // take on the new view.
            case "View": view = wish[^1] - '0'; Do(motion); break;
            case "Hurry": Run.Clock.Scale = Run.Clock.Scale % 3 + 1; break;
            case "Costume": costume = 3 - costume; Call(); break;
            case "Time": Perform(); break;
            // The motion field stays as it is, so Next goes on from the last chosen motion.
            case "Show":
                // Everyone does what she likes best.
                for (var i = 0; i < figures.Count; i++)
                    figures[i].Play(SpineMotionName.Get(Motions[(i * 5 + 4) % Motions.Length], i % 3 == 0, false), loop: true);
                break;
        }
    }

    private void Do(SpineMotionType wanted)
    {
        motion = wanted;
        var name = SpineMotionName.Get(motion, view == 1, view == 3);
        room.GetAllBelow<Label>().Find(static label => label.Object.Name == "Motion")!.Text = name;
        figures.ForEach(figure => figure.Play(name, loop: true));
    }

    /// <summary>A timeline moves three of those in front.</summary>
    private void Perform()
    {
        var player = room.GetBelow<TimelinePlayer>()!;
        var dances = 0;
        // The first two times Dance is asked about, the answer is Dance, the third time an empty
        // label. The counter is local, so each performance counts anew.
        player.Get<TimelineJumpController>()!.onProcessJump = label => label == "Dance" && dances++ < 2 ? "Dance" : "";
        for (var i = 0; i < 3; i++)
        {
            var (figure, tracks) = (figures[i + 14], player.Timeline!.Find("Students")!.Tracks[i]);
            player.Bind(tracks.Find("SkeletonAnimationTrack")!, figure);
            player.Bind(tracks.Find("CharacterTransformTrack")!, figure.GetOrAdd<Animator>());
            player.Supply(((EffectClip)tracks.Find("Effect")!.Tracks[0].Clips[0]).On, figure.Object);
        }
        player.Play();
    }

    private void Call()
    {
        figures.ForEach(static figure => figure.Object.Destroy());
        figures.Clear();
        for (var i = 0; i < Cast.Length; i++)
        {
            // The callback may run after the loop has moved on, and i is shared by all turns, so
            // place keeps this turn's number.
            var (id, place) = (Cast[i], i);
            var stage = room.GetAllBelow<Canvas>()[0].Object.Child("Figures");
            // Id 7 in costume 2 gives Spine/Common/007/Common_007_002; ids above 100 keep 001.
            var path = $"Spine/Common/{id:D3}/Common_{id:D3}_{(id > 100 ? 1 : costume):D3}";
            Run.Bundles.Open(path, () => Stand(Run.Assets.Find<Template>(path)!.Make<Figure>(stage), place), Run.Log.Exception);
        }
    }

    /// <summary>Three rows, the front one largest.</summary>
    private void Stand(Figure figure, int place)
    {
        // The rows hold 5, 7 and 7 places, which makes the 19 of Cast. Place 5 is row 1, column 0
        // of 7: X is (0 - 3) * (176 - 14) = -486 and Y is 152.
        var (row, column, count) = place < 5 ? (2, place, 5) : place < 12 ? (1, place - 5, 7) : (0, place - 12, 7);
        figure.Place.Offset = new Vector2((column - (count - 1) / 2f) * (176 - row * 14), row * 152);
        figure.Place.Zoom = 0.72f - row * 0.05f;
        figure.Canvas.Order = 10 - row;
        figures.Add(figure);
        if (figures.Count == Cast.Length)
            Do(motion);
    }
}
