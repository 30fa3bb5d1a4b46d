/*
 * Fills a fresh account with progress, a costume, gifts, cards and decks. The cards are drawn up
 * before the decks, which are made of their ids, and Upkeep.Fit goes over the account once
 * everything is in place. Samples.Advance may then take the account further and rearranges the
 * decks made here.
 */
using BRIO;

namespace LocalServer;

/// <summary>The account with which everyone begins.</summary>
internal static class NewPlayer
{
    public const int DeckSize = 4;
    private const int Decks = 4;

    public static void Equip(Account account, World world)
    {
        var standing = account.Get<Standing>();
        (standing.is_tutorial_end, standing.navigations) = (false, [1, 2, 3, 4]);

        // A first present for the first face that they meet.
        var (wardrobe, costumes) = (account.Get<Wardrobe>(), world.Master.HeroineCostumeMasterAsset.ModelList);
        if (Array.Find(costumes, static costume => costume.HeroineId == 1 && !Wardrobe.IsUniform(costume)) is { } present)
            wardrobe.Hang(present.Id);

        account.Get<Career>().started_at = world.Time;
        account.Get<Titles>().Begin();

        foreach (var gift in world.Master.StartGiftMasterAsset.ModelList)
        {
            if (gift.Words.Length > 0)
                account.Get<PresentBox>().Put(gift.Reward.Item, gift.Words, world.Time);
            else
                account.Get<Purse>().Add(gift.Reward.Item);
        }

        var box = account.Get<CardBox>();
        box.card_limit = CardBox.FirstRoom;
        var cards = world.Master.CardMasterAsset.ModelList.DistinctBy(static card => card.HeroineId).Take(DeckSize * 2)
            .Select(card => box.Add(card, world.Time).id).ToArray();
        // Of eight cards the first four go to the front and the last three to the back. The fifth
        // is in neither and plays only in the gradefes decks, whose main part is five cards long.
        var (front, back) = (cards[..DeckSize], cards[^3..]); // three places are open beside the main ones
        box.home_deck = new() { card_ids = front };
        box.home_heroine_decks = HomeDecks.New();
        box.guest_deck = front;
        for (var id = 1; id <= Decks; id++)
        {
            var (name, isMain) = ($"デッキ{id}", id == 1);
            // Lesson decks 2 to 4 start as four zeros. The other decks hold the very same arrays,
            // so give a deck a new array rather than writing into its old one.
            box.lesson_decks.Add(new() { id = id, card_ids = isMain ? front : new long[DeckSize], deck_name = name, is_main = isMain });
            box.recording_decks.Add(new() { id = id, main_card_ids = front, sub_card_ids = back, deck_name = name, is_main = isMain });
            box.gradefes_decks.Add(new() { id = id, main_card_ids = cards[..^3], sub_card_ids = back, deck_name = name, is_main = isMain });
        }
        Upkeep.Fit(account, world);
    }
}
