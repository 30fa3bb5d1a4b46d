/*
 * Shows a Live2D heroine with pickers for model, motion and expression, and drives her mouth and
 * gaze each update. Loading is asynchronous: ShowHeroine opens a bundle, and its callback sets the
 * model, refills the pickers and poses her. Music uses two players that trade roles, with
 * PlayMusic starting a change and Updated carrying the fade on through Fade. Voice and music
 * sheets are registered by name on first use, while the movie and the web page each have an object
 * that is switched on and off.
 */
using System.IO;
using System.Numerics;
using Engine;

namespace BRIO;

/// <summary>
/// The gallery's living page: a heroine who looks at the pointer and speaks with her own voice, and beside her music, a
/// movie and a web page.
/// </summary>
public sealed class HeroineShowcase : Component
{
    /// <summary>
    /// Seconds for a full unit of volume. Music rises only to 0.7, so a fade in or out takes about
    /// 0.7 × 1.5 = 1.05 seconds.
    /// </summary>
    private const float FadeTime = 1.5f;

    // A lively voice reads 0.1 to 0.2 on its bus.
    private const float MouthForLevel = 5;

    [Authored] private Character heroine = null!;
    [Authored] private Material evening = null!;
    [Authored] private Image view = null!;
    [Authored] private Dropdown names = null!;
    [Authored] private Dropdown motions = null!;
    [Authored] private Dropdown expressions = null!;
    [Authored] private SceneObject theatre = null!;
    [Authored] private FilmPlayer film = null!;
    [Authored] private SceneObject reader = null!;
    [Authored] private WebPage page = null!;

    private readonly SoundPlayer voice = new(Run.Sound, Run.Sound.Voices);

    // The one that fades in, and the one before it.
    private SoundPlayer music = new(Run.Sound, Run.Sound.Music) { Loop = true, Volume = 0 };
    private SoundPlayer before = new(Run.Sound, Run.Sound.Music) { Loop = true, Volume = 0 };
    private string wanted = "";
    private int costume = 1;
    private int facing;
    private int line;

    /// <summary>Where the agency's web pages are, with a slash at the end.</summary>
    public string PageAddress { get; set; } = "";

    protected override void Created() => ShowHeroine();

    /// <summary>
    /// Both music players are stopped, since either may be sounding in the middle of a fade.
    /// </summary>
    protected override void Deactivated()
    {
        voice.Stop();
        music.Stop();
        before.Stop();
        CloseMovie();
    }

    // Her

    private void Wear(int number)
    {
        costume = number;
        ShowHeroine();
    }

    private void ShowHeroine()
    {
        var id = names.Value + 1;
        // The picker counts from 0 and the ids from 1: the third name in costume 1 gives
        // Live2D/003/003_001.
        var path = $"Live2D/{id:D3}/{id:D3}_{costume:D3}";
        (voice.Sheet, line) = (Register($"voice/system/home/Voice_Home_{id:D3}"), 0);
        voice.Stop();
        Run.Bundles.Open(path, () =>
        {
            // Another heroine may have been chosen meanwhile.
            if (!heroine.Exists() || id != names.Value + 1)
                return;
            var model = Run.Assets.Find<CharacterModel>(path)!;
            heroine.Model = model;
            // Entry 0 of the model's motions and expressions is left out of the pickers, so later
            // lookups add 1 to the picked value. Options and lookups must keep the same offset.
            motions.Options = [.. model.Motions.Skip(1).Select(static motion => motion?.Name ?? "")];
            expressions.Options = [.. model.Expressions.Skip(1).Select(static expression => expression?.Name ?? "")];
            Pose();
        }, Run.Log.Exception);
    }

    private void Pose()
    {
        if (heroine.Model is { } model)
            heroine.Player.Pose(ClipsOf(model).Loop, model.Expressions[expressions.Value + 1]);
    }

    private void Move()
    {
        if (heroine.Model is { } model && ClipsOf(model) is var (to, loop))
            heroine.Player.Play(to, loop, null);
    }

    private void Feel() => heroine.Player.Play(null, null, heroine.Model?.Expressions[expressions.Value + 1]);

    private void Face(int side)
    {
        facing = side;
        Move();
    }

    /// <summary>
    /// Picks the clips for the chosen motion by the sign of facing: negative is left, positive
    /// right, zero centre. A motion that is null gives two null clips.
    /// </summary>
    private (CharacterClip? To, CharacterClip? Loop) ClipsOf(CharacterModel model) => (model.Motions[motions.Value + 1], facing) switch
    {
        (null, _) => default,
        (var motion, < 0) => (motion.Left, motion.LeftLoop),
        (var motion, > 0) => (motion.Right, motion.RightLoop),
        (var motion, _) => (motion.Center, motion.CenterLoop),
    };

    private void Speak()
    {
        if (Run.Sound.FindSheet(voice.Sheet) is { Cues.Count: > 0 } sheet)
            voice.Play(line++ % sheet.Cues.Count);
    }

    /// <summary>Colours her like the picture behind her.</summary>
    private void ChangeLight() => view.Material = heroine.Material = heroine.Material is null ? evening : null;

    protected override void Updated()
    {
        var reflexes = heroine.Reflexes;
        // Dividing by the voice's own volume keeps the mouth from closing when the voice is turned
        // down. At volume 1, a level of 0.1 opens it halfway and 0.2 fully.
        var mouth = Math.Clamp(Run.Sound.Voices.Level * MouthForLevel / voice.Volume, 0, 1);
        // Moves a share of the remaining way, about a third at 60 frames a second; the cap at 1
        // prevents overshooting after a long frame.
        reflexes.Mouth += (mouth - reflexes.Mouth) * Math.Min(1, Run.Clock.Delta * 20);
        var camera = Object.GetAbove<Canvas>()!.Camera;
        if (heroine.Model is { } model && camera.Exists())
        {
            // Measured from her eyes in her own coordinates, 320 units being a full turn of the
            // gaze: a pointer 160 units to the side gives 0.5.
            var way = (camera.ToLocal(Run.Input.Pointer.Position, heroine.Place) - new Vector2(0, model.EyeLevel)) / 320;
            reflexes.Gaze = (Math.Clamp(way.X, -1, 1), Math.Clamp(way.Y, -1, 1));
            reflexes.BodyFollows = 10;
        }
        Fade();
    }

    // Music

    /// <summary>Goes over to a piece while the present one fades away; to silence without a name.</summary>
    private void PlayMusic(string sheet)
    {
        if (sheet == wanted)
            return;
        // After the swap, the piece that was playing fades out as before, and the older player is
        // cut off and reused. A second change during a fade therefore silences the older piece at
        // once. The name "-" stops here, leaving only the fade out.
        wanted = sheet;
        (music, before) = (before, music);
        music.Stop();
        music.Volume = 0;
        if (sheet == "-")
            return;
        music.Sheet = Register($"bgm/{sheet}");
        music.Play();
    }

    private void Fade()
    {
        var step = Run.Clock.RealDelta / FadeTime;
        music.Volume = Math.Min(0.7f, music.Volume + step);
        before.Volume = Math.Max(0, before.Volume - step);
        if (before.Volume == 0 && before.State == SoundState.Playing)
            before.Stop();
    }

    private static string Register(string name)
    {
        // Adds the sheet only once. Without a content folder nothing is added, yet the name is
        // still returned.
        if (Run.Sound.FindSheet(name) is null && Run.Current.Options.ContentFolder is { } content)
            Run.Sound.AddSheet(name, Path.Combine(content, "sound", name + ".acb"));
        return name;
    }

    // Movie and page

    private void PlayMovie(string name)
    {
        theatre.Active = true;
        film.Load(Path.Combine(Run.Current.Options.ContentFolder ?? "", "movie", name + ".usm"));
        film.Play();
    }

    private void CloseMovie()
    {
        film.Stop();
        // Deactivated comes through here too, when the theatre may already be gone.
        if (theatre.Exists())
            theatre.Active = false;
    }

    private void OpenPage(string address)
    {
        reader.Active = true;
        page.Load(PageAddress + address);
    }

    private void ClosePage() => reader.Active = false;
}
