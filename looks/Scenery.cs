/*
 * Shows backgrounds alone, with a heroine in their light, or blurred and changing behind the home
 * screen, and the effects of touches over a dialog. Loading answers through callbacks, so the
 * looks set a flag there and let run.Until move the game on until it turns. Act and Light first
 * call Clear, which starts the game at its title and turns off what the scene shows.
 */
using BRIO;
using Engine;

namespace Looks;

/// <summary>Backgrounds, and the effects that lie over all screens. A single background, such as Backgrounds/Background006_2, opens by its path.</summary>
public static class Scenery
{
    [Look("Backgrounds/Blurred")]
    public static void Blurred(Run run)
    {
        HomeScreens.Open(run);
        BackgroundManager.Instance.ChangeBackgroundBlur(true, true);
    }

    /// <summary>Half way from the agency to the archive.</summary>
    [Look("Backgrounds/Change")]
    public static void Change(Run run)
    {
        HomeScreens.Open(run);
        var isThere = false;
        BackgroundManager.Instance.ChangeType(BackgroundType.Collection, false, false, 3, () => isThere = true, null);
        run.Until(() => isThere);
    }

    // Places that stories change.

    [Look("Backgrounds/Train")] public static void Train(Run run) => Act(run, 21, 1, 0, 5);
    [Look("Backgrounds/Bus")] public static void Bus(Run run) => Act(run, 22, 1, 0, 3);
    [Look("Backgrounds/Balloon")] public static void Balloon(Run run) => Act(run, 28, 1, 1, 12);
    [Look("Backgrounds/BalloonEvening")] public static void BalloonEvening(Run run) => Act(run, 28, 2, 1, 9);
    [Look("Backgrounds/SquidBoats")] public static void SquidBoats(Run run) => Act(run, 28, 3, 1, 1);
    [Look("Backgrounds/Rain")] public static void Rain(Run run) => Act(run, 6, 4, 0, 3);
    [Look("Backgrounds/Picture")] public static void Picture(Run run) => Act(run, 212, 1, 0, 1);
    [Look("Backgrounds/Foyer")] public static void Foyer(Run run) => Act(run, 56, 1, 2, 1);

    /// <summary>
    /// Background, variant and action choose what is shown, then the seconds pass: Train waits 5 *
    /// 30 = 150 frames after the change is done.
    /// </summary>
    private static void Act(Run run, int id, int subId, int actionId, int seconds)
    {
        Clear(run);
        var isThere = false;
        var places = BackgroundManager.Instance;
        // Change takes the loaded place, so it can only be called from within the callback of
        // Load. The flag turns when the change reports its end, not the loading.
        places.Load(id, subId, place => places.Change(place, actionId, false, false, 0, () => isThere = true, null), null);
        run.Until(() => isThere);
        run.Frames(seconds * 30);
    }

    /// <summary>Hides all that stands before the background.</summary>
    private static void Clear(Run run)
    {
        Playing.Start(run, SceneType.Title);
        // Turns off only the roots of the active scene, so the background must not lie below one
        // of them.
        foreach (var root in Run.Scenes.Active.Roots)
            root.Active = false;
    }

    /// <summary>The agency's evening and night, and a heroine in their light.</summary>
    [Look("Backgrounds/Evening")] public static void Evening(Run run) => Light(run, 2);
    [Look("Backgrounds/Night")] public static void Night(Run run) => Light(run, 3);

    private static void Light(Run run, int subId)
    {
        Clear(run);
        var isThere = false;
        // The background has to be in place before the heroine is loaded, because her material is
        // taken from the current one.
        BackgroundManager.Instance.Change(14, subId, false, false, 0, () => isThere = true, null);
        run.Until(() => isThere);
        // Made after Clear, so it is not among the roots that were turned off.
        var canvas = new SceneObject("Heroine").Add<Canvas>();
        // The view below has the same size as this texture, 1000 by 930, and so shows it
        // unstretched.
        Live2DManager.Instance.LoadTexture(1, 1, new(1000, 930), chara =>
        {
            var view = new SceneObject("View") { Parent = canvas.Object }.Add<TextureImage>();
            (view.Texture, view.Material) = (chara.Texture, BackgroundManager.Instance.CurrentBackground!.GetLive2dMaterial(false));
            (view.Place.Size, view.Place.Offset) = (new(1000, 930), new(0, -90));
            // The same flag now runs the other way: it was true since the background came, and
            // false means that the heroine is there too.
            isThere = false;
        });
        run.Until(() => !isThere);
    }

    /// <summary>Two taps, and a finger on its way over a dialog.</summary>
    [Look("Effects/Touch")]
    public static void Touch(Run run)
    {
        Framework.OK(run);
        run.Frames(15);
        TapEffectManager.Instance.PlayTapEffect(new(-380, 120));
        run.Frames(2);
        TapEffectManager.Instance.PlayTapEffect(new(-220, -60));
        Run.Input.Down(new(760, 200));
        // One frame after each move lets the game see every point of the curve. The last is at x =
        // 760 + 13 * 28 = 1124, and the finger is still down in the picture.
        for (var i = 0; i < 14; i++)
        {
            Run.Input.Move(new(760 + i * 28, 200 + 120 * MathF.Sin(i * 0.35f)));
            run.Frames(1);
        }
        // At the end the three tap effects are 19, 17 and 3 frames old, so they show different
        // stages.
        TapEffectManager.Instance.PlayTapEffect(new(0, 200));
        run.Frames(3);
    }
}
