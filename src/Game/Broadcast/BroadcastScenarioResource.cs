/*
 * Gathers what a broadcast needs before it can start. Load works in three waits that build on each
 * other: first the scripts, because the places, heroines and songs are read from them, then the
 * download of the files, then the pictures, figures and sounds together. Scripts and single
 * pictures go through Hold, which notes how to release them and lets the wait end even if one of
 * them fails. Release gives back what was held, with the heroines and places.
 */
using System.Numerics;
using BRIO.Menu.Scenario;

namespace BRIO.Menu.Broadcast.Scenario;

/// <summary>
/// The scripts, pictures and voices of a broadcast. All of it is there before the first word, for nothing may come late on the
/// air. Without its scripts there is no broadcast; what else can't be had is missing, and it goes on.
/// </summary>
internal sealed class BroadcastScenarioResource
{
    /// <summary>
    /// One entry for each command given to Hold, also for those that failed to load.
    /// </summary>
    private readonly List<Action> releases = [];
    /// <summary>
    /// A stamp whose picture failed has no entry here, so PictureOf answers null and callers must
    /// be ready for that.
    /// </summary>
    private readonly Dictionary<ItemTypeId, Sprite> stamps = [];

    /// <summary>The scripts of the broadcast's parts, in their order.</summary>
    public BroadcastScenarioAsset[] Parts { get; private set; } = [];
    public ScenarioSceneModel Places { get; } = new();
    public ScenarioHeroineModel Heroines { get; } = new() { Size = new Vector2(1300, 750), Nearness = 1 };

    /// <summary>The table before which the heroines sit.</summary>
    public Sprite? Table { get; private set; }

    public Sprite? PictureOf(ItemModel stamp) => stamps.GetValueOrDefault(stamp.TypeId);

    public async Task Load(BroadcastScenarioModel model, BroadcastScenarioSceneSoundManager sound, Component scene)
    {
        // Throws if a script is missing, so nothing below runs without the full set.
        Parts = await LoadParts(model, scene);
        var places = Parts.SelectMany(static part => part.Backgrounds).Distinct().ToArray();
        var heroines = Parts.SelectMany(static part => part.Heroines).Distinct().ToArray();
        var songs = Parts.SelectMany(static part => part.BgmIds).Distinct().ToArray();
        // The heroines on air are known from the server, or from what is said.
        if (model.HeroineIds.Length == 0)
            model.HeroineIds = [.. heroines.Select(static heroine => heroine.heroineId).Distinct()];
        var files = new DownloadModel(
            [
                .. places.Select(static place => new ResourceCommand<BG.Background>(ResourceType.Background, place.id, place.subId).AssetPath),
                .. heroines.Select(static heroine => new ResourceCommand<Live2DChara>(ResourceType.Live2D, heroine.heroineId, heroine.costumeId).AssetPath),
            ],
            [
                .. songs.Select(static song => new CueSheetCommand(CueSheetType.Bgm, song).CueSheetName),
                new CueSheetCommand(CueSheetType.BroadCast, model.EventId, model.DayCount).CueSheetName,
                new CueSheetCommand(CueSheetType.ScenarioSe).CueSheetName,
            ], displayImage: true);
        // Lack of space ends this step through failed and not through done. The loading below
        // relies on the files being there, so it must stay after this wait.
        await ScreenStep.Await(scene, (done, failed) =>
            DownloadManager.Instance.Download(files, completedEvent: done, notEnoughSpaceEndEvent: () => failed(null)));
        // These loads run side by side. Then comes last, when each of them has taken its own
        // callback from Add, and done is called once they have all ended.
        await ScreenStep.Await(scene, done =>
        {
            var pending = new Pending(scene);
            Hold(new ResourceCommand<Sprite>(ResourceType.BroadcastTable, model.EventId, model.DayCount), table => Table = table, pending.Add());
            foreach (var stamp in model.StampItemModels)
                Hold(stamp.ThrownPicture, picture => stamps[stamp.TypeId] = picture, pending.Add());
            Heroines.Load(heroines, pending.Add());
            Places.LoadBackgrounds(places, scene, pending.Add());
            sound.Load(model, songs, pending.Add());
            pending.Then(done);
        });
    }

    private async Task<BroadcastScenarioAsset[]> LoadParts(BroadcastScenarioModel model, Component scene)
    {
        // Slots count from 0 but scripts from 1: a PartCount of 3 asks for scripts 1, 2 and 3 and
        // fills slots 0, 1 and 2.
        var parts = new BroadcastScenarioAsset?[model.PartCount];
        await ScreenStep.Await(scene, done =>
        {
            var pending = new Pending(scene);
            for (var i = 0; i < parts.Length; i++)
            {
                // The loop has one i for all callbacks, and a script may arrive when i has moved
                // on. The copy puts each script into its own slot.
                var index = i;
                var script = new ResourceCommand<BroadcastScenarioAsset>(ResourceType.ScenarioBroadcast, model.EventId, model.DayCount, i + 1);
                Hold(script, part => parts[index] = part, pending.Add());
            }
            pending.Then(done);
        });
        BroadcastScenarioAsset[] found = [.. parts.OfType<BroadcastScenarioAsset>()];
        // A failed script leaves its slot null and OfType drops it, so 2 found of 3 stops the
        // broadcast. The test for 0 is for a PartCount of 0, where nothing would be too short.
        if (found.Length == 0 || found.Length < parts.Length)
            throw new SequenceException(new InvalidDataException("アセット読み込みエラーです。"));
        return Array.TrueForAll(found, static part => part.IsCorrect) ? found : throw new SequenceException(new InvalidDataException("シナリオ情報が正しく読み込めません"));
    }

    /// <summary>
    /// The release is noted before loading starts, so Release also covers what is still on its way.
    /// Both outcomes must call ended, or the wait that counts on it would not finish.
    /// </summary>
    private void Hold<T>(ResourceCommand<T> command, Action<T> take, Action ended) where T : class
    {
        releases.Add(command.Release);
        command.Load(thing =>
        {
            take(thing);
            ended();
        }, error =>
        {
            Run.Log.Error($"{command.AssetPath} is missing on the air: {error.Message}");
            ended();
        });
    }

    /// <summary>
    /// Emptying the list keeps a second call from running the same releases again.
    /// </summary>
    public void Release()
    {
        Heroines.Release();
        Places.Release();
        releases.ForEach(static release => release());
        releases.Clear();
    }
}
