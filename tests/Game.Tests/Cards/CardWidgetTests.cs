/*
 * Puts card widgets on a bare canvas, or opens their popup, and looks at the labels, pictures and
 * pages that appear. The constructor opens the Cards bundle and makes the canvas, which must be
 * done before a test makes a widget from a template. Pictures, taps and popups need frames to take
 * effect, so the tests run some frames or wait for a condition between an action and its check.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using Xunit;

namespace Game.Tests.Cards;

public sealed class CardWidgetTests : ScreenTest
{
    private readonly SceneObject table;

    public CardWidgetTests()
    {
        var isOpen = false;
        // The bundle reports back through callbacks, so the constructor has to wait until it is
        // open; the templates are looked up in it afterwards.
        Run.Bundles.Open("Cards", () => isOpen = true, static error => throw error);
        Run.Until(() => isOpen);
        table = new SceneObject("Table");
        table.Add<Canvas>();
    }

    private static CardModel Card(int id, bool isMax = false) => new(id, 0, isMax, isReserve: false);

    private CardIcon Icon() => Run.Assets.Find<Template>("Cards/CardIcon")!.Make<CardIcon>(table);

    /// <summary>
    /// An icon holds several images, and the one with the card's picture is known only by its
    /// object's name. Renaming it in the template would break these tests.
    /// </summary>
    private static Image Picture(CardIcon icon) => icon.Object.GetAllBelow<Image>().Find(static image => image.Object.Name == "icon")!;

    [Fact]
    public void An_icon_shows_its_card_in_the_version_that_is_chosen()
    {
        var (icon, card) = (Icon(), Card(103, isMax: true));
        icon.Init(card, ShowDetailType.None, isNeedFade: false);
        var picture = Picture(icon);
        Run.Until(() => picture.Enabled);
        var first = picture.Sprite;
        // Showing the same card again must not blank the picture: it is still on, with the same
        // sprite, before any frame has run.
        icon.Init(card, ShowDetailType.None, isNeedFade: false);
        Assert.True(picture.Enabled);
        Assert.Same(first, picture.Sprite);

        card.ChangeImage();
        // Being enabled is not enough here, as the former picture may still be showing; the sprite
        // has to be another one.
        Run.Until(() => picture.Enabled && picture.Sprite != first);
        icon.Object.Destroy();
        Run.Frames(2);
        // Nothing may go on holding card pictures once the icon is gone, or they would pile up
        // while lists are scrolled.
        Assert.DoesNotContain(ResourceManager.Instance.CachedResourceList, static held => held.ResourceName.StartsWith("Card/"));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_picture_that_fails_leaves_its_place_empty()
    {
        var (icon, card) = (Icon(), Card(103));
        // No card has this number, so its picture cannot be found.
        card.CardMasterId = 9_999_999;
        icon.Init(card, ShowDetailType.None, isNeedFade: true);
        Run.Frames(150);
        // After the wait the picture is empty, touches work and no popup has opened: one missing
        // picture does not stop the player.
        Assert.Equal((null, true, false), (Picture(icon).Sprite?.Name, UI.IsTouchEnabled, Popups.IsOpenPopup));
    }

    [Theory]
    [InlineData(SortType.Level, "LV.1/50")]
    [InlineData(SortType.Date, "1970/01/01")]
    [InlineData(SortType.Voice, "312")]
    [InlineData(SortType.Intimacy, null)]
    [InlineData(SortType.None, null)]
    public void Below_an_icon_stands_what_its_list_is_sorted_by(SortType type, string? text)
    {
        var (icon, card) = (Icon(), Card(103));
        icon.Init(card, ShowDetailType.None, isNeedFade: false);
        icon.SetSortParam(type, card);
        // Whole lists are compared, so a leftover label fails the test too. Intimacy has no text
        // because it is drawn as icons, which the next check looks for.
        Assert.Equal(text is null ? [] : [text], icon.Object.GetAllBelow<Label>().Select(static label => label.Text));
        Assert.Equal(type == SortType.Intimacy, icon.Object.GetAllBelow<IntimacyIcons>().Count > 0);
    }

    [Fact]
    public void A_tap_opens_the_page_of_the_card_which_fills_each_tab_once()
    {
        var icon = Icon();
        icon.Init(Card(503, isMax: true), ShowDetailType.Click, isNeedFade: false);
        // A name of its own lets the hand find this icon.
        icon.Object.Name = "TheCard";
        Run.Frames(2);
        Hand.Tap("TheCard");
        Run.Frames(1);
        Assert.True(Popups.IsOpenPopup);
        // Touches are locked while the popup opens, and a tap on a tab must wait for that to end.
        Run.Until(() => UI.IsTouchEnabled);
        var popup = Popups.Object.GetAllBelow<CardDetailPopup>()[0];
        // Only the first tab's page exists so far; the others are made when they are tapped.
        Assert.Single(popup.Object.GetAllBelow<CardDetailPageBase>());

        Hand.Tap("スキル");
        Run.Frames(5);
        var page = popup.Object.GetAllBelow<CardDetailSkillPage>()[0];
        var count = page.Object.GetAllBelow<CardDetailSkillListItem>().Count;
        Assert.Equal(5, count);
        Hand.Tap("プロフィール");
        Run.Frames(5);
        // The text belongs to a page that is now hidden, and the search leaves out inactive
        // objects unless asked for them.
        Assert.DoesNotContain(popup.Object.GetAllBelow<Label>(), static label => label.Text == "最大まで育てた姿");
        Hand.Tap("スキル");
        Run.Frames(5);
        // Coming back must show the items that are there already. Filling the list again would
        // make ten of five.
        Assert.Equal(count, page.Object.GetAllBelow<CardDetailSkillListItem>().Count);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_step_that_was_done_and_the_one_before_play_in_the_places_of_their_boards()
    {
        var row = Run.Assets.Find<Template>("Cards/StepupSteps")!.Make<CardStepupStepIcons>(table);
        row.Init(Card(103), 2);
        // Reads the row from left to right, with a dash for each visible board that does not hold
        // exactly one label.
        string[] Shown()
        {
            var steps = new List<string>();
            foreach (var board in row.Object.GetBelow<Row>()!.Object.Children)
                if (board.Active)
                    steps.Add(board.GetAllBelow<Label>() is [var step] ? step.Text : "-");
            return [.. steps];
        }
        Assert.Equal(["-", "-", "-", "-", "-"], Shown());
        row.SetAnime(3, isCompleted: false);
        // Step 3 was done, so it plays in the third place and step 2 in the second.
        Assert.Equal(["-", "2", "3", "-", "-"], Shown());
        row.SetAnime(1, isCompleted: false);
        // Step 0 has no place among the five boards, so a sixth appears before them. EndAnime
        // takes it away again.
        Assert.Equal(["0", "1", "-", "-", "-", "-"], Shown());
        row.EndAnime();
        Assert.Equal(["-", "-", "-", "-", "-"], Shown());
    }

    [Fact]
    public void The_pages_of_all_cards_have_room_for_their_texts()
    {
        var template = Run.Assets.Find<Template>("Cards/CardDetailPopup")!.Root.Get<CardDetailPopup>()!;
        var tooLong = new List<string>();
        foreach (var row in Run.Assets.Find<MasterAssets>("MasterAssets")!.CardMasterAsset.ModelList)
        {
            var popup = Popups.Open(template);
            popup.Init(Card(row.Id, isMax: true), CardDetailType.Normal);
            // Hidden pages are included and switched on below, since a label can only be measured
            // on a page that is active and filled.
            foreach (var page in popup.Object.GetAllBelow<CardDetailPageBase>(inactiveToo: true))
            {
                page.Object.Active = true;
                page.OnChangeTab(Card(row.Id, isMax: true), CardDetailType.Normal);
            }
            // Labels are measured after a frame, when the layout has taken in the new texts.
            Run.Frames(1);
            tooLong.AddRange(from label in popup.Object.GetAllBelow<Label>() where !Fits(label) select $"{row.Id} {label.Object.Name}: {label.Text}");
            // Each card starts with no popup open, so that the labels of one are not reported for
            // the next.
            Popups.Release();
            Popups.Initialize();
        }
        Assert.Empty(tooLong);
    }

    /// <summary>At the smallest size that the label may take.</summary>
    private static bool Fits(Label label)
    {
        // A label that shrinks may go down to its least font size: from 30 to 20 gives a factor of
        // two thirds. Other labels must fit as they are.
        var (size, least) = (label.Place.Size, label.Overflow == TextOverflow.Shrink ? label.MinFontSize / label.FontSize : 1);
        // Wrapped text is measured by its height at the label's width, other text by its width,
        // with one unit to spare. At two thirds, a line of 150 needs 100 and fits a label 100
        // wide.
        return label.Wrap ? label.HeightIn(size.X) * least <= size.Y + 1 : label.PreferredSize.X * least <= size.X + 1;
    }
}
