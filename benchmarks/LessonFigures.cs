/*
 * Times SampleLesson on one chapter, first over the chapter's own length and then over 1000 turns.
 * The master tables are set up first and then a small player with four cards and one deck, because
 * the chapter and the deck are read back from those two managers.
 */
using BRIO;
using BRIO.Menu.Lesson.LessonAction;
using ContentBuilder.Master;
using Engine;
using Quill.Network;

namespace Benchmarks;

/// <summary>A lesson is computed whole in the frame in which it begins.</summary>
internal static class LessonFigures
{
    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run();
        Run.Log.Printer = static _ => { };
        var assets = MasterTables.Build("content").Assets;
        MasterModelManager.Instance.Setup(assets);
        var master = MasterModelManager.Instance;
        // Each card's id is its heroine's, so the deck can name 1, 3, 8 and 16. A heroine without
        // a card in the tables ends in a null reference here.
        UserModelManager.Instance.SetPlayerData(new Player.Answer
        {
            card_list = [.. new[] { 1, 3, 8, 16 }.Select(heroine => new Common.CardData
            {
                id = heroine, master_id = Array.Find(assets.CardMasterAsset.ModelList, card => card.HeroineId == heroine)!.Id,
                level = 1, tree_step = 1, lesson_actor_skill = new() { level = 3, limit = 5 },
            })],
            link_bonus_list = [.. new[] { 1, 101, 202 }.Select(static id => new Common.LinkBonusData { id = id, level = 1 })],
            lesson_deck_list = [new() { id = 1, card_ids = [1, 3, 8, 16] }],
        });
        var (chapter, deck) = (master.GetLessonStage(1, 1, 1)!, UserModelManager.Instance.LessonDeckList[0]);

        // Each call counts it up, so no two rounds share a seed.
        var seed = 0;
        yield return Figure.Lasting($"A lesson of {chapter.Length} turns, from its seed", () => SampleLesson.Play(chapter, deck, seed++, chapter.Length), 3);
        yield return Figure.Lasting("One of 1000 turns", () => SampleLesson.Play(chapter, deck, seed++, 1000), 100, rounds: 40);
    }
}
