using System.Numerics;
using BRIO.Sound;

namespace BRIO.Title;

/// <summary>A heroine who welcomes the player: her eyes follow the finger, and she answers when she is tapped.</summary>
public sealed class TitleHeroine : Component
{
    private const float GreetingTime = 2.6f;

    /// <summary>So many pixels away from her eyes, she looks aside as far as she can.</summary>
    private const float Sight = 520;

    [Authored] private Character heroine;
    [Authored] private Button touch;
    [Authored] private int heroineId;

    // Numbers of her model
    [Authored] private int motion;
    [Authored] private int expression;
    [Authored] private int greeting = 23;
    [Authored] private int joy = 13;

    /// <summary>Seconds until she greets by herself; 0 for never.</summary>
    [Authored] private float greetsAfter;

    private IDisposable? greetingEnd;
    private bool speaks;

    protected override void Created()
    {
        // Without her the others welcome the player.
        if (heroine.Model is null)
        {
            Object.Active = false;
            return;
        }
        heroine.Player.Pose(heroine.Model!.Motions[motion]!.CenterLoop, heroine.Model.Expressions[expression]);
        var sound = CriSoundManager.Instance.CreateSceneSoundManager<TitleSceneSoundManager>(this);
        this.OnTap(touch, () =>
        {
            speaks = true;
            sound.Speak(heroineId);
            Greet();
        });
        if (greetsAfter > 0)
            this.After(greetsAfter, Greet);
    }

    private void Greet()
    {
        Play(greeting, joy);
        greetingEnd?.Dispose();
        greetingEnd = this.After(GreetingTime, () =>
        {
            speaks = false;
            Play(motion, expression);
        });
    }

    private void Play(int motion, int expression) =>
        heroine.Player.Play(heroine.Model!.Motions[motion]!.Center, heroine.Model.Motions[motion]!.CenterLoop, heroine.Model.Expressions[expression]);

    protected override void Updated()
    {
        heroine.Reflexes.Mouth = speaks && CriSoundManager.IsValid ? CriSoundManager.Instance.GetRms<TitleSceneSoundManager>() : 0;
        if (BackgroundManager.Instance.CurrentBackground is var place && place.Exists())
            heroine.Material = place.GetLive2dMaterial(false);
        var camera = Object.GetAbove<Canvas>()!.Camera;
        if (!camera.Exists())
            return;
        var way = (camera.ToLocal(Run.Input.Pointer.Position, heroine.Place) - new Vector2(0, heroine.Model!.EyeLevel)) / Sight;
        heroine.Reflexes.Gaze = (Math.Clamp(way.X, -1, 1), Math.Clamp(way.Y, -1, 1));
        heroine.Reflexes.BodyFollows = 6;
    }
}
