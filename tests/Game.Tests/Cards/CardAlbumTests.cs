/*
 * Opens the card album's filter popup on a full account and checks its choices against CardSort.
 * The popup supplies the choices, while the sorting runs directly on models built from the
 * player's cards, so nothing is applied to the album itself. The second half taps the rank buttons
 * and watches the mark on the button for all.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Cards;

public sealed class CardAlbumTests : ScreenTest
{
    public CardAlbumTests() : base(SampleAccount.Everything, downloads: false) { }

    [Fact]
    public void Every_filter_that_it_offers_finds_some_cards_and_leaves_others_out()
    {
        Playing.Enter(Run);
        Go.To(SceneType.CardAlbum);
        Playing.Await(Run, SceneType.CardAlbum);
        Tap("絞り込み");
        var all = Array.ConvertAll(UserModelManager.Instance.CardList, static card =>
            new CardModel(card.CardMasterId, isMax: true, isBlooming: false, isChangeImage: false));
        var groups = Popups.Object.GetAllBelow<CardListFilterGroup>();
        Assert.NotEmpty(groups);
        foreach (var group in groups)
            // The first lets everything pass.
            foreach (var (i, choice) in group.Object.GetAllBelow<CardListSortButton>(inactiveToo: true).Skip(1).Index())
            {
                // Hidden choices are passed over but still counted, so i stays the bit of its
                // button: the second button gives 1 << 0, the third 1 << 1.
                if (!choice.Object.Active)
                    continue;
                var chosen = new CardListSortData("", SortControllerType.CardAlbum);
                chosen.FilterList[(int)group.Type] = 1 << i;
                Assert.InRange(CardSort.Do(all, chosen).Length, 1, all.Length - 1);
            }

        // Whoever chooses each rank has chosen all.
        var everything = groups.Find(static group => group.Type == FilterType.Rarity)!.Object.GetBelow<CardListSortButton>()!;
        Tap("★2", "★3");
        Assert.False(IsOn());
        Tap("★4");
        Assert.True(IsOn());

        bool IsOn() => everything.Object.GetAllBelow<Image>().Exists(static image => image.Object.Name == "on");
    }
}
