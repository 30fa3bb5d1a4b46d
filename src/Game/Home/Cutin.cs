/*
 * Loads the templates of all announcements side by side, then plays their copies in list order
 * with a fade between them. Prepare waits until each template and its contents have come or
 * failed, and until the sounds are there. Play walks through animeList by index and calls itself
 * for the next one; after the last, OnStart's callback leaves for home. OnRelease gives back the
 * copies and then their templates.
 */
using Quill.AssetBundle;
using BRIO.Menu.Home;
using BRIO.Sound;

namespace BRIO.Menu.Cutin;

/// <summary>Shows all announcements, one after the other, and goes home.</summary>
public sealed class Cutin : Screen<Destination>
{
    private const float FadeTime = 0.3f;

    [Authored] private SceneObject root;
    [Authored] private Button skipButton;

    /// <summary>
    /// Holds only commands whose template has come; OnRelease gives these back.
    /// </summary>
    private readonly List<PrefabRequestCommand<CutinAnime>> resourceList = [];
    /// <summary>
    /// Has one slot for each announcement, so the order holds whichever template comes first. A
    /// slot stays null if its template failed.
    /// </summary>
    private CutinAnime?[] animeList = [];
    private CutinAnime? current;

    protected override Task Prepare(Destination to)
    {
        var list = HomeModel.Instance.CutinList ?? [];
        animeList = new CutinAnime?[list.Length];
        var loading = new Pending(this);
        for (var i = 0; i < list.Length; i++)
        {
            // The loop variable is shared by all closures and has moved on when a template comes,
            // so each round keeps its own copy.
            var (place, cutin, loaded) = (i, list[i], loading.Add());
            cutin.PrefabResourceCommand.RequestAsObservable().Subscribe(template =>
            {
                resourceList.Add(cutin.PrefabResourceCommand);
                var anime = animeList[place] = template.Copy(root);
                // The copy reports to loading itself, once its banners and movies are done.
                anime.Init(cutin, loaded);
                anime.Object.Active = false;
            }, end =>
            {
                // Only a failure is reported here, since Init does it after a success. Without
                // this call Prepare would wait forever for a missing template.
                if (end.IsFailure)
                    loaded();
            }).AddTo(this);
        }
        this.OnTap(skipButton, () =>
        {
            // This only raises the flag; the state that is playing notices it and moves on.
            if (current.Exists())
                current.isSkip = true;
        });
        CriSoundManager.Instance.CreateSceneSoundManager<CutinSceneSoundManager>(this).Load(loading.Add());
        return ScreenStep.Await(this, loading.Then);
    }

    // Without any announcement this comes before the change to this scene is over.
    protected override void OnStart() => Play(0, () => this.Once(static () => SequenceManager.Instance.IsScene(SceneType.Cutin), () =>
    {
        HomeModel.Instance.ReleaseCutin();
        ScreenStep.Leave(this, new(SceneType.Home), static () => CriSoundManager.BgmManager.Pause(false));
    }));

    /// <summary>Plays this one and all after it. One that could not be loaded is left out.</summary>
    public void Play(int index, Action onCompleted)
    {
        if (index >= animeList.Length)
        {
            onCompleted();
            return;
        }
        var anime = animeList[index];
        if (!anime.Exists())
        {
            Play(index + 1, onCompleted);
            return;
        }
        current = anime;
        anime.Object.Active = true;
        anime.Play(() =>
        {
            // The last one stays visible without a fade while the screen is left. Of three, those
            // at 0 and 1 fade and the one at 2 does not.
            if (index + 1 >= animeList.Length)
            {
                onCompleted();
                return;
            }
            // The swap is done in the callback of the fade, so that it happens behind the cover.
            TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime, () =>
            {
                anime.Object.Active = false;
                TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime);
                Play(index + 1, onCompleted);
            });
        });
    }

    protected override void OnRelease()
    {
        // Covers copies that were never played, too, as they have loaded their banners and movies
        // all the same.
        foreach (var anime in animeList)
            if (anime.Exists())
                anime.Release();
        foreach (var template in resourceList)
            template.Release(false);
        resourceList.Clear();
    }
}

public sealed class CutinSceneSoundManager : SceneSoundManagerBase
{
    private readonly CueSheetCommand se = new(CueSheetType.GachaSe);

    public static CutinSceneSoundManager? Instance => CriSoundManager.Find<CutinSceneSoundManager>();

    public void Load(Action? completedEvent) => Load(se, completedEvent);
    public void PlayGachaSe() => PlaySe(se, "gacha_011");
}
