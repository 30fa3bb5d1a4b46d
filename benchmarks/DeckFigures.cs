/*
 * Measures the popup for choosing a deck with 300 cards. Measure logs a sample account in, with
 * Fill enlarging its card box on the way, opens the popup, and then moves the list a little before
 * each frame it times.
 */
using System.Diagnostics;
using BRIO;
using BRIO.Menu.Edit;
using Engine;
using LocalServer;
using Looks;
using Quill.Network;

namespace Benchmarks;

/// <summary>Three hundred cards to choose a deck from: making them, and scrolling to the last.</summary>
internal static class DeckFigures
{
    private const int Cards = 300;
    private const float Frame = 1000 / 30f;

    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run(new RunOptions { ContentFolder = Look.Content });
        Run.Log.Printer = static _ => { };
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        Playing.LogIn(run, world, static account => Fill(account.Get<CardBox>()));
        PopupManager.Instance.Open(Run.Assets.Find<Template>("Cards/Edit/DeckPopup")!.Root.Get<EditDeckMultiSelectPopup>()!)
            .Init(UserModelManager.Instance.LessonDeckList[0], "", null);
        var scroll = PopupManager.Instance.Object.GetBelow<ScrollView>()!;
        run.Frames(30);

        var times = new List<double>();
        // Both must be true at the end: the bottom is reached, and there is an icon for each card.
        // The bottom alone is not enough while icons are still missing.
        while (scroll.VerticalPosition > 0.01f || PopupManager.Instance.Object.GetAllBelow<EditCardIcon>(true).Count < Cards)
        {
            scroll.Content.Place.OffsetY += 16;
            var clock = Stopwatch.StartNew();
            run.Frames(1);
            times.Add(clock.Elapsed.TotalMilliseconds);
        }
        // The middle frame may take an eighth of 33.3 ms, about 4.2 ms; the slowest may take three
        // whole frames, 100 ms.
        yield return new Figure($"Scrolling through {Cards} cards, a frame", Figure.Middle([.. times]), null, Frame / 8, "ms");
        yield return new Figure("The slowest of them", times.Max(), null, 3 * Frame, "ms");
    }

    private static void Fill(CardBox box)
    {
        // A copy, because the list grows below. The cards repeat in turn: with 20 of them, the
        // 21st is made from own[0]. The account needs at least one, or the remainder divides by
        // zero.
        var own = box.cards.ToArray();
        while (box.cards.Count < Cards)
        {
            var card = own[box.cards.Count % own.Length];
            box.cards.Add(new Common.CardData
            {
                id = box.NewId(), master_id = card.master_id, level = card.level, parameters = card.parameters,
                intimacy = card.intimacy, tree_step = card.tree_step,
                lesson_actor_skill = card.lesson_actor_skill, actor_skill_list = card.actor_skill_list, proper_unlock_list = card.proper_unlock_list,
                reserve_card_ids = [], get_at = card.get_at,
            });
        }
    }
}
