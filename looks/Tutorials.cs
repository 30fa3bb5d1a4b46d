using BRIO;
using BRIO.Menu.Scenario;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The first hour of a new player, and the guides after it.</summary>
public static class Tutorials
{
    [Look("Tutorial/Opening")]
    public static void Opening(Run run)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Beginner);
        new Beginner(run).PlayUntil(static () => TutorialModel.Instance is { NextProgress: TutorialProgress.Prologue1, SubProgress: 1 });
        run.Frames(300);
    }

    [Look("Tutorial/Gacha")] public static void Gacha(Run run) => new Beginner(run).Come(TutorialProgress.Gacha);
    [Look("Tutorial/Gacha/Result")]
    public static void Scouted(Run run)
    {
        var beginner = new Beginner(run);
        beginner.Come(TutorialProgress.Gacha);
        beginner.PlayUntil(static () => PopupManager.Instance.Object.GetBelow<BRIO.Menu.Gacha.GachaTutorialResultPopup>().Exists());
        run.Frames(60);
    }

    [Look("Tutorial/Lesson")] public static void Lesson(Run run) => new Beginner(run) { Reads = true }.Come(TutorialProgress.Lesson);
    [Look("Tutorial/Training")] public static void Training(Run run) => new Beginner(run).Come(TutorialProgress.Enhance);
    [Look("Tutorial/Recording")] public static void Recording(Run run) => new Beginner(run).Come(TutorialProgress.Recording);
    [Look("Tutorial/Name")] public static void Name(Run run) => new Beginner(run).Come(TutorialProgress.NameEdit);
    [Look("Tutorial/Guide")] public static void Guide(Run run) => new Beginner(run).ComeHome();
}

/// <summary>Somebody who plays for the first time, agrees to everything, and taps what is pointed at.</summary>
public sealed class Beginner(Run run)
{
    /// <summary>Buttons that lead on where nobody points at anything, the nearest way first.</summary>
    private static readonly string[] Ways =
        ["okButton", "yes", "closeButtonList", "とじる", "skipButton", "touchButton", "returnButton", "proceedButton", "nextButton", "はじめる"];

    private const int ManyDeeds = 300;

    private readonly Hand hand = new(run) { Patience = 0 };

    /// <summary>Whether they begin stories at all. None is read to its end.</summary>
    public bool Reads { get; init; }

    /// <summary>The buttons that the player tapped.</summary>
    public List<string> Deeds { get; } = [];

    /// <summary>Whether somebody explains something.</summary>
    public static bool IsTold => TutorialManager.IsPlaying && Overlay.NextButton.ActiveInScene;

    private static TutorialView Overlay => TutorialManager.Instance.Object.GetBelow<TutorialView>()!;

    /// <summary>Starts the game, and plays up to the first words of a step.</summary>
    public World Come(TutorialProgress step)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Beginner);
        PlayUntil(() => TutorialModel.Instance.NextProgress == step && TutorialManager.IsPlaying);
        run.Frames(20);
        return world;
    }

    /// <summary>Plays through it all, and on to the first words at home.</summary>
    public World ComeHome()
    {
        var world = Come(TutorialProgress.NameEdit);
        PlayUntil(static () => GameModel.IsTutorialEnd && TutorialModel.Instance.Progress == TutorialProgress.Invalid && IsTold);
        run.Frames(20);
        return world;
    }

    /// <param name="isThere">Tells when to stop.</param>
    /// <param name="seconds">When there was nothing to do for so long, the game is frozen.</param>
    public void PlayUntil(Func<bool> isThere, float seconds = 60)
    {
        for (var idle = 0; !isThere(); idle++)
        {
            if (idle > Clock.Frames(seconds) || Deeds.Count > ManyDeeds)
            {
                var scene = SequenceManager.Instance.CurrentSceneType;
                throw new TimeoutException($"{scene} does not lead on. The last deeds: {string.Join(", ", Deeds.TakeLast(8))}");
            }
            run.Frames(1);
            if (idle % 10 == 0 && !isThere() && UIManager.Instance.IsTouchEnabled && GoOn())
                idle = 0;
        }
    }

    private bool GoOn()
    {
        if (ScenarioManager.IsValid && SequenceManager.Instance.IsScene(SceneType.Scenario))
            ScenarioManager.Instance.OnEndCommand();
        var pointer = TutorialManager.IsPlaying ? Overlay.Object.GetAllBelow<TutorialObjectHighlight>().Find(static one => one.Target.Exists()) : null;
        if (pointer.Exists())
            return Tap(pointer.Target!);
        if (IsTold)
            return Tap(Overlay.NextButton);
        var name = PopupManager.Instance.Object.GetBelow<TextInput>();
        if (name.Exists() && name.Text == "")
            hand.Type(name, "たかはし");
        return !Reads && Tap("スキップ") || Array.Exists(Ways, way => Tap(way));
    }

    private bool Tap(Aim aim)
    {
        try
        {
            hand.Tap(aim);
        }
        catch (HandException)
        {
            return false;
        }
        Deeds.Add($"{TutorialModel.Instance.NextProgress}: {aim}");
        return true;
    }
}
