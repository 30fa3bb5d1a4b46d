/*
 * Fills a gallery page with item icons, counting badges, a talking heroine and moving panels, each
 * reacting to taps. Badges, messages and movers are set up at once. Items and the heroine wait for
 * the master data, and both are started in its load callback.
 */
using BRIO.Menu;

namespace BRIO;

/// <summary>The gallery's page of small things: items, badges, a heroine who speaks, and what comes and goes.</summary>
public sealed class ItemSamples : Component
{
    private const float MoveTime = 0.35f;

    private static readonly (ItemType Type, int Id, int Quantity)[] Items =
    [
        (ItemType.Currency, 1, 12800), (ItemType.Gem, 1, 350), (ItemType.StaminaRecovery, 1, 8), (ItemType.CardExp, 4, 2),
        (ItemType.GachaTicket, 2, 5), (ItemType.PortalGift, 3, 12), (ItemType.PortalGift, 22, 3), (ItemType.Overlimit, 1, 1),
        (ItemType.Stepup, 12, 24), (ItemType.Skill, 3, 6), (ItemType.FixedItemBox, 1, 4), (ItemType.Usable, 1, 9),
    ];

    [Authored] private BasicItemIcon icon = null!;
    [Authored] private SceneObject icons = null!;
    [Authored] private Button[] news = [];
    [Authored] private BadgeIcon[] badges = [];
    [Authored] private BlinkMessageSwitcher messages = null!;
    [Authored] private HeroineSerifController serif = null!;
    [Authored] private Button heroineButton = null!;
    [Authored] private Image heroine = null!;
    [Authored] private SpriteList heroines = null!;
    [Authored] private MoverBase[] movers = [];
    [Authored] private Button moveButton = null!;
    private int speaker;
    private bool isIn = true;

    protected override void Started()
    {
        // Starting values that show the three cases told in the messages: a plain number, one past
        // 99, and zero, which is hidden. They allow for three badges at most, and news needs a
        // button for each badge.
        int[] counts = [3, 120, 0];
        for (var i = 0; i < badges.Length; i++)
        {
            // Copies made per turn of the loop, because the handler runs later, when i has already
            // moved on. A first tap on the first badge takes 3 to 4.
            var (badge, index) = (badges[i], i);
            badge.SetBadgeNum(counts[i]);
            news[i].Clicks.Subscribe(_ => badge.SetBadgeNum(++counts[index])).AddTo(this);
        }
        messages.SetData(["タップするとふえます", "100 からは 99+ です", "0 ならかくれます"]);
        moveButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ => Move()).AddTo(this);
        MasterModelManager.Instance.Load(() =>
        {
            foreach (var (type, id, quantity) in Items)
                ShowItem(new ItemModel(type, id, quantity));
            Speak();
            // Subscribed only after loading, so no tap can ask for a talk before the master data
            // is there.
            heroineButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ => Speak()).AddTo(this);
        });
    }

    /// <summary>Each tap brings one more.</summary>
    private void ShowItem(ItemModel model)
    {
        var item = icon.Copy(icons);
        // With observeQuantity on, the icon follows the model, so the tap handler only has to
        // change the model's quantity.
        item.Init(model, ShowDetailType.LongPress, showFrame: true, showQuantity: true, observeQuantity: true);
        item.ClickAsObservable.Subscribe(_ => model.AddQuantity(1)).AddTo(this);
    }

    private void Speak()
    {
        // Goes round 1 to 16: from 0 to 1 at the first call, and from 16 back to 1.
        speaker = speaker % 16 + 1;
        heroine.Sprite = heroines.Get(speaker);
        serif.Init(speaker);
        serif.SetText(MasterModelManager.Instance.GetNotificationTalk(speaker)?.LunchBonusStr ?? "");
        serif.Show(true, animation: true);
    }

    private void Move()
    {
        // The panels start in place, so the first tap plays them out.
        isIn = !isIn;
        foreach (var mover in movers)
            if (isIn)
                mover.PlayIn(MoveTime);
            else
                mover.PlayOut(MoveTime);
    }
}
