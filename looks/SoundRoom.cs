/*
 * Sets up a room of buttons and sliders for trying out songs, greetings, films and volumes,
 * without the game's usual start. Open creates the managers itself, waits until sound and movies
 * are ready, loads the scene and then wires each control by the name of its object. A button's
 * name picks one of the local functions, a slider's name is a SoundVolumeType.
 */
using BRIO;
using BRIO.Movie;
using BRIO.Sound;
using Engine;
using R3;

namespace Looks;

/// <summary>Everything that sounds on the first screens, one touch away.</summary>
public static class SoundRoom
{
    private sealed class RoomSoundManager : SceneSoundManagerBase;

    [Look("Sound/Room")]
    public static void Open(Run run)
    {
        // Comes first, because both managers below are initialized with its save and download
        // data.
        GameManager.CreateInstance();
        var settings = GameManager.Instance.SaveData;
        CriSoundManager.CreateInstance();
        CriSoundManager.Instance.Initialize(settings, GameManager.Instance.DownloadData);
        CriMovieManager.CreateInstance();
        CriMovieManager.Instance.Initialize(settings, GameManager.Instance.DownloadData);
        run.Until(static () => CriSoundManager.IsInitialized && CriMovieManager.IsInitialized);
        Look.OpenScene(run, nameof(SoundRoom));

        var room = Run.Scenes.Active.Roots[0];
        var voices = CriSoundManager.Instance.CreateSceneSoundManager<RoomSoundManager>(GameManager.Instance);
        var movie = new CriMovieControllerForUI(new CriMovieForUIParam([], room.GetAllBelow<TextureImage>()[0], 1, loop: false, autoPlay: false));
        foreach (var button in room.GetAllBelow<Button>())
            button.Clicks.Subscribe(_ => Play(button.Object.Name));
        foreach (var slider in room.GetAllBelow<Slider>())
        {
            var type = Enum.Parse<SoundVolumeType>(slider.Object.Name);
            // The settings hold percentages and the slider takes a fraction, so 80 becomes 0.8.
            slider.Value = settings.SoundVolumes[(int)type] / 100f;
            slider.Values.Subscribe(value => CriSoundManager.Instance.SetVolume(type, value));
        }

        void Play(string name)
        {
            // Song12 plays song 12, Heroine3 greets as heroine 3, and any other name loses its
            // first five letters, so that MovieAbc shows Abc. New buttons have to be named in this
            // way.
            if (name.StartsWith("Song"))
                CriSoundManager.BgmManager.Play(int.Parse(name[4..]), 1, 1, true);
            else if (name.StartsWith("Heroine"))
                Greet(int.Parse(name[7..]));
            else
                Show(name["Movie".Length..]);
        }

        void Greet(int heroine)
        {
            var line = new VoiceModel(heroine, new SituationAsset.SituationSet(Situation(), 1));
            voices.LoadSituationVoice(line, () => voices.PlaySituationVoice(line));
        }

        void Show(string name)
        {
            CriSoundManager.BgmManager.Stop(0.25f);
            movie.Initialize(name);
            // The movie is not ready at once after Initialize, so playing waits for IsReady.
            voices.Once(() => movie.IsReady, () => movie.PlayAtOptionVolume(1));
        }
    }

    /// <summary>
    /// Lower bounds belong to a span and upper ones do not: 11 is already noon, and 23 to 4 fall to
    /// the last case.
    /// </summary>
    private static SituationType Situation() => (Run.Clock.UtcNow + TimeManager.UTCJapan).Hour switch
    {
        >= 5 and < 11 => SituationType.HomeMorning,
        >= 11 and < 17 => SituationType.HomeNoon,
        >= 17 and < 23 => SituationType.HomeNight,
        _ => SituationType.HomeMidNight,
    };
}
