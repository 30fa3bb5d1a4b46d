/*
 * Names the notes for the newcomer and trains her with them. Both steps read the same array, so
 * what she learns follows from what was shown.
 */
using BRIO;

namespace LocalServer;

/// <summary>Notes for the newcomer. All of them are used up in the tutorial.</summary>
internal sealed class TutorialEnhanceInfo() : TutorialStep("tutorial/enhance_info")
{
    public static readonly Common.ItemData[] Notes = [Some(ItemType.CardExp, 1, 5), Some(ItemType.CardExp, 2, 4)];

    protected override Api.TutorialEnhanceInfo.Answer Answer(Call call, TutorialBook book) => new() { item_list = Notes };
}

/// <summary>Trains the newcomer. Whoever comes back later is past it.</summary>
internal sealed class TutorialTraining() : TutorialStep("tutorial/training")
{
    protected override Api.TutorialTraining.Answer Answer(Call call, TutorialBook book)
    {
        var (card, master) = (Newcomer.Find(call, book), call.World.Master);
        if (!book.Has(TutorialProgress.Recording))
        {
            // Each note counts its quantity times the EffectValue of its CardExp row, and the sum
            // is learned at once.
            var notes = TutorialEnhanceInfo.Notes.Sum(note =>
                note.quantity * master.ItemMasterAsset.ModelList.Get(row => row.Type == ItemType.CardExp && row.Id == note.id).EffectValue);
            CardGrowth.Learn(card, notes, call.Account.Get<CardBox>(), master);
            new Missions(call).Count(Deed.Train, 1);
        }
        // Comes after the check above, which would otherwise skip the training. A repeat only
        // returns the card as it is.
        book.Reach(TutorialProgress.Recording);
        return new() { card = card };
    }
}
