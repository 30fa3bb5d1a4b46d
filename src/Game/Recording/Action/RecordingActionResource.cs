/*
 * Loads what a replay shows and hands it out by card or by turn. Load starts the requests together
 * and gives each an end signal from one shared Pending, which then leads to completedEvent,
 * whether they succeeded or not. Resource commands go through Hold, which notes their release;
 * Live2D heroines go through LoadHeroine and are released from their dictionary. Lookups belong
 * between completedEvent and Release, and may give null.
 */
using System.Numerics;

namespace BRIO.Menu.Recording;

/// <summary>
/// The figures and pictures of a replay. All of them are loaded before the first cut, so that nothing comes late however fast it
/// is played. What can't be had is missing, and the replay goes on.
/// </summary>
public sealed class RecordingActionResource
{
    private const int FirstCostume = 1;

    private static readonly Vector2 Live2DSize = new(750);

    private readonly List<Action> releases = [];
    private readonly Dictionary<long, Live2DCharaController> heroines = [];
    private readonly Dictionary<long, Figure> figures = [];

    /// <summary>The place where the anime plays, for each cut.</summary>
    public Sprite?[] ChapterBackgrounds { get; } = new Sprite?[3];

    /// <summary>
    /// Turns count from 1 and the places come round again: turn 3 gives index 2, turn 4 gives index
    /// 0.
    /// </summary>
    public Sprite? PlaceOf(RecordingActionSceneModel.TurnModel turn) => ChapterBackgrounds[(turn.Turn - 1) % ChapterBackgrounds.Length];
    public Live2DCharaController? HeroineOf(CastModel cast) => heroines.GetValueOrDefault(cast.CardModel.Id);
    public Figure? FigureOf(CastModel cast) => figures.GetValueOrDefault(cast.CardModel.Id);

    public void Load(RecordingActionSceneModel model, Component scene, Action completedEvent)
    {
        var pending = new Pending(scene);
        foreach (var cast in model.MainCastList)
        {
            var card = cast.CardModel;
            LoadHeroine(card, scene, pending.Add());
            var usual = new ResourceCommand<Figure>(ResourceType.CommonSpine, card.HeroineMaster.Id, FirstCostume);
            // If the card's own figure fails, the heroine's figure in FirstCostume is stored under
            // the same card id.
            Hold(card.SpineResourceCmd, Take, pending.Add(), () => Hold(usual, Take, pending.Add()));

            void Take(Figure figure) => figures[card.Id] = figure;
        }
        var (place, chapter) = (model.Product.Master?.LocationId ?? 0, model.Stage.Master.ChapterId);
        for (var i = 0; i < ChapterBackgrounds.Length; i++)
        {
            // The callback may run after the loop has moved on; reading i itself could then give
            // 3, past the end of the array.
            var index = i;
            Hold(new ResourceCommand<Sprite>(ResourceType.AnimBGChapter, place, chapter, i + 1), sprite => ChapterBackgrounds[index] = sprite, pending.Add());
        }

        // The widgets load these themselves, and find them at hand.
        Keep(new(ResourceType.AnimLogoB, place));
        foreach (var cast in model.CastList)
            Keep(cast.CardModel.CardCResourceCmd);
        foreach (var cast in model.Stage.CastList.Where(static cast => cast.HasAnime))
            Keep(cast.AnimCharaResourceCmd);
        foreach (var icon in model.CreateSkillIconIdList())
            Keep(new(ResourceType.RecordingSkill, icon));
        Live2DManager.Instance.LoadSituationAsset(pending.Add());
        pending.Then(completedEvent);

        void Keep(ResourceCommand<Sprite> command) => Hold(command, static _ => { }, pending.Add());
    }

    private void LoadHeroine(CardModel card, Component scene, Action ended) =>
        Live2DManager.Instance.LoadTexture(card.HeroineMaster.Id, card.CostumeId, Live2DSize, heroine =>
        {
            heroines[card.Id] = heroine;
            ended();
        }, isActive: false).AddTo(scene);

    private void Hold<T>(ResourceCommand<T> command, Action<T> take, Action ended, Action? otherwise = null) where T : class
    {
        // Noted before the load starts, so that Release also reaches commands that failed or are
        // still under way.
        releases.Add(command.Release);
        command.Load(thing =>
        {
            take(thing);
            ended();
        }, error =>
        {
            Run.Log.Error($"{command.AssetPath} is missing in the recording: {error.Message}");
            // Must come before ended: the fallback adds its own signal to pending first, so the
            // wait can't finish between the two loads.
            otherwise?.Invoke();
            ended();
        });
    }

    /// <summary>
    /// The collections are emptied too, so a second call finds nothing to release.
    /// </summary>
    public void Release()
    {
        foreach (var heroine in heroines.Values)
            heroine.Release();
        releases.ForEach(static release => release());
        releases.Clear();
        heroines.Clear();
        figures.Clear();
    }
}
