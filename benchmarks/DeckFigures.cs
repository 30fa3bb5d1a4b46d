using System.Diagnostics;
using BRIO;
using BRIO.Menu.Edit;
using Engine;
using Looks;
using Quill.Network;

namespace Benchmarks;

/// <summary>Three hundred cards to choose a deck from, drawn without a graphics card.</summary>
internal static class DeckFigures
{
    private const int Cards = 300, Frames = 450;
    private const float Frame = 1000 / 30f;

    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run(new RunOptions { ContentFolder = Look.Content });
        Run.Log.Printer = static _ => { };
        Look.Open(run, "Edit");
        var user = UserModelManager.Instance;
        var own = user.CardList;
        for (var i = own.Length; i < Cards; i++)
            user.AddCard(new Common.CardData
            {
                id = 100_000 + i, master_id = own[i % own.Length].CardMasterId, level = 1 + i % 20, parameters = new(), tree_step = 1,
                lesson_actor_skill = new() { level = 1, limit = 5 }, actor_skill_list = [], reserve_card_ids = [], proper_unlock_list = [], get_at = i,
            });
        new Hand(run).Tap("まとめて編成");
        var scroll = PopupManager.Instance.Object.GetBelow<EditDeckMultiSelectPopup>()!.Object.GetBelow<ScrollView>()!;

        var times = new double[Frames];
        for (var i = 0; i < Frames; i++)
        {
            scroll.Content.Place.OffsetY += 12;
            var clock = Stopwatch.StartNew();
            run.Frames(1);
            Run.Drawing.Picture().Dispose();
            times[i] = clock.Elapsed.TotalMilliseconds;
        }
        yield return new Figure($"A frame of scrolling through {Cards} cards", Figure.Middle(times), null, Frame, "ms");
        yield return new Figure("The slowest of them", times.Max(), null, 3 * Frame, "ms");
    }
}
