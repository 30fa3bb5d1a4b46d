/*
 * Shows the tutorial's recording, then carries it out. Both steps get stage, cast and guest from
 * the same static methods, so the take matches what was shown while the player's cards stay the
 * same. Cast comes before Guest, which must know who is cast already. The finished take is kept in
 * the tutorial book.
 */
using BRIO;

namespace LocalServer;

/// <summary>The first recording of all. One role is left for the newcomer, and the guest is nobody who is cast already.</summary>
internal sealed class TutorialRecording() : TutorialStep("tutorial/recording")
{
    protected override Api.TutorialRecording.Answer Answer(Call call, TutorialBook book)
    {
        var (standing, box, stage, deck) = (call.Account.Get<Standing>(), call.Account.Get<CardBox>(), Stage(call), Cast(call, book));
        var guest = Guest(call, stage, deck);
        // A copy for the answer alone: 0 stands in the first place, where Cast has put the
        // newcomer, while the stored deck keeps her id.
        var cast = new Common.RecordingDeckData
        {
            id = deck.id, deck_name = deck.deck_name, is_main = true, main_card_ids = [0, .. deck.main_card_ids[1..]], sub_card_ids = deck.sub_card_ids,
        };
        return new()
        {
            player = new()
            {
                rank = standing.rank, exp = standing.exp, next_exp = standing.NextExp(call.World.Master),
                stamina_list = call.Account.Get<Purse>().StaminasAt(call.World.Time),
                card_list = [.. box.cards], recording_deck_list = [RecordingDecks.Of(call, cast)],
            },
            product = Studio.Product(call, call.World.Master.Recording(stage.RecordingId)),
            guest_list = [RecordingGuestList.Tell(call, stage, guest, guest.Lend(call, stage))],
        };
    }

    public static RecordingStageMasterModel Stage(Call call) => call.World.Master.RecordingStageMasterAsset.ModelList[0];

    /// <summary>The player's main deck, with her in front of three others, and some more who support them.</summary>
    public static Common.RecordingDeckData Cast(Call call, TutorialBook book)
    {
        var box = call.Account.Get<CardBox>();
        var deck = box.recording_decks.Find(static deck => deck.is_main) ?? box.recording_decks[0];
        // True sorts before false, so the newcomer comes first and the others keep their order. If
        // she and an older card show the same heroine, DistinctBy keeps her and drops the older
        // one.
        var cards = box.cards.OrderByDescending(card => card.id == book.target).DistinctBy(card => call.World.Master.Card(card.master_id).HeroineId)
            .Select(static card => card.id).ToArray();
        deck.is_main = true;
        // Both ranges together need DeckSize + Supporters different heroines; with fewer, the
        // slicing throws.
        deck.main_card_ids = cards[..NewPlayer.DeckSize];
        deck.sub_card_ids = cards[NewPlayer.DeckSize..(NewPlayer.DeckSize + RecordingDecks.Supporters)];
        return deck;
    }

    /// <summary>
    /// Compares heroines, not cards, and takes the first colleague whose lent card shows nobody in
    /// the main deck. Supporters don't count.
    /// </summary>
    public static Colleague Guest(Call call, RecordingStageMasterModel stage, Common.RecordingDeckData deck)
    {
        var cast = RecordingDecks.HeroinesOf(call, deck.main_card_ids).ToHashSet();
        return Colleagues.All.First(colleague => !cast.Contains(call.World.Master.Card(colleague.Lend(call, stage).master_id).HeroineId));
    }
}

/// <summary>Records it as any other, but for its price.</summary>
internal sealed class TutorialRecordingStart() : TutorialStep("tutorial/recording_start")
{
    protected override Api.TutorialRecordingStart.Answer Answer(Call call, TutorialBook book)
    {
        // A repeated command gets the stored take, and nothing is recorded twice.
        if (book.recording.turn_list.Length > 0)
            return book.recording;
        var (stage, deck, purse) = (TutorialRecording.Stage(call), TutorialRecording.Cast(call, book), call.Account.Get<Purse>());
        var (guest, staminas) = (TutorialRecording.Guest(call, stage, deck), purse.staminas.ToArray());
        // Built here as a client would send it, so that Record can run as for other recordings.
        var start = new Api.RecordingStart(
            stage.RecordingId, stage.ChapterId, (int)stage.Level, deck.id, guest.Code, guest.Lend(call, stage).id, boost_id: 0);
        var take = RecordingStart.Record(call.With(start), stage).start;
        // Puts back the staminas listed before Record ran.
        purse.staminas = staminas;
        return book.recording = new() { turn_list = take.turn_list, result_log = take.result_log, result_info = take.result_info };
    }
}
